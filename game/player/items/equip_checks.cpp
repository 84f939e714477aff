// What could be done with gear: how strong a piece is, and what the player could raise or change, for red points.
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "proto/item.h"

namespace {
using Item = EquipData::Item;

// Without a player the level is 1, so the checks below need no test of their own for him.
uint32_t PlayerLevel() { return CurPlayer() ? CurPlayer()->Level() : 1; }
// Both sides are compared as signed 64-bit numbers: next to an unsigned level, a negative limit
// would turn into a huge one.
bool CanWear(const ResDef::EquipConfig& equip) { return static_cast<int64_t>(PlayerLevel()) >= equip.WearMinLv; }

float WeightOf(int32_t attr) { return AttrDataConfigMgr::Instance().FightValWeight(attr); }

// What a level adds to one attribute: 0 without a row or an entry for it. If an attribute is
// listed twice, the later entry counts.
float ValueAtLevel(Ptr<const ResDef::EquipUpLevelConfig> row, int32_t attr) {
  float value = 0;
  if (!row) return value;
  for (const ResDef::ResAttrImpactData& impact : row->ImpactData) {
    if (impact.DataType == attr) value = impact.Value;
  }
  return value;
}

// Without a limit in the tables the level counts as it is.
Ptr<const ResDef::EquipUpLevelConfig> LevelRow(const ItemInfo& item, uint32_t level) {
  ItemConfigMgr& tables = ItemTables();
  Ptr<const ResDef::EquipMaxUpLevelConfig> most = tables.GetEquipMaxUpLevelConfig(item.EquipPinJie());
  // At level 30 with a limit of 20, the row of level 20 is read. The item must have an EquipCfg();
  // GetFightByGoodsInfo has made sure of that before it calls.
  return tables.GetEquipUpLevelCfg(item.EquipCfg()->Type, most ? std::min(level, most->MaxLevel) : level);
}
}  // namespace

// An empty place is worth nothing, though it still holds the extra attributes of what was worn there.
float EquipData::GetFightByGoodsInfo(const Item& info, uint32_t level) const {
  Ptr<const ResDef::EquipConfig> equip = info ? info->EquipCfg() : nullptr;
  if (!equip) return 0;
  Ptr<const ResDef::EquipPrefixParamConfig> prefix = info->GetEquipPrefixParamConfig();
  // The prefix parameters are additions to 1: 0.5 makes a factor of 1.5, and no prefix leaves the
  // values as they are.
  float ofBase = prefix ? prefix->LevelParam + 1 : 1;
  float ofExtra = prefix ? prefix->AttachAttrParam + 1 : 1;

  float fight = 0;
  // Level 0 stands for the item's own level; callers pass another to compare pieces on equal
  // terms.
  Ptr<const ResDef::EquipUpLevelConfig> row = LevelRow(*info, level != 0 ? level : info->m_level);
  for (const ResDef::ResAttrImpactData& base : equip->ImpactData) {
    if (base.DataType == 0) continue;
    // The prefix scales the base value but not what the level adds. With weight 2, 10 from the
    // level, base 100 and factor 1.5 this gives 2 * (10 + 150) = 320. An attribute that the level
    // row has but the equipment lacks isn't counted.
    fight += WeightOf(base.DataType) * (ValueAtLevel(row, base.DataType) + ofBase * base.Value);
  }
  if (!info->m_extraAttrData) return fight;
  for (const auto& extra : Entries(info->m_extraAttrData->ExtraAttrList, info->m_extraAttrData->ExtraAttrCount)) {
    // Extra attributes with a ZhaoShiID or without a positive value add nothing to the strength.
    if (extra->AttrValue > 0 && extra->ZhaoShiID == 0)
      fight += ofExtra * extra->AttrValue * WeightOf(extra->AttrID);
  }
  return fight;
}

// --- raising what is worn

bool EquipData::CheckCanLevelUpByData(const Item& info) const {
  if (!ItemInfo::IsEquip(info)) return false;
  // This limit depends on grade and quality, unlike the one in LevelRow, which asks by grade
  // alone. A piece at level 20 of 20 is refused; without a limit row the search for costs decides.
  Ptr<const ResDef::EquipMaxUpLevelConfig> most =
      ItemTables().GetEquipMaxUpLevelConfig(info->EquipPinJie(), info->m_equipQuality);
  if (most && info->m_level >= most->MaxLevel) return false;
  Ptr<const ResDef::EquipUpLevelConfig> row = info->GetEquipUpLevelConfig();
  return row && ActorHelper::HasMoney(row->MoneyType, row->MoneyNum) &&
         ActorHelper::HasItems(row->ItemID, row->ItemNum);
}
bool EquipData::CheckCanLv() const { return AnyWorn(&EquipData::CheckCanLevelUpByData); }

// The first material that the player has decides.
bool EquipData::CheckCanAwakenByData(const Item& info) const {
  Ptr<const ResDef::EquipUpStarLvConfig> next =
      ItemInfo::IsEquip(info) ? info->GetNextEquipUpStarLvConfig() : nullptr;
  if (!next) return false;
  for (const ResDef::EquipUpStarCostItemCfg& cost : next->EquipUpStarCostList) {
    // Entries with id 0 are empty places.
    if (cost.ItemID == 0 || !ActorHelper::HasItems(cost.ItemID, cost.ItemCnt)) continue;
    // Money and player level are the same for each material, so trying the next one couldn't
    // change the answer.
    return ActorHelper::HasMoney(next->CostMoneyType, next->CostMoneyCnt) && PlayerLevel() >= next->MinPlayerLv;
  }
  return false;
}
bool EquipData::CheckCanAwaken() const { return AnyWorn(&EquipData::CheckCanAwakenByData); }

