#include "program/stand_in_battles.h"

#include "game/player/current_player.h"
#include "program/packed.h"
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
#include "tools/stand_in_server/game_server.h"

namespace {

// The first stage of the player's own garden.
constexpr int32_t kChapter = 1, kLevel = 5, kMap = 3;

void FillPlayer(net::CSBattlePlayerData& player) {
  player.RoleID = CurPlayer()->roleid;
  net::CSBattlePlayerBaseData& base = *player.PlayerBaseData;
  base.PlayerLevel = 1;
  base.AttrData->Atk = 10;
  base.AttrData->Hp = 200;
  for (uint32_t plant : {101, 102, 103, 104}) {
    net::CSBattlePlantEntry& entry = *base.PlantData->PlantList[base.PlantData->PlantCnt++];
    entry.PlantId = plant;
    entry.Lv = 1;
  }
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
    result.PlayerStatDataList[0]->PlayerShowData->RoleID = CurPlayer()->roleid;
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
uint16_t Number() {
  return static_cast<uint16_t>(T::kCommand);
}

}  // namespace

void AddBattles(stand_in::GameServer& server) {
  using stand_in::Packet;
  server.Answer(Number<net::CSStartChapterReq>(), Number<net::CSStartChapterRes>(), [&server](const Packet&) {
    static int32_t seed = 0;
    server.Tell(Number<net::CSLevelNotifyEnterStage>(), Stage(++seed));
    return Packed<net::CSStartChapterRes>([](auto& reply) { reply.Chapter->ChapterID = kChapter; });
  });
  server.Answer(
      Number<net::CSLevelFinStageReq>(), Number<net::CSLevelFinStageRes>(), [&server](const Packet& request) {
        Ref<net::CSLevelFinStageReq> ended = MakeRef<net::CSLevelFinStageReq>();
        ProtoBase::PbReadBuf bytes(reinterpret_cast<const uint8_t*>(request.Body.data()),
                                   static_cast<int32_t>(request.Body.size()));
        ended->unpack(bytes);
        server.Tell(Number<net::CSNotifyFinChapter>(), Result(ended->ClientData->PlayerRunCheckData->IsWin));
        return Packed<net::CSLevelFinStageRes>([](auto& reply) { reply.IsFinChapter = 1; });
      });
  server.Answer(Number<net::CSBattleFreqLimitReq>(), Number<net::CSBattleFreqLimitRes>(),
                [](const Packet&) { return Packed<net::CSBattleFreqLimitRes>([](auto&) {}); });
  server.Answer(Number<net::CSLevelReliveReq>(), Number<net::CSLevelReliveRes>(),
                [](const Packet&) { return Packed<net::CSLevelReliveRes>([](auto&) {}); });
}
