#include "ui/window/ui_manager.h"
#include "game/text/tips.h"

#include <algorithm>

#include "base/console.h"
#include "core/log/vq_logger.h"
#include "core/package/developer.h"
#include "core/time/game_time.h"
#include "core/time/game_timer.h"
#include "engine/ui/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer.h"
#include "engine/ui/screen.h"
#include "game/event/ICommUI.h"
#include "net/report/web_gl_log_report.h"
#include "ui/window/tip_layer.h"
#include "ui/window/ui_assets.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kNormalStack = 0;
constexpr int32_t kOrdersOfStack = 1000;
constexpr std::string_view kMainScreen = "GameMainUI";
constexpr std::string_view kBattle = "BattleMainUI";  // quick taps there are meant: the battle is played fast

// Short texts, news, invitations and guides lie above all others, but the player goes on below them.
bool IsPassing(UIWindow& window) {
  return window.SortingOrder() >= 2 * kOrdersOfStack &&
         (window.GetModalType() == ModalType::NoneType || window.ClassName() == "ForceGuideUI");
}
}  // namespace

// --- the frame

void UIManager::Create() {
  Node* root = InstantiateUI("UI/UIRoot", nullptr);
  if (!root) return VqLogger::Fatal("there is no layout UI/UIRoot");
  root->EnterScene(true);
  m_uiCamera = UIWindowBase::FindChildComponent<Camera>(root, "Camera");
  for (Node* child : root->Children()) {
    m_canvas = child->Get<Canvas>();
    if (m_canvas) break;
  }
  if (!m_canvas) return VqLogger::Fatal("UI/UIRoot has no canvas");
  m_canvasTrans = m_canvas->GetNode();
  Pointer::IsTooNew = Delegate<bool(const Node&, Vec2)>::Of<&UIManager::IsTooNew>(this);
  m_quickTaps.Begin();
  m_curDesignSceneScale = UISys::DesignSceneScale;
  ApplyDesignScale();
  VqWebGLLogReport::SetGetTopUiNameFunc(Delegate<std::string()>::Of<&UIManager::GetLogReportWindowName>(this));
}

void UIManager::Update() {
  CalcCameraRect();
  bool refits = std::exchange(m_DesignSceneChange, false);
  m_quickTaps.Update();
  for (Handle<UIWindow> window : m_allWindow) window->m_isNew.Update();
  m_updating = m_allWindow;
  for (Handle<UIWindow> window : m_updating) {
    if (!window || window->IsDestroyed()) continue;
    window->Update();
    if (refits && !window->IsDestroyed()) window->RefreshFit();
  }
  if (refits && !m_curGameTimer) {
    m_curGameTimer = GameTimerMgr::Instance().CreateOnceTimer(
        "DesignSceneChange", 0.1f, GameTimerAction::Of<&UIManager::SendDesignSceneChange>(this));
  }
}

void UIManager::SendDesignSceneChange() { GameEvent::Get<ICommUI>().DesignSceneChange(); }

// A new shape of the screen counts once the screen has kept it for a frame.
void UIManager::CalcCameraRect() {
  if (UISys::IsMinimized()) return;
  float scale = UISys::DesignScaleOfScreen();
  if (m_curDesignSceneScale != UISys::DesignSceneScale) ApplyDesignScale();
  m_curDesignSceneScale = scale;
}

void UIManager::ApplyDesignScale() {
  UISys::ScreenWidth = static_cast<int32_t>(Screen::Size().x);
  UISys::ScreenHeight = static_cast<int32_t>(Screen::Size().y);
  UISys::DesignSceneScale = m_curDesignSceneScale;
  // On a screen that is wider than the design its height decides.
  m_canvas->MatchHeight = m_curDesignSceneScale < 1 ? 1.0f : 0.0f;
  m_canvas->FitToScreen();
  m_DesignSceneChange = true;
}

// --- opening and closing

