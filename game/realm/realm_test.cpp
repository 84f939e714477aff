/*
 * Runs the realm and pill managers against a scripted server connection and small tables written
 * in place. SetUpTestSuite fills the tables once, and SetUp gives each test a new player of level
 * 5, starts the managers and opens two functions. Tests then push server messages through the
 * helpers and read the answers from the data managers, or collect the events raised in Heard. The
 * expected numbers follow from the table rows, so a changed row changes the cases that rest on it.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "base/format.h"
#include "config/rows/attribute.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/rows/pill.h"
#include "config/rows/realm.h"
#include "config/tables/test_tables.h"
#include "game/event/IJingJieUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/realm/dan_yao_data_mgr.h"
#include "game/realm/dan_yao_net_mgr.h"
#include "game/realm/jing_jie_sys_data_mgr.h"
#include "game/realm/jing_jie_sys_net_mgr.h"
#include "proto/guide.h"
#include "proto/item.h"
#include "proto/realm.h"
#include "proto/role.h"

namespace {
constexpr uint32_t kKey = 8, kStrong = 21, kTough = 22, kFree = 23, kNowhere = 24;
constexpr uint32_t kGold = 2, kXiuWei = 10;

struct RealmTest : testing::Test {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::GoodsConfig>("ItemID\n8\n21\n22\n23\n24\n");
    // Each step costs 2 of currency 10 and 5 gold, and a level is full at 100. Levels 1 and 2 form
    // realm 1, and levels 3 and 4 form realm 2. Level 3 asks for player level 9, which the player
    // of level 5 doesn't reach, and level 4 is the last row.
    tables.Add<ResDef::JingJieExpConfig>(
        "Level\tJingJieID\tUpNeed\tUpCost\tUpGoldCost\tOperate\tMinPlayerLevel\n"
        "1\t1\t100\t2\t5\t0\t1\n2\t1\t100\t2\t5\t1\t1\n3\t2\t100\t2\t5\t0\t9\n4\t2\t100\t0\t0\t1\t1\n");
    tables.Add<ResDef::DuJieConfig>("JingJieID\tTupoCfg.0.ItemID\tTupoCfg.0.ItemNum\n1\t8\t2\n2\t0\t0\n");
    // Each triple is read back below as data type, way of adding and value. The zero triple in the
    // first row stands between two real ones and must not show up in the sums.
    tables.Add<ResDef::DanYaoConfig>("DanYaoItemID\tAttrList\n21\t1,1,10 0,0,0 2,1,1\n22\t2,2,3\n23\t\n24\t\n");
    // At level 5 the second row of pill 21 counts, so its limit is 3 and not 1. A limit of 0 for
    // pill 23 means no limit, and pill 24 has no row that covers level 5.
    tables.Add<ResDef::DanYaoMaxUseCntConfig>(
        "DanYaoItemID\tMinLv\tMaxLv\tMaxUseCnt\n21\t1\t4\t1\n21\t5\t9\t3\n22\t1\t9\t3\n23\t1\t9\t0\n24\t20\t29\t5"
        "\n");
    tables.Add<ResDef::SameDanYaoAttrAddConfig>("DanYaoItemID\tUseCnt\tAddRate\n21\t2\t0.5\n21\t3\t1\n22\t9\t1\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    SetCurPlayer(MakeRef<PlayerData>());
    auto base = MakeRef<net::CSRoleBaseData>();
    base->Level = 5;
    CurPlayer()->UpdateRoleBaseData(*base, true);
    FuncOpenMgr::Instance().Init();
    JingJieSysNetMgr::Instance().Init();
    DanYaoNetMgr::Instance().Init();
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    for (uint32_t function : {219u, 220u}) opened->FuncOpenedList[opened->FuncOpenedCnt++] = function;
    Server.Receive(opened);
    GameEvent::AddListener<&RealmTest::OnPractice>(IJingJieUI_Event::OnJingJiePracticeSuccess, this);
    GameEvent::AddListener<&RealmTest::OnBreak>(IJingJieUI_Event::ThroughCoupleBack, this);
  }
  void OnPractice() { Heard += "practice "; }
  void OnBreak(bool isSuccess) { Heard += isSuccess ? "through " : "failed "; }

  void Tell(uint32_t level, uint32_t exp) {
    auto notify = MakeRef<net::CSJingJieDataNotify>();
    notify->Level = level;
    notify->Exp = exp;
    Server.Receive(notify);
  }
  // With isWhole the list replaces all earlier counts, so a pill that isn't named falls back to 0.
  // Without it only the named pills change.
  void TellPills(const std::vector<std::pair<uint32_t, uint32_t>>& eaten, bool isWhole) {
    auto notify = MakeRef<net::CSNotifyDanYaoUseData>();
    notify->Total = isWhole;
    for (auto [pill, count] : eaten) {
      // The count is still the index of the free slot here; the next line fills the same slot and
      // only then moves on.
      notify->DanYaoUseList[notify->DanYaoUseCnt]->DanYaoItemID = pill;
      notify->DanYaoUseList[notify->DanYaoUseCnt++]->UseCnt = count;
    }
    Server.Receive(notify);
  }
  // The item's ID also serves as the ID of its stack, so a second call for the same item sets its
  // count anew instead of adding to it. The case with one key, which comes after the case with
  // two, relies on this.
  static void Own(uint32_t item, uint32_t count) {
    net::CSBagData bag;
    bag.ItemCnt = 1;
    bag.ItemData[0]->ItemGID = bag.ItemData[0]->ItemID = item;
    bag.ItemData[0]->StackCnt = count;
    bag.ItemData[0]->ItemType = static_cast<uint8_t>(net::ItemType::ITEM_GOODS);
    bag.ItemData[0]->Detail->GoodsDetail = MakeRef<net::CSGoodsDetail>();
    CurPlayer()->UpdateBagItemData(bag);
  }
  static JingJieSysDataMgr& Realm() { return JingJieSysData(); }
  static DanYaoDataMgr& Pills() { return DanYaoDataMgr::Instance(); }

  ScriptedConnection Server;
  // Names of the events in the order they came, so one comparison checks both their number and
  // their order.
  std::string Heard;
};

// Ten steps need 10 * 2 = 20 of currency 10 and 10 * 5 = 50 gold, so 18 or 49 is too little. At
// level 2 with 100 of 100 the breakthrough is due instead: it takes 5 gold and two of item 8, and
// none of currency 10.
TEST_F(RealmTest, ItCallsForTenStepsOrTheBreakthrough) {
  const struct {
    const char* What;
    uint32_t Level, Exp, XiuWei, Gold, Keys;
    bool IsRed;
  } cases[] = {
      {"ten steps", 1, 0, 20, 50, 0, true},
      {"nine", 1, 0, 18, 50, 0, false},
      {"too little gold", 1, 0, 20, 49, 0, false},
      {"the last level of the realm isn't full", 2, 99, 20, 50, 0, true},
      {"it is: one step's gold and the items", 2, 100, 0, 5, 2, true},
      {"an item is missing", 2, 100, 20, 50, 1, false},
      {"the player's level is too low", 3, 0, 999, 999, 0, false},
      {"there is no next level", 4, 0, 999, 999, 9, false},
      {"no table knows the level", 7, 0, 999, 999, 9, false},
  };
  // The cases share one player, so each sets all five values and leaves nothing over from the case
  // before.
  for (const auto& each : cases) {
    CurPlayer()->UpdatePlayerCurrencyData(kXiuWei, each.XiuWei);
    CurPlayer()->UpdatePlayerCurrencyData(kGold, each.Gold);
    Own(kKey, each.Keys);
    Tell(each.Level, each.Exp);
    EXPECT_EQ(Realm().CheckXiuLianRed(), each.IsRed) << each.What;
  }
}

TEST_F(RealmTest, StepsFollowEachOtherWithoutWaiting) {
  JingJieSysNetMgr::Instance().SendJingJiePracticeReq(10);
  JingJieSysNetMgr::Instance().SendJingJiePracticeReq(1);
  // The second request has gone out although the first has no reply yet.
  EXPECT_EQ(Server.Last<net::CSJingJiePracticeReq>()->Num, 1);
  Server.Receive(MakeRef<net::CSJingJiePracticeRes>());
  Server.Receive(MakeRef<net::CSJingJiePracticeRes>());
  auto refused = MakeRef<net::CSJingJiePracticeRes>();
  // A result other than 0 is a refusal and raises no event, which is why Heard holds "practice"
  // only twice after three replies.
  refused->Result->Ret = 7;
  Server.Receive(refused);
  auto through = MakeRef<net::CSJingJiePojingRes>();
  Server.Receive(through);
  // The same reply is sent twice: first with IsSucc still 0, which is heard as a failure, then
  // with 1.
  through->IsSucc = 1;
  Server.Receive(through);
  EXPECT_EQ(Heard, "practice practice failed through ");
}

TEST_F(RealmTest, PillsAreLimitedByThePlayersLevel) {
  for (uint32_t pill : {kStrong, kTough, kFree, kNowhere}) Own(pill, 1);
  // Three of pill 21 reach its limit of 3 at level 5, while 90 of pill 23 reach none.
  TellPills({{kStrong, 3}, {kFree, 90}}, true);
  EXPECT_FALSE(Pills().CheckCanEatingById(kStrong));
  EXPECT_TRUE(Pills().CheckCanEatingById(kTough)) << "none was eaten yet";
  EXPECT_TRUE(Pills().CheckCanEatingById(kFree)) << "there is no end";
  EXPECT_FALSE(Pills().CheckCanEatingById(kNowhere)) << "not at this level";
  EXPECT_TRUE(Pills().CheckCanEating());
  // A partial notice lowers pill 21 to 2, which is below 3 again, and leaves the 90 of pill 23
  // alone.
  TellPills({{kStrong, 2}}, false);
  EXPECT_TRUE(Pills().CheckCanEatingById(kStrong));
  EXPECT_EQ(Pills().GetDanYaoUseCnt(kFree), 90u) << "it wasn't named";
  TellPills({}, true);
  EXPECT_EQ(Pills().GetDanYaoUseCnt(kFree), 0u);
}

TEST_F(RealmTest, ManyPillsOfOneKindGiveMore) {
  auto sums = [] {
    std::string text;
    for (const auto& sum : Pills().GetAttrSums())
      text += Format("{0}:{1}:{2} ", sum.DataType, sum.AddType, sum.Value);
    return text;
  };
  TellPills({{kStrong, 1}}, true);
  EXPECT_EQ(sums(), "1:1:10 2:1:1 ");
  // Two uses reach the step with rate 0.5: 10 * 2 * 1.5 = 30. The second attribute stays at 1 * 2
  // = 2.
  TellPills({{kStrong, 2}}, true);
  EXPECT_EQ(sums(), "1:1:30 2:1:2 ");
  // Four uses keep the rate of the step at 3: 10 * 4 * 2 = 80. The 10 fits 1 * 4 without a bonus
  // plus 3 * 2 from pill 22, whose only step is listed at 9 uses but counts from the first. Pill
  // 999 is in no table and adds nothing.
  TellPills({{kStrong, 4}, {kTough, 1}, {999, 1}}, true);
  EXPECT_EQ(sums(), "1:1:80 2:1:10 ") << "a single step applies at once; the first way of adding stays";
}
}  // namespace
