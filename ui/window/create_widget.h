// How UIWindowBase makes widgets; included by it.
#pragma once

#include "ui/window/ui_window_base.h"

template <class T>
std::string UIPathOf() {
  return "UI/" + std::string(TypeName<T>());
}

template <class T>
Handle<T> UIWindowBase::CreateWidget(Handle<Node> goRoot, bool visible) {
  T* widget = new T;
  return Keep(widget, widget->Create(this, goRoot.Get(), visible));
}
template <class T, class View>
Handle<T> UIWindowBase::CreateWidget(Item<View> goRoot, bool visible) {
  CheckView<T, View>();
  return CreateWidget<T>(Handle<Node>(goRoot), visible);
}
template <class T>
Handle<T> UIWindowBase::CreateWidget(std::string_view goPath, bool visible) {
  return CreateWidget<T>(FindChild(goPath), visible);
}

template <class T>
Handle<T> UIWindowBase::CreateWidgetByPrefab(Handle<Node> goPrefab, Handle<Node> parent, bool visible) {
  T* widget = new T;
  return Keep(widget, widget->CreateByPrefab(this, goPrefab.Get(), parent.Get(), visible));
}
template <class T, class View>
Handle<T> UIWindowBase::CreateWidgetByPrefab(Item<View> goPrefab, Handle<Node> parent, bool visible) {
  CheckView<T, View>();
  return CreateWidgetByPrefab<T>(Handle<Node>(goPrefab), parent, visible);
}

template <class T>
Handle<T> UIWindowBase::CreateWidgetByResPath(std::string_view resPath, Handle<Node> parent, bool visible) {
  T* widget = new T;
  return Keep(widget, widget->CreateByPath(resPath, this, parent.Get(), visible));
}
template <class T>
Handle<T> UIWindowBase::CreateWidgetByType(Handle<Node> parent, bool visible) {
  return CreateWidgetByResPath<T>(UIPathOf<T>(), parent, visible);
}
template <class T>
Handle<T> UIWindowBase::CreateWidgetByType(std::string_view goPath, bool visible) {
  return CreateWidgetByType<T>(m_go, goPath, visible);
}
template <class T>
Handle<T> UIWindowBase::CreateWidgetByType(Handle<Node> parent, std::string_view goPath, bool visible) {
  Handle<Node> child = FindChild(parent, goPath);
  return child ? CreateWidgetByType<T>(child, visible) : nullptr;
}

template <class T>
Handle<T> UIWindowBase::AsyncCreateWidgetByResPath(std::string_view resPath, Handle<Node> parent, bool visible,
                                                   const Created<T>& onCreated) {
  Handle<T> widget = CreateWidgetByResPath<T>(resPath, parent, visible);
  if (widget && onCreated) onCreated(widget);
  return widget;
}
template <class T>
Handle<T> UIWindowBase::AsyncCreateWidgetByType(Handle<Node> parent, bool visible, const Created<T>& onCreated) {
  return AsyncCreateWidgetByResPath<T>(UIPathOf<T>(), parent, visible, onCreated);
}

template <class T>
void UIWindowBase::AdjustIconNum(std::vector<Handle<T>>& listIcon, int32_t tarNum, Handle<Node> parent,
                                 Handle<Node> prefab, bool justHideUnuse) {
  while (static_cast<int32_t>(listIcon.size()) < tarNum) {
    Handle<T> made = prefab ? CreateWidgetByPrefab<T>(prefab, parent) : CreateWidgetByType<T>(parent);
    if (!made) throw GameError("there is no template of " + std::string(TypeName<T>()));
    listIcon.push_back(made);
  }
  if (!justHideUnuse) return RemoveUnuseItem(listIcon, tarNum);
  for (size_t i = 0; i < listIcon.size(); ++i) listIcon[i]->Show(static_cast<int32_t>(i) < tarNum);
}
template <class T, class View>
void UIWindowBase::AdjustIconNum(std::vector<Handle<T>>& listIcon, int32_t tarNum, Handle<Node> parent,
                                 Item<View> prefab, bool justHideUnuse) {
  CheckView<T, View>();
  AdjustIconNum(listIcon, tarNum, parent, Handle<Node>(prefab), justHideUnuse);
}

template <class T, class L, class Prefab, class F>
void UIWindowBase::ShowAll(std::vector<Handle<T>>& widgets, const L& entries, Handle<Node> parent, Prefab prefab,
                           F fill) {
  AdjustIconNum(widgets, static_cast<int32_t>(std::ranges::size(entries)), parent, prefab);
  for (size_t i = 0; i < widgets.size(); ++i) {
    const auto place = static_cast<int32_t>(i);
    if constexpr (requires { fill(*widgets[i], entries[i], place); }) {
      fill(*widgets[i], entries[i], place);
    } else {
      std::invoke(fill, *widgets[i], entries[i]);
    }
  }
}

template <class T>
void UIWindowBase::RemoveUnuseItem(std::vector<Handle<T>>& listIcon, int32_t tarNum) {
  while (static_cast<int32_t>(listIcon.size()) > std::max(tarNum, 0)) {
    Handle<T> last = listIcon.back();
    listIcon.pop_back();
    if (last) last->Destroy();
  }
}