void UIManager::Open(UIWindow* window, bool bShowWaitUI, const std::function<void()>& onCreated) {
  std::string typeName = window->ClassName();
  window->m_windowId = UIWindow::m_nextWindowId++;
  m_allWindow.push_back(window);
  PutOnTop(*window);
  if (bShowWaitUI) GameEvent::Get<ICommUI>().ShowAsyncWaitUI(typeName);
  // Whatever happens, the player isn't left with a window that is half there or with a screen that takes no taps.
  struct Opening {
    UIManager& manager;
    UIWindow* window;
    std::string waitsFor;
    bool isDone = false;
    ~Opening() {
      if (!isDone) manager.DestroyWindowObject(window);
      if (waitsFor.empty()) return;
      Guarded(waitsFor, [&] { GameEvent::Get<ICommUI>().RemoveAsyncWaitRecord(waitsFor); });
    }
  } opening{*this, window, bShowWaitUI ? typeName : std::string()};
  if (!Build(*window)) return;
  onCreated();
  opening.isDone = true;
  if (window->IsFreed()) return;
  ResortStackUI(window->m_stack);
  ShowTopUI(window->m_stack);
  // Also tells a window that stays hidden.
  window->RefreshVisible();
}

bool UIManager::Build(UIWindow& window) {
  const std::string& typeName = window.ClassName();
  std::string path = "UI/" + typeName;
  Node* go = InstantiateUI(path, m_canvasTrans.Get());
  if (!go) {
    VqLogger::Warning("load ui prefab failed: {0}", path);
    TellMissing(typeName);
    return false;
  }
  go->Name = typeName;
  go->SetPosition({0, 0, -m_zOffset});
  m_zOffset += window.m_zRange;
  if (!window.Create(*this, go)) {
    VqLogger::Warning("window create failed, typeName:{0}", typeName);
    return false;
  }
  return !window.IsFreed();
}

// Tells the player that a window is missing. The window that shows tips may be missing, too.
void UIManager::TellMissing(const std::string& typeName) {
  constexpr int32_t kLoadFailedText = 20010149;
  if (std::exchange(m_isTellingMissing, true)) return;
  Guarded(typeName, [&] { ShowTip(kLoadFailedText, typeName); });
  m_isTellingMissing = false;
}

void UIManager::ShowWindow(UIWindow* window) {
  int32_t before = window->m_stack;
  PutOnTop(*window);
  if (before != window->m_stack) {
    ResortStackUI(before);
    ShowTopUI(before);
  }
  ResortStackUI(window->m_stack);
  ShowTopUI(window->m_stack);
}

void UIManager::CloseWindow(UIWindow* window) {
  if (!window || window->IsFreed()) return;
  int32_t stack = window->m_stack;
  DestroyWindowObject(window);
  ResortStackUI(stack);
  ShowTopUI(stack);
}

void UIManager::DestroyWindowObject(UIWindow* window) {
  std::erase(m_allWindow, Handle<UIWindow>(window));
  std::erase(m_listWindowStack[window->m_stack], Handle<UIWindow>(window));
  if (window->IsCreated()) m_zOffset -= window->m_zRange;
  if (window->m_ModalSprite) m_uncoveredAt = GameTime::unscaledTime;
  window->Destroy();
}

// Windows may open others when they close, so this goes round a few times, but not for ever.
void UIManager::CloseAllWindow(bool isLogout) {
  constexpr int kMostRounds = 8;
  bool mayOpenOthers = true;
  m_isClosingAll = true;
  for (int round = 0; mayOpenOthers && round < kMostRounds; ++round) {
    mayOpenOthers = false;
    for (Handle<UIWindow> window : GetAllWindowList()) {
      if (!window || !window->IsCreated() || !(isLogout || window->IsCanClear())) continue;
      DestroyWindowObject(window.Get());
      mayOpenOthers = true;
    }
  }
  m_isClosingAll = false;
}

