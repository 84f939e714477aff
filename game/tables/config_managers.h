// Config managers of features that are still to come, with the few questions that the shell asks them.
#pragma once

#include <span>

#include "base/number.h"
#include "config/rows/build.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/divine_beast.h"
#include "config/rows/equip.h"
#include "config/rows/farm.h"
#include "config/rows/fashion.h"
#include "config/rows/goods.h"
#include "config/rows/home_decoration.h"
#include "config/rows/pet.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "config/rows/player_level.h"
#include "config/rows/reward.h"
#include "config/rows/rune.h"
#include "config/rows/shop.h"
#include "config/rows/team_hell.h"
#include "config/rows/title.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

// World boss rows, one lookup by chapter. The `true` asks for a silent lookup: a chapter without a
// row gives null and writes nothing to the log, so it can be used to ask whether there is a boss
// at all.
class CrossWorldBossConfigMgr : public Singleton<CrossWorldBossConfigMgr> {
 public:
  CrossWorldBossConfigMgr();
  Ptr<const ResDef::CrossWorldBossConfig> GetCrossWorldBossCfg(uint32_t chapterId) {
    return m_bosses.TryGetValue(chapterId, true);
  }

 private:
  ResDictionary<uint32_t, ResDef::CrossWorldBossConfig> m_bosses;
};

class ChallengeConfigMgr : public Singleton<ChallengeConfigMgr> {
 public:
  ChallengeConfigMgr();
  // Not silent: an unknown id gives null and also an error in the log. Ask with ids that are
  // expected to be in the table.
  Ptr<const ResDef::ChallengeConfig> GetChallengeCfg(int32_t id) { return m_challenges.TryGetValue(id); }

 private:
  ResDictionary<int32_t, ResDef::ChallengeConfig> m_challenges;
};

class TeamHellConfigMgr : public Singleton<TeamHellConfigMgr> {
 public:
  TeamHellConfigMgr();
  // Silent, so null is an ordinary answer here and the caller has to check for it.
  Ptr<const ResDef::TeamHellCycleConfig> GetCycleConfig(uint32_t chapterId) {
    return m_cycles.TryGetValue(chapterId, true);
  }

 private:
  ResDictionary<uint32_t, ResDef::TeamHellCycleConfig> m_cycles;
};

// Item tables side by side, each with its own key. Some getters pass `true` and stay silent on a
// miss, others report it; the flag tells whether a missing row is an ordinary answer or a hole in
// the tables.
class ItemConfigMgr : public Singleton<ItemConfigMgr> {
 public:
  ItemConfigMgr();
  Ptr<const ResDef::GetGoodsWayConfig> GetGetGoodsWayConfig(uint32_t wayId) { return m_ways.TryGetValue(wayId); }
  // The way that leads exactly there. To ask whether it is open, another way to the same window will do
  // (`forCheck`), if all of them need the same function.
  Ptr<const ResDef::GetGoodsWayConfig> GetGetGoodsWayConfigByParam(std::span<const uint32_t> param, bool forCheck);
  // The currency type is the key here, while the two methods below start from the type of a reward
  // and have to search.
  Ptr<const ResDef::CurrencyTypeConfig> GetCurrencyTypeCfg(uint32_t type) {
    return m_currencies.TryGetValue(type);
  }
  // The first currency that rewards of this type (BootyItemType) give. None is fine.
  Ptr<const ResDef::CurrencyTypeConfig> GetCurrencyTypeCfgByBootyItemType(int32_t bootyItemType) {
    // BootyType is not the key of m_currencies, so the rows are walked in table order and the
    // first match wins. Moving rows in the table can therefore change the answer when two
    // currencies share a BootyType.
    for (Ptr<const ResDef::CurrencyTypeConfig> row : m_currencies.RawList()) {
      if (static_cast<int32_t>(row->BootyType) == bootyItemType) return row;
    }
    return nullptr;
  }
  // Turns the null of the search above into 0, so callers must read 0 as "no item" before they
  // look the number up.
  uint32_t GetItemIdByBootyItemType(int32_t type) {
    Ptr<const ResDef::CurrencyTypeConfig> row = GetCurrencyTypeCfgByBootyItemType(type);
    return row ? row->ItemId : 0;
  }

