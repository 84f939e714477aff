/*
 * Tests the stamina and team pass windows from end to end: a scripted server feeds in pass
 * messages, the windows draw them, and taps are checked against the requests that go out. The
 * fixture prepares tables, layouts and managers, and its helpers open activities and send a pass
 * as a config followed by a player's record. The tests then let UI time run where a window has to
 * catch up, and read texts, scroll positions or the last request. The page types below exist so
 * that each rule for scrolling a reward list can be tried on the same data.
 */
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/tables/test_tables.h"
#include "core/singleton/game_parts.h"
#include "engine/ui/camera.h"
#include "engine/ui/pointer.h"
#include "engine/ui/text.h"
#include "features/shop/passes/pass_page.h"
#include "features/shop/passes/pass_windows.h"
#include "game/data/open_activities.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/text/time_util.h"
#include "proto/battle_pass.h"
#include "proto/guide.h"
#include "proto/item.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

using ResDef::ActivityType;
using ResDef::FuncType;

void InGame_passes();

namespace {
constexpr int32_t kNow = 1'000'000, kDay = 86400;
const std::string kPage = "ZhanLingMainUI/Panel/m_tfPages/TiLiZhanLingPage/";

// The three page types differ chiefly in Leads, the rule for where the reward list stands when it
// opens; RestingPage keeps the default.
struct MovingPage : PassPage {
  MovingPage() : PassPage({.Activity = kTeamPass, .SellsHere = false, .Leads = PassListLeads::MovesOn}) {}
};

struct RestingPage : PassPage {
  RestingPage() : PassPage({.Activity = kTeamPass}) {}
};

struct StillPage : PassPage {
  StillPage() : PassPage({.Activity = kTeamPass, .Leads = PassListLeads::Nowhere}) {}
};

struct PassWindows : TestUI {
  static void SetUpTestSuite() {
    // Static, so the rows outlive this function and are still there when the tests run.
    static TestTables tables;
    tables.Add<ResDef::FuncOpenConfig>("FuncID\tFuncNameID\n630\tStamina\n707\tTeam\n708\tBeasts\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/shop/passes");
    // A static initialiser runs once, while SetUp runs before every test, so windows, layouts and
    // listeners aren't registered again. The loop reaches just the controllers that exist by then,
    // so it has to follow InGame_passes.
    static const bool done = [] {
      InGame_passes();
      Layouts::AddText(
          "moving_page.ui",
          "widget MovingPage : PassPage\nwidget RestingPage : PassPage\nwidget StillPage : PassPage\n");
      for (auto& [name, entry] : GameParts<IUiController>::All()) entry.Instance().RegUIMessage();
      return true;
    }();
    ASSERT_TRUE(done);
    // Time is put back to kNow for each test, because Tell places the end of the round relative to
    // it.
    TimeUtil::SetServerTime(kNow, 0);
    FuncOpenMgr::Instance().Init();
    TiLiZhanLingNetMgr::Instance().Init();
  }
  // Plays the server's part in making passes available: first the list of opened functions, then
  // the activities that belong to them.
  void Offer(std::initializer_list<std::pair<FuncType, ActivityType>> passes) {
    auto functions = MakeRef<net::CSGuideFuncOpenedRes>();
    std::vector<ActivityType> activities;
    for (auto [function, activity] : passes) {
      // The count serves as the next free index and grows with each entry, so list and count stay
      // in step.
      functions->FuncOpenedList[functions->FuncOpenedCnt++] = static_cast<uint32_t>(function);
      activities.push_back(activity);
    }
    Server.Receive(functions);
    OpenActivities(activities);
  }
  // Twenty levels that take 100 and give `each` of something in each column (0: no reward). `opensAfter`: days of
  // the round until levels are sold. The player has claimed the first `claimed` levels.
  void Tell(ActivityType activity, uint32_t level, bool star, int32_t opensAfter = 0, int32_t each = 1,
            uint32_t claimed = 0) {
    auto config = MakeRef<net::CSNotifyZhanLingCfg>();
    auto record = MakeRef<net::CSNotifyZhanLingData>();
    config->ActivityType = record->ActivityType = static_cast<int32_t>(activity);
    config->BaseCfgCnt = 1;
    config->BaseCfgList[0]->RoundDays = 10;
    config->BaseCfgList[0]->BuyScoreOpenDay = opensAfter;
    for (uint32_t i = 1; i <= 20; ++i) {
      net::CSZhanLingLevelCfgEntry& row = *config->LevelCfgList[config->LevelCfgCnt++];
      row.Level = i;
      row.UpNeedScore = 100;
      // Level 10 is the only recommended one; the tests look for its number and for the moment it
      // disappears.
      row.IsRecommend = i == 10;
      for (const auto& list : {row.NormalBootyList, row.StarBootyList, row.SuperBootyList}) {
        // The comparison gives 1 or 0, so with `each` at 0 the list counts as empty although its
        // first item is still filled in below.
        list->AwardItemCnt = each > 0;
        list->AwardItem[0]->AwardItemType = 1;
        list->AwardItem[0]->AwardItemID = 7;
        list->AwardItem[0]->AwardItemCnt = each;
      }
    }
    record->Level = level;
    record->Score = 30;
    // Claims in the free column come first, then those in the star column. With claimed = 8 and
    // star, i = 0..7 gives levels 1..8 of type 1 and i = 8..15 gives levels 1..8 of type 2. With
    // claimed = 0 the loop never starts, so the remainder by zero isn't reached.
    for (uint32_t i = 0; i < claimed * (star ? 2 : 1); ++i) {
      net::CSZhanLingAwardEntry& award = *record->AwardList[record->AwardCnt++];
      award.Level = i % claimed + 1;
      award.AwardType = i < claimed ? 1 : 2;
    }
    record->BuyStar = star;
    record->CurrRoundEndTime = kNow + 8 * kDay;  // the round began two days ago
    Server.Receive(config);
    Server.Receive(record);
  }
  static bool IsOpen(const char* name) { return Mgr().GetUIWindowByType(name) != nullptr; }

