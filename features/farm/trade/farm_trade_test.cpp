#include "config/rows/farm.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "config/tables/test_tables.h"
#include "core/singleton/game_parts.h"
#include "engine/ui/input.h"
#include "features/farm/trade/farm_trade_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IHomeUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/shop/shop_data_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "proto/farm_notify.h"
#include "proto/farm_own.h"
#include "proto/item.h"
#include "proto/role.h"
#include "proto/shop.h"
#include "ui/confirm/button_confirm_ui_mgr.h"
#include "ui/gift/gift_tile.h"
#include "ui/window/test_ui.h"

void InGame_farm_trade();

namespace {
struct FarmTradeTest : TestUI {
  // Ten kinds of seeds; the player has five of each. The first kind brings 30 points, the second none, the others
  // 10.
  static void SetUpTestSuite() {
    static TestTables tables;
    std::string goods = "ItemID\n",
                seeds = "ID\tItemID\tProcessingType\tProcessingShowType\tProcessingGoal\tFarmSeedScale\n";
    for (int32_t id = 1; id <= 10; ++id) {
      goods += Format("{0}\n", 10 + id);
      seeds += Format("{0}\t{1}\t1\t1\t{2}\t1\n", id, 10 + id, id == 1 ? 30 : id == 2 ? 0 : 10);
    }
    tables.Add<ResDef::GoodsConfig>(goods);
    tables.Add<ResDef::FarmSeedConfig>(seeds);
    tables.Add<ResDef::FarmSeedProcessingConfig>("CostGoal\tCoinExchangeNum\tProcessingCostCoin\n200\t2\t20\n");
    tables.Add<ResDef::CurrencyTypeConfig>("CurrencyType\tItemId\n20\t1020\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/farm/trade", "features/shop/passes"}) Layouts::AddFolder(folder);
    InGame_farm_trade();
    for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
    SetCurPlayer(MakeRef<PlayerData>());
    HomeNetMgr::Instance().Init();
    auto bag = MakeRef<net::CSBagData>();
    for (uint32_t item = 11; item <= 20; ++item) {
      net::CSItemData& entry = *bag->ItemData[static_cast<size_t>(bag->ItemCnt++)];
      entry.ItemGID = entry.ItemID = item;
      entry.ItemType = 1;
      entry.StackCnt = 5;
    }
    CurPlayer()->UpdateBagItemData(*bag);
    CurPlayer()->UpdatePlayerCurrencyData(20, 100);
  }
  void TellPoints(int32_t points) {
    auto workshop = MakeRef<net::CSFarmFactoryDataNotify>();
    workshop->FactoryScore = points;
    Server.Receive(workshop);
  }
  static SeedChoice::Seed Seed(int32_t id) { return HomeTables().GetSeedConfgiByItemID(10 + id); }
  ScriptedConnection Server;
};

TEST_F(FarmTradeTest, AsManySeedsGoInAsARunNeeds) {
  struct {
    int32_t Left;
    const char* Chosen;
    int32_t Missing, Price;
  } cases[] = {{0, "1x5 2x5 3x5", 0, 20}, {155, "1x2", 0, 20}, {170, "1x1", 0, 20}, {200, "", 0, 20}};
  for (const auto& each : cases) {
    TellPoints(each.Left);
    SeedChoice choice;
    choice.Fill(SeedsForWorkshop());
    std::string chosen;
    for (const auto& [seed, count] : choice.Counts)
      chosen += Format("{0}{1}x{2}", chosen.empty() ? "" : " ", seed->ID, count);
    EXPECT_EQ(chosen, each.Chosen) << each.Left;
    EXPECT_EQ(choice.Missing(), each.Missing) << each.Left;
    EXPECT_EQ(choice.Price(true), each.Price) << each.Left;
  }
  TellPoints(150);
  SeedChoice few;
  few.Set(Seed(3), 2);
  EXPECT_EQ(few.Missing(), 30);
  EXPECT_EQ(few.Price(true), 20 + 30 * 2);
  EXPECT_EQ(few.Price(false), 20);
}

