// What a player is offered who has too little of a currency.
#include <cmath>
#include <limits>

#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "config/rows/shop.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "game/event/not_enough_confirm_param.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/shop_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"

using ResDef::CurrencyType;

namespace {
// May be none, which the callers here test; they then show nothing.
Ptr<const ResDef::CurrencyTypeConfig> ConfigOf(CurrencyType type) {
  return ItemTables().GetCurrencyTypeCfg(static_cast<uint32_t>(type));
}

void ShowNoEnoughTips(CurrencyType type) {
  Ptr<const ResDef::CurrencyTypeConfig> config = ConfigOf(type);
  if (config) ShowTip(config->NotEnoughText);
}

void ShowNoEnoughItemWay(CurrencyType type, uint32_t money) {
  Ptr<const ResDef::CurrencyTypeConfig> config = ConfigOf(type);
  // The number passed on is what the player has, not what he needs.
  if (config) Features().ShowItemSources(config->ItemId, static_cast<int32_t>(money), {});
}

void OfferStamina() {
  int32_t mostPerDay = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::DailyBuyStmaNum);
  // Once today's purchases reach the limit nothing is shown, not even a tip.
  if (CurPlayer() && mostPerDay > CurPlayer()->DailyBuyStmaCount) GameEvent::Get<IShopUI>().ShowBuyPowerUI();
}

// The defaults are the pack that is offered when the shop has no usable row.
struct GoldPack {
  int32_t Gold = 250;
  int32_t Diamonds = 30;
};
GoldPack FirstPack() {
  int32_t level = CurPlayer() ? static_cast<int32_t>(CurPlayer()->Level()) : 1;
  auto rows = ShopConfigMgr::Instance().GetShopConfigs(CurrencyType::CURRENCY_GOLD, level);
  // A pack without gold must not get through, as OfferGold divides by this number.
  if (rows.empty() || rows[0]->ShopCurrencyNum <= 0) return {};
  return {rows[0]->ShopCurrencyNum, rows[0]->CurrencyNum};
}
}  // namespace

bool PlayerData::CheckCurrencyEnough(CurrencyType type, uint32_t need, bool showTip,
                                     Delegate<void()> onBuySuccessRes) {
  // The answer is settled before anything is offered, so it stays false even if the player then
  // buys enough. A caller who wants to go on after that needs onBuySuccessRes.
  bool isEnough = GetMoney(type) >= need;
  if (!isEnough && showTip) OfferRemedy(type, need, std::move(onBuySuccessRes));
  return isEnough;
}

void PlayerData::OfferRemedy(CurrencyType type, uint32_t need, Delegate<void()> onBuySuccessRes) {
  // Only the gold offer takes onBuySuccessRes; for other currencies it is never called.
  switch (type) {
    case CurrencyType::CURRENCY_STMA: return OfferStamina();
    case CurrencyType::CURRENCY_GOLD: return OfferGold(need, std::move(onBuySuccessRes));
    case CurrencyType::CURRENCY_DIAMOND: return GameEvent::Get<IShopUI>().ShowQuickBuyUI();
    case CurrencyType::CURRENCY_EXP:
    case CurrencyType::CURRENCY_ORE:
      if (CurPlayer()) ShowNoEnoughItemWay(type, GetMoney(type));
      return;
    case CurrencyType::CURRENCY_PEAKACT: return;
    default: return ShowNoEnoughTips(type);
  }
}

// Whole packs for all that is needed, not only for what is missing.
void PlayerData::OfferGold(uint32_t need, Delegate<void()> onBuySuccessRes) {
  GoldPack pack = FirstPack();
  // With packs of 250 gold for 30 diamonds, a need of 600 gives 2.4, rounded up to 3 packs: 750
  // gold for 90 diamonds.
  auto packs = static_cast<int64_t>(std::ceil(static_cast<float>(need) / static_cast<float>(pack.Gold)));
  int64_t price = pack.Diamonds * packs;
  // The price is worked out in 64 bits, so this test comes before the cast that could cut it off.
  if (price > std::numeric_limits<int32_t>::max()) return ShowNoEnoughTips(CurrencyType::CURRENCY_GOLD);
  auto diamonds = static_cast<int32_t>(price);

  auto param = MakeRef<NotEnoughConfirmParam>();
  param->m_title = TextConfigMgr::GetText(20190012);
  param->m_content = TextConfigMgr::GetText(20190025, static_cast<float>(pack.Gold * packs));
  param->m_cost = diamonds;
  param->m_currencyType = CurrencyType::CURRENCY_DIAMOND;
  // Keeps the player's data alive for as long as the window holds the callback.
  Ref<PlayerData> self(this);
  param->m_confirmCallback = Delegate<void()>::Fn(this, [self, diamonds, onBuySuccessRes] {
    // Diamonds are checked only now, when he confirms, as they may have changed while the window
    // was open. If they are too few, the same check opens the quick purchase of diamonds and no
    // gold is bought.
    if (self->CheckCurrencyEnough(CurrencyType::CURRENCY_DIAMOND, static_cast<uint32_t>(diamonds), true)) {
      Features().QuickBuyGold(diamonds, onBuySuccessRes);
    }
  });
  GameEvent::Get<ICommUI>().ShowNotEnoughConfirmUI(param);
}
