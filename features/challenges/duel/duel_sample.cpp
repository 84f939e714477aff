#include "client/duel/pvp_challenge_net_mgr.h"
#include "features/challenges/duel/damage.h"
#include "features/challenges/duel/duel_windows.h"
#include "features/challenges/duel/result_windows.h"
#include "game/event/IPvpUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "program/window_samples.h"
#include "proto/chapter_result.h"
#include "proto/duel.h"
#include "proto/game_play.h"
#include "proto/role.h"

namespace {

// He has a line-up, has been attacked, and knows his place.
bool Begin(SamplePlayer& player) {
  constexpr int32_t kMarigold = 201;
  QexUtil::ExcuteGM("addplant 201 1");
  if (!player.Until([] { return CurPlayer()->PlantDataMgr->IsUnLock(kMarigold); })) return false;
  PvpChallengeData().FightPlanData->AddNewPlantIdInPvpPlan(kMarigold, 12);
  for (const char* line : {"attacked 0", "attacked 1"}) QexUtil::ExcuteGM(line);
  AskForRanking(kDuelRanking);
  return player.Until(
      [] { return PvpChallengeData().BattleRecordEntryList().size() >= 2 && GetRanking(kDuelRanking); });
}

bool ShowCrush(SamplePlayer& player) {
  auto result = MakeRef<net::CSGamePlaySaoDangRes>();
  result->BootyList = SampleRewards(3);
  result->PlayerCount = 2;
  for (size_t i = 0; i < 2; ++i) {
    result->PlayerStatDataList[i]->FinPvpDuelDataEntry->Score = i == 0 ? 1020 : 980;
    result->PlayerStatDataList[i]->FinPvpDuelDataEntry->ChangeScore = i == 0 ? 20 : -20;
  }
  ShowCrushResult(result, PvpChallengeData().PvpDuelMatchEntryList()[0]->BaseShowData, 18);
  return player.IsOpen("PvpPowerCrushingUI");
}

template <void (IPvpUI::*Show)() const>
bool Open(SamplePlayer& player) {
  if (!Begin(player)) return false;
  (GameEvent::Get<IPvpUI>().*Show)();
  return true;
}

const WindowSample kSamples[] = {
    {"PvpDuelMainUI", &Open<&IPvpUI::ShowPvpMainUI>},
    {"PvpDuelChallengeUI", &Open<&IPvpUI::ShowPvpChallengeUI>},
    {"PvpWarReportUI",
     [](SamplePlayer& player) { return Begin(player) && player.Show<PvpWarReportUI>([](auto&) {}); }},
    {"PvpDamageResultUI",
     [](SamplePlayer& player) {
       return Begin(player) && player.Show<PvpDamageResultUI>([](PvpDamageResultUI& window) {
         window.Init(PvpChallengeData().BattleRecordEntryList()[0]);
       });
     }},
    {"PvpRewardPreviewMainUI",
     [](SamplePlayer& player) { return Begin(player) && player.Show<PvpRewardPreviewMainUI>([](auto&) {}); }},
    {"PvpStrategyUI",
     [](SamplePlayer& player) {
       if (!player.Open("PvpDuelChallengeUI")) return false;
       PvpChallengeNetMgr::Instance().PvpDuelRoleInfoReq(PvpChallengeData().PvpDuelMatchEntryList()[4]);
       return player.Until([] { return Walker::IsOpen("PvpStrategyUI"); });
     }},
    {"PvpTechDetailUI",
     [](SamplePlayer& player) {
       return player.Show<PvpTechDetailUI>([](PvpTechDetailUI& window) { window.Init(9, 12); });
     }},
    {"PvpPowerCrushingUI", [](SamplePlayer& player) { return Begin(player) && ShowCrush(player); }},
};
}  // namespace
