#include "engine/scene/node.h"
#include "game/net/qex_util.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

static bool Open(SamplePlayer& player, const char* window, const char* beast, const char* seen) {
  constexpr int32_t kRanking = 502;
  for (const char* line : {"celebrate 1", "additem 3825 8", beast}) QexUtil::ExcuteGM(line);
  player.Wait(0.5f);
  OpenFullWindow(window);
  return player.Until([=] {
    const auto shown = UISys::Mgr().GetUIWindowByType(window);
    return GetRanking(kRanking) && shown && shown->m_go->FindBelow(seen)->Active();
  });
}
static const WindowSample kSamples[] = {
    {"NianBeastUI",
     [](SamplePlayer& player) { return Open(player, "NianBeastUI", "beast comes 0", "m_goOpenState"); }},
    {"NianBeastUI/waiting",
     [](SamplePlayer& player) { return Open(player, "NianBeastUI", "beast comes 8000", "m_textWaitTime"); }},
    {"NianBeastUI/gone",
     [](SamplePlayer& player) { return Open(player, "NianBeastUI", "beast goes 0", "m_goPreTips"); }},
    {"NianBeastRankUI",
     [](SamplePlayer& player) { return Open(player, "NianBeastRankUI", "beast comes 0", "m_tfPageNode"); }},
};
