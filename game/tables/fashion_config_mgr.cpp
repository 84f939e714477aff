/*
 * Looks up skins, their stars, skill slots, hybrids and the looks they give to plants. A few
 * tables are indexed more than once, so that the same rows can be found by id, by type or by
 * parent. Looks of plants go through LookOf, which turns a skin and a merge level into one entry
 * of a row; the getters then pick a field or give 0 or an empty string. The highest merge level
 * comes from the plant tables.
 */
#include "game/tables/fashion_config_mgr.h"

#include "base/number.h"
#include "config/rows/fashion.h"
#include "config/rows/plant_display.h"
#include "config/tables/res_dictionary.h"
#include "game/tables/plant_config_mgr.h"

using namespace ResDef;

// The order of the members matters: OfType, StarsOfFashion and the two indexes by parent are built
// from dictionaries above them, and members are initialised in the order in which they are
// declared.
struct FashionConfigMgr::Tables {
  ResDictionary<uint32_t, FashionConfig> Fashions{&FashionConfig::FashionID};
  ResDictionaryList<int32_t, FashionConfig> OfType{Fashions, &FashionConfig::FashionType};
  ResDictionary<uint64_t, FashionUpStarConfig> Stars{
      [](auto& row) { return KeyOf(row.FashionID, row.FashionStar); }};
  ResDictionaryList<uint32_t, FashionUpStarConfig> StarsOfFashion{Stars, &FashionUpStarConfig::FashionID};
  // A list for each key, because one slot of one type has several places, each with its own row.
  ResDictionaryList<uint64_t, FashionSlotConfig> Slots{[](auto& row) { return KeyOf(row.SlotID, row.Type); }};
  ResDictionary<int32_t, BridPlantFashionConfig> Hybrids{&BridPlantFashionConfig::FashionID};
  ResDictionary<int32_t, BridPlantFashionConfig> HybridsOfMain{Hybrids,
                                                               &BridPlantFashionConfig::MainPlantFashionID};
  ResDictionary<int32_t, BridPlantFashionConfig> HybridsOfOther{Hybrids,
                                                                &BridPlantFashionConfig::VicePlantFashionID};
  ResDictionary<int32_t, PlantFashionModelMatchConfig> PlantLooks{&PlantFashionModelMatchConfig::FashionID};

  template <class A, class B>
  static uint64_t KeyOf(A a, B b) {
    // Brings both halves to 32 unsigned bits, so that signed and unsigned callers get the same key
    // for the same numbers.
    return ResBinUtil::Make64Key(static_cast<uint32_t>(a), static_cast<uint32_t>(b));
  }
  Ptr<const PlantFashionModelMatchConfig> LookOf(int32_t fashionID) {
    // 0 means no skin and is answered before the lookup, which would log it as missing.
    return fashionID == 0 ? nullptr : PlantLooks.TryGetValue(fashionID);
  }
  Ptr<const PlantViewInfo> LookOf(int32_t fashionID, int32_t mergeLv) {
    Ptr<const PlantFashionModelMatchConfig> row = LookOf(fashionID);
    // Merge levels count from 1, entries from 0. With three entries, level 1 reads index 0 and
    // level 3 reads index 2, while 0 and 4 give null.
    if (!row || mergeLv < 1 || mergeLv > row->ViewInfo.Count()) return nullptr;
    // Points into the row itself, so nothing is copied and the pointer is good only as long as the
    // table is.
    return &row->ViewInfo[static_cast<size_t>(mergeLv) - 1];
  }
};

FashionConfigMgr::FashionConfigMgr() : m_tables(std::make_unique<Tables>()) {}
FashionConfigMgr::~FashionConfigMgr() = default;

Ptr<const FashionConfig> FashionConfigMgr::GetFashionConfig(uint32_t fashionID) {
  return fashionID == 0 ? nullptr : m_tables->Fashions.TryGetValue(fashionID);
}
const RowList<FashionConfig>& FashionConfigMgr::GetDicFashionCfgRawList() { return m_tables->Fashions.RawList(); }
const RowList<FashionConfig>& FashionConfigMgr::GetFashionConfigsByType(ResDef::FashionType type) {
  return m_tables->OfType.Rows(ToInt(type));
}