TEST_F(FarmTradeTest, ANinthKindOfSeedStaysOut) {
  TellPoints(0);
  Mgr().ShowWindowAsync<HomeSeedProcessingMainUI>();
  const IHomeUI& tell = GameEvent::Get<IHomeUI>();
  for (int32_t id = 2; id <= 10; ++id) tell.OnSelectSeedProcessing(Seed(id), 1);
  Mgr().GetWindow<HomeSeedProcessingMainUI>()->m_toggleCost->SetIsOnSilently(true);
  CurPlayer()->UpdatePlayerCurrencyData(20, 1000);
  Mgr().GetWindow<HomeSeedProcessingMainUI>()->OnClickProcessBtn();
  const auto request = Server.Last<net::CSFarmSeedProcessReq>();
  ASSERT_TRUE(request);
  EXPECT_EQ(request->SeedNum, 8);
  EXPECT_EQ(request->SeedList[7]->SeedID, 9);
}

TEST_F(FarmTradeTest, TheMachineRunsBeforeItsRewardsAreShown) {
  TellPoints(0);
  Mgr().ShowWindowAsync<HomeSeedProcessingMainUI>();
  const auto window = Mgr().GetWindow<HomeSeedProcessingMainUI>();
  int32_t shown = 0;
  const EventLink link = GameEvent::AddListener(
      ICommUI_Event::ShowGetRewardUI, Delegate<void(Ref<net::CSBootyAwardList>, bool, bool)>::Fn(
                                          this, [&](const Ref<net::CSBootyAwardList>&, bool, bool) { ++shown; }));
  window->OnClickOneKeyBtn();
  window->OnClickProcessBtn();
  auto reply = MakeRef<net::CSFarmSeedProcessRes>();
  reply->BootyList->AwardItemCnt = 1;
  Server.Reply(reply);
  TellPoints(10);
  window->OnClickCloseBtn();
  Run(1);
  EXPECT_EQ(shown, 0);
  EXPECT_TRUE(Mgr().GetWindow<HomeSeedProcessingMainUI>()) << "it can't be left meanwhile";
  Run(1);
  EXPECT_EQ(shown, 1);
  EXPECT_EQ(window->m_textPoints->GetText(), "id:21150147");
  window->OnClickCloseBtn();
  GameEvent::Get<IHomeUI>().PlaySeedProcessAnim(reply->BootyList);
  EXPECT_EQ(shown, 2) << "an answer that comes late";
  Mgr().ShowWindowAsync<HomeSeedProcessingMainUI>();
  Mgr().GetWindow<HomeSeedProcessingMainUI>()->OnClickOneKeyBtn();
  Mgr().GetWindow<HomeSeedProcessingMainUI>()->OnClickProcessBtn();
  Server.Reply(reply);
  Mgr().CloseWindow<HomeSeedProcessingMainUI>();
  EXPECT_EQ(shown, 3) << "he goes to the shop while it runs";
  GameEvent::RemoveListener(link);
}

TEST_F(FarmTradeTest, ThePriceOfARunFollowsHisCoins) {
  CurPlayer()->UpdatePlayerCurrencyData(20, 5);
  Mgr().ShowWindowAsync<HomeSeedProcessingMainUI>();
  Node* window = Mgr().GetWindow<HomeSeedProcessingMainUI>()->m_go.Get();
  const Text& price = *window->FindBelow("m_itemCost")->FindBelow("m_textNum")->Get<Text>();
  EXPECT_EQ(price.GetText(), "id:21001094") << "too few";
  CurPlayer()->UpdatePlayerCurrencyData(20, 50);
  GameEvent::Get<IActorLogicEvent>().OnPlayerOtherCurrencyChange(ResDef::CurrencyType::CURRENCY_FARM_COIN, 50);
  EXPECT_NE(price.GetText(), "id:21001094");
}

