#include "ui/window/way_out.h"

#include <algorithm>
#include <string_view>

#include "engine/ui/button.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr std::string_view kShade = "ModalSprite";  // around the window

// Whether the button covers the whole window: then a tap beside whatever lies above it presses it.
bool IsBackdrop(const Node& button, const Node& window) {
  const Vec2 size = button.Size(), whole = window.Size();
  return size.x >= whole.x && size.y >= whole.y && button.Name != kShade;
}

// Players leave first what lies on top: a panel is drawn after whatever it covers.
// By whole names: m_btnCloseAccount deletes the account.
Button* FindWayOut(const Node& window) {
  constexpr std::string_view kCloses[] = {"m_btnClose",           "m_btnBack",          "m_btnReturn",
                                          "m_btnBGClose",         "m_btnClosePanel",    "m_btnCloseDetail",
                                          "m_btnCloseSelectRoot", "m_btnSelectCloseBg", "m_btnCloseManagerMume",
                                          "m_btnConfirmClose"};
  constexpr std::string_view kGoesOn[] = {"m_btnNext", "m_btnContinue", "m_btnAgree"};  // where none of those is
  const auto isOneOf = [](const auto& names, const Node& node) {
    return std::ranges::find(names, node.Name) != std::end(names);
  };
  Button *closes = nullptr, *goesOn = nullptr;
  for (Button* button : window.GetAll<Button>(false)) {
    const Node& node = *button->GetNode();
    if (!button->IsInteractable()) continue;
    if (isOneOf(kGoesOn, node)) goesOn = button;
    if (isOneOf(kCloses, node) || IsBackdrop(node, window)) closes = button;
  }
  return closes ? closes : goesOn;
}
}  // namespace

bool HasWayOut(const UIWindow& window) { return FindWayOut(*window.m_go); }

bool TakeWayOut(UIWindow& window) {
  Button* way = FindWayOut(*window.m_go);
  if (way) way->OnClick();
  return way;
}

bool LeaveByKey(UIWindow& window) {
  const Node* shade = window.m_go->Find(kShade);
  Button* beside = shade ? shade->Get<Button>() : nullptr;
  if (!beside || !beside->IsInteractable()) return TakeWayOut(window);
  beside->OnClick();
  return true;
}

// Windows that open when others close, such as those with rewards, are news to him and stay. Without the main
// screen there is a battle's result, which follows the way in its own time.
void LeaveForMainScreen() {
  UIManager& windows = UISys::Mgr();
  std::vector<Handle<UIWindow>> higher = windows.GetAllWindowList();
  std::erase_if(higher, [](Handle<UIWindow> each) {
    const bool isLostLine = each->ClassName() == "Tip_NetDisconn";  // its way out is the login
    return !each->Visible() || each->IsFixedUI() || isLostLine || each->GetModalType() == ModalType::NoneType ||
           each->GetWindowType() == UIWindowType::WindowNormal;
  });
  windows.CloseAllTopWindow();
  if (!windows.GetUIWindowByType("GameMainUI")) return;
  for (const Handle<UIWindow>& window : higher) {
    if (window && !window->IsFreed() && !TakeWayOut(*window)) window->Close();
  }
}
