// Config managers of features that are still to come, with the few questions that the shell asks them.
#pragma once

#include <span>

#include "base/number.h"
#include "config/rows/build.h"
#include "config/rows/chapter.h"
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "config/rows/plant_display.h"
#include "config/rows/player_level.h"
#include "config/rows/shop.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class LevelCfgMgr : public Singleton<LevelCfgMgr> {
 public:
  Ptr<const ResDef::ChapterConfig> GetChapterCfg(int32_t chapterId) { return m_chapters.TryGetValue(chapterId); }
  // In the order of the table.
  const RowList<ResDef::ChapterConfig>& GetChapterCfgsByChapterType(int32_t type) { return m_byType.Rows(type); }

 private:
  ResDictionary<int32_t, ResDef::ChapterConfig> m_chapters{&ResDef::ChapterConfig::ChapterID};
  ResDictionaryList<int32_t, ResDef::ChapterConfig> m_byType{m_chapters, &ResDef::ChapterConfig::ChapterType};
};

class ItemConfigMgr : public Singleton<ItemConfigMgr> {
 public:
  Ptr<const ResDef::GetGoodsWayConfig> GetGetGoodsWayConfig(uint32_t wayId) { return m_ways.TryGetValue(wayId); }
  // The way that leads exactly there. To ask whether it is open, another way to the same window will do
  // (`forCheck`), if all of them need the same function.
  Ptr<const ResDef::GetGoodsWayConfig> GetGetGoodsWayConfigByParam(std::span<const uint32_t> param, bool forCheck);
  Ptr<const ResDef::CurrencyTypeConfig> GetCurrencyTypeCfg(uint32_t type) {
    return m_currencies.TryGetValue(type);
  }
  Ptr<const ResDef::EquipQualitySuitConfig> GetEquipQualitySuitCfg(uint32_t pinJie, uint32_t quality) {
    return m_qualitySuits.TryGetValue(ResBinUtil::Make64Key(pinJie, quality));
  }
  Ptr<const ResDef::EquipStarLvSuitConfig> GetEquipStarLvSuitConfig(uint32_t starLv) {
    return m_starSuits.TryGetValue(starLv);
  }
  // The best suit that a set with this lowest star level wakes.
  Ptr<const ResDef::EquipStarLvSuitConfig> GetEquipMinStarLvSuitConfig(uint32_t minStarLv) {
    Ptr<const ResDef::EquipStarLvSuitConfig> best;
    for (Ptr<const ResDef::EquipStarLvSuitConfig> row : m_starSuits.RawList()) {
      if (row->SuitStarLv <= minStarLv && (!best || row->SuitStarLv > best->SuitStarLv)) best = row;
    }
    return best;
  }

 private:
  ResDictionary<uint32_t, ResDef::GetGoodsWayConfig> m_ways{&ResDef::GetGoodsWayConfig::WayId};
  ResDictionary<uint32_t, ResDef::CurrencyTypeConfig> m_currencies{&ResDef::CurrencyTypeConfig::CurrencyType};
  ResDictionary<uint64_t, ResDef::EquipQualitySuitConfig> m_qualitySuits{
      [](auto& row) { return ResBinUtil::Make64Key(row.PinJie, row.Quality); }};
  ResDictionary<uint32_t, ResDef::EquipStarLvSuitConfig> m_starSuits{&ResDef::EquipStarLvSuitConfig::SuitStarLv};
};

class ShopConfigMgr : public Singleton<ShopConfigMgr> {
 public:
  // What a player of this level can buy with diamonds, in the order of the table.
  RowList<ResDef::ShopGoldConfig> GetShopConfigs(ResDef::CurrencyType type, int32_t level) {
    RowList<ResDef::ShopGoldConfig> found;
    for (Ptr<const ResDef::ShopGoldConfig> row : m_gold.RawList()) {
      bool fits = row->ShopCurrencyType == ToInt(type) && row->LevelMin <= level && level <= row->LevelMax;
      if (fits) found.push_back(row);
    }
    return found;
  }

 private:
  ResList<ResDef::ShopGoldConfig> m_gold;
};

class PlantConfigMgr : public Singleton<PlantConfigMgr> {
 public:
  Ptr<const ResDef::StarQualityConfig> GetStarQualityCfg(uint32_t star) {
    return m_starQualities.TryGetValue(star);
  }

 private:
  ResDictionary<uint32_t, ResDef::StarQualityConfig> m_starQualities{&ResDef::StarQualityConfig::StarLevel};
};

class SkillConfigMgr : public Singleton<SkillConfigMgr> {
 public:
  Ptr<const ResDef::BuildConfig> GetBuildConfig(uint32_t buildId) { return m_builds.TryGetValue(buildId); }

 private:
  ResDictionary<uint32_t, ResDef::BuildConfig> m_builds{&ResDef::BuildConfig::BuildID};
};
