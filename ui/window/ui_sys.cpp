#include "ui/window/ui_sys.h"

#include "engine/ui/camera.h"
#include "engine/ui/screen.h"
#include "ui/window/layout_parts.h"
#include "ui/window/ui_upcalls.h"

float UISys::DesignScaleOfScreen() {
  constexpr float kDesignShape = 0.5622189f;  // 750 to 1334
  return kDesignShape / (Screen::Size().x / Screen::Size().y);
}

bool UISys::IsMinimized() { return Screen::Size().x <= 1 || Screen::Size().y <= 1; }

bool UISys::OnInit() {
  DesignSceneScale = DesignScaleOfScreen();
  m_mgr.Create();
  // Whoever plays without windows has put something else there before.
  if (!BaseClsTemplate<IUiUpcalls>::m_imp) BaseClsTemplate<IUiUpcalls>::RegistImp(new UiUpcalls);
  for (const auto& controller : Controllers) controller.Instance().RegUIMessage();
  return true;
}

Vec3 UISys::ConvertToUISpace(Vec3 pos) const {
  return m_mgr.GetCamera()->ScreenToWorld(WorldCamera->WorldToScreen(pos));
}

Vec3 UISys::ConvertFromUISpace(Vec3 pos) const {
  return WorldCamera->ScreenToWorld(m_mgr.GetCamera()->WorldToScreen(pos));
}

void InGame_ui_window() {
  AddSystem<UISys>();
  RegisterLayoutParts();
}
