#include "features/battle/after/look_at_news.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"

static const WindowSample kTab("GameMainUI/challenges", [](SamplePlayer& player) {
  constexpr auto kChallenges = ResDef::FuncType::FUNC_TYPE_GAME;
  QexUtil::ExcuteGM("level 20");
  return player.Until([] { return FuncOpenMgr::Instance().CheckFuncOpen(kChallenges); }) &&
         SeeWhatBattleBrought(player) && player.TapMain(kChallenges) && player.Wait(2);
});
