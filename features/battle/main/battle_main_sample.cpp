#include "base/format.h"
#include "client/challenges/world_boss_data_mgr.h"
#include "features/battle/main/battle_walk.h"
#include "game/net/qex_util.h"
#include "game/player/features.h"
#include "game/player/plants/plant_net_mgr.h"
#include "game/team/team_sys.h"
#include "program/window_samples.h"

static const WindowSample kBattle("BattleMainUI", [](SamplePlayer& player) { return FightBattle(player, 21); });

// The other modes, by the chapter that the stand-in server has for each: before the monsters come.
static bool BeginChapter(SamplePlayer& player, int32_t chapter) {
  Features().StartChapter(chapter);
  return player.Until([] { return Walker::IsOpen("BattleMainUI"); });
}
template <int32_t kChapter>
static bool Begin(SamplePlayer& player) {
  return BeginChapter(player, kChapter);
}
static bool BeginWithBossOfToday(SamplePlayer& player) {
  return BeginChapter(player, CrossWorldBossDataMgr::Instance().ChapterID());
}
// Nobody fights there alone.
template <int32_t kChapter>
static bool BeginWithPartner(SamplePlayer& player) {
  for (const char* line : {"addmoney 1 100", "additem 3830 1"}) QexUtil::ExcuteGM(line);
  QexUtil::ExcuteGM(Format("partner 15002 {0}", kChapter));
  return player.Until([] { return Team().IsCurRoomHasOtherPlayers(); }) && Begin<kChapter>(player);
}
static bool BeginDrift(SamplePlayer& player) {
  QexUtil::ExcuteGM("won 3003");
  return Begin<3004>(player);
}
static const WindowSample kModes[] = {{"BattleMainUI/team", BeginWithPartner<2001>},
                                      {"BattleMainUI/replica", Begin<3001>},
                                      {"BattleMainUI/world_boss", Begin<5001>},
                                      {"BattleMainUI/tower", Begin<6001>},
                                      {"BattleMainUI/stars", Begin<7001>},
                                      {"BattleMainUI/cross_boss", &BeginWithBossOfToday},
                                      {"BattleMainUI/duel", Begin<9001>},
                                      {"BattleMainUI/hard_team", BeginWithPartner<10001>},
                                      {"BattleMainUI/drift", &BeginDrift}};
static const WindowSample kLeague("BattleMainUI/league", [](SamplePlayer& player) {
  QexUtil::ExcuteGM("league 4 4");
  constexpr uint32_t kAgainstBoss = 13;
  PlantNetMgr::Instance().GridFightEnterReq(kAgainstBoss, {{201, 17}, {202, 11}});
  return Begin<11001>(player);
});
// A cold wind freezes two cells of the second chapter.
static const WindowSample kIce("BattleMainUI/ice", [](SamplePlayer& player) {
  QexUtil::ExcuteGM("chapter 1");
  return Begin<2>(player);
});
static const WindowSample kMechanics("BattleChapterMechanicsUI", [](SamplePlayer& player) {
  return player.Open("BattleMainUI/ice") &&
         player.Tap(*UISys::Mgr().GetUIWindowByType("BattleMainUI")->m_go->FindBelow("m_btnMechanics"));
});
