/*
 * Drives a tab button with two sides, one shown while it is selected and one while it isn't.
 * BindMemberProperty has to look up the parts first, and the setters then work on these handles.
 * The name is written to both sides at once, so SetState just swaps which side is active.
 */
#include "ui/tabs/switch_tab_item.h"

#include "core/package/base_config_info.h"
#include "engine/ui/scroll_view.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

namespace {
// A part that the layout lacks has a null handle and is passed over.
void SetActive(Handle<Node> node, bool on) {
  if (node) node->SetActive(on);
}
void SetActive(Handle<Text> text, bool on) {
  if (text) text->SetActive(on);
}

void SetIcon(Handle<Image> icon, std::string_view name) {
  // An empty name leaves the icon as it was, hidden or not.
  if (!icon || name.empty()) return;
  icon->SetActive(true);
  UISpriteHelper::SetSprite(icon, name, true);
}
}  // namespace

void SwitchTabItem::BindMemberProperty() {
  m_select = {FindChild("SelectNode"), FindChildComponent<Text>("SelectNode/SelectText"),
              FindChildComponent<Image>("SelectNode/icon"), FindChildComponent<Image>("SelectNode/selectBg")};
  m_noSelect = {FindChild("NoSelectNode"), FindChildComponent<Text>("NoSelectNode/NoSelectText"),
                FindChildComponent<Image>("NoSelectNode/icon"),
                FindChildComponent<Image>("NoSelectNode/noSelectBg")};
  m_graySelectText = FindChildComponent<Text>("GraySelectText");
  m_FenGeLine = FindChild("NoSelectNode/Line");
  m_tfEff = FindChild("m_tfEff");
  m_goRedNote = FindChild("m_goRedNote");
  SetActive(m_goRedNote, false);
  for (Handle<Text> name : {m_select.Name, m_noSelect.Name}) UICommonCfg::SetAreaTypeFit(name, true, true);
}

void SwitchTabItem::UpdateTabName(std::string_view tabName, bool isChageSize) {
  for (Handle<Text> name : {m_select.Name, m_noSelect.Name, m_graySelectText}) {
    if (!name) continue;
    name->SetText(tabName);
    if (!isChageSize || BaseConfigInfo::IsOtherLanguageAreaType()) continue;
    // With both anchors at one x, SizeDelta.x is the width itself. With anchors apart it is added
    // to the span between them: a name of 80 in a span of 200 would become 280 wide.
    Rect& rect = *name->GetNode()->GetRect();
    // A name that spans the whole tab has room enough.
    if (rect.AnchorMin.x == rect.AnchorMax.x) rect.SizeDelta.x = name->PreferredWidth();
  }
}

void SwitchTabItem::SetRedNote(bool show) { SetActive(m_goRedNote, show); }

// Where the tabs scroll, one that is chosen comes into view.
void SwitchTabItem::SetState(bool select) {
  // True just on the change from unselected to selected, so that repeating SetState(true) doesn't
  // move a strip that the player has scrolled since.
  const bool isChosen = !std::exchange(m_isSelect, select) && select;
  SetActive(m_select.Root, select);
  SetActive(m_noSelect.Root, !select);
  SetActive(m_tfEff, select);
  ScrollView* bar = isChosen ? m_go->GetUpwards<ScrollView>() : nullptr;
  // A scroll view further up whose content isn't this tab's direct parent is left alone.
  if (bar && bar->Content == m_go->Parent()) bar->Reveal(*m_go);
}

void SwitchTabItem::SetGray(bool isGray) {
  for (const Side& side : {m_select, m_noSelect}) {
    UISpriteHelper::SetGray(side.Icon, isGray);
    UISpriteHelper::SetGray(side.Back, isGray);
    // Both names give way to the one gray text, whichever side is active.
    SetActive(side.Name, !isGray);
  }
  SetActive(m_graySelectText, isGray);
}

void SwitchTabItem::SetTabIcon(std::string_view selectIcon, std::string_view noSelectIcon) {
  SetIcon(m_select.Icon, selectIcon);
  SetIcon(m_noSelect.Icon, noSelectIcon);
}

void SwitchTabItem::SetTabBg(std::string_view selectBg, std::string_view noSelectBg) {
  UISpriteHelper::SetSprite(m_select.Back, selectBg);
  UISpriteHelper::SetSprite(m_noSelect.Back, noSelectBg);
}

void SwitchTabItem::SetTabTxtColor(Color selectColor, Color noSelectColor) {
  // An alpha of 0 stands for no change, so one side can be tinted alone.
  if (m_select.Name && selectColor.a != 0) m_select.Name->Tint = selectColor;
  if (m_noSelect.Name && noSelectColor.a != 0) m_noSelect.Name->Tint = noSelectColor;
}

void SwitchTabItem::SetFenGeLineShow(bool show) { SetActive(m_FenGeLine, show); }
