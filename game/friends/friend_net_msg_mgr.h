// What the player asks of the server about his friends. Most answers change nothing by themselves: the server then
// sends the list that has changed.
#pragma once

#include "base/delegate.h"
#include "base/list.h"
#include "core/service/msg_result.h"
#include "core/singleton/singleton.h"
#include "proto/friend.h"

class FriendNetMsgMgr : public Singleton<FriendNetMsgMgr> {
 public:
  void Init();
  void AskForAllLists();
  void FriendReCommendReq();

  // `isAll`: to or from all friends; the role is 0 then.
  void FriendSendTiliReq(uint64_t roleId, bool isAll);
  void FriendGetTiliReq(uint64_t roleId, bool isAll);
  void FriendSearchReq(const std::string& name);
  void FriendAddReq(uint64_t roleId, Delegate<void()> onFailed = {});    // also when the server refuses
  void HandleFriendAddReq(uint64_t roleId, net::ApplyProcEnum proType);  // answers an application; 0: all
  void SetFriendBlackReq(uint64_t roleId);
  void FriendDelBlackReq(uint64_t roleId);
  void SendDeleteFriendReq(const List<uint64_t>& roleIds);

 private:
  void HandleFriendSendTiliRes(const Ref<net::CSFriendSendTiLiRes>& reply);
  void HandleFriendGetTiliRes(CSMsgResult result, const Ref<net::CSFriendGetTiLiRes>& reply);
  void HandleFriendSearchRes(const Ref<net::CSFriendSearchRes>& reply);
  void HandleFriendAddRes(CSMsgResult result, const Ref<net::CSFriendApplyProcRes>& reply);
  void HandleSetFriendBlackReq(const Ref<net::CSAddBlackListRes>&) {}
  void HandleFriendDelBlackRes(const Ref<net::CSDelBlackListRes>&) {}
  void HandDeleteFriendRes(const Ref<net::CSFriendDelRes>& reply);
  void HandleFriendReCommendReq(CSMsgResult result, const Ref<net::CSFriendRecommendRes>& reply);
};
