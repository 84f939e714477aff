/*
 * Registers a sample that opens PlayerDetailUI with an invented player. Plants, pets, skins,
 * beasts and progress are packed into net messages and handed to his data managers, while plain
 * fields are set directly. All of it is in place before Init, which reads the data once to build
 * the card.
 */
#include "config/rows/player_level.h"
#include "game/net/proto_util.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/player_head_info.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/head_config_mgr.h"
#include "program/window_samples.h"
#include "proto/fashion.h"
#include "proto/level.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "proto/sheng_wu.h"
#include "ui/player_card/player_detail_ui.h"

static const WindowSample kCard("PlayerDetailUI", [](SamplePlayer& player) {
  auto other = MakeRef<OtherPlayerData>();
  other->roleid = 20012345678;
  other->roleName = "向日葵 Ada";
  other->BodyType = RoleBodyType::ROLE_BODY_FEMALE;
  other->HeadInfo->HeadID = HeadConfigMgr::HeadKey(1, 2);
  // One unlocked chapter, so that the card has progress to look up.
  auto progress = ProtoUtil::New<net::CSLevelData>();
  progress->UnlockCount = 1;
  progress->UnlockList[0]->ChapterType = 1;
  progress->UnlockList[0]->ChapterID = 1;
  other->LevelData->InitData(*progress);
  other->TitleID = 2;
  other->Level = 42;
  other->WorldID = 3;
  other->FightVal = 1234567;
  other->LikeCnt = 12345;
  other->LeagueName = "花园 Garden";
  auto plants = ProtoUtil::New<net::CSShowPlantData>();
  // Each triple is id, level and stars. FightPlanNum++ picks the next entry and ends as the count,
  // 5; the last plant has 0 stars.
  for (auto [id, level, star] : {std::array{101, 12, 3}, {104, 9, 2}, {106, 20, 5}, {102, 3, 1}, {105, 8, 0}}) {
    net::CSShowFightPlantEntry& plant = *plants->FightPlanList[plants->FightPlanNum++];
    plant.PlantID = static_cast<uint32_t>(id);
    plant.Lv = static_cast<uint32_t>(level);
    plant.StarLv = static_cast<uint32_t>(star);
  }
  other->PlantDataMgr->UpdateFightPlanData(plants);
  auto pets = ProtoUtil::New<net::CSShowPetData>();
  for (uint32_t id : {1u, 4u}) {
    net::CSShowPetEntry& pet = *pets->PetList[pets->PetCnt++];
    pet.PetID = id;
    // Pet 1 gets level 5 and 1 star, pet 4 gets level 8 and 4 stars.
    pet.Lv = 4 + id;
    pet.StarLv = id;
  }
  other->PetDataMgr->UpdateAllPetData(pets);
  auto fashions = ProtoUtil::New<net::CSFashionData>();
  fashions->FashionCount = 4;
  // The ids are 1, 2, 3 and 22.
  for (int32_t i = 0; i < 4; ++i) fashions->FashionList[i]->FashionID = i < 3 ? i + 1 : 22;
  other->FashionData->UpdateFashionData(fashions, false);
  auto beasts = ProtoUtil::New<net::CSShowShengwuData>();
  beasts->ShengwuNum = 3;
  for (int32_t i = 0; i < 3; ++i) {
    // The beasts are 501, 503 and 505, with level and stars both 1, 2 and 3.
    beasts->ShengwuList[static_cast<size_t>(i)]->ShengWuID = 501 + 2 * i;
    beasts->ShengwuList[static_cast<size_t>(i)]->Level = beasts->ShengwuList[static_cast<size_t>(i)]->StarLv =
        i + 1;
  }
  other->ShengwuDataMgr->UpdateShengWuData(beasts);
  return player.Show<PlayerDetailUI>([&](auto& window) { window.Init(other); });
});
