#include "config/rows/player_level.h"
#include "game/net/proto_util.h"
#include "game/player/player_head_info.h"
#include "game/player/skins/player_fashion_data.h"
#include "program/window_samples.h"
#include "proto/fashion.h"
#include "proto/level.h"
#include "proto/role_data.h"
#include "proto/sheng_wu.h"
#include "ui/player_card/player_detail_ui.h"

static const WindowSample kCard("PlayerDetailUI", [](SamplePlayer& player) {
  auto other = MakeRef<OtherPlayerData>();
  other->roleid = 20012345678;
  other->roleName = "向日葵 Ada";
  other->BodyType = RoleBodyType::ROLE_BODY_FEMALE;
  other->HeadInfo->HeadID = PlayerHeadInfo::MakeID(1, 2);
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
  other->FightPlantList = {{101, 12, 3}, {104, 9, 2}, {106, 20, 5}, {102, 3, 1}};
  other->PetList = {{1, 5, 1}, {4, 9, 3}};
  auto fashions = ProtoUtil::New<net::CSFashionData>();
  fashions->FashionCount = 4;
  for (int32_t i = 0; i < 4; ++i) fashions->FashionList[i]->FashionID = i < 3 ? i + 1 : 22;
  other->FashionData->UpdateFashionData(fashions, false);
  auto beasts = ProtoUtil::New<net::CSShowShengwuData>();
  beasts->ShengwuNum = 3;
  for (int32_t i = 0; i < 3; ++i) {
    beasts->ShengwuList[static_cast<size_t>(i)]->ShengWuID = 501 + 2 * i;
    beasts->ShengwuList[static_cast<size_t>(i)]->Level = beasts->ShengwuList[static_cast<size_t>(i)]->StarLv =
        i + 1;
  }
  other->ShengwuDataMgr->UpdateShengWuData(beasts);
  return player.Show<PlayerDetailUI>([&](auto& window) { window.Init(other); });
});
