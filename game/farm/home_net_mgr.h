// What the player asks of the server for his farm. What comes of it is told by notices, which HomeDataMgr hears;
// refusals are read by the player. Requests that work on lands begin that work (HomeFarmLandMgr).
#pragma once

#include "base/delegate.h"
#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSFarmGetFriendDataRes;
struct CSFarmGetInitGiftRes;
struct CSFarmRefreshStealListRes;
struct CSFriendFarmDataNotify;
}  // namespace net
namespace ResDef {
struct FarmSeedConfig;
}
enum class HomeFarmRoleNPCAnimType : int32_t;

class HomeNetMgr : public DataCenterModule<HomeNetMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override;

  // --- The own lands. A message names 16 of them at most.
  void FarmDataReq();  // tells the lands anew: something must be ripe
  void HomeFarmLandUnlockReq(int32_t landId);
  void HomeFarmLandLvUpReq(int32_t landId);
  void HomeFarmPlantReq(int32_t seedId, const List<int32_t>& landIds, bool isOneKey);
  void HomeFarmFertilizeReq(int16_t manureId, const Dict<int32_t, int32_t>& usesOfLands, bool isOneKey);
  void HomeFarmCollectReq(const List<int32_t>& landIds, bool isOneKey);

  // --- Other farms `roleId` 0: all friends' farms. Else the player wants to go there:
  // the answer is IHomeUI.OnHomeFarmEnterFriendFarm. A player under arrest reads that
  // instead.
  void HomeFarmGetRolePubDataReq(uint64_t roleId);
  void HomeFarmHelpFertilizeReq(uint64_t roleId, const List<int32_t>& landIds, bool isOneKey);
  void HomeFarmStealReq(uint64_t roleId, int32_t landId);  // the answer is IHomeUI.OnFarmStealCropRes
  void HomeLikesReq(uint64_t roleId);
  void SendOneKeyInviteFriendHelpReq();
  // Whom the player may steal from. `isFirstGet`: a page that opens; it doesn't start the cool-down.
  void SendRefreshGoodNeighboursDataReq(bool isGetNewList, bool isFirstGet);
  // Whether the server has said nothing for long. A late answer will do.
  bool MissesNeighbours() const { return m_missesNeighbours; }

  // --- Thieves and the dog
  void HomeFarmStealItemUseReq(uint32_t itemId);
  void ReqFarmAlterLevelUp();
  void GetCatchAwardReq();
  void HomeFarmRecoverArrestedReq();  // buys the player free

  // --- The farm itself
  void HomeInitGiftReq();
  // All that shall stand there. `onSaved` is called once the server has agreed.
  void HomeDecorationUsingReq(const List<int32_t>& decorationIds, Delegate<void()> onSaved);
  void HomeBoomDegreeUpLvReq();
  void FarmGodStatueUpLevelReq();
  void HomeTaskAwardReq(int32_t taskId);
  void FarmTaskProgressReq();
  void HomeRandomEventReq(int32_t eventId, int32_t optionId);
  void HomeFarmSeedProcessingReq(const Dict<Ptr<const ResDef::FarmSeedConfig>, int32_t>& seeds);  // 8 kinds
  void HomeFarmSeedTuJianActiveReq(int32_t seedId);

 private:
  void OnFarms(const Ref<net::CSFriendFarmDataNotify>& notify);
  void OnNeighbours(CSMsgResult result, const Ref<net::CSFarmRefreshStealListRes>& reply);
  void OnFarmsAsked(CSMsgResult result, const Ref<net::CSFarmGetFriendDataRes>& reply);
  void OnInitGift(const Ref<net::CSFarmGetInitGiftRes>& reply);

  template <class Reply, class R>
  void SendWork(R& request, HomeFarmRoleNPCAnimType type, uint64_t farm, const List<int32_t>& landIds);

  uint64_t m_needEnterRoleId = 0;                   // where the player wants to go
  bool m_asksForNew = false, m_isFirstGet = false;  // which neighbours he wants
  bool m_missesNeighbours = false;
};
