#include "program/stand_in_battles.h"

#include "game/player/current_player.h"
#include "program/packed.h"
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
#include "tools/stand_in_server/game_server.h"

namespace {

// The garden in which the player builds his own defence.
constexpr int32_t kChapter = 2, kLevel = 2, kMap = 1;

void FillPlayer(net::CSBattlePlayerData& player) {
  player.RoleID = CurPlayer()->roleid;
  net::CSBattlePlayerBaseData& base = *player.PlayerBaseData;
  base.PlayerLevel = 1;
  base.BodyType = static_cast<uint8_t>(CurPlayer()->BodyType);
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

std::string Stage(int32_t seed) {
  return Packed<net::CSLevelNotifyEnterStage>([&](net::CSLevelNotifyEnterStage& stage) {
    stage.Chapter->ChapterID = kChapter;
    stage.LevelID = kLevel;
    stage.MapID = kMap;
    stage.RandSeed = seed;
    stage.Stage = stage.GamePlayData->StartStage = 1;
    stage.PlayerCnt = 1;
    FillPlayer(*stage.PlayerData[0]->PlayerBattleData);
  });
}

std::string Result(bool isWin) {
  return Packed<net::CSNotifyFinChapter>([&](net::CSNotifyFinChapter& result) {
    result.Chapter->ChapterID = kChapter;
    result.Stage = result.MaxStage = result.StartStage = 1;
    result.IsFinChapter = isWin;
    result.PlayerCount = 1;
    net::CSRoleBaseShowData& role = *result.PlayerStatDataList[0]->PlayerShowData;
    role.RoleID = CurPlayer()->roleid;
    role.RoleName = CurPlayer()->roleName;
    role.Sex = static_cast<uint8_t>(CurPlayer()->BodyType);
    net::CSBootyAwardList& rewards = *result.BootyAwardList;
    for (int32_t item : {3001, 3004, 3010}) {
      net::CSBootyAwardItem& reward = *rewards.AwardItem[rewards.AwardItemCnt++];
      reward.AwardItemType = 1;
      reward.AwardItemID = item;
      reward.AwardItemCnt = 5;
    }
  });
}

template <class T>
Ref<T> Read(const stand_in::Packet& packet) {
  Ref<T> message = MakeRef<T>();
  ProtoBase::PbReadBuf bytes(reinterpret_cast<const uint8_t*>(packet.Body.data()),
                             static_cast<int32_t>(packet.Body.size()));
  stand_in::Require(message->unpack(bytes) == 0, "a message that can't be read");
  return message;
}

// A real server plays the battle again; here its beginning has to be the one that was opened.
void CheckEnd(const net::CSLevelFinStageReq& ended, int32_t seed) {
  using stand_in::Require;
  const net::CSLevelFinStageClientData& data = *ended.ClientData;
  const net::CSBattleRunCheckData& end = *data.PlayerRunCheckData;
  Require(data.BattleVersion == stand_in::kBattleVersion, "another version of the battle");
  Require(data.StartParam->LevelID == kLevel && data.StartParam->RandomSeed == seed, "not the stage that is open");
  Require(data.StartParam->Fps > 0 && data.InputData->DataSize > 0, "a battle without its input");
  Require(end.PlayerCount == 1 && end.PlayerRunData[0]->RoleID == CurPlayer()->roleid, "somebody else's battle");
  Require(ended.IsFin != 0 || end.IsWin == 0, "who gives up doesn't win");
}

template <class T>
uint16_t Number() {
  return static_cast<uint16_t>(T::kCommand);
}

}  // namespace

void AddBattles(stand_in::GameServer& server) {
  using stand_in::Packet;
  auto seed = std::make_shared<int32_t>(0);  // of the stage that was opened last
  server.Answer(Number<net::CSStartChapterReq>(), Number<net::CSStartChapterRes>(),
                [=, &server](const Packet& asked) {
                  server.Tell(Number<net::CSLevelNotifyEnterStage>(), Stage(++*seed));
                  return Packed<net::CSStartChapterRes>([](auto& reply) { reply.Chapter->ChapterID = kChapter; });
                });
  server.Answer(
      Number<net::CSLevelFinStageReq>(), Number<net::CSLevelFinStageRes>(), [=, &server](const Packet& asked) {
        Ref<net::CSLevelFinStageReq> ended = Read<net::CSLevelFinStageReq>(asked);
        CheckEnd(*ended, *seed);
        server.Tell(Number<net::CSNotifyFinChapter>(), Result(ended->ClientData->PlayerRunCheckData->IsWin));
        return Packed<net::CSLevelFinStageRes>([](auto& reply) { reply.IsFinChapter = 1; });
      });
  server.Answer(Number<net::CSBattleFreqLimitReq>(), Number<net::CSBattleFreqLimitRes>(),
                [](const Packet&) { return Packed<net::CSBattleFreqLimitRes>([](auto&) {}); });
  server.Answer(Number<net::CSLevelReliveReq>(), Number<net::CSLevelReliveRes>(),
                [](const Packet&) { return Packed<net::CSLevelReliveRes>([](auto&) {}); });
}
