/*
 * Runs the plant code against a small set of tables and a scripted server. Tell sends plant
 * notices through the same handlers the game uses, Give fills the bag, and the tests then ask the
 * plant data what it makes of both. What the UI would get is written as words into Heard, in the
 * order it happens, and Take reads and empties it. The tables are shared by all tests, while each
 * test starts with a new player.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "base/format.h"
#include "base/number.h"
#include "config/rows/goods.h"
#include "config/rows/handbook.h"
#include "config/rows/param.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "config/rows/plant_growth.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "core/time/game_timer.h"
#include "game/event/IPlantUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/attributes/test_attributes.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_attr_sources.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/plants/plant_net_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/attribute.h"
#include "proto/item.h"
#include "proto/plant.h"
#include "proto/role.h"

namespace {
// Ids above 200 are hybrids, and Tell relies on that. The rosily one comes from the rose and the
// lily.
constexpr int32_t kRose = 101, kLily = 102, kShy = 103, kBorrowed = 104, kRosily = 201;
// Seeds are the PlantItemId that levels of normal plants cost; water is the LvUpNeedItem of stars
// and hybrid levels.
constexpr uint32_t kSeeds = 8, kWater = 9;

// The fixture is itself the UI that the game code calls, so tips and sounds land in Heard next to
// the events.
struct PlantsTest : testing::Test, IUiUpcalls {
  static void SetUpTestSuite() {
    // Static, so the rows outlive each single test and are added once.
    static TestTables tables;
    // The shy one is known to who owns its partner, the rose.
    tables.Add<ResDef::PlantConfig>(
        "PlantID\tSortingID\tPlantType\tNotNeedPick\tFormulaPlantID\tQuality\tMagicType\tPlantItemId\tBeginAttrLis"
        "t\t"
        "GridCnt\tGridRatio\tQualityRatio\tShowType\n"
        "101\t2\t1\t\t\t5\t3\t8\t1,1,100 201,1,0.1\t2\t2\t1.5\t0\n"
        "102\t1\t1\t\t\t3\t3\t8\t1,1,40\t1\t1\t1\t0\n"
        "103\t3\t1\t\t\t3\t1\t8\t\t1\t1\t1\t2\n"
        "104\t4\t1\t1\t\t3\t1\t8\t\t1\t1\t1\t0\n"
        "201\t1\t2\t1\t101 102\t5\t3\t\t1,1,5\t2\t1\t1\t0\n"
        "202\t2\t2\t\t101 103\t5\t3\t\t\t2\t1\t1\t2\n");
    // A row holds from its level up to the next row: the rose gains 10 at levels 1 and 2, and 100
    // from level 3 on.
    tables.Add<ResDef::PlantUpLevelConfig>(
        "PlantID\tLevel\tGrowthRatioType\tGrowImpactData\n"
        "101\t1\t1\t2,1,10\n101\t3\t1\t2,1,100\n101\t9\t0\t2,1,100\n102\t1\t0\t\n103\t1\t0\t\n");
    // Ends at level 4 on purpose: a plant above that has no factor.
    tables.Add<ResDef::PlantLvUpMultiplyingConfig>("Level\tGrowthRatioVal\n1\t1\n2\t2\n3\t3\n4\t4\n");
    // The last price is for level 3. Levels from 4 on have no row, which the level test uses.
    tables.Add<ResDef::PlantUpLvCostConfig>("Level\tLvUpChipNum\tLvUpBlueprintNum\n1\t2\t3\n2\t2\t3\n3\t2\t3\n");
    // The rose may reach level 3, 6 and 9 with star 0, 1 and 2. No row follows star 2, so there
    // the stars end. The lily has no row at all.
    tables.Add<ResDef::PlantUpStarConfig>(
        "PlantID\tStar\tMaxLevel\tGrowthCoefficient\tLvStarChipNum\tLvUpNeedItem\tUpStarAttr\n"
        "101\t0\t3\t1\t4\t9,5\t\n101\t1\t6\t1.1\t4\t9,5\t1,1,10\n101\t2\t9\t1.2\t\t\t1,1,10\n");
    tables.Add<ResDef::PlantUnlockConfig>(
        "PlantID\tLevel\tUnlockBuildID\tUnlockHybridPlantID\tExtraAttr\tExtraAttrTarget\n"
        "101\t1\t\t\t1,1,10\t1\n101\t3\t70\t\t\t\n101\t5\t71\t\t\t\n102\t1\t\t\t1,1,10\t1\n102\t2\t\t\t2,1,7\t3\n"
        "103\t1\t\t202\t\t\n");
    // The row for level 2 has no costs and is the last one, which makes 2 the highest level.
    tables.Add<ResDef::PlantHybridUpLevelConfig>(
        "PlantID\tLevel\tNormalPlantNeedLevel\tLvUpNeedItem\tInheritAttr\n"
        "201\t0\t2\t9,5\t1,0.5,0.1,0\n201\t1\t2\t9,5\t1,0.5,0.1,3\n201\t2\n");
    tables.Add<ResDef::HybridPlantTuJianConfig>("ID\tRelationPlantID_1\tRelationPlantID_2\n201\t101\t102\n");
    tables.Add<ResDef::StarQualityConfig>("StarLevel\tStarQuality\n7\t2\n");
    tables.Add<ResDef::FuncParamConfig>("FuncID\tFuncVal\nPlantStarShowNum\t5\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\n8\n9\n");
  }

  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    // The player must be set before Plants is taken from him.
    SetCurPlayer(MakeRef<PlayerData>());
    Plants = CurPlayer()->PlantDataMgr;
    PlantNetMgr::Instance().Init();
    // The same source that InGame_player adds. The other sources aren't added here, so the sums
    // below hold only what plants give.
    PlantAttrSources::Add(PlantAttrSource::Plants, &GiveOfPlants);
    // Only events with a listener here show up in Heard; the refresh events, for one, leave no
    // trace.
    GameEvent::AddListener<&PlantsTest::OnNewPlant>(IPlantUI_Event::UnlockNewPlant, this);
    GameEvent::AddListener<&PlantsTest::OnNewSkill>(IPlantUI_Event::UnlockNewPlantSkill, this);
    GameEvent::AddListener<&PlantsTest::OnGrown>(IPlantUI_Event::PlantUpLvSucceed, this);
    GameEvent::AddListener<&PlantsTest::OnGridFailed>(IPlantUI_Event::OnRefreshGridFightPlanFail, this);
  }
  void OnNewPlant(int32_t plant) { Heard += Format("new {0}; ", plant); }
  void OnNewSkill(int32_t plant, int32_t build, int32_t) { Heard += Format("{0} learns {1}; ", plant, build); }
  void OnGrown(bool isStar) { Heard += isStar ? "star; " : "level; "; }
  void OnGridFailed() { Heard += "no grid; "; }
  void ShowTipMsg(const std::string&, TipSign) override { Heard += "tip; "; }
  void PlaySound(int32_t id) override { Heard += Format("sound {0}; ", id); }
  // Empties Heard as it reads, so the next Take holds only what came after.
  std::string Take() { return std::exchange(Heard, ""); }

  // The order of the fields matters for the short braces in the tests: {kRose, 1, 0, 2} is level
  // 1, star 0, 2 chips.
  struct Told {
    int32_t Id;
    int32_t Level;
    int32_t Star = 0;
    uint32_t Chips = 0;
  };
  // With isAll the notice stands for everything the player owns; without it, plants that aren't
  // listed stay as they are.
  void Tell(const std::vector<Told>& plants, bool isAll = false) {
    auto notify = MakeRef<net::CSNotifyPlayerPlantData>();
    notify->IsAll = isAll;
    for (const Told& told : plants) {
      net::CSPlantEntry& entry = *notify->PlantList[notify->PlantCnt++];
      entry.PlantID = told.Id;
      entry.PlantType = told.Id > 200 ? 2 : 1;
      if (told.Id > 200) {
        entry.Detail->HybridPlantDetail = MakeRef<net::CSHybridPlantDetail>();
        entry.Detail->HybridPlantDetail->Level = told.Level;
        // A hybrid is told with its level alone; Star and Chips of a Told are not used for it.
        continue;
      }
      auto detail = MakeRef<net::CSNormalPlantDetail>();
      detail->Level = told.Level;
      detail->StarLv = told.Star;
      detail->ChipNum = told.Chips;
      entry.Detail->NormalPlantDetail = detail;
    }
    // Goes in as a message from the server, so it needs the handlers that SetUp registered through
    // Init.
    Server.Receive(notify);
  }
  void Give(uint32_t item, uint32_t count) {
    auto bag = ProtoUtil::New<net::CSBagData>();
    bag->ItemCnt = 1;
    bag->ItemData[0]->ItemGID = item;
    // The item id also serves as GID, so a later Give replaces the stack and doesn't add to it.
    // The level test depends on that when it goes from 3 seeds down to 2.
    bag->ItemData[0]->ItemID = item;
    bag->ItemData[0]->ItemType = ToInt(net::ItemType::ITEM_GOODS);
    bag->ItemData[0]->StackCnt = count;
    CurPlayer()->UpdateBagItemData(*bag);
  }
  // Also finds plants the player doesn't own, as long as the data has them; null for others.
  Ref<PlantData> Of(int32_t id) const { return Plants->GetPlantData(id); }

  ScriptedConnection Server;
  Ref<PlantDataMgr> Plants;
  std::string Heard;
};

TEST_F(PlantsTest, EachLevelGrowsByItsRowAndAllByTheFactorOfTheLast) {
  Tell({{kRose, 3}});
  // Two levels of 10 and one of 100, three times; two cells double it.
  EXPECT_EQ(Of(kRose)->GetAttrValue(kHp), 2 * 3 * (10 + 10 + 100));
  // Level 4 still takes its 100 from the row of level 3, but the factor rises to 4 for the whole
  // sum: 2 * 4 * 220 = 1760, after 720 at level 3.
  EXPECT_EQ(Of(kRose)->GetNextLvAttrValue(kHp), 2 * 4 * (10 + 10 + 100 + 100));
  Tell({{kRose, 9}});
  EXPECT_EQ(Of(kRose)->GetAttrValue(kHp), 0);  // no factor for it
}

TEST_F(PlantsTest, StarsMultiplyWhatCameBeforeThem) {
  // At level 0 no growth mixes in. Each star takes its coefficient first and then adds its 10: 100
  // becomes 110, 120, 144 and 154.
  Tell({{kRose, 0, 2}});
  // (100 * 1.1 + 10) * 1.2 + 10, on two cells
  EXPECT_EQ(Of(kRose)->GetAttrValue(kAtk), 2 * 154);
}

TEST_F(PlantsTest, APlantHasAShareOfThePlayersStrength) {
  auto own = MakeRef<net::CSActorAttrData>();
  own->Atk = 1000;
  CurPlayer()->SetAttrData(own);
  // The 150 is 1000 times the 0.1 in the rose's BeginAttrList times its QualityRatio of 1.5. On
  // two cells that makes 300 inherited and 200 of its own.
  EXPECT_EQ(Of(kRose)->GetAttrValue(kAtk), 2 * (100 + 150));  // also before he owns it
  EXPECT_EQ(Of(kRose)->ShowInheritAtkVal, 300);
  EXPECT_EQ(Of(kRose)->GetNoInheritanceAttrData().Atk(), 200);
}

TEST_F(PlantsTest, PlantsStrengthenThoseOfTheirKind) {
  Tell({{kLily, 2}});
  // The 20 is 10 from the lily's first row and 10 from the rose's. The rose isn't owned yet, so
  // its part has to be missing.
  EXPECT_LT(Of(kLily)->GetAttrValue(kAtk), 40 + 20);
  Tell({{kRose, 1}});
  List<ExtraGlobalAttrData> gifts = Plants->GetPlantExtraGlobalAttrList(3, 2);
  ASSERT_EQ(gifts.Count(), 2);
  EXPECT_EQ(gifts[0].extraParam, 3);
  EXPECT_EQ(gifts[0].attrData[0].Value, 20);
  EXPECT_EQ(gifts[1].attrData[0].Value, 7);  // for all
  // Kind 1 has no gift of its own here and gets only the 7 that goes to all.
  EXPECT_EQ(Plants->GetPlantExtraGlobalAttrList(1, 2).Count(), 1);
  EXPECT_EQ(Of(kLily)->GetAttrValue(kAtk), 40 + 20);
  EXPECT_EQ(PlantTables().GetAllUnlockAttrByLevel(kRose, 1)[0]->ExtraAttr[0].Value, 10);
}

TEST_F(PlantsTest, AHybridHasWhatItsParentsHaveOncePerLevelRow) {
  // Level 1 counts the rows for level 0 and level 1, so the parents' share comes twice: 5 + 208 +
  // 3 = 216. The parents are not told as owned and count all the same.
  Tell({{kRosily, 1}});
  // 5 of its own; twice half of 200 and a tenth of 40; 3 more with the second row.
  EXPECT_EQ(Of(kRosily)->GetAttrValue(kAtk), 5 + 2 * (100 + 4) + 3);
}

TEST_F(PlantsTest, ALevelNeedsChipsSeedsAndAStarThatAllowsIt) {
  struct Case {
    Told Plant;
    uint32_t Seeds;
    bool One;
    bool Five;
  };
  // Each case changes little against the first. Six chips and nine seeds pay for five levels,
  // because levels 1 to 3 cost 2 and 3 each and the rest have no price. At level 3 star 0 stops
  // everything and star 1 opens it again. The lily fails for want of a star row.
  const Case cases[] = {{{kRose, 1, 0, 2}, 3, true, false},    {{kRose, 1, 0, 1}, 3, false, false},
                        {{kRose, 1, 0, 2}, 2, false, false},   {{kRose, 1, 0, 6}, 9, true, true},
                        {{kRose, 3, 0, 99}, 99, false, false}, {{kRose, 3, 1, 99}, 99, true, true},
                        {{kRose, 4, 1, 99}, 99, false, true},  // no price for one, nothing to pay for five
                        {{kLily, 1, 0, 99}, 99, false, false}};
  for (const Case& each : cases) {
    Tell({each.Plant});
    Give(kSeeds, each.Seeds);
    EXPECT_EQ(Of(each.Plant.Id)->IsCanUpLv(), each.One) << each.Plant.Level << " " << each.Seeds;
    EXPECT_EQ(Of(each.Plant.Id)->IsCanUpLv5(), each.Five) << each.Plant.Level << " " << each.Seeds;
  }
  // Kept here because the player is dropped below and Of needs his data.
  Ref<PlantData> rose = Of(kRose);
  Tell({{kRose, 1, 0, 99}});
  EXPECT_TRUE(Plants->IsShowPlantUpLvRedPoint(net::PlantType::PLANT_TYPE_NORMAL));
  SetCurPlayer(nullptr);
  // The seeds of the last case are still in the bag, yet without a player nobody has items.
  EXPECT_FALSE(rose->IsCanUpLv());
}

TEST_F(PlantsTest, AStarNeedsTheHighestLevelOfTheLastOne) {
  // The first case meets every need exactly. The next three miss one each: the level, a chip, a
  // water. The last has plenty of all, but no star follows.
  for (auto [level, star, chips, water, can] : {std::tuple{3, 0, 4u, 5u, true},
                                                {2, 0, 4u, 5u, false},
                                                {3, 0, 3u, 5u, false},
                                                {3, 0, 4u, 4u, false},
                                                {9, 2, 99u, 99u, false}}) {
    Tell({{kRose, level, star, chips}});
    Give(kWater, water);
    EXPECT_EQ(Of(kRose)->IsCanUpStar(), can) << level << " " << chips << " " << water;
  }
}

TEST_F(PlantsTest, AHybridWaitsForBothParents) {
  // Water is there from the start, so only the parents' levels can hold the hybrid back: its row
  // asks for 2 and the lily has 1.
  Give(kWater, 5);
  Tell({{kRose, 2}, {kLily, 1}, {kRosily, 1}});
  EXPECT_FALSE(Of(kRosily)->IsCanUpLv());
  Tell({{kLily, 2}});
  EXPECT_TRUE(Of(kRosily)->IsCanUpLv());
  Tell({{kRosily, 2}});
  EXPECT_FALSE(Of(kRosily)->IsCanUpLv());  // the highest
}

TEST_F(PlantsTest, OnlyChangesAreNews) {
  // The first full list is no news, so nothing of it may show up in Heard.
  Tell({{kRosily, 1}, {kRose, 2}}, true);
  // The rose passes level 3, which unlocks 70, but not level 5 with 71. Plant 99 has no row and is
  // left out. The lily is a normal plant, and its arrival isn't told as new.
  Tell({{202, 1}, {kLily, 1}, {kRose, 4}, {99, 1}});
  EXPECT_EQ(Take(), "new 202; 101 learns 70; ");
  EXPECT_FALSE(Of(kBorrowed));  // a normal one that nobody picks
  // It wasn't in the second notice, which was not a full list, so he keeps it.
  EXPECT_TRUE(Of(kRosily)->IsActive);
}

TEST_F(PlantsTest, SomeAreKnownOnlyToWhoCanBreedThem) {
  auto isShown = [](int32_t id) { return PlantTables().CheckPlantCanShow(id); };
  EXPECT_FALSE(isShown(kShy));
  EXPECT_FALSE(isShown(202));
  // The first answers were no. They must not stick once the rose arrives.
  Tell({{kRose, 1}});
  EXPECT_TRUE(isShown(kShy));
  EXPECT_TRUE(isShown(202));
  SetCurPlayer(nullptr);
  EXPECT_FALSE(isShown(kShy));
}

TEST_F(PlantsTest, TheUsualOrderPutsHisOwnFirstThenWhoFightsThenTheBest) {
  auto order = [this] {
    std::string ids;
    for (const auto& plant : Plants->GetPlanDatasByMagicType(net::PlantType::PLANT_TYPE_NORMAL, 0, false))
      ids += std::to_string(plant->PlantID) + " ";
    return ids;
  };
  // Nobody is owned yet, so quality decides: the rose has 5, the lily 3. The shy one is still
  // hidden, and the borrowed one never appears.
  EXPECT_EQ(order(), "101 102 ");
  Tell({{kLily, 1}});
  EXPECT_EQ(order(), "102 101 ");
  Tell({{kRose, 1}});
  EXPECT_EQ(order(), "101 102 103 ");
  auto plans = MakeRef<net::CSNotifyFightPlanData>();
  plans->UnlockSlotCnt = 2;
  // Plan 5 comes first in the message, yet the current plan turns out to be 1.
  for (uint8_t plan : {5, 1}) {
    net::CSFightPlanEntry& entry = *plans->FightPlanList[plans->FightPlanNum++];
    entry.Plan = plan;
    entry.PlantCnt = 1;
    entry.PlantList[0]->PlantID = kLily;
  }
  Server.Receive(plans);
  EXPECT_EQ(order(), "102 101 103 ");
  EXPECT_EQ(Plants->CurFightPlan(), 1);
  EXPECT_TRUE(Plants->IsShowCanEmbattlePlantRedPoint());

  // The same message is sent again, now with plan 1 alone and both its slots filled. Plan 5 keeps
  // its free place from before.
  plans->FightPlanNum = 1;
  net::CSFightPlanEntry& full = *plans->FightPlanList[0];
  full.Plan = 1;
  full.PlantCnt = 2;
  full.PlantList[1]->PlantID = kRose;
  Server.Receive(plans);
  Plants->ChangeFightPlan(5);
  EXPECT_FALSE(Plants->IsShowCanEmbattlePlantRedPoint()) << "only a plan for other battles has a free place";
  Plants->ChangeFightPlan(1);
  // A plan is one byte in the messages, and 256 doesn't fit. The current plan stays as it was,
  // whereas 3 below is taken but has no data.
  Plants->ChangeFightPlan(256);
  EXPECT_EQ(Plants->CurFightPlan(), 1);
  Plants->ChangeFightPlan(3);
  EXPECT_FALSE(Plants->GetCurFightPlanData());
}

TEST_F(PlantsTest, APrizeBringsTheFirstPlantAlsoIfTheServerHasToldItBefore) {
  // Sending a request marks a new start: what the player had by then is no longer new, what comes
  // after it is.
  const auto ask = [] { Request<net::CSPlantUpLevelReq>().Send(); };
  Tell({{kLily, 1}}, true);
  ask();
  EXPECT_FALSE(Of(kLily)->IsNew());
  EXPECT_TRUE(Of(kRose)->IsNew());
  Tell({{kRose, 1}, {kLily, 1}});
  // Already told by the server, but still new, because no request has gone out since.
  EXPECT_TRUE(Of(kRose)->IsNew());
  EXPECT_FALSE(Of(kLily)->IsNew());
  ask();
  EXPECT_FALSE(Of(kRose)->IsNew()) << "the next prize brings another one";
}

TEST_F(PlantsTest, AnotherPlayerShowsHisStars) {
  auto shown = MakeRef<net::CSShowPlantData>();
  shown->FightPlanNum = 1;
  shown->FightPlanList[0]->PlantID = kRose;
  shown->FightPlanList[0]->Lv = 3;
  shown->FightPlanList[0]->StarLv = 7;
  // A second manager that doesn't belong to the current player. What it is told must not make the
  // player's own rose active.
  auto others = MakeRef<PlantDataMgr>();
  others->UpdateFightPlanData(shown);
  // Star level 7 is shown as 2 by the StarQuality row.
  EXPECT_EQ(others->GetPlantData(kRose)->ViewStarCount, 2u);
  EXPECT_EQ(others->GetPlantData(kRose)->PlantLevel, 3);
  EXPECT_FALSE(Of(kRose)->IsActive);
}

TEST_F(PlantsTest, NobodyBehindAnEmptySlotGetsLost) {
  // The 5 stands in the ninth place, beyond what the message takes, so three plants go out.
  PlantNetMgr::Instance().PlantPlanEnterReq(1, {7, 0, 9, 3, 0, 0, 0, 0, 5}, true);
  auto sent = Server.Last<net::CSFightPlanEnterReq>();
  EXPECT_EQ(sent->PlantCnt, 3u);
  EXPECT_EQ(sent->PlantList[1], 9u);
  EXPECT_EQ(sent->PlantList[2], 3u);
  Server.Reply(MakeRef<net::CSFightPlanEnterRes>());
  EXPECT_EQ(Take(), "tip; ");
}

TEST_F(PlantsTest, WhatTheServerRefusesTellsNobodyOfSuccess) {
  PlantNetMgr& net = PlantNetMgr::Instance();
  auto refused = MakeRef<net::CSPlantUpLevelRes>();
  refused->Result->Ret = 5;
  net.SendLvUpPlantReq(kRose, 1, 5);
  EXPECT_EQ(Server.Last<net::CSPlantUpLevelReq>()->UpCnt, 5);
  Server.Reply(refused);
  // Only the tip: had the handler run, "level; " would follow.
  EXPECT_EQ(Take(), "tip; ");
  net.SendStarUpPlantReq(kRose);
  Server.Reply(MakeRef<net::CSPlantUpStarLevelRes>());
  EXPECT_EQ(Take(), "sound 235; star; ");

  auto noGrid = MakeRef<net::CSGridFightEnterRes>();
  noGrid->Result->Ret = 5;
  net.GridFightEnterReq(13, {{kRose, 4}, {kLily, 9}});
  auto grid = Server.Last<net::CSGridFightEnterReq>();
  EXPECT_EQ(grid->PlantCnt, 2);
  EXPECT_EQ(grid->PlantList[1]->GridIdx, 9);
  Server.Reply(noGrid);
  // The reverse order of the case below: here the server answered, so the failure is told before
  // its reason is shown.
  EXPECT_EQ(Take(), "no grid; tip; ");
  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  net.GridFightEnterReq(13, {{kRose, 4}});
  // Without a connection the failure arrives with the next timer update and not within the call.
  GameTimerMgr::Instance().Update();
  EXPECT_EQ(Take(), "tip; no grid; ") << "nor does it get to the server without a line";
}
}  // namespace
