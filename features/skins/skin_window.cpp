#include "features/skins/skin_window.h"

#include "game/event/IActorLogicEvent.h"
#include "game/event/IFashionUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/player/current_player.h"
#include "ui/currency/currency_display_block.h"

void SkinWindow::RegisterEvent() {
  AddUIEvent<&SkinWindow::Mark>(IFashionUI_Event::UpdateFashionData);
  AddUIEvent<&SkinWindow::Mark>(IFashionUI_Event::OnFashionNewSkillRedStateChange);
  AddUIEvent<&SkinWindow::Mark>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddUIEvent<&SkinWindow::OnJumpMainShop>(IShopLogicEvent_Event::JumpMainShop);
}

void SkinWindow::OnCreate() {
  using enum ResDef::CurrencyType;
  SetFit(m_rectContainer, true, 0, true);
  Handle<CurrencyDisplayBlock> purse = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
  purse->SetShowType(CURRENCY_GOLD, CURRENCY_DIAMOND);
  purse->BlockClickCB(CURRENCY_GOLD, true);
  m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfPageNode, this);
  m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&SkinWindow::OnSwitchPage>(this));
  AddTabs();
}

void SkinWindow::OnUpdate() {
  if (std::exchange(m_isStale, false) && CurPlayer()) RefreshRedPoint();
}

// Whoever has opened the window has seen what is new.
void SkinWindow::OnDestroy() {
  if (CurPlayer()) CurPlayer()->FashionData->NewUnlockFashionIdList.clear();
}

void SkinWindow::OnSwitchPage(int32_t, int32_t page) {
  if (std::exchange(m_shown, page) == page || !CurPlayer()) return;
  ShowSkin(CurPlayer()->FashionData->GetWearingFashionIdByFashionType(static_cast<int32_t>(Type())));
}
