#include "features/challenges/team_invites/invites.h"
#include "features/challenges/team_invites/match.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/player/features.h"
#include "game/team/team_sys.h"
#include "game/team/teamwork_net_mgr.h"
#include "proto/match.h"
#include "proto/matchmaking.h"
#include "proto/role.h"
#include "proto/team_room.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
struct TeamInvitesController : IUiController {
  using Self = TeamInvitesController;

  void RegUIMessage() override {
    using E = ITeamUI_Event;
    GameEvent::AddListener<&Self::ShowFromOthers>(E::ShowInviteFromOthersUI, this);
    GameEvent::AddListener<&Self::CloseFromOthers>(E::CloseInviteFromOthersUI, this);
    GameEvent::AddListener<&Self::ShowInvites>(E::ShowTeamInviteInfoUI, this);
    GameEvent::AddListener<&Self::CloseInvites>(E::CloseTeamInviteInfoUI, this);
    GameEvent::AddListener<&Self::OnMatchStart>(E::OnStartMatchSucc, this);
    GameEvent::AddListener<&Self::OnMatch>(E::OnMatchSucc, this);
    GameEvent::AddListener<&Self::OnMatchError>(E::OnMatchComfirmError, this);
  }

  // Invitations that wait, and the way back to a team that the player has left alone.
  void ShowFromOthers(bool isOpened, bool showsWayBack) {
    TeamSys& team = Team();
    if (Features().IsRunningBattle() || IsWithPartner()) return;
    const bool hasPartner = team.IsCurRoomHasOtherPlayers() && !team.HasQuitTeamOperation;
    if (team.GetAllInvites().Empty() && !hasPartner) return UISys::Mgr().CloseWindow<MainInviteTipUI>();
    if (team.GetAllInvites().Empty() && !showsWayBack) return;
    if (const auto window = UISys::Mgr().GetWindow<MainInviteTipUI>()) {
      if (!hasPartner || !window->IsListShown()) return window->RefreshUI();
      window->Close();  // a yes to somebody else would send the partner away who has just come
    }
    UISys::Mgr().ShowNoTweenWindow<MainInviteTipUI>([&](auto window) { window->SetDisplayUI(isOpened); });
  }
  void CloseFromOthers() {
    if (Team().GetAllInvites().Empty() || IsWithPartner()) UISys::Mgr().CloseWindow<MainInviteTipUI>();
  }

  void ShowInvites(int32_t chapter, int32_t difficult) {
    if (const auto window = UISys::Mgr().GetWindow<InviteFriendUI>())
      return window->UpdateInfo(chapter, difficult);
    UISys::Mgr().ShowWindowAsync<InviteFriendUI>([&](auto window) { window->UpdateInfo(chapter, difficult); });
  }
  void CloseInvites() { UISys::Mgr().CloseWindow<InviteFriendUI>(); }

  // Meanwhile a battle may have begun, or somebody may have come whom the player had invited.
  void OnMatchStart(uint32_t chapter) {
    const bool isTooLate = Features().IsRunningBattle() || Team().IsCurRoomHasOtherPlayers();
    if (isTooLate) return TeamworkNetMgr::Instance().ReqCancelMatch();
    if (UISys::Mgr().GetWindow<TeamMatchSuccessUI>()) return;
    UISys::Mgr().ShowWindowAsync<TeamMatchUI>([&](auto window) { window->InitUI(chapter); });
  }
  void OnMatch(Ref<net::CSNotifyMatchSucc> notify) {
    if (Features().IsRunningBattle()) return;
    const TeamSys::Player partner = Team().GetOther();
    const auto isFound = [&](size_t at) {
      return notify->TeamData->PlayerData[at]->PlayerData->RoleBaseShowData->RoleID ==
             partner->RoleBaseData->RoleID;
    };
    // A server that answers very late searches though the player has a partner by then.
    if (partner && !isFound(0) && !isFound(1)) return TeamworkNetMgr::Instance().ReqCancelMatch();
    UISys::Mgr().ShowWindowAsync<TeamMatchSuccessUI>([&](auto window) { window->InitUI(notify); });
  }
  void OnMatchError(uint32_t chapter, std::string error) {
    UISys::Mgr().ShowWindowAsync<TeamMatchUI>([&](auto window) { window->InitError(chapter, error); });
  }
};
}  // namespace

void InGame_team_invites() {
  RegisterWindows<InviteFriendUI, MainInviteTipUI, TeamMatchUI, TeamMatchSuccessUI>();
  AddController<TeamInvitesController>();
}
