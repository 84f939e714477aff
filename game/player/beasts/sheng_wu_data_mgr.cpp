/*
 * Keeps the beasts that the server has told and answers what can be done with them. Each Update
 * copies the numbers of a beast and then fetches the table rows for that state, so later questions
 * read cached rows together with the money and items of the moment. Beasts he lacks are built from
 * their table rows into a separate dictionary, so that counts, totals and red points see owned
 * ones only. The stars of owned beasts also feed the attributes of plants, through a callback
 * registered once.
 */
#include "game/player/beasts/sheng_wu_data_mgr.h"

#include "config/rows/divine_beast.h"
#include "config/rows/function.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/plants/plant_attr_sources.h"
#include "game/player/plants/plant_data.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/sheng_wu_config_mgr.h"
#include "proto/attribute.h"
#include "proto/chain_gift.h"
#include "proto/role_data.h"
#include "proto/sheng_wu.h"

namespace {
// Whether the player has the currency and the items that a level or star costs.
template <class Row>
bool CanPayForBeast(const Row& row) {
  // A row without items passes the second test, so it costs only its currency.
  return ActorHelper::HasMoney(row.CostCurrencyType, row.CostCurrencyCnt) &&
         std::all_of(row.CostItemArr.begin(), row.CostItemArr.end(), [](const ResDef::CostItem& item) {
           return ActorHelper::HasItems(item.ItemID, item.ItemCnt);
         });
}
}  // namespace

// --- One of them

ShengWuData::ShengWuData() = default;
// Defined here because the header only declares the type that m_refined refers to.
ShengWuData::~ShengWuData() = default;

// The order matters: UpdateRows looks up by the id, level, stars and refine level set before it,
// and IsFullyRefined needs both its rows and m_refined.
void ShengWuData::Update(const net::CSShengWuEntry& entry) {
  ShengWuID = entry.ShengWuID;
  Level = entry.Level;
  StarLv = entry.StarLv;
  RefineLv = entry.SmeltLevel;
  ChipNum = entry.ChipNum;
  // Owning follows from the level, while the entry's own IsActive says whether he has greeted the
  // beast. Level 1 with IsActive 0 therefore makes CanActive true.
  IsActive = Level > 0;
  IsSvrActive = entry.IsActive != 0;
  Fight = entry.FightVal;
  m_refined = entry.SmeltAttrData;
  UpdateRows();
  auto row = ConfigData.CurRefineConfig, next = ConfigData.NextRefineConfig;
  // The stars needed stand in the row of the next refine level, but the price in that of the
  // present one. The result is stored, so items gained later count only after another Update.
  m_canRefineTuPo = CurPlayer() && row && next && StarLv >= next->NeedShengWuStarLv && IsFullyRefined() &&
                    ActorHelper::HasItems(row->NeedItemID, row->NeedItemCnt) &&
                    ActorHelper::HasMoney(row->NeedCurrencyType, row->NeedCurrencyCnt);
}
// IsActive stays false and the refine level 0, so the beast can be shown with its first rows but
// is neither greeted nor claimed.
void ShengWuData::Update(const ResDef::ShengWuBaseConfig& row) {
  ShengWuID = static_cast<int32_t>(row.ItemID);
  Level = row.InitLevel;
  StarLv = row.InitStar;
  UpdateRows();
}

