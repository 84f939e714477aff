#include "ui/gift/activity_goods.h"

#include "config/rows/activity.h"
#include "engine/ui/pointer.h"
#include "game/data/open_activities.h"
#include "game/event/ICommUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/shop/shop_data_mgr.h"
#include "proto/chain_gift.h"
#include "ui/item/booty_helper.h"
#include "ui/item/item_tip.h"
#include "ui/window/test_ui.h"
#include "ui/window/window_classes.h"

namespace {
constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_WISHING_WELL_ACT_SHOP;
struct GoodsWindow : UIWindow {};
struct ItemTipsUI : UIWindow, ShowsItem {
  void ShowItem(const ItemTipAsk& ask) override { Item = ask.Info->ItemId; }
  static inline int32_t Item = 0;
};

struct ActivityGoods : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static const bool done =
        (Layouts::AddText("activity_goods_test.ui", "window GoodsWindow\nwindow ItemTipsUI\n"),
         RegisterWindows<ItemTipsUI>(), true);
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    OpenActivities({kActivity});
    Tile = Mgr().ShowWindow<GoodsWindow>()->CreateWidgetByType<GiftTile>();
    GameEvent::AddListener(ICommUI_Event::ShowTipTitleConfirmUI,
                           Delegate<void(Ref<ButtonTipTitleConfirmUIParam>)>::Fn(
                               this, [this](Ref<ButtonTipTitleConfirmUIParam> asked) {
                                 ++Questions;
                                 Asked = asked;
                               }));
  }
  ScriptedConnection Server;
  Handle<GiftTile> Tile;
  int32_t Questions = 0;
  Ref<ButtonTipTitleConfirmUIParam> Asked;
};

TEST_F(ActivityGoods, OnlyWhatIsPaidForIsAskedAboutAndOnlyWhileSomeAreLeft) {
  struct {
    const char* What;
    uint32_t Type, Money, Items, Limit;
    int32_t Asks, Sends;
    bool HasButton;
  } cases[] = {{"free", 1, 0, 0, 3, 0, 1, true},
               {"for money that he hasn't", 1, 5, 0, 3, 0, 0, true},
               {"for items that he hasn't", 2, 0, 5, 3, 0, 0, true},
               {"none to buy", 1, 0, 0, 0, 0, 0, false}};
  for (const auto& each : cases) {
    net::CSActivityShopCfgEntry goods;
    goods.GoodID = 7;
    goods.CostType = each.Type;
    goods.CostMoneyType = 3;
    goods.CostMoneyCnt = each.Money;
    goods.CostItemID = 3001;
    goods.CostItemNum = each.Items;
    goods.BuyCntMax = each.Limit;
    ShowGoods(*Tile, kActivity, goods);
    EXPECT_EQ(Tile->m_btnBuy->GetNode()->ActiveSelf(), each.HasButton) << each.What;
    Questions = 0;
    const size_t sent = Server.Sent.size();
    Tile->OnClickBuyBtn();
    EXPECT_EQ(Questions, each.Asks) << each.What;
    EXPECT_EQ(static_cast<int32_t>(Server.Sent.size() - sent), each.Sends) << each.What;
    OpenActivities({});
    Tile->OnClickBuyBtn();
    EXPECT_EQ(Questions, each.Asks) << each.What << ", but it is over";
    EXPECT_EQ(static_cast<int32_t>(Server.Sent.size() - sent), each.Sends) << each.What << ", but it is over";
    OpenActivities({kActivity});
  }
}

TEST_F(ActivityGoods, WhoAnswersAfterTheEndBuysNothing) {
  net::CSActivityShopCfgEntry goods;
  goods.CostType = 2;
  goods.CostItemID = 3001;
  goods.CostItemNum = 5;
  goods.BuyCntMax = 3;
  ShowGoods(*Tile, kActivity, goods);
  for (const bool isOver : {true, false}) {
    OpenActivities({kActivity});
    Tile->OnBuy();
    if (isOver) OpenActivities({});
    const size_t sent = Server.Sent.size();
    Asked->m_arrBtnAction[1]();
    EXPECT_EQ(Server.Sent.size() - sent, isOver ? 0u : 1u);
  }
}

TEST_F(ActivityGoods, ATapBesideTheRewardsOpensTheFirstOne) {
  net::CSActivityShopCfgEntry goods;
  goods.BuyCntMax = 1;
  goods.BootyAwardList->AwardItemCnt = 1;
  goods.BootyAwardList->AwardItem[0]->AwardItemID = 3001;
  goods.BootyAwardList->AwardItem[0]->AwardItemCnt = 1;
  ShowGoods(*Tile, kActivity, goods);
  Run(0.1f);
  Pointer::Tap(*Tile->m_go);
  EXPECT_EQ(ItemTipsUI::Item, 3001);
}
}  // namespace
