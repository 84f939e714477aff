/*
 * Copies the server's public role message into an object that stands for another player.
 * ProcessRoleData spreads the message over plain fields and over part objects, most of which the
 * constructor makes, so they are there before the first message. Questions about chapters are
 * passed on to LevelData and answered with 0 when it has no such entry.
 */
#include "game/player/other_player_data.h"

#include "config/rows/challenge.h"
#include "game/player/beasts/sheng_wu_data_mgr.h"
#include "game/player/emoji_data_mgr.h"
#include "game/player/items/equip_data.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/player_head_info.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/head_config_mgr.h"
#include "proto/level.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "proto/sheng_wu.h"

// The `::` is needed where a member bears the name of its type: inside the class the bare name
// means the member.
OtherPlayerData::OtherPlayerData()
    : HeadInfo(MakeRef<PlayerHeadInfo>()),
      EmojiDataMgr(MakeRef<::EmojiDataMgr>()),
      PlantDataMgr(MakeRef<::PlantDataMgr>()),
      ShengwuDataMgr(MakeRef<ShengWuDataMgr>()),
      PetDataMgr(MakeRef<::PetDataMgr>()),
      LevelData(MakeRef<PlayerLevelData>()) {}
OtherPlayerData::~OtherPlayerData() = default;

// BaseData and LevelData must be set, because they are dereferenced here; the other parts are
// handed on as they came.
void OtherPlayerData::ProcessRoleData(const net::CSPublicRoleData& roleData) {
  UpdateRoleBaseData(*roleData.BaseData);
  UpdataPlayerHeadInfo(*roleData.BaseData);
  EmojiDataMgr->UpdateEmojiData(roleData.EmojiData);
  LevelData->InitData(*roleData.LevelData);
  UpdataEquipData(roleData.EquipData);
  FashionData->UpdateFashionData(roleData.FashionData, false);
  PlantDataMgr->UpdateFightPlanData(roleData.ShowPlantData);
  ShengwuDataMgr->UpdateShengWuData(roleData.ShowShengwuData);
  LikeCnt = roleData.LikeCnt;
  PetDataMgr->UpdateAllPetData(roleData.ShowPetData);
}

void OtherPlayerData::UpdateRoleBaseData(const net::CSRoleBaseData& data) {
  roleid = data.RoleID;
  CreateTime = data.CreateTime;
  roleName = data.RoleName;
  LeagueName = data.LeagueName;
  roleNo = data.RoleNO;
  Level = data.Level;
  FightVal = data.FightVal;
  Sign = data.Sign;
  // Flags arrive as numbers and 1 alone counts as yes: 0 or 2 gives false. IsBuyYueKa below is
  // read the same way.
  IsFinGuide = data.IsFinGuide == 1;
  BodyType = static_cast<RoleBodyType>(data.Sex);
  Diamond = data.Diamond;
  Gold = data.Gold;
  HaveBuyYueKa = data.IsBuyYueKa == 1;
  WorldID = data.WorldID;
  VIPLevel = data.VIPLevel;
  TitleID = data.TitleID;
}

void OtherPlayerData::UpdataPlayerHeadInfo(const net::CSRoleBaseData& data) {
  PlayerHeadInfo& head = *HeadInfo;
  // HeadID holds the key made from head and sex, so the new key must be built before the two can
  // be compared.
  uint64_t id = HeadConfigMgr::HeadKey(data.Head, data.HeadSex);
  if (id == head.HeadID && data.HeadFrame == head.HeadFrameiD && data.HeadURL == head.IconUrl) return;
  head.HeadID = id;
  head.IsCustom = data.Head == 0;
  head.IconUrl = data.HeadURL;
  head.ChatFrameID = data.ChatFrame;
  head.HeadFrameiD = data.HeadFrame;
}

int32_t OtherPlayerData::GetCurUnlockChapterID(ResDef::ChapterType type) const {
  Ptr<ChapterGroupInfo> group = LevelData->GetChapterGroupInfo(type);
  return group ? group->UnlockChapterID : 0;
}

int32_t OtherPlayerData::GetMaxPassStage(int32_t chapterId) const {
  Ptr<ChapterInfo> info = LevelData->GetChapterInfo(chapterId);
  return info ? info->GetOtherPlayerMaxPassStage() : 0;
}