  // One of these tables knows an item; the others stay silent.
  Ptr<const ResDef::GoodsConfig> GetGoodsConfig(uint32_t id) { return m_goods.TryGetValue(id, true); }
  Ptr<const ResDef::EquipConfig> GetEquipCfg(uint32_t id) { return m_equips.TryGetValue(id, true); }
  Ptr<const ResDef::GemBaseConfig> GetGemBaseConfig(int32_t id) { return m_gems.TryGetValue(id, true); }

  // Unlike the item lookups above, this one reports a missing id in the log.
  Ptr<const ResDef::EquipBootyConfig> GetEquipBootyCfg(uint32_t id) { return m_equipBooties.TryGetValue(id); }
  Ptr<const ResDef::EquipTypeConfig> GetEquipTypeConfig(int32_t part) { return m_equipTypes.TryGetValue(part); }
  Ptr<const ResDef::EquipSuitConfig> GetEquipSuitCfg(int32_t id) { return m_suits.TryGetValue(id, true); }
  Ptr<const ResDef::StoneConfig> GetStoneConfig(uint32_t id) { return m_stones.TryGetValue(id, true); }

  // Both numbers are packed into one 64-bit key, pinJie first. The order has to match the key that
  // m_qualitySuits is built with: (2, 5) and (5, 2) are different keys.
  Ptr<const ResDef::EquipQualitySuitConfig> GetEquipQualitySuitCfg(uint32_t pinJie, uint32_t quality) {
    return m_qualitySuits.TryGetValue(ResBinUtil::Make64Key(pinJie, quality));
  }
  // Wants the exact star level of a suit and logs a miss. For a level that may lie between two
  // suits, use the method below.
  Ptr<const ResDef::EquipStarLvSuitConfig> GetEquipStarLvSuitConfig(uint32_t starLv) {
    return m_starSuits.TryGetValue(starLv);
  }
  // The best suit that a set with this lowest star level wakes.
  Ptr<const ResDef::EquipStarLvSuitConfig> GetEquipMinStarLvSuitConfig(uint32_t minStarLv) {
    Ptr<const ResDef::EquipStarLvSuitConfig> best;
    // Keeps the highest SuitStarLv that is not above minStarLv, whatever the order of the rows.
    // With suits at 3, 6 and 9, a lowest level of 7 gives the suit of 6, and 2 gives null.
    for (Ptr<const ResDef::EquipStarLvSuitConfig> row : m_starSuits.RawList()) {
      if (row->SuitStarLv <= minStarLv && (!best || row->SuitStarLv > best->SuitStarLv)) best = row;
    }
    return best;
  }

 private:
  ResDictionary<uint32_t, ResDef::GetGoodsWayConfig> m_ways;
  ResDictionary<uint32_t, ResDef::CurrencyTypeConfig> m_currencies;
  ResDictionary<uint32_t, ResDef::GoodsConfig> m_goods;
  ResDictionary<uint32_t, ResDef::EquipConfig> m_equips;
  ResDictionary<int32_t, ResDef::GemBaseConfig> m_gems;
  ResDictionary<uint32_t, ResDef::EquipBootyConfig> m_equipBooties;
  ResDictionary<int32_t, ResDef::EquipTypeConfig> m_equipTypes;
  ResDictionary<int32_t, ResDef::EquipSuitConfig> m_suits;
  ResDictionary<uint32_t, ResDef::StoneConfig> m_stones;
  // The key is 64 bits wide because it holds two numbers, see GetEquipQualitySuitCfg.
  ResDictionary<uint64_t, ResDef::EquipQualitySuitConfig> m_qualitySuits;
  ResDictionary<uint32_t, ResDef::EquipStarLvSuitConfig> m_starSuits;
};

