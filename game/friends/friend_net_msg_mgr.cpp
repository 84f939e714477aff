/*
 * Sends the player's requests about friends and passes the answers on to FriendMgr or the windows.
 * Init registers lasting handlers, so lists are taken whether they were asked for or pushed by the
 * server; it has to run before the first request. Other requests bring their own handler along.
 * Where an answer does not tell who is left in a list, the list is requested again and comes back
 * through the lasting handlers.
 */
#include "game/friends/friend_net_msg_mgr.h"

#include "core/log/vq_logger.h"
#include "game/event/IFriendUI.h"
#include "game/event/game_event.h"
#include "game/friends/friend_mgr.h"
#include "game/net/entries.h"
#include "game/net/owed_answers.h"
#include "game/text/tips.h"

void FriendNetMsgMgr::Init() {
  FriendMgr& friends = FriendMgr::Instance();
  // These lists go straight to FriendMgr. Only messages whose result matters pass through a
  // handler of this class.
  RegCmdHandle<&FriendMgr::UpdateFriendData>(&friends);
  RegCmdHandle<&FriendNetMsgMgr::HandleFriendReCommendReq>(this);
  RegCmdHandle<&FriendMgr::UpdateFriendApplyList>(&friends);
  RegCmdHandle<&FriendMgr::UpdateFriendBlackList>(&friends);
  RegCmdHandle<&FriendMgr::UpdateFriendTiLiList>(&friends);
  RegCmdHandle<&FriendNetMsgMgr::HandleFriendGetTiliRes>(this);  // late answers, too
}

void FriendNetMsgMgr::AskForAllLists() {
  // The template argument names the message that counts as the answer. No handler is given, since
  // those from Init take the lists.
  AskUntilAnswered<net::CSFriendDataRes>(Request<net::CSFriendDataReq>());
  AskUntilAnswered<net::CSFriendRecommendRes>(Request<net::CSFriendRecommendReq>());
  AskUntilAnswered<net::CSFriendApplyListRes>(Request<net::CSFriendApplyListReq>());
  AskUntilAnswered<net::CSQueryBlackListDataRes>(Request<net::CSQueryBlackListDataReq>());
  AskUntilAnswered<net::CSFriendTiLiListRes>(Request<net::CSFriendTiLiListReq>());
}

void FriendNetMsgMgr::FriendReCommendReq() { Request<net::CSFriendRecommendReq>().Send(); }

// The list of the reply is shown whatever its result says.
void FriendNetMsgMgr::HandleFriendReCommendReq(CSMsgResult result, const Ref<net::CSFriendRecommendRes>& reply) {
  // Without a usable answer the old recommendations stay.
  if (!QexUtil::CheckHaveError<net::CSFriendRecommendRes>(result, reply)) {
    FriendMgr::Instance().UpdateFriendReCommend(reply);
  }
}

// --- Stamina

void FriendNetMsgMgr::FriendSendTiliReq(uint64_t roleId, bool isAll) {
  Request<net::CSFriendSendTiLiReq> request;
  request->RoleID = roleId;
  request->IsOneClick = isAll;
  request.Send<&FriendNetMsgMgr::HandleFriendSendTiliRes>(this);
}
// Only shows a message. The counts of gifts sent come with the next CSFriendDataRes.
void FriendNetMsgMgr::HandleFriendSendTiliRes(const Ref<net::CSFriendSendTiLiRes>&) { ShowDone(20160029); }

void FriendNetMsgMgr::FriendGetTiliReq(uint64_t roleId, bool isAll) {
  Request<net::CSFriendGetTiLiReq> request;
  request->RoleID = roleId;
  request->IsOneClick = isAll;
  using Reply = net::CSFriendGetTiLiRes;
  // The registered HandleFriendGetTiliRes sees this reply as well and removes the gift. Doing it
  // here too would count a single gift twice.
  request.Send<Reply>(this, [](CSMsgResult result, const Ref<Reply>& reply) {
    QexUtil::CheckHaveError<Reply>(result, reply);  // tells the player that there is no answer
  });
}
void FriendNetMsgMgr::HandleFriendGetTiliRes(CSMsgResult result, const Ref<net::CSFriendGetTiLiRes>& reply) {
  const bool isDone = HasSucceeded(result, reply);
  // A gift from role 1 removes that one entry and needs no new list. Role 0 lets FriendMgr drop as
  // many as the counts suggest, and the list requested below then settles it.
  if (isDone) FriendMgr::Instance().DelFriendTiList(reply->GetedRoleID);
  // After "receive all" only the server knows whose gifts are left. After a lost answer the gift may have been
  // received all the same: then the next try is refused.
  if (!isDone || reply->GetedRoleID == 0) Request<net::CSFriendTiLiListReq>().Send();
  if (isDone) ShowDone(20160028);
}