  ScriptedConnection Server;
};
}  // namespace

TEST_F(PassWindows, ATapClaimsWhatIsReachedAndOwned) {
  Offer({{FuncType::FUNC_TYPE_ZL_MXZN, kStaminaPass}});
  Tell(kStaminaPass, 3, false);
  OpenWindow("ZhanLingMainUI", {1, 0});
  Run(0.5f);
  // The player opened the window with a tap, and a second quick tap in the same place must not buy
  // anything. After half a second the button still has to count as too new there.
  const Node& buy = Pointer::Find(kPage + "m_tfFoot/m_btnBuyBest");
  EXPECT_TRUE(Pointer::IsTooNew(buy, MiddleOnScreen(buy))) << "he has tapped there to see the pass";
  EXPECT_EQ(Read(kPage + "m_imgLevelMsg/m_textLevel"), "3");
  EXPECT_EQ(Read(kPage + "m_goRecommendNode/m_itemRecommend/m_imgLevel/m_textLevel"), "10");
  const std::string row = kPage + "m_scrollReward/Content/PassRow/";
  // The path finds the first PassRow, so the claim is for level 1, and type 1 is the free column.
  Pointer::Tap(row + "m_itemFree/m_itemReward");
  const auto claim = Server.Last<net::CSZhanLingRecvAwardReq>();
  ASSERT_TRUE(claim);
  EXPECT_EQ(claim->Level, 1u);
  EXPECT_EQ(claim->AwardType, 1);
  // The star column is locked until it is bought.
  const size_t sent = Server.Sent.size();
  // Last would still return the earlier claim, so the number of sent messages shows that this tap
  // sent nothing.
  Pointer::Tap(row + "m_itemStar/m_itemReward");
  EXPECT_EQ(Server.Sent.size(), sent);
  Tell(kStaminaPass, 3, true);
  Run(0.1f);
  Pointer::Tap(row + "m_itemStar/m_itemReward");
  EXPECT_EQ(Server.Last<net::CSZhanLingRecvAwardReq>()->AwardType, 2);
  // A row that showed another level doesn't keep its rewards.
  Tell(kStaminaPass, 3, true, 0, 0);
  Run(0.1f);
  // With no items in any column the reward node must be gone from the reused row, and tapping a
  // path that leads nowhere throws.
  EXPECT_THROW(Pointer::Tap(row + "m_itemStar/m_itemReward"), GameError);
}

