#include "ui/window/ui_sys.h"

#include "core/log/vq_logger.h"
#include "core/package/mini_game_lib.h"
#include "engine/platform/platform.h"
#include "engine/ui/camera.h"
#include "engine/ui/screen.h"
#include "ui/look/web_gl_image_prepare.h"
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
  // A program without windows has registered upcalls of its own before.
  static UiUpcalls upcalls;
  if (!BaseClsTemplate<IUiUpcalls>::m_imp) BaseClsTemplate<IUiUpcalls>::RegistImp(&upcalls);
  KeepUpright();
  for (const auto& controller : Controllers) controller.Instance().RegUIMessage();
  AskHost();
  return true;
}

// Windows are made for a screen that stands upright. An app that the game runs in decides that itself.
void UISys::KeepUpright() {
  Platform& device = Platform::Get();
  if (!MiniGameLib::IsMiniGame() && !device.IsUpright()) device.KeepUpright();
}

void UISys::AskHost() {
  if (!MiniGameLib::IsMiniGame()) return;
  IMiniGameLib::HostArea menu = MiniGameLib::Host().GetWXMenuButtonBoundingClientRect();
  if (menu.Height > 0) {
    MiniGameScreenOffset = static_cast<int32_t>(menu.Bottom);
    WXMenuButtonHeight = static_cast<int32_t>(menu.Height);
  }
  WXSafeAreaTop = MiniGameLib::Host().GetWXSafeArea().Top;
  WebGLImagePrepare::InitUrl();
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
