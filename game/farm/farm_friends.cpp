/*
 * Keeps the farm records that the server sends about other roles, and answers from them whether
 * the player can help a friend, ask for help or refresh a list. UpdateHomeFarmPubRoleData stores a
 * record under its role and, just before that, sorts the role into or out of the invitation lists.
 * UpdateHelp replaces the counts of help given and then drops invitations that no longer hold. The
 * queries compute their answers at call time from these stores, FarmLimits and the server clock,
 * so an answer can change with time alone, without a new notify.
 */
#include "game/farm/farm_friends.h"

#include "config/rows/function.h"
#include "game/event/IFriendUI.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/farm_rules.h"
#include "game/farm/home_data_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/tables/ladder_price_cfg_mgr.h"
#include "game/text/time_util.h"
#include "proto/farm_notify.h"
#include "proto/farm_state.h"
#include "proto/farm_visit.h"
#include "proto/role.h"

using Limits = FarmLimits;

namespace {
// Seconds until `since + length`, held at 0 once that moment has passed. With since 1000 and
// length 60, the server time 1045 gives 15, and 1060 or later gives 0.
int32_t SecondsLeft(int32_t since, int32_t length) {
  return std::max(since + length - TimeUtil::GetServerSeconds(), 0);
}
// 0: it was never done.
int32_t CoolDown(int32_t since, int32_t length) { return since == 0 ? 0 : SecondsLeft(since, length); }
// When nothing is left this is true at once and no text is built. Otherwise the tip gets the
// formatted waiting time, and the negation turns the result into false.
bool IsOver(int32_t left, bool showTip, int32_t textId) {
  return left < 1 ||
         !Because(showTip, textId, TimeUtil::GetFormatTime(left, FormatTimeType::ChineseMinSecType, " : "));
}

// The null and lock tests come first because FarmData is read only for an unlocked farm. The
// comparison is strict, so a request lapses at the very second when its age reaches the limit.
bool HasAskedLately(const FarmFriends::Farm& farm) {
  return farm && farm->IsUnlock == 1 &&
         TimeUtil::GetServerSeconds() - static_cast<int32_t>(farm->FarmData->BaseData->LastHelpReqTime) <
             Limits::FriendHelpInvitationValidTime;
}
// The lands of an unlocked farm that pass the test, in the order of the server's list. An unknown
// or locked farm gives an empty list, so callers need no check of their own.
template <class F>
List<FarmFriends::FarmLand> LandsWhere(const FarmFriends::Farm& farm, F isWanted) {
  List<FarmFriends::FarmLand> lands;
  if (!farm || farm->IsUnlock != 1) return lands;
  const auto& all = *farm->FarmData->LandData;
  for (const auto& land : Entries(all.LandList, all.LandNum)) {
    if (isWanted(*land)) lands.push_back(land);
  }
  return lands;
}
bool NeedsHelp(const net::CSFarmLandPubEntry& land) { return land.IsCanHelpManure == 1; }
}  // namespace

// --- Farms

Ref<net::CSFarmPubData> FarmFriends::GetRolePublicFarmData(uint64_t roleId) const {
  // GetRoleHomePubData hands out the stored record of a locked farm too. Here locked and unknown
  // both become null, which is why the other queries can do with a single test.
  const Farm farm = GetRoleHomePubData(roleId);
  return farm && farm->IsUnlock == 1 ? farm->FarmData : nullptr;
}
Ref<net::CSFarmGuardPubData> FarmFriends::GetRoleGuardPubDataById(uint64_t roleId) const {
  const auto data = GetRolePublicFarmData(roleId);
  return data ? data->GuardData : nullptr;
}
FarmFriends::FarmLand FarmFriends::GetRolePubLandDataById(uint64_t roleId, int32_t landId) const {
  const auto lands =
      LandsWhere(GetRoleHomePubData(roleId), [=](const auto& land) { return land.LandID == landId; });
  return lands.empty() ? nullptr : lands.front();
}
// A farm of which no record is stored counts as locked.
bool FarmFriends::IsFriendFarmUnlock(uint64_t roleId) const {
  return static_cast<bool>(GetRolePublicFarmData(roleId));
}
List<int32_t> FarmFriends::GetFriendTypeUsingDecorationID(int32_t type, uint64_t roleId) const {
  List<int32_t> ids;
  const auto data = GetRolePublicFarmData(roleId);
  if (!data) return ids;
  for (const auto& entry : Entries(data->DecorationData->TypeUseList, data->DecorationData->TypeNum)) {
    if (entry->DecorationType == type) ids.push_back(entry->DecorationID);
  }
  return ids;
}
List<FarmFriends::FarmLand> FarmFriends::GetFriendCanHelpLandEntryList(uint64_t roleId) const {
  return LandsWhere(GetRoleHomePubData(roleId), NeedsHelp);
}
List<FarmFriends::FarmLand> FarmFriends::GetRoleHasCropLandEntryList(uint64_t roleId) const {
  // A CropID of 0 marks a land without a crop.
  return LandsWhere(GetRoleHomePubData(roleId), [](const auto& land) { return land.CropID != 0; });
}

