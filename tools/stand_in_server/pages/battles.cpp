// The stages of a chapter. Until the tables have levels for each chapter, every one is the garden in which the
// player builds his own defence, and whoever ends it has ended the chapter.
#include "proto/attribute.h"
#include "proto/battle_check.h"
#include "proto/battle_player.h"
#include "proto/battle_request.h"
#include "proto/battle_run.h"
#include "proto/battle_start.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/item.h"
#include "proto/level.h"
#include "proto/result.h"
#include "proto/role.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
// The first stage of the player's own garden.
constexpr int32_t kChapter = 1, kLevel = 5, kMap = 3;

void FillPlayer(net::CSBattlePlayerData& player, const GameServer& server) {
  player.RoleID = server.AskingRole();
  net::CSBattlePlayerBaseData& base = *player.PlayerBaseData;
  base.PlayerLevel = 1;
  base.BodyType = server.AskingPlayer().Sex;
  base.AttrData->Atk = 10;
  base.AttrData->Hp = 200;
  for (uint32_t plant : {101, 102, 103, 104}) {
    net::CSBattlePlantEntry& entry = *base.PlantData->PlantList[base.PlantData->PlantCnt++];
    entry.PlantId = plant;
    entry.Lv = 1;
  }
}

void FillStage(net::CSLevelNotifyEnterStage& stage, int32_t seed, const GameServer& server) {
  stage.Chapter->ChapterID = kChapter;
  stage.LevelID = kLevel;
  stage.MapID = kMap;
  stage.RandSeed = seed;
  stage.Stage = stage.GamePlayData->StartStage = 1;
  stage.PlayerCnt = 1;
  FillPlayer(*stage.PlayerData[0]->PlayerBattleData, server);
}

void FillResult(net::CSNotifyFinChapter& result, bool isWin, GameServer& server) {
  result.Chapter->ChapterID = kChapter;
  result.Stage = result.MaxStage = result.StartStage = 1;
  result.IsFinChapter = isWin;
  result.PlayerCount = 1;
  net::CSRoleBaseShowData& role = *result.PlayerStatDataList[0]->PlayerShowData;
  role.RoleID = server.AskingRole();
  role.RoleName = server.AskingPlayer().Name;
  role.Sex = server.AskingPlayer().Sex;
  net::CSBootyAwardList& rewards = *result.BootyAwardList;
  for (int32_t item : {3001, 3004, 3010}) {
    net::CSBootyAwardItem& reward = *rewards.AwardItem[rewards.AwardItemCnt++];
    reward.AwardItemType = 1;
    reward.AwardItemID = item;
    reward.AwardItemCnt = 5;
  }
  GiveRewards(server, rewards);
}

// A real server plays the battle again; here its beginning has to be the one that was opened.
void CheckEnd(const net::CSLevelFinStageReq& ended, int32_t seed, uint64_t role) {
  const net::CSLevelFinStageClientData& data = *ended.ClientData;
  const net::CSBattleRunCheckData& end = *data.PlayerRunCheckData;
  Require(data.BattleVersion == kBattleVersion, "another version of the battle");
  Require(data.StartParam->LevelID == kLevel && data.StartParam->RandomSeed == seed, "not the stage that is open");
  Require(data.StartParam->Fps > 0 && data.InputData->DataSize > 0, "a battle without its input");
  Require(end.PlayerCount == 1 && end.PlayerRunData[0]->RoleID == role, "somebody else's battle");
  Require(ended.IsFin != 0 || end.IsWin == 0, "who gives up doesn't win");
}
}  // namespace

void Page_battles(GameServer& server) {
  auto seed = std::make_shared<int32_t>(0);
  Answer<net::CSStartChapterReq, net::CSStartChapterRes>(server, [=, &server](const auto&, auto& reply) {
    Tell<net::CSLevelNotifyEnterStage>(server, [&](auto& stage) { FillStage(stage, ++*seed, server); });
    reply.Chapter->ChapterID = kChapter;
  });
  Answer<net::CSLevelFinStageReq, net::CSLevelFinStageRes>(server, [=, &server](const auto& ended, auto& reply) {
    CheckEnd(ended, *seed, server.AskingRole());
    bool isWin = ended.ClientData->PlayerRunCheckData->IsWin;
    Tell<net::CSNotifyFinChapter>(server, [&](auto& result) { FillResult(result, isWin, server); });
    reply.IsFinChapter = 1;
  });
  Answer<net::CSBattleFreqLimitReq, net::CSBattleFreqLimitRes>(server, [](const auto&, auto&) {});
  Answer<net::CSLevelReliveReq, net::CSLevelReliveRes>(server, [](const auto&, auto&) {});
}

}  // namespace stand_in
