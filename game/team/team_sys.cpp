#include "game/team/team_sys.h"

#include "base/number.h"
#include "config/rows/function.h"
#include "core/service/upcalls.h"
#include "game/chapter/select_chapter_data_mgr.h"
#include "game/chat/chat_sys.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/team/teamwork_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/battle_start.h"
#include "proto/chat.h"
#include "proto/game_play_notify.h"
#include "proto/handbook.h"
#include "proto/level.h"
#include "proto/role.h"
#include "proto/team_room.h"

using ResDef::ChapterType;

namespace {
constexpr auto kNormal = ResDef::LevelDifficultType::DifficultNormal;
constexpr auto kTeamWork = ChapterType::CHAPTER_TYPE_TEAM_WORK;

uint64_t OwnRole() { return CurPlayer() ? CurPlayer()->roleid : 0; }
bool IsOpen(std::string_view window) { return Upcall<IUiUpcalls>().HasWindow(window); }
constexpr const char* kRoomWindow = "TeamworkUI";
constexpr const char* kHellWindow = "EmTeamworkUI";
}  // namespace

TeamSys::TeamSys()
    : OneClickInvite("TeamInviteOneClickTimer", [] { GameEvent::Get<ITeamUI>().UpdateOneClickInviteCD(); }),
      RefreshList("TeamInviteListRefreshCD", [] { GameEvent::Get<ITeamUI>().UpdateRefreshBtnCD(); }),
      Recruit("TeamOneClickRecruitCD", [] { GameEvent::Get<ITeamUI>().UpdateRecruitBtnCD(); }),
      AutoRefresh(
          "TeamAutoRefreshListCD", [] {},
          [this] {
            if (OnAutoRefresh) OnAutoRefresh();
          }) {}

bool TeamSys::OnInit() {
  GameEvent::AddListener<&TeamSys::UnPrepare>(IBattleLogicEvent_Event::AfterBattleStart, this);
  GameEvent::AddListener<&TeamSys::OnBattleEnd>(IBattleUI_Event::ShowBattleResultUI, this);
  return true;
}
void TeamSys::OnRoleLogout() {
  for (CoolDown* each : {&OneClickInvite, &RefreshList, &Recruit, &AutoRefresh}) each->Stop();
  OnAutoRefresh = nullptr;
  m_inviteDatas.Clear();
  GameEvent::Get<ITeamUI>().CloseInviteFromOthersUI();
  m_canInvitePlayerList.Clear();
  m_curTeamPlayerDatas.clear();
  m_isHasRoom = m_lastHasOthers = false;
  TeamDailyHelpAwardCnt = 0;
  TeamFightValOffset = 0;
  UnPrepare();
  OnLeaveTeamRoom();
}

// --- who is in the room

const List<TeamSys::Player>& TeamSys::CurTeamPlayerDatas() {
  if (m_curTeamPlayerDatas.empty()) StandAlone();
  return m_curTeamPlayerDatas;
}
void TeamSys::StandAlone() {
  m_curTeamPlayerDatas.clear();
  UnPrepare();
  if (!CurPlayer()) return;
  auto self = MakeRef<net::CSBattleTeamPlayerEntry>();
  self->IsCaptain = 1;
  self->RoleBaseData->RoleID = OwnRole();
  m_curTeamPlayerDatas = {self, MakeRef<net::CSBattleTeamPlayerEntry>()};
}
TeamSys::Player TeamSys::GetSelf() {
  for (const Player& player : CurTeamPlayerDatas()) {
    if (player->RoleBaseData->RoleID != 0 && player->RoleBaseData->RoleID == OwnRole()) return player;
  }
  return nullptr;
}
TeamSys::Player TeamSys::GetOther() {
  for (const Player& player : CurTeamPlayerDatas()) {
    if (player->RoleBaseData->RoleID != 0 && player->RoleBaseData->RoleID != OwnRole()) return player;
  }
  return nullptr;
}
bool TeamSys::CheckCurPlayerIsCaptain() {
  const Player self = GetSelf();
  return !GetOther() || !self || self->IsCaptain == 1;
}

