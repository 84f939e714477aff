/*
 * Checks that hasty taps neither close nor buy an offer that has just appeared, that the end of
 * the gifts is reported once, and that the figure on the main button moves with its page. Messages
 * come in through a scripted connection and time passes by Run, so the data takes the path it
 * takes in the game. The fixture counts in Ends how often the gifts have reported their end.
 */
#include "config/rows/effect.h"
#include "config/rows/function.h"
#include "config/tables/test_tables.h"
#include "engine/effects/clips.h"
#include "engine/ui/camera.h"
#include "features/shop/offers/windows.h"
#include "game/event/ICommUI.h"
#include "game/event/ITargetGiftUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/text/time_util.h"
#include "game/welfare/welfare_data_mgr.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/first_recharge.h"
#include "proto/guide.h"
#include "proto/recharge.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/test_ui.h"

void InGame_offers();

namespace {
constexpr uint32_t kNow = 1'000'000, kDiamonds = 3;

// An empty frame for the main button; the last test gives it a layout as text.
struct ButtonWindow : UIWindow {};

struct Offers : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/shop/offers");
    SetCurPlayer(MakeRef<PlayerData>());
    TimeUtil::SetServerTime(kNow, 0);
    WelfareNetMgr::Instance().Init();
    GameEvent::AddListener<&Offers::OnEnd>(ITargetGiftUI_Event::OnTargetGiftUIRealClose, this);
  }
  void OnEnd() { ++Ends; }
  // Sends all gifts in one message, with the id also used as the type. Reach({6, 7}) fills entries
  // 0 and 1 and leaves TypeCnt at 2. They are reached at kNow, the server time set in SetUp.
  void Reach(std::initializer_list<uint32_t> ids) {
    auto gifts = MakeRef<net::CSNotifyTargetGiftData>();
    for (uint32_t id : ids) {
      net::CSTargetGiftEntry& gift = *gifts->TargetGiftList[gifts->TypeCnt++];
      gift.GiftID = gift.Type = id;
      gift.ReachTime = kNow;
      gift.CurrencyType = kDiamonds;
    }
    Server.Receive(gifts);
  }
  Handle<TargetGiftUI> PopUp() {
    const auto gift = WelfareData().TryDequeueToBeShowTargetGiftEntry();
    // The capture by reference and the GetWindow right after both rely on the window being ready
    // at once in tests.
    Mgr().ShowWindowAsync<TargetGiftUI>([&](Handle<TargetGiftUI> window) { window->Init(gift->GiftID, true); });
    return Mgr().GetWindow<TargetGiftUI>();
  }
  ScriptedConnection Server;
  int32_t Ends = 0;
};

TEST_F(Offers, ASecondQuickTapDoesNotCloseTheNextGift) {
  Reach({6, 7});
  const Handle<TargetGiftUI> window = PopUp();
  // The taps fall at 0.5, 0.7 and 1.0 seconds. The first closes the first gift, the second comes
  // too soon after it and must leave the next one open, and the third closes that. Ends is read
  // before each tap, so a gift closed too early would show at the third.
  for (const float after : {0.5f, 0.2f, 0.3f}) {
    Run(after);
    EXPECT_EQ(Ends, 0);
    const Vec2 beside = MiddleOnScreen(*window->m_btnEmptyClose->GetNode());
    InputState tap;
    // Press and release arrive in one read, which makes a whole tap without any time passing.
    tap.Touches = {{1, Touch::Phase::Began, beside}, {1, Touch::Phase::Ended, beside}};
    Pointer::Read(tap);
  }
  EXPECT_EQ(Ends, 1);
}

TEST_F(Offers, AGiftThatComesByItselfIsBoughtByNoHastyTap) {
  Reach({6, 7});
  const Handle<TargetGiftUI> window = PopUp();
  const auto buysAfter = [&](float seconds) {
    Run(seconds);
    // A purchase shows as a message sent to the server, so the number of messages before and after
    // the tap is enough.
    const size_t before = Server.Sent.size();
    const Vec2 at = MiddleOnScreen(*window->m_btnBuy->GetNode());
    InputState tap;
    tap.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    Pointer::Read(tap);
    return Server.Sent.size() != before;
  };
  // The taps come 0.4, 0.8 and 1.5 seconds after a gift appears, and just the last may buy. The
  // second round shows that the wait starts again for a gift that follows in the same window.
  for (const char* which : {"the first", "the one that follows in its place"}) {
    EXPECT_FALSE(buysAfter(0.4f)) << which;
    EXPECT_FALSE(buysAfter(0.4f)) << which;
    EXPECT_TRUE(buysAfter(0.7f)) << which;
    window->OnClickEmptyCloseBtn();
  }
}

TEST_F(Offers, WhatComesAfterGiftsGoesOnOnceHoweverTheyClose) {
  Reach({1, 2});
  Handle<TargetGiftUI> window = PopUp();
  ASSERT_TRUE(window);
  window->OnClickEmptyCloseBtn();  // the next gift follows in the same window
  // The handle would be empty if the window had gone, so this shows that it stayed for the second
  // gift.
  ASSERT_TRUE(window);
  EXPECT_EQ(Ends, 0);
  window->OnClickEmptyCloseBtn();
  EXPECT_EQ(Ends, 1);

  Reach({4, 5});
  // Closes the whole window while another gift is waiting. The end is still reported once, so Ends
  // goes from 1 to 2 and not to 3.
  PopUp()->Close();  // as the back key does
  EXPECT_EQ(Ends, 2);
}