Ptr<const FashionUpStarConfig> FashionConfigMgr::GetFashionUpStarConfig(uint32_t fashionId, uint32_t fashionStar) {
  // Silent, so a caller may ask for the next star and take null as the end.
  return m_tables->Stars.TryGetValue(Tables::KeyOf(fashionId, fashionStar), true);
}
const RowList<FashionUpStarConfig>& FashionConfigMgr::GetFashionUpStarConfigList(uint32_t fashionId) {
  return m_tables->StarsOfFashion.Rows(fashionId);
}

RowList<FashionSlotConfig> FashionConfigMgr::GetSlotCfgListByFashionType(ResDef::FashionType fashionType) {
  RowList<FashionSlotConfig> slots;
  // The type is only the second half of the key of Slots, so it cannot be looked up alone and all
  // rows are checked.
  for (Ptr<const FashionSlotConfig> row : m_tables->Slots.RawList()) {
    if (row->Type == ToInt(fashionType)) slots.push_back(row);
  }
  return slots;
}
List<int32_t> FashionConfigMgr::GetSlotIDListByFashionType(ResDef::FashionType fashionType) {
  List<int32_t> ids;
  for (Ptr<const FashionSlotConfig> row : GetSlotCfgListByFashionType(fashionType)) {
    // A slot comes up once for each of its places. Rows with slots 2, 2, 1 give 2, 1: each id
    // once, in the order of the table.
    if (!ids.Contains(row->SlotID)) ids.push_back(row->SlotID);
  }
  return ids;
}
const RowList<FashionSlotConfig>& FashionConfigMgr::GetSubSlotCfgListBySlotID(int32_t slot,
                                                                              ResDef::FashionType type) {
  // Slot first, then type, as in the key of Slots; swapped, they would find other rows or none.
  return m_tables->Slots.Rows(Tables::KeyOf(slot, ToInt(type)));
}

Ptr<const BridPlantFashionConfig> FashionConfigMgr::GetBridPlantFashionConfigByFashionID(int32_t fashionID) {
  return m_tables->Hybrids.TryGetValue(fashionID, true);
}
Ptr<const BridPlantFashionConfig> FashionConfigMgr::GetBridPlantFashionConfigByMainID(int32_t fashionID) {
  return m_tables->HybridsOfMain.TryGetValue(fashionID, true);
}
Ptr<const BridPlantFashionConfig> FashionConfigMgr::GetBridPlantFashionConfigByOtherID(int32_t fashionID) {
  return m_tables->HybridsOfOther.TryGetValue(fashionID, true);
}

int32_t FashionConfigMgr::GetPlantFashionModelID(int32_t fashionID, int32_t mergeLv) {
  Ptr<const PlantViewInfo> look = m_tables->LookOf(fashionID, mergeLv);
  return look ? look->ModelId : 0;
}
int32_t FashionConfigMgr::GetPlantMaxMergeLvFashionModelID(int32_t fashionID) {
  Ptr<const FashionConfig> fashion = GetFashionConfig(static_cast<uint32_t>(fashionID));
  // An unknown skin has no plant to ask about. GetFashionConfig has already logged it, unless the
  // id was 0.
  if (!fashion) return 0;
  int32_t plant = static_cast<int32_t>(fashion->FashionPlantID);
  // Gives 0 as well when the skin has no entry for the plant's highest level.
  return GetPlantFashionModelID(fashionID, PlantTables().GetItemMaxMergeLv(plant));
}
std::string FashionConfigMgr::GetPlantFashionMergeIcon(int32_t fashionID, int32_t mergeLv) {
  Ptr<const PlantViewInfo> look = m_tables->LookOf(fashionID, mergeLv);
  return look ? look->MergeIcon : "";
}
std::string FashionConfigMgr::GetPlantFashionBookIcon(int32_t fashionID, int32_t mergeLv) {
  Ptr<const PlantViewInfo> look = m_tables->LookOf(fashionID, mergeLv);
  return look ? look->BookIcon : "";
}
std::string FashionConfigMgr::GetPlantFashionCardModelPath(int32_t fashionID) {
  // The card belongs to the skin as a whole, so this takes the row and needs no merge level.
  Ptr<const PlantFashionModelMatchConfig> row = m_tables->LookOf(fashionID);
  return row ? row->CardModelPath : "";
}
