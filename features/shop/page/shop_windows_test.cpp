#include "features/shop/page/shop_windows.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "config/rows/shop.h"
#include "config/tables/test_tables.h"
#include "core/package/base_config_info.h"
#include "core/singleton/game_parts.h"
#include "engine/ui/button.h"
#include "engine/ui/camera.h"
#include "engine/ui/input.h"
#include "features/shop/page/box_section.h"
#include "features/shop/page/target_gift_section.h"
#include "game/event/ICommUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/shop/shop_data_mgr.h"
#include "game/summons/draw_card_data_mgr.h"
#include "game/text/time_util.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/item.h"
#include "proto/plant_box.h"
#include "proto/plant_box_config.h"
#include "proto/recharge.h"
#include "proto/shop.h"
#include "ui/button/count_picker.h"
#include "ui/style/house.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_shop();

namespace {
struct ShopWindows : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/shop/page");
    static TestTables s_tables;  // for the whole run, as the rows
    static const bool done = [] {
      InGame_shop();
      s_tables.Add<ResDef::GoodsConfig>("ItemID\tNameTextId\n7\tSeed\n");
      s_tables.Add<ResDef::CurrencyTypeConfig>("CurrencyType\tItemId\tIcon\n2\t1002\tgold\n20\t1020\tcoin\n");
      s_tables.Add<ResDef::ShopGoldConfig>(
          "GoldID\tCurrencyType\tCurrencyNum\tShopCurrencyType\tFirstBuyCurrencyNum\tFirstBuyEraNum\n"
          "1\t3\t100\t2\t75\t10\n");
      s_tables.Add<ResDef::ShopTypeConfig>("ShopType\tShopName\n9\tArena\n15\tAbyss\n");
      return true;
    }();
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
  }
  std::string Bought;
};

TEST_F(ShopWindows, WhatCostsNothingIsExchanged) {
  for (const auto& [how, title, hasCancel] :
       {std::tuple{HowMany::Nothing, 21001134, false}, {HowMany::Currency, 20190048, true}}) {
    AskHowMany({.With = how, .ItemId = 7, .PayId = 2, .Limit = 4});
    const auto window = Mgr().GetWindow<ShopBuyGoodsUI>();
    EXPECT_EQ(window->m_textTitle->GetText(), G::R(title));
    EXPECT_EQ(window->m_btnCancel->GetNode()->ActiveSelf(), hasCancel);
    EXPECT_EQ(window->m_goCount->GetAll<Text>().back()->GetText(), "+4");
  }
}

TEST_F(ShopWindows, AskHowManyWithinTheLimit) {
  const auto ask = [&](uint32_t limit) {
    AskHowMany(
        {.ItemId = 7,
         .PayId = 2,
         .Price = 5,
         .Limit = limit,
         .OnBuy = Delegate<void(int32_t)>::Fn(this, [this](int32_t count) { Bought += NumberText(count) + " "; }),
         .OnClose = Delegate<void()>::Fn(this, [this] { Bought += "closed "; })});
    return Mgr().GetWindow<ShopBuyGoodsUI>();
  };
  Handle<ShopBuyGoodsUI> window = ask(0);
  EXPECT_TRUE(window->m_goMax->ActiveSelf());
  EXPECT_FALSE(window->m_goCount->ActiveSelf());
  window->OnClickConfirmBtn();
  EXPECT_EQ(Bought, "");
  window = ask(3);
  EXPECT_EQ(Bought, "closed ");  // the caller before hears that its window has closed
  CountPicker& picker = *window->m_goCount->Get<CountPicker>();
  picker.Set(2);
  picker.OnEmpty();
  EXPECT_EQ(picker.Count(), 1);
  window->m_goCount->GetAll<Input>().front()->SetText("2");
  EXPECT_EQ(window->m_textCostNum->GetText(), Colored(House::Missing.Dark, 10)) << "he sees the price as he types";
  picker.Set(9);
  EXPECT_EQ(window->m_textCostNum->GetText(), Colored(House::Missing.Dark, 15));
  window->OnClickConfirmBtn();
  EXPECT_EQ(Bought, "closed 3 closed ");
  EXPECT_FALSE(Mgr().GetWindowIsShow<ShopBuyGoodsUI>());
}