// Goes through the awkward orders: a window without any data, a record without its config and with
// a level far beyond any list, and taps after logout has cleared the data. The last taps have no
// expectation of their own; the test passes if nothing throws or crashes.
TEST_F(PassWindows, APassBeforeItsDataOrWithoutLevelsHarmsNobody) {
  Offer({{FuncType::FUNC_TYPE_ZL_MXZN, kStaminaPass}});
  OpenWindow("ZhanLingMainUI", {3});
  Run(0.2f);
  auto record = MakeRef<net::CSNotifyZhanLingData>();
  record->ActivityType = static_cast<int32_t>(kStaminaPass);
  record->Level = 900;
  Server.Receive(record);
  Run(0.2f);
  EXPECT_EQ(Read(kPage + "m_imgLevelMsg/m_textLevel"), "900");
  TiLiZhanLingDataMgr::Instance().OnRoleLogout();
  Pointer::Tap(kPage + "m_tfFoot/m_btnOneKeyGet");
  Pointer::Tap(kPage + "m_tfFoot/m_btnBuyStar");
  Run(0.2f);
}

TEST_F(PassWindows, AListThatMovesOnLeadsToWhatCanBeClaimed) {
  Tell(kTeamPass, 1, false);
  const auto window = Mgr().ShowWindow<TeamZhanLingBuyLevelUI>();
  const auto page = window->CreateWidgetByType<MovingPage>(window->m_go);
  // A normalized y of 1 is the top of the list and 0 its bottom.
  const auto firstSeen = [&] { return page->m_scrollReward->NormalizedPosition().y; };
  Run(0.1f);
  EXPECT_FLOAT_EQ(firstSeen(), 1);
  EXPECT_TRUE(page->m_goRecommendNode->ActiveSelf());
  // At level 15 with nothing claimed, level 1 is still the first reward to fetch, so the list
  // stays at its top. Once 15 levels are claimed it has to move past the middle.
  Tell(kTeamPass, 15, false);  // with all rewards to claim
  Run(0.1f);
  EXPECT_FLOAT_EQ(firstSeen(), 1);
  Tell(kTeamPass, 15, false, 0, 1, 15);
  Run(0.1f);
  EXPECT_LT(firstSeen(), 0.5f);
  EXPECT_FALSE(page->m_goRecommendNode->ActiveSelf()) << "the great level 10 is behind him";
}

TEST_F(PassWindows, WithAllClaimedAListOpensAtHisLevelAfterItOrAtItsTop) {
  Tell(kTeamPass, 8, true, 0, 1, 8);
  const auto window = Mgr().ShowWindow<TeamZhanLingBuyLevelUI>();
  const auto moving = window->CreateWidgetByType<MovingPage>(window->m_go);
  const auto resting = window->CreateWidgetByType<RestingPage>(window->m_go);
  const auto still = window->CreateWidgetByType<StillPage>(window->m_go);
  // Turns the normalized position into the distance scrolled: the share that has been passed,
  // times the height by which the content exceeds its viewport.
  const auto passed = [](const PassPage& page) {
    const ScrollView& rows = *page.m_scrollReward;
    return (1 - rows.NormalizedPosition().y) * (rows.Content->Size().y - rows.Content->Parent()->Size().y);
  };
  // Tell sends twenty levels, so a twentieth of the content is one row.
  const float row = moving->m_scrollReward->Content->Size().y / 20;
  // Seven rows passed puts level 8, the player's own, on top; eight rows puts level 9 there; none
  // leaves level 1. A quarter of a row is allowed for spacing.
  EXPECT_NEAR(passed(*moving), 7 * row, row / 4);
  EXPECT_NEAR(passed(*resting), 8 * row, row / 4);
  EXPECT_NEAR(passed(*still), 0, row / 4);
}

