// What the client asks the server for a battle, and how the server leads it: it opens the stages, ends the chapter
// and tells where it stands.
#pragma once

#include "base/delegate.h"
#include "base/ref.h"
#include "client/battle/control/battle_offers.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSBattleFreqLimitRes;
struct CSLevelFinStageReq;
struct CSLevelFinStageRes;
struct CSLevelNotifyEnterStage;
struct CSLevelOpenNextStageRes;
struct CSLevelReliveRes;
struct CSNotifyFinChapter;
struct CSNotifyLevelRoomStatus;
struct CSNotifyUnFinishLevelData;
struct CSPkg;
struct CSQueryUnFinishLevelRes;
struct CSStartChapterRes;
}  // namespace net

template <class T>
class Request;

class BattleNetMgr : public DataCenterModule<BattleNetMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override;
  void OnUpdate() override;

  struct Chapter {
    int32_t id = 0;
    int32_t difficult = 1;
    bool isBegin = true;  // else it goes on in the next chapter of a tower
    uint64_t targetRoleId = 0;
  };
  // The stage itself comes later, by itself. `onFailed` hears NoError when the server has refused.
  void StartChapterReq(const Chapter& chapter, Delegate<void()> onSuccess = nullptr,
                       Delegate<void(CSMsgResult)> onFailed = nullptr);
  // Both answer what they have sent, so that it can be sent again; none when nothing could be.
  Ref<net::CSPkg> LevelFinStageReq(bool isFinish);
  Ref<net::CSPkg> OpenNextStage();
  // One of these two, whose answer is late.
  void SendAgain(const Ref<net::CSPkg>& request);

  using Purse = BattlePayments::Purse;
  // Both answer whether he has paid, as late as that is certain: the line may have been lost meanwhile. What he
  // has paid for is due then. He pays for one thing at a time, and for nothing that is due.
  void ReliveReq(int32_t stage, int32_t mapId, bool isFree, const Purse& owned, Delegate<void(bool)> onAnswer);
  void BattleReRandomAllSkillReq(int32_t chapterType, const Purse& owned, Delegate<void(bool)> onAnswer);
  void BattleFreqLimitReq(int32_t key, Delegate<void()> onCost);
  // The answer comes in any case: false when it was refused, or none came.
  void ContinueChapterReq(Delegate<void(bool)> onAnswer);
  void RefuseContinueChapterReq(int32_t chapterId);
  void QueryUnFinishLevelReq(Delegate<void(bool)> onAnswer, Delegate<void()> onFailed);
  void ForceEnterStageReq(int32_t chapterId, int32_t stage, uint64_t battleGID);

 private:
  template <class Reply, class T>
  void Pay(Request<T>& request, BattleOffers::Paid what, const Purse& owned, Delegate<void(bool)> onAnswer);
  void HandleNotifyEnterStage(const Ref<net::CSLevelNotifyEnterStage>& notify);
  void HandleNotifyFinChapter(CSMsgResult result, const Ref<net::CSNotifyFinChapter>& notify);
  void HandleNotifyUnfinishLevelData(const Ref<net::CSNotifyUnFinishLevelData>& notify);
  void HandleNotifyRoomStatus(const Ref<net::CSNotifyLevelRoomStatus>& notify);
  void CSLevelFinStageRes(CSMsgResult result, const Ref<net::CSLevelFinStageRes>& reply);
  void OnNextStage(CSMsgResult result, const Ref<net::CSLevelOpenNextStageRes>& reply);
};
