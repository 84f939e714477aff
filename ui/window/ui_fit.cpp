#include "ui/window/ui_fit.h"

#include <algorithm>
#include <cmath>

#include "core/package/qex_platform.h"
#include "engine/platform/platform.h"
#include "engine/ui/screen.h"
#include "ui/window/ui_sys.h"

void UIFit::InitUIFit(Handle<Node> rectTsf, bool reverseFit, float spacingNum, bool bottomFit,
                      float bottomSpacingNum) {
  m_curRect = rectTsf;
  m_reverseFit = reverseFit;
  m_spacingNum = spacingNum;
  m_bottomFit = bottomFit;
  m_bottomSpacingNum = bottomSpacingNum;
}

void UIFit::TakePlatformSpacings() {
  if (!QexPlatform::IsPcPlatform() && !QexPlatform::IsIosPlatform()) return;
  std::string model = Platform::Get().Device().Model;
  bool hasLowNotch = QexPlatform::IsIosPlatform() && (model == "iPhone12,1" || model == "iPhone11,8");
  m_spacingNum = hasLowNotch ? 30.0f : 70.0f;
  m_bottomSpacingNum = hasLowNotch ? 70.0f : 80.0f;
}

// Offsets are in units of the canvas, but get the numbers of screen pixels as they are: layouts count on it.
void UIFit::SetUIFit() {
  Rect* rect = m_curRect ? m_curRect->GetRect() : nullptr;
  if (!rect) return;
  TakePlatformSpacings();
  if (QexPlatform::IsMiniGameScreen()) return FitToHostMenu(*rect);
  rect->SetOffsets(BottomLeft(rect->OffsetMin()), TopRight(rect->OffsetMax()));
}

Vec2 UIFit::TopRight(Vec2 now) const {
  if (!m_reverseFit) return {};
  Area safe = Screen::SafeArea();
  Vec2 cut = Screen::Size() - safe.Max;
  if (cut.y <= 0) return {};
  if (!QexPlatform::IsIosPlatform()) return {now.x, -cut.y};
  return {cut.x, m_spacingNum - cut.y};
}

Vec2 UIFit::BottomLeft(Vec2 now) const {
  Area safe = Screen::SafeArea();
  if (!m_bottomFit || safe.Min.y <= 0) return {};
  float rest = safe.Min.y - m_bottomSpacingNum;
  return rest == 0 ? Vec2{safe.Min.x, 0} : Vec2{now.x, std::abs(rest)};
}

// The app that the game runs in has its menu button at the top of the screen.
void UIFit::FitToHostMenu(Rect& rect) const {
  constexpr float kHostMargin = 20;
  float top = static_cast<float>(UISys::MiniGameScreenOffset);
  if (m_ignoreMiniGameHeight) top -= static_cast<float>(UISys::WXMenuButtonHeight);
  Vec2 min = rect.OffsetMin();
  if (m_bottomFit) {
    min = UISys::WXSafeAreaTop == 0 ? Vec2() : Vec2{min.x, std::abs(UISys::WXSafeAreaTop - kHostMargin)};
  }
  rect.SetOffsets(min, {rect.OffsetMax().x, -top});
}
