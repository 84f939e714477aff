// The slots of runes as the server tells them, and what could be done with the runes in the bag.
#include <gtest/gtest.h>

#include "base/console.h"
#include "base/format.h"
#include "base/number.h"
#include "config/rows/attribute.h"
#include "config/rows/function.h"
#include "config/rows/param.h"
#include "config/rows/plant.h"
#include "config/rows/rune.h"
#include "config/tables/test_tables.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuWenUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/attributes/actor_attributes.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/player/plants/plant_data.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/runes/fu_wen_data_mgr.h"
#include "game/player/runes/fu_wen_net_mgr.h"
#include "game/tables/fu_wen_config_mgr.h"
#include "proto/guide.h"
#include "proto/item.h"
#include "proto/plant.h"
#include "proto/role.h"
#include "proto/rune.h"

namespace {
// These ids repeat those in the tables below, so both have to change together.
constexpr uint32_t kFireMagic = 4, kWaterMagic = 3;
// Fire runes: plain ones of two qualities, a unique one, a better one of its group, a core. Then one of water.
constexpr uint32_t kPlain = 11, kBetter = 12, kUnique = 21, kBetterUnique = 22, kCore = 31, kOfWater = 41;
// At level 5 the first two slots are open and the other two locked. The table has a fifth slot,
// for water.
constexpr int32_t kFirst = 1, kSecond = 2, kLate = 3, kCoreSlot = 4;

struct RunesTest : testing::Test {
  static void SetUpTestSuite() {
    // The rows must outlive this call, as the tests read them later.
    static TestTables tables;
    tables.Add<ResDef::FuncOpenConfig>("FuncID\n254\n");
    tables.Add<ResDef::FuncParamConfig>("FuncID\tFuncVal\nFuWenComposeNeedNum\t3\n");
    tables.Add<ResDef::PlantConfig>("PlantID\tPlantType\tMagicType\tGridRatio\n101\t1\t4\t1\n102\t1\t3\t1\n");
    // The literals join without a break, so the last value of rune 12 is 1,1,20. The unique runes
    // 21 and 22 share group 2 with qualities 3 and 4, and the mark for the collection is 0 for 22
    // and 2 for 41.
    tables.Add<ResDef::FuWenBaseConfig>(
        "FuWenID\tFuWenType\tMagicType\tQuality\tIsUnique\tFuWenGroupID\tIsShowTuJian\tImpactData\n"
        "11\t1\t4\t1\t0\t1\t1\t1,1,10\n12\t1\t4\t2\t0\t1\t1\t1,1,"
        "20\n21\t1\t4\t3\t1\t2\t1\t\n22\t1\t4\t4\t1\t2\t0\t\n"
        "31\t2\t4\t1\t0\t3\t1\t\n41\t1\t3\t1\t0\t4\t2\t1,1,70\n");
    // Slot 3 needs level 9 and chapter 7, slot 4 takes cores from level 9, and the rest are open
    // from level 1.
    tables.Add<ResDef::FuWenSlotConfig>(
        "SlotID\tFuWenType\tMagicType\tLevelLimit\tChapterLimit\n"
        "1\t1\t4\t1\t0\n2\t1\t4\t1\t0\n3\t1\t4\t9\t7\n4\t2\t4\t9\t0\n5\t1\t3\t1\t0\n");
    // There is no row for step 2, so step 1 is the last.
    tables.Add<ResDef::FuWenResonanceConfig>(
        "ResonanceLevel\tFuWenTotalLevel\tCostMoneyType\tCostMoneyCnt\n0\t0\t2\t100\n1\t5\t2\t900\n");
  }
  // The player has to exist before his level is set, and both managers have to be initialised
  // before a test lets the server send anything. The function for runes is still closed
  // afterwards; tests that need it call Open.
  void SetUp() override {
    console::SetPrinting(false);
    SetCurPlayer(MakeRef<PlayerData>());
    SetLevel(5);
    FuncOpenMgr::Instance().Init();
    FuWenNetMgr::Instance().Init();
    // Runs again for each test. The plant test expects exactly 10, so adding the source again must
    // not make its runes count twice.
    FuWenDataMgr::AddPlantAttrSources();
    GameEvent::AddListener<&RunesTest::OnSlots>(IFuWenUI_Event::OnSlotDataUpdate, this);
    GameEvent::AddListener<&RunesTest::OnCompose>(IFuWenUI_Event::FuWenGemCompose, this);
    GameEvent::AddListener<&RunesTest::OnRewards>(ICommUI_Event::ShowRewardsAtOnce, this);
  }
  void OnSlots() { Heard += "slots "; }
  void OnCompose() { Heard += "composed "; }
  void OnRewards(Ref<net::CSBootyAwardList>) { Heard += "rewards "; }

