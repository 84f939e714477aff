#include "ui/currency/currency_display_block.h"

#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "config/rows/reward.h"
#include "core/log/vq_logger.h"
#include "engine/motion/tween.h"
#include "game/benefit/benefits.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/ILeagueUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IShopUI.h"
#include "game/event/ImonthlyCard.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/player_exp_config_mgr.h"
#include "game/tables/common_effect_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/welfare/welfare_data_mgr.h"
#include "ui/item/booty_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

using enum ResDef::CurrencyType;

namespace {
// The order of the currencies from left to right. Counters of items stand behind them.
constexpr int32_t kOrder[] = {1, 2, 3, 5, 9, 18, 11, 12, 15, 17, 23, 22, 24, 25, 26};

auto PlaceOf(ResDef::CurrencyType type) { return std::find(std::begin(kOrder), std::end(kOrder), ToInt(type)); }
}  // namespace

template <class T>
Handle<T> CurrencyDisplayBlock::AddCounter(CurrencyType type, std::string_view path) {
  Handle<Node> row = FindChild("top/layout");
  Handle<T> item = path.empty() ? CreateWidgetByResPath<T>("UI/CurrencyDisplayBlockItem", row)
                                : CreateWidget<T>(FindChild(row, path));
  m_dicCurrency[type].Item = item;
  item->InitUI(type, 0, false);
  item->SetCallBack(CurrencyDisplayBlockItem::ClickCurrency::Of<&CurrencyDisplayBlock::ClickCB>(this));
  item->SetIcon(UICommonCfg::GetCurrencyIconName(type));
  return item;
}

void CurrencyDisplayBlock::BindMemberProperty() {
  AddCounter<CurrencyDisplayBlockItemSTMA>(CURRENCY_STMA, "PowerDisplayBlockItem");
  AddCounter<CurrencyDisplayBlockItem>(CURRENCY_GOLD, "GoldDisplayBlockItem");
  AddCounter<CurrencyDisplayBlockItem>(CURRENCY_DIAMOND, "DiamondDisplayBlockItem");
}

void CurrencyDisplayBlock::RegisterEvent() {
  using Self = CurrencyDisplayBlock;
  using Actor = IActorLogicEvent_Event;
  AddUIEvent<&Self::RefreshStamina>(Actor::OnMainPlayerPowerChange);
  AddUIEvent<&Self::OnDiamondChange>(Actor::OnMainPlayerDiamondChange);
  AddUIEvent<&Self::OnGoldChange>(Actor::OnMainPlayerGoldChange);
  AddUIEvent<&Self::RefreshStamina>(Actor::OnMainPlayerLastAddStmaTimeChange);
  AddUIEvent<&Self::RefreshStamina>(Actor::OnMainPlayerLevelChange);
  AddUIEvent<&Self::RefreshStamina>(ImonthlyCard_Event::OnPrivilegeDataChange);
  AddUIEvent<&Self::OnOtherChange>(ILeagueUI_Event::LeagueMoneyChange);
  AddUIEvent<&Self::OnOtherChange>(Actor::OnPlayerOtherCurrencyChange);
  AddUIEvent<&Self::RefreshItems>(Actor::OnMainPlayerBagDataChange);
  AddUIEvent<&Self::ShowThree>(ICommUI_Event::SetMainPageDisplayBlock);
  AddUIEvent<&Self::SetCurDisplayBlockActive>(ICommUI_Event::SetIsMainPageDisplayBlockActive);
}

void CurrencyDisplayBlock::OnCreate() {
  for (CurrencyType type : {CURRENCY_STMA, CURRENCY_GOLD, CURRENCY_DIAMOND}) RefreshCurrency(type);
  s_bars.push_back(this);
}

void CurrencyDisplayBlock::OnDestroy() { std::erase(s_bars, Handle<CurrencyDisplayBlock>(this)); }

// --- which counters are there

// Other currencies get their counter when a window asks for them.
CurrencyDisplayBlock::Counter& CurrencyDisplayBlock::CounterOf(CurrencyType type) {
  if (!m_dicCurrency.Contains(type)) {
    if (!ItemTables().GetCurrencyTypeCfg(ToInt(type))) {
      VqLogger::Error("not find currencyConfig, currency id: {0}", ToInt(type));
    }
    int32_t before = 0;
    for (auto& [other, counter] : m_dicCurrency) before += PlaceOf(other) < PlaceOf(type) ? 1 : 0;
    AddCounter<CurrencyDisplayBlockItem>(type, "")->m_go->SetIndex(before);
    RefreshCurrency(type);
  }
  return *m_dicCurrency.Find(type);
}

