// Keeps a rectangle of a window away from what the device's frame takes of the screen.
#pragma once

#include "engine/scene/node.h"

class UIFit {
 public:
  void InitUIFit(Handle<Node> rectTsf, bool reverseFit, float spacingNum, bool bottomFit, float bottomSpacingNum);
  void SetUIFit();

 private:
  void TakePlatformSpacings();
  void FitToHostMenu(Rect& rect) const;
  Vec2 TopRight(Vec2 now) const;
  Vec2 BottomLeft(Vec2 now) const;

  bool m_ignoreMiniGameHeight = true;  // the host's menu button may overlap it
  bool m_reverseFit = false;           // the top edge gives way, else it stays at the parent's
  float m_spacingNum = 0;
  bool m_bottomFit = false;
  float m_bottomSpacingNum = 0;
  Handle<Node> m_curRect;
};
