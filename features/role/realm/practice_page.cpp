#include "base/format.h"
#include "config/rows/realm.h"
#include "core/util/vq_zunda_util.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/slider.h"
#include "features/role/realm/practice_pages.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IJingJieUI.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/realm/jing_jie_sys_net_mgr.h"
#include "game/tables/jing_jie_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/attr/attr_helper.h"
#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/ui_sys.h"

using ResDef::CurrencyType;

// --- the stage

void EffectRing::Play(uint32_t effectId, Handle<Node> place) {
  Replay(m_effects[m_next], effectId, place);
  m_next = (m_next + 1) % m_effects.size();
}

void JingJieStateItem::SetCfg(const ResDef::JingJieStateConfig& state, bool isNow) {
  UISpriteHelper::SetSprite(m_imgIcon, Format("role_tp_yaling_{0}", state.StatusID));
  m_imgNow->SetActive(isNow);
  m_textAddValue->SetActive(isNow);
  m_textAddValue->SetText(G::R(20590008, state.Exp));
}
void JingJieStateWidget::RefreshWidget() {
  constexpr uint32_t kStates = 5;
  const JingJieState& now = JingJieSysData().JingJieData;
  Show(now.ExpCfg && now.NextLevel() && !now.IsAtBreakthrough());
  if (!Visible()) return;
  auto states = JingJieTables().GetStateConfigsById(now.JingJieID, kStates);
  AdjustIconNum(m_states, kStates, m_go, m_itemState);
  for (size_t i = 0; i < kStates; ++i) {
    m_states[i]->Show(static_cast<bool>(states[i]));
    if (states[i]) m_states[i]->SetCfg(*states[i], states[i]->StatusID == now.StateId);
  }
}

void JingJieAddValueTipItem::Rise(uint32_t exp, Vec2 area) {
  constexpr float kSeconds = 0.9f, kHeight = 60;
  Tween::Cancel(m_go.Get());
  m_textVal->SetText(G::R(21001171, exp));
  const Vec2 half = area * 0.5f;
  const Vec3 from{VqZundaUtil::RandomRangeFloat(-half.x, half.x), VqZundaUtil::RandomRangeFloat(-half.y, half.y),
                  0};
  m_go->SetPosition(from);
  CanvasGroup* group = m_go->Get<CanvasGroup>();
  group->Alpha = 1;
  Show(true);
  Tween::MoveLocalY(m_go.Get(), from.y + kHeight, kSeconds).Curve(Ease::OutQuad).Start();
  Tween::Fade(group, 0, kSeconds).Start();
}

// --- the page

void JingJieXiuLianPage::BindMemberProperty() {
  m_xiuWei = CreateWidget<PlantUpLvCostItem>(m_itemXiuWei);
  m_gold = CreateWidget<PlantUpLvCostItem>(m_itemGold);
  m_through = CreateWidget<PlantUpLvCostItem>(m_itemDuJieCost);
}
void JingJieXiuLianPage::RegisterEvent() {
  using Actor = IActorLogicEvent_Event;
  RefreshOn<&JingJieXiuLianPage::RefreshAll>(IJingJieUI_Event::UpdateJingJieData,
                                             Actor::OnMainPlayerBagDataChange);
  RefreshOnMoney<&JingJieXiuLianPage::RefreshAll>();
  AddUIEvent<&JingJieXiuLianPage::OnPractice>(IJingJieUI_Event::OnJingJiePracticeSuccess);
}
void JingJieXiuLianPage::OnPageShowed(int32_t, int32_t) {
  ShowAwakening(*this, m_itemAwake, m_awake, ResDef::FuncType::FUNC_TYPE_PHYSIQUE_AWAKE);
  RefreshAll();
}
void JingJieXiuLianPage::OnPractice() {
  constexpr uint32_t kBarFills = 184;
  m_effects.Play(kBarFills, m_tfEffExp);
}

