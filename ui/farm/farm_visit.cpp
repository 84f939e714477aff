// The way to another player's farm, wherever he is met: in lists, on his card, in logs and links of chats. There
// is one answer for all of them, for he may be seen in several places at once.
#include "config/rows/function.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/features.h"
#include "game/text/tips.h"
#include "ui/window/ui_sys.h"

namespace {
void ShowHomeTab() {
  UISys::Mgr().CloseAllTopWindow();
  UIJumpMgr::Instance().JumpPageUI(UiWindowIdEnum::HomePage, GameMainButton::BtnHome, 0);
}

void AskForFarm(uint64_t role) {
  if (!FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_HOME, true)) return;
  if (!ActorHelper::IsSelfRoleId(role)) return HomeNetMgr::Instance().HomeFarmGetRolePubDataReq(role);
  GameEvent::Get<IHomeUI>().OnHomeFarmEnterFriendFarm(0, true);
  ShowHomeTab();
}

struct FarmVisitController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&FarmVisitController::OnAnswer>(IHomeUI_Event::OnHomeFarmEnterFriendFarm, this);
  }
  // The server has answered AskForFarm. The home page shows that farm by itself; role 0 is the player's own one.
  void OnAnswer(uint64_t role, bool isUnlocked) {
    constexpr int32_t kLocked = 21006074;
    // A player who has gone into a battle meanwhile stays there, and finds his own farm afterwards.
    if (Features().IsRunningBattle()) {
      HomeData().NeedEnterFriendRoleID = 0;
      return;
    }
    if (!isUnlocked) return ShowTip(kLocked);
    if (role != 0) ShowHomeTab();
  }
};
}  // namespace

void InGame_ui_farm() {
  AddController<FarmVisitController>();
  Features().AskForFarm = &AskForFarm;
}
