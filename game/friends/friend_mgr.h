// Whom the player knows: friends, those who want to be, whom he has blocked, whom the server recommends, and whose
// gifts of stamina ("TiLi") wait for him. The lists change when the server says so; IFriendUI.UpdateFriendData
// tells.
#pragma once

#include "core/singleton/logic_sys.h"
#include "game/friends/contacts_data.h"

class FriendMgr : public BaseLogicSys<FriendMgr> {
 public:
  bool OnInit() override;
  void OnLoginData();  // asks for everything
  void OnRoleLogout() override;

  const ContactList& GetFriendListData() const { return m_friendDataList; }  // online first, then the strongest
  const ContactList& GetFriendApplyData() const { return m_friendApplyDataList; }
  const ContactList& GetFriendBlackData() const { return m_blackFriendList; }
  const ContactList& GetFriendTiLiData() const { return m_friendTiLiList; }
  const ContactList& GetFindData() const { return m_recommendFriendList; }
  Ref<ContactsData> GetFriendData(uint64_t roleId) const { return Find(m_friendDataList, roleId); }
  bool IsFriend(uint64_t roleId) const { return static_cast<bool>(GetFriendData(roleId)); }
  bool IsBlack(uint64_t roleId) const { return static_cast<bool>(Find(m_blackFriendList, roleId)); }

  // --- Gifts of stamina
  int32_t CanSendTiLiCnt() const;  // friends who may still get one today
  uint32_t CanReceiveTiLiCnt() const;
  uint32_t SendLeftToday() const;

  // --- Red points
  bool CheckApplyRedNote() const;
  bool CheckTiLiRedNode() const { return !m_friendTiLiList.empty() && CanReceiveTiLiCnt() != 0; }
  bool CheckFriendRedNode() const { return CheckTiLiRedNode() || HasUnReadPrivateChatData(); }
  bool CheckAllRedNote(bool bSendMsg) const;

  // "3 hours ago"
  static std::string DisplayOffLineTime(uint32_t lastLoginOutTime);
  // The card of another player.
  static void ShowPlayerDetail(const ContactsData& data);

  // --- What the server tells
  void UpdateFriendData(const Ref<net::CSFriendDataRes>& res);
  void UpdateFriendReCommend(const Ref<net::CSFriendRecommendRes>& res);
  void UpdateFriendApplyList(const Ref<net::CSFriendApplyListRes>& res);
  void UpdateFriendBlackList(const Ref<net::CSQueryBlackListDataRes>& res);
  void UpdateFriendTiLiList(const Ref<net::CSFriendTiLiListRes>& res);
  std::string DelFriendData(uint64_t roleId);  // the friend's name; empty when he was no friend
  void DelFriendApplyList(uint64_t roleId);    // 0: nobody
  void DelFriendTiList(uint64_t roleId);       // that friend's gift was received; 0: all that were possible

 private:
  static Ref<ContactsData> Find(const ContactList& list, uint64_t roleId);
  static bool Remove(ContactList& list, uint64_t roleId);
  bool HasUnReadPrivateChatData() const;
  void AddOrReplace(const Ref<ContactsData>& contact);
  void SortFriends();
  void Announce() const;

  ContactList m_friendDataList;
  ContactList m_friendTiLiList;
  ContactList m_friendApplyDataList;
  ContactList m_blackFriendList;
  ContactList m_recommendFriendList;
  uint32_t todaySendCount = 0;
  uint32_t todayGetLitiVal = 0;     // gifts received today, as the server counts
  int32_t todayThisGetLitiVal = 0;  // as this device counts
};
