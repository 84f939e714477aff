#include "game/team/em_teamwork_data_mgr.h"

#include "config/rows/function.h"
#include "core/singleton/game_parts.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/request.h"
#include "game/player/features.h"
#include "game/red_point/red_points.h"
#include "game/team/team_sys.h"
#include "game/team/teamwork_net_mgr.h"
#include "proto/game_play_notify.h"
#include "proto/role.h"

EmTeamworkDataMgr::EmTeamworkDataMgr() : m_data(MakeRef<net::CSNotifyTeamHellData>()) {}
EmTeamworkDataMgr::~EmTeamworkDataMgr() = default;

bool EmTeamworkDataMgr::OnInit() {
  RegCmdHandle<&EmTeamworkDataMgr::UpdateEmTeamHellData>(this);
  return true;
}
void EmTeamworkDataMgr::OnRoleLogout() {
  m_data = MakeRef<net::CSNotifyTeamHellData>();
  m_isTold = false;
}
void EmTeamworkDataMgr::UpdateEmTeamHellData(const Ref<net::CSNotifyTeamHellData>& data) {
  m_data = data;
  m_isTold = true;
  GameEvent::Get<ITeamUI>().OnUpdateEmTeamworkData();
}
bool EmTeamworkDataMgr::HasFreeTicket() const { return m_isTold && m_data->DailyFreeTicket < 1; }

void InGame_game_team() {
  using ResDef::FuncType;
  using E = ITeamUI_Event;
  AddSystem<TeamSys, EmTeamworkDataMgr>();
  AddModule<TeamworkNetMgr>();

  TeamSys* team = &Team();
  Features().HasTeamRoom = [team] {
    return team->IsHasRoom() && (team->CheckIsOnTeamRoomUI() || team->CurrentTeamPlayType() != TeamPlayType::None);
  };
  Features().TeamChapter = [team] {
    return team->IsCurRoomHasOtherPlayers() ? team->CurSelectCpInfo().ChapterID : 0;
  };
  Features().EnterTeamRoom = [team](int32_t playType) {
    team->TryEnterTeamRoomByTeamPlayType(static_cast<TeamPlayType>(playType));
  };
  Features().SetTeamUnprepared = [team] { team->IsPrepareToStart = false; };
  Features().LikeTeammate = [](const net::CSRoleBaseShowData& role) {
    TeamworkNetMgr::Instance().GiveTeamWorkLikeReq(role.RoleID, role.WorldID, role.Uin);
  };

  AddRedPoint(
      FuncType::FUNC_TYPE_TEAM_WORK,
      [team] { return team->CurrentTeamPlayType() == TeamPlayType::None && team->IsCurRoomHasOtherPlayers(); },
      E::UpdateInviteTeamData);
  AddRedPoint(
      TeamSys::kPartnerPoint, [team] { return team->IsCurRoomHasOtherPlayers(); }, E::UpdateInviteTeamData);
  // A ticket lights the tab of challenges, too.
  AddRedPoint(
      FuncType::FUNC_TYPE_GAME,
      [] {
        return FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_TEAM_HELL) &&
               EmTeamworkDataMgr::Instance().HasFreeTicket();
      },
      E::OnUpdateEmTeamworkData, IFuncOpenLogic_Event::OnFuncOpenDataChange);
  AddRedPoint(
      EmTeamworkDataMgr::kTicketPoint, [] { return EmTeamworkDataMgr::Instance().HasFreeTicket(); },
      E::OnUpdateEmTeamworkData);
  AddRedPoint(
      FuncType::FUNC_TYPE_TEAM_HELL,
      [team] {
        return EmTeamworkDataMgr::Instance().HasFreeTicket() ||
               (team->CurrentTeamPlayType() == TeamPlayType::EmTeam && team->IsCurRoomHasOtherPlayers());
      },
      E::UpdateInviteTeamData, E::OnUpdateEmTeamworkData);
}
