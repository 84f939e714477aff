/*
 * Keeps the friend lists in step with the server's messages and derives gift counts and red points
 * from them. Login asks for the lists and logout empties them. In between, an update changes its
 * list first and then calls Announce, which refreshes the red points before it tells the windows;
 * recommendations have an event of their own instead. Replies to the player's own requests come in
 * through the Del methods, called by FriendNetMsgMgr.
 */
#include "game/friends/friend_mgr.h"

#include <algorithm>
#include <tuple>

#include "core/singleton/game_parts.h"
#include "game/event/IChatUI.h"
#include "game/event/IFriendUI.h"
#include "game/event/game_event.h"
#include "game/friends/friend_cfg_mgr.h"
#include "game/friends/friend_net_msg_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/save/save_records.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"

namespace {
FriendCfgMgr& Limits() { return FriendCfgMgr::Instance(); }
}  // namespace

bool FriendMgr::OnInit() {
  FriendNetMsgMgr::Instance().Init();
  Features().OnLoginData.Add<&FriendMgr::OnLoginData>(this);
  return true;
}

void FriendMgr::OnLoginData() {
  FriendNetMsgMgr::Instance().AskForAllLists();
  // The device's own gift count is restored from the save, where DelFriendTiList writes it, so a
  // restart does not lose it.
  todayThisGetLitiVal = Saved<ActorSaveData>().ToDayThisGetTiLiVal;
}

void FriendMgr::OnRoleLogout() {
  for (ContactList* list : {&m_friendDataList, &m_friendTiLiList, &m_friendApplyDataList, &m_blackFriendList,
                            &m_recommendFriendList}) {
    list->clear();
  }
  todayThisGetLitiVal = 0;
}

// --- Lists

Ref<ContactsData> FriendMgr::Find(const ContactList& list, uint64_t roleId) {
  // Returns the entry that the list itself holds, so a write through it changes the list.
  // UpdateFriendTiLiList relies on that.
  for (const Ref<ContactsData>& each : list) {
    if (each->roleId() == roleId) return each;
  }
  return nullptr;
}

bool FriendMgr::Remove(ContactList& list, uint64_t roleId) {
  // Takes out every entry with this id and tells whether there was one.
  return std::erase_if(list, [&](const auto& each) { return each->roleId() == roleId; }) > 0;
}

void FriendMgr::SortFriends() {
  auto key = [](const ContactsData& each) {
    // Tuples compare from left to right and the larger comes first: an online friend with strength
    // 5 stands before an offline one with 900. Level decides only between equal strengths, and the
    // stable sort leaves full ties in their old order.
    return std::tuple(each.isOnline, each.Role->FightVal, each.Role->Level);
  };
  std::stable_sort(m_friendDataList.begin(), m_friendDataList.end(),
                   [&](const auto& a, const auto& b) { return key(*a) > key(*b); });
}

void FriendMgr::Announce() const {
  CheckAllRedNote(true);
  GameEvent::Get<IFriendUI>().UpdateFriendData();
}

void FriendMgr::AddOrReplace(const Ref<ContactsData>& contact) {
  for (Ref<ContactsData>& each : m_friendDataList) {
    if (each->roleId() != contact->roleId()) continue;
    // The list gets a new object in the old place. Whoever still holds the previous Ref keeps the
    // old data.
    each = contact;
    return;
  }
  m_friendDataList.push_back(contact);
}

void FriendMgr::UpdateFriendData(const Ref<net::CSFriendDataRes>& res) {
  bool isAll = res->IsAll == 1;
  // A partial message only adds or replaces, so friends it does not mention stay.
  if (isAll) m_friendDataList.clear();
  int32_t most = isAll ? static_cast<int32_t>(Limits().GetMaxGetTiLi()) : res->GetTiLiVal;
  todayThisGetLitiVal = most - todayThisGetLitiVal;
  for (const auto& entry : Entries(res->FriendData, res->FriendCnt)) AddOrReplace(MakeRef<ContactsData>(*entry));
  todaySendCount = res->SendTotalCnt;
  todayGetLitiVal = res->GetTiLiVal;
  // Sorting has to come before Announce, because the windows read the list when they are told.
  SortFriends();
  Announce();
}

