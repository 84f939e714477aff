// Heads, frames and bubbles.
#include <map>

#include "config/rows/player_level.h"
#include "config/rows/title.h"
#include "features/role/style/role_style_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/heads/head_net_mgr.h"
#include "game/player/actor_helper.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

using ResDef::CurrencyType;

static HeadDataMgr& Heads() { return HeadDataMgr::Instance(); }

void StylePage::RegisterEvent() { RefreshOnMoney<&StylePage::Refresh>(); }
// "Unlock" stands where he puts on what he owns. Who has done that last may do it once more without a look; who
// unlocks one thing after another means each tap.
void StylePage::OnCreate() {
  m_btnChange->OnClick.Add(
      Delegate<void()>::Fn(this, [this] { UISys::Mgr().SetPaid(m_btnUnLock->GetNode(), false); }));
}
void StylePage::ShowCost(const Price& price) {
  m_goCost->SetActive(price.Needed > 0);
  if (price.Needed == 0) return;
  UISys::Mgr().SetPaid(m_btnUnLock->GetNode(), true);
  if (!m_cost) m_cost = CreateWidget<PlantUpLvCostItem>(m_itemCost);
  m_cost->Show(price);
}

void DecorationSettingPage::BindMemberProperty() {
  constexpr int32_t kNames[] = {20080010, 20080011, 20080023};
  Ask();
  m_heads = CreateWidget<UILoopListViewWidget<HeadItemGroup>>(m_scrollHeads->GetNode());
  m_bubbles = CreateWidget<UILoopListViewWidget<BubbleItemGroup>>(m_scrollBubbles->GetNode());
  AdjustIconNum(m_tabs, kKinds, m_tfKinds, Handle<Node>(m_itemTab));
  for (size_t i = 0; i < kKinds; ++i) {
    m_tabs[i]->UpdateTabName(G::R(kNames[i]), false);
    m_tabs[i]->BindClickEvent<&DecorationSettingPage::OnClickKind>(this, static_cast<HeadUIType>(i + 1));
  }
}
void DecorationSettingPage::RegisterEvent() {
  AddMoneyEvent<&DecorationSettingPage::OnNewItems>();
  RefreshOn<&StylePage::Refresh>(IRoleStyleSettingUI_Event::UpdateHeadInfo);
  AddUIEvent<&DecorationSettingPage::OnNewItems>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddUIEvent<&DecorationSettingPage::OnSelectHeadItem>(IRoleStyleSettingUI_Event::SelectHeadItem);
  AddUIEvent<&DecorationSettingPage::Ask>(ICommLogicEvent_Event::OnRoleResumed);
  AddUIEvent<&DecorationSettingPage::Ask>(ICommLogicEvent_Event::OnRoleReconnected);
}
// Once more when the line is back, for the answer may have been lost with it.
void DecorationSettingPage::Ask() { HeadNetMgr::Instance().SendHeadInfoReq(); }

void DecorationSettingPage::OnPageShowed(int32_t, int32_t) {
  if (m_kind == HeadUIType::None) return SwitchPage(HeadUIType::Head_IconPage);
  if (Chosen()) GameEvent::Get<IRoleStyleSettingUI>().SelectHeadItem(Chosen());
}
void DecorationSettingPage::SwitchPage(HeadUIType kind) {
  if (kind < HeadUIType::Head_IconPage || kind > HeadUIType::Chat_IconPage || kind == m_kind) return;
  m_kind = kind;
  Refresh();
}

void DecorationSettingPage::Refresh() {
  for (size_t i = 0; i < m_tabs.size(); ++i) m_tabs[i]->SetState(i + 1 == static_cast<size_t>(m_kind));
  HeadDataMgr::Items items = m_kind == HeadUIType::Head_IconPage     ? Heads().GetShowPlayerIconList()
                             : m_kind == HeadUIType::head_BorderPage ? Heads().GetShowPlayerIconFrameList()
                                                                     : Heads().GetShowPlayerIChatFrameList();
  Heads().SortList(items);
  if (items.empty()) return;
  Chosen() = items[0];
  bool isBubbles = m_kind == HeadUIType::Chat_IconPage;
  m_scrollHeads->SetActive(!isBubbles);
  m_scrollBubbles->SetActive(isBubbles);
  auto fill = [this](HeadSettingItem& cell, const StyleItem& item) {
    cell.SetValue(item, item == Chosen());
    cell.BindClickEvent<&DecorationSettingPage::OnClickCell>(this);
  };
  if (isBubbles) {
    ShowGrid(*m_bubbles, std::move(items), 3, fill);
  } else {
    ShowGrid(*m_heads, std::move(items), 4, fill);
  }
  (isBubbles ? m_bubbles->LoopRectView : m_heads->LoopRectView)->ResetListView();
  GameEvent::Get<IRoleStyleSettingUI>().SelectHeadItem(Chosen());
}

