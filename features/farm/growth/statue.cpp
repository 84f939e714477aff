#include "config/rows/home_farm.h"
#include "features/farm/growth/farm_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_net_mgr.h"
#include "game/player/actor_helper.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/farm_notify.h"
#include "ui/attr/attr_helper.h"
#include "ui/currency/currency_display_block.h"
#include "ui/style/house.h"

namespace {
// The row of the next level; none after the last one.
Ptr<const ResDef::HomeGodStatueUpLevelConfig> LevelAfter(int32_t level) {
  return level < HomeTables().GetHomeGodStatueMaxLevel() ? HomeTables().GetHomeGodStatueUpLevelCfg(level + 1)
                                                         : nullptr;
}
}  // namespace

void HomeGodStatueCharacItem::Init(Ptr<const ResDef::HomeGodStatueEffectDescConfig> effect) {
  const bool isAhead = HomeData().GodStatueLevel < effect->GodStatueLevel;
  m_textCharacName->SetText(effect->EffectTitle);
  m_textCharacDesc->SetText(effect->EffectDesc);
  m_textCharacName->Tint = isAhead ? House::Done : House::Enough;
  m_imgMark->SetGray(isAhead);
}

void HomeGodStatueUpUI::BindMemberProperty() {
  constexpr uint32_t kGlow = 570;
  using enum ResDef::CurrencyType;
  CreateUIEffect(kGlow, m_tfGodEffect);
  const auto purse = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
  purse->SetShowType(CURRENCY_GOLD, CURRENCY_DIAMOND);
  purse->AddGoodsType(CURRENCY_FARM_COIN);
  SetFit(m_go, true);
  m_currency = CreateWidget<CostItem>(m_itemCurrency);
  m_goods = CreateWidget<CostItem>(m_itemGoods);
  m_effects = CreateWidget<UILoopListViewWidget<HomeGodStatueCharacItem>>(m_scrollEffects->GetNode());
}
void HomeGodStatueUpUI::RegisterEvent() {
  using Self = HomeGodStatueUpUI;
  RefreshOn<&Self::Refresh>(IHomeUI_Event::OnHomeFarmDataChange);
  AddUIEvent<&Self::ShowCosts>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddMoneyEvent<&Self::ShowCosts>();
}

void HomeGodStatueUpUI::Refresh() {
  constexpr int32_t kShown = 2;
  const auto now = HomeTables().GetHomeGodStatueUpLevelCfg(HomeData().GodStatueLevel);
  const auto next = LevelAfter(HomeData().GodStatueLevel);
  if (now) {
    m_textLevel->SetText(now->LevelName);
    AdjustIconNum(m_attrs, kShown, m_tfAttrs, m_itemAttr);
    for (size_t i = 0; i < m_attrs.size(); ++i) {
      const auto info = AttrHelper::GetAttrDisplayInfo(now->ImpactData[i]);
      const auto later = next ? AttrHelper::GetAttrDisplayInfo(next->ImpactData[i]) : std::nullopt;
      m_attrs[i]->Show(info ? AttrRowData{.Icon = info->iconName,
                                          .Name = G::R(texts::kHero) + info->attrName,
                                          .Value = info->strVal,
                                          .Next = later ? later->strVal : ""}
                            : AttrRowData());
    }
  }
  m_btnUp->SetActive(static_cast<bool>(next));
  m_goMaxTxt->SetActive(!next);
  ShowCosts();
  ShowEffects();
}

void HomeGodStatueUpUI::ShowCosts() {
  const auto cost = HomeTables().GetHomeGodStatueUpLevelCfg(HomeData().GodStatueLevel);
  const bool canGrow = cost && LevelAfter(HomeData().GodStatueLevel);
  m_tfCosts->SetActive(canGrow);
  if (!canGrow) return;
  m_currency->Show(cost->CostCurrencyType != 0);
  m_currency->Show(
      {.Currency = static_cast<ResDef::CurrencyType>(cost->CostCurrencyType), .Needed = cost->CostCurrencyCnt});
  m_goods->Show(cost->CostItemID != 0);
  m_goods->Show({.Item = static_cast<uint32_t>(cost->CostItemID), .Needed = cost->CostItemNum});
  m_tfRedPoint->SetActive(HomeData().HasGodStatueRedPoint());
}

// The list begins before the next effect, so that some that the statue has reached stay in sight.
void HomeGodStatueUpUI::ShowEffects() {
  constexpr ptrdiff_t kReachedInSight = 3;
  const auto& effects = HomeTables().GetHomeGodStatueEffectDescConfigList();
  m_effects->ShowAll(effects, &HomeGodStatueCharacItem::Init);
  const auto next = std::ranges::find_if(
      effects, [](const auto& effect) { return effect->GodStatueLevel > HomeData().GodStatueLevel; });
  const ptrdiff_t place = next != effects.end() ? next - effects.begin() : 0;
  m_effects->LoopRectView->MovePanelToItemIndex(
      static_cast<int32_t>(std::max(place - kReachedInSight, ptrdiff_t{0})));
}

void HomeGodStatueUpUI::OnClickUpBtn() {
  const auto cost = HomeTables().GetHomeGodStatueUpLevelCfg(HomeData().GodStatueLevel);
  if (!cost || !LevelAfter(HomeData().GodStatueLevel)) return;
  if (cost->CostItemID != 0 && !ActorHelper::CheckItemEnough(static_cast<uint32_t>(cost->CostItemID),
                                                             static_cast<uint32_t>(cost->CostItemNum), true)) {
    return;
  }
  if (ActorHelper::CheckCurrencyEnough(static_cast<ResDef::CurrencyType>(cost->CostCurrencyType),
                                       static_cast<uint32_t>(cost->CostCurrencyCnt), true)) {
    HomeNetMgr::Instance().FarmGodStatueUpLevelReq();
  }
}
