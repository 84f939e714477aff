#include "client/battle/control/battle_result_data_mgr.h"
#include "features/battle/result/battle_result_data.h"
#include "features/battle/result/battle_result_window.h"
#include "game/net/proto_util.h"
#include "game/player/current_player.h"
#include "program/window_samples.h"
#include "proto/battle_run.h"
#include "proto/chapter_result.h"
#include "proto/item.h"
#include "proto/level.h"
#include "proto/role.h"

namespace {
void Fought(auto& who, int32_t damage) {
  who.DamageCnt = 2;
  for (int32_t i : {0, 1}) {
    who.DamageDataList[i]->Type = 1 + 2 * i;
    who.DamageDataList[i]->Damage = damage >> i;
  }
}

Ref<net::CSNotifyFinChapter> BattleResult(bool isWin) {
  auto result = ProtoUtil::New<net::CSNotifyFinChapter>();
  result->Chapter->ChapterID = 1;
  result->Stage = isWin ? 3 : 2;
  result->IsFinChapter = isWin;
  result->BootyAwardList = SampleRewards(7);
  result->FirstBootyAwardList = SampleRewards(2);
  result->PlayerCount = 1;
  net::CSFinChapterData& player = *result->PlayerStatDataList[0];
  player.PlayerShowData->RoleID = CurPlayer() ? CurPlayer()->roleid : 0;
  Fought(*player.PlayerEntityData, 12000);
  player.PlantCount = 4;
  for (int32_t i = 0; i < player.PlantCount; ++i) {
    player.PlantShowData[i]->PlantID = 101 + i;
    Fought(*player.PlantShowData[i], 4000 + 9000 * i);
  }
  BattleResultDataMgr::Instance().UpdateFinData(result);
  return result;
}

const WindowSample kSamples[] = {
    {"BattleResultUI",
     [](SamplePlayer& player) {
       return player.Show<BattleResultUI>([](auto& window) { window.InitFrame(BattleResult(true), true); });
     }},
    {"BattleResultUI/lost",
     [](SamplePlayer& player) {
       return player.Show<BattleResultUI>([](auto& window) { window.InitFrame(BattleResult(false), true); });
     }},
    {"BattleResultUI/nothing",
     [](SamplePlayer& player) {
       return player.Show<BattleResultUI>([](auto& window) {
         const auto result = BattleResult(false);
         result->BootyAwardList = result->FirstBootyAwardList = SampleRewards(0);
         window.InitFrame(result, true);
       });
     }},
    {"BattleResultDataUI",
     [](SamplePlayer& player) {
       return player.Show<BattleResultDataUI>([](auto& window) { window.Init(BattleResult(true)); });
     }},
};
}  // namespace