  static void SetLevel(uint16_t level) {
    auto base = MakeRef<net::CSRoleBaseData>();
    base->Level = level;
    // Goes the way of a server message, so the level is set as in the game.
    CurPlayer()->UpdateRoleBaseData(*base, true);
  }
  void Open() {
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    opened->FuncOpenedList[opened->FuncOpenedCnt++] = static_cast<uint32_t>(ResDef::FuncType::FUNC_TYPE_FU_WEN);
    Server.Receive(opened);
  }
  // The whole bag: rune, count.
  static void Bag(const std::vector<std::pair<uint32_t, uint32_t>>& runes) {
    net::CSBagData bag;
    for (auto [id, count] : runes) {
      net::CSItemData& item = *bag.ItemData[static_cast<size_t>(bag.ItemCnt++)];
      // The stack gets the id of its rune, so a rune can appear only once in the list.
      item.ItemGID = item.ItemID = id;
      item.StackCnt = count;
      item.ItemType = static_cast<uint8_t>(net::ItemType::ITEM_FU_WEN);
      item.Detail->FuWenDetail = MakeRef<net::CSFuWenDetail>();
    }
    CurPlayer()->EquipData->UpdateBagItemData(bag);
    // The update alone wouldn't remove the runes of an earlier call; this makes the bag exactly
    // what the list says.
    CurPlayer()->EquipData->DropItemsMissingIn(bag);
  }
  // The runes in the slots 1, 2, ...
  void Slots(const std::vector<uint32_t>& runes, uint32_t total = 0, uint32_t resonance = 0) {
    auto notify = MakeRef<net::CSNotifyFuWenSlotData>();
    for (uint32_t rune : runes) {
      // The count is raised before it is used as the id, so the first rune goes into slot 1 and
      // not 0. A rune of 0 leaves its slot empty.
      net::CSFuWenSlotEntry& slot = *notify->SlotList[notify->SlotCnt++];
      slot.SlotID = static_cast<int32_t>(notify->SlotCnt);
      slot.FuWenID = rune;
    }
    notify->FuWenTotalLevel = total;
    notify->ResonanceLevel = resonance;
    Server.Receive(notify);
  }
  static FuWenDataMgr& Runes() { return FuWenData(); }

