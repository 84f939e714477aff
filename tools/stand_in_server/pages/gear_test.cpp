#include "base/format.h"
#include "config/rows/equip.h"
#include "game/tables/item_config_mgr.h"
#include "proto/equip.h"
#include "proto/item_use.h"
#include "proto/login.h"
#include "proto/role.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, ANewLevelMakesHimStrongerAtOnce) {
  Say("level 9");
  const auto told = Last<net::CSNotifyRoleDataDirty>()->RoleData;
  EXPECT_EQ(told->BaseData->Level, 9);
  EXPECT_TRUE(told->HaveKvAttrData);
}

TEST_F(PagesTest, WhoOwnsMoreThanAMessageHoldsHearsOfAllOfIt) {
  Say("fillbag");
  Say("settime 2026-12-16 12:01:00");  // by then the farm has taken what it wants
  for (const char* hat : {"addgear 4101", "addgear 4101"}) Say(hat);
  Enter();
  Wait(0.5);
  EXPECT_EQ(Last<net::CSRoleLoginRes>()->RoleData->BagData->ItemCnt, 1024);
  const auto rest = Last<net::CSNotifyRoleDataDirty>()->RoleData->BagData;
  EXPECT_EQ(rest->ItemCnt, 2);
  EXPECT_TRUE(rest->IsOld);
  Say("addgear 4101");
  EXPECT_FALSE(Last<net::CSNotifyRoleDataDirty>()->RoleData->BagData->IsOld);
}

TEST_F(PagesTest, WhoPutsOnBetterGearKeepsWhatWasDoneForTheOld) {
  constexpr uint32_t kCrown = 4301, kStone = 5201, kStars = 10;
  const auto hat = [this] { return *Player().Of<std::shared_ptr<Bag>>()->Worn()[1]->Detail->EquipDetail; };
  const auto raised = Player().Of<std::shared_ptr<Bag>>()->Worn()[1];
  raised->Detail->EquipDetail->StarLv = kStars;
  const auto inlay = MakeRef<net::CSEquipInlayReq>();
  inlay->ItemGID = raised->ItemGID;
  inlay->HoleID = 1;
  for (const auto& item : Player().Of<std::shared_ptr<Bag>>()->Items()) {
    if (item->ItemID == kStone) inlay->StoneGID = item->ItemGID;
  }
  ASSERT_EQ(Ask<net::CSEquipInlayRes>(inlay), 0);
  Say("level 30");
  Say(Format("addgear {0} 5", kCrown));
  const uint32_t level = hat().Level, before = Server.PlayerWith(kRole)->Of<std::shared_ptr<Bag>>()->Strength();
  ASSERT_EQ(Ask<net::CSOneClickWearEquipRes>(MakeRef<net::CSOneClickWearEquipReq>()), 0);
  EXPECT_EQ(Player().Of<std::shared_ptr<Bag>>()->Worn()[1]->ItemID, kCrown);
  EXPECT_EQ(hat().StarLv, kStars);
  EXPECT_EQ(hat().Level, level);
  ASSERT_EQ(hat().StoneCnt, 1);
  EXPECT_EQ(hat().EquipHoleStone[0]->StoneID, kStone);
  EXPECT_GT(Player().Of<std::shared_ptr<Bag>>()->Strength(), before);
}

// The bag's arrows count only levels that all pieces of a grade can have.
TEST_F(PagesTest, OneClickPutsOnWhatTheArrowsMean) {
  constexpr uint32_t kHat = 4101, kHelmet = 4201;
  Bag& bag = *Player().Of<std::shared_ptr<Bag>>();
  Say(Format("addgear {0} 1 1", kHat));
  const auto wear = MakeRef<net::CSWearEquipReq>();
  wear->ItemGID = bag.Items().back()->ItemGID;
  ASSERT_EQ(Ask<net::CSWearEquipRes>(wear), 0);
  net::CSEquipDetail& old = *bag.Worn()[1]->Detail->EquipDetail;
  old.Level = 14;
  old.ExtraAttrData->ExtraAttrCount = 1;
  old.ExtraAttrData->ExtraAttrList[0]->AttrID = 1;
  old.ExtraAttrData->ExtraAttrList[0]->AttrValue = 100;
  Say("level 10");
  Say(Format("addgear {0} 1 1", kHelmet));
  ASSERT_EQ(Ask<net::CSOneClickWearEquipRes>(MakeRef<net::CSOneClickWearEquipReq>()), 0);
  EXPECT_EQ(bag.Worn()[1]->ItemID, kHelmet);
  EXPECT_NE(Ask<net::CSOneClickWearEquipRes>(MakeRef<net::CSOneClickWearEquipReq>()), 0) << "all of it is worn";
}

