/*
 * Takes the player from a battle to the main screen through a chain of callbacks: the loading
 * screen covers the view, the main screen opens, and then the destination is chosen. A page that
 * the player has asked for wins; otherwise the team modes go to their rooms, and a table gives the
 * other modes a main page and a window. The battle's own windows are closed last, after the new
 * page has been asked for.
 */
#include "client/battle/control/way_home.h"

#include <string>
#include <vector>

#include "config/rows/function.h"
#include "core/service/upcalls.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/game_event.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/league/league_systems.h"
#include "game/player/features.h"

using Mode = ResDef::ChapterType;

namespace {
constexpr float kDelay = 0.2f;

// Where players go on after a battle: a page of the main screen, and maybe a window above it, at one of its pages.
constexpr struct {
  Mode mode;
  GameMainButton page;
  const char* window;
  int32_t pageOfWindow = 0;
} kPages[] = {
    {Mode::CHAPTER_TYPE_REPLICA, GameMainButton::BtnFight, "ResLevelUI"},
    {Mode::CHAPTER_TYPE_WORLD_BOSS, GameMainButton::BtnGamePlay, "WorldBossUI"},
    {Mode::CHAPTER_TYPE_ELEMENT_TOWER, GameMainButton::BtnGamePlay, "ElementTowerMainUI", 2},
    {Mode::CHAPTER_TYPE_THREE_STAR, GameMainButton::BtnGamePlay, "ThreeStarChallengeUI"},
    {Mode::CHAPTER_TYPE_CROSS_WORLD_BOSS, GameMainButton::BtnGamePlay, "CrossWorldBossUI"},
    {Mode::CHAPTER_TYPE_PVP, GameMainButton::BtnGamePlay, ""},
    {Mode::CHAPTER_TYPE_LEAGUE_BOSS, GameMainButton::BtnLeague, "LeagueBossUI"},
};

// `before`: the page from which the player went into the battle. Some modes can be entered from several.
void ShowPageOf(Mode mode, GameMainButton before) {
  constexpr int32_t kTeam = 110, kEmTeam = 130;
  const bool isEnteredFromSeveral = mode == Mode::CHAPTER_TYPE_REPLICA ||
                                    mode == Mode::CHAPTER_TYPE_COBRAND_DRIFT ||
                                    mode == Mode::CHAPTER_TYPE_TEAM_WORK || mode == Mode::CHAPTER_TYPE_TEAM_HELL;
  // The row of CHAPTER_TYPE_REPLICA names BtnFight, for which the loop below makes no jump, so
  // this one decides its page. CHAPTER_TYPE_COBRAND_DRIFT has no row, so for it nothing else
  // happens.
  if (isEnteredFromSeveral) Features().JumpPage(before, -1);
  if (mode == Mode::CHAPTER_TYPE_TEAM_WORK) return Features().EnterTeamRoom(kTeam);
  if (mode == Mode::CHAPTER_TYPE_TEAM_HELL) return Features().EnterTeamRoom(kEmTeam);
  for (const auto& each : kPages) {
    if (each.mode != mode) continue;
    if (each.page != GameMainButton::BtnFight) {
      UIJumpMgr::Instance().JumpPageUI(UiWindowIdEnum::GameMainUI, each.page, kDelay);
    }
    // Pvp opens two windows through its own interface and returns here, so the empty window name
    // in its row is never used.
    if (mode == Mode::CHAPTER_TYPE_PVP) {
      GameEvent::Get<IPvpUI>().ShowPvpMainUI();
      return GameEvent::Get<IPvpUI>().ShowPvpChallengeUI();
    }
    const bool isClosed = mode == Mode::CHAPTER_TYPE_LEAGUE_BOSS &&
                          !IsLeagueSystemOpen(ResDef::FuncType::FUNC_TYPE_LEAGUE_BOSS, false);
    // The jump to the league page has been asked for by now, so a closed boss costs the player
    // only the window.
    if (isClosed) return;
    const std::vector<int32_t> told =
        each.pageOfWindow != 0 ? std::vector<int32_t>{each.pageOfWindow} : std::vector<int32_t>{};
    Upcall<IUiUpcalls>().ShowWindow(each.window, true, told);
  }
}
}  // namespace

void LeaveBattleShowGameMainUI(Mode mode, int32_t jumpId) {
  UIJumpMgr* jumps = &UIJumpMgr::Instance();
  // `before` is read here, when the lambda is made, and not when it runs: by then the main screen
  // has been opened anew.
  const auto onMainUI = [=, before = Features().LastMainPage()] {
    GameEvent::Get<ICommUI>().OnLoadFinish();
    jumpId != 0 ? jumps->JumpUIWithDelay(static_cast<uint32_t>(jumpId), kDelay) : ShowPageOf(mode, before);
    GameEvent::Get<IBattleUI>().CloseAllBattleUI(true);
  };
  const auto onCovered = [=] { GameEvent::Get<ICommUI>().ShowGameMainUI(Delegate<void()>::Fn(jumps, onMainUI)); };
  GameEvent::Get<ICommUI>().ShowLoadingUI(Delegate<void()>::Fn(jumps, onCovered));
}
