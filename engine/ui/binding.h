// The base of the generated views: structs with the fields of a window or widget.
#pragma once

#include <string_view>

#include "engine/scene/node.h"

// A node that holds a copy of the widget with this view: the template of list items, or the place of a widget.
template <class View>
struct Item : Handle<Node> {
  using Handle<Node>::Handle;
};

// Whether a widget class with `WidgetView` fits a node with `View`: that is the same view, or one that copies it.
template <class WidgetView, class View>
constexpr bool FitsView() {
  if constexpr (std::is_same_v<WidgetView, View>) {
    return true;
  } else if constexpr (requires { typename View::Base; }) {
    return FitsView<WidgetView, typename View::Base>();
  } else {
    return false;
  }
}

template <class N>
requires std::is_base_of_v<Handle<Node>, N>
void BindField(const Node& root, std::string_view path, N& field) {
  static_cast<Handle<Node>&>(field) = root.Find(path);
}
template <class C>
requires std::is_base_of_v<Component, C>
void BindField(const Node& root, std::string_view path, Handle<C>& field) {
  Node* node = root.Find(path);
  field = node ? node->Get<C>() : nullptr;
}

// A window or widget class with the fields of its layout:
//
//   struct MailUI : Bound<MailUI, MailUIView, UIWindow> {
//     void OnClickBackBtn() { Close(); }
//   };
template <class Self, class ItsView, class Base>
struct Bound : Base, ItsView {
  using View = ItsView;
  using Base::Base;

  void ScriptGenerator() override {
    Base::ScriptGenerator();
    ItsView::Bind(*this->m_go, static_cast<Self&>(*this));
  }
};