class ShopConfigMgr : public Singleton<ShopConfigMgr> {
 public:
  ShopConfigMgr();
  // What a player of this level can buy with diamonds, in the order of the table.
  RowList<ResDef::ShopGoldConfig> GetShopConfigs(ResDef::CurrencyType type, int32_t level) {
    // A new list for each call, which the caller may sort or cut without touching the table. It is
    // empty when nothing fits.
    RowList<ResDef::ShopGoldConfig> found;
    for (Ptr<const ResDef::ShopGoldConfig> row : m_gold.RawList()) {
      // Both ends of the level range count: a row from 10 to 20 is offered at level 10 and at
      // level 20, but not at 21.
      bool fits = row->ShopCurrencyType == ToInt(type) && row->LevelMin <= level && level <= row->LevelMax;
      if (fits) found.push_back(row);
    }
    return found;
  }
  Ptr<const ResDef::ShopTypeConfig> GetShopTypeConfig(int32_t type) { return m_types.TryGetValue(type, true); }

 private:
  ResDictionary<int32_t, ResDef::ShopTypeConfig> m_types;
  // A plain list, since its rows are picked by currency and a range of levels, which no single key
  // could express.
  ResList<ResDef::ShopGoldConfig> m_gold;
};

// What the rewards with a number hold.
class BootyConfigMgr : public Singleton<BootyConfigMgr> {
 public:
  BootyConfigMgr();
  // Empty, with a line in the log, when there is no such reward.
  const RowList<ResDef::BootyConfig>& GetBootyConfigByBootyID(uint32_t bootyID) {
    // Rows gives a list even for an unknown number, so the result can be returned by reference and
    // looped over without a check for null.
    const RowList<ResDef::BootyConfig>& rows = m_dictBootyConfig.Rows(bootyID);
    if (rows.empty()) VqLogger::Error("get config ResDef.BootyConfig fail id {0}!", bootyID);
    return rows;
  }

 private:
  // One number may stand on several rows, which together make up the reward; hence a list for each
  // key.
  ResDictionaryList<uint32_t, ResDef::BootyConfig> m_dictBootyConfig;
};

class FuWenConfigMgr : public Singleton<FuWenConfigMgr> {
 public:
  FuWenConfigMgr();
  // Silent on a miss, so the caller decides what a null means.
  Ptr<const ResDef::FuWenBaseConfig> GetFuWenBaseCfg(uint32_t id) { return m_runes.TryGetValue(id, true); }

 private:
  ResDictionary<uint32_t, ResDef::FuWenBaseConfig> m_runes;
};

class ShengWuConfigMgr : public Singleton<ShengWuConfigMgr> {
 public:
  ShengWuConfigMgr();
  // A miss gives null without a line in the log.
  Ptr<const ResDef::ShengWuBaseConfig> GetBaseConfig(uint32_t id) { return m_beasts.TryGetValue(id, true); }

 private:
  ResDictionary<uint32_t, ResDef::ShengWuBaseConfig> m_beasts;
};

class FashionConfigMgr : public Singleton<FashionConfigMgr> {
 public:
  FashionConfigMgr();
  Ptr<const ResDef::FashionConfig> GetFashionConfig(uint32_t id) { return m_fashions.TryGetValue(id, true); }

 private:
  ResDictionary<uint32_t, ResDef::FashionConfig> m_fashions;
};