bool EquipData::CheckCanUpQualityByData(const Item& info) const {
  if (!ItemInfo::IsEquip(info) || !info->EquipCfg() || !info->GetEquipPrefixParamConfig()) return false;
  Ptr<const ResDef::EquipReforgeConfig> row = info->GetEquipReforgeConfig();
  if (!row || static_cast<int64_t>(PlayerLevel()) < row->MinPlayerLv) return false;
  ItemConfigMgr& tables = ItemTables();
  uint32_t grade = info->EquipPinJie(), quality = info->m_equipQuality;
  // The next step is the following prefix of the same quality or, after the last one, the first
  // prefix of the next quality: from quality 2, prefix 4 it is (2, 5), else (3, 1). The price and
  // the player level come from the present row.
  bool hasNext = tables.GetEquipReforgeCfg(grade, quality, info->m_equipPrefix + 1) ||
                 tables.GetEquipReforgeCfg(grade, quality + 1, 1);
  return hasNext && ActorHelper::HasMoney(row->MoneyType, row->MoneyNum);
}
bool EquipData::CheckCanUpQuality() const { return AnyWorn(&EquipData::CheckCanUpQualityByData); }

bool EquipData::AnyWorn(bool (EquipData::*check)(const Item&) const) const {
  // Index 0 belongs to no place and is skipped, so the list must hold at least that entry. An
  // empty place still has an item object, known by its EquipNone, and is passed over before the
  // check sees it.
  return std::any_of(m_equipList.begin() + 1, m_equipList.end(), [&](const Item& worn) {
    return worn->m_equipPos != EquipPosDefine::EquipNone && (this->*check)(worn);
  });
}

// --- changing it for something better

// All pieces of a place are compared at the level of the one that is worn: it passes to its successor.
const EquipData::PlaceFight& EquipData::FightOf(EquipPosDefine pos) const {
  // The best strengths are worked out for all places at once and kept with the player level they
  // were made for, since that level decides what can be worn. A change of items at the same level
  // shows here only once m_placeFightsLevel no longer matches.
  if (m_placeFightsLevel != PlayerLevel()) {
    // AddFight only ever raises a value, so the old ones must go first, or a piece that has left
    // the bag would still count.
    m_placeFights = {};
    for (const auto& [gid, item] : m_dictGidItemMaps) AddFight(item, false);
    for (size_t place = 1; place < m_equipList.size(); ++place) AddFight(m_equipList[place], true);
    m_placeFightsLevel = PlayerLevel();
  }
  return m_placeFights[static_cast<size_t>(pos)];
}

void EquipData::AddFight(const Item& item, bool isWorn) const {
  Ptr<const ResDef::EquipConfig> equip = item->EquipCfg();
  if (!equip) return;
  auto place = static_cast<size_t>(equip->Type);
  if (place >= m_placeFights.size()) return;
  // A piece in the bag that the player can't wear yet is no candidate; what he wears counts
  // whatever his level.
  if (!isWorn && !CanWear(*equip)) return;
  float& best = isWorn ? m_placeFights[place].Worn : m_placeFights[place].InBag;
  // A level 5 piece is judged at 12 if the worn one has level 12, but a level 15 piece keeps its
  // 15. m_equipList must be at least as long as m_placeFights for this index.
  best = std::max(best, GetFightByGoodsInfo(item, std::max(item->m_level, m_equipList[place]->m_level)));
}

bool EquipData::CheckCanChangeEquippingEquip(const Item& info) const {
  Ptr<const ResDef::EquipConfig> equip = info ? info->EquipCfg() : nullptr;
  if (!equip || static_cast<size_t>(equip->Type) >= m_equipList.size() || !CanWear(*equip)) return false;
  const PlaceFight& place = FightOf(info->EquipPos());
  uint32_t level = m_equipList[static_cast<size_t>(equip->Type)]->m_level;
  float fight = GetFightByGoodsInfo(info, std::max(info->m_level, level));
  // The piece must be the best of the bag and beat the worn one. With InBag 120 and Worn 100, a
  // piece of 120 passes and one of 110 doesn't. The first test allows equality because the best
  // piece is itself counted in InBag; the second doesn't, so an equal piece is no reason to
  // change.
  return fight >= place.InBag && fight > place.Worn;
}
bool EquipData::CheckCanChangeEquip() const {
  FightOf(EquipPosDefine::EquipNone);  // makes them all
  // This must follow the call above: it reads m_placeFights directly, which may be out of date
  // until then.
  return std::any_of(m_placeFights.begin(), m_placeFights.end(),
                     [](const PlaceFight& place) { return place.InBag > place.Worn; });
}

bool EquipData::CheckMaterialRed() const {
  Items materials;
  GetItemListByTabType(EquipPageTabType::Material, materials);
  // One material that can be composed or used is enough, and the search ends there.
  return std::any_of(materials.begin(), materials.end(),
                     [](const Item& item) { return item->CheckCanComposeOrUse(); });
}
