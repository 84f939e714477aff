// The user interface as one of the game's systems: it has the window manager and the controllers, which open the
// windows of their features when an event asks for them.
//
//   struct MailUIController : IUiController {
//     using Self = MailUIController;
//     void RegUIMessage() override { GameEvent::AddListener<&Self::ShowMail>(IMailUI_Event::ShowMail, this); }
//     void ShowMail() { UISys::Mgr().ShowWindowAsync<MailUI>(); }
//   };
//   void InGame_mail() { AddController<MailUIController>(); }
#pragma once

#include <vector>

#include "core/singleton/game_parts.h"
#include "ui/window/ui_manager.h"

class IUiController {
 public:
  virtual ~IUiController() = default;
  // Once, when the user interface starts.
  virtual void RegUIMessage() = 0;
};

class UISys : public BaseLogicSys<UISys> {
 public:
  static UIManager& Mgr() { return Instance().m_mgr; }

  // The game's controllers in the order in which they shall listen; set before the system starts.
  static inline std::vector<GameParts<IUiController>::Entry> Controllers;

  bool OnInit() override;
  void OnUpdate() override { m_mgr.Update(); }
  void OnApplicationPause(bool) override { KeepUpright(); }

  // The size of the screen in pixels, and how much narrower it is than the design: 1 is the design's own shape.
  static inline int32_t ScreenWidth = 750;
  static inline int32_t ScreenHeight = 1334;
  static inline float DesignSceneScale = 1;
  static float DesignScaleOfScreen();
  static bool IsMinimized();

  // The menu button of an app that the game may run in: its lower edge and its height, and where the app's safe
  // area begins. As the app tells them.
  static inline int32_t MiniGameScreenOffset = 100;
  static inline int32_t WXMenuButtonHeight = 20;
  static inline float WXSafeAreaTop = 0;
  static void AskHost();  // the system does it when it starts

  // The battle's camera, while there is a battle. By it places of the battle become places of windows, and back.
  Handle<Camera> WorldCamera;
  Vec3 ConvertToUISpace(Vec3 pos) const;
  Vec3 ConvertFromUISpace(Vec3 pos) const;

 private:
  static void KeepUpright();

  UIManager m_mgr;
};

// For a room's InGame_...(): adds the controllers that open its windows.
template <class... T>
void AddController() {
  (GameParts<IUiController>::Add<T>(), ...);
}
