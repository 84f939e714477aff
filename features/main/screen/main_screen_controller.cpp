// What leads to the main screen, and from it to windows that other features have.
#include "base/number.h"
#include "core/service/upcalls.h"
#include "features/main/screen/game_main_ui.h"
#include "features/main/screen/main_level_page.h"
#include "features/main/screen/own_buttons.h"
#include "game/event/ICommUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/IThreeStarUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/league/league_systems.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/open_window.h"
#include "ui/window/window_classes.h"

using ResDef::FuncType;

namespace {
void ShowFull(const char* window, const std::vector<int32_t>& told = {}) { OpenFullWindow(window, told); }

// Opens the window of a mode on the page of challenges.
void OnShowChallenge(FuncType mode) {
  if (!FuncOpenMgr::Instance().CheckFuncOpen(mode, true)) return;
  switch (mode) {
    case FuncType::FUNC_TYPE_REPLICA: return ShowFull("ResLevelUI", {0});  // its first page
    case FuncType::FUNC_TYPE_WORLD_BOSS: return ShowFull("WorldBossUI");
    case FuncType::FUNC_TYPE_ELEMENT_TOWER: return ShowFull("ElementTowerMainUI");
    case FuncType::FUNC_TYPE_CROSS_WORLD_BOSS: return ShowFull("CrossWorldBossUI");
    case FuncType::FUNC_TYPE_THREE_STAR: return GameEvent::Get<IThreeStarUI>().OpenChallengeUI();
    case FuncType::FUNC_TYPE_PVP_DUEL: return GameEvent::Get<IPvpUI>().ShowPvpMainUI();
    case FuncType::FUNC_TYPE_TEAM_WORK:
    case FuncType::FUNC_TYPE_TEAM_HELL: return Features().EnterTeamRoom(ToInt(mode));
    case FuncType::FUNC_TYPE_LEAGUE_BOSS: return OpenLeagueSystem(LeagueTitleType::Boss);
    default: return;
  }
}

}  // namespace

class GameMainUIController : public IUiController {
 public:
  void RegUIMessage() override {
    using Self = GameMainUIController;
    GameEvent::AddListener<&Self::ShowGameMainUI>(ICommUI_Event::ShowGameMainUI, this);
    GameEvent::AddListener<&Self::CloseGameMainUI>(ICommUI_Event::CloseGameMainUI, this);
    GameEvent::AddListener<&Self::ShowLevelUpUI>(ICommUI_Event::ShowLevelUpUI, this);
    GameEvent::AddListener<&Self::ShowKeepSkillUI>(ICommUI_Event::ShowKeepSkillUI, this);
    GameEvent::AddListener<&Self::ShowChallenge>(ICommUI_Event::OnShowChallenge, this);
    GameEvent::AddListener<&Self::CloseMiniGame>(ICommUI_Event::CloseMiniGamePlayMainUI, this);
  }

 private:
  void ShowGameMainUI(Delegate<void()> onLoaded) {
    UISys::Mgr().ShowNoTweenWindow<GameMainUI>();
    GameEvent::Get<ICommUI>().MainUIShowed();
    onLoaded();
  }
  void CloseGameMainUI() { UISys::Mgr().CloseWindow<GameMainUI>(); }
  void ShowLevelUpUI() { OpenWindow("LevelUpUI"); }
  void ShowKeepSkillUI() { ShowFull("KeepBattlePlantUI"); }
  void ShowChallenge(FuncType mode) { OnShowChallenge(mode); }
  void CloseMiniGame() { Upcall<IUiUpcalls>().CloseWindow("MiniGamePlayMainUI"); }
};

namespace {
void JumpPage(GameMainButton page, int32_t part) {
  if (Handle<GameMainUI> screen = UISys::Mgr().GetWindow<GameMainUI>()) screen->JumpPage(page, part);
}
bool ReturnToMainLevelPage() {
  Handle<GameMainUI> screen = UISys::Mgr().GetWindow<GameMainUI>();
  return screen && screen->ReturnToFightPage();
}
bool IsMainMenuOpen() {
  Handle<GameMainUI> screen = UISys::Mgr().GetWindow<GameMainUI>();
  return screen && screen->IsMenuOpen();
}
}  // namespace

void InGame_main_screen() {
  RegisterWindows<GameMainUI>();
  AddController<GameMainUIController>();
  AddMainPage<MainLevelPage>(GameMainButton::BtnFight);
  AddOwnMainButtons();
  Features().JumpPage = &JumpPage;
  Features().LastMainPage = [] { return GameMainUI::LastPage; };
  Features().ReturnToMainLevelPage = &ReturnToMainLevelPage;
  Features().IsMainMenuOpen = &IsMainMenuOpen;
}
