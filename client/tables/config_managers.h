// Config managers of features that are still to come, with the few questions that the shell asks them.
#pragma once

#include <span>
#include <vector>

#include "base/number.h"
#include "client/tables/config_table.h"
#include "config/rows/build.h"
#include "config/rows/chapter.h"
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "config/rows/plant_display.h"
#include "config/rows/player_level.h"
#include "config/rows/shop.h"
#include "core/singleton/singleton.h"

struct LevelCfgMgr : Singleton<LevelCfgMgr> {
  ConfigTable<int32_t, ResDef::ChapterConfig> Chapters{[](auto& row) { return row.ChapterID; }};

  Ptr<const ResDef::ChapterConfig> GetChapterCfg(int32_t chapterId) const { return Chapters.Find(chapterId); }
  // In the order of the table.
  std::vector<Ptr<const ResDef::ChapterConfig>> GetChapterCfgsByChapterType(int32_t type) const {
    std::vector<Ptr<const ResDef::ChapterConfig>> found;
    for (const ResDef::ChapterConfig& row : Chapters.Rows()) {
      if (row.ChapterType == type) found.emplace_back(&row);
    }
    return found;
  }
};

struct ItemConfigMgr : Singleton<ItemConfigMgr> {
  ConfigTable<uint32_t, ResDef::GetGoodsWayConfig> Ways{[](auto& row) { return row.WayId; }};
  ConfigTable<uint32_t, ResDef::CurrencyTypeConfig> Currencies{[](auto& row) { return row.CurrencyType; }};
  ConfigTable<uint64_t, ResDef::EquipQualitySuitConfig> QualitySuits{
      [](auto& row) { return QualityKey(row.PinJie, row.Quality); }};
  ConfigTable<uint32_t, ResDef::EquipStarLvSuitConfig> StarSuits{[](auto& row) { return row.SuitStarLv; }};

  Ptr<const ResDef::GetGoodsWayConfig> GetGetGoodsWayConfig(uint32_t wayId) const { return Ways.Find(wayId); }
  // The way that leads exactly there.
  Ptr<const ResDef::GetGoodsWayConfig> GetGetGoodsWayConfigByParam(std::span<const uint32_t> param) const {
    for (const ResDef::GetGoodsWayConfig& row : Ways.Rows()) {
      bool isSame = true;
      for (size_t i = 0; i < 4; ++i) isSame &= row.ParameterList[i] == (i < param.size() ? param[i] : 0);
      if (isSame) return &row;
    }
    return nullptr;
  }
  Ptr<const ResDef::CurrencyTypeConfig> GetCurrencyTypeCfg(uint32_t type) const { return Currencies.Find(type); }
  Ptr<const ResDef::EquipQualitySuitConfig> GetEquipQualitySuitCfg(int32_t pinJie, int32_t quality) const {
    return QualitySuits.Find(QualityKey(pinJie, quality));
  }
  Ptr<const ResDef::EquipStarLvSuitConfig> GetEquipStarLvSuitConfig(uint32_t starLv) const {
    return StarSuits.Find(starLv);
  }
  // The best suit that a set with this lowest star level wakes.
  Ptr<const ResDef::EquipStarLvSuitConfig> GetEquipMinStarLvSuitConfig(uint32_t minStarLv) const {
    Ptr<const ResDef::EquipStarLvSuitConfig> best;
    for (const ResDef::EquipStarLvSuitConfig& row : StarSuits.Rows()) {
      if (row.SuitStarLv <= minStarLv && (!best || row.SuitStarLv > best->SuitStarLv)) best = &row;
    }
    return best;
  }

 private:
  static uint64_t QualityKey(int32_t pinJie, int32_t quality) {
    return static_cast<uint64_t>(static_cast<uint32_t>(pinJie)) << 32 | static_cast<uint32_t>(quality);
  }
};

struct ShopConfigMgr : Singleton<ShopConfigMgr> {
  std::deque<ResDef::ShopGoldConfig> GoldRows;

  // What a player of this level can buy with diamonds, in the order of the table.
  std::vector<Ptr<const ResDef::ShopGoldConfig>> GetShopConfigs(ResDef::CurrencyType type, int32_t level) const {
    std::vector<Ptr<const ResDef::ShopGoldConfig>> found;
    for (const ResDef::ShopGoldConfig& row : GoldRows) {
      bool fits = row.ShopCurrencyType == ToInt(type) && row.LevelMin <= level && level <= row.LevelMax;
      if (fits) found.emplace_back(&row);
    }
    return found;
  }
};

struct PlantConfigMgr : Singleton<PlantConfigMgr> {
  ConfigTable<uint32_t, ResDef::StarQualityConfig> StarQualities{[](auto& row) { return row.StarLevel; }};

  Ptr<const ResDef::StarQualityConfig> GetStarQualityCfg(uint32_t star) const { return StarQualities.Find(star); }
};

struct SkillConfigMgr : Singleton<SkillConfigMgr> {
  ConfigTable<uint32_t, ResDef::BuildConfig> Builds{[](auto& row) { return row.BuildID; }};

  Ptr<const ResDef::BuildConfig> GetBuildConfig(uint32_t buildId) const { return Builds.Find(buildId); }
};