void CurrencyDisplayBlock::SetShowType(CurrencyType type1, CurrencyType type2, CurrencyType type3) {
  uint32_t mask = 0;
  for (CurrencyType type : {type1, type2, type3}) mask |= ToInt(type) > 0 ? 1u << ToInt(type) : 0;
  SetShowType(mask);
}

void CurrencyDisplayBlock::SetShowType(uint32_t mask) {
  for (int32_t type : kOrder) {
    if ((mask >> type & 1) != 0) CounterOf(static_cast<CurrencyType>(type));
  }
  for (auto& [type, counter] : m_dicCurrency) counter.Item->Show((mask >> ToInt(type) & 1) != 0);
}

void CurrencyDisplayBlock::AddGoodsType(CurrencyType type) { CounterOf(type).Item->Show(true); }

void CurrencyDisplayBlock::SetShowItemType(std::span<const int32_t> itemList) {
  for (auto& [id, item] : m_dictItem) item->Show(false);
  for (int32_t id : itemList) {
    if (id <= 0) continue;  // an activity may have no such item
    Handle<CurrencyDisplayBlockItem>& item = m_dictItem[id];
    if (!item) {
      item = CreateWidgetByType<CurrencyDisplayBlockItem>(FindChild("top/layout"));
      item->InitUI({}, id, true);
      item->SetItemCallBack(Delegate<void(int32_t)>::Of<&CurrencyDisplayBlock::ClickItemCB>(this));
    }
    item->Show(true);
  }
}

void CurrencyDisplayBlock::BlockClickCB(CurrencyType type, bool block) {
  Counter* counter = m_dicCurrency.Find(type);
  if (!counter) return;
  counter->IsBlocked = block;
  counter->Item->SetCanBuy(!block);
}

void CurrencyDisplayBlock::PlayAppearAnim() {
  constexpr float kAbove = 120;
  Node* top = FindChild("top").Get();
  const Vec3 place = top->Position();
  top->SetPosition(place + Vec3{0, kAbove, 0});
  Tween::MoveLocalY(top, place.y, 0.3f).Curve(Ease::OutCubic).Start();
}

// --- what they show

void CurrencyDisplayBlock::RefreshStamina() {
  constexpr uint32_t kWithoutLevel = 20;
  constexpr int32_t kAddStmaLimit = 4;  // among the privileges
  auto* stamina = static_cast<CurrencyDisplayBlockItemSTMA*>(m_dicCurrency.Find(CURRENCY_STMA)->Item.Get());
  const Ref<PlayerData>& player = CurPlayer();
  if (!player) return stamina->SetVal(0, kWithoutLevel);
  auto level = PlayerExpConfigMgr::Instance().GetPlayerExpConfigSafely(player->Level());
  uint32_t more = Features().PrivilegeValue(kAddStmaLimit) +
                  VIPDataMgr::Instance().GetVIPUIntAddition(VIPPrivType::STMA_MAX_ADD);
  uint32_t most = level ? level->MaxStma + more : kWithoutLevel;
  stamina->SetVal(player->GetMoney(CURRENCY_STMA), most);
  int32_t interval = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::StmaRecoveryInterval);
  stamina->SetRecoverTime(player->LastAddStmaTime + static_cast<uint32_t>(interval));
}

// There is room for three digits and their word, 12.5万: more would be too small to read.
static std::string InThreeDigits(uint64_t money) {
  const uint64_t exact = money >= 1000000000 ? 10000000 : money >= 1000000 ? 10000 : money >= 100000 ? 1000 : 1;
  return TextConfigMgr::Numdispose(money / exact * exact);
}

void CurrencyDisplayBlock::RefreshCurrency(CurrencyType type) {
  if (type == CURRENCY_STMA) return RefreshStamina();
  const Counter* counter = m_dicCurrency.Find(type);
  if (counter) counter->Item->SetVal(InThreeDigits(CurPlayer() ? CurPlayer()->GetMoney(type) : 0));
}

void CurrencyDisplayBlock::RefreshItems() {
  for (auto& [id, item] : m_dictItem) item->RefreshGoods();
}

// --- gold and diamonds that come in

// After a purchase at the money tree its window lets the diamonds fly, and this bar counts them a moment later.
void CurrencyDisplayBlock::OnDiamondChange(uint32_t oldVal, uint32_t newVal) {
  const bool isOfTree = newVal > oldVal && WelfareData().GetMoneyCurBuyDangWei != 0 &&
                        UISys::Mgr().GetUIWindowByType("GetMoneyTreeUI");
  if (!isOfTree || s_bars.back().Get() != this) return OnGain(CURRENCY_DIAMOND, oldVal, newVal);
  EndTimer(m_delayTimer);
  m_delayTimer = After<&CurrencyDisplayBlock::RefreshDiamond>(
      "OnMainPlayerDiamondChange_Delay",
      ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::GetMoneyTreeRandomDelayFlyTime));
}

