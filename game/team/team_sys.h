// The room in which two players meet before a battle, as the server has told of it, and the invitations that lead
// there. The server owns the room: TeamworkNetMgr asks for every change, and notices bring it.
#pragma once

#include <functional>
#include <optional>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"
#include "game/team/cool_down.h"

namespace ResDef {
enum class FuncType : int32_t;
}
namespace net {
struct CSBattleTeamPlayerEntry;
struct CSInviteFriendEntry;
struct CSNotifyFinChapter;
struct CSNotifyInviteBattle;
struct CSNotifyTeamPlayerData;
struct CSNotifyTeamWorkData;
struct CSNotifyXiaKeRoadData;
struct CSNotifyXiaKeRoadValueConfig;
struct CSOneFriendData;
enum class InvitePlayerType : int32_t;
}  // namespace net
struct ContactsData;

// What two players do together. The values are those of the two functions.
enum class TeamPlayType : int32_t {
  None,
  Team = 110,   // chapters
  EmTeam = 130  // the mode without an end
};
struct TeamChapterInfo {
  int32_t ChapterID = 0;
  int32_t ChapterDifficult = 1;
};

// An invitation that has come (Notify), or somebody who can be invited (FriendData).
struct TeamInviteData : RefCounted {
  ~TeamInviteData() override { GameTimerMgr::Instance().DestroyTimer(Timer); }

  uint64_t RoleId = 0;
  Ref<net::CSNotifyInviteBattle> Notify;
  Ref<ContactsData> FriendData;
  int32_t CdTime = 0;       // until when the player can't be invited again, by the server's clock; 0: he can
  Handle<GameTimer> Timer;  // until then, or until the invitation is over
};

class TeamSys : public BaseLogicSys<TeamSys> {
 public:
  using Player = Ref<net::CSBattleTeamPlayerEntry>;
  using Invites = List<Ref<TeamInviteData>>;

  TeamSys();
  bool OnInit() override;
  void OnRoleLogout() override;

  // --- Who is in the room. Without one, the player alone counts.
  bool IsHasRoom() const { return m_isHasRoom; }
  const List<Player>& CurTeamPlayerDatas();  // two places; a role of 0 is a free one
  Player GetSelf();                          // none
  Player GetOther();                         // none
  bool IsCurRoomHasOtherPlayers() { return static_cast<bool>(GetOther()); }
  // The red point of a partner, whatever they play. That of the function is for those who have chosen nothing yet.
  static constexpr auto kPartnerPoint = static_cast<ResDef::FuncType>(-2);
  bool CheckCurPlayerIsCaptain();
  float TeamFightValOffset = 0;  // how the two players' strength compares; 0: nobody to compare with
  bool IsPrepareToStart = false;

  // --- What they play
  const TeamChapterInfo& CurSelectCpInfo();
  TeamPlayType CurrentTeamPlayType() const { return m_playType; }
  static TeamPlayType TryGetTeamPlayTypeByChapterID(int32_t chapterID);
  static std::string GetCurrentTeamPlayTypeName(TeamPlayType playType);
  static List<int32_t> GetAllTeamworkChapterGroupNums();
  static List<int32_t> GetUnlockTeamworkChapterNums();

  // --- Ways into a room and out of it. A player who is in another room is asked first.
  void ShowTeamRoomUIByTeamPlayType(TeamPlayType playType, bool closesOther);
  void TryEnterTeamRoomByTeamPlayType(TeamPlayType playType);
  bool TryQuitTeamState();  // true: the player is asked now whether he leaves
  void LeaveRoom();         // a captain's team ends with him
  // Joins the team of a card. True when the player is asked first, or has a team to leave. For a card that isn't
  // open any more, which `checkIsOpen` tells him, he leaves nobody.
  bool CheckCurHasRoomAndLeaveToJoinNew(std::function<void()> join, uint64_t senderRoleId,
                                        std::function<bool()> checkIsOpen);
  void OnEnterTeamRoom(const TeamChapterInfo& chapter) { m_chapter = chapter; }
  void OnLeaveTeamRoom();
  void StayInRoom();  // nobody has answered that the player leaves: he sees the way back
  bool CheckIsOnTeamRoomUI() const;
  bool HasQuitTeamOperation = false;  // the player has just asked to leave

  // --- Invitations from others
  const Dict<uint64_t, Ref<TeamInviteData>>& GetAllInvites() const { return m_inviteDatas; }
  void RemoveInviteData(uint64_t roleId);
  static bool NotAcceptInvite();  // of strangers: the server refuses them for the player

  // --- Whom the player can invite
  const Invites& GetCanInvitePlayerListByType(net::InvitePlayerType type) const;
  List<Ref<net::CSInviteFriendEntry>> GetCurOneClickInviteEntryList() const;

  // --- How long buttons rest: ITeamUI tells of each second
  CoolDown OneClickInvite, RefreshList, Recruit;
  CoolDown AutoRefresh;  // of the lists, while their window is open
  std::function<void()> OnAutoRefresh;

  // --- The currency that chapters give for help, or what it costs to pass them at once
  const Ref<net::CSNotifyXiaKeRoadValueConfig>& XiakeRoadCfg() const { return m_xiakeRoadCfg; }
  bool IsXiaKe() const;
  int32_t TeamDailyHelpAwardCnt = 0;

  // --- What the server tells (TeamworkNetMgr)
  void UpdateTeamPlayerData(const Ref<net::CSNotifyTeamPlayerData>& data);
  void UpdateTeamChapterData(const Ref<net::CSNotifyTeamWorkData>& data);
  void UpdateBeInvitedData(const Ref<net::CSNotifyInviteBattle>& data);
  void UpdateCanInvitePlayerList(const List<Ref<net::CSOneFriendData>>& players, net::InvitePlayerType type);
  // Without a type those in all lists rest for a while.
  void HandleInviteFriendBattleRes(const List<Ref<net::CSInviteFriendEntry>>& invited,
                                   std::optional<net::InvitePlayerType> type);
  void UpdateXiaKeRoadCfg(const Ref<net::CSNotifyXiaKeRoadValueConfig>& cfg) { m_xiakeRoadCfg = cfg; }
  void UpdateXiaKeRoadData(const Ref<net::CSNotifyXiaKeRoadData>& data) { m_xiakeRoadData = data; }

 private:
  void UnPrepare() { IsPrepareToStart = false; }
  void OnBattleEnd(Ref<net::CSNotifyFinChapter>, bool) { UnPrepare(); }
  void StandAlone();
  void ChooseChapter();
  void OnTeammateArrived();
  void LeaveOtherWindow();

  bool m_isHasRoom = false;
  bool m_lastHasOthers = false;
  List<Player> m_curTeamPlayerDatas;
  TeamChapterInfo m_chapter;
  TeamChapterInfo m_roomChapter;  // as the server has told it last
  TeamPlayType m_playType = TeamPlayType::None;
  Dict<uint64_t, Ref<TeamInviteData>> m_inviteDatas;
  Dict<int32_t, Invites> m_canInvitePlayerList;
  Ref<net::CSNotifyXiaKeRoadValueConfig> m_xiakeRoadCfg;
  Ref<net::CSNotifyXiaKeRoadData> m_xiakeRoadData;
};
inline TeamSys& Team() { return TeamSys::Instance(); }
