// Opens, finds and closes windows by their class, and stacks them. Everybody reaches it through UISys::Mgr():
//
//   UISys::Mgr().ShowWindowAsync<MailUI>([&](Handle<MailUI> mail) { mail->ShowPage(page); });
//   UISys::Mgr().CloseWindow<MailUI>();
//
// There is one window of a class at most; opening it again brings it to the top. A window is open when the call
// returns: the callback has run with the new window before it is first shown.
#pragma once

#include <array>
#include <typeinfo>

#include "core/service/upcalls.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/quick_taps.h"
#include "ui/window/ui_window.h"

class Camera;
class GameTimer;
enum class TipSign;

class UIManager {
 public:
  template <class T>
  using Created = UIWindowBase::Created<T>;

  // The root of the user interface stays for the whole run.
  void Create();
  // Once a frame.
  void Update();

  // --- By class

  // `onCreated` isn't called when the window can't be made, or closes itself at once.
  template <class T>
  void ShowWindowAsync(const Created<T>& onCreated = {}, bool bShowWaitUI = false, bool TweenPop = true,
                       bool FullWin = false);
  // Opens the window in place of the main screen, which is told to rest.
  template <class T>
  void ShowFullWindowAsync(const Created<T>& onCreated = {}, bool bShowWaitUI = false, bool FullWin = true) {
    ShowWindowAsync<T>(onCreated, bShowWaitUI, false, FullWin);
  }
  template <class T>
  void ShowNoTweenWindow(const Created<T>& onCreated = {}) {
    ShowWindowAsync<T>(onCreated, false, false);
  }
  // None when the window can't be made.
  template <class T>
  Handle<T> ShowWindow(bool TweenPop = true) {
    ShowWindowAsync<T>({}, false, TweenPop);
    return GetWindow<T>();
  }

  template <class T>
  Handle<T> GetWindow() const {
    return static_cast<T*>(Find(typeid(T)));
  }
  // Hands over none when there is no such window.
  template <class T>
  void GetWindowAsync(const Created<T>& onLoadingOver) const {
    onLoadingOver(GetWindow<T>());
  }
  template <class T>
  bool GetWindowIsExist() const {
    return Find(typeid(T));
  }
  // Whether such a window is open, also when another one hides it.
  template <class T>
  bool GetWindowIsShow() const {
    return CheckWindowValid<T>();
  }
  template <class T>
  bool CheckWindowValid(bool /*includeLoading*/ = true, bool needActive = false) const {
    const UIWindow* window = Find(typeid(T));
    return window && window->IsCreated() && (!needActive || window->m_go->Active());
  }
  template <class T>
  void CloseWindow() {
    if (UIWindow* window = Find(typeid(T))) CloseWindow(window);
  }

  // --- Any window

  void ShowWindow(UIWindow* window);  // to the top of its stack
  void CloseWindow(UIWindow* window);
  void CloseWindow(std::string_view typeName) { CloseWindow(GetUIWindowByType(typeName)); }
  // At logout all windows close; else those that answer IsCanClear.
  void CloseAllWindow(bool isLogout);
  bool IsClosingAll() const { return m_isClosingAll; }  // the player hasn't closed the windows then
  // When a window has last closed that had kept the player from those below, by GameTime::unscaledTime.
  double UncoveredAt() const { return m_uncoveredAt; }
  // Closes the windows above the main screen.
  void CloseAllTopWindow();

  UIWindow* FindWindow(uint32_t windowId) const;
  UIWindow* GetUIWindowByType(std::string_view typeName) const;
  std::vector<Handle<UIWindow>> GetAllWindowList() const { return m_allWindow; }
  std::vector<Handle<UIWindow>> GetSortWindowList() const;  // the topmost last
  Handle<UIWindow> GetCurTopWindow() const;                 // whatever lies there, also a short text
  // The window that the player deals with: short texts, news, invitations and guides may lie above it.
  Handle<UIWindow> GetWindowInReach() const;
  bool IsInReach(std::string_view window) const;  // whether it is that one
  bool IsGameMainInTop() const;
  std::string GetLogReportWindowName() const;  // the two topmost, for error reports