void TeamSys::UpdateTeamPlayerData(const Ref<net::CSNotifyTeamPlayerData>& data) {
  m_playType = TryGetTeamPlayTypeByChapterID(data->Chapter->ChapterID);
  TeamFightValOffset = data->FightRatio;
  m_isHasRoom = data->PlayerCount > 0;
  const bool hasOthers = data->PlayerCount > 1, isNew = hasOthers && !m_lastHasOthers;
  m_lastHasOthers = hasOthers;
  if (!hasOthers) HasQuitTeamOperation = false;  // the partner whom the player wanted to leave is gone
  if (m_isHasRoom) {
    m_chapter = m_roomChapter = {data->Chapter->ChapterID, data->Chapter->Difficult};
    m_curTeamPlayerDatas = Entries(data->TeamPlayerData, data->PlayerCount);
    if (!hasOthers) m_curTeamPlayerDatas.push_back(MakeRef<net::CSBattleTeamPlayerEntry>());
  } else {
    StandAlone();
    ChooseChapter();
    ChatSys::Instance().ClearChannel(ToInt(net::CS_CHAT_TYPE::CS_CHAT_TEAM));
  }
  IsPrepareToStart = !CheckCurPlayerIsCaptain() && GetSelf()->IsBattlePrepare == 1;
  if (isNew) OnTeammateArrived();
  GameEvent::Get<ITeamUI>().UpdateInviteTeamData();
  GameEvent::Get<ITeamUI>().ShowInviteFromOthersUI(false, true);
}
void TeamSys::OnTeammateArrived() {
  GameEvent::Get<ITeamUI>().CloseTeamInviteInfoUI();
  LeaveOtherWindow();
  GameEvent::Get<ITeamUI>().ShowInviteFromOthersUI(false, !IsOpen(kRoomWindow));
  SelectChapterDataMgr::Instance().ChangeSelectChpater(m_chapter.ChapterID, true);
}

// --- what they play

const TeamChapterInfo& TeamSys::CurSelectCpInfo() {
  if (m_chapter.ChapterID <= 0) ChooseChapter();
  return m_chapter;
}
// Chooses the player's newest chapter, unless a chapter for two is chosen already.
void TeamSys::ChooseChapter() {
  const auto chosen = m_chapter.ChapterID > 0 ? LevelTables().GetChapterCfg(m_chapter.ChapterID) : nullptr;
  if (m_chapter.ChapterID > 0 &&
      (!chosen || TryGetTeamPlayTypeByChapterID(chosen->ChapterID) != TeamPlayType::None))
    return;
  if (!CurPlayer()) return;
  int32_t newest = CurPlayer()->GetCurUnlockChapterID(kNormal, kTeamWork, 0);
  const auto& all = LevelTables().GetChapterCfgsByChapterType(ToInt(kTeamWork));
  if (newest < 1 && !all.empty()) newest = all.front()->ChapterID;
  if (newest >= 1) m_chapter = {newest, ToInt(kNormal)};
}
TeamPlayType TeamSys::TryGetTeamPlayTypeByChapterID(int32_t chapterID) {
  const auto chapter = chapterID > 0 ? LevelTables().GetChapterCfg(chapterID) : nullptr;
  if (!chapter) return TeamPlayType::None;
  if (chapter->ChapterType == ToInt(kTeamWork)) return TeamPlayType::Team;
  return chapter->ChapterType == ToInt(ChapterType::CHAPTER_TYPE_TEAM_HELL) ? TeamPlayType::EmTeam
                                                                            : TeamPlayType::None;
}
std::string TeamSys::GetCurrentTeamPlayTypeName(TeamPlayType playType) {
  const auto row = playType == TeamPlayType::None
                       ? nullptr
                       : FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(playType));
  return row ? row->FuncNameID : std::string();
}

void TeamSys::UpdateTeamChapterData(const Ref<net::CSNotifyTeamWorkData>& data) {
  const auto group = CurPlayer() ? CurPlayer()->LevelData->GetChapterGroupInfo(kTeamWork) : nullptr;
  if (!group) return;
  for (const auto& told : Entries(data->ChapterList, data->ChapterCount)) {
    const auto chapter = group->GetChapterInfo(told->ChapterID);
    if (!chapter) continue;
    chapter->SetMaxPassStage(told->MaxStage);
    chapter->SetFirstPassTime(told->FirstPassTime);
  }
  GameEvent::Get<ITeamUI>().UpdateTeamChapterData();
}

List<int32_t> TeamSys::GetAllTeamworkChapterGroupNums() {
  return LevelTables().GetAllChapterGroupNum(ToInt(kTeamWork));
}
// Chapters for two count when they are open, others when they are passed.
static bool HasReached(int32_t chapterId) {
  if (chapterId == 0) return true;
  const auto type = static_cast<ChapterType>(LevelTables().GetChapterType(chapterId));
  return (type == kTeamWork ? CurPlayer()->GetCurUnlockChapterID(kNormal, type, 0)
                            : CurPlayer()->GetMaxPassChapterID(kNormal, type)) >= chapterId;
}
List<int32_t> TeamSys::GetUnlockTeamworkChapterNums() {
  List<int32_t> groups;
  if (!CurPlayer()) return groups;
  for (int32_t group : GetAllTeamworkChapterGroupNums()) {
    const auto first = LevelTables().GetChapterCfgByUnLockGroupNumType(ToInt(kTeamWork), group, ToInt(kNormal));
    if (first && std::ranges::all_of(first->UnlockChapterCondition, &HasReached)) groups.push_back(group);
  }
  return groups;
}

bool TeamSys::IsXiaKe() const { return m_xiakeRoadData && m_xiakeRoadData->IsXiaKe == 1; }

// --- ways into a room and out of it