// Heads and titles, each with a lookup by key and a search by another column. The searches walk
// the whole table in the worst case and return the first match, or null.
class HeadConfigMgr : public Singleton<HeadConfigMgr> {
 public:
  HeadConfigMgr();
  // A head is known by its number together with the sex, so the same number can have a different
  // row for each sex. The number goes first in the key, as in the key of m_heads.
  Ptr<const ResDef::HeadConfig> GetHeadCfgById(int32_t head, uint8_t sex) {
    return m_heads.TryGetValue(ResBinUtil::Make64Key(head, sex), true);
  }
  // Of those who wear that fashion.
  Ptr<const ResDef::HeadConfig> GetHeadCfg(uint8_t sex, uint32_t fashionId) {
    // The fashion is not part of the key, so this has to search. When several heads fit, the first
    // in the table is taken.
    for (Ptr<const ResDef::HeadConfig> row : m_heads.RawList()) {
      if (row->Sex == sex && row->FashionID == fashionId) return row;
    }
    return nullptr;
  }
  Ptr<const ResDef::TitleConfig> GetTitleFrameCfg(uint32_t titleId) { return m_titles.TryGetValue(titleId, true); }
  Ptr<const ResDef::TitleConfig> GetTitleConfigByActiveId(int32_t itemId) {
    for (Ptr<const ResDef::TitleConfig> row : m_titles.RawList()) {
      // Compares the first entry of ActiveParam alone; an item that stands in a later entry does
      // not match.
      if (row->ActiveParam[0] == itemId) return row;
    }
    return nullptr;
  }

 private:
  // Keyed by head and sex packed together, see GetHeadCfgById.
  ResDictionary<uint64_t, ResDef::HeadConfig> m_heads;
  ResDictionary<uint32_t, ResDef::TitleConfig> m_titles;
};

class HomeConfigMgr : public Singleton<HomeConfigMgr> {
 public:
  HomeConfigMgr();
  Ptr<const ResDef::HomeDecorationConfig> GetDecorationConfig(int32_t id) {
    return m_decorations.TryGetValue(id, true);
  }
  // The number of the item is itself the key of m_seeds, so no search is needed. An item that is
  // no seed gives null, silently.
  Ptr<const ResDef::FarmSeedConfig> GetSeedConfgiByItemID(int32_t itemId) {
    return m_seeds.TryGetValue(itemId, true);
  }

 private:
  ResDictionary<int32_t, ResDef::HomeDecorationConfig> m_decorations;
  ResDictionary<int32_t, ResDef::FarmSeedConfig> m_seeds;
};

// Two separate tables with an id each: finding a row in one does not promise a row in the other,
// so check both results.
class PetConfigMgr : public Singleton<PetConfigMgr> {
 public:
  PetConfigMgr();
  Ptr<const ResDef::PetBaseConfig> GetPetBaseConfig(uint32_t id) { return m_pets.TryGetValue(id, true); }
  Ptr<const ResDef::PetShowConfig> GetPetShowConfig(uint32_t id) { return m_looks.TryGetValue(id, true); }

 private:
  ResDictionary<uint32_t, ResDef::PetBaseConfig> m_pets;
  ResDictionary<uint32_t, ResDef::PetShowConfig> m_looks;
};

class PlantConfigMgr : public Singleton<PlantConfigMgr> {
 public:
  PlantConfigMgr();
  Ptr<const ResDef::PlantConfig> GetPlantConfig(int32_t id) { return m_plants.TryGetValue(id, true); }
  Ptr<const ResDef::PlantViewConfig> GetPlantViewConfig(int32_t id) { return m_views.TryGetValue(id, true); }
  // Logs a star without a row, while the two lookups above accept a miss in silence.
  Ptr<const ResDef::StarQualityConfig> GetStarQualityCfg(uint32_t star) {
    return m_starQualities.TryGetValue(star);
  }

 private:
  ResDictionary<int32_t, ResDef::PlantConfig> m_plants;
  ResDictionary<int32_t, ResDef::PlantViewConfig> m_views;
  ResDictionary<uint32_t, ResDef::StarQualityConfig> m_starQualities;
};

class SkillConfigMgr : public Singleton<SkillConfigMgr> {
 public:
  SkillConfigMgr();
  // A missing build is reported in the log and comes back as null.
  Ptr<const ResDef::BuildConfig> GetBuildConfig(uint32_t buildId) { return m_builds.TryGetValue(buildId); }

 private:
  ResDictionary<uint32_t, ResDef::BuildConfig> m_builds;
};