void JingJieXiuLianPage::RefreshAll() {
  const JingJieState& now = JingJieSysData().JingJieData;
  if (!now.ExpCfg || !now.ThroughCfg) return;
  const bool isLast = !now.NextLevel(), isThrough = now.IsAtBreakthrough();
  m_textName->SetText(G::R(20590004, now.ExpCfg->Name, now.ExpCfg->StageName));
  m_goDuJie->SetActive(isThrough && !isLast);
  UISys::Mgr().SetPaid(m_btnToDuJie->GetNode(), isThrough && !isLast);  // it comes where he has just practised
  m_goXiuLian->SetActive(!isThrough && !isLast);
  m_goMax->SetActive(isLast);
  m_sliderExp->SetActive(!isLast);
  m_sliderExp->SetValue(static_cast<float>(now.Exp) / static_cast<float>(std::max(now.ExpCfg->UpNeed, 1u)));
  m_textExp->SetText(G::R(20590005, now.Exp, now.ExpCfg->UpNeed));
  ShowAttributes();
  if (!isLast) ShowCosts();
}

void JingJieXiuLianPage::ShowAttributes() {
  const JingJieState& now = JingJieSysData().JingJieData;
  Ptr<const ResDef::JingJieExpConfig> next = now.NextLevel();
  std::vector<AttrRowData> rows;
  for (size_t i = 0; i < static_cast<size_t>(now.ExpCfg->Attr.Count()); ++i) {
    const bool isIn = now.ExpCfg->Attr[i].DataType != 0, isInNext = next && next->Attr[i].DataType != 0;
    if (!isIn && !isInNext) break;
    auto info = AttrHelper::GetAttrDisplayInfo(isIn ? now.ExpCfg->Attr[i] : next->Attr[i]);
    if (!info) continue;
    AttrRowData row{.Icon = info->iconName, .Name = info->attrName, .Value = isIn ? info->strVal : "0"};
    if (auto later = isInNext ? AttrHelper::GetAttrDisplayInfo(next->Attr[i]) : std::nullopt)
      row.Next = later->strVal;
    rows.push_back(row);
  }
  ShowAll(m_attrs, rows, m_tfAttrs, m_itemAttr);
}

void JingJieXiuLianPage::ShowCosts() {
  constexpr uint32_t kTen = 10;
  const JingJieState& now = JingJieSysData().JingJieData;
  m_xiuWei->Show({.Currency = CurrencyType::CURRENCY_XIUWEI, .Needed = now.ExpCfg->UpCost});
  m_gold->Show({.Currency = CurrencyType::CURRENCY_GOLD, .Needed = now.ExpCfg->UpGoldCost});
  m_tfTenRed->SetActive(JingJieSysData().CanPractise(kTen));
  const ResDef::JingJieTupoCfgEntry& cost = now.ThroughCfg->TupoCfg[0];
  m_through->Show(cost.ItemID != 0);
  if (cost.ItemID != 0) m_through->Show({.Item = cost.ItemID, .Needed = cost.ItemNum, .InFull = true});
  m_tfDuJieRed->SetActive(JingJieSysData().HasBreakthroughItems());
}

// Only the server checks the price of practice.
void JingJieXiuLianPage::Practise(uint8_t steps) {
  if (!JingJieSysData().CheckIsReachXiuLianLevelLimit(true)) return;
  const uint32_t gold = steps * JingJieSysData().JingJieData.ExpCfg->UpGoldCost;
  if (ActorHelper::CheckCurrencyEnough(CurrencyType::CURRENCY_GOLD, gold, true)) {
    JingJieSysNetMgr::Instance().SendJingJiePracticeReq(steps);
  }
}
void JingJieXiuLianPage::OnClickToDuJieBtn() {
  const JingJieState& now = JingJieSysData().JingJieData;
  if (!now.ThroughCfg) return;
  if (JingJieSysData().HasBreakthroughItems()) return JingJieSysNetMgr::Instance().SendJingJiePoJingReq();
  const ResDef::JingJieTupoCfgEntry& cost = now.ThroughCfg->TupoCfg[0];
  GameEvent::Get<IShopUI>().ShowShopBuyGoodsUIById(
      static_cast<int32_t>(cost.ItemID),
      static_cast<int32_t>(cost.ItemNum) - ActorHelper::GetItemCountByItemId(cost.ItemID));
}