// A notify with IsAll 1 replaces all that is known, while others are merged in by role. A
// needEnterFriendRoleId other than 0 means that the data was wanted for a visit, so the UI is also
// told whether that farm can be entered.
void FarmFriends::UpdateHomeFarmPubRoleData(const Ref<net::CSFriendFarmDataNotify>& notify,
                                            uint64_t needEnterFriendRoleId) {
  if (notify->IsAll == 1) {
    // The farm that the player looks at may be a stranger's, who isn't among the friends.
    const Farm shown = GetRoleHomePubData(ShownRoleID);
    m_roleHomeFarmPubDataDict.Clear();
    // If the shown farm is in the new list as well, the loop below overwrites this older record.
    if (shown) m_roleHomeFarmPubDataDict[shown->RoleID] = shown;
  }
  bool isUnlock = false;
  for (const Farm& farm : Entries(notify->FriendDataList, notify->FriendCnt)) {
    HearInvitation(farm);
    m_roleHomeFarmPubDataDict[farm->RoleID] = farm;
    // The answer comes from this notify alone: if the wanted role isn't in it, isUnlock stays
    // false.
    if (farm->RoleID == needEnterFriendRoleId) isUnlock = farm->IsUnlock == 1;
    GameEvent::Get<IHomeUI>().OnHomeFarmFriendDataChange(farm->RoleID);
  }
  if (needEnterFriendRoleId != 0) {
    // While the home function is closed the method ends here, with the events for the single farms
    // already sent but without the two below.
    if (!FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_HOME)) return;
    // Set before the event, so that a listener already finds the role to visit.
    if (isUnlock) NeedEnterFriendRoleID = needEnterFriendRoleId;
    GameEvent::Get<IHomeUI>().OnHomeFarmEnterFriendFarm(needEnterFriendRoleId, isUnlock);
  }
  GameEvent::Get<IHomeUI>().OnHomeFriendDataChange();
}

// --- Help

void FarmFriends::UpdateHelp(const net::CSPlayerFarmDataNotify& notify) {
  m_lastReqFriendHelpTime = static_cast<int32_t>(notify.LastHelpReqTime);
  TodaySelfHelpedManureCnt = notify.HelpManureCnt;
  m_selfHelpFirendDataList = Entries(notify.HelpFriendList, notify.HelpFriendCnt);
  GameEvent::Get<IHomeUI>().OnSelfHelpFriendDataChange();
  // Has to come last: IsInvitation weighs the total and the counts per friend that were replaced
  // above, and would judge by old numbers if it ran earlier.
  ClearInvalidFriendAssistInvitation();
}

int32_t FarmFriends::GetSelfHelpedFriendCnt(uint64_t friendId) const {
  const auto help = std::ranges::find_if(m_selfHelpFirendDataList,
                                         [friendId](const auto& each) { return each->HelpRoleID == friendId; });
  // A friend without an entry hasn't been helped today.
  return help != m_selfHelpFirendDataList.end() ? (*help)->HelpCnt : 0;
}
// The smaller of what is left for this friend and what is left for all friends together. With
// limits of, say, 5 and 30, and 1 and 28 already given, it is min(30 - 28, 5 - 1) = 2. Only the
// friend's part is held at 0, so callers should compare with `< 1` or `> 0` and not with 0 itself.
int32_t FarmFriends::GetTodayCanAssistFriendCnt(uint64_t friendId) const {
  const int32_t ofFriend = std::max(Limits::DailyCanHelpFriendMaxCnt - GetSelfHelpedFriendCnt(friendId), 0);
  return std::min(Limits::DailyCanHelpAllFriendMaxCnt - TodaySelfHelpedManureCnt, ofFriend);
}
// An unknown or locked farm gives 0, so CheckFriendCanAcceptAssitLimit treats it as a friend who
// can take no more.
int32_t FarmFriends::GetFriendCanAcceptAssitMaxCnt(uint64_t friendId) const {
  const auto data = GetRolePublicFarmData(friendId);
  return data ? std::max(Limits::ByAssistMaxCnt - data->LandData->RecvHelpManureCnt, 0) : 0;
}

