#include "config/rows/build.h"
#include "config/rows/function.h"
#include "config/rows/shop.h"
#include "features/shop/page/box_section.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/shop/shop_data_mgr.h"
#include "game/text/time_util.h"
#include "program/window_samples.h"
#include "proto/plant_box.h"
#include "proto/plant_box_config.h"
#include "proto/recharge.h"
#include "ui/window/open_window.h"

namespace {
constexpr int32_t kFirstBox = 71;

bool Shop(SamplePlayer& player, int32_t section) {
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_SHOP)) return false;
  if (!player.Until([] { return ShopData().GetShopItemDataByShoptype(1) != nullptr; })) return false;
  GameEvent::Get<IShopLogicEvent>().JumpSubShop(static_cast<ShopSubPageType>(section));
  return true;
}
bool Bosses(SamplePlayer& player) {
  QexUtil::ExcuteGM("addmoney 9 300");
  if (!player.Until([] { return ShopData().GetShopItemDataByShoptype(15) != nullptr; })) return false;
  return static_cast<bool>(OpenWindow("CommQuickBuyUI", {15, 24, 0, 1}));
}

// Two boxes: one is free now, the other costs keys.
bool Boxes(SamplePlayer& player) {
  auto looks = MakeRef<net::CSNotifyBuyBoxResourceConfig>();
  auto boxes = MakeRef<net::CSNotifyBuyBoxConfig>();
  auto records = MakeRef<net::CSNotifyBuyBoxData>();
  for (size_t i = 0; i < 2; ++i) {
    const auto id = kFirstBox + static_cast<int32_t>(i);
    net::CSBuyBoxResourceConfigEntry& look = *looks->ResourceList[i];
    look.ResourceID = id;
    look.BoxName = i == 0 ? "木宝箱" : "黄金宝箱";
    look.BoxIcon = i == 0 ? "chest_wood" : "chest_gold";
    look.RuleTextID = 20360900;
    look.DrawCardPanelType = static_cast<int32_t>(ResDef::DrawPanelType::DRAW_PANEL_TYPE_SHOP);
    net::CSBuyBoxConfigEntry& box = *boxes->BoxList[i];
    box.BoxID = box.ResourceID = id;
    box.CostItemID = box.TenCostItemID = 3009;
    box.CostItemCnt = 1;
    box.TenCostItemCnt = 10;
    box.FreeRefreshInterval = 36000;
    box.EnsureDesc = "再抽{0}次必得传说奖励";
    records->BuyBoxDataList[i]->BoxID = static_cast<uint32_t>(id);
    records->BuyBoxDataList[i]->IsFree = i == 0;
    records->BuyBoxDataList[i]->LastFreeTime = static_cast<uint32_t>(TimeUtil::GetServerSeconds()) - 600;
    records->BuyBoxDataList[i]->EnsureCnt = 7;
  }
  looks->ResourceCnt = boxes->BoxCnt = records->BuyBoxDataCount = 2;
  return player.Hear(looks) && player.Hear(boxes) && player.Hear(records) && Shop(player, 2);
}

// Three gifts, one of which costs gold.
bool Gifts(SamplePlayer& player) {
  constexpr uint32_t kOfTheShop = 2;
  auto gifts = MakeRef<net::CSNotifyTargetGiftData>();
  for (uint32_t id : {901, 902, 903}) {
    net::CSTargetGiftEntry& gift = *gifts->TargetGiftList[gifts->TypeCnt++];
    gift.GiftID = id;
    gift.Type = kOfTheShop;
    gift.Name = "10级礼包";
    gift.ReachTime = static_cast<uint32_t>(TimeUtil::GetServerSeconds());
    gift.CurrencyType = 2;
    gift.CurrencyCount = 300;
    gift.DiscountRate = 300;
    gift.BootyList = SampleRewards(4);
  }
  return player.Hear(gifts) && Shop(player, 1);
}

const WindowSample kSamples[] = {
    {"GameMainUI/shop_gifts", &Gifts},
    {"GameMainUI/shop_boxes", &Boxes},
    {"ShopBoxGaiLuiUI",
     [](SamplePlayer& player) {
       return Boxes(player) && player.Show<ShopBoxGaiLuiUI>([](auto& window) { window.Refresh(kFirstBox); });
     }},
    {"GameMainUI/shop", [](SamplePlayer& player) { return Shop(player, 0); }},
    {"GameMainUI/shop_goods", [](SamplePlayer& player) { return Shop(player, 5); }},
    {"CommQuickBuyUI", &Bosses},
    {"ShopBuyGoodsUI",
     [](SamplePlayer&) {
       GameEvent::Get<IShopUI>().ShowShopBuyGoodsUIById(3001, 1);
       return true;
     }},
    {"MissBuyPowerUI",
     [](SamplePlayer& player) {
       GameEvent::Get<IShopUI>().ShowBuyPowerUI();
       return player.Tap("BuyPowerUI/Bg/m_goSaved/m_btnGo");
     }},
    {"BuyPowerUI",
     [](SamplePlayer&) {
       GameEvent::Get<IShopUI>().ShowBuyPowerUI();
       return true;
     }},
};
}  // namespace
