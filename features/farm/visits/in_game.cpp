/*
 * Connects the visit windows to the rest of the game. InGame_farm_visits registers the windows,
 * their controller and two red points for the home function. Once RegUIMessage has run, IHomeUI
 * events open and close the windows through the controller, which keeps no state of its own.
 */
#include "config/rows/function.h"
#include "features/farm/visits/farm_log.h"
#include "features/farm/visits/neighbours.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/farm_work.h"
#include "game/farm/home_data_mgr.h"
#include "game/red_point/red_points.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
struct FarmVisitsController : IUiController {
  using Self = FarmVisitsController;

  void RegUIMessage() override {
    using E = IHomeUI_Event;
    GameEvent::AddListener<&Self::Show<HomeLogUI>>(E::ShowHomeLogUI, this);
    GameEvent::AddListener<&Self::Show<HomeFriendHelpInvitationUI>>(E::ShowAssistInvitationUI, this);
    GameEvent::AddListener<&Self::ShowNeighbours>(E::ShowHomeNeighbourUI, this);
    GameEvent::AddListener<&Self::Close<HomeNeighboursUI>>(E::CloseHomeFriendUI, this);
    GameEvent::AddListener<&Self::Close<HomeFriendHelpInvitationUI>>(E::CloseHomeFriendHelpInvitationUI, this);
  }
  template <class T>
  void Show() {
    UISys::Mgr().ShowWindowAsync<T>();
  }
  template <class T>
  void Close() {
    UISys::Mgr().CloseWindow<T>();
  }
  // The event brings the page along. InitUI gets it after the window's own start on the friends'
  // page, and None leaves that page in place.
  void ShowNeighbours(HomeNeighboursUIPageType page) {
    UISys::Mgr().ShowWindowAsync<HomeNeighboursUI>([&](auto window) { window->InitUI(page); });
  }
};
}  // namespace

void InGame_farm_visits() {
  using E = IHomeUI_Event;
  constexpr auto kHome = ResDef::FuncType::FUNC_TYPE_HOME;
  RegisterWindows<HomeNeighboursUI, HomeFriendHelpInvitationUI, HomeLogUI>();
  AddController<FarmVisitsController>();
  // Each red point has its own condition, followed by the events after which its answer may
  // differ. Viewing the strangers' page, for instance, raises OnStealLeftCntRedViewed.
  AddRedPoint(
      kHome, [] { return HomeData().CheckHasNewFriendHelpInvitation(); }, E::OnNewFriendHelpInvitationListChange,
      E::OnHomeFriendDataChange);
  AddRedPoint(
      kHome, [] { return HomeData().CheckLeftStealCntRed(); }, E::OnStealLeftCntRedViewed,
      E::OnHomeFarmDataChange);
}
