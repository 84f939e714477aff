// Another player as the friend windows show him, and their pages.
#pragma once

#include "base/list.h"
#include "proto/friend.h"
#include "proto/role.h"

struct ContactsData : RefCounted {
  explicit ContactsData(const net::CSOneFriendData& data, net::InvitePlayerType type = {})
      : Role(data.RoleBaseData),
        isOnline(data.IsOnline == 1),
        IsInBattle(data.IsBattle == 1),
        sendCnt(data.SendCnt),
        invitePlayerType(type) {}
  explicit ContactsData(const net::CSFriendTiLiData& data)
      : Role(data.RoleBaseData), isOnline(data.IsOnline == 1), RecvCnt(data.RecvCnt) {}

  uint64_t roleId() const { return Role->RoleID; }

  Ref<net::CSRoleBaseShowData> Role;
  bool isOnline = false;
  bool IsInBattle = false;
  uint16_t sendCnt = 0;                      // gifts to this player today
  uint16_t RecvCnt = 0;                      // gifts from this player today
  net::InvitePlayerType invitePlayerType{};  // in lists of whom a team can invite
};

enum class FriendUITabType : int32_t { Friend, Apply, Add, Black };

using ContactList = List<Ref<ContactsData>>;

// Who was found by name.
struct FriendSearchResultData : RefCounted {
  ContactList m_dataList;
};