Handle<Node> CurrencyDisplayBlock::CounterOfReward(ResDef::BootyItemType type) {
  using enum ResDef::BootyItemType;
  bool isCounted = type == BOOTY_ITEM_TYPE_GOLD || type == BOOTY_ITEM_TYPE_DIAMOND;
  if (!isCounted || s_bars.empty() || !s_bars.back()->m_go->Active()) return nullptr;
  const Counter* counter =
      s_bars.back()->m_dicCurrency.Find(type == BOOTY_ITEM_TYPE_GOLD ? CURRENCY_GOLD : CURRENCY_DIAMOND);
  return counter->Item->m_go->Active() ? Handle<Node>(counter->Item->m_imgIcon->GetNode()) : nullptr;
}

void CurrencyDisplayBlock::OnGain(CurrencyType type, uint32_t oldVal, uint32_t newVal) {
  RefreshCurrency(type);
  if (newVal > oldVal) OnPlayEffect(type, newVal - oldVal);
}

void CurrencyDisplayBlock::OnPlayEffect(CurrencyType type, uint32_t addNum) {
  const Handle<CurrencyDisplayBlockItem>& counter = m_dicCurrency.Find(type)->Item;
  if (!counter->m_go->Active() || s_bars.back().Get() != this) return;
  struct Effects {
    uint32_t Bursts;  // the small one; a medium and a large one follow
    uint32_t Flies;
    uint32_t Arrives;
    FuncIdDef Medium;
    FuncIdDef Large;
  };
  const Effects& effects =
      type == CURRENCY_GOLD
          ? Effects{13, 16, 17, FuncIdDef::AddGoldEffTwoGears, FuncIdDef::AddGoldEffThreeGears}
          : Effects{18, 21, 17, FuncIdDef::AddDiamondEffTwoGears, FuncIdDef::AddCurrencyEffThreeFly};
  auto reaches = [addNum](FuncIdDef gears) {
    return int64_t{addNum} >= ParamConfigMgr::Instance().GetIntParam(gears);
  };
  uint32_t burst = effects.Bursts + (reaches(effects.Large) ? 2 : reaches(effects.Medium) ? 1 : 0);
  Vec3 target = counter->m_tfEffectNode->WorldPosition();
  Handle<UIEffectGo> effect = CreateUIEffect(burst, m_tfEffectParent);
  auto config = CommonEffectConfigMgr::Instance().GetCommonEffectConfig(burst);
  AfterReal("mergeEffectTimer", config ? config->DurTime : 0, [this, effect, target, effects] {
    DestroyUIEffect(effect);
    FlyTo(target, effects.Flies, effects.Arrives);
  });
}

void CurrencyDisplayBlock::FlyTo(Vec3 target, uint32_t flies, uint32_t arrives) {
  Handle<UIEffectGo> coin = CreateUIEffect(flies, m_tfEffectParent);
  auto config = CommonEffectConfigMgr::Instance().GetCommonEffectConfig(flies);
  if (!coin || !config) return;
  Tween::Move(coin->m_GoObj(), target, config->DurTime)
      .Curve(Ease::OutQuad)
      .Unscaled()
      .Done(Delegate<void()>::Fn(this,
                                 [this, coin, target, arrives] {
                                   DestroyUIEffect(coin);
                                   if (Handle<UIEffectGo> end = CreateUIEffect(arrives, m_tfEffectParent)) {
                                     end->m_GoObj()->SetWorldPosition(target);
                                   }
                                 }))
      .Start();
}

// --- taps

void CurrencyDisplayBlock::ClickCB(CurrencyType type) {
  constexpr auto kGoldShop = static_cast<ShopSubPageType>(4);
  const Counter* counter = m_dicCurrency.Find(type);
  if (!counter || counter->IsBlocked) return;
  switch (type) {
    case CURRENCY_STMA: return GameEvent::Get<IShopUI>().ShowBuyPowerUI();
    case CURRENCY_GOLD: return GameEvent::Get<IShopLogicEvent>().JumpMainShop(kGoldShop, 0);
    case CURRENCY_DIAMOND: return GameEvent::Get<IShopUI>().ShowQuickBuyUI();
    default: BootyHelper::CommonClickFunc(BootyHelper::GetCurrencyBaseShowData(type));
  }
}

void CurrencyDisplayBlock::ClickItemCB(int32_t itemId) {
  auto id = static_cast<uint32_t>(itemId);
  int32_t count = ActorHelper::GetItemCountByItemId(id);
  BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(id, count, BootyItemType::BOOTY_ITEM_TYPE_GOODS));
}
