// The levels of the small game: what they give, which plants they offer, and which monsters come when.
#pragma once

#include <string>

#include "base/ref.h"

namespace MiniGame_10 {

struct LevelData : RefCounted {
  int32_t LevelID = 0;  // one after another
  int32_t PlayID = 0;
  int32_t LevelNum = 0;  // as players read it
  int32_t MapID = 0;
  int32_t UIModelID = 0;  // the monster that stands for the level in the list
  int32_t WaveCount = 0;
  int32_t FirstReward = 0;
  int32_t MonsterLimit = 0;   // so many at once are too many
  int32_t BossLimitTime = 0;  // seconds
  int32_t ChallengeLimit = 0;
  int32_t SunCount = 0;  // at the beginning
  int32_t RewardItem[3] = {};
  int32_t RewardItemCount[3] = {};
  float HigherPlantRate = 0;
  int32_t PlantID[8] = {};

  static void Columns(auto&& column) {
    column("LevelID", &LevelData::LevelID);
    column("PlayID", &LevelData::PlayID);
    column("LevelNum", &LevelData::LevelNum);
    column("MapID", &LevelData::MapID);
    column("UIModelID", &LevelData::UIModelID);
    column("WaveCount", &LevelData::WaveCount);
    column("FirstReward", &LevelData::FirstReward);
    column("MonsterLimit", &LevelData::MonsterLimit);
    column("BossLimitTime", &LevelData::BossLimitTime);
    column("ChallengeLimit", &LevelData::ChallengeLimit);
    column("SunCount", &LevelData::SunCount);
    column("RewardItem", &LevelData::RewardItem);  // RewardItem1 to RewardItem3
    column("RewardItemCount", &LevelData::RewardItemCount);
    column("HigherPlantRate", &LevelData::HigherPlantRate);
    column("PlantID", &LevelData::PlantID);
  }
};

// Monsters of one kind that come one after another.
struct MonsterCreatConfig : RefCounted {
  int32_t CreatID = 0;
  int32_t LevelID = 0;
  int32_t WaveIndex = 0;  // from 1 on
  float ReadyTime = 0;    // of all levels, in the row 1001, 1001, 1
  int32_t SunCount = 0;   // when they begin to come
  int32_t ShowWarning = 0;
  int32_t MonsterID = 0;
  int32_t MonsterCount = 0;
  std::string MonsterName;
  int32_t CreatTime = 0;  // when the monsters come: the second of the fight
  float CreatInterval = 0;
  float MonsterHPFactor = 0;

  static void Columns(auto&& column) {
    using M = MonsterCreatConfig;
    column("CreatID", &M::CreatID);
    column("LevelID", &M::LevelID);
    column("WaveIndex", &M::WaveIndex);
    column("ReadyTime", &M::ReadyTime);
    column("SunCount", &M::SunCount);
    column("ShowWarning", &M::ShowWarning);
    column("MonsterID", &M::MonsterID);
    column("MonsterCount", &M::MonsterCount);
    column("MonsterName", &M::MonsterName);
    column("CreatTime", &M::CreatTime);
    column("CreatInterval", &M::CreatInterval);
    column("MonsterHPFactor", &M::MonsterHPFactor);
  }
};

struct AwardConfig : RefCounted {
  int32_t itemId = 0;
  std::string icon;
  int32_t quality = 0;

  static void Columns(auto&& column) {
    column("itemId", &AwardConfig::itemId);
    column("icon", &AwardConfig::icon);
    column("quality", &AwardConfig::quality);
  }
};

}  // namespace MiniGame_10