// --- New friends

void FriendNetMsgMgr::FriendSearchReq(const std::string& name) {
  Request<net::CSFriendSearchReq> request;
  request->Name = name;
  request.Send<&FriendNetMsgMgr::HandleFriendSearchRes>(this);
}
void FriendNetMsgMgr::HandleFriendSearchRes(const Ref<net::CSFriendSearchRes>& reply) {
  auto found = MakeRef<FriendSearchResultData>();
  // The reply holds one player, but the windows expect a list. The result goes to them alone and
  // is not kept in FriendMgr.
  found->m_dataList.push_back(MakeRef<ContactsData>(*reply->SearchRoleData));
  GameEvent::Get<IFriendUI>().UpdateSearchData(found);
}

void FriendNetMsgMgr::FriendAddReq(uint64_t roleId, Delegate<void()> onFailed) {
  using Reply = net::CSFriendApplyRes;
  Request<net::CSFriendApplyReq> request;
  request->ApplyRoleID = roleId;
  // The callback is captured by value because the answer comes after this method has returned.
  request.Send<Reply>(this, [onFailed](CSMsgResult result, const Ref<Reply>& reply) {
    HasSucceeded(result, reply) ? ShowDone(20160012) : onFailed();
  });
}

void FriendNetMsgMgr::HandleFriendAddReq(uint64_t roleId, net::ApplyProcEnum proType) {
  Request<net::CSFriendApplyProcReq> request;
  request->RoleID = roleId;
  request->Proc = static_cast<uint8_t>(proType);
  request.Send<&FriendNetMsgMgr::HandleFriendAddRes>(this);
}
void FriendNetMsgMgr::HandleFriendAddRes(CSMsgResult result, const Ref<net::CSFriendApplyProcRes>& reply) {
  const bool isDone = HasSucceeded(result, reply);
  // For role 0 this does nothing, so after an answer to all the old applications stay visible
  // until the new list arrives.
  if (isDone) FriendMgr::Instance().DelFriendApplyList(reply->RoleID);
  // After an answer to all only the server knows who is left.
  if (!isDone || reply->RoleID == 0) Request<net::CSFriendApplyListReq>().Send();
}

// --- Old ones

void FriendNetMsgMgr::SetFriendBlackReq(uint64_t roleId) {
  Request<net::CSAddBlackListReq> request;
  request->RoleID = roleId;
  // The handler of the reply is empty. A blocked friend leaves the friend list when the new black
  // list reaches UpdateFriendBlackList.
  request.Send<&FriendNetMsgMgr::HandleSetFriendBlackReq>(this);
}

void FriendNetMsgMgr::FriendDelBlackReq(uint64_t roleId) {
  Request<net::CSDelBlackListReq> request;
  request->RoleID = roleId;
  request.Send<&FriendNetMsgMgr::HandleFriendDelBlackRes>(this);
}

void FriendNetMsgMgr::SendDeleteFriendReq(const List<uint64_t>& roleIds) {
  Request<net::CSFriendDelReq> request;
  int32_t most = request->DelRoleIDList.Max();
  if (roleIds.Count() > most) VqLogger::EditorFatal("DelRoleIDList 数组超过最大值");
  // The message has a fixed number of slots, and ids beyond it are not sent: with room for 3, a
  // list of 5 sends the first 3.
  int32_t count = std::min(roleIds.Count(), most);
  for (int32_t i = 0; i < count; ++i) request->DelRoleIDList[i] = roleIds[i];
  // Counts the slots that were filled, not the ids that were passed in.
  request->DelRoleIDCnt = static_cast<uint32_t>(count);
  request.Send<&FriendNetMsgMgr::HandDeleteFriendRes>(this);
}

void FriendNetMsgMgr::HandDeleteFriendRes(const Ref<net::CSFriendDelRes>& reply) {
  FriendMgr& friends = FriendMgr::Instance();
  // A count of 0 is treated like 1 and reads the first slot.
  if (reply->DelRoleIDCnt < 2) {
    std::string name = friends.DelFriendData(reply->DelRoleIDList[0]);
    // The name is empty when he was not in the list, and then there is nobody to report. A single
    // removal with another IsPassive value stays without a message.
    if (reply->IsPassive == 1 && !name.empty()) ShowTip(20160011, name);
  } else {
    for (uint64_t role : Entries(reply->DelRoleIDList, reply->DelRoleIDCnt)) friends.DelFriendData(role);
    ShowDone(21108002);
  }
  // Comes after the removals, so the windows redraw from the shortened list.
  GameEvent::Get<IFriendUI>().RefreshDeleteFriendUI();
}
