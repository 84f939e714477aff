/*
 * Checks the skins of a player against small tables: what he owns and wears, which changes are
 * announced, what a star costs, how skins fit into slots, and what bonds and clothes give to
 * plants. Each test gets a fresh player from SetUp, while the tables are shared by all. A test
 * collects skins and slots in the message `Told`, sends it with Update, and then asks the player's
 * FashionData. Events that are sent meanwhile gather as text in `Heard`, until Take reads and
 * empties it.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/fashion.h"
#include "config/rows/goods.h"
#include "config/rows/param.h"
#include "config/tables/test_tables.h"
#include "game/event/IFashionUI.h"
#include "game/event/game_event.h"
#include "game/net/proto_util.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/plants/plant_attr_sources.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/fashion_config_mgr.h"
#include "proto/fashion.h"
#include "proto/item.h"

namespace {
constexpr auto kCloth = ResDef::FashionType::ClothFashionType;
// Clothes. Everybody owns the first.
constexpr uint32_t kRoot = 1, kRobe = 2, kCrown = 3, kSecretRobe = 4, kCap = 5;
// Skins of plants: the first two belong to plant 7 and are the parents of the third, which belongs
// to plant 8.
constexpr uint32_t kMain = 41, kVice = 42, kHybrid = 51;

struct Skins : testing::Test {
  // The managers read their tables once in a process.
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::FuncParamConfig>("FuncID\tFuncVal\nDefaultClothFashionID\t1\nDefaultBgFashionID\t31\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\n900\n901\n");
    // Skin 4 is the hidden one, by its ShowType of 2. Skin 51 has no item that unlocks it; it
    // depends on its parents.
    tables.Add<ResDef::FashionConfig>(
        "FashionID\tFashionType\tShowType\tActiveItemID\tActiveItemCnt\tFashionPlantID\tMagicType\n"
        "1\t1\t0\t0\t0\t0\t0\n2\t1\t0\t900\t1\t0\t3\n3\t1\t0\t900\t2\t0\t3\n4\t1\t2\t900\t1\t0\t5\n"
        "5\t1\t0\t900\t1\t0\t5\n41\t4\t0\t901\t1\t7\t0\n42\t4\t0\t901\t1\t7\t0\n51\t5\t1\t0\t0\t8\t0\n");
    // Skin 2 can pay its first star with five of item 900 or with one of item 901, while skin 3
    // has one price. For skin 51 the "items" are its parents' ids and the counts are the stars
    // that they need.
    tables.Add<ResDef::FashionUpStarConfig>(
        "FashionID\tFashionStar\tConsume.0.ItemID\tConsume.0.ItemCnt\tConsume.1.ItemID\tConsume.1.ItemCnt\t"
        "BuildID\tExtraAttrTarget\n"
        "2\t1\t900\t5\t901\t1\t70\t3\n2\t2\t0\t0\t0\t0\t70\t3\n"
        "3\t1\t900\t5\t0\t0\t71\t0\n3\t2\t900\t5\t0\t0\t71\t0\n4\t1\t900\t1\t0\t0\t72\t0\n5\t1\t900\t1\t0\t0\t73\t"
        "0\n"
        "51\t2\t41\t3\t42\t3\t0\t0\n51\t3\t41\t4\t42\t4\t0\t0\n");
    // Slot 1 for clothes has two places, the second from level 10 on; slots 2 and 3 have one each.
    tables.Add<ResDef::FashionSlotConfig>(
        "SlotID\tType\tSlotSubID\tUnlockParam\n1\t1\t1\t1\n1\t1\t2\t10\n2\t1\t1\t1\n3\t1\t1\t1\n1\t2\t1\t1\n");
    tables.Add<ResDef::BridPlantFashionConfig>("FashionID\tMainPlantFashionID\tVicePlantFashionID\n51\t41\t42\n");
    tables.Add<ResDef::FashionYuanfenConfig>(
        "YuanfenID\tYuanfenLevel\tUpNeedDemand.0.FashionID\tUpNeedDemand.0."
        "FashionLevel\tMaxStarNum\tExtraAttrTarget\tMagicType\tExtraAttr\n1\t1\t2\t2\t2\t1\t5\t1,1,9\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    SetCurPlayer(MakeRef<PlayerData>());
    // Below 10, so that the second place of slot 1 starts out locked.
    CurPlayer()->SetLevel(5);
    GameEvent::AddListener<&Skins::OnHybrid>(IFashionUI_Event::UnLockHybridPlantFashion, this);
    GameEvent::AddListener<&Skins::OnPlants>(IFashionUI_Event::UpdatePlantFashionData, this);
  }
  void OnHybrid(Ref<FashionInfo> skin) { Heard += "hybrid " + std::to_string(skin->FashionID()) + "; "; }
  void OnPlants() { Heard += "plants; "; }
  // Emptied at each reading, so that an expectation sees just what happened since the one before.
  std::string Take() { return std::exchange(Heard, ""); }

  struct Owned {
    uint32_t Id;
    bool Worn = false;
    uint8_t Star = 1;
  };
  // Sends what has gathered in `Told` and puts an empty message in its place. So Fill has to come
  // before the Update that is to carry it.
  PlayerFashionData& Update(std::vector<Owned> owned, bool isDirty = true) {
    for (Owned skin : owned) {
      net::CSFashionEntry& entry = *Told->FashionList[static_cast<size_t>(Told->FashionCount++)];
      entry.FashionID = static_cast<int32_t>(skin.Id);
      entry.IsWear = skin.Worn;
      entry.StarLevel = skin.Star;
    }
    CurPlayer()->FashionData->UpdateFashionData(std::exchange(Told, ProtoUtil::New<net::CSFashionData>()),
                                                isDirty);
    return *CurPlayer()->FashionData;
  }
  // A plan 1 for clothes with these skins in a slot.
  void Fill(int32_t slot, std::vector<uint32_t> skins) {
    Told->SkillPlanCnt = 1;
    net::CSFashionSkillPlanEntry& plan = *Told->SkillPlanList[0];
    plan.FashionType = static_cast<int32_t>(kCloth);
    plan.PlanID = 1;
    // Each call adds one more slot to the same plan, so a test can fill several before it sends
    // them.
    net::CSFashionSlotTypeEntry& there = *plan.SlotTypeList[static_cast<size_t>(plan.SlotTypeCnt++)];
    there.SlotID = slot;
    for (uint32_t skin : skins) {
      there.SlotList[static_cast<size_t>(there.SlotCnt++)]->FashionID = static_cast<int32_t>(skin);
    }
  }
  static void Give(uint32_t item, uint32_t count) {
    auto bag = ProtoUtil::New<net::CSBagData>();
    bag->ItemCnt = 1;
    bag->ItemData[0]->ItemGID = item;
    bag->ItemData[0]->ItemID = item;
    bag->ItemData[0]->StackCnt = count;
    bag->ItemData[0]->ItemType = 1;
    CurPlayer()->EquipData->UpdateBagItemData(*bag);
  }

  Ref<net::CSFashionData> Told = ProtoUtil::New<net::CSFashionData>();
  std::string Heard;
};

TEST_F(Skins, OnlyWhatIsUnlockedWhileHePlaysIsNews) {
  PlayerFashionData& skins = Update({{kRobe, true}}, false);
  EXPECT_TRUE(skins.GetFashionInfoByID(kRoot)->IsActive());
  EXPECT_FALSE(skins.GetFashionInfoByID(kCrown)->IsActive());
  EXPECT_EQ(skins.GetWearingFashionIdByFashionType(kCloth), kRobe);
  // Nothing was chosen for this type, so the default from the parameters answers.
  EXPECT_EQ(skins.GetWearingFashionIdByFashionType(ResDef::FashionType::BgFashionType), 31u);
  EXPECT_TRUE(skins.NewUnlockFashionIdList.empty());
  Update({{kCrown}});
  // Named a second time, now as worn: it was active already, so it must not be listed again.
  Update({{kCrown, true}});
  EXPECT_EQ(skins.NewUnlockFashionIdList, List<uint32_t>{kCrown});
  Update({{kRobe}});  // what isn't named stays as it was
  EXPECT_EQ(skins.GetWearingFashionIdByFashionType(kCloth), kCrown);
}

TEST_F(Skins, AHybridsSkinIsAnnouncedOnceWhenBothParentsHaveTheirs) {
  PlayerFashionData& skins = Update({{kMain}}, false);
  EXPECT_EQ(Take(), "");
  EXPECT_TRUE(skins.GetPlantFashionInfos(8, ResDef::FashionType::BridPlantFashionType).empty())
      << "no item wakes it";
  // The second parent completes the pair, which makes the hybrid's skin visible and announces it.
  Update({{kVice, true}});
  EXPECT_EQ(Take(), "plants; hybrid 51; ");
  EXPECT_EQ(skins.GetPlantFashionInfos(8, ResDef::FashionType::BridPlantFashionType).Count(), 1);
  Update({{kVice}});
  EXPECT_EQ(Take(), "plants; ");  // it was worn before
  // Getting the hybrid's skin itself tells neither of the two events.
  Update({{kHybrid}});
  EXPECT_EQ(Take(), "");
}

TEST_F(Skins, AStarCostsOneOfTwoItemsOrTheStarsOfTheParents) {
  PlayerFashionData& skins =
      Update({{kRobe}, {kCrown}, {kMain, false, 3}, {kVice, false, 2}, {kHybrid, false, 2}});
  auto canGrow = [&](uint32_t id) { return skins.GetFashionInfoByID(id)->IsCanUpStar(); };
  EXPECT_FALSE(canGrow(kRobe));
  Give(901, 1);
  // One of item 901 is enough, although he has none of the five of item 900.
  EXPECT_TRUE(canGrow(kRobe));
  EXPECT_FALSE(canGrow(kCrown));  // it has no second price, which isn't one of nothing
  // The first skin has no rows for stars at all.
  EXPECT_FALSE(canGrow(kRoot));
  // Star 3 wants both parents at star 3, and one of them is at 2.
  EXPECT_FALSE(canGrow(kHybrid));
  Update({{kVice, false, 3}, {kRobe, false, 2}});
  EXPECT_TRUE(canGrow(kHybrid));
  EXPECT_TRUE(skins.GetFashionInfoByID(kRobe)->IsMaxStar());
}

TEST_F(Skins, SkinsFitIntoSlotsOfTheirElement) {
  Fill(1, {kRobe, 0});
  Fill(2, {0});
  PlayerFashionData& skins = Update({{kRobe}, {kCrown}, {kCap}, {kSecretRobe}});
  EXPECT_EQ(skins.GetFashionSlotEntry(1, 0, kCloth, 1), nullptr);
  EXPECT_EQ(skins.GetFashionSlotEntry(1, 1, kCloth, 1)->FashionID, static_cast<int32_t>(kRobe));
  EXPECT_EQ(skins.GetSlotEquipedCount(1, kCloth, 1), 1);
  // Three of the four: the one in slot 1 is taken.
  EXPECT_EQ(skins.GetAllCanEquipFashionInfo(1, kCloth).size(), 3u);
  EXPECT_EQ(skins.GetSlotCanEquipFashionList(2, kCloth, 1).size(), 2u);  // not the hidden one
  auto isDue = [&](uint32_t skin, int32_t slot) {
    return skins.CheckFashionSkillNeedRedPoint(skin, slot, kCloth, 1);
  };
  EXPECT_FALSE(isDue(kRobe, 1));   // there already
  EXPECT_FALSE(isDue(kCrown, 1));  // full until level 10
  EXPECT_FALSE(isDue(kCrown, 2));  // the third slot counts as of the first one's element, and is free
  EXPECT_TRUE(isDue(kCap, 2));
  // Opens the second place of slot 1, so the same skin that was refused above is news now.
  CurPlayer()->SetLevel(10);
  EXPECT_TRUE(isDue(kCrown, 1));
  EXPECT_FALSE(isDue(kCap, 1));  // another element
  EXPECT_TRUE(skins.CheckSkillPageRedPoint(kCloth));
  // Guns have a slot in the tables but no plan, and without a plan the page stays dark.
  EXPECT_FALSE(skins.CheckSkillPageRedPoint(ResDef::FashionType::GunFashionType));
}

TEST_F(Skins, ABondGrowsWithTheStarsOfItsSkins) {
  PlayerFashionData& skins = Update({{kRobe}});
  EXPECT_FALSE(skins.CheckYuanFenElemRed(1));
  Update({{kRobe, false, 2}});
  EXPECT_TRUE(skins.CheckYuanFenElemRed(1));
  auto bonds = ProtoUtil::New<net::CSFashionYuanfenData>();
  // Three levels of 100 make 300, more than the uint8_t of a single level can hold: the sum has to
  // be made in a wider type.
  for (int32_t id = 1; id < 4; ++id) {
    bonds->YuanfenList[static_cast<size_t>(bonds->YuanfenCount)]->YuanfenID = id;
    bonds->YuanfenList[static_cast<size_t>(bonds->YuanfenCount++)]->Level = 100;
  }
  skins.UpdateFashionYuanFen(bonds);
  EXPECT_EQ(skins.GetFashionYuanFenScore(), 300u);
}

TEST_F(Skins, PlantsNoticeANewBond) {
  PlayerFashionData::AddPlantAttrSources();
  auto gifts = [] { return CurPlayer()->PlantDataMgr->GetPlantExtraGlobalAttrList(5, 1).Count(); };
  // Asked before the bond comes on purpose: a list remembered from this call must not survive the
  // update below.
  EXPECT_EQ(gifts(), 0);
  auto bonds = ProtoUtil::New<net::CSFashionYuanfenData>();
  bonds->YuanfenCount = 1;
  bonds->YuanfenList[0]->YuanfenID = bonds->YuanfenList[0]->Level = 1;
  CurPlayer()->FashionData->UpdateFashionYuanFen(bonds);
  EXPECT_EQ(gifts(), 1);
}

TEST_F(Skins, ClothesStrengthenPlants) {
  PlayerFashionData::AddPlantAttrSources();
  Update({{kRobe}, {kCrown}});
  std::string given;
  PlantAttrSources::AskAllGroups(*CurPlayer()->PlantDataMgr, [&](const PlantAttrSources::Gift& gift) {
    given += std::to_string(gift.Target) + " " + std::to_string(gift.MagicType) + "; ";
  });
  // Skin 2 gives although it isn't worn; skin 3 has the target 0 and gives nothing.
  EXPECT_EQ(given, "3 3; ");
}
}  // namespace
