#include "client/challenges/world_boss_data_mgr.h"
#include "features/challenges/bosses/boss_windows.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"

template <class Window>
static bool Fought(SamplePlayer& player) {
  QexUtil::ExcuteGM("bossdamage 1250000");
  return player.Until([] { return CrossWorldBossDataMgr::Instance().GetTotalDamage() > 0; }) &&
         player.Show<Window>([](auto&) {});
}
static bool IsOpen(SamplePlayer& player) {
  QexUtil::ExcuteGM("openact 17 1");
  return Fought<WorldBossUI>(player);
}
static bool IsClosed(SamplePlayer& player) {
  QexUtil::ExcuteGM("closeact 17");
  return Fought<WorldBossUI>(player);
}

static const WindowSample kSamples[] = {{"WorldBossUI", &IsOpen},
                                        {"WorldBossUI/closed", &IsClosed},
                                        {"CrossWorldBossUI", &Fought<CrossWorldBossUI>},
                                        {"PreviewBossUI", &Fought<PreviewBossUI>}};
