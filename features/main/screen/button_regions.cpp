/*
 * Builds the buttons of one region of the main screen and keeps them sorted by order. Init must
 * come first, as MakeButtons needs its place, template and parent. When functions open, their
 * buttons are checked again and missing ones are made.
 */
#include "features/main/screen/button_regions.h"

#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/func_open/func_open_mgr.h"

void MainButtonRegion::RegisterEvent() {
  AddUIEvent<&MainButtonRegion::CheckAll>(ICommUI_Event::OnActivityOpenChg);
  AddUIEvent<&MainButtonRegion::OnFuncOpen>(IFuncOpenLogic_Event::OnFuncOpenDataChange);
}

void MainButtonRegion::Init(MainButtonPlace place, Handle<Node> buttonTemplate, Handle<Node> parent) {
  m_place = place;
  m_template = buttonTemplate;
  m_parent = parent;
  MakeButtons();
}

void MainButtonRegion::MakeButtons() {
  for (const auto& [order, type] : MainButtonsAt(m_place)) {
    // Buttons are known by their function, as two may have the same order.
    const auto isMade = [type = type](const Button& button) { return button.Made->FType == type; };
    if (std::ranges::any_of(m_buttons, isMade)) continue;
    Handle<MainLevelPageBtnBase> made = MakeMainButton(type, *this, m_template, m_parent);
    // A button that can't be made yet is tried again at the next OnFuncOpen.
    if (!made) continue;
    // Equal orders keep their sequence: with 10, 20 and 30 present, another 20 goes in front of
    // the 30.
    auto next = std::ranges::upper_bound(m_buttons, order, {}, &Button::Order);
    if (m_place == MainButtonPlace::TopRight) made->SetTopRightFit();
    // Moves the node before the insertion, which makes next invalid.
    if (next != m_buttons.end()) made->m_go->SetIndex(next->Made->m_go->Index());
    m_buttons.insert(next, {order, made});
  }
}

void MainButtonRegion::CheckAll() {
  for (Button& button : m_buttons) button.Made->CheckFuncOpen();
}

void MainButtonRegion::OnFuncOpen(Ref<FuncOpenTypeList> opened) {
  for (Button& button : m_buttons) {
    if (opened->Data.Contains(static_cast<uint32_t>(button.Made->FType))) button.Made->CheckFuncOpen();
  }
  MakeButtons();
}
