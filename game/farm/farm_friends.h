// The farms of others, as far as the server has told of them; helping friends, who ask for it; and two lists of
// neighbours: those whom the player may steal from, and those who have stolen from him. Part of HomeDataMgr.
//
// Help is counted in manures. With `showTip` the player reads why something isn't possible.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"

namespace net {
struct CSFarmFriendPubData;
struct CSFarmGuardPubData;
struct CSFarmHelpFriendEntry;
struct CSFarmHelpReqDataNotify;
struct CSFarmLandPubEntry;
struct CSFarmPubData;
struct CSFarmRefreshStealListRes;
struct CSFarmStealEnemyDataNotify;
struct CSFriendFarmDataNotify;
struct CSPlayerFarmDataNotify;
}  // namespace net

class FarmFriends {
 public:
  using Farm = Ref<net::CSFarmFriendPubData>;
  using FarmLand = Ref<net::CSFarmLandPubEntry>;

  // --- Farms. None for a farm that isn't known, or is locked.
  Farm GetRoleHomePubData(uint64_t roleId) const { return m_roleHomeFarmPubDataDict.Get(roleId); }
  Ref<net::CSFarmPubData> GetRolePublicFarmData(uint64_t roleId) const;
  Ref<net::CSFarmGuardPubData> GetRoleGuardPubDataById(uint64_t roleId) const;
  FarmLand GetRolePubLandDataById(uint64_t roleId, int32_t landId) const;
  bool IsFriendFarmUnlock(uint64_t roleId) const;
  List<int32_t> GetFriendTypeUsingDecorationID(int32_t type, uint64_t roleId) const;
  List<FarmLand> GetFriendCanHelpLandEntryList(uint64_t roleId) const;
  List<FarmLand> GetRoleHasCropLandEntryList(uint64_t roleId) const;
  uint64_t ShownRoleID = 0;            // the farm that the player looks at: its record stays
  uint64_t NeedEnterFriendRoleID = 0;  // where the page begins when it opens; 0: at home

  // --- Help
  int32_t TodaySelfHelpedManureCnt = 0;
  int32_t GetSelfHelpedFriendCnt(uint64_t friendId) const;
  int32_t GetTodayCanAssistFriendCnt(uint64_t friendId) const;
  int32_t GetFriendCanAcceptAssitMaxCnt(uint64_t friendId) const;
  bool CheckTodayCanAssistFriendLimit(uint64_t friendId, bool showTip) const;  // true: no more today
  bool CheckFriendCanAcceptAssitLimit(uint64_t friendId, bool showTip) const;  // true: no more today
  bool CheckCanAssistFriendLand(uint64_t friendId, int32_t landId, bool showTip) const;
  bool CheckCanOneKeyAssistFriend(uint64_t friendId) const;
  bool CheckCanReqOnekeyReqFriendHelp(bool showTip) const;

  // --- Friends who have asked for help lately
  List<uint64_t> GetAllValidHelpInvitationList() const;
  void ClearInvalidFriendAssistInvitation();
  void ClearNewFriendHelpInvitationList();       // the player has seen them
  bool CheckHasNewFriendHelpInvitation() const;  // only those that can still be seen

  // --- Friends' farms are asked for all at once
  int32_t LastRefreshFriendDataTime = 0;
  int32_t GetRefreshFriendDataCDTime() const;  // seconds
  bool CheckCanReqRefreshFriendData(bool showTip) const;

  // --- Neighbours
  const List<Farm>& GoodNeighboursList() const { return m_goodNeighboursList; }
  const List<Farm>& BadNeighboursList() const { return m_badNeighboursList; }
  int32_t TodayRefreshGoodNeighbourCnt = 0;
  int32_t GetRefreshGoodNeighboursDataCDTime() const;  // seconds
  bool CheckCanReqRefreshGoodNeighboursData(bool showTip) const;

  void UpdateHomeFarmPubRoleData(const Ref<net::CSFriendFarmDataNotify>& notify, uint64_t needEnterFriendRoleId);
  void OnRecvSendRefreshGoodNeighboursDataRes(const Ref<net::CSFarmRefreshStealListRes>& reply, bool isGetNewList,
                                              bool isFirstGet);
  void UpdateFarmHelpData(const Ref<net::CSFarmHelpReqDataNotify>& notify);
  void OnNotifyBadNeighboursData(const Ref<net::CSFarmStealEnemyDataNotify>& notify);

 protected:
  void UpdateHelp(const net::CSPlayerFarmDataNotify& notify);
  void ForgetFriends();

 private:
  bool IsInvitation(const Farm& farm) const;
  void HearInvitation(const Farm& farm);

  Dict<uint64_t, Farm> m_roleHomeFarmPubDataDict;
  List<Ref<net::CSFarmHelpFriendEntry>> m_selfHelpFirendDataList;  // today
  int32_t m_lastReqFriendHelpTime = 0;
  List<uint64_t> m_allFriendHelpInvitationList;
  List<uint64_t> m_newFriendHelpInvitationList;
  int32_t m_lastReqGoodNeighboursDataTime = 0;
  List<Farm> m_goodNeighboursList;
  List<Farm> m_badNeighboursList;
};
