/*
 * Tests the benefit pages as widgets in an otherwise empty window, without the real tabs. Messages
 * are handed straight to the data managers, and the tests read what the widgets show or what
 * ScriptedConnection has recorded as sent. The server time is set to kNow, so end and claim times
 * can be placed around it.
 */
#include "game/benefit/benefits.h"
#include "features/shop/benefits/pages.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/own_money.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/invite.h"
#include "proto/login_award.h"
#include "proto/role_data.h"
#include "ui/window/test_ui.h"

namespace {
struct BenefitWindow : UIWindow {};

struct BenefitPages : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/shop/passes", "features/shop/benefits"}) Layouts::AddFolder(folder);
    Layouts::AddText("benefits_test.ui", "window BenefitWindow\n");
    TimeUtil::SetServerTime(kNow, 0);
    SetCurPlayer(MakeRef<PlayerData>());
    Window = Mgr().ShowWindow<BenefitWindow>();
  }
  void TearDown() override {
    // The player goes last, so that he is still there while TestUI tears down.
    TestUI::TearDown();
    SetCurPlayer(nullptr);
  }

  static constexpr uint32_t kNow = 1'000'000;
  ScriptedConnection Server;
  Handle<BenefitWindow> Window;
};

TEST_F(BenefitPages, ACardIsClaimedOnceADay) {
  auto config = MakeRef<net::CSNotifyMonthCardCfg>();
  auto cards = MakeRef<net::CSNotifyMonthCardData>();
  config->CardCnt = cards->MonthCardCnt = 1;
  config->CardList[0]->Type = cards->MonthCardList[0]->Type = 1;
  // A card that ends after the server time counts as bought, so the buy button is hidden.
  cards->MonthCardList[0]->EndTime = kNow + 60;
  MonthlyCards().OnNotifyMonthlyCardCfg(config);
  MonthlyCards().OnNotifyMonthlyCardData(cards);
  const Handle<MonthlyCardItemWidget> card = Window->CreateWidgetByType<MonthlyCardItemWidget>();
  card->ShowCard(net::MonthlyCardType::Normal);
  EXPECT_FALSE(card->m_btnBuy->GetNode()->ActiveSelf());
  card->OnClickClaimBtn();
  EXPECT_EQ(Server.Last<net::CSRecvMonthCardAwardReq>()->Type, 1u);

  // A claim at kNow counts for today, so the second tap must send nothing.
  cards->MonthCardList[0]->RecvTime = kNow;
  MonthlyCards().OnNotifyMonthlyCardData(cards);
  const size_t sent = Server.Sent.size();
  card->OnClickClaimBtn();
  EXPECT_EQ(Server.Sent.size(), sent);
}

// The server tells of the new day before this device's clock has come to it.
TEST_F(BenefitPages, AtMidnightACardCanBeClaimedAgain) {
  // kNow is 49600 seconds into its day, so kMidnight is 1000000 - 49600 + 86400 = 1036800.
  constexpr uint32_t kDay = 86400, kMidnight = kNow - kNow % kDay + kDay;
  auto config = MakeRef<net::CSNotifyMonthCardCfg>();
  auto cards = MakeRef<net::CSNotifyMonthCardData>();
  config->CardCnt = cards->MonthCardCnt = 1;
  config->CardList[0]->Type = cards->MonthCardList[0]->Type = 1;
  cards->MonthCardList[0]->EndTime = kMidnight + kDay;
  cards->MonthCardList[0]->RecvTime = kNow;
  MonthlyCards().OnNotifyMonthlyCardCfg(config);
  const Handle<MonthlyCardPage> page = Window->CreateWidgetByType<MonthlyCardPage>();
  const Text& claim = *page->m_itemNormal->FindBelow("m_textClaim")->Get<Text>();
  for (uint32_t now : {kMidnight - 1, kMidnight}) {
    TimeUtil::SetServerTime(now, 0);
    // The data is told before midnight alone; at midnight OnUpdate must bring the change by
    // itself.
    if (now < kMidnight) MonthlyCards().OnNotifyMonthlyCardData(cards);
    MonthlyCards().OnUpdate();
    Run(0.1f);
    EXPECT_EQ(claim.GetText(), G::R(now < kMidnight ? 20110004 : 20260004));
  }
}

// ShowMarks writes the score before it looks for card data, and a change of money refreshes the
// page, so 60 appears without a new card message.
TEST_F(BenefitPages, TheScoreOfCardsMayComeAfterTheCards) {
  const Handle<MonthlyCardPage> page = Window->CreateWidgetByType<MonthlyCardPage>();
  Run(0.1f);
  EXPECT_EQ(page->m_textCurNum->GetText(), "0");
  OwnMoney(6, 60);
  Run(0.1f);
  EXPECT_EQ(page->m_textCurNum->GetText(), "60");
}

TEST_F(BenefitPages, FriendsWhoCameFillTheBarAndOpenBoxes) {
  auto config = MakeRef<net::CSNotifyKZPInviteCfg>();
  for (int32_t friends : {5, 10, 20, 30}) {
    config->ProgressAwardCfgList[static_cast<size_t>(config->ProgressAwardCfgCnt++)]->AccountCnt = friends;
  }
  auto data = MakeRef<net::CSNotifyKZPInviteData>();
  data->Progress = 15;
  data->ProgressAwardDataCnt = 1;
  data->ProgressAwardDataList[0] = 5;
  WelfareData().SetWechatInviteCfg(config);
  WelfareData().SetWechatInviteData(data);
  const Handle<WXLaXinPage> page = Window->CreateWidgetByType<WXLaXinPage>();
  const Node &bar = *page->m_go->FindBelow("m_sliderValue"), &place = *page->m_go->FindBelow("m_tfBoxes");
  // The boxes stand at equal distances. Fifteen friends have passed 5 and 10 and are halfway to
  // 20, so 2.5 of 4 parts are filled. Both widths enter, since the bar and the place of the boxes
  // may differ in size.
  EXPECT_FLOAT_EQ(bar.Get<Slider>()->Part() * bar.Size().x / place.Size().x, 2.5f / 4);
  Run(0.1f);
  const std::vector<Node*>& boxes = place.Children();
  // The four boxes are the last children, so the third from the end is the one for 10 friends.
  Pointer::Tap(*boxes[boxes.size() - 3]);
  EXPECT_EQ(Server.Last<net::CSKZPInviteProgressAwardReq>()->Progress, 10u);
}
}  // namespace
