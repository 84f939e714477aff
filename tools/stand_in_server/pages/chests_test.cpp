#include "base/format.h"
#include "config/rows/goods.h"
#include "game/tables/item_config_mgr.h"
#include "proto/item_use.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
// The things of the wooden chest, by the function that needs them. Money has the number of its kind.
const std::map<uint32_t, std::set<int32_t>> kUses = {
    {1, {2, 3001, 3002, 3005, 3011, 3012}},                                     // of use at once
    {210, {5201, 5211}},                                                        // gems
    {212, {3006}},                                                              // pets
    {218, {3015}},                                                              // talents
    {219, {13, 3701}},                                                          // the realm
    {220, {3711, 3712, 3713, 3714}},                                            // pills
    {223, {3013}},                                                              // stars of gear
    {230, {3211}},                                                              // the plants' own weapons
    {253, {3721, 3722}},                                                        // engravings
    {254, {3041, 6111, 6121, 6211, 6221, 6311, 6321, 6411, 6421, 6611, 6621}},  // runes
    {255, {3401, 3402, 3403}},                                                  // spells
    {257, {3601, 3602, 3611, 3612, 3613, 3614, 3615}},                          // beasts
    {264, {3554, 3556}},                                                        // transformations
    {267, {3221, 3222, 3223}},                                                  // guns
};

TEST_F(PagesTest, AWoodenChestHoldsWhatThePlayerCanUse) {
  constexpr uint32_t kChest = 3010, kMany = 3000;
  const auto open = [&] {
    Say(Format("additem {0} {1}", kChest, kMany));
    const auto& items = Player().Of<std::shared_ptr<Bag>>()->Items();
    const auto request = MakeRef<net::CSItemUseReq>();
    request->ItemID = kChest;
    request->ItemNum = kMany;
    request->ItemGID = (*std::ranges::find(items, kChest, &net::CSItemData::ItemID))->ItemGID;
    EXPECT_EQ(Ask<net::CSItemUseRes>(request), 0);
    std::set<int32_t> found;
    for (const auto& [reward, count] : Held(*Last<net::CSItemUseRes>()->BootyAwardList))
      found.insert(reward.second != 0 ? reward.second : reward.first);
    return found;
  };
  for (uint32_t level = 1; level <= 30; ++level) {
    Say(Format("level {0}", level));
    std::set<int32_t> useful;
    for (const auto& [function, things] : kUses)
      if (Server.Functions().at(function) <= level) useful.insert(things.begin(), things.end());
    EXPECT_EQ(open(), useful) << "at level " << level;
  }
}

TEST_F(PagesTest, WhatEventsGiveForLaterTellsItsLevel) {
  constexpr uint32_t kEgg = 3907, kPets = 212, kTicketForBeasts = 3801, kBeasts = 257;
  const auto goods = [](uint32_t id) { return ItemTables().GetGoodsConfig(id); };
  EXPECT_EQ(goods(kTicketForBeasts)->UseLevel, Server.Functions().at(kBeasts));
  EXPECT_EQ(goods(kEgg)->UseLevel, Server.Functions().at(kPets));
  EXPECT_TRUE(goods(kEgg)->FuncDescTextId.starts_with(Format("{0}级", goods(kEgg)->UseLevel)))
      << "the tip of a pet shows its level only there";
  // From the festival's gift he may choose gems, clothes, guns, runes, weapons of plants and transformations.
  const std::string& gift = goods(3011)->FuncDescTextId;
  for (uint32_t function : {210u, 211u, 209u, 254u, 230u, 264u})
    EXPECT_NE(gift.find(Format("{0}级", Server.Functions().at(function))), std::string::npos) << function;
}
}  // namespace
}  // namespace stand_in
