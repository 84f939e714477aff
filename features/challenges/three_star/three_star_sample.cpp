/*
 * Puts the windows of the star chapters into fixed states for viewing. Most entries first build up
 * a player with commands, wait for his stars and then show the window with set data; a failed step
 * makes the entry return false. The results of a battle are made by hand and sent through the
 * battle's event, while the choice of skills is reached through another sample.
 */
#include "client/challenges/elite_challenge_data_mgr.h"
#include "features/challenges/three_star/three_star_battle.h"
#include "features/challenges/three_star/three_star_windows.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "proto/chapter_result.h"
#include "proto/level.h"

namespace {
constexpr int32_t kChapter = 7003;

// Three chapters are mastered, five are open.
bool HasStars(SamplePlayer& player) {
  for (const char* line : {"chapter 5", "stars 2", "additem 3731 2"}) QexUtil::ExcuteGM(line);
  // The commands don't take effect at once, so the windows wait for the total that they will read.
  return player.Until([] { return EliteChallengeData().TotalStarCnt == 6; });
}
bool Result(SamplePlayer& player, bool isWin) {
  if (!HasStars(player)) return false;
  auto result = MakeRef<net::CSNotifyFinChapter>();
  result->Chapter->ChapterID = kChapter;
  result->IsFinChapter = isWin;
  // The stars are bits: 5 is binary 101, so the first and the third are earned and the second is
  // missing, which shows both looks on one page.
  result->BattleStar = isWin ? 5 : 0;
  if (isWin) result->FirstBootyAwardList = SampleRewards(3);
  GameEvent::Get<IBattleUI>().ShowBattleResultUI(result, true);
  return true;
}

const WindowSample kSamples[] = {
    {"ThreeStarChallengeUI",
     [](SamplePlayer& player) { return HasStars(player) && player.Show<ThreeStarChallengeUI>([](auto&) {}); }},
    {"ThreeStarChallengeSaoDangUI",
     [](SamplePlayer& player) {
       return HasStars(player) && player.Show<ThreeStarChallengeSaoDangUI>([](auto&) {});
     }},
    {"ThreeStarChapterDetailUI",
     [](SamplePlayer& player) {
       return HasStars(player) &&
              player.Show<ThreeStarChapterDetailUI>([](auto& window) { window.InitUI(kChapter); });
     }},
    {"ThreeStarPlanErrorTip",
     [](SamplePlayer& player) {
       // Needs no stars, because the chapter and the places of the stars are passed in.
       return player.Show<ThreeStarPlanErrorTip>([](auto& window) { window.InitTip(kChapter, {1, 2}); });
     }},
    {"ThreeStarSelectSkillUI",
     [](SamplePlayer& player) {
       // The battle opens this window itself, so the entry only waits for it.
       return player.Open("BattleMainUI/stars") &&
              player.Until([] { return Walker::IsOpen("ThreeStarSelectSkillUI"); });
     }},
    {"BattleResultUI/stars", [](SamplePlayer& player) { return Result(player, true); }},
    {"BattleResultUI/stars_lost", [](SamplePlayer& player) { return Result(player, false); }},
};
}  // namespace
