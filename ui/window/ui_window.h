// A window of its own, such as the mailbox or a question: the manager stacks it, shows it and closes it.
//
//   struct MailUI : Bound<MailUI, MailUIView, UIWindow> {
//     void OnClickBackBtn() { Close(); }
//   };
#pragma once

#include "engine/ui/just_seen.h"
#include "ui/window/ui_window_base.h"

class Canvas;

// Each type but the last has a stack of its own; windows of a later type lie above all windows of an earlier one.
enum class UIWindowType : int32_t { WindowNormal, WindowTop, WindowMaxTop, WindowModel };

// What lies behind the window's content. All but NoneType keep taps from the windows below; those with "Close"
// close the window on a tap beside its content.
enum class ModalType : int32_t {
  NormalType,
  TransparentType,
  NormalType75,
  UndertintHaveClose,
  NormalHaveClose,
  TransparentHaveClose,
  NoneType
};

class UIWindow : public UIWindowBase {
 public:
  // How far the sorting orders of two windows lie apart: the canvases inside a window take the orders in between.
  static constexpr int32_t kOrdersOfWindow = 50;

  // --- For each class to answer

  virtual UIWindowType GetWindowType() { return UIWindowType::WindowNormal; }
  virtual ModalType GetModalType();
  virtual bool PopsIn() { return true; }         // unless its opener lets it appear at once
  virtual bool IsFullScreen() { return false; }  // hides the windows below it in its stack
  virtual bool IsFixedUI() { return false; }     // the back key doesn't close it
  virtual bool IsCanClear() { return true; }     // entering a battle closes it
  virtual std::string GetDebugInfo() { return {}; }
  // Another feature leads the player here: the numbers say what to show, such as a page.
  virtual void OnAsked(const std::vector<int32_t>& /*numbers*/) {}
  virtual void OnTweenPopComplete() { m_TweenPopIng = false; }

  void Close();
  void OnClickCloseBtn() { Close(); }  // what m_btnClose does in a window that has nothing else to do then
  // Whether it shows something that the player has only just come to see: he can't have meant that yet.
  bool IsNew() const { return static_cast<bool>(m_isNew); }
  // It shows something else now: a tap that comes at once was meant for what stood here before.
  void ShowsNews() { m_isNew.Restart(); }

  UIWindowBaseType BaseType() const override { return UIWindowBaseType::Window; }
  uint32_t WindowId() const { return m_windowId; }
  int32_t SortingOrder() const;
  void SetSortingOrder(int32_t value);

  // --- The background. Before the window is made, SetModalAlphaManually replaces the alpha of its type.
  void SetModalAlphaManually(float alpha) { m_ExtraSetModalAlpha = alpha; }
  void SetModalAlphaImmediatly(float alpha);
  void ResetModalAlpha() { SetModalAlphaImmediatly(m_CurModalAlpha); }
  // Taps on that place of a window below this one reach it.
  void LetTapsThrough(Handle<Node> place);

  void TweenPop();

  bool m_isOpenCloseAudio = false;    // sounds when it closes
  bool m_ignoreStackTopShow = false;  // the window, not the manager, decides when it is seen

 protected:
  // For windows that any tap closes: a tap counts also on a list or another thing that is there to be dragged.
  void GoOnByAnyTap(const Delegate<void()>& goOn);

  float m_zRange = 0;  // the depth that the window takes while it is open

 private:
  friend class UIManager;

  // False when its nodes can't be a window.
  bool Create(UIManager& uiMgr, Node* uiGo);
  void SetModalState(ModalType type);

  static inline uint32_t m_nextWindowId = 1;

  uint32_t m_windowId = 0;
  JustSeen m_isNew;     // since the window has come to the top
  int32_t m_stack = 0;  // of the manager; what GetWindowType answers may change while it is open
  bool m_TweenPop = false;
  bool m_TweenPopIng = false;
  bool m_FullWin = false;  // opened in place of the main screen
  Handle<Canvas> m_canvas;
  float m_CurModalAlpha = 0;
  float m_ExtraSetModalAlpha = 0;
  Handle<Image> m_ModalSprite;
};
