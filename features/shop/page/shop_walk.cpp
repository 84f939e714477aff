#include "client/walk/walker.h"
#include "config/rows/player_level.h"
#include "engine/ui/text.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/saved_stamina/bu_ji_zhan_data_mgr.h"
#include "game/shop/shop_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/ui_sys.h"

namespace {
using ResDef::CurrencyType;
constexpr int32_t kDaily = 1;  // ShopType

uint32_t Money(CurrencyType type) { return CurPlayer()->GetMoney(type); }
uint32_t Owned(uint32_t item) { return static_cast<uint32_t>(CurPlayer()->GetItemCountByItemId(item)); }

// The button of the first tile with that name.
const Node* ButtonOf(const std::string& name) {
  const Node* found = nullptr;
  std::function<void(const Node&)> look = [&](const Node& node) {
    if (found || !node.ActiveSelf()) return;
    const Node* title = node.Find("m_textTitle");
    const Node* button = node.Find("m_btnBuy");
    if (title && button && title->Get<Text>() && title->Get<Text>()->GetText() == name) found = button;
    for (const Node* child : node.Children()) look(*child);
  };
  look(*UISys::Mgr().GetUIWindowByType("GameMainUI")->m_go);
  return found;
}
bool TapGoods(Walker& player, const std::string& name) {
  const Node* button = ButtonOf(name);
  return button && player.Tap(*button);
}
void ShowSection(int32_t section) {
  GameEvent::Get<IShopLogicEvent>().JumpSubShop(static_cast<ShopSubPageType>(section));
}

// The player buys a gift, something for gold at once, and something for diamonds after a question.
bool BuysGoods(Walker& player) {
  ShowSection(5);
  const uint32_t potions = Owned(3001), chests = Owned(3010);
  if (!TapGoods(player, "植物营养液") || !player.TapBeside("GetRewardUI")) return false;
  if (!TapGoods(player, "木宝箱") || !player.TapText("ButtonTipTitleConfirmUI", G::R(texts::kOk))) return false;
  if (!player.TapBeside("GetRewardUI")) return false;
  player.Say("A gift and a chest are in the bag.");
  return Owned(3001) == potions + 5 && Owned(3010) == chests + 1;
}
bool BuysGold(Walker& player) {
  ShowSection(4);
  const uint32_t gold = Money(CurrencyType::CURRENCY_GOLD);
  if (!TapGoods(player, "一桶金币") || !player.TapText("ButtonTipTitleConfirmUI", G::R(texts::kOk))) return false;
  if (!player.TapBeside("GetRewardUI")) return false;
  player.Say("Diamonds have become {0} gold.", Money(CurrencyType::CURRENCY_GOLD) - gold);
  return Money(CurrencyType::CURRENCY_GOLD) == gold + 800;
}
bool BuysStamina(Walker& player) {
  const uint32_t before = Money(CurrencyType::CURRENCY_DIAMOND);
  GameEvent::Get<IShopUI>().ShowBuyPowerUI();
  if (!player.Tap("BuyPowerUI/Bg/Offers/m_itemDiamonds/m_btnBuy") || !player.TapBeside("GetRewardUI"))
    return false;
  if (!player.Tap("BuyPowerUI/Bg/Offers/m_itemDiamonds/m_btnBuy") || !player.TapBeside("GetRewardUI"))
    return false;
  player.Say("The second stamina of the day was dearer.");
  return before - Money(CurrencyType::CURRENCY_DIAMOND) == 40 + 80;  // there is a discount
}
// The player buys all that the supply station has saved for him.
bool BuysSavedStamina(Walker& player) {
  const uint32_t before = Money(CurrencyType::CURRENCY_STMA);
  const BuJiZhanDataMgr& station = BuJiZhanDataMgr::Instance();
  const std::string window = "MissBuyPowerUI/Bg/";
  if (!player.Tap("BuyPowerUI/Bg/m_goSaved/m_btnGo") || !player.Tap(window + "m_goCount/Most") ||
      !player.Tap(window + "m_btnBuy") || !player.Until([&] { return station.SaveCnt == 0; })) {
    return false;
  }
  player.Say("{0} stamina came back from the station.", Money(CurrencyType::CURRENCY_STMA) - before);
  return player.Tap("BuyPowerUI/Bg/m_btnClose");
}
}  // namespace

bool Walk_shop(Walker& player) {
  QexUtil::ExcuteGM("addmoney 3 600");
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_SHOP)) return false;
  if (!player.Until([] { return ShopData().GetShopItemDataByShoptype(kDaily) != nullptr; })) return false;
  // A box is free once a day.
  if (!player.TapText("GameMainUI", "免费") || !player.TapBeside("GetRewardUI")) return false;
  return BuysGoods(player) && BuysGold(player) && BuysStamina(player) && BuysSavedStamina(player) &&
         player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT);
}
