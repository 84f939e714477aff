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

  // Of the screen, in pixels, and how much narrower than the design it is: 1 is the design's own shape.
  static inline int32_t ScreenWidth = 750;
  static inline int32_t ScreenHeight = 1334;
  static inline float DesignSceneScale = 1;
  static float DesignScaleOfScreen();
  static bool IsMinimized();

  // The menu of an app that the game may run in.
  static int32_t MiniGameScreenOffset() { return 100; }
  static int32_t WXMenuButtonHeight() { return 20; }

  // The battle's, while there is one. Positions in the world and in the user interface, one above the other.
  Handle<Camera> WorldCamera;
  Vec3 ConvertToUISpace(Vec3 pos) const;
  Vec3 ConvertFromUISpace(Vec3 pos) const;

 private:
  UIManager m_mgr;
};

// Of a feature's InGame_...().
template <class... T>
void AddController() {
  (GameParts<IUiController>::Add<T>(), ...);
}
