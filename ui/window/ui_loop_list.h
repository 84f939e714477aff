// A long list whose rows are widgets. Its view lies on an m_scroll... node with +LoopListView:
//
//   struct MailItem : Bound<MailItem, MailItemView, UILoopItemWidget<MailItem>> { ... };
//   using MailList = UILoopListViewWidget<MailItem>;
//   m_list = CreateWidget<MailList>(m_scrollMails->GetNode());
//   m_list->ShowAll(mails, &MailItem::Show);  // again after each change
#pragma once

#include <functional>

#include "base/dict.h"
#include "engine/ui/loop_list_view.h"
#include "ui/window/ui_event_item.h"

template <class T>
class UILoopItemWidget : public UIEventItem<T> {
 public:
  virtual void UpdateItem(int32_t index) { Index = index; }

  Handle<LoopListItem> LoopItem;
  int32_t Index = 0;
};

template <class T>
class UILoopListViewWidget : public UIWindowWidget {
 public:
  void BindMemberProperty() override { LoopRectView = m_go->Get<LoopListView>(); }
  void OnDestroy() override { m_itemCache.Clear(); }

  // A row from the pool or a new one: by the class's own layout, by name or from a template. None without one.
  Handle<T> CreateItem() { return CreateItem(TypeName<T>()); }
  Handle<T> CreateItem(std::string_view itemName) { return CreateItem(LoopRectView->NewListViewItem(itemName)); }
  Handle<T> CreateItem(Handle<Node> prefab) { return CreateItem(LoopRectView->NewListViewItem(prefab.Get())); }
  Handle<T> CreateItem(LoopListItem* listItem);

  // Shows a row for each entry, filled whenever it comes into sight. The row knows its place in the list then.
  template <class L, class F>
  void ShowAll(L list, F fill) {
    int32_t count = list.Count();
    m_fill = [list = std::move(list), fill](T& row, int32_t index) { std::invoke(fill, row, list[index]); };
    if (!std::exchange(m_isShowing, true)) {
      return LoopRectView->InitListView(count, LoopListView::Supplier::Of<&UILoopListViewWidget::MakeRow>(this));
    }
    LoopRectView->RefreshWithCount(count);
  }

  // All rows in the order in which they were made; some of them wait unseen in the pool.
  std::vector<Handle<T>> GetItemList() const;
  int32_t GetItemCount() const { return m_itemCache.Count(); }
  Handle<T> GetItem(int32_t GoId) const { return m_itemCache.Get(GoId); }

  Handle<LoopListView> LoopRectView;

 private:
  LoopListItem* MakeRow(LoopListView&, int32_t index) {
    Handle<T> row = CreateItem();
    row->UpdateItem(index);
    m_fill(*row, index);
    return row->LoopItem.Get();
  }

  Dict<int32_t, Handle<T>> m_itemCache;  // by the id of the row's node
  std::function<void(T&, int32_t)> m_fill;
  bool m_isShowing = false;
};

template <class T>
Handle<T> UILoopListViewWidget<T>::CreateItem(LoopListItem* listItem) {
  if (!listItem) return nullptr;
  Handle<T>& item = m_itemCache[listItem->GetNode()->InstanceId()];
  if (!item) {
    item = CreateWidget<T>(Handle<Node>(listItem->GetNode()));
    if (item) item->LoopItem = listItem;
  }
  return item;
}

template <class T>
std::vector<Handle<T>> UILoopListViewWidget<T>::GetItemList() const {
  std::vector<Handle<T>> items;
  for (const auto& entry : m_itemCache) items.push_back(entry.Value);
  return items;
}
