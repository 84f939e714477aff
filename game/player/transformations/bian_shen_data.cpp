/*
 * Keeps the transformations of a player: one BianShenInfo for each, and around them the plans for
 * fights and the collected awards. The constructor fills the list from the tables with those not
 * yet owned, and messages from the server then update these objects in place or add new ones.
 * Prices, limits and names are looked up in the tables at each question, by type, level, star and
 * refine level, so they follow the last update without being stored. The checks for refining
 * combine these rows with what the player has in his bag.
 */
#include "game/player/transformations/bian_shen_data.h"

#include <cmath>

#include "config/rows/function.h"
#include "config/rows/transformation.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/bian_shen_config_mgr.h"
#include "proto/attribute.h"
#include "proto/transformation.h"

// --- One of them

BianShenInfo::BianShenInfo() = default;
BianShenInfo::~BianShenInfo() = default;

// For one that the player doesn't have yet. It starts with star 1, so that its star row is looked
// up for that star.
void BianShenInfo::UpdateInfo(const ResDef::BianShenBaseConfig& row) {
  BianShenType = row.BianShenType;
  MagicType = row.MagicType;
  StarLv = 1;
}
void BianShenInfo::UpdateInfo(const net::CSBianShenEntry& entry) {
  BianShenType = entry.BianShenType;
  IsActive = true;
  IsWear = entry.IsWear != 0;
  Level = entry.Level;
  StarLv = entry.StarLevel;
  ViewStarCount = ActorHelper::GetPlantStarViewCount(StarLv);
  SmeltLevel = entry.SmeltLevel;
  m_smelt = entry.SmeltAttrData;
  Fight = entry.BianShenFightVal;
  // The message carries no element, so it comes from the table; without a row the former one
  // stays.
  if (auto row = GetBianShenBaseConfig()) MagicType = row->MagicType;
}

Ptr<const ResDef::BianShenBaseConfig> BianShenInfo::GetBianShenBaseConfig() const {
  return BianShenTables().GetBianShenBaseConfig(BianShenType);
}
Ptr<const ResDef::BianShenLevelConfig> BianShenInfo::GetBianShenLevelConfig() const {
  return BianShenTables().GetBianShenLevelConfig(Level, BianShenType);
}
Ptr<const ResDef::BianShenUpStarLvConfig> BianShenInfo::GetBianShenUpStarLvConfig() const {
  return BianShenTables().GetBianShenUpStarLvConfig(BianShenType, StarLv);
}
Ptr<const ResDef::BianShenSmeltConfig> BianShenInfo::GetBianShenSmeltConfig() const {
  return BianShenTables().GetBianShenSmeltConfig(BianShenType, SmeltLevel);
}
Ptr<const ResDef::BianShenSmeltConfig> BianShenInfo::GetNextBianShenSmeltConfig() const {
  return BianShenTables().GetBianShenSmeltConfig(BianShenType, SmeltLevel + 1);
}
std::string BianShenInfo::BianShenName() const {
  auto row = GetBianShenBaseConfig();
  return row ? row->BianShenName : "";
}
// The tables set the limit: it is reached when they have no row for the next level. A type that
// they don't know counts as at its limit too.
bool BianShenInfo::IsMaxLv() const { return !BianShenTables().GetBianShenLevelConfig(Level + 1, BianShenType); }
bool BianShenInfo::IsMaxStarLv() const {
  return !BianShenTables().GetBianShenUpStarLvConfig(BianShenType, StarLv + 1);
}

bool BianShenInfo::Price::IsThere() const { return ActorHelper::HasItems(Item, Count); }

// One price for two steps: that of unlocking while it isn't active, then that of the next level,
// which stands in the row of the present level. Without a row it is an empty Price.
BianShenInfo::Price BianShenInfo::ActiveOrLvUpItem() const {
  if (!IsActive) {
    auto row = GetBianShenBaseConfig();
    return row ? Price{row->ActivateItemID, row->ActivateItemCnt} : Price{};
  }
  auto row = GetBianShenLevelConfig();
  return row ? Price{row->NeedItemID, row->NeedItemCnt} : Price{};
}
// `index` isn't checked, so it must lie within UpStarCostList.
BianShenInfo::Price BianShenInfo::StarPrice(size_t index) const {
  auto row = GetBianShenUpStarLvConfig();
  return row ? Price{row->UpStarCostList[index].ItemID, row->UpStarCostList[index].ItemCnt} : Price{};
}
uint32_t BianShenInfo::BreakNeedLevel() const {
  auto row = GetBianShenUpStarLvConfig();
  return row ? row->MinBianShenLv : 0;
}

