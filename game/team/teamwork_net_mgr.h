// All that a team asks of the server: the room, invitations, cards in the chat, and partners that it finds.
// Answers change TeamSys, or are told by ITeamUI.
#pragma once

#include <functional>
#include <optional>

#include "base/list.h"
#include "base/ref.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSActLoginRes;
struct CSCancelMatchRes;
struct CSInviteFriendEntry;
struct CSNotifyDifficultyLevelData;
struct CSNotifyMatchFailed;
struct CSNotifyMatchSucc;
struct CSNotifyRefuseInviteBattle;
struct CSNotifyUrgeBattleStart;
struct CSNotifyXiaKeRoadData;
enum class InvitePlayerType : int32_t;
}  // namespace net
struct TeamChapterInfo;
struct TeamInviteData;

class TeamworkNetMgr : public DataCenterModule<TeamworkNetMgr> {
 public:
  using Then = std::function<void()>;
  using InvitePlayerType = net::InvitePlayerType;

  void Init() override;
  void OnRoleLogout() override { m_search = 0; }

  // --- The room
  void SendKickOutTeamRoomReq(uint64_t roleId, Then then = {});
  void SendLeaveTeamRoomReq(Then then = {}, bool returnMainUI = false);
  void TeamChangeSelectChapterReq(int32_t chapterId, int32_t difficult);
  void SendPrepareToStartReq(bool isPrepare);
  void SendUrgeStartBattleReq();
  void SetXiaKeStateReq(uint32_t chapterID, bool isXiaKe);
  void GiveTeamWorkLikeReq(uint64_t roleID, int32_t worldID, uint32_t uin);

  // --- Invitations. Without a type all in both lists are meant.
  void SendInvitePlayerReq(const TeamChapterInfo& chapter, const List<Ref<net::CSInviteFriendEntry>>& players,
                           std::optional<InvitePlayerType> type);
  void SendAcceptInvitedReq(const TeamInviteData& invite);
  void SendRefuseInvitedReq(uint64_t roleId, uint32_t uin);
  // Whether strangers may invite the player. `then` hears how it stands now, also without an answer.
  void SendNotAcptNotFrdInviteReq(bool accepts, std::function<void(bool isRefusing)> then = {});

  // Asks for both lists of those who can be invited, again and again until TeamSys::AutoRefresh stops.
  struct InviteLists {
    int32_t ChapterID = 0, Difficult = 1;
    bool InvitesAll = false;                           // all who come, at once
    bool IsRefresh = false;                            // the player asks, and reads why he gets nothing
    bool IsAgain = false;                              // by the window itself, while he looks at them
    std::function<bool(InvitePlayerType)> Shows = {};  // whether the player looks at that list
  };
  void SendRefreshFriendListReq(const InviteLists& ask);

  // --- Cards in the chat
  void SendRecruitTeamCardReq(const TeamChapterInfo& chapter);
  void SendAcceptRecruitTeamCardReq(uint64_t sendRoleID, const TeamChapterInfo& chapter);
  void SendRecycleTeamCardReq(uint64_t roleId);

  // --- Partners whom the server finds
  void ReqStartMatch(uint32_t chapterID);
  void ReqConfirmMatch(uint32_t chapterID);
  void ReqCancelMatch();

 private:
  void OnAccountLogin(CSMsgResult result, const Ref<net::CSActLoginRes>& reply);
  void NotifyRefuseInvite(const Ref<net::CSNotifyRefuseInviteBattle>& notify);
  void NotifyDifficultyLevelData(const Ref<net::CSNotifyDifficultyLevelData>& notify);
  void NotifyOtherUrgeStart(CSMsgResult result, const Ref<net::CSNotifyUrgeBattleStart>& notify);
  void NotifyXiaKeRoadData(const Ref<net::CSNotifyXiaKeRoadData>& notify);
  void NotifyMatchSucc(const Ref<net::CSNotifyMatchSucc>& notify);
  void NotifyMatchFailed(CSMsgResult result, const Ref<net::CSNotifyMatchFailed>& notify);
  void OnMatchCancelled(const Ref<net::CSCancelMatchRes>& reply);
  void SendRefreshOnlineListReq(const InviteLists& ask);
  template <class Reply>
  bool HasList(const InviteLists& ask, CSMsgResult result, const Ref<Reply>& reply);
  void OnInviteLists(const InviteLists& ask);
  void RenewLater(const InviteLists& ask);

  uint32_t m_search = 0;     // the chapter for which the server looks for a partner
  double m_refusalsEnd = 0;  // when the player has read who has refused
};