void UIManager::CloseAllTopWindow() {
  Stack stack = m_listWindowStack[kNormalStack];
  for (size_t i = stack.size(); i-- > 1;) {
    if (!stack[i] || stack[i]->IsFreed()) continue;
    if (stack[i]->ClassName() == kMainScreen) return;
    CloseWindow(stack[i].Get());
  }
}

// --- stacks

int32_t UIManager::StackOf(UIWindow& window) {
  switch (window.GetWindowType()) {
    case UIWindowType::WindowTop: return 1;
    case UIWindowType::WindowMaxTop: return 2;
    default: return kNormalStack;
  }
}

// The lowest type that lies above every window from which the player may have asked for the tip.
UIWindowType AboveOthers(const UIWindow& tip, UIWindowType lowest) {
  auto type = static_cast<int32_t>(lowest);
  for (Handle<UIWindow> other : UISys::Mgr().GetAllWindowList()) {
    if (other.Get() == &tip || !other->IsCreated() || !other->Visible() || IsPassing(*other)) continue;
    type = std::max(type, other->SortingOrder() / kOrdersOfStack - 1);
  }
  return static_cast<UIWindowType>(type);
}

// Windows that the player can't leave, such as the loading screen, may cover it.
void StayAbove(UIWindow& tip) {
  UIManager& windows = UISys::Mgr();
  const bool isCovered = std::ranges::any_of(windows.GetAllWindowList(), [&](const Handle<UIWindow>& other) {
    return other->SortingOrder() > tip.SortingOrder() && other->Visible() && !other->IsFixedUI() &&
           !IsPassing(*other);
  });
  if (isCovered) windows.ShowWindow(&tip);
}

void UIManager::PutOnTop(UIWindow& window) {
  std::erase(m_listWindowStack[window.m_stack], Handle<UIWindow>(&window));
  window.m_stack = StackOf(window);
  m_listWindowStack[window.m_stack].push_back(&window);
  // That of a battle comes to the top anew for each stage, while he plays on.
  if (window.ClassName() != kBattle || !window.Visible()) window.m_isNew.Restart();
}

void UIManager::ResortStackUI(int32_t stack) {
  // Windows that hear of their new order may open and close others.
  Stack windows = m_listWindowStack[stack];
  for (size_t i = 0; i < windows.size(); ++i) {
    int32_t place = static_cast<int32_t>(i) * UIWindow::kOrdersOfWindow;
    if (place >= kOrdersOfStack) VqLogger::Warning("{0} reaches into the next stack", windows[i]->name());
    if (!windows[i]->IsFreed()) windows[i]->SetSortingOrder(kOrdersOfStack * (stack + 1) + place);
  }
}

void UIManager::ShowTopUI(int32_t stack) {
  Stack windows = m_listWindowStack[stack];
  bool covered = false;
  for (size_t i = windows.size(); i-- > 0;) {
    UIWindow& window = *windows[i];
    if (window.IsFreed() || window.m_ignoreStackTopShow) continue;
    // An error in one window doesn't keep those below it from being shown or hidden.
    Guarded(window.ClassName(), [&] { window.Show(!covered); });
    if (covered || window.IsFreed()) continue;
    covered = window.IsFullScreen();
  }
  // Asked of all windows, also when the change was in another stack: a short message doesn't bring the main screen
  // back.
  bool hasFullWin = std::any_of(m_allWindow.begin(), m_allWindow.end(),
                                [](Handle<UIWindow> each) { return each->m_FullWin && each->Visible(); });
  GameEvent::Get<ICommUI>().OnActivityMainUI(!hasFullWin);

  // However many windows are open, what lies behind them is shaded once.
  constexpr float kUnseen = 0.01f;
  bool isShaded = false;
  std::vector<Handle<UIWindow>> sorted = GetSortWindowList();
  for (size_t i = sorted.size(); i-- > 0;) {
    UIWindow& window = *sorted[i];
    if (window.IsFreed() || !window.Visible() || window.m_CurModalAlpha <= kUnseen) continue;
    if (isShaded) {
      window.SetModalAlphaImmediatly(kUnseen);
    } else if (!window.m_TweenPopIng) {
      window.ResetModalAlpha();
    }
    isShaded = true;
  }
}