// Nothing is told apart from a value of 0: GetFight leaves out attributes that have no refined
// value at all.
std::optional<float> BianShenInfo::GetSmeltValue(int32_t attr) const {
  if (!m_smelt) return std::nullopt;
  for (const auto& item : Entries(m_smelt->AttrItem, m_smelt->AttrItemNum)) {
    if (item->AttrID == attr) return item->Value;
  }
  return std::nullopt;
}

// Sums weight times value over the attributes of the level, the star and the refining. Each
// missing row just adds nothing.
float BianShenInfo::GetFight() const {
  AttrDataConfigMgr& attributes = AttrDataConfigMgr::Instance();
  float fight = 0;
  auto add = [&](const auto& impacts) {
    for (const ResDef::ResAttrImpactData& impact : impacts) {
      // A DataType of 0 marks an unused entry, and negative values don't lower the sum.
      if (impact.DataType != 0 && impact.Value > 0) {
        fight += attributes.FightValWeight(impact.DataType) * impact.Value;
      }
    }
  };
  if (auto row = GetBianShenLevelConfig()) add(row->AttrList);
  if (auto row = GetBianShenUpStarLvConfig()) add(row->AttrList);
  auto smelt = GetBianShenSmeltConfig();
  if (!smelt) return fight;
  for (const ResDef::BianShemSmeltAttrEntry& attr : smelt->SmeltAttr) {
    std::optional<float> refined = GetSmeltValue(attr.DataType);
    // The value in the row counts only together with a refined one; alone it adds nothing.
    if (attr.DataType == 0 || !refined) continue;
    // Rounded down after adding, not before: 2.6 and 1.5 make 4.1 and count as 4, whereas rounding
    // each first would give 3. A negative sum counts as 0.
    fight += attributes.FightValWeight(attr.DataType) * std::max(std::floor(*refined + attr.Value), 0.0f);
  }
  return fight;
}

// --- All of them

BianShenData::BianShenData() {
  constexpr uint32_t kUnknown = 2;  // nobody hears of it before he has it
  for (const auto& row : BianShenTables().GetBianShenBaseConfigs()) {
    if (row->ShowType == kUnknown) continue;
    auto info = MakeRef<BianShenInfo>();
    info->UpdateInfo(*row);
    m_bianShenBagInfos.push_back(info);
  }
}
BianShenData::~BianShenData() = default;

// Those that the message doesn't name stay as they were. Known ones are changed in place, so
// whoever holds an Info sees the new values.
void BianShenData::UpdateBianShenData(const Ref<net::CSNotifyBianShenData>& data) {
  for (const auto& entry : Entries(data->BianShenList, data->BianShenCount)) {
    Info info = GetBianShenInfo(entry->BianShenType);
    // Happens for those that the constructor left out, which enter the list when the server first
    // names them.
    if (!info) {
      info = MakeRef<BianShenInfo>();
      m_bianShenBagInfos.push_back(info);
    }
    info->UpdateInfo(*entry);
  }
}
void BianShenData::UpdateBianShenFightData(const Ref<net::CSNotifyBianShenFightData>& data) {
  // Unlike the list above, the plans are replaced as a whole: one that the message leaves out is
  // gone.
  m_fightPlanDataDic.Clear();
  for (const auto& scheme : Entries(data->BianShenWearSchemeList, data->BianShenWearSchemeCnt)) {
    List<uint32_t>& places = m_fightPlanDataDic[scheme->BianShenWearSchemeID];
    places.clear();
    for (const auto& place : Entries(scheme->WearSchemeSlotList, scheme->WearSchemeSlotCnt)) {
      // Pushed without looking at the type, so that the index in the list stays the number of the
      // place.
      places.push_back(place->BianShenType);
    }
  }
}
void BianShenData::UpdateBianCollectData(const Ref<net::CSNotifyBianShenCollectData>& data) {
  m_collected.clear();
  for (const auto& entry : Entries(data->CollectAwardList, data->CollectAwardCnt)) {
    m_collected.push_back({entry->CollectType, entry->SortID});
  }
}