TEST_F(ShopWindows, GoodsStandByWhatTheyBringButInTheLeagueAsItsServerSays) {
  const auto orderOf = [](int32_t shopType) {
    auto shop = MakeRef<net::CSGetShopItemRes>();
    shop->ShopType = static_cast<uint8_t>(shopType);
    for (const auto& [booty, place] : {std::pair(10, 3), std::pair(20, 1), std::pair(30, 2)}) {
      net::CSOneShopItemData& item = *shop->ShopItemList[static_cast<size_t>(shop->ShopItemCount++)];
      item.BootyID = booty;
      item.SortID = place;
    }
    ShopData().UpdateShopItemData(shop);
    std::string places;
    for (const ShopOffer& offer : GoodsOffers(shopType, 0)) places += NumberText(offer.Place);
    return places;
  };
  EXPECT_EQ(orderOf(9), "312");
  EXPECT_EQ(orderOf(14), "123");
}

// One window shows one shop after another.
TEST_F(ShopWindows, KeepNothingOfTheShopBefore) {
  const std::vector<int32_t> abyss = {15, 20, 0, 1};
  Handle<UIWindow> window = OpenWindow("CommQuickBuyUI", abyss);
  auto* shop = dynamic_cast<CommQuickBuyUI*>(window.Get());
  ASSERT_TRUE(shop);
  shop->SetRuleInfo("Abyss", "How it works");
  OpenWindow("CommQuickBuyUI", abyss);
  EXPECT_EQ(shop->m_tfRefresh->Children().size(), 1u);
  OpenWindow("CommQuickBuyUI", {9, 2, 0, 0});
  EXPECT_EQ(shop->m_textTitle->GetText(), "Arena");
  EXPECT_FALSE(shop->m_btnRule->GetNode()->ActiveSelf());
}

// The player hasn't seen the goods yet that the second of two quick taps would take away, whatever it costs.
TEST_F(ShopWindows, BringOtherGoodsOnceForTwoQuickTaps) {
  ScriptedConnection server;
  const auto tellLeft = [](uint32_t count) {
    auto refreshes = MakeRef<net::CSShopRefreshItemNumNotify>();
    refreshes->ShopType = 15;
    refreshes->Count = count;
    ShopData().ShopRefreshItemNumNotify(refreshes);
  };
  tellLeft(3);
  const Handle<UIWindow> window = OpenWindow("CommQuickBuyUI", {15, 20, 0, 1});
  const auto asksAfter = [&](float seconds) {
    Run(seconds);
    server.Sent.clear();
    InputState input;
    const Vec2 at = MiddleOnScreen(*window->m_go->FindBelow("m_btnPay"));
    input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    Pointer::Read(input);
    return static_cast<bool>(server.Last<net::CSShopRefreshItemReq>());
  };
  EXPECT_TRUE(asksAfter(0.5f));
  tellLeft(2);
  EXPECT_FALSE(asksAfter(0.2f));
  EXPECT_TRUE(asksAfter(1.2f));
}

TEST_F(ShopWindows, OfferDiamondsAboveTheWindowThatNeedsThem) {
  const ScriptedConnection server;
  AskHowMany({.ItemId = 7, .PayId = 2, .Limit = 4});
  const auto diamonds = Mgr().ShowWindow<QuickBuyUI>();
  EXPECT_GT(diamonds->SortingOrder(), Mgr().GetWindow<ShopBuyGoodsUI>()->SortingOrder());
}

static Handle<ShopGroupTargetGiftUI> ShowTargetGifts(const Ref<net::CSNotifyTargetGiftData>& gifts) {
  WelfareData().UpdateTargetGiftData(gifts);
  const Handle<UIWindow> window = OpenWindow("CommQuickBuyUI", {9, 2, 0, 0});  // any
  const auto section = window->CreateWidgetByResPath<ShopGroupTargetGiftUI>("UI/ShopSection", window->m_go);
  section->UpdateUI();
  return section;
}

