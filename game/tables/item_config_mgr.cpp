/*
 * Answers questions about items from tables held together in one private struct. A question by key
 * goes to one dictionary and hands back its row or none; questions by other columns walk the row
 * list. The item of a BootyType and the sorted list of stars with a suit are worked out when first
 * needed and then kept in that struct. The methods for names, icons, gem texts and rolling build
 * on the plain look-ups and put a fixed value in place of a missing row.
 */
#include "game/tables/item_config_mgr.h"

#include "base/format.h"
#include "config/rows/equip.h"
#include "config/rows/fashion.h"
#include "config/rows/goods.h"
#include "config/tables/res_dictionary.h"
#include "game/tables/first_row.h"

using namespace ResDef;

namespace {
// Packs two numbers into one 64-bit key. The tables below and the look-ups further down both go
// through it and must pass the parts in the same order, say Quality before Prefix, or a look-up
// misses its row.
constexpr auto PairKey = ResBinUtil::Make64Key;

// Compares a way's whole parameter list with the asked numbers, where missing numbers count as 0.
// A list 5, 2, 0, 0 thus fits the question 5, 2 but not the question 5 alone. Asked numbers beyond
// the end of the list would go unseen, so the caller first drops ways whose list is shorter than
// the question.
bool LeadsTo(const GetGoodsWayConfig& way, std::span<const uint32_t> param) {
  size_t i = 0;
  for (uint32_t value : way.ParameterList) {
    if (value != (i < param.size() ? param[i] : 0)) return false;
    ++i;
  }
  return true;
}
}  // namespace

struct ItemConfigMgr::Tables {
  ResDictionary<uint32_t, GoodsConfig> Goods{&GoodsConfig::ItemID};
  ResDictionary<uint32_t, GetGoodsWayConfig> Ways{&GetGoodsWayConfig::WayId};
  ResDictionary<uint32_t, ItemComposeConfig> Composes{&ItemComposeConfig::SrcItemID};
  ResDictionary<uint32_t, CurrencyTypeConfig> Currencies{&CurrencyTypeConfig::CurrencyType};
  // Holds only types that were found; a type without a currency is searched for again each time.
  Dict<int32_t, uint32_t> ItemOfBootyType;  // as they were asked for
  ResDictionary2<uint32_t, uint8_t, FashionYuanfenConfig> Bonds{&FashionYuanfenConfig::YuanfenID,
                                                                &FashionYuanfenConfig::YuanfenLevel};

  ResDictionary<uint32_t, EquipConfig> Equips{&EquipConfig::ItemID};
  ResDictionary<int32_t, EquipTypeConfig> EquipTypes{&EquipTypeConfig::Type};
  ResDictionaryList<int32_t, ExtraAttrCfg> ExtraAttrs{&ExtraAttrCfg::PlanID};
  ResDictionary<uint64_t, EquipPrefixParamConfig> Prefixes{
      [](auto& row) { return PairKey(row.Quality, row.Prefix); }};
  ResDictionary<uint64_t, EquipUpLevelConfig> Levels{[](auto& row) { return PairKey(row.Type, row.Level); }};
  ResDictionary<uint64_t, EquipMaxUpLevelConfig> MaxLevels{
      [](auto& row) { return PairKey(row.PinJie, row.Quality); }};
  ResDictionary<std::string, EquipReforgeConfig> Reforges{
      [](auto& row) { return ResBinUtil::MakeStringKey(row.EquipPinJie, row.Quality, row.Prefix); }};
  ResDictionary<uint32_t, EquipBootyConfig> EquipBooties{&EquipBootyConfig::BootyID};
  ResDictionary<uint32_t, EquipSuitConfig> Suits{&EquipSuitConfig::SuitID};
  ResDictionary<uint64_t, EquipQualitySuitConfig> QualitySuits{
      [](auto& row) { return PairKey(row.PinJie, row.Quality); }};
  ResDictionary<uint64_t, EquipUpStarLvConfig> Stars{[](auto& row) { return PairKey(row.EquipType, row.StarLv); }};
  ResDictionary<uint32_t, EquipStarLvSuitConfig> StarSuits{&EquipStarLvSuitConfig::SuitStarLv};
  List<uint32_t> StarsWithSuit;

  ResDictionary<uint32_t, StoneConfig> Stones{&StoneConfig::ItemID};
  ResDictionary<int32_t, GemBaseConfig> Gems{&GemBaseConfig::ItemID};
  ResDictionary<int32_t, GemRollConfig> GemRolls{&GemRollConfig::Quality};
};