std::string FriendMgr::DelFriendData(uint64_t roleId) {
  // This Ref keeps the contact alive after it has left the list, as the name is read at the end.
  // An unknown id changes nothing and announces nothing.
  Ref<ContactsData> removed = GetFriendData(roleId);
  if (!removed) return "";
  Remove(m_friendDataList, roleId);
  Announce();
  return removed->Role->RoleName;
}

void FriendMgr::UpdateFriendReCommend(const Ref<net::CSFriendRecommendRes>& res) {
  m_recommendFriendList.clear();
  for (const auto& entry : Entries(res->RecommendFriendList, res->PlayerCnt)) {
    auto contact = MakeRef<ContactsData>(*entry);
    // The server may recommend the player himself; he is left out.
    if (!ActorHelper::IsSelfRoleId(contact->roleId())) m_recommendFriendList.push_back(contact);
  }
  GameEvent::Get<IFriendUI>().UpdateRecommonFriend();
}

// Who applies again goes to the end.
void FriendMgr::UpdateFriendApplyList(const Ref<net::CSFriendApplyListRes>& res) {
  if (res->IsAll == 1) m_friendApplyDataList.clear();
  for (const auto& entry : Entries(res->ApplyList, res->ApplyCnt)) {
    auto contact = MakeRef<ContactsData>(*entry);
    // Removing before appending also keeps one entry per player: applications from 1, 2 and 1
    // leave 2, 1.
    Remove(m_friendApplyDataList, contact->roleId());
    m_friendApplyDataList.push_back(contact);
  }
  Announce();
}

void FriendMgr::DelFriendApplyList(uint64_t roleId) {
  if (roleId == 0) return;
  Remove(m_friendApplyDataList, roleId);
  Announce();
}

// Who is blocked is no friend any more.
void FriendMgr::UpdateFriendBlackList(const Ref<net::CSQueryBlackListDataRes>& res) {
  m_blackFriendList.clear();
  for (const auto& entry : Entries(res->BlackList, res->BlackListCnt)) {
    m_blackFriendList.push_back(MakeRef<ContactsData>(*entry));
    // This announces by itself when it finds a friend. The call after the loop covers blocked
    // players who were none, and an empty list.
    DelFriendData(m_blackFriendList.back()->roleId());
  }
  Announce();
}

// --- Gifts of stamina

void FriendMgr::UpdateFriendTiLiList(const Ref<net::CSFriendTiLiListRes>& res) {
  if (res->IsAll == 1) m_friendTiLiList.clear();
  for (const auto& entry : Entries(res->FriendList, res->PlayerCnt)) {
    auto contact = MakeRef<ContactsData>(*entry);
    // A known giver is overwritten in place, so he keeps his position and Refs to him see the new
    // counts.
    if (Ref<ContactsData> known = Find(m_friendTiLiList, contact->roleId())) {
      *known = *contact;
    } else {
      m_friendTiLiList.push_back(contact);
    }
  }
  Announce();
  GameEvent::Get<IFriendUI>().UpdateFriendTiLIData();
}

void FriendMgr::DelFriendTiList(uint64_t roleId) {
  // The count starts again on a new day. This must be checked before the time of the last gift is
  // overwritten below.
  if (!TimeUtil::IsToday(Saved<ActorSaveData>().LastGetTiLiTime)) todayThisGetLitiVal = 0;
  if (roleId != 0) {
    Remove(m_friendTiLiList, roleId);
    ++todayThisGetLitiVal;
  } else {
    int32_t received = static_cast<int32_t>(todayGetLitiVal) - todayThisGetLitiVal;
    // With 5 gifts by the server's count and 2 by the device's, the first 3 entries go. The upper
    // bound keeps the erase from running past the end of the list.
    if (received >= 1 && received <= m_friendTiLiList.Count()) {
      m_friendTiLiList.erase(m_friendTiLiList.begin(), m_friendTiLiList.begin() + received);
    }
    todayThisGetLitiVal = static_cast<int32_t>(Limits().GetMaxGetTiLi() - todayGetLitiVal);
  }
  Announce();
  Saved<ActorSaveData>().LastGetTiLiTime = TimeUtil::GetServerSeconds();
  Saved<ActorSaveData>().ToDayThisGetTiLiVal = todayThisGetLitiVal;
  Saved<ActorSaveData>().Save();
}