void DecorationSettingPage::OnClickCell(Handle<HeadSettingItem> cell) {
  GameEvent::Get<IRoleStyleSettingUI>().SelectHeadItem(cell->Item());
}
void DecorationSettingPage::OnSelectHeadItem(Ref<PlayerHeadItemParam> item) {
  if (!item || item->m_headImgSelectPageType != m_kind) return;
  Chosen() = item;
  m_kind == HeadUIType::Chat_IconPage ? m_bubbles->LoopRectView->RefreshAllShownItem()
                                      : m_heads->LoopRectView->RefreshAllShownItem();
  RefreshButtons();
}

void DecorationSettingPage::RefreshButtons() {
  m_tabs[1]->SetRedNote(Heads().HaveCanActiveFrame());
  m_tabs[2]->SetRedNote(Heads().HaveCanActiveChatIcon());
  const PlayerHeadItemParam& item = *Chosen();
  bool isWorn = Heads().IsCurUseHeadIcon(item);
  bool canUnlock = !item.m_isCustom && !item.IsActive();
  m_btnUnLock->SetActive(canUnlock);
  m_btnChange->SetActive(!canUnlock && !item.OutTime() && !isWorn);
  ShowCost(canUnlock ? PriceOf(item) : Price{});
  m_btnUnlockAll->SetActive(m_kind == HeadUIType::Head_IconPage && isWorn && Heads().HaveCanActiveIcon());
}

void DecorationSettingPage::OnClickChangeBtn() {
  if (!Chosen()) return;
  HeadNetMgr& server = HeadNetMgr::Instance();
  if (m_kind == HeadUIType::head_BorderPage) return server.SendSetHeadFrameReq(Chosen()->ID());
  if (m_kind == HeadUIType::Chat_IconPage) return server.SetChatFrameReq(Chosen()->ID());
  if (Chosen()->m_headConfig) server.SendSetHeadReq(Chosen()->ID(), Chosen()->m_headConfig->Sex, 0);
}
void DecorationSettingPage::OnClickUnLockBtn() {
  if (Chosen()) Unlock(*Chosen());
}

// Unlocks all heads together that the player may have.
void DecorationSettingPage::OnClickUnlockAllBtn() {
  std::map<CurrencyType, uint32_t> costs{
      {CurrencyType::CURRENCY_STMA, 0}, {CurrencyType::CURRENCY_GOLD, 0}, {CurrencyType::CURRENCY_DIAMOND, 0}};
  for (const StyleItem& head : Heads().GetPlayerIconList()) {
    if (!head->m_headConfig || head->IsActive() || !head->IsUnlock()) continue;
    auto cost = costs.find(static_cast<CurrencyType>(head->m_headConfig->ActiveCostMoneyType));
    if (cost != costs.end()) cost->second += static_cast<uint32_t>(head->m_headConfig->ActiveCostMoneyCnt);
  }
  for (auto [currency, cost] : costs) {
    if (cost > 0 && !ActorHelper::CheckCurrencyEnough(currency, cost, true)) return;
  }
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_title = G::R(texts::kNotice);
  question->m_content = G::R(21001350, UICommonCfg::GetCurrencyIconName(CurrencyType::CURRENCY_GOLD, true),
                             costs[CurrencyType::CURRENCY_GOLD]);
  question->LetSkip("DecorationSettingPage");
  question->SetClickAction(1, Delegate<void()>::Of<&HeadNetMgr::SendUnlockAllHeadReq>(&HeadNetMgr::Instance()));
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}