// --- questions

UIWindow* UIManager::Find(const std::type_info& type) const {
  for (Handle<UIWindow> each : m_allWindow) {
    UIWindow& window = *each;
    if (typeid(window) == type) return &window;
  }
  return nullptr;
}

UIWindow* UIManager::GetUIWindowByType(std::string_view typeName) const {
  for (Handle<UIWindow> window : m_allWindow) {
    if (window->ClassName() == typeName) return window.Get();
  }
  return nullptr;
}

UIWindow* UIManager::FindWindow(uint32_t windowId) const {
  for (Handle<UIWindow> window : m_allWindow) {
    if (window->WindowId() == windowId) return window.Get();
  }
  return nullptr;
}

std::vector<Handle<UIWindow>> UIManager::GetSortWindowList() const {
  std::vector<Handle<UIWindow>> sorted = m_allWindow;
  std::stable_sort(sorted.begin(), sorted.end(),
                   [](Handle<UIWindow> a, Handle<UIWindow> b) { return a->SortingOrder() < b->SortingOrder(); });
  return sorted;
}

Handle<UIWindow> UIManager::GetCurTopWindow() const {
  return m_allWindow.empty() ? Handle<UIWindow>() : GetSortWindowList().back();
}
Handle<UIWindow> UIManager::GetWindowInReach() const {
  Handle<UIWindow> top;
  for (Handle<UIWindow> window : m_allWindow) {
    if (!window->Visible() || IsPassing(*window)) continue;
    if (!top || window->SortingOrder() >= top->SortingOrder()) top = window;
  }
  return top;
}

bool UIManager::IsInReach(std::string_view window) const {
  const Handle<UIWindow> top = GetWindowInReach();
  return top && top->ClassName() == window;
}
bool UIManager::IsGameMainInTop() const { return IsInReach(kMainScreen); }

bool UIManager::IsTooNew(const Node& pressed, Vec2 at) {
  const Node* node = &pressed;
  while (node && node->Parent() != m_canvasTrans.Get()) node = node->Parent();
  const auto window = std::ranges::find_if(m_allWindow, [&](auto each) { return each->m_go.Get() == node; });
  if (!node || window == m_allWindow.end()) return false;
  // Asked first: it hears of taps that come too early for the whole window, too.
  const bool isForAnother = (*window)->ClassName() != kBattle && m_quickTaps.IsForAnother(at);
  return isForAnother || (*window)->m_isNew;
}

std::string UIManager::GetLogReportWindowName() const {
  std::vector<Handle<UIWindow>> sorted = GetSortWindowList();
  std::string names;
  for (int i = 0; i < 2 && !sorted.empty(); ++i, sorted.pop_back()) {
    names += Format("[{0},{1}]", sorted.back()->name(), sorted.back()->GetDebugInfo());
  }
  return names;
}

Vec2 UIManager::GetCanvasWidthAndHeight() const { return m_canvasTrans ? m_canvasTrans->Size() : Vec2{750, 1334}; }

Vec3 UIManager::GetMouseUiPos() const {
  return m_canvasTrans->World().Point(ScreenToLocal(*m_canvasTrans, Pointer::Position()));
}

bool UIManager::GetMouseDownUiPos(Vec3& screenPos) const {
  screenPos = GetMouseUiPos();
  return Pointer::IsDown();
}

// --- messages

bool UIManager::IsForDevelopers() { return Developer::IsOn; }

void UIManager::ShowTipMsg(const std::string& tex, TipSign sign) { OpenTip(tex, sign); }

// The window shows logged errors, so an error while it opens must not open it again.
void UIManager::ShowLogUI(const std::string& msg) {
  if (!IsForDevelopers() || m_isShowingLog) return;
  m_isShowingLog = true;
  Guarded("LogUI", [&] { OpenLog(msg); });
  m_isShowingLog = false;
}
