/*
 * Sets the key columns for the tables of many managers, and finds the way to get goods that fits a
 * list of parameters. That search prefers an exact way and, if asked, falls back on a way that
 * shares only the first parameter.
 */
#include "game/tables/config_managers.h"

using ResDef::GetGoodsWayConfig;

namespace {
// Compares along the way's own list. Parameters the caller left out count as 0, so {3, 7} fits a
// way of {3, 7, 0}, but {3} does not; parameters beyond the end of the way's list are ignored.
bool LeadsTo(const GetGoodsWayConfig& way, std::span<const uint32_t> param) {
  size_t i = 0;
  for (uint32_t value : way.ParameterList) {
    if (value != (i < param.size() ? param[i] : 0)) return false;
    ++i;
  }
  return true;
}
}  // namespace

CrossWorldBossConfigMgr::CrossWorldBossConfigMgr() : m_bosses(&ResDef::CrossWorldBossConfig::ChapterID) {}
ChallengeConfigMgr::ChallengeConfigMgr() : m_challenges(&ResDef::ChallengeConfig::ChallengeID) {}
TeamHellConfigMgr::TeamHellConfigMgr() : m_cycles(&ResDef::TeamHellCycleConfig::ChapterID) {}
// Suits by quality need two columns in one key: a lookup must pack PinJie first and Quality
// second, as here.
ItemConfigMgr::ItemConfigMgr()
    : m_ways(&ResDef::GetGoodsWayConfig::WayId),
      m_currencies(&ResDef::CurrencyTypeConfig::CurrencyType),
      m_goods(&ResDef::GoodsConfig::ItemID),
      m_equips(&ResDef::EquipConfig::ItemID),
      m_gems(&ResDef::GemBaseConfig::ItemID),
      m_equipBooties(&ResDef::EquipBootyConfig::BootyID),
      m_equipTypes(&ResDef::EquipTypeConfig::Type),
      m_suits(&ResDef::EquipSuitConfig::SuitID),
      m_stones(&ResDef::StoneConfig::ItemID),
      m_qualitySuits([](auto& row) { return ResBinUtil::Make64Key(row.PinJie, row.Quality); }),
      m_starSuits(&ResDef::EquipStarLvSuitConfig::SuitStarLv) {}
ShopConfigMgr::ShopConfigMgr() : m_types(&ResDef::ShopTypeConfig::ShopType) {}
BootyConfigMgr::BootyConfigMgr() : m_dictBootyConfig(&ResDef::BootyConfig::BootyID) {}
FuWenConfigMgr::FuWenConfigMgr() : m_runes(&ResDef::FuWenBaseConfig::FuWenID) {}
ShengWuConfigMgr::ShengWuConfigMgr() : m_beasts(&ResDef::ShengWuBaseConfig::ItemID) {}
FashionConfigMgr::FashionConfigMgr() : m_fashions(&ResDef::FashionConfig::FashionID) {}
// A head can have a row for each sex, so HeadID alone would not tell them apart.
HeadConfigMgr::HeadConfigMgr()
    : m_heads([](auto& row) { return ResBinUtil::Make64Key(row.HeadID, row.Sex); }),
      m_titles(&ResDef::TitleConfig::TitleID) {}
HomeConfigMgr::HomeConfigMgr()
    : m_decorations(&ResDef::HomeDecorationConfig::ID), m_seeds(&ResDef::FarmSeedConfig::ItemID) {}
PetConfigMgr::PetConfigMgr() : m_pets(&ResDef::PetBaseConfig::PetID), m_looks(&ResDef::PetShowConfig::PetID) {}
PlantConfigMgr::PlantConfigMgr()
    : m_plants(&ResDef::PlantConfig::PlantID),
      m_views(&ResDef::PlantViewConfig::PlantID),
      m_starQualities(&ResDef::StarQualityConfig::StarLevel) {}
SkillConfigMgr::SkillConfigMgr() : m_builds(&ResDef::BuildConfig::BuildID) {}

Ptr<const GetGoodsWayConfig> ItemConfigMgr::GetGetGoodsWayConfigByParam(std::span<const uint32_t> param,
                                                                        bool forCheck) {
  // The loop reads param[0], so an empty list must leave first.
  if (param.empty()) return nullptr;
  Ptr<const GetGoodsWayConfig> other;
  bool agree = true;
  for (Ptr<const GetGoodsWayConfig> way : m_ways.RawList()) {
    if (way->ParameterList[0] != param[0]) continue;
    if (LeadsTo(*way, param)) return way;
    // A way with FuncID 0 holds the place only until the next one with the same first parameter.
    if (!other || other->FuncID == 0) {
      other = way;
    } else {
      agree &= way->FuncID == other->FuncID;
    }
  }
  // The fallback needs one function for all candidates: for {3, 9}, ways {3, 7} and {3, 8} that
  // both have FuncID 12 give the first of them, while FuncIDs 12 and 15 give none.
  return forCheck && agree ? other : nullptr;
}