// The limit for all friends is tested first, so its text is shown when both are reached. A
// friendId of 0 asks about that limit only.
bool FarmFriends::CheckTodayCanAssistFriendLimit(uint64_t friendId, bool showTip) const {
  if (TodaySelfHelpedManureCnt >= Limits::DailyCanHelpAllFriendMaxCnt) return Because(showTip, 21006006);
  return friendId != 0 && GetTodayCanAssistFriendCnt(friendId) < 1 && Because(showTip, 21150009);
}
bool FarmFriends::CheckFriendCanAcceptAssitLimit(uint64_t friendId, bool showTip) const {
  return GetFriendCanAcceptAssitMaxCnt(friendId) == 0 && Because(showTip, 21006007);
}
// Both limits come before the land, as they can explain themselves with a tip. A land that is
// unknown or needs no help gives false without one.
bool FarmFriends::CheckCanAssistFriendLand(uint64_t friendId, int32_t landId, bool showTip) const {
  if (CheckTodayCanAssistFriendLimit(friendId, showTip)) return false;
  if (CheckFriendCanAcceptAssitLimit(friendId, showTip)) return false;
  const FarmLand land = GetRolePubLandDataById(friendId, landId);
  return land && NeedsHelp(*land);
}
bool FarmFriends::CheckCanOneKeyAssistFriend(uint64_t friendId) const {
  return !CheckTodayCanAssistFriendLimit(friendId, false) && !CheckFriendCanAcceptAssitLimit(friendId, false) &&
         !GetFriendCanHelpLandEntryList(friendId).empty();
}
bool FarmFriends::CheckCanReqOnekeyReqFriendHelp(bool showTip) const {
  return IsOver(SecondsLeft(m_lastReqFriendHelpTime, Limits::OnekeyReqFriendHelpCDTime), showTip, 21150007);
}

// LastRefreshFriendDataTime is a public field: the cooldown runs from whatever time a caller has
// written there.
int32_t FarmFriends::GetRefreshFriendDataCDTime() const {
  return CoolDown(LastRefreshFriendDataTime, Limits::RefreshFriendDataCDTime);
}
bool FarmFriends::CheckCanReqRefreshFriendData(bool showTip) const {
  return IsOver(GetRefreshFriendDataCDTime(), showTip, 21150008);
}

// --- Invitations

bool FarmFriends::IsInvitation(const Farm& farm) const {
  // HasAskedLately must stay first, as it also rules out null and locked farms before FarmData is
  // read. Beyond that, the player must have help left for this friend, the friend must be able to
  // take more, and at least one land must need it.
  return HasAskedLately(farm) && GetTodayCanAssistFriendCnt(farm->RoleID) > 0 &&
         farm->FarmData->LandData->RecvHelpManureCnt < Limits::ByAssistMaxCnt &&
         !LandsWhere(farm, NeedsHelp).empty();
}
// Before the farm takes the place of what was known of it.
void FarmFriends::HearInvitation(const Farm& farm) {
  const uint64_t role = farm->RoleID;
  // A farm that no longer qualifies leaves both lists, for instance when its lands have been
  // helped by others.
  if (!IsInvitation(farm)) {
    m_allFriendHelpInvitationList.Remove(role);
    m_newFriendHelpInvitationList.Remove(role);
    return;
  }
  if (!m_allFriendHelpInvitationList.Contains(role)) m_allFriendHelpInvitationList.push_back(role);
  // This works only while the dictionary still holds the earlier record. A role without one goes
  // on to the new list.
  const Farm old = GetRoleHomePubData(role);
  if (old && (old->IsUnlock != 1 ||
              old->FarmData->BaseData->LastHelpReqTime > farm->FarmData->BaseData->LastHelpReqTime)) {
    return;
  }
  if (!m_newFriendHelpInvitationList.Contains(role)) m_newFriendHelpInvitationList.push_back(role);
}

