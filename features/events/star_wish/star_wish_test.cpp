/*
 * Plays the wish page in a small window against a scripted server, which feeds it notices and
 * records what it sends. SetUp brings a pool and a free wish before the page is shown, so each
 * test starts from a filled page. The tests then check which taps send a request and which ask for
 * payment, how the rest of the needed value is shown, and when rewards appear.
 */
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "core/singleton/game_parts.h"
#include "engine/ui/text.h"
#include "features/events/star_wish/wish_page.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/open_activities.h"
#include "game/event/IStarSkyWishUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/summons/star_sky_wish.h"
#include "proto/wishing_well.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/test_ui.h"

namespace {
constexpr int32_t kTicket = 3811;
struct StarWindow : UIWindow {};

struct StarWishes : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::GoodsConfig>("ItemID\tNameTextId\n3811\tTicket\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    // A static initialiser runs once in the process, while SetUp runs before each test; the
    // layouts are thus added a single time.
    static const bool done = [] {
      Layouts::AddFolder("features/events/star_wish");
      Layouts::AddText("star_wish_test.ui",
                       "window StarWindow\n  m_rectContent\n    Pages\n    m_goMask img=shade off\n");
      return true;
    }();
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    OpenActivities({ResDef::ActivityType::ACTIVITY_TYPE_WISHING_WELL_LIMIT_TIME});
    StarSkyWishNetMgr::Instance().Init();
    auto pool = MakeRef<net::CSNotifyWishingWellConfig>();
    // Both wishes take the same ticket and the player is given none, so whatever isn't free must
    // end in a question.
    pool->CostItemID = pool->TenCostItemID = kTicket;
    pool->CostItemCnt = 1;
    pool->TenCostItemCnt = 3;
    pool->TenCostMoneyType = 3;
    pool->TenCostMoneyCnt = 1005;
    // With 0 here Wish would send no request and put no question when tickets are missing.
    pool->Replenish = 1;
    Server.Receive(pool);
    TellWishes(1);
    GameEvent::AddListener(ICommUI_Event::ShowTipTitleConfirmUI,
                           Delegate<void(Ref<ButtonTipTitleConfirmUIParam>)>::Fn(
                               this, [this](Ref<ButtonTipTitleConfirmUIParam> asked) { Question = asked; }));
    Window = Mgr().ShowWindow<StarWindow>();
    Pages = MakeRef<SwitchPageMgr>(nullptr, Window->FindChild("m_rectContent/Pages"), Window.Get());
    Pages->BindChildPage<StarSkyWishPage>(0, "stars");
    // 0 is StarSkyWish, the one value with which OnPageShowed fills the page.
    Pages->SwichPage(0);
  }
  void TellWishes(uint8_t isFree) {
    auto data = MakeRef<net::CSNotifyWishingWellData>();
    data->IsFree = isFree;
    Server.Receive(data);
  }
  // How many wishes are sent; 0: none.
  uint32_t Tap(const char* button) {
    // Forgets earlier requests, so that Last can find only what this tap has sent.
    Server.Sent.clear();
    Pointer::Tap(std::string("StarWindow/m_rectContent/Pages/StarSkyWishPage/") + button);
    const auto asked = Server.Last<net::CSWishingWellReq>();
    return asked ? asked->BuyCnt : 0;
  }

  ScriptedConnection Server;
  Handle<StarWindow> Window;
  Ref<SwitchPageMgr> Pages;
  Ref<ButtonTipTitleConfirmUIParam> Question;
};

TEST_F(StarWishes, OnlyASingleWishIsFreeAndMissingTicketsAreOfferedForDiamonds) {
  EXPECT_EQ(Tap("m_itemOne"), 1u);
  EXPECT_FALSE(Question);
  EXPECT_EQ(Tap("m_itemTen"), 0u);
  ASSERT_TRUE(Question);
  TellWishes(0);
  Question = nullptr;
  Run(0.7f);  // a double tap wishes once
  EXPECT_EQ(Tap("m_itemOne"), 0u);
  EXPECT_TRUE(Question);
}

TEST_F(StarWishes, ANeedThatIsExceededCountsAsReached) {
  auto prizes = MakeRef<net::CSNotifyWishingWellBigConfig>();
  prizes->BigPrizeCnt = 1;
  prizes->BigPrizeList[0]->BootyID = 5;
  prizes->BigPrizeList[0]->NeedWishingValue = 30;
  // The prizes must be known before the data arrives, as the refresh that follows looks booty 5 up
  // among them.
  Server.Receive(prizes);
  auto data = MakeRef<net::CSNotifyWishingWellData>();
  data->WishingValue = 31;
  data->BootyCnt = 1;
  data->BootyList[0]->BootyID = 5;
  data->BootyList[0]->IsBigPrize = 1;
  Server.Receive(data);
  const std::string tip = Window->m_go->FindBelow("m_textTips")->Get<Text>()->GetText();
  // Without the cap 30 - 31 would wrap round to 4294967295 in uint32_t.
  EXPECT_EQ(tip.find("4294"), std::string::npos) << tip;
}

TEST_F(StarWishes, WhatTheyBringIsShownOnceHoweverTheyStop) {
  StarSkyWishDataMgr::Instance().SkipAnim = false;
  int32_t shown = 0;
  GameEvent::AddListener(ICommUI_Event::ShowGetRewardUI,
                         Delegate<void(Ref<net::CSBootyAwardList>, bool, bool)>::Fn(
                             this, [&](const Ref<net::CSBootyAwardList>&, bool, bool) { ++shown; }));
  const auto turn = [] { GameEvent::Get<IStarSkyWishUI>().OnPickRes(MakeRef<net::CSBootyAwardList>()); };
  turn();
  EXPECT_THROW(Tap("m_itemOne"), GameError) << "one wish at a time";
  EXPECT_EQ(shown, 0);
  // Longer than the 1.42 seconds after which ShowRewards is due.
  Run(2);
  EXPECT_EQ(shown, 1);
  EXPECT_EQ(Tap("m_itemOne"), 1u);

  turn();
  // The window closes while the rewards still wait, so OnDestroy has to show them; the later Run
  // proves that no timer shows them again.
  Mgr().CloseWindow<StarWindow>();
  EXPECT_EQ(shown, 2);
  Run(2);
  EXPECT_EQ(shown, 2);
}
}  // namespace