void ShengWuData::UpdateRows() {
  ViewStarCnt = ActorHelper::GetPlantStarViewCount(static_cast<uint32_t>(StarLv));
  // Emptied first, because the early return below would otherwise leave rows of a former state.
  ConfigData = {};
  ConfigData.BaseConfig = ShengWuTables().GetBaseConfig(static_cast<uint32_t>(ShengWuID));
  ConfigData.CurStarConfig = ShengWuTables().GetShengWuStarConfig(ShengWuID, StarLv);
  ConfigData.NextStarConfig = ShengWuTables().GetShengWuStarConfig(ShengWuID, StarLv + 1);
  ConfigData.TuJianConfig = ShengWuTables().GetShengWuTuJianConfig(ShengWuID);
  ConfigData.ShowStarConfig = PlantTables().GetStarQualityCfg(static_cast<uint32_t>(StarLv));
  // Without the base row neither quality nor refine scheme is known. The rows below stay empty,
  // and CanUpLevel and CanRefineUpLv then answer false.
  if (!ConfigData.BaseConfig) return;
  const ResDef::ShengWuBaseConfig& base = *ConfigData.BaseConfig;
  // Limits and level costs go by quality, so beasts of one quality share them; stars go by the
  // beast's own id.
  ConfigData.LimitConfig = ShengWuTables().GetLimitConfig(base.Quality, static_cast<uint8_t>(StarLv));
  ConfigData.CurLevelConfig = ShengWuTables().GetShengWuLevelConfig(base.Quality, Level);
  ConfigData.NextLevelConfig = ShengWuTables().GetShengWuLevelConfig(base.Quality, Level + 1);
  ConfigData.CurRefineConfig = ShengWuTables().GetShengWuRefineConfig(base.RefineSchemeID, RefineLv);
  ConfigData.NextRefineConfig = ShengWuTables().GetShengWuRefineConfig(base.RefineSchemeID, RefineLv + 1);
}

// The limit rises with the stars: if one star allows level 2, a beast at level 2 is at its maximum
// until it gains a star. Without a limit row it is not at the maximum.
bool ShengWuData::IsMaxLevel() const {
  return ConfigData.LimitConfig && Level >= ConfigData.LimitConfig->LevelLimit;
}
// The last star is known by the lack of a row for the next one. A beast without stars is not at
// the maximum even if that row is missing.
bool ShengWuData::IsMaxStar() const { return StarLv >= 1 && !ConfigData.NextStarConfig; }
int32_t ShengWuData::GetLimitLevel() const {
  return ConfigData.LimitConfig ? ConfigData.LimitConfig->LevelLimit : 0;
}
// The highest level of the scheme, not of the present row; 0 when the present row is missing.
int32_t ShengWuData::GetLimitRefineLevel() const {
  if (!ConfigData.CurRefineConfig) return 0;
  auto last = ShengWuTables().GetShengWuMaxRefineLvConfig(ConfigData.CurRefineConfig->RefineSchemeID);
  return last ? last->RefineLevel : 0;
}

float ShengWuData::GetAttrValue(int32_t attr, float baseValue) const {
  constexpr size_t kRefined = 4;  // a row of the table has so many refined attributes
  if (!m_refined || m_refined->AttrItemNum < 1) return 0;
  for (size_t i = 0; i < kRefined; ++i) {
    const net::CSActorAttrKvFloatItem& item = *m_refined->AttrItem[i];
    // The base is added only to an attribute that was found: 10 refined on a base of 5 gives 15,
    // while a missing one gives 0 and not 5.
    if (item.AttrID == attr) return item.Value + baseValue;
  }
  return 0;
}
bool ShengWuData::IsFullyRefined() const {
  if (!ConfigData.CurRefineConfig) return false;
  const auto& attributes = ConfigData.CurRefineConfig->RefineAttr;
  return std::all_of(attributes.begin(), attributes.end(), [&](const ResDef::ShengWuRefineAttrEntry& attr) {
    // GetAttrValue includes the base, so the base is added to the maximum too. With a base of 5
    // and a maximum of 10, 9 refined gives 14 of 15 and 10 gives 15, which is full. DataType 0 is
    // an unused entry and must not hold back the others.
    return attr.DataType == 0 || GetAttrValue(attr.DataType, attr.Value) >= attr.MaxValue + attr.Value;
  });
}