TEST_F(PagesTest, ATipTellsFromWhichLevelOnGearCanBeWorn) {
  constexpr uint32_t kCrown = 4301;
  constexpr int32_t kFromLevel = 20360071;
  Say("level 9");
  Say(Format("addgear {0}", kCrown));
  const auto wear = MakeRef<net::CSWearEquipReq>();
  wear->ItemGID = Player().Of<std::shared_ptr<Bag>>()->Items().back()->ItemGID;
  EXPECT_EQ(Ask<net::CSWearEquipRes>(wear), kFromLevel);
  EXPECT_EQ(Last<net::CSWearEquipRes>()->Result->Params[0], "20");
  Say("level 20");
  EXPECT_EQ(Ask<net::CSWearEquipRes>(wear), 0);
}

TEST_F(PagesTest, AWholeSetOfBetterGearAlwaysGivesMore) {
  constexpr uint32_t kGrades = 3, kQualities = 7;
  float attack = 0, life = 0;
  for (uint32_t i = 0; i < kGrades * kQualities; ++i) {
    const auto set = ItemTables().GetEquipQualitySuitCfg(i / kQualities + 1, i % kQualities + 1);
    ASSERT_TRUE(set) << i;
    EXPECT_GT(set->ImpactData[0].Value, attack) << i;
    EXPECT_GT(set->ImpactData[1].Value, life) << i;
    attack = set->ImpactData[0].Value;
    life = set->ImpactData[1].Value;
  }
}

TEST_F(PagesTest, WishesForTheNextStarPassToANewPieceOfAsManyStars) {
  constexpr uint32_t kHat = 4101, kWishes = 50;
  Bag& bag = *Player().Of<std::shared_ptr<Bag>>();
  net::CSEquipDetail& old = *bag.Worn()[1]->Detail->EquipDetail;
  old.WishVal = kWishes;
  Say(Format("addgear {0} 1 1 {1}", kHat, old.StarLv));
  const auto wear = MakeRef<net::CSWearEquipReq>();
  wear->ItemGID = bag.Items().back()->ItemGID;
  ASSERT_EQ(Ask<net::CSWearEquipRes>(wear), 0);
  EXPECT_EQ(bag.Worn()[1]->ItemGID, wear->ItemGID);
  EXPECT_EQ(bag.Worn()[1]->Detail->EquipDetail->WishVal, kWishes);
}

TEST_F(PagesTest, TenLevelsAtOnceCountAsManyAsHisStonesBuy) {
  constexpr uint32_t kStone = 3002, kFew = 6;
  const auto hat = Player().Of<std::shared_ptr<Bag>>()->Worn()[1];
  Say("addmoney 2 9999");
  Player().Of<std::shared_ptr<Bag>>()->Take(kStone, Owned(kStone) - kFew);
  int32_t counted = 0;
  Server.Of<Deeds>().AfterForge = {[&](int32_t levels) { counted += levels; }};
  const auto raise = MakeRef<net::CSUpEquipLevelReq>();
  raise->ItemGID = hat->ItemGID;
  raise->IsTen = 1;
  const uint32_t before = hat->Detail->EquipDetail->Level;
  EXPECT_EQ(Ask<net::CSUpEquipLevelRes>(raise), 0);
  const auto gained = static_cast<int32_t>(hat->Detail->EquipDetail->Level - before);
  EXPECT_LT(gained, 10);
  EXPECT_EQ(counted, gained);
  EXPECT_NE(Ask<net::CSUpEquipLevelRes>(raise), 0);
  EXPECT_EQ(counted, gained);
}

TEST_F(PagesTest, OneClickComposesWhatItShows) {
  Say("additem 5203 9");
  Say("additem 5204 3");
  const auto compose = MakeRef<net::CSItemAutoComposeReq>();
  for (int32_t stone : {5203, 5204}) compose->ItemIDList[static_cast<size_t>(compose->ItemCnt++)] = stone;
  ASSERT_EQ(Ask<net::CSItemAutoComposeRes>(compose), 0);
  EXPECT_EQ(Held(*Last<net::CSItemAutoComposeRes>()->BootyList),
            (Holding{{{kItem, 5204}, 3}, {{kItem, 5205}, 1}}));
  EXPECT_EQ(Owned(5203), 0u);
  EXPECT_EQ(Owned(5204), 3u);
  EXPECT_EQ(Owned(5205), 1u);
}
}  // namespace
}  // namespace stand_in
