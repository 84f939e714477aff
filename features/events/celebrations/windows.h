// The scene of an event, and the window with its pages: one class for both events.
#pragma once

#include "features/events/celebrations/celebration.h"
#include "features/events/celebrations/celebrations_ui.h"
#include "ui/look/animation_helper.h"
#include "ui/window/ui_window.h"

struct CelebrationMainUIItem : Bound<CelebrationMainUIItem, CelebrationMainUIItemView, UIWindowWidget> {
  using UIWindowBase::Show;
  void OnCreate() override;
  // Gives the item its entry and its celebration, so it has to come before any click on the
  // button.
  void Show(const CelebrationEntry& entry, const Celebration& celebration);
  void OnClickClickBtn() { m_celebration->Open(m_entry); }

 private:
  // A copy, so a click still has its entry when the caller's one is gone.
  CelebrationEntry m_entry;
  // Null at first, because the item is created without a celebration and gets it later; the click
  // handler follows this pointer.
  const Celebration* m_celebration = nullptr;
};

// One scene for both events: a derived class picks its event by the Celebration it hands over, and
// both use the same view.
struct CelebrationScene : Bound<CelebrationScene, CelebrationMainUIView, UIWindow> {
  explicit CelebrationScene(const Celebration& celebration) : m_celebration(celebration) {}
  void RegisterEvent() override;
  void OnCreate() override;
  void OnVisible() override;
  void OnDestroy() override;
  void OnClickRuleBtn();

 protected:
  // Virtual so that an event can add to it: CelebrationMainUI overrides it, while CobrandMainUI
  // takes it as it is.
  virtual void Refresh();

 private:
  void OnChange();
  void ShowTitle(const CelebrationTheme& theme);
  void ShowTime(const CelebrationTheme& theme);

  // A reference, so the celebration handed to the constructor has to outlive the window.
  const Celebration& m_celebration;
  std::vector<Handle<CelebrationMainUIItem>> m_entries;
  Handle<UIEffectGo> m_effect;
  uint32_t m_effectId = 0;
  AnimationHelper m_comesIn;
};
struct CelebrationMainUI : CelebrationScene {
  CelebrationMainUI() : CelebrationScene(kCelebration) {}

 protected:
  void Refresh() override;

 private:
  void AskForCharges();
};
struct CobrandMainUI : CelebrationScene {
  CobrandMainUI() : CelebrationScene(kCobrandEvent) {}
};

// Works like the scene: the event comes in through the constructor, and the two structs below only
// fix which one it is.
struct CelebrationPages : Bound<CelebrationPages, CelebrationSubMainUIView, UIWindow> {
  explicit CelebrationPages(const Celebration& celebration) : m_celebration(celebration) {}
  ModalType GetModalType() override { return ModalType::TransparentType; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;  // {page}

 private:
  void ShowSky();
  void OnSwitch(int32_t oldPage, int32_t page);

  const Celebration& m_celebration;
  Ref<ActivityTabs> m_pages;
};
// Its constructor takes no arguments, so the window can be created without knowing about
// celebrations.
struct CelebrationSubMainUI : CelebrationPages {
  CelebrationSubMainUI() : CelebrationPages(kCelebration) {}
};
struct CobrandSubMainUI : CelebrationPages {
  CobrandSubMainUI() : CelebrationPages(kCobrandEvent) {}
};