bool ShengWuData::CanUpStar() const {
  auto row = ConfigData.CurStarConfig;
  // The price of the next star stands in the row of the present one; if that costs 10 chips, 9 are
  // too few.
  return !IsMaxStar() && row && ChipNum >= row->CostChipNum && CanPayForBeast(*row);
}
bool ShengWuData::CanUpLevel() const {
  // CurLevelConfig holds what it costs to leave the present level.
  return !IsMaxLevel() && ConfigData.CurLevelConfig && CanPayForBeast(*ConfigData.CurLevelConfig);
}
bool ShengWuData::CanRefineUpLv() const {
  if (!ConfigData.CurRefineConfig || IsFullyRefined()) return false;
  const auto& materials = ConfigData.CurRefineConfig->RefineItemList;
  // One piece of any single material is enough, since each can be used by itself. Entries with
  // ItemID 0 are empty.
  return std::any_of(materials.begin(), materials.end(), [](const ResDef::ShengWuRefineItemEntry& item) {
    return item.ItemID != 0 && ActorHelper::HasItems(item.ItemID, 1);
  });
}
bool ShengWuData::HasRedPoint() const {
  return CanUpStar() || CanUpLevel() || CanActive() || CanRefineTuPo() || CanRefineUpLv();
}
bool ShengWuData::HasTuJianRedPoint() const {
  constexpr uint8_t kNever = 2;
  // This depends on neither money nor items, only on owning the beast and on the reward not being
  // claimed. HasRedPoint leaves it out, so the manager asks for it separately.
  return ConfigData.BaseConfig && ConfigData.BaseConfig->TuJianShow != kNever && IsActive &&
         !Features().HasClaimedBeast(ShengWuID);
}

// --- All of them

void ShengWuDataMgr::OnRoleLogout() {
  // The manager outlives the player, so whatever stays here would show up for the next one.
  m_shengWuDataDict.Clear();
  m_unowned.Clear();
  m_resonanceLv = 0;
  DrawCardProgressCfg = nullptr;
  DrawCardProgressData = nullptr;
}

void ShengWuDataMgr::UpdateShengWuData(const Ref<net::CSNotifyShengWuData>& data) {
  for (const auto& entry : Entries(data->ShengWuList, data->ShengWuCnt)) {
    // A new id gets an empty slot that is filled at once. A known beast is updated in place, so
    // those who hold it see the new numbers, and beasts that the notice doesn't list stay as they
    // are.
    Beast& beast = m_shengWuDataDict[entry->ShengWuID];
    if (!beast) beast = MakeRef<ShengWuData>();
    beast->Update(*entry);
  }
  // Taken from every notice, whichever beasts it lists.
  m_resonanceLv = data->SmeltActiveTotalLv;
}
// Another player's beasts: the server tells only what others may see.
void ShengWuDataMgr::UpdateShengWuData(const Ref<net::CSShowShengwuData>& data) {
  for (const auto& entry : Entries(data->ShengwuList, data->ShengwuNum)) {
    Beast& beast = m_shengWuDataDict[entry->ShengWuID];
    if (!beast) beast = MakeRef<ShengWuData>();
    beast->Update(*entry);
    // This has to come after Update, which copies these fields from the entry. With IsSvrActive
    // false the beast adds nothing to GetTotalFight.
    beast->ChipNum = 0;
    beast->Fight = 0;
    beast->IsSvrActive = false;
  }
}

ShengWuDataMgr::Beasts ShengWuDataMgr::GetAllShengWuData() const {
  Beasts beasts;
  for (const auto& [id, beast] : m_shengWuDataDict) beasts.push_back(beast);
  return beasts;
}
ShengWuDataMgr::Beasts ShengWuDataMgr::GetAllShengWuDataByQuilityRange(int32_t quality) const {
  Beasts beasts = GetAllShengWuData();
  std::erase_if(beasts, [&](const Beast& beast) {
    // A beast without a base row has no known quality and stays in the list.
    return beast->ConfigData.BaseConfig && beast->ConfigData.BaseConfig->Quality < quality;
  });
  return beasts;
}
ShengWuDataMgr::Beast ShengWuDataMgr::GetShengWuDataContainNoActive(int32_t id) {
  // Owned ones come first because the handbook's list can lack a beast that he does own.
  if (Beast owned = GetShengWuData(id)) return owned;
  for (const Beast& beast : GetAllShengWuDataContainNoActive()) {
    if (beast->ShengWuID == id) return beast;
  }
  return nullptr;
}
ShengWuDataMgr::Beasts ShengWuDataMgr::GetAllShengWuDataContainNoActive() {
  Beasts beasts;
  for (const auto& row : ShengWuTables().GetAllBaseConfig()) {
    Beast beast = GetShengWuData(static_cast<int32_t>(row->ItemID));
    if (!beast) {
      // Made once and kept, so repeated calls return the same object. Once he owns the beast,
      // GetShengWuData finds it first and this one is no longer used.
      Beast& unowned = m_unowned[static_cast<int32_t>(row->ItemID)];
      if (!unowned) {
        unowned = MakeRef<ShengWuData>();
        unowned->Update(*row);
      }
      beast = unowned;
    }
    beasts.push_back(beast);
  }
  return beasts;
}

