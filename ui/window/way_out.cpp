#include "ui/window/way_out.h"

#include <string_view>
#include <vector>

#include "engine/ui/button.h"
#include "ui/window/ui_sys.h"

// Finds the button nearest to the window's own node, as panels that lie in the window may have one, too.
static Button* FindWayOut(Node& window) {
  constexpr std::string_view kNames[] = {"m_btnClose", "m_btnBack", "m_btnReturn", "m_btnBGClose", "m_btnNext"};
  for (std::string_view name : kNames) {
    std::vector<Node*> nodes{&window};
    for (size_t i = 0; i < nodes.size(); ++i) {
      if (!nodes[i]->ActiveSelf()) continue;
      Button* button = nodes[i]->Name == name ? nodes[i]->Get<Button>() : nullptr;
      if (button && button->IsInteractable()) return button;
      nodes.insert(nodes.end(), nodes[i]->Children().begin(), nodes[i]->Children().end());
    }
  }
  return nullptr;
}

bool TakeWayOut(UIWindow& window) {
  Button* way = FindWayOut(*window.m_go);
  if (way) way->OnClick();
  return way;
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