BianShenData::Info BianShenData::GetBianShenInfo(uint32_t type) const {
  auto info = std::find_if(m_bianShenBagInfos.begin(), m_bianShenBagInfos.end(),
                           [&](const Info& each) { return each->BianShenType == type; });
  return info != m_bianShenBagInfos.end() ? *info : nullptr;
}
BianShenData::Infos BianShenData::GetBianShenShowInfos() const {
  constexpr uint32_t kAlways = 0;
  constexpr uint32_t kOnceItCanBeHad = 1;
  Infos shown;
  for (const Info& info : m_bianShenBagInfos) {
    auto row = info->GetBianShenBaseConfig();
    if (!row) continue;
    // An active one is settled before its price is asked, because for it the price would be that
    // of the next level.
    bool canBeHad = info->IsActive || info->ActiveOrLvUpItem().IsThere();
    if (row->ShowType == kAlways || (row->ShowType == kOnceItCanBeHad && canBeHad)) shown.push_back(info);
  }
  return shown;
}
BianShenData::Infos BianShenData::GetBianShenActiveInfos(uint32_t magicType) const {
  Infos active;
  for (const Info& info : m_bianShenBagInfos) {
    // 0 stands for all elements.
    if (info->IsActive && (magicType == 0 || info->MagicType == magicType)) active.push_back(info);
  }
  // The list itself is in the order of the tables, followed by those that came later, so it has to
  // be sorted here.
  std::stable_sort(active.begin(), active.end(),
                   [](const Info& a, const Info& b) { return a->BianShenType < b->BianShenType; });
  return active;
}
const List<uint32_t>& BianShenData::GetFightPlanData(uint32_t planID) const {
  // Static, since a reference is returned also for an unknown plan.
  static const List<uint32_t> kNobody;
  const List<uint32_t>* plan = m_fightPlanDataDic.Find(planID);
  return plan ? *plan : kNobody;
}

uint32_t BianShenData::GetCollectStarLevel(uint32_t collectType) const {
  uint32_t stars = 0;
  for (const Info& info : GetBianShenShowInfos()) {
    // Those not yet active have a star of 1 from the constructor, which must not count here.
    auto row = info->IsActive ? info->GetBianShenUpStarLvConfig() : nullptr;
    if (row && row->CollectType == collectType) stars += row->StarNum;
  }
  return stars;
}
bool BianShenData::CheckCollectAwardReceived(uint32_t collectType, int32_t sortID) const {
  return std::find(m_collected.begin(), m_collected.end(), std::pair(collectType, sortID)) != m_collected.end();
}

// --- Refining

static bool CanRefine(const BianShenInfo& info) {
  return FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_BIANSHEN_SMELT) && info.IsActive &&
         info.GetBianShenSmeltConfig();
}

// With all attributes at their most, only the next refine level counts.
bool BianShenData::CheckBianShenCanSmelt(const BianShenInfo& info, bool isFive) {
  if (!CanRefine(info)) return false;
  auto row = info.GetBianShenSmeltConfig();
  auto isFull = [&](const ResDef::BianShemSmeltAttrEntry& attr) {
    float base = std::floor(attr.Value);
    std::optional<float> refined = info.GetSmeltValue(attr.DataType);
    // With a Value of 10.5 and a MaxValue of 20 the base is 10: a refined 20 gives 30 of 30 and is
    // full, 19 isn't. An attribute without a refined value counts as 0 in all, so an unused entry
    // whose Value and MaxValue are 0 is full and doesn't hold back the rest.
    return (refined ? *refined + base : 0) >= base + static_cast<float>(attr.MaxValue);
  };
  if (std::all_of(row->SmeltAttr.begin(), row->SmeltAttr.end(), isFull)) {
    return CheckBianShenCanSmeltTuPo(info);
  }
  // One sufficient material is enough. For five times at once its count is multiplied: 3 becomes
  // 15.
  return std::any_of(
      row->SmeltItemList.begin(), row->SmeltItemList.end(), [&](const ResDef::BianShenSmeltItemEntry& material) {
        return material.ItemID != 0 && ActorHelper::HasItems(material.ItemID, material.ItemCnt * (isFive ? 5 : 1));
      });
}
bool BianShenData::CheckBianShenCanSmeltTuPo(const BianShenInfo& info) {
  // Without a row for the next refine level there is nothing to rise to, whatever he owns.
  if (!CanRefine(info) || !info.GetNextBianShenSmeltConfig()) return false;
  auto row = info.GetBianShenSmeltConfig();
  // The demands stand in the row of the present refine level, not in the next one. They are signed
  // there, hence the casts.
  return static_cast<int32_t>(info.Level) >= row->NeedBianShenLevel &&
         static_cast<int32_t>(info.StarLv) >= row->NeedBianShenStarLv &&
         ActorHelper::HasItems(row->NeedItemID, row->NeedItemCnt);
}
