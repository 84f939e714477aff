// Another player as everybody may see him: for the window that shows him. Filled once; who looks again gets a new
// one.
#pragma once

#include <string>

#include "base/list.h"
#include "game/player/player_data_base.h"
#include "game/player/player_level_data.h"

namespace net {
struct CSPublicRoleData;
struct CSRoleBaseData;
}  // namespace net
struct EmojiDataMgr;
struct PetDataMgr;
struct PlantDataMgr;
struct PlayerHeadInfo;
struct ShengWuDataMgr;

struct OtherPlayerData : PlayerDataBase {
  OtherPlayerData();
  ~OtherPlayerData() override;

  void ProcessRoleData(const net::CSPublicRoleData& roleData);
  void UpdateGiveLikeData(int32_t likeCnt) { LikeCnt = likeCnt; }
  int32_t GetCurUnlockChapterID(ResDef::ChapterType type) const;
  int32_t GetMaxPassStage(int32_t chapterId) const;

  uint32_t roleNo = 0;
  uint32_t CreateTime = 0;
  std::string roleName;
  uint32_t TitleID = 0;
  int32_t LikeCnt = 0;
  uint32_t Level = 0;
  uint32_t Diamond = 0;
  uint32_t Gold = 0;
  uint32_t FightVal = 0;
  std::string Sign;
  bool IsFinGuide = false;
  bool HaveBuyYueKa = false;  // owns a month card
  int32_t WorldID = 0;
  int32_t VIPLevel = 0;
  std::string LeagueName;  // empty when in none

  Ref<PlayerHeadInfo> HeadInfo;
  Ref<::EmojiDataMgr> EmojiDataMgr;
  Ref<::PlantDataMgr> PlantDataMgr;
  Ref<ShengWuDataMgr> ShengwuDataMgr;
  Ref<::PetDataMgr> PetDataMgr;
  Ref<PlayerLevelData> LevelData;

 private:
  void UpdateRoleBaseData(const net::CSRoleBaseData& data);
  void UpdataPlayerHeadInfo(const net::CSRoleBaseData& data);
};
