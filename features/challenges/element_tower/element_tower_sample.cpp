#include "client/challenges/element_tower_data_mgr.h"
#include "config/rows/function.h"
#include "features/battle/after/look_at_news.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

namespace {
constexpr int32_t kFire = 403, kActivity = 131;

// The player has climbed two towers for a while.
bool Climb(SamplePlayer& player) {
  for (const char* line : {"level 12", "won 6202", "won 6103"}) QexUtil::ExcuteGM(line);
  return player.Until([] { return ElementTowerDataMgr::Instance().TotalFloor == 5; }) &&
         SeeWhatBattleBrought(player);
}
template <int32_t... numbers>
bool Show(SamplePlayer& player, const char* window, bool isFull) {
  return Climb(player) && OpenWindow(window, {numbers...}, isFull);
}

const WindowSample kSamples[] = {
    {"ElementTowerMainUI", [](SamplePlayer& player) { return Show<>(player, "ElementTowerMainUI", true); }},
    {"ElementTowerMainUI/sweeps",
     [](SamplePlayer& player) { return Show<1>(player, "ElementTowerMainUI", true); }},
    {"ElementTowerUI", [](SamplePlayer& player) { return Show<kActivity>(player, "ElementTowerUI", true); }},
    {"ElementTowerAchieveUI",
     [](SamplePlayer& player) { return Show<402>(player, "ElementTowerAchieveUI", false); }},
    {"ElementTowerRewardDisplayUI",
     [](SamplePlayer& player) { return Show<3, 6203, kFire>(player, "ElementTowerRewardDisplayUI", false); }},
    {"TeamElementZhanLingMainUI/towers",
     [](SamplePlayer& player) {
       return Climb(player) && OpenFullWindow("ElementTowerMainUI") &&
              player.Tap("ElementTowerMainUI/m_rectContainer/m_tfBottomFuncBtn/m_btnZhanLing");
     }},
    {"ElementTowerEmbattleUI",
     [](SamplePlayer& player) { return Show<6203>(player, "ElementTowerEmbattleUI", true); }},
};
}  // namespace
