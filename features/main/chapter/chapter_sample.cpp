// Windows of chapters, for a player who has come to the second group.
#include "features/main/chapter/chapter_windows.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

namespace {
constexpr int32_t kChapter = 6;

// Issues the command, then waits until the record of kChapter reads exactly stage 2. A record at
// another stage, even a higher one, doesn't end the wait.
bool HasPassed(SamplePlayer& player) {
  QexUtil::ExcuteGM("chapter 6 2");
  return player.Until([] { return ActorHelper::GetMaxPassStage(kChapter, ResDef::LevelDifficultType(1)) == 2; });
}

const WindowSample kSamples[] = {
    {"ChapterStartUI",
     [](SamplePlayer& player) {
       return HasPassed(player) && OpenWindow("ChapterStartUI", {kChapter, 1});
     }},
    {"ChapterDetailUI",
     [](SamplePlayer& player) {
       // Asked for before the progress is set, unlike the other samples, so here the record may
       // change while the window is already being shown.
       ShowChapterDetail(kChapter, 1);
       return HasPassed(player);
     }},
    {"ChapterRewardUI",
     [](SamplePlayer& player) {
       if (!HasPassed(player)) return false;
       ShowChapterRewards(kChapter);
       return true;
     }},
    {"ChapterSelectUI",
     [](SamplePlayer& player) {
       if (!HasPassed(player)) return false;
       ShowChapterList(2);
       return true;
     }},
};
}  // namespace
