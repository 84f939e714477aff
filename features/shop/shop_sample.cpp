/*
 * Lists named samples of the shop windows, each with a function that brings a player to the window
 * and returns false when a step on the way fails. Samples that need server data wait for it before
 * they open anything.
 */
#include "config/rows/function.h"
#include "features/shop/shop_page.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/shop/shop_data_mgr.h"
#include "program/window_samples.h"
#include "ui/window/window_classes.h"

namespace {
// Enters through the main screen and waits for the goods of shop type 1, so that the jump to a
// section finds the shop loaded.
bool Shop(SamplePlayer& player, int32_t section) {
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_SHOP)) return false;
  if (!player.Until([] { return ShopDataMgr::Instance().GetShopItemDataByShoptype(1) != nullptr; })) return false;
  GameEvent::Get<IShopLogicEvent>().JumpSubShop(static_cast<ShopSubPageType>(section));
  return true;
}
bool Bosses(SamplePlayer& player) {
  // The currency is granted first, so the quick purchase is shown to a player who has some.
  QexUtil::ExcuteGM("addmoney 9 300");
  if (!player.Until([] { return ShopDataMgr::Instance().GetShopItemDataByShoptype(15) != nullptr; })) return false;
  return static_cast<bool>(FindWindowClass("CommQuickBuyUI")->Show(UISys::Mgr(), false, {15, 24, 0, 1}));
}

const WindowSample kSamples[] = {
    {"GameMainUI/shop", [](SamplePlayer& player) { return Shop(player, 0); }},
    {"GameMainUI/shop_goods", [](SamplePlayer& player) { return Shop(player, 5); }},
    {"CommQuickBuyUI", &Bosses},
    {"ShopBuyGoodsUI",
     [](SamplePlayer&) {
       GameEvent::Get<IShopUI>().ShowShopBuyGoodsUIById(3001, 1);
       return true;
     }},
    {"BuyPowerUI",
     [](SamplePlayer&) {
       GameEvent::Get<IShopUI>().ShowBuyPowerUI();
       return true;
     }},
};
}  // namespace
