// The pause of a battle, its settings, its panels and what a fallen hero is offered.
#include "features/battle/hud/battle_hud.h"
#include "features/battle/hud/debug_info.h"
#include "features/battle/pause/auto_combat_window.h"
#include "features/battle/pause/pause_window.h"
#include "features/battle/pause/revive_window.h"
#include "features/battle/pause/reward_tasks.h"
#include "features/battle/pause/setting_window.h"
#include "features/battle/pause/statistics.h"
#include "features/battle/pause/watch_ad_window.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/player/features.h"
#include "proto/chapter_result.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
struct BattlePauseUIController : IUiController {
  using Self = BattlePauseUIController;
  void RegUIMessage() override {
    GameEvent::AddListener<&Self::ShowReliveUI>(IBattleUI_Event::ShowReliveUI, this);
    GameEvent::AddListener<&Self::OnResult>(IBattleUI_Event::ShowBattleResultUI, this);
    GameEvent::AddListener<&Self::CloseReliveUI>(IBattleUI_Event::CloseReliveUI, this);
    GameEvent::AddListener<&Self::ShowAdvert>(IBattleUI_Event::ShowBattleADTip, this);
  }
  void ShowReliveUI() {
    ClosePause();
    UISys::Mgr().ShowWindowAsync<BattleReliveUI>();
  }
  void OnResult(Ref<net::CSNotifyFinChapter>, bool isBattle) {
    if (isBattle) ClosePause();
  }
  // A team's battle goes on behind the pause: when a result or a revival comes, the player must see it. The
  // question above the pause is whether to leave.
  void ClosePause() {
    GameEvent::Get<ICommUI>().CloseTipTitleConfirmUI();
    UISys::Mgr().CloseWindow<BattleSettingUI>();
    UISys::Mgr().CloseWindow<BattlePauseUI>();
  }
  void CloseReliveUI() { UISys::Mgr().CloseWindow<BattleReliveUI>(); }
  void ShowAdvert(const BattleWatchADData& data) {
    if (Handle<BattleWatchADUI> window = UISys::Mgr().ShowWindow<BattleWatchADUI>()) window->InitUI(data);
  }
};

// The next player may be no tester, so the numbers for testers are hidden.
void HideDebugInfo() { IsShowDebugInfo = false; }
}  // namespace

void InGame_battle_pause() {
  RegisterWindows<BattleAutoCombatUI, BattlePauseUI, BattleReliveUI, BattleSettingUI, BattleWatchADUI>();
  AddController<BattlePauseUIController>();
  Features().OnRoleLogout.Add(Delegate<void()>::Plain<&HideDebugInfo>());
  AddHudWidget<BattleStatisticsWidget>(kEveryMode, HudPlace::Statistics);
  AddHudWidget<BattleRewardTaskWidget>(kEveryMode, HudPlace::RewardTask);
}