int32_t FriendMgr::CanSendTiLiCnt() const {
  return static_cast<int32_t>(
      std::count_if(m_friendDataList.begin(), m_friendDataList.end(),
                    [](const auto& each) { return each->sendCnt < Limits().GetMaxSendTiLiCnt(); }));
}

uint32_t FriendMgr::CanReceiveTiLiCnt() const {
  // When a gift is worth no stamina there is nothing to receive, so the limit counts as 0.
  uint32_t most = Limits().GetSendTiLiVal() == 0 ? 0 : Limits().GetMaxGetTiLi();
  // The smaller value is subtracted because the numbers are unsigned: with a limit of 20 and 25
  // received this gives 0, where a plain subtraction would wrap to a huge number.
  return most - std::min(most, todayGetLitiVal);
}

uint32_t FriendMgr::SendLeftToday() const {
  uint32_t most = Limits().GetSendMaxCnt();
  return most - std::min(most, todaySendCount);
}

// --- Red points

bool FriendMgr::CheckApplyRedNote() const {
  // Asking also tells the windows, so a call is not a mere query.
  GameEvent::Get<IFriendUI>().UpdateApplyRedNote(!m_friendApplyDataList.empty());
  return !m_friendApplyDataList.empty();
}

bool FriendMgr::HasUnReadPrivateChatData() const {
  return std::any_of(m_friendDataList.begin(), m_friendDataList.end(),
                     [](const auto& each) { return Features().HasUnreadChat(each->roleId()); });
}

bool FriendMgr::CheckAllRedNote(bool bSendMsg) const {
  // Evaluated on its own line so that its event is raised each time. Placed behind the || below it
  // would be skipped whenever a gift or an unread chat already makes the point red.
  bool isApplied = CheckApplyRedNote();
  bool isShown = CheckFriendRedNode() || isApplied;
  if (bSendMsg) GameEvent::Get<IFriendUI>().UpdateHomeRedNote(isShown);
  return isShown;
}

// --- Other players

std::string FriendMgr::DisplayOffLineTime(uint32_t lastLoginOutTime) {
  constexpr int64_t kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;
  // Signed 64 bit arithmetic makes a logout later than the server's clock negative, which gets its
  // own text, instead of wrapping.
  int64_t away = TimeUtil::GetServerSeconds() - static_cast<int64_t>(lastLoginOutTime);
  if (away < 0) return G::R(20010123);
  // The limits belong to the smaller unit: 600 seconds still give this text, 601 give 10 minutes,
  // 3600 give 60 minutes and 3601 give 1 hour. Division drops the remainder.
  if (away <= 10 * kMinute) return G::R(20060001);
  if (away <= kHour) return G::R(21001014, away / kMinute);
  if (away <= kDay) return G::R(21001015, away / kHour);
  if (away <= 10 * kDay) return G::R(21001016, away / kDay);
  return G::R(20160023);
}

void FriendMgr::ShowPlayerDetail(const ContactsData& data) {
  // There is no card before a player is loaded, and none for the player himself.
  if (!CurPlayer() || ActorHelper::IsSelfRoleId(data.roleId())) return;
  const net::CSRoleBaseShowData& role = *data.Role;
  GameEvent::Get<IChatUI>().ShowPlayerDetail(role.RoleID, role.WorldID, role.Uin, role.RoleName);
}

void InGame_game_friends() { AddSystem<FriendMgr>(); }