TEST_F(ShopWindows, ShowPricesThatComeAfterTheGifts) {
  constexpr uint32_t kPack = 60;
  TimeUtil::SetServerTime(1000, 0);
  auto gifts = MakeRef<net::CSNotifyTargetGiftData>();
  net::CSTargetGiftEntry& gift = *gifts->TargetGiftList[gifts->TypeCnt++];
  gift.GiftID = gift.Type = 2;
  gift.GoodID = kPack;
  gift.ReachTime = 990;
  gift.DelayTime = 60;
  const auto section = ShowTargetGifts(gifts);
  ASSERT_TRUE(section->Visible());
  const Text& price = *section->m_tfFoot->FindBelow("m_textPrice")->Get<Text>();
  EXPECT_EQ(price.GetText(), "");
  auto goods = MakeRef<net::CSQueryGoodsInfoRes>();
  goods->GoodsList[goods->GoodsCount++]->GoodsID = kPack;
  ShopData().UpdateGoodsInfo(goods);
  EXPECT_NE(price.GetText(), "");

  const Handle<Button> buy = section->m_tfFoot->FindBelow("m_btnBuy")->Get<Button>();
  ScriptedConnection server;
  TimeUtil::SetServerTime(gift.ReachTime + 60, 0);
  buy->OnClick();
  EXPECT_TRUE(server.Sent.empty()) << "its time has run out";
  TimeUtil::SetServerTime(gift.ReachTime + 59, 0);
  buy->OnClick();
  EXPECT_FALSE(server.Sent.empty());
}

TEST_F(ShopWindows, AskBeforeTenDrawsTakeDiamondsAlsoWhileOneIsFree) {
  constexpr int32_t kBox = 4, kDiamonds = 3;
  TimeUtil::SetServerTime(1000, 0);
  auto boxes = MakeRef<net::CSNotifyBuyBoxConfig>();
  net::CSBuyBoxConfigEntry& box = *boxes->BoxList[static_cast<size_t>(boxes->BoxCnt++)];
  box.BoxID = kBox;
  box.FreeRefreshInterval = 60;
  box.TenCostItemID = 7;
  box.TenCostItemCnt = 10;
  box.TenCostMoneyType = kDiamonds;
  box.TenCostMoneyCnt = 200;
  box.Replenish = 1;
  DrawCardData().UpdateDrawCardCfg(boxes);
  auto records = MakeRef<net::CSNotifyBuyBoxData>();
  records->BuyBoxDataCount = 1;
  records->BuyBoxDataList[0]->BoxID = kBox;
  records->BuyBoxDataList[0]->IsFree = 1;
  DrawCardData().UpdateDrawCardData(records);
  const Handle<UIWindow> window = OpenWindow("CommQuickBuyUI", {9, 2, 0, 0});  // any
  const auto item = window->CreateWidgetByType<ShopBoxNormalItem>(window->m_go);
  item->UpdateUi(kBox);
  CurPlayer()->UpdatePlayerCurrencyData(kDiamonds, 200);
  Ref<ButtonTipTitleConfirmUIParam> question;
  const EventLink link = GameEvent::AddListener(
      ICommUI_Event::ShowTipTitleConfirmUI,
      Delegate<void(Ref<ButtonTipTitleConfirmUIParam>)>::Fn(this, [&](auto asked) { question = asked; }));
  ScriptedConnection server;
  item->OnClickDrawTenBtn();
  EXPECT_TRUE(server.Sent.empty());
  ASSERT_TRUE(question);
  EXPECT_EQ(question->m_showOncePrice, 200u) << "its button shows the keys: he hasn't agreed to more diamonds";
  question->m_arrBtnAction[1]();
  EXPECT_EQ(server.Last<net::CSBuyPlantBoxReq>()->BuyCnt, 10u);
  GameEvent::RemoveListener(link);
}

// He may still be tapping for the one that he has bought.
TEST_F(ShopWindows, DontSellTheNextGiftAtOnce) {
  TimeUtil::SetServerTime(1000, 0);
  auto gifts = MakeRef<net::CSNotifyTargetGiftData>();
  for (uint32_t id : {1, 2}) {
    net::CSTargetGiftEntry& gift = *gifts->TargetGiftList[gifts->TypeCnt++];
    gift.GiftID = id;
    gift.Type = 2;
    gift.ReachTime = 990;
    gift.DelayTime = 60;
  }
  const auto section = ShowTargetGifts(gifts);
  const Node& buy = *section->m_tfFoot->FindBelow("m_btnBuy");
  const auto takesNoTapAfter = [&](float seconds) {
    Run(seconds);
    return Pointer::IsTooNew(buy, MiddleOnScreen(buy));
  };
  EXPECT_FALSE(takesNoTapAfter(1.2f));
  const ScriptedConnection server;
  Pointer::Tap(buy);
  gifts->TargetGiftList[1]->BuyTime = 1000;  // the newest comes first
  WelfareData().UpdateTargetGiftData(gifts);
  section->UpdateUI();
  EXPECT_TRUE(takesNoTapAfter(0.7f));
  EXPECT_FALSE(takesNoTapAfter(0.7f));
}