TEST_F(PassWindows, LevelsAreSoldFromTheirDayOnUpToTheLastOne) {
  const struct {
    uint32_t Level;
    int32_t OpensAfter;
    bool IsSold;
  } cases[] = {{3, 5, false}, {3, 2, false}, {20, 1, false}, {19, 1, true}};
  OpenActivities({kTeamPass});
  for (const auto& each : cases) {
    Tell(kTeamPass, each.Level, false, each.OpensAfter);
    GameEvent::Get<ITeamUI>().OpenTeamZhanLingBuyLevelUI();
    Run(0.3f);
    // The pointer difference prints the index of the case that failed.
    EXPECT_EQ(IsOpen("TeamZhanLingBuyLevelUI"), each.IsSold) << &each - cases;
  }
  Pointer::Tap("TeamZhanLingBuyLevelUI/Panel/m_btnOk");
  EXPECT_EQ(Server.Last<net::CSZhanLingForceUpLvReq>()->Level, 20u);
}

TEST_F(PassWindows, LevelsAreBoughtInTheRoundThatIsShown) {
  const auto open = [this] {
    OpenActivities({kTeamPass});
    Tell(kTeamPass, 3, false, 1);
    GameEvent::Get<ITeamUI>().OpenTeamZhanLingBuyLevelUI();
    Run(0.3f);
  };
  open();
  Tell(kTeamPass, 5, false, 1);  // he has finished stages meanwhile
  Pointer::Tap("TeamZhanLingBuyLevelUI/Panel/m_btnOk");
  // The request follows the newest record, 5 + 1 = 6, and not the level 3 with which the window
  // opened.
  EXPECT_EQ(Server.Last<net::CSZhanLingForceUpLvReq>()->Level, 6u);

  const size_t sent = Server.Sent.size();
  open();
  auto next = MakeRef<net::CSNotifyZhanLingData>();
  next->ActivityType = static_cast<int32_t>(kTeamPass);
  next->Level = 1;
  // Ten days after the end that Tell sends, which is one full round later, so the open window
  // belongs to a round that is over.
  next->CurrRoundEndTime = kNow + 18 * kDay;
  Server.Receive(next);
  Run(0.3f);
  EXPECT_FALSE(IsOpen("TeamZhanLingBuyLevelUI")) << "the next round has begun";

  open();
  OpenActivities({});
  Pointer::Tap("TeamZhanLingBuyLevelUI/Panel/m_btnOk");
  // The count was taken before both reopenings, so this covers the change of round as well as the
  // closed activity.
  EXPECT_EQ(Server.Sent.size(), sent) << "there is none any more";
}

// Twenty levels with 1 item each add up to 20 for the stamina pass, while the team pass gives 2
// each and would show 40. The team data arrives after the choice, and neither window may switch to
// it.
TEST_F(PassWindows, HePaysForThePassThatHeHasChosenWhateverOthersChange) {
  Tell(kStaminaPass, 3, false, 0, 1);
  Mgr().ShowWindowAsync<ZhanLingBuyUI>([](auto window) { window->ShowPass(kStaminaPass); });
  Mgr().ShowWindowAsync<TeamZhanLingBuyUI>([](auto window) { window->ShowPass(kStaminaPass); });
  Tell(kTeamPass, 3, true, 0, 2);
  Run(0.3f);
  const auto reads = [](const char* window, std::string_view words) {
    // A std::function, because the lambda has to call itself by name to search the nodes below. It
    // matches whole texts only, so "20" isn't found inside a longer one.
    const std::function<bool(const Node&)> has = [&](const Node& node) {
      const Text* text = node.Get<Text>();
      const auto& below = node.Children();
      return (text && text->GetText() == words) ||
             std::any_of(below.begin(), below.end(), [&](auto* child) { return has(*child); });
    };
    return has(*Mgr().GetUIWindowByType(window)->m_go);
  };
  for (const char* window : {"ZhanLingBuyUI", "TeamZhanLingBuyUI"}) {
    EXPECT_TRUE(reads(window, "20"));
    EXPECT_FALSE(reads(window, "40"));
  }
}