  // --- Short messages that go away by themselves: ShowTip (game/text/tips.h) brings them here

  void ShowTipMsg(const std::string& tex, TipSign sign = TipSign::Refused);
  // For developers only: nothing happens on a phone.
  template <class... A>
  void ShowErrTips(std::string_view tex, const A&... args) {
    if (IsForDevelopers()) ShowTipMsg(Format(tex, args...));
  }
  void ShowLogUI(const std::string& msg);

  // Set by the rooms that have the windows for it.
  static inline Delegate<void(const std::string&, TipSign)> OpenTip;
  static inline Delegate<void(const std::string&)> OpenLog;
  static inline Delegate<void(int32_t errCode)> OpenNetDisconn;

  // --- Taps

  // Called whenever a button is shown that may cost something, and once for what always does. When a tap begins
  // to, or would buy another `offer` than before, the player hasn't meant to pay until he has seen that for most of
  // a second. Hasty taps don't pay either where a window has just come or gone. In a battle's main window all count.
  void SetPaid(Handle<Node> button, bool isPaid, std::string_view offer = {}) {
    m_quickTaps.SetPaid(button, isPaid, offer);
  }
  // For what has just come with its page or window, to a place where he may still be tapping.
  void SetNewlyPaid(Handle<Node> button) {
    SetPaid(button, false);
    SetPaid(button, true);
  }

  // --- The screen

  Handle<Node> CanvasTrans() const { return m_canvasTrans; }
  Handle<Camera> GetCamera() const { return m_uiCamera; }
  Vec2 GetCanvasWidthAndHeight() const;
  Vec3 GetMouseUiPos() const;
  // Whether a finger or the mouse is down, and where.
  bool GetMouseDownUiPos(Vec3& screenPos) const;

 private:
  using Stack = std::vector<Handle<UIWindow>>;  // the topmost last

  static bool IsForDevelopers();
  UIWindow* Find(const std::type_info& type) const;
  bool IsTooNew(const Node& pressed, Vec2 at);
  static int32_t StackOf(UIWindow& window);
  void PutOnTop(UIWindow& window);

  // Registers, fills and shows a new window; drops it when that fails.
  void Open(UIWindow* window, bool bShowWaitUI, const std::function<void()>& onCreated);
  bool Build(UIWindow& window);
  void TellMissing(const std::string& typeName);
  void DestroyWindowObject(UIWindow* window);

  // Gives the windows of a stack their orders, and decides which of them are seen.
  void ResortStackUI(int32_t stack);
  void ShowTopUI(int32_t stack);

  void CalcCameraRect();
  void ApplyDesignScale();
  void SendDesignSceneChange();

  Handle<Node> m_canvasTrans;
  Handle<Canvas> m_canvas;
  Handle<Camera> m_uiCamera;
  float m_zOffset = 0;
  std::vector<Handle<UIWindow>> m_allWindow;  // in the order of their opening
  std::vector<Handle<UIWindow>> m_updating;   // kept for its memory
  std::array<Stack, 3> m_listWindowStack;
  float m_curDesignSceneScale = 0;
  bool m_DesignSceneChange = false;
  bool m_isShowingLog = false;
  bool m_isClosingAll = false;
  double m_uncoveredAt = 0;
  QuickTaps m_quickTaps;
  bool m_isTellingMissing = false;
  Handle<GameTimer> m_curGameTimer;
};

template <class T>
void UIManager::ShowWindowAsync(const Created<T>& onCreated, bool bShowWaitUI, bool TweenPop, bool FullWin) {
  if (T* window = GetWindow<T>().Get()) {
    ShowWindow(window);
    if (onCreated && !window->IsFreed()) onCreated(window);
    return;
  }
  UIWindow* window = new T;
  window->m_TweenPop = TweenPop && window->PopsIn();
  window->m_FullWin = FullWin;
  Open(window, bShowWaitUI, [&] {
    if (onCreated) onCreated(static_cast<T*>(window));
  });
}
