/*
 * Fills an attribute's row and opens a tip with its description. Show keeps the title and
 * description in the row, because the tip is created later, on a tap, and takes both from there.
 */
#include "ui/attr/attr_row.h"

#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/place_beside.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

void AttrRow::Show(const AttrRowData& data) {
  // An empty value hides the row, but the rest is still written, so a reused row keeps no former
  // data.
  Show(!data.Value.empty());
  UISpriteHelper::SetSprite(m_imgIcon, data.Icon);
  // Without an icon the picture turns transparent but is not deactivated.
  UICommonCfg::SetAlpha(m_imgIcon, !data.Icon.empty());
  m_textName->SetText(data.Name);
  m_textValue->SetText(data.Value);
  m_imgArrow->SetActive(!data.Next.empty());
  m_textNext->SetActive(!data.Next.empty());
  m_textNext->SetText(data.Next);
  m_btnInfo->SetActive(!data.Description.empty());
  m_title = data.Title;
  m_description = data.Description;
}

void AttrRow::OnClickInfoBtn() {
  UISys::Mgr().ShowNoTweenWindow<AttrDescTipsUI>([this](Handle<AttrDescTipsUI> tip) {
    tip->Init(m_title, m_description);
    tip->PlaceBeside(*m_go);
  });
}

void AttrDescTipsUI::Init(std::string_view title, std::string_view content) {
  m_textTitle->SetText(title);
  m_textContent->SetText(content);
}

void AttrDescTipsUI::PlaceBeside(const Node& row) { ::PlaceBeside(*m_go, *m_rectBg, row); }

void InGame_attr() { RegisterWindows<AttrDescTipsUI>(); }