ItemConfigMgr::ItemConfigMgr() : m_tables(std::make_unique<Tables>()) {}
// Has to stand after Tables is defined, because deleting through unique_ptr needs the complete
// type.
ItemConfigMgr::~ItemConfigMgr() = default;

// --- goods

Ptr<const GoodsConfig> ItemConfigMgr::GetGoodsConfig(uint32_t itemID) {
  return m_tables->Goods.TryGetValue(itemID, true);
}
const RowList<GoodsConfig>& ItemConfigMgr::GetGoodsAllConfigs() { return m_tables->Goods.RawList(); }
Ptr<const ItemComposeConfig> ItemConfigMgr::GetItemComposCfg(uint32_t itemId) {
  return m_tables->Composes.TryGetValue(itemId, true);
}
Ptr<const GetGoodsWayConfig> ItemConfigMgr::GetGetGoodsWayConfig(uint32_t wayId) {
  return m_tables->Ways.TryGetValue(wayId, true);
}

// An exact match ends the search at once, whatever `forCheck` says. A way that shares only the
// first number is remembered as a substitute, which is handed out after the loop if `forCheck` is
// set.
Ptr<const GetGoodsWayConfig> ItemConfigMgr::GetGetGoodsWayConfigByParam(std::span<const uint32_t> param,
                                                                        bool forCheck) {
  // Past this point param[0] exists, and the size check in the loop then makes sure that
  // ParameterList[0] does too.
  if (param.empty()) return nullptr;
  Ptr<const GetGoodsWayConfig> other;
  bool agree = true;
  for (Ptr<const GetGoodsWayConfig> way : m_tables->Ways.RawList()) {
    if (param.size() > static_cast<size_t>(way->ParameterList.Count()) || way->ParameterList[0] != param[0])
      continue;
    if (LeadsTo(*way, param)) return way;
    // A substitute with FuncID 0 gives way to the next candidate; from the first other FuncID on,
    // later candidates are compared with it. Without an exact match, FuncIDs 0, 7, 7 yield the
    // first row with 7, while 7, 9 yield nothing.
    if (!other || other->FuncID == 0) {
      other = way;
    } else {
      agree &= way->FuncID == other->FuncID;
    }
  }
  return forCheck && agree ? other : nullptr;
}

// The list is emptied first, so it keeps no ids from an earlier call, even when the goods are
// unknown. Zeros in GetWayID are left out, and goods with nothing but zeros count as having no
// way.
bool ItemConfigMgr::TryGetJumpID(uint32_t goodsID, List<uint32_t>& jumpIDs) {
  jumpIDs.clear();
  Ptr<const GoodsConfig> goods = GetGoodsConfig(goodsID);
  if (!goods) return false;
  for (uint32_t way : goods->GetWayID) {
    if (way != 0) jumpIDs.push_back(way);
  }
  return !jumpIDs.empty();
}

// --- currencies

Ptr<const CurrencyTypeConfig> ItemConfigMgr::GetCurrencyTypeCfg(uint32_t type) {
  return m_tables->Currencies.TryGetValue(type);
}
const RowList<CurrencyTypeConfig>& ItemConfigMgr::DicCurrencyTypeCfgs() { return m_tables->Currencies.RawList(); }
Ptr<const CurrencyTypeConfig> ItemConfigMgr::GetCurrencyTypeCfgByItemId(uint32_t itemId) {
  return FirstRow(DicCurrencyTypeCfgs(), [&](auto& row) { return row.ItemId == itemId; });
}
Ptr<const CurrencyTypeConfig> ItemConfigMgr::GetCurrencyTypeCfgByBootyItemType(int32_t bootyItemType) {
  return FirstRow(DicCurrencyTypeCfgs(),
                  [&](auto& row) { return static_cast<int32_t>(row.BootyType) == bootyItemType; });
}
// Looks in the kept answers first and walks the currencies only for a type not yet found. The
// assignment both keeps the item id and returns it.
uint32_t ItemConfigMgr::GetItemIdByBootyItemType(int32_t type) {
  if (const uint32_t* known = m_tables->ItemOfBootyType.Find(type)) return *known;
  Ptr<const CurrencyTypeConfig> row = GetCurrencyTypeCfgByBootyItemType(type);
  return row ? m_tables->ItemOfBootyType[type] = row->ItemId : 0;
}

// --- bonds

Ptr<const FashionYuanfenConfig> ItemConfigMgr::GetFashionYuanfenConfig(uint32_t id, uint32_t lv) {
  // The level is a single byte in the key. Without the check, 257 would be cut down to 1 and find
  // the row of another level.
  return lv > 0xFF ? nullptr : m_tables->Bonds.TryGetValue(id, static_cast<uint8_t>(lv), true);
}
// The outer key of Data() is the bond, so a bond with several levels gives its id once.
List<uint32_t> ItemConfigMgr::GetAllYuanFenIDs() {
  List<uint32_t> ids;
  for (const auto& [id, levels] : m_tables->Bonds.Data()) ids.push_back(id);
  return ids;
}