TEST_F(FarmTradeTest, NobodyPaysMoreThanHeHasAgreedTo) {
  CurPlayer()->UpdatePlayerCurrencyData(20, 1000);
  TellPoints(190);
  Ref<CommonButtonTipUIParam> question;
  const EventLink link = GameEvent::AddListener(
      ICommUI_Event::ShowCommonButtonTipUI,
      Delegate<void(Ref<CommonButtonTipUIParam>)>::Fn(this, [&](const auto& asked) { question = asked; }));
  Mgr().ShowWindowAsync<HomeSeedProcessingMainUI>();
  const auto window = Mgr().GetWindow<HomeSeedProcessingMainUI>();
  for (int32_t points : {180, 190}) {
    window->OnClickProcessBtn();
    TellPoints(points);  // after a new login
    Server.Sent.clear();
    question->BtnAction[1]();
    EXPECT_EQ(Server.Sent.size(), points == 190 ? 1u : 0u) << points;
    TellPoints(0);
    Server.Sent.clear();
    window->OnClickProcessBtn();
    EXPECT_TRUE(Server.Sent.empty()) << "for the next run he is asked again";
    TellPoints(190);
  }
  window->OnClickProcessBtn();
  ButtonConfirmUIMgr::Instance().AddSkip(question->SkipTags);  // which he can tick below the question
  question->BtnAction[1]();
  EXPECT_TRUE(window->m_toggleCost->IsOn());
  ButtonConfirmUIMgr::Instance().RemoveSkip(question->SkipTags);
  GameEvent::RemoveListener(link);
}

// Others are asked first.
TEST_F(FarmTradeTest, WhoPaysForMissingPointsSeesWhatTheNextRunCosts) {
  Mgr().ShowWindowAsync<HomeSeedProcessingMainUI>();
  const auto window = Mgr().GetWindow<HomeSeedProcessingMainUI>();
  const Node& button = *window->m_btnProcess->GetNode();
  Run(0.5f);
  InputState finger;
  finger.Pointer = MiddleOnScreen(button);
  Pointer::Read(finger);
  for (const bool pays : {false, true}) {
    window->m_toggleCost->SetIsOnSilently(pays);
    TellPoints(60);
    Run(1);
    EXPECT_FALSE(Pointer::IsTooNew(button, MiddleOnScreen(button)));
    TellPoints(0);  // after a run
    Run(0.5f);
    EXPECT_EQ(Pointer::IsTooNew(button, MiddleOnScreen(button)), pays);
  }
}

TEST_F(FarmTradeTest, WhoWantsToPayNoMoreForMissingPointsFindsThatSwitchedOff) {
  ButtonConfirmUIMgr::Instance().AddSkip("SeedProcessing");
  const auto isOn = [] { return Mgr().ShowWindow<HomeSeedProcessingMainUI>()->m_toggleCost->IsOn(); };
  EXPECT_TRUE(isOn());
  Run(0.5f);
  Pointer::Tap(*Mgr().GetWindow<HomeSeedProcessingMainUI>()->m_toggleCost->GetNode());
  Mgr().CloseWindow<HomeSeedProcessingMainUI>();
  EXPECT_FALSE(isOn());
}

TEST_F(FarmTradeTest, GoodsThatCanBeBoughtComeFirst) {
  auto shop = MakeRef<net::CSGetShopItemRes>();
  shop->ShopType = 11;
  const int32_t places[] = {4, 1, 3, 2};
  for (int32_t place : places) {
    net::CSOneShopItemData& item = *shop->ShopItemList[static_cast<size_t>(shop->ShopItemCount++)];
    item.ShopID = static_cast<uint32_t>(place);
    item.SortID = place;
    item.BootyItem->AwardItemType = 1;
    item.BootyItem->AwardItemID = 10 + place;
    item.CurrencyType = 20;
    item.CurrencyNum = 100 * place;
    item.limitCnt = 1;
  }
  shop->NotBuyShopItemCount = 1;
  shop->NotBuyShopItemList[0]->ShopID = 1;
  ShopData().UpdateShopItemData(shop);
  GameEvent::Get<IHomeUI>().ShowHomeShopUI(net::ShopType::SHOP_TYPE_HOME_DECORATION_SHOP);
  Run(0.5f);
  std::string prices;
  const auto window = Mgr().GetWindow<HomeShopUI>();
  for (Node* row : window->m_scrollGoods->Content->Children()) {
    if (!row->ActiveSelf()) continue;
    for (Node* tile : row->Find("m_tfGoods")->Children()) {
      if (tile->ActiveSelf()) prices += tile->FindBelow("m_textPrice")->Get<Text>()->GetText() + " ";
    }
  }
  EXPECT_EQ(prices, "200 300 400 100 ");
}
}  // namespace
