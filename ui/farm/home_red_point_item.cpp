#include "ui/farm/home_red_point_item.h"

#include "ui/look/ui_sprite_helper.h"

void HomeRedPointItem::SetHomeRedPointType(int32_t type) {
  const std::string_view icon = HomeConfigMgr::GetHomeRedPointIcon(static_cast<HomeRedPointType>(type));
  if (!icon.empty()) UISpriteHelper::SetSprite(m_imgIcon, icon);
  m_goStyle_1->SetActive(!icon.empty());
  m_goStyle_2->SetActive(icon.empty());
  ShowDots(icon.empty());
}

void HomeRedPointItem::ShowDots(bool on) {
  constexpr float kSecondsForDot = 0.8f;
  EndTimer(m_dotTimer);
  m_dots.clear();
  if (!on) return;
  AddDot();
  m_dotTimer = Every<&HomeRedPointItem::AddDot>("HomeRedPointItem.AddDot", kSecondsForDot);
}

void HomeRedPointItem::AddDot() {
  constexpr size_t kMost = 3;
  if (m_dots.size() >= kMost) m_dots.clear();
  m_textDot->SetText(m_dots += ".");
}