  ScriptedConnection Server;
  std::string Heard;
};

TEST_F(RunesTest, ARuneIsWorthSettingWhereItIsBetterAndAllowed) {
  Bag({{kPlain, 1}});
  EXPECT_FALSE(Runes().CanInlay(0)) << "the function is closed";
  Open();
  // Set lists the runes from slot 1 on. Slot 3 is locked at level 5, so for fire runes that aren't
  // cores only slots 1 and 2 matter.
  const struct {
    const char* What;
    uint32_t Rune;
    std::vector<uint32_t> Set;
    bool Can;
  } cases[] = {
      {"nothing is known of the slots", kPlain, {}, true},
      {"the second slot is empty", kPlain, {kBetter, 0}, true},
      {"all are better", kPlain, {kBetter, kBetter}, false},
      {"one is lesser", kBetter, {kBetter, kPlain}, true},
      {"its group is set, but there is room", kUnique, {kBetterUnique, 0}, false},
      {"it takes the place of its own group", kBetterUnique, {kUnique, kBetter}, true},
      {"another lesser one, while its group is set", kBetterUnique, {kBetterUnique, kPlain}, false},
      {"the slot of cores is locked", kCore, {}, false},
      {"an unknown rune stands there", kBetterUnique, {999, 999}, false},
  };
  for (const auto& [what, rune, set, can] : cases) {
    // Both the bag and the slots are replaced in full, so no case depends on the one before.
    Bag({{rune, 1}});
    Slots(set);
    EXPECT_EQ(Runes().CanInlay(kFireMagic), can) << what;
    EXPECT_EQ(Runes().CanInlay(0), can) << what;
    // The bag holds a single fire rune, so the free water slot must not count.
    EXPECT_FALSE(Runes().CanInlay(kWaterMagic)) << what;
  }
}

TEST_F(RunesTest, ALockedSlotSaysWhy) {
  auto lockOf = [](int32_t slot) {
    FuWenDataMgr::Lock lock = FuWenDataMgr::LockOf(*FuWenTables().GetSlotConfig(slot));
    return Format("{0}{1}{2}", lock.IsLocked ? "locked" : "free", lock.IsChapterLock ? " chapter" : "",
                  lock.IsLevelLimit ? " level" : "");
  };
  EXPECT_EQ(lockOf(kFirst), "free");
  // Level 5 is below 9 and chapter 7 isn't passed, so both reasons are given.
  EXPECT_EQ(lockOf(kLate), "locked chapter level");
  EXPECT_EQ(lockOf(kCoreSlot), "locked level");
  SetLevel(9);
  EXPECT_EQ(lockOf(kLate), "locked chapter");
  EXPECT_EQ(lockOf(kCoreSlot), "free");
  // Without chapter data the slot stays locked, but no reason is left to tell, as level 9 is
  // reached.
  CurPlayer()->LevelData = nullptr;
  EXPECT_EQ(lockOf(kLate), "locked");
  SetCurPlayer(nullptr);
  EXPECT_EQ(lockOf(kFirst), "locked");
  EXPECT_FALSE(FuWenDataMgr::IsLock(nullptr));
}

TEST_F(RunesTest, ComposingNeedsEnoughOfOneElementQualityAndKind) {
  Open();
  EquipData& bag = *CurPlayer()->EquipData;
  // Eight runes, but no three alike: the pairs differ in quality, kind or element, and the need is
  // 3.
  Bag({{kPlain, 2}, {kBetter, 2}, {kCore, 2}, {kOfWater, 2}});
  EXPECT_FALSE(bag.CheckFuWenCanCompose());
  Bag({{kPlain, 2}, {kCore, 3}});
  EXPECT_TRUE(bag.CheckFuWenCanComposeByType(net::ComposeFuWenType::Core));
  EXPECT_FALSE(bag.CheckFuWenCanComposeByType(net::ComposeFuWenType::Normal));
  // The three cores are enough for the sign, whatever the slots and the resonance say.
  EXPECT_TRUE(bag.CheckFuWenRedPoint());
}

TEST_F(RunesTest, TheNextStepOfTheResonanceIsPaidByThePresentOne) {
  // Exactly the price in the row of step 0. The total is still below the 5 that step 1 needs, so
  // money alone isn't enough.
  CurPlayer()->UpdatePlayerCurrencyData(2, 100);
  EXPECT_FALSE(Runes().CheckResonanceRed());
  Slots({}, 5, 0);
  EXPECT_TRUE(Runes().CheckResonanceRed());
  CurPlayer()->UpdatePlayerCurrencyData(2, 99);
  EXPECT_FALSE(Runes().CheckResonanceRed());
  CurPlayer()->UpdatePlayerCurrencyData(2, 9999);
  // Total and money are plenty here, so only the absent row for step 2 can give the no.
  Slots({}, 99, 1);
  EXPECT_FALSE(Runes().CheckResonanceRed()) << "there is no next one";
}

TEST_F(RunesTest, EachNewRuneStrengthensThePlantsOfItsElement) {
  auto plants = MakeRef<net::CSNotifyPlayerPlantData>();
  // Plant 101 is of fire and 102 of water.
  for (int32_t id : {101, 102}) {
    net::CSPlantEntry& plant = *plants->PlantList[plants->PlantCnt++];
    plant.PlantID = id;
    plant.PlantType = 1;
    plant.Detail->NormalPlantDetail = MakeRef<net::CSNormalPlantDetail>();
  }
  CurPlayer()->PlantDataMgr->UpdatePlantData(plants);
  auto attack = [](int32_t plant) {
    return CurPlayer()->PlantDataMgr->GetPlantData(plant)->GetAttrValue(ToInt(ResDef::ActorAttrDataType::Atk));
  };
  Slots({kPlain});
  EXPECT_EQ(attack(101), 10);
  // The message replaces the first one, so the attack is 10 and 20 together and not 40; the
  // unknown 999 adds nothing. No water rune is set, so plant 102 stays at 0.
  Slots({kPlain, kBetter, 999});
  EXPECT_EQ(attack(101), 30);
  EXPECT_EQ(attack(102), 0);
  // Logging out has to clear the entries and the list of rows alike.
  Runes().OnRoleLogout();
  EXPECT_FALSE(Runes().GetSlotEntry(kSecond));
  EXPECT_TRUE(Runes().SlotActiveCfgs().empty());
}

TEST_F(RunesTest, ComposingSendsTheFirst64KindsAndShowsWhatCameOfThem) {
  // Six more than the message can hold.
  const std::vector<RunePortion> many(70, {kPlain, 7});
  FuWenNetMgr::Instance().FuWenComposeReq(many, net::ComposeFuWenType::Normal);
  auto asked = Server.Last<net::CSFuWenComposeReq>();
  ASSERT_TRUE(asked);
  EXPECT_EQ(asked->ComposeCnt, 64);
  // The last place in the list is filled, so none of the 64 was lost.
  EXPECT_EQ(asked->ComposeList[63]->ItemCnt, 7u);

  auto reply = MakeRef<net::CSFuWenComposeRes>();
  Server.Reply(reply);
  EXPECT_EQ(std::exchange(Heard, ""), "composed ");
  // Each reply needs a request of its own. The same reply object is used again, now with one
  // award, and the rewards have to come before the compose event.
  FuWenNetMgr::Instance().FuWenComposeReq(many, net::ComposeFuWenType::Normal);
  reply->BootyList->AwardItemCnt = 1;
  Server.Reply(reply);
  EXPECT_EQ(Heard, "rewards composed ");
}

TEST_F(RunesTest, TheCollectionListsWhatIsMarkedForIt) {
  auto count = [](uint32_t magicType, uint32_t quality, bool isShown) {
    return FuWenTables().GetTargetMagicFuWenCfgList(magicType, quality, isShown).Count();
  };
  // All six runes without the mark; with it 11, 12, 21 and 31, since only a mark of 1 counts. Of
  // these, 11 and 31 are fire runes of quality 1.
  EXPECT_EQ(count(0, 0, false), 6);
  EXPECT_EQ(count(0, 0, true), 4);
  EXPECT_EQ(count(kFireMagic, 1, true), 2);
}
}  // namespace
