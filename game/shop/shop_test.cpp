#include <gtest/gtest.h>

#include "base/console.h"
#include "base/text.h"
#include "config/rows/activity.h"
#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "core/package/qex_platform.h"
#include "core/resources/resources_imp.h"
#include "core/service/upcalls.h"
#include "core/settings/settings.h"
#include "core/time/game_time.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/data_center_sys.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/shop/charge.h"
#include "game/shop/shop_data_mgr.h"
#include "game/shop/shop_net_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/time_util.h"
#include "net/http/http_request.h"
#include "proto/activity.h"
#include "proto/item.h"
#include "proto/recharge.h"
#include "proto/result.h"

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
    ParamConfigMgr::Instance().m_dictVal[static_cast<int32_t>(FuncIdDef::CouponItemID)] = kCoupon;
    ShopNetMgr::Instance().Init();
    GameEvent::AddListener<&Payment::OnPaid>(IShopLogicEvent_Event::OnChargeSucc, this);
    GameTime::unscaledTime = 100;
    Goods->IsAll = 1;
    Goods->GoodsCount = 1;
    Goods->GoodsList[0]->GoodsID = kPack;
    Goods->GoodsList[0]->Price = 6;
    Goods->GoodsList[0]->Coupon = 2;
    Server.Receive(Goods);
  }
  void ShowTipMsg(const std::string& text) override { Seen += text + " "; }
  bool IsPcOrEditorPlatform() override { return true; }
  void Request(const std::string& url, const Form&, CallBack callback, int32_t, bool recordLog) override {
    EXPECT_FALSE(recordLog) << "it says who pays";
    Asked.push_back(url);
    Answer = callback;
  }
  void OnPaid(Ref<net::CSNotifyKJSucc>) { Seen += "paid "; }

  // Up to the order.
  void Buy() {
    Charge::Buy(kPack);
    Server.Reply(Goods);
    auto mayBuy = MakeRef<net::CSKJCheckRes>();
    mayBuy->GoodId = kPack;
    Server.Reply(mayBuy);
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
  EXPECT_EQ(Seen, "");
  Server.Receive(MakeRef<net::CSNotifyKJSucc>());
  EXPECT_EQ(Seen, "paid ");
}

TEST_F(Payment, TwoTapsAreOne) {
  Charge::Buy(kPack);
  Buy();
  EXPECT_EQ(Server.Last<net::CSKJCheckReq>()->GoodId, kPack);
  Server.Sent.clear();
  Charge::Buy(kPack);
  EXPECT_TRUE(Server.Sent.empty());
  GameTime::unscaledTime += 2;
  Charge::Buy(kPack);
  EXPECT_EQ(Server.Last<net::CSKJCheckReq>()->GoodId, kPack);
}

TEST_F(Payment, TellsWhyThereIsNoOrder) {
  Buy();
  const CallBack answer = Answer;
  std::pair<const char*, const char*> cases[] = {{"no json", "id:20030002 "},
                                                 {R"({"OrderID":"1"})", ""},
                                                 {R"({"ret":7})", "id:20030003 "},
                                                 {R"({"ret":0})", ""},
                                                 {R"({"ret":0,"OrderID":""})", "id:20030004 "},
                                                 {R"({"ret":0,"OrderID":"1","goodid":99})", "id:20030005 "}};
  for (const auto& [text, seen] : cases) {
    answer(CSMsgResult::NoError, text);
    EXPECT_EQ(std::exchange(Seen, ""), seen) << text;
  }
  answer(CSMsgResult::NetworkError, "");
  EXPECT_EQ(Seen, "id:20030001 ");
  EXPECT_EQ(Asked.size(), 1u);
}

TEST_F(Payment, ACouponTakesItsPlace) {
  auto bag = MakeRef<net::CSBagData>();
  bag->ItemCnt = 1;
  bag->ItemData[0]->ItemGID = bag->ItemData[0]->ItemID = kCoupon;
  bag->ItemData[0]->ItemType = 1;
  bag->ItemData[0]->StackCnt = 2;
  CurPlayer()->EquipData->UpdateBagItemData(*bag);
  auto open = MakeRef<net::CSNotifyActivityOpenConfig>();
  open->ActivityCount = 1;
  open->ActivityList[0]->ActivityType = static_cast<int32_t>(ResDef::ActivityType::ACTIVITY_TYPE_COUPON);
  ActivityDataMgr::Instance().OnActivityOpenConfig(open);
  Charge::Buy(kPack);
  Server.Reply(Goods);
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
  ShopDataMgr& shop = ShopDataMgr::Instance();
  EXPECT_TRUE(shop.CheckIsYHaveCharge() && !shop.IsFirstBuy(kPack) && shop.IsFirstBuy(1));
  shop.OnRoleLogout();
  EXPECT_TRUE(!shop.CheckIsYHaveCharge() && shop.IsFirstBuy(kPack) && !shop.CheckGoodsData());
}
}  // namespace