bool TeamSys::CheckIsOnTeamRoomUI() const { return IsOpen(kRoomWindow) || IsOpen(kHellWindow); }
void TeamSys::OnLeaveTeamRoom() {
  HasQuitTeamOperation = false;
  m_playType = TeamPlayType::None;
  m_chapter = {};
}
// Alone he may have gone on to the other kind of room meanwhile; with a partner he still belongs to this one.
void TeamSys::StayInRoom() {
  HasQuitTeamOperation = false;
  if (m_isHasRoom && (m_playType == TeamPlayType::None || IsCurRoomHasOtherPlayers())) {
    m_chapter = m_roomChapter;
    m_playType = TryGetTeamPlayTypeByChapterID(m_chapter.ChapterID);
    LeaveOtherWindow();
  }
  GameEvent::Get<ITeamUI>().ShowInviteFromOthersUI(false, true);
}
// The window of the other kind of room would name another battle than the one that begins.
void TeamSys::LeaveOtherWindow() {
  const bool isHell = m_playType == TeamPlayType::EmTeam;
  if (IsOpen(isHell ? kRoomWindow : kHellWindow)) ShowTeamRoomUIByTeamPlayType(m_playType, true);
}

void TeamSys::ShowTeamRoomUIByTeamPlayType(TeamPlayType playType, bool closesOther) {
  if (playType == TeamPlayType::None) return;
  const bool isHell = playType == TeamPlayType::EmTeam;
  if (playType != m_playType) OnLeaveTeamRoom();
  if (closesOther) Upcall<IUiUpcalls>().CloseWindow(isHell ? kRoomWindow : kHellWindow);
  m_playType = playType;
  if (isHell) {
    GameEvent::Get<ITeamUI>().ShowEmTeamworkUI();
  } else {
    GameEvent::Get<ITeamUI>().ShowTeamworkUI();
  }
  GameEvent::Get<ITeamUI>().OnEnterTeamRoom(playType);
}

// "Do you leave the team?" in the words of each place. The second button goes on.
static void Ask(const std::string& question, std::array<int32_t, 2> buttons, int32_t width,
                std::function<void()> act) {
  auto ask = MakeRef<ButtonTipTitleConfirmUIParam>();
  ask->m_content = question;
  ask->m_pivotType = TextAlign::Left;
  ask->m_arrBtnName = {G::R(buttons[0]), G::R(buttons[1]), ""};
  ask->SetClickAction(1, Delegate<void()>::Fn(&Team(), std::move(act)));
  ask->m_oneLineWidth = width;
  ask->m_contentVLayTop = ask->m_contentVLayBtm = 80;
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(ask);
}
static constexpr std::array<int32_t, 2> kNoYes = {texts::kCancel, texts::kOk};
static constexpr int32_t kInATeam = 21210136;

void TeamSys::LeaveRoom() {
  TeamworkNetMgr& net = TeamworkNetMgr::Instance();
  if (!CheckCurPlayerIsCaptain()) {
    net.SendLeaveTeamRoomReq({}, true);
  } else if (const Player other = GetOther()) {
    net.SendKickOutTeamRoomReq(other->RoleBaseData->RoleID);
  }
  net.SendRecycleTeamCardReq(OwnRole());
}
void TeamSys::TryEnterTeamRoomByTeamPlayType(TeamPlayType playType) {
  if (playType == TeamPlayType::None) return;
  if (playType == m_playType || !m_isHasRoom) return ShowTeamRoomUIByTeamPlayType(playType, false);
  const std::string name = GetCurrentTeamPlayTypeName(m_playType);
  Ask(name.empty() ? G::R(kInATeam) : G::R(21180000, name), kNoYes, 400, [this, playType] {
    LeaveRoom();
    ShowTeamRoomUIByTeamPlayType(playType, false);
  });
}
bool TeamSys::TryQuitTeamState() {
  if (m_playType == TeamPlayType::None || !m_isHasRoom) return false;
  Ask(G::R(kInATeam), kNoYes, 400, [this] { LeaveRoom(); });
  return true;
}
bool TeamSys::CheckCurHasRoomAndLeaveToJoinNew(std::function<void()> join, uint64_t senderRoleId,
                                               std::function<bool()> checkIsOpen) {
  const bool hasOthers = IsCurRoomHasOtherPlayers();
  if (!hasOthers || senderRoleId == OwnRole()) {
    join();
    return hasOthers;
  }
  if (!checkIsOpen()) return true;
  Ask(G::R(20360004), {20360006, 20360005}, 500, [this, join, checkIsOpen] {
    const Player other = GetOther();
    if (!other) return join();  // he has left meanwhile
    if (!checkIsOpen()) return;
    if (CheckCurPlayerIsCaptain()) {
      TeamworkNetMgr::Instance().SendKickOutTeamRoomReq(other->RoleBaseData->RoleID, join);
    } else {
      TeamworkNetMgr::Instance().SendLeaveTeamRoomReq(join, true);
    }
  });
  return true;
}
