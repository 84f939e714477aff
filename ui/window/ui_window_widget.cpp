#include "ui/window/ui_window_widget.h"

#include "core/log/vq_logger.h"
#include "engine/ui/canvas.h"
#include "ui/window/ui_assets.h"
#include "ui/window/ui_window.h"

Handle<UIWindow> UIWindowWidget::OwnerWindow() const {
  UIWindowBase* above = m_parent;
  while (above && above->BaseType() != UIWindowBaseType::Window) above = above->Parent();
  return static_cast<UIWindow*>(above);
}

bool UIWindowWidget::Create(UIWindowBase* parent, Node* widgetRoot, bool visible) {
  if (!CreateBase(widgetRoot)) return false;
  if (parent->m_go) MoveIntoBand(*parent->m_go);
  m_parent = parent;
  parent->AddChild(this);
  if (!FillNew()) return false;
  if (visible) {
    Show(true);
  } else {
    m_go->SetActive(m_visible);
  }
  return !IsFreed();
}

// The widget's canvases keep their order among themselves, within the orders of the window above them.
void UIWindowWidget::MoveIntoBand(const Node& above) {
  const Canvas* canvas = above.GetUpwards<Canvas>();
  if (!canvas) return;
  for (Canvas* own : m_go->GetAll<Canvas>()) {
    own->SortingOrder = canvas->SortingOrder + own->SortingOrder % UIWindow::kOrdersOfWindow;
  }
}

bool UIWindowWidget::CreateByPrefab(UIWindowBase* parent, const Node* goPrefab, Node* parentTrans, bool visible) {
  if (!goPrefab || parent->IsFreed()) return false;
  return Create(parent, goPrefab->Clone(parentTrans ? parentTrans : parent->m_go.Get()), visible);
}

bool UIWindowWidget::CreateByPath(std::string_view resPath, UIWindowBase* parent, Node* parentTrans,
                                  bool visible) {
  if (parent->IsFreed()) return false;
  Node* go = InstantiateUI(resPath, parentTrans ? parentTrans : parent->m_go.Get());
  if (!go) {
    VqLogger::Warning("load ui prefab failed: {0}", resPath);
    return false;
  }
  return Create(parent, go, visible);
}
