/*
 * Plays purchases with money, coupons and gifts, and the lists of shops, against a scripted
 * server. The fixture Payment is at once the UI, the HTTP layer and the platform: tips and
 * payments add up in Seen, requested addresses in Asked, and Answer holds the callback of the last
 * request. A test drives each step by hand, from the tap through Server.Reply for the goods and
 * for the check to Answer for the order. Shops adds the tables that the lists and the gold need.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/activity.h"
#include "config/rows/goods.h"
#include "config/rows/shop.h"
#include "config/tables/test_tables.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "core/package/qex_platform.h"
#include "core/resources/resources_imp.h"
#include "core/service/upcalls.h"
#include "core/settings/settings.h"
#include "core/time/game_time.h"
#include "core/time/game_timer.h"
#include "engine/frame/stand_still.h"
#include "game/data/data_center_sys.h"
#include "game/data/open_activities.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/test_items.h"
#include "game/shop/charge.h"
#include "game/shop/shop_data_mgr.h"
#include "game/shop/shop_net_mgr.h"
#include "game/text/param_config_mgr.h"
#include "net/http/http_request.h"
#include "proto/activity.h"
#include "proto/guide.h"
#include "proto/recharge.h"
#include "proto/result.h"
#include "proto/shop.h"

// Called by the test of the chests, which needs the functions that it puts into Features.
void InGame_game_shop();

namespace {
constexpr uint32_t kPack = 12, kCoupon = 8;

struct Payment : testing::Test, IUiUpcalls, IHttpRequest, IPlatform {
  static void SetUpTestSuite() {  // texts show their numbers
    static TestTables tables;
    tables.Add<ResDef::GoodsConfig>("ItemID\n8\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    Settings::Open("content/sample_deployment.txt");
    VqResources::RegistImp(new ResourcesImp);
    BaseConfigInfo::PlatformName = "sample";
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    VqHttpRequest::RegistImp(this);
    VqPlatform::RegistImp(this);
    QexPlatform::Init();
    VqJson::RegistImp(new JsonImp);
    SetCurPlayer(MakeRef<PlayerData>());
    DataCenterSys::Instance().AuthMgr().m_currObj = MakeRef<AuthAccountObject>();
    // CouponItem reads this parameter in areas other than TW and US, so tests that change the area
    // set it back.
    ParamConfigMgr::Instance().m_dictVal[static_cast<int32_t>(FuncIdDef::CouponItemID)] = kCoupon;
    ShopNetMgr::Instance().Init();
    GameEvent::AddListener<&Payment::OnPaid>(IShopLogicEvent_Event::OnChargeSucc, this);
    GameTime::unscaledTime = 100;
    Goods->IsAll = 1;
    Goods->GoodsCount = 1;
    Goods->GoodsList[0]->GoodsID = kPack;
    Goods->GoodsList[0]->Price = 6;
    Goods->GoodsList[0]->Coupon = 2;
    // Charge::Buy refuses goods that it doesn't know, so they are told beforehand. That doesn't
    // note whether they give diamonds, so the first tap still asks for them.
    Server.Receive(Goods);
  }
  void ShowTipMsg(const std::string& text, TipSign) override { Seen += text + " "; }
  bool IsPcOrEditorPlatform() override { return true; }
  void Request(const std::string& url, const Form&, CallBack callback, int32_t, bool recordLog) override {
    EXPECT_FALSE(recordLog) << "it says who pays";
    Asked.push_back(url);
    // Each request replaces the callback of the one before. A test that wants to answer late has
    // to copy it first.
    Answer = callback;
  }
  void OnPaid(Ref<net::CSNotifyKJSucc>) { Seen += "paid "; }

  // Time in which the game stands still: he pays, or looks at something else.
  static void Pass(double seconds) { RunFrame(static_cast<float>(seconds), 0); }
  // Buys something, as far as the order.
  void Buy() {
    // Fits the first purchase of these goods in a test. Once they have been asked for, a tap goes
    // straight to the check and there is no question about goods to reply to.
    Charge::Buy(kPack);
    Server.Reply(Goods);
    Server.Reply(MayBuy());
  }
  static Ref<net::CSKJCheckRes> MayBuy() {
    auto mayBuy = MakeRef<net::CSKJCheckRes>();
    // OnChecked starts the charge with the id from the reply, not with the one that was tapped.
    mayBuy->GoodId = kPack;
    return mayBuy;
  }

  ScriptedConnection Server;
  Ref<net::CSQueryGoodsInfoRes> Goods = MakeRef<net::CSQueryGoodsInfoRes>();
  std::vector<std::string> Asked;
  CallBack Answer;
  std::string Seen;
};

TEST_F(Payment, GoesFromTheOrderToThePaymentService) {
  Buy();
  ASSERT_EQ(Asked.size(), 1u);
  EXPECT_TRUE(Asked[0].starts_with("https://pay.example/order?statistics_name=&uin=0&goodid=12&sdk_goodid=12&"));
  Answer(CSMsgResult::NoError, R"({"ret":0,"OrderID":"a1","goodid":12})");
  ASSERT_EQ(Asked.size(), 2u);
  EXPECT_TRUE(Asked[1].ends_with("&app_order_id=a1&amount=6")) << Asked[1];
  // An answered order is not a payment yet; that takes the notice from the server.
  EXPECT_EQ(Seen, "");
  Server.Receive(MakeRef<net::CSNotifyKJSucc>());
  EXPECT_EQ(Seen, "paid ");
}

TEST_F(Payment, TwoTapsAreOne) {
  // This tap already asks for the goods, so the one inside Buy is dropped and the replies there
  // belong to this one.
  Charge::Buy(kPack);
  Buy();
  EXPECT_EQ(Server.Last<net::CSKJCheckReq>()->GoodId, kPack);
  // While the order has no answer, and until the payment can be seen. Nobody waits longer, even if he has played
  // nothing meanwhile.
  const auto buysAfter = [this](double seconds) {
    Pass(seconds);
    // What is in Sent afterwards can only come from the next tap.
    Server.Sent.clear();
    Charge::Buy(kPack);
    return !Server.Sent.empty();
  };
  // After 3 seconds the pause of two is over, so it is the order without an answer that still
  // holds the tap off.
  EXPECT_FALSE(buysAfter(0) || buysAfter(3));
  Answer(CSMsgResult::NoError, R"({"ret":0,"OrderID":"a1","goodid":12})");
  // Counted from the answer to the order: after 1 second a tap is still dropped, after 1 + 1 = 2
  // it goes through.
  EXPECT_FALSE(buysAfter(1));
  EXPECT_TRUE(buysAfter(1));
}

TEST_F(Payment, IsPossibleAgainOnceThereIsNoOrder) {
  Buy();
  // Lets the two-second pause run out, so that only the order could still be in the way.
  Pass(3);
  Answer(CSMsgResult::NetworkError, "");
  Server.Sent.clear();
  Charge::Buy(kPack);
  EXPECT_TRUE(Server.Last<net::CSKJCheckReq>());
}

TEST_F(Payment, TwoTapsAreOneHoweverLateTheAnswerComes) {
  // In the first round a tap asks for the goods, and the reply sends the check by itself, which
  // makes two requests. In the second round both taps are dropped, so it stays at two.
  for (size_t asked : {1, 2}) {  // for the goods, then whether they may be bought
    Charge::Buy(kPack);
    Pass(3);
    Charge::Buy(kPack);
    EXPECT_EQ(Server.Sent.size(), asked);
    if (asked == 1) Server.Reply(Goods);
  }
}

TEST_F(Payment, IsPossibleAgainAfterAnAnswerWasLost) {
  Charge::Buy(kPack);
  Server.Reply(Goods);
  ASSERT_TRUE(Server.Last<net::CSKJCheckReq>());
  // Nothing is replied to the check. The clocks and the client move on until the request is given
  // up, which has to clear m_isChecking.
  GameTime::unscaledTime += 60;
  Pass(60);
  for (int i = 0; i < 30; ++i) GameClient::Instance().OnUpdate();
  Server.Sent.clear();
  Charge::Buy(kPack);
  EXPECT_TRUE(Server.Last<net::CSKJCheckReq>());
}

TEST_F(Payment, BeginsWithTheFirstTapAfterOneWithoutALine) {
  Charge::Buy(kPack);
  Server.Reply(Goods);
  Server.Reply(MakeRef<net::CSKJCheckRes>());
  Answer(CSMsgResult::NetworkError, "");
  Pass(3);
  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  Charge::Buy(kPack);
  // Delivers the failure of the tap without a line. It takes back the pause that the tap began, so
  // the next tap works with no time passed in between.
  GameTimerMgr::Instance().Update();
  GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
  Server.Sent.clear();
  Charge::Buy(kPack);
  EXPECT_TRUE(Server.Last<net::CSKJCheckReq>());
}

TEST_F(Payment, NeverGoesOnForTheNextPlayer) {
  const char* const kOrder = R"({"ret":0,"OrderID":"a1","goodid":12})";
  Buy();
  const CallBack late = Answer;
  SetCurPlayer(nullptr);
  ShopNetMgr::Instance().OnRoleLogout();
  // The first player's order is answered after he has left. Asked must not grow by a payment for
  // him.
  late(CSMsgResult::NoError, kOrder);
  SetCurPlayer(MakeRef<PlayerData>());
  // The goods are known by now, so this goes straight to the check. The logout has also reset the
  // time of the last request.
  Charge::Buy(kPack);  // he needn't wait
  Server.Reply(MayBuy());
  EXPECT_EQ(Asked.size(), 2u);
  // The old answer comes again while the new player's order is open: it may neither lead to a
  // payment nor free his next tap.
  late(CSMsgResult::NoError, kOrder);
  Pass(3);
  Server.Sent.clear();
  Charge::Buy(kPack);  // his own order has no answer yet
  EXPECT_TRUE(Server.Sent.empty());
  EXPECT_EQ(Asked.size(), 2u);
  EXPECT_EQ(Seen, "");

  constexpr uint32_t kOther = 13;  // not asked for yet
  Answer(CSMsgResult::NetworkError, "");
  Goods->GoodsList[0]->GoodsID = kOther;
  Server.Receive(Goods);
  Charge::Buy(kOther);
  // The player changes while the question about goods 13 is open. Its answer must then send no
  // check, for which the callback compares the buyer with the current player.
  SetCurPlayer(MakeRef<PlayerData>());
  const size_t asked = Server.Sent.size();
  Server.Reply(Goods);
  EXPECT_EQ(Server.Sent.size(), asked);
}

TEST_F(Payment, WaitsForAnotherTapWhenThePriceHasChanged) {
  // Here the price shown is ShowPrice1, so that the change below can be seen in the text.
  BaseConfigInfo::LocalAreaType = LocalAreaType::KR;
  Charge::Buy(kPack);
  Goods->GoodsList[0]->ShowPrice1 = "$4.99";
  Server.Reply(Goods);
  EXPECT_EQ(Seen, "id:20010166 ");
  const auto buysAfter = [this](double seconds) {
    Pass(seconds);
    Charge::Buy(kPack);
    return static_cast<bool>(Server.Last<net::CSKJCheckReq>());
  };
  // The changed price leaves one second of the pause. After 0.5 the tap is dropped, after 0.5 +
  // 0.6 = 1.1 it goes on.
  EXPECT_FALSE(buysAfter(0.5)) << "the second of two quick taps";
  EXPECT_TRUE(buysAfter(0.6));
  BaseConfigInfo::LocalAreaType = LocalAreaType::CN;
}

TEST_F(Payment, TellsWhyThereIsNoOrder) {
  Buy();
  const CallBack answer = Answer;
  // Without ret or without OrderID nothing is told, while an empty OrderID has a tip. A small ret
  // like 7 gives a general tip, 20010156 is shown as itself, and goods 99 are refused because 12
  // were ordered.
  std::pair<const char*, const char*> cases[] = {{"no json", "id:20030002 "},
                                                 {R"({"OrderID":"1"})", ""},
                                                 {R"({"ret":7})", "id:20030003 "},
                                                 {R"({"ret":20010156})", "id:20010156 "},
                                                 {R"({"ret":0})", ""},
                                                 {R"({"ret":0,"OrderID":""})", "id:20030004 "},
                                                 {R"({"ret":0,"OrderID":"1","goodid":99})", "id:20030005 "}};
  for (const auto& [text, seen] : cases) {
    // The same callback takes all the answers in turn, so a single order is enough, and none of
    // them may lead to a payment request.
    answer(CSMsgResult::NoError, text);
    EXPECT_EQ(std::exchange(Seen, ""), seen) << text;
  }
  answer(CSMsgResult::NetworkError, "");
  EXPECT_EQ(Seen, "id:20030001 ");
  EXPECT_EQ(Asked.size(), 1u);
}

TEST_F(Payment, ACouponTakesItsPlace) {
  // The goods cost 2 coupons, so 4 are enough, and the open activity is needed as well. Otherwise
  // the purchase would go on with money.
  OwnItem(kCoupon, 4);
  OpenActivities({ResDef::ActivityType::ACTIVITY_TYPE_COUPON});
  Charge::Buy(kPack);
  Server.Reply(Goods);
  EXPECT_EQ(Server.Last<net::CSUseCouponBuyGoodsReq>()->GoodsID, kPack);
  Server.Reply(MakeRef<net::CSUseCouponBuyGoodsRes>());
  Server.Sent.clear();
  // The reply has cleared m_isChecking, so it is the pause that stops this tap. After 0.5 + 2 =
  // 2.5 seconds it is over.
  Pass(0.5);
  Charge::Buy(kPack);
  EXPECT_TRUE(Server.Sent.empty()) << "two quick taps are one";
  Pass(2);
  Charge::Buy(kPack);
  EXPECT_EQ(Server.Last<net::CSUseCouponBuyGoodsReq>()->GoodsID, kPack);
}

TEST_F(Payment, PricesAreThoseOfTheArea) {
  EXPECT_EQ(Charge::PriceOf(kPack), "id:20190007");
  EXPECT_EQ(Charge::PriceOf(99), "");
  BaseConfigInfo::LocalAreaType = LocalAreaType::KR;
  EXPECT_EQ(ShopDataMgr::GetCurrencyPriceCnt(6, "$0.99", "₩1200"), "$0.99");
  BaseConfigInfo::LocalAreaType = LocalAreaType::CN;
  Charge::Buy(99);
  EXPECT_EQ(Seen, "id:20030005 ");
}

TEST_F(Payment, WhatWasPaidIsForgottenWithThePlayer) {
  auto paid = MakeRef<net::CSKJDataRes>();
  paid->Rmb = 6;
  paid->DataNum = 1;
  paid->KJData[0]->GoodID = kPack;
  paid->KJData[0]->BuyNum = 1;
  Server.Receive(paid);
  ShopDataMgr& shop = ShopData();
  // Goods 1 were not in the list of what was paid, so buying them would still be a first time.
  EXPECT_TRUE(shop.CheckIsYHaveCharge() && !shop.IsFirstBuy(kPack) && shop.IsFirstBuy(1));
  shop.OnRoleLogout();
  EXPECT_TRUE(!shop.CheckIsYHaveCharge() && shop.IsFirstBuy(kPack) && !shop.CheckGoodsData());
}

TEST_F(Payment, BoughtChestsComeWithThePlayersData) {
  InGame_game_shop();
  int32_t told = 0;
  const EventLink link = GameEvent::AddListener(IShopLogicEvent_Event::OnBuyBoxSrvDataChange,
                                                Delegate<void()>::Fn(this, [&told] { ++told; }));
  net::CSBuyBoxData data;
  data.BuyBoxDataCount = 1;
  data.BuyBoxDataList[0]->BaodiLeftTime = 9;
  Features().UpdateBuyBoxData(data);
  // Changes the caller's message after it was handed over. The stored one must still say 9.
  data.BuyBoxDataList[0]->BaodiLeftTime = 8;
  ASSERT_TRUE(ShopData().BuyBoxData());
  EXPECT_EQ(ShopData().BuyBoxData()->BuyBoxDataList[0]->BaodiLeftTime, 9) << "a copy";
  EXPECT_EQ(told, 1);
  // The listener writes to a local variable, so it has to go before the test ends.
  GameEvent::RemoveListener(link);
  ShopData().OnRoleLogout();
  EXPECT_FALSE(ShopData().BuyBoxData());
}

struct Shops : Payment {
  void SetUp() override {
    Payment::SetUp();
    static TestTables tables;  // for the whole run, as the rows
    static const bool done = [] {
      // Shop 1 needs no function, 4 needs 107 and 8 needs 110.
      tables.Add<ResDef::ShopTypeConfig>("ShopType\tFuncID\n1\t0\n4\t107\n8\t110\n");
      tables.Add<ResDef::ShopGoldConfig>(
          "GoldID\tShopCurrencyType\tLevelMin\tLevelMax\n1\t2\t1\t20\n2\t2\t21\t40\n");
      return true;
    }();
    ASSERT_TRUE(done);
  }
};

TEST_F(Shops, AreAskedForOnceWhenFunctionsOpen) {
  auto open = MakeRef<net::CSGuideFuncOpenedRes>();
  FuncOpenMgr::Instance().Init();
  open->FuncOpenedCnt = 2;
  open->FuncOpenedList[0] = 1;
  open->FuncOpenedList[1] = 107;
  Server.Receive(open);
  // Two notices within one frame set the same flag, so the first OnUpdate asks once for each open
  // shop and the second finds nothing to do.
  Server.Receive(open);
  Server.Sent.clear();
  ShopNetMgr::Instance().OnUpdate();
  ShopNetMgr::Instance().OnUpdate();
  ASSERT_EQ(Server.Sent.size(), 2u);  // 8 is closed
  EXPECT_EQ(Server.Last<net::CSGetShopItemReq>()->ShopType, 4);
  Server.Receive(open);  // nothing new
  ShopNetMgr::Instance().OnUpdate();
  EXPECT_EQ(Server.Sent.size(), 2u);
}

TEST_F(Shops, KnowWhatIsLeft) {
  ShopDataMgr& shop = ShopData();
  auto goods = MakeRef<net::CSGetShopItemRes>();
  goods->ShopType = 1;
  goods->ShopItemCount = 1;
  goods->ShopItemList[0]->IsBuy = 1;
  Server.Receive(goods);
  EXPECT_FALSE(shop.CheckShopHasFreeGoods(1));
  goods->ShopItemList[0]->IsBuy = 0;
  Server.Receive(goods);
  EXPECT_TRUE(shop.CheckShopHasFreeGoods(1) && !shop.CheckShopHasFreeGoods(4));

  auto offers = MakeRef<net::CSQuickBuyConfigNotify>();
  offers->CfgNum = 1;
  offers->ConfigList[0]->ItemID = 7;
  offers->ConfigList[0]->limitCnt = 5;
  auto bought = MakeRef<net::CSQuickBuyData>();
  bought->Num = 1;
  bought->BuyedItemList[0]->ItemID = 7;
  // More than the limit of 5, as when an offer was lowered. Left has to stop at 0, since 5 - 9
  // would wrap around in an unsigned number.
  bought->BuyedItemList[0]->BuyedCnt = 9;
  // The count comes before its offer: the item can't be bought yet, but the 9 must be remembered
  // until the offer arrives.
  Server.Receive(bought);
  EXPECT_FALSE(shop.GetQuickBuyItemData(7));
  Server.Receive(offers);
  EXPECT_EQ(shop.GetQuickBuyItemData(7)->Left(), 0u);
  // An empty list means that nothing has been bought, so the old count is dropped and all 5 are
  // left.
  bought->Num = 0;
  Server.Receive(bought);
  EXPECT_EQ(shop.GetQuickBuyItemData(7)->Left(), 5u);

  auto gold = MakeRef<net::CSNotifyGoldShopData>();
  gold->ShopItemCount = 2;
  // The table has no row for 99, so that entry is left out and just gold 2 is counted under
  // currency 2.
  gold->ShopItemList[0]->GoldID = 99;
  gold->ShopItemList[1]->GoldID = 2;
  Server.Receive(gold);
  // A second notice replaces the entry of the first instead of adding one.
  gold->ShopItemList[1]->BuyCount = 3;
  Server.Receive(gold);
  ASSERT_EQ(shop.GetGoldShopItemDatas(2).Count(), 1);
  EXPECT_EQ(shop.GetGoldShopItemData(2, 2)->BuyCount, 3);
}

TEST_F(Shops, ChooseOneGiftAtATime) {
  auto gift = MakeRef<net::CSTargetGiftEntry>();
  gift->GiftID = 4;
  gift->GoodID = kPack;
  ShopNetMgr& shop = ShopNetMgr::Instance();
  shop.BuyTargetGiftReq(gift);
  Server.Sent.resize(1);
  shop.BuyTargetGiftReq(gift);
  EXPECT_EQ(Server.Sent.size(), 1u);
  auto refusal = MakeRef<net::CSSetTargetGiftRes>();
  // A refusal must both forget the gift and let it be chosen again.
  refusal->Result->Ret = 20030005;
  Server.Reply(refusal);
  EXPECT_EQ(shop.LastMoneyBuyGiftID, 0u);
  shop.BuyTargetGiftReq(gift);
  EXPECT_EQ(Server.Last<net::CSSetTargetGiftReq>()->GiftID, 4u);
  // The accepted gift starts an ordinary purchase, whose first step is to ask for the goods.
  Server.Reply(MakeRef<net::CSSetTargetGiftRes>());
  EXPECT_EQ(Server.Last<net::CSQueryGoodsInfoReq>()->GoodsID, kPack);
}

TEST_F(Shops, ATapWithoutALineDoesntStopTheNextOne) {
  constexpr uint32_t kUnknown = 99;  // whether it holds diamonds has to be asked first
  auto gift = MakeRef<net::CSTargetGiftEntry>();
  gift->GoodID = kPack;
  // Each tap tries two things with locks of their own, a gift and a purchase. The 3 seconds keep
  // the pause out of the result.
  const auto tap = [&] {
    ShopNetMgr::Instance().BuyTargetGiftReq(gift);
    ShopNetMgr::Instance().ChargeCheckReq(kUnknown, false);
    Pass(3);
  };
  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  tap();
  GameTimerMgr::Instance().Update();
  GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
  EXPECT_TRUE(Server.Sent.empty());
  tap();
  // Both requests go out, so neither lock was left closed by the attempts without a line.
  ASSERT_EQ(Server.Sent.size(), 2u);
  EXPECT_EQ(Server.Sent[0]->Head->Cmd, net::CSSetTargetGiftReq::kCommand);
  EXPECT_EQ(Server.Last<net::CSQueryGoodsInfoReq>()->GoodsID, kUnknown);
}
}  // namespace