// It comes up by itself where he taps news of a battle away. After the last reward of a tier the next one is for
// sale at the same place. Who turns to it himself sees that.
TEST_F(Offers, NobodyPaysForAFirstChargeThatHasOnlyJustComeThere) {
  const auto tiers = MakeRef<net::CSNotifyFirstKJActCfg>();
  const auto data = MakeRef<net::CSNotifyFirstKJActData>();
  for (uint32_t tier : {1, 2, 3}) {
    const auto& row = tiers->CfgList[tiers->CfgCnt++];
    row->DangWei = tier;
    row->TotalAwardDays = 1;
    const auto& state = data->DataList[data->DataCnt++];
    state->DangWei = tier;
    // Sets both fields to 1, 0, 1 for tiers 1, 2 and 3: tier 2 is the one still to be paid for,
    // the others have a reward ready.
    state->ActiveTime = state->State = tier != 2;
  }
  Server.Receive(tiers);
  Server.Receive(data);
  Mgr().ShowWindowAsync<FirstChargeUI>([](Handle<FirstChargeUI> window) { window->Init(2); });
  const std::string window = "FirstChargeUI/m_rectContainer/";
  // Also checks that the pay button is there, since a hidden one would make the answer about its
  // newness worthless.
  const auto takesNoTapAfter = [&](float seconds) {
    Run(seconds);
    const Node& pay = Pointer::Find(window + "m_itemCharge/m_btnPay");
    EXPECT_TRUE(pay.Active());
    return Pointer::IsTooNew(pay, MiddleOnScreen(pay));
  };
  // At 0.7 seconds the button is too new for a tap, at 1.4 it is not.
  EXPECT_TRUE(takesNoTapAfter(0.7f));
  EXPECT_FALSE(takesNoTapAfter(0.7f));
  Pointer::Tap(window + "m_tfTabs/m_itemTab[0]");
  Run(0.5f);
  Pointer::Tap(window + "m_itemCharge/m_btnClaim");
  // Tier 1 has a single award day, so this answer finishes it. The window then moves to tier 2 by
  // itself, and its pay button comes up where the claim button was just tapped, so the wait must
  // start again.
  data->DataList[0]->AwardDays = 1;
  Server.Receive(data);
  EXPECT_TRUE(takesNoTapAfter(0.7f));
  EXPECT_FALSE(takesNoTapAfter(0.7f));
  for (const char* tab : {"m_tfTabs/m_itemTab[1]", "m_tfTabs/m_itemTab[0]"}) Pointer::Tap(window + tab);
  // The player has turned the tabs himself, so 0.4 seconds are enough here, where 0.7 were too few
  // above.
  EXPECT_FALSE(takesNoTapAfter(0.4f));
}

TEST_F(Offers, TheFigureOfTheFirstChargeActsWhenItsPageComesAndGoes) {
  constexpr auto kFunction = ResDef::FuncType::FUNC_TYPE_FIRST_KJ;
  static TestTables tables;
  // The number 903 links this row to the EntryEffectPath of the tier below.
  tables.Add<ResDef::CommonEffectConfig>("ID\tEffectPath\tScale\n903\tEffect/UI/FirstCharge\t1\n");
  Layouts::AddText("offers_test.ui", "window ButtonWindow\n  m_itemButton = MainLevelPageBtnBase\n");
  // Registers the button, which MakeMainButton then looks up by its function.
  InGame_offers();
  FuncOpenMgr::Instance().Init();
  auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
  opened->FuncOpenedList[opened->FuncOpenedCnt++] = static_cast<uint32_t>(kFunction);
  Server.Receive(opened);
  auto tiers = MakeRef<net::CSNotifyFirstKJActCfg>();
  tiers->CfgCnt = 1;
  tiers->CfgList[0]->DangWei = 1;
  tiers->CfgList[0]->EntryIconIsModel = 1;
  tiers->CfgList[0]->EntryEffectPath = 903;
  Server.Receive(tiers);
  Handle<ButtonWindow> window = Mgr().ShowWindow<ButtonWindow>();
  const Handle<MainLevelPageBtnBase> button =
      MakeMainButton(kFunction, *window, window->FindChild("m_itemButton"), window->m_go);
  ASSERT_TRUE(button);
  // EntryIconIsModel is 1, so the still picture is hidden and the effect takes its place.
  EXPECT_FALSE(button->m_imgIcon->GetNode()->ActiveSelf());
  const Clips& figure = *button->m_tfUpperEffect->FindBelow("SkeletonGraphic")->Get<Clips>();
  // Hiding comes first, so that the "idle" at the end must come from the page's return and cannot
  // be left over from the start.
  GameEvent::Get<ICommUI>().OnHideMainLevelPage();
  EXPECT_EQ(figure.Playing(), "idle2");
  GameEvent::Get<ICommUI>().OnVisibleMainLevelPage();
  EXPECT_EQ(figure.Playing(), "idle");
}
}  // namespace
