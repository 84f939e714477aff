// The stages of a chapter: each player gets the garden in which he builds his own defence, and rewards at its end.
#include "proto/attribute.h"
#include "proto/battle_check.h"
#include "proto/battle_player.h"
#include "proto/battle_request.h"
#include "proto/battle_start.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/item.h"
#include "proto/level.h"
#include "proto/result.h"
#include "proto/role.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr int32_t kChapter = 2, kLevel = 2, kMap = 1;

void FillPlayer(net::CSBattlePlayerData& player, uint64_t role) {
  player.RoleID = role;
  net::CSBattlePlayerBaseData& base = *player.PlayerBaseData;
  base.PlayerLevel = 1;
  base.AttrData->Atk = 10;
  base.AttrData->Hp = 100;
  for (uint32_t plant : {1, 2}) {
    net::CSBattlePlantEntry& entry = *base.PlantData->PlantList[base.PlantData->PlantCnt++];
    entry.PlantId = plant;
    entry.Lv = 1;
  }
  net::CSBattleHybridPlantEntry& hybrid = *base.HybridPlantList[base.HybridPlantCnt++];
  hybrid.PlantId = 3;
  hybrid.Lv = 1;
}

void FillStage(net::CSLevelNotifyEnterStage& stage, int32_t seed, uint64_t role) {
  stage.Chapter->ChapterID = kChapter;
  stage.LevelID = kLevel;
  stage.MapID = kMap;
  stage.RandSeed = seed;
  stage.Stage = stage.GamePlayData->StartStage = 1;
  stage.PlayerCnt = 1;
  FillPlayer(*stage.PlayerData[0]->PlayerBattleData, role);
}

void FillResult(net::CSNotifyFinChapter& result, bool isWin, uint64_t role) {
  result.Chapter->ChapterID = kChapter;
  result.Stage = result.MaxStage = result.StartStage = 1;
  result.IsFinChapter = isWin;
  result.PlayerCount = 1;
  result.PlayerStatDataList[0]->PlayerShowData->RoleID = role;
  net::CSBootyAwardList& rewards = *result.BootyAwardList;
  for (int32_t item : {3001, 3004, 3010}) {
    net::CSBootyAwardItem& reward = *rewards.AwardItem[rewards.AwardItemCnt++];
    reward.AwardItemType = 1;
    reward.AwardItemID = item;
    reward.AwardItemCnt = 5;
  }
}
}  // namespace

void Page_battles(GameServer& server) {
  auto seed = std::make_shared<int32_t>(0);
  Answer<net::CSStartChapterReq, net::CSStartChapterRes>(server, [=, &server](const auto&, auto& reply) {
    Tell<net::CSLevelNotifyEnterStage>(server,
                                       [&](auto& stage) { FillStage(stage, ++*seed, server.AskingRole()); });
    reply.Chapter->ChapterID = kChapter;
  });
  Answer<net::CSLevelFinStageReq, net::CSLevelFinStageRes>(server, [&server](const auto& ended, auto& reply) {
    bool isWin = ended.ClientData->PlayerRunCheckData->IsWin;
    Tell<net::CSNotifyFinChapter>(server, [&](auto& result) { FillResult(result, isWin, server.AskingRole()); });
    reply.IsFinChapter = 1;
  });
  Answer<net::CSBattleFreqLimitReq, net::CSBattleFreqLimitRes>(server, [](const auto&, auto&) {});
  Answer<net::CSLevelReliveReq, net::CSLevelReliveRes>(server, [](const auto&, auto&) {});
}

}  // namespace stand_in