// Roles whose farm isn't known stay in the list, as nothing can be said of them;
// GetAllValidHelpInvitationList leaves them out. The new list isn't touched, which does no harm
// because it is only read through the valid roles.
void FarmFriends::ClearInvalidFriendAssistInvitation() {
  const auto isOver = [this](uint64_t role) {
    const Farm farm = GetRoleHomePubData(role);
    return farm && !IsInvitation(farm);
  };
  if (std::erase_if(m_allFriendHelpInvitationList, isOver) != 0)
    GameEvent::Get<IHomeUI>().OnNewFriendHelpInvitationListChange();
}
// Age is tested again here, since an invitation can lapse between two notifies. The help limits
// aren't, so the result can still hold a friend whose limit was reached after the last cleaning.
List<uint64_t> FarmFriends::GetAllValidHelpInvitationList() const {
  List<uint64_t> roles;
  std::ranges::copy_if(m_allFriendHelpInvitationList, std::back_inserter(roles),
                       [this](uint64_t role) { return HasAskedLately(GetRoleHomePubData(role)); });
  return roles;
}
bool FarmFriends::CheckHasNewFriendHelpInvitation() const {
  return std::ranges::any_of(GetAllValidHelpInvitationList(),
                             [this](uint64_t role) { return m_newFriendHelpInvitationList.Contains(role); });
}
// Only the mark of being new goes; the invitations themselves stay in the full list.
void FarmFriends::ClearNewFriendHelpInvitationList() {
  m_newFriendHelpInvitationList.clear();
  GameEvent::Get<IHomeUI>().OnNewFriendHelpInvitationListChange();
}
// The notify serves as a signal only, and its content isn't read.
void FarmFriends::UpdateFarmHelpData(const Ref<net::CSFarmHelpReqDataNotify>&) {
  GameEvent::Get<IFriendUI>().UpdateFriendHelpData();
}

// --- Neighbours

int32_t FarmFriends::GetRefreshGoodNeighboursDataCDTime() const {
  return CoolDown(m_lastReqGoodNeighboursDataTime, Limits::RefreshGoodNeighboursDataCDTime);
}
// Cooldown, steals left and price are tested in this order, and the first that fails gives the
// tip.
bool FarmFriends::CheckCanReqRefreshGoodNeighboursData(bool showTip) const {
  if (!IsOver(GetRefreshGoodNeighboursDataCDTime(), showTip, 21150008)) return false;
  if (HomeData().GetTodayLeftCanStealCnt() == 0) return !Because(showTip, 21210006);
  // The price depends on how many refreshes came before: after 2 today, the row for the 3rd is
  // looked up. No row, or a price of 0, means that it is free.
  const auto price = LadderPriceCfgMgr::Instance().GetLadderPriceCfg(Limits::RefreshGoodNeighbourPriceID,
                                                                     TodayRefreshGoodNeighbourCnt + 1);
  return !price || price->CurrencyNum == 0 ||
         ActorHelper::CheckCurrencyEnough(static_cast<ResDef::CurrencyType>(price->CurrencyType),
                                          static_cast<uint32_t>(price->CurrencyNum), showTip);
}

void FarmFriends::OnRecvSendRefreshGoodNeighboursDataRes(const Ref<net::CSFarmRefreshStealListRes>& reply,
                                                         bool isGetNewList, bool isFirstGet) {
  // The first list and replies that bring no new list don't start the cooldown.
  if (isGetNewList && !isFirstGet) {
    m_lastReqGoodNeighboursDataTime = TimeUtil::GetServerSeconds();
    GameEvent::Get<IHomeUI>().OnRefreshGoodNeighboursDataCDChange();
  }
  // An empty reply leaves the old neighbours in place. The cooldown above has started all the
  // same.
  if (reply->StealListCnt == 0) return;
  m_goodNeighboursList = Entries(reply->StealList, reply->StealListCnt);
  GameEvent::Get<IHomeUI>().OnGoodNeighboursDataChange();
}

// A full notify starts from an empty list, others are merged in. Here the role is taken from
// RoleBaseShowData, so an entry needs that part.
void FarmFriends::OnNotifyBadNeighboursData(const Ref<net::CSFarmStealEnemyDataNotify>& notify) {
  if (notify->IsAll == 1) m_badNeighboursList.clear();
  for (const Farm& farm : Entries(notify->EnemyList, notify->EnemyCnt)) {
    const uint64_t role = farm->RoleBaseShowData->RoleID;
    // Removing the known entry first keeps one per role, and moves a neighbour who appears again
    // to the end of the list.
    std::erase_if(m_badNeighboursList,
                  [role](const Farm& known) { return known->RoleBaseShowData->RoleID == role; });
    m_badNeighboursList.push_back(farm);
  }
  GameEvent::Get<IHomeUI>().OnBadNeighboursDataChange();
}

// Assigning a fresh object resets each member to its initial value in the header, so a new member
// needs only an initializer there. No event is sent.
void FarmFriends::ForgetFriends() { *this = {}; }
