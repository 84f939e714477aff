// What stands in a window: rows, icons, pages. It belongs to the window or widget that made it, and goes with it.
//
//   struct MailItem : Bound<MailItem, MailItemView, UIWindowWidget> { ... };
#pragma once

#include "ui/window/ui_window_base.h"

class UIWindow;

class UIWindowWidget : public UIWindowBase {
 public:
  UIWindowBaseType BaseType() const override { return UIWindowBaseType::Widget; }
  // The window in which the widget stands; none for a widget that stands in no window.
  Handle<UIWindow> OwnerWindow() const;

  // Windows make their widgets with CreateWidget and its kin. False when there is no node to make the widget of,
  // and when the widget closed itself at once.
  bool Create(UIWindowBase* parent, Node* widgetRoot, bool visible = true);
  bool CreateByPrefab(UIWindowBase* parent, const Node* goPrefab, Node* parentTrans, bool visible = true);
  bool CreateByPath(std::string_view resPath, UIWindowBase* parent, Node* parentTrans, bool visible = true);

 private:
  void MoveIntoBand(const Node& above);
};
