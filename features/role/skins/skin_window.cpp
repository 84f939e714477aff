#include "features/role/skins/skin_window.h"

#include "game/event/IActorLogicEvent.h"
#include "game/event/IFashionUI.h"
#include "game/player/current_player.h"
#include "game/tables/fashion_config_mgr.h"
#include "ui/currency/currency_display_block.h"

void SkinWindow::RegisterEvent() {
  RefreshOn<&SkinWindow::ShowNews>(IFashionUI_Event::UpdateFashionData, IFashionUI_Event::UpdateFashionYuanFenData,
                                   IFashionUI_Event::OnFashionNewSkillRedStateChange,
                                   IFashionUI_Event::OnEquipFashionSkillSuccess,
                                   IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  RefreshOnMoney<&SkinWindow::ShowNews>();  // bonds cost money, so their red point may change
  AddUIEvent<&SkinWindow::OnSelect>(IFashionUI_Event::OnSelectFashionItemChange);
}

void SkinWindow::OnCreate() {
  using enum ResDef::CurrencyType;
  SetFit(m_rectContainer, true, 0, true);
  Handle<CurrencyDisplayBlock> purse = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
  purse->SetShowType(CURRENCY_GOLD, CURRENCY_DIAMOND);
  purse->BlockClickCB(CURRENCY_GOLD, true);
  m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfPageNode, this);
  m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&SkinWindow::OnSwitchPage>(this));
  m_pages->SetShareParam(0, Type());
  AddTabs();
  SwitchPage(m_skinTab);
  RefreshSoon<&SkinWindow::ShowNews>();
}

// When the player leaves the window, he has seen all that was new.
void SkinWindow::OnDestroy() {
  if (CurPlayer()) CurPlayer()->FashionData->NewUnlockFashionIdList.clear();
}

void SkinWindow::OnSwitchPage(int32_t, int32_t page) {
  if (std::exchange(m_shownTab, page) != page) ShowFigure();
}
void SkinWindow::OnSelect(FashionType type, Ref<FashionInfo> skin) {
  if (type != Type() || !skin) return;
  m_selected = skin;
  ShowFigure();
}
// Pages without buttons have a longer sheet. The common gun has no buttons either: nothing can be done with it.
void SkinWindow::ShowFigure() {
  const uint32_t selected = m_shownTab == m_skinTab && m_selected ? m_selected->FashionID() : 0;
  const bool isCommonGun = selected != 0 && selected == FashionUIHelper::GetDefalutWeaponFashionID();
  m_goBottomBg->SetActive(m_shownTab == m_skillTab || isCommonGun);
  ShowSkin(selected);
}

void SkinWindow::ShowNews() {
  if (CurPlayer()) RefreshRedPoint();
}
void SkinWindow::RefreshRedPoint() {
  const PlayerFashionData& skins = *CurPlayer()->FashionData;
  const List<uint32_t>& fresh = skins.NewUnlockFashionIdList;
  const bool hasNewSkill = std::any_of(fresh.begin(), fresh.end(), [](uint32_t id) {
    const auto& stars = FashionTables().GetFashionUpStarConfigList(id);
    return !stars.empty() && stars[0]->BuildID != 0;
  });
  m_pages->SetTabRedNode(m_skinTab, skins.CheckSkinPageRedPoint(Type()));
  m_pages->SetTabRedNode(m_skillTab, hasNewSkill || skins.CheckSkillPageRedPoint(Type()));
}