// --- equipment

Ptr<const EquipConfig> ItemConfigMgr::GetEquipCfg(uint32_t equipID) {
  return m_tables->Equips.TryGetValue(equipID, true);
}
const RowList<EquipConfig>& ItemConfigMgr::GetDicEquiCfg() { return m_tables->Equips.RawList(); }

Ptr<const EquipTypeConfig> ItemConfigMgr::GetEquipTypeConfig(int32_t type) {
  return m_tables->EquipTypes.TryGetValue(type);
}
std::string ItemConfigMgr::GetRoleEquipPosTypeName(int32_t pos) {
  Ptr<const EquipTypeConfig> row = GetEquipTypeConfig(pos);
  return row ? row->TypeName : "";
}
std::string ItemConfigMgr::GetEquipTypeSlotIcon(int32_t type) {
  Ptr<const EquipTypeConfig> row = GetEquipTypeConfig(type);
  return row ? row->SlotIcon : "ty_icon_all_s";
}
std::string ItemConfigMgr::GetEquipTypeTypeIcon(int32_t type) {
  Ptr<const EquipTypeConfig> row = GetEquipTypeConfig(type);
  return row ? row->TypeIcon : "ty_icon_all_s";
}

const RowList<ExtraAttrCfg>& ItemConfigMgr::GetExtraAttrCfgList(int32_t planId) {
  return m_tables->ExtraAttrs.Rows(planId);
}
Ptr<const EquipPrefixParamConfig> ItemConfigMgr::GetEquipPrefixParamCfg(uint32_t quality, uint32_t prefix) {
  return m_tables->Prefixes.TryGetValue(PairKey(quality, prefix), true);
}
Ptr<const EquipUpLevelConfig> ItemConfigMgr::GetEquipUpLevelCfg(uint32_t type, uint32_t level) {
  return m_tables->Levels.TryGetValue(PairKey(type, level), true);
}
Ptr<const EquipMaxUpLevelConfig> ItemConfigMgr::GetEquipMaxUpLevelConfig(uint32_t pinJie, uint32_t quality) {
  return m_tables->MaxLevels.TryGetValue(PairKey(pinJie, quality), true);
}
Ptr<const EquipReforgeConfig> ItemConfigMgr::GetEquipReforgeCfg(uint32_t equipPinJie, uint32_t quality,
                                                                uint32_t prefix) {
  return m_tables->Reforges.TryGetValue(ResBinUtil::MakeStringKey(equipPinJie, quality, prefix), true);
}
Ptr<const EquipBootyConfig> ItemConfigMgr::GetEquipBootyCfg(uint32_t bootyId) {
  return m_tables->EquipBooties.TryGetValue(bootyId, true);
}
Ptr<const EquipSuitConfig> ItemConfigMgr::GetEquipSuitCfg(uint32_t suitId) {
  return m_tables->Suits.TryGetValue(suitId, true);
}
Ptr<const EquipQualitySuitConfig> ItemConfigMgr::GetEquipQualitySuitCfg(uint32_t pinJie, uint32_t quality) {
  return m_tables->QualitySuits.TryGetValue(PairKey(pinJie, quality), true);
}
Ptr<const EquipUpStarLvConfig> ItemConfigMgr::GetEquipUpStarLvConfig(int32_t pos, uint32_t starLv) {
  return m_tables->Stars.TryGetValue(PairKey(static_cast<uint32_t>(pos), starLv), true);
}
const RowList<EquipUpStarLvConfig>& ItemConfigMgr::GetDictEquipStarLvConfig() { return m_tables->Stars.RawList(); }

// --- suits of stars

namespace {
constexpr uint32_t kStarsOfSuit = 4;
}