int32_t ShengWuDataMgr::GetCollectCount() const {
  int32_t count = 0;
  // An entry of level 0 is stored but not counted. Beasts that the handbook hides do count, so
  // this can exceed GetTotalCount.
  for (const auto& [id, beast] : m_shengWuDataDict) count += beast->IsActive;
  return count;
}
int32_t ShengWuDataMgr::GetTotalCount() const { return ShengWuTables().GetAllBaseConfig().Count(); }
int32_t ShengWuDataMgr::GetTotalLvVal() const {
  int32_t levels = 0;
  for (const auto& [id, beast] : m_shengWuDataDict) levels += beast->Level;
  return levels;
}
int32_t ShengWuDataMgr::GetRefineTotalLv() const {
  int32_t levels = 0;
  for (const auto& [id, beast] : m_shengWuDataDict) levels += beast->RefineLv;
  return levels;
}
uint64_t ShengWuDataMgr::GetTotalFight() const {
  uint64_t fight = 0;
  // Beasts that he has not greeted yet add nothing.
  for (const auto& [id, beast] : m_shengWuDataDict) fight += beast->IsSvrActive ? beast->Fight : 0;
  return fight;
}

// --- Red points. Without any beast there is none.

bool ShengWuDataMgr::CanResonan() const {
  auto now = ShengWuTables().GetShengWuResonanceConfig(m_resonanceLv);
  auto next = ShengWuTables().GetShengWuResonanceConfig(m_resonanceLv + 1);
  // The next row sets the refine levels needed, the present row the price. At the highest
  // resonance level there is no next row and the answer is false.
  return now && next && CurPlayer() && GetRefineTotalLv() >= next->RefineTotalLevel &&
         ActorHelper::HasMoney(now->NeedCurrencyType, now->NeedCurrencyCnt);
}
bool ShengWuDataMgr::HasShengWuMainRedPoint() const {
  // The test for none matters to CanResonan, which would otherwise compare a total of 0 with what
  // the next level asks.
  return !m_shengWuDataDict.Empty() &&
         (CanResonan() || Any([](const ShengWuData& beast) { return beast.HasRedPoint(); }));
}
bool ShengWuDataMgr::HasTuJianRedPoint() const {
  return Any([](const ShengWuData& beast) { return beast.HasTuJianRedPoint(); });
}
bool ShengWuDataMgr::HasRedPoint() const {
  using enum ResDef::FuncType;
  const auto isOpen = [](ResDef::FuncType page) { return FuncOpenMgr::Instance().CheckFuncOpen(page); };
  // The handbook has a function of its own, but it counts only while that of the beasts is open
  // too.
  return isOpen(FUNC_TYPE_SHENGWU) &&
         (HasShengWuMainRedPoint() || (isOpen(FUNC_TYPE_SHENGWU_TUJIAN) && HasTuJianRedPoint()));
}

void ShengWuDataMgr::AddPlantAttrSources() {
  PlantAttrSources::Add(PlantAttrSource::Beasts, [](const PlantData& plant, ActorAttrImpactMgr& impacts) {
    if (!plant.IsNormal()) return;
    // The beasts are looked up at each call, so one registration also serves those that are told
    // later.
    for (const auto& [id, beast] : Instance().m_shengWuDataDict) {
      auto star = beast->ConfigData.CurStarConfig;
      if (star) impacts.AddAttrImpact(star->ShengWuGlobalPlantAttr);
    }
  });
}