TEST_F(ShopWindows, OfferGoodsAsTheServerToldThem) {
  auto shop = MakeRef<net::CSGetShopItemRes>();
  shop->ShopType = 1;
  shop->ShopItemCount = 4;
  for (uint32_t i = 0; i < 4; ++i) {
    net::CSOneShopItemData& item = *shop->ShopItemList[i];
    item.ShopID = i;
    item.BootyItem->AwardItemType = 1;
    item.BootyItem->AwardItemID = 7;
    item.CurrencyType = 2;
    item.CurrencyNum = 5;
    item.limitCnt = 2;
  }
  shop->ShopItemList[1]->BuyCount = 3;  // more than the goods' limit
  shop->ShopItemList[2]->CurrencyNum = 0;
  shop->ShopItemList[3]->IsAd = 1;
  shop->NotBuyShopItemCount = 1;
  shop->NotBuyShopItemList[0]->ShopID = 0;
  shop->NotBuyShopItemList[0]->RequiredLevel = 9;
  ShopData().UpdateShopItemData(shop);
  const ShopOffers offers = GoodsOffers(1, 6);
  ASSERT_EQ(offers.size(), 4u);
  EXPECT_EQ(offers[0].What.Locked, "id:21108040");
  EXPECT_TRUE(offers[1].What.IsSoldOut());
  EXPECT_TRUE(offers[2].What.IsFree() && !offers[2].What.IsSoldOut());
  EXPECT_EQ(offers[3].What.How, GiftOffer::Advert);
  EXPECT_EQ(offers[3].What.PayId, 6u);
  shop->ShopItemList[0]->BootyID = 9;  // goods without adverts come last
  const ShopOffers forCoins = GoodsOffers(1, 0);
  EXPECT_EQ(forCoins[3].What.Locked, "id:21108040");
  EXPECT_EQ(forCoins[2].What.How, GiftOffer::Currency);
}

TEST_F(ShopWindows, TheFirstGoldOfADayTellsWhatIsBetter) {
  auto gold = MakeRef<net::CSNotifyGoldShopData>();
  gold->ShopItemList[gold->ShopItemCount++]->GoldID = 1;
  ShopData().HandShopGoldDatas(*gold);
  for (const auto& [area, discount] : {std::pair{LocalAreaType::US, 8.0f}, {LocalAreaType::CN, 7.0f}}) {
    BaseConfigInfo::LocalAreaType = area;
    const ShopOffers offers = GoldOffers();
    ASSERT_EQ(offers.size(), 1u);
    EXPECT_EQ(offers[0].What.Discount, discount);
    EXPECT_FALSE(offers[0].What.Badge.empty()) << "and its bonus";
  }
}

TEST_F(ShopWindows, SellSeveralGoodsOfTheFarmAtOnce) {
  for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
  ScriptedConnection server;
  const auto lastCount = [&] {
    const auto asked = server.Last<net::CSBuyShopItemReq>();
    return asked ? asked->BuyNum : 0;
  };
  constexpr int32_t kCoins = 20;
  CurPlayer()->UpdatePlayerCurrencyData(kCoins, 100);
  auto shop = MakeRef<net::CSGetShopItemRes>();
  shop->ShopType = 10;
  for (int32_t bought : {4, 2}) {
    net::CSOneShopItemData& item = *shop->ShopItemList[static_cast<size_t>(shop->ShopItemCount++)];
    item.BootyItem->AwardItemType = 1;
    item.BootyItem->AwardItemID = 7;
    item.CurrencyType = kCoins;
    item.CurrencyNum = 5;
    item.limitCnt = 5;
    item.BuyCount = bought;
  }
  ShopData().UpdateShopItemData(shop);
  const ShopOffers offers = GoodsOffers(10, 0);
  offers[0].Buy();
  EXPECT_EQ(lastCount(), 1);  // only one is left
  offers[1].Buy();
  const auto window = Mgr().GetWindow<ShopBuyGoodsUI>();
  ASSERT_TRUE(window);
  window->m_goCount->Get<CountPicker>()->Set(9);
  window->OnClickConfirmBtn();
  EXPECT_EQ(lastCount(), 3);
  EXPECT_FALSE(Mgr().GetWindowIsShow<ShopBuyGoodsUI>());
}
}  // namespace