// Between two suits the last one is still due, so its row must be there.
Ptr<const EquipStarLvSuitConfig> ItemConfigMgr::GetEquipStarLvSuitConfig(uint32_t starLv) {
  // Rounds down to a multiple of four: star 6 has rest 2 and asks for the row of star 4. Only for
  // such a star in between is a missing row reported; at star 8 itself the second argument is true
  // and the look-up stays silent.
  uint32_t rest = starLv % kStarsOfSuit;
  return m_tables->StarSuits.TryGetValue(starLv - rest, rest == 0);
}
Ptr<const EquipStarLvSuitConfig> ItemConfigMgr::GetEquipMinStarLvSuitConfig(uint32_t starLv) {
  return m_tables->StarSuits.TryGetValue(starLv - starLv % kStarsOfSuit, true);
}
const List<uint32_t>& ItemConfigMgr::GetEquipStarLvList() {
  // Filled by the first call. It is sorted since GetEquipStarSuitIcon takes a suit by its place in
  // the list, and the table need not be in rising order.
  List<uint32_t>& stars = m_tables->StarsWithSuit;
  if (!stars.empty()) return stars;
  for (Ptr<const EquipStarLvSuitConfig> row : m_tables->StarSuits.RawList()) stars.push_back(row->SuitStarLv);
  std::sort(stars.begin(), stars.end());
  return stars;
}
// The first four stars show the icon of the first suit, the next four that of the second.
std::string ItemConfigMgr::GetEquipStarSuitIcon(uint32_t starLv) {
  const List<uint32_t>& stars = GetEquipStarLvList();
  // With suits at 4, 8 and 12, stars 1 to 4 give place 0 and star 5 gives place 1, the suit of
  // star 8. Star 0 would wrap round to a huge place, hence the test of `starLv > 0`. From star 13
  // on the place is past the end and the fixed icon is used.
  uint32_t place = (starLv - 1) / kStarsOfSuit;
  // The star found in the list goes through the rounding look-up, so it reaches its own row only
  // if it is a multiple of four.
  Ptr<const EquipStarLvSuitConfig> suit =
      starLv > 0 && place < stars.size() ? GetEquipStarLvSuitConfig(stars[place]) : nullptr;
  return suit ? suit->Icon : "common_star_wuse";
}

// --- stones

Ptr<const StoneConfig> ItemConfigMgr::GetStoneConfig(uint32_t stoneId) {
  return m_tables->Stones.TryGetValue(stoneId, true);
}
const RowList<StoneConfig>& ItemConfigMgr::GetStoneConfigDict() { return m_tables->Stones.RawList(); }
std::string ItemConfigMgr::GetStoneNormalName(int32_t stoneType) {
  Ptr<const StoneConfig> row = FirstRow(GetStoneConfigDict(), [&](auto& each) { return each.Type == stoneType; });
  return row ? row->StoneTypeName : "";
}

// --- gems

Ptr<const GemBaseConfig> ItemConfigMgr::GetGemBaseConfig(int32_t itemId) {
  return m_tables->Gems.TryGetValue(itemId, true);
}
const RowList<GemBaseConfig>& ItemConfigMgr::GetDicGemCfg() { return m_tables->Gems.RawList(); }
int32_t ItemConfigMgr::GetGemBaseConfigSkillType(int32_t itemId) {
  Ptr<const GemBaseConfig> gem = GetGemBaseConfig(itemId);
  return gem ? gem->GemType : 0;
}
int32_t ItemConfigMgr::GetGemBaseConfigQuality(int32_t itemId) {
  Ptr<const GemBaseConfig> gem = GetGemBaseConfig(itemId);
  return gem ? gem->Quality : 0;
}
// ParamNum says how many of the three values go into the text. With 0 the text is returned as it
// stands, without a pass through Format; above 3 it is treated like 3, and below 0 the result is
// empty.
std::string ItemConfigMgr::GetGemBaseConfigDesc(uint32_t itemId) {
  Ptr<const GemBaseConfig> gem = GetGemBaseConfig(static_cast<int32_t>(itemId));
  if (!gem || gem->ParamNum < 0) return {};
  switch (gem->ParamNum) {
    case 0: return gem->Desc;
    case 1: return Format(gem->Desc, gem->DescParam1);
    case 2: return Format(gem->Desc, gem->DescParam1, gem->DescParam2);
    default: return Format(gem->Desc, gem->DescParam1, gem->DescParam2, gem->DescParam3);
  }
}
Ptr<const GemRollConfig> ItemConfigMgr::GetGemRollConfig(int32_t quality) {
  return m_tables->GemRolls.TryGetValue(quality, true);
}
// Goes from item to gem to quality to row. An item that is no gem counts as quality 0, so it gets
// the row for 0 if the table has one.
Ptr<const GemRollConfig> ItemConfigMgr::GetGemRollConfigByItemId(uint32_t itemId) {
  return GetGemRollConfig(GetGemBaseConfigQuality(static_cast<int32_t>(itemId)));
}
bool ItemConfigMgr::CheckCanRoll(uint32_t itemId) {
  Ptr<const GemRollConfig> roll = GetGemRollConfigByItemId(itemId);
  return roll && roll->CanRoll == 1;
}
