/*
 * Makes pieces of gear, passes progress from one to another and reckons their worth. A piece is an
 * item whose EquipDetail holds its own state, while the tables give the values that go with its
 * ID, quality, prefix, level and stars. MakeGear() fills a new EquipDetail and has AddExtras()
 * draw its extra attributes; AddWorth() sums everything into a map, which StrengthOf() turns into
 * one number. Functions that read a piece expect its EquipDetail to be there, which PieceOf()
 * checks.
 */
#include "tools/stand_in_server/gear.h"

#include <algorithm>

#include "config/rows/equip.h"
#include "config/rows/reward.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/odds.h"

namespace stand_in {
namespace {
constexpr uint32_t kPlaces = 6;
// Levels 0 to 9 give grade 1, 10 to 19 grade 2, and all from 20 on grade 3.
uint32_t GradeFor(uint32_t level) {
  constexpr uint32_t kHighest = 3;
  return std::min(1 + level / 10, kHighest);
}

Ptr<const ResDef::EquipPrefixParamConfig> MakeOf(const net::CSEquipDetail& gear) {
  return ItemTables().GetEquipPrefixParamCfg(static_cast<uint32_t>(gear.Quality),
                                             static_cast<uint32_t>(gear.Prefix));
}
}  // namespace

Ref<net::CSItemData> PieceOf(GameServer& server, uint32_t gid) {
  Bag::Item item = Bag::Of(server).Find(gid);
  Require(item && item->Detail->EquipDetail, "there is no such piece");
  return item;
}

const ResDef::EquipConfig& GearRow(const net::CSItemData& item) {
  return *Known(ItemTables().GetEquipCfg(item.ItemID), "no such gear");
}

// Holes count from 1. Hole 0 wraps around to a huge number and fails the test against the count,
// which has to come before the list is indexed.
bool CanHold(const net::CSItemData& item, uint32_t hole, int32_t stoneType) {
  const auto& holes = GearRow(item).OpenHoleList;
  return hole - 1 < static_cast<uint32_t>(holes.Count()) && holes[hole - 1].StoneType == stoneType &&
         static_cast<uint32_t>(holes[hole - 1].OpenLevel) <= item.Detail->EquipDetail->StarLv;
}

// Leaves item with the better level, stars and stones, each judged by itself, and before with the
// lesser ones. Neither piece counts the returned stones any more, so the caller has to see to
// them.
std::vector<uint32_t> PassOn(net::CSItemData& before, net::CSItemData& item) {
  net::CSEquipDetail &old = *before.Detail->EquipDetail, &gear = *item.Detail->EquipDetail;
  if (gear.Level < old.Level) std::swap(gear.Level, old.Level);
  // The wish value only breaks a tie: 3 stars with 10 beat 2 stars with 90.
  if (std::pair(gear.StarLv, gear.WishVal) < std::pair(old.StarLv, old.WishVal)) {
    std::swap(gear.StarLv, old.StarLv);
    std::swap(gear.WishVal, old.WishVal);
  }
  if (gear.StoneCnt < old.StoneCnt) {
    std::swap(gear.StoneCnt, old.StoneCnt);
    std::swap(gear.EquipHoleStone, old.EquipHoleStone);
  }
  std::vector<uint32_t> left;
  // Both need the check, since stars and stones may have changed hands separately and holes open
  // by stars.
  for (const net::CSItemData* piece : {&before, &item}) {
    net::CSEquipDetail& detail = *piece->Detail->EquipDetail;
    // Goes from the end because a stone is taken out by copying the last one over it. If the
    // second of three does not fit, the third takes its place, and that one has been checked
    // already.
    for (int32_t i = detail.StoneCnt; i-- > 0;) {
      Ref<net::CSEquipHoleStone> stone = detail.EquipHoleStone[static_cast<size_t>(i)];
      const auto row = ItemTables().GetStoneConfig(stone->StoneID);
      if (row && CanHold(*piece, stone->HoleID, row->Type)) continue;
      left.push_back(stone->StoneID);
      detail.EquipHoleStone[static_cast<size_t>(--detail.StoneCnt)]->CopyTo(stone);
    }
  }
  return left;
}

// Adds to what the map already holds, so several pieces can be summed in it. Table rows for make,
// star, level or stones that are missing add nothing.
void AddWorth(const net::CSItemData& item, std::map<int32_t, float>& attributes) {
  auto add = [&](const auto& impacts, float ratio = 1) { AddImpacts(impacts, attributes, ratio); };
  const net::CSEquipDetail& gear = *item.Detail->EquipDetail;
  const ResDef::EquipConfig& row = GearRow(item);
  const auto place = static_cast<uint32_t>(row.Type);
  const auto make = MakeOf(gear);
  const auto star = ItemTables().GetEquipUpStarLvConfig(row.Type, gear.StarLv);
  // The two bonuses are added up, not multiplied: 0.2 and 0.1 give 1.3 times the base values.
  add(row.ImpactData, 1 + (make ? make->LevelParam : 0) + (star ? star->AttrAddRate : 0));
  if (auto level = ItemTables().GetEquipUpLevelCfg(place, gear.Level)) add(level->ImpactData);
  if (star) add(star->ImpactData);
  for (int32_t i = 0; i < gear.StoneCnt; ++i) {
    if (auto stone = ItemTables().GetStoneConfig(gear.EquipHoleStone[i]->StoneID)) add(stone->ImpactData);
  }
  for (int32_t i = 0; i < gear.ExtraAttrData->ExtraAttrCount; ++i) {
    const net::CSExtraAttrEntry& extra = *gear.ExtraAttrData->ExtraAttrList[i];
    attributes[extra.AttrID] += extra.AttrValue * (make ? 1 + make->AttachAttrParam : 1);
  }
}

uint32_t StrengthOf(const std::map<int32_t, float>& attributes) {
  float strength = 0;
  for (auto [attribute, value] : attributes)
    strength += AttrDataConfigMgr::Instance().FightValWeight(attribute) * value;
  return static_cast<uint32_t>(strength);
}

void MakeGear(net::CSItemData& item, int32_t quality, int32_t prefix) {
  auto gear = MakeRef<net::CSEquipDetail>();
  item.Detail->EquipDetail = gear;
  gear->Level = 1;
  gear->Quality = quality;
  gear->InitQuality = static_cast<uint8_t>(quality);
  gear->Prefix = prefix;
  gear->InitPrefix = static_cast<uint8_t>(prefix);
  gear->IsNew = 1;
  // Has to come last, because AddExtras() finds the make by the quality and prefix set above.
  AddExtras(item, *gear->ExtraAttrData);
}

// Fills the list up to ExtraAttrNum, so a full one stays as it is. Rows are drawn with repetition,
// and one attribute can come twice.
void AddExtras(const net::CSItemData& item, net::CSExtraAttrData& extras) {
  auto make = MakeOf(*item.Detail->EquipDetail);
  const auto& all = ItemTables().GetExtraAttrCfgList(GearRow(item).ExtraAttrLibID);
  while (make && !all.empty() && extras.ExtraAttrCount < make->ExtraAttrNum) {
    const ResDef::ResZhaoShiAttrImpactData& from = all[Random(static_cast<uint32_t>(all.size()))]->ImpactData;
    net::CSExtraAttrEntry& extra = *extras.ExtraAttrList[extras.ExtraAttrCount++];
    extra.AttrID = static_cast<uint8_t>(from.DataType);
    extra.AddType = from.AddType;
    // One to three times the value in the row: 10 becomes 10, 20 or 30.
    extra.AttrValue = from.Value * static_cast<float>(1 + Random(3));
  }
}

void AddGear(net::CSBootyAwardList& rewards, uint32_t level) {
  constexpr uint32_t kBetter[] = {60, 30, 12, 3};  // chances of each better quality, in percent
  const uint32_t luck = Random(100);
  // Each chance that luck falls below is a step up: 20 is below 60 and 30, which makes quality 4.
  // Qualities 2 to 6 thus come in 40, 30, 18, 9 and 3 of 100 cases.
  const auto steps = std::ranges::count_if(kBetter, [luck](uint32_t luckyOnes) { return luck < luckyOnes; });
  const uint32_t piece = 4001 + 100 * GradeFor(level) + Random(kPlaces);
  AddReward(rewards, static_cast<uint32_t>(ResDef::BootyItemType::BOOTY_ITEM_TYPE_EQUIP), piece, 1);
  // Counts on AddReward() having put the new entry at the end.
  net::CSBootyAwardItem& added = *rewards.AwardItem[static_cast<size_t>(rewards.AwardItemCnt - 1)];
  added.AwardItemParam[0] = added.AwardItemRunParam[0] = 2 + static_cast<int32_t>(steps);  // its quality
  added.AwardItemRunParam[1] = 1;                                                          // its prefix
}

void Dress(net::CSEquipData& gear, uint32_t level) {
  const uint32_t grade = GradeFor(level);
  for (uint32_t place = 1; place <= kPlaces; ++place) {
    net::CSItemData& item = *gear.EquipList[static_cast<size_t>(gear.EquipCnt++)];
    item.ItemID = 4000 + 100 * grade + place;
    // These are the same on each call, so they tell pieces apart only within one set.
    item.ItemGID = 900'000 + place;
    item.ItemType = static_cast<uint8_t>(net::ItemType::ITEM_EQUIP);
    item.StackCnt = 1;
    // Qualities run from 2 to 5 without chance: level 10 gives 5, 2, 3, 4, 5, 2.
    MakeGear(item, static_cast<int32_t>(2 + (level + place) % 4));
    // MakeGear() sets level 1, so this has to follow it.
    item.Detail->EquipDetail->Level = level;
  }
}

}  // namespace stand_in
