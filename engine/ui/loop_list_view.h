// A long list that has nodes only for the rows in sight. It lies on the node of a ScrollView and asks its supplier
// for the row of an index; rows that leave go back to the pool of their template.
//
//   m_list->InitListView(count, LoopListView::Supplier::Of<&FriendListPage::OnGetItemByIndex>(this));
//
//   LoopListItem* FriendListPage::OnGetItemByIndex(LoopListView& list, int32_t index) {
//     LoopListItem* row = list.NewListViewItem(m_itemFriend.Get());
//     ...
//     return row;  // none ends the list here
//   }
#pragma once

#include "base/delegate.h"
#include "engine/ui/ui_part.h"

class ScrollView;

// On the node of each row.
class LoopListItem : public Component {
 public:
  int32_t ItemIndex = -1;

 private:
  friend class LoopListView;
  Handle<Node> m_template;
};

struct LoopListViewInitParam {
  float mDistanceForRecycle0 = 300;  // rows further than that before the view go back to the pool
  float mDistanceForNew0 = 200;
  float mDistanceForRecycle1 = 300;  // and behind it
  float mDistanceForNew1 = 200;
  float mItemDefaultWithPaddingSize = 20;  // of a row that was never shown
  float m_extraContentSize = 0;            // free space behind the last row
};

class LoopListView : public UiPart {
 public:
  using Supplier = Delegate<LoopListItem*(LoopListView&, int32_t)>;

  static void Fields(auto&& visit) {
    visit(Field{"gap", &LoopListView::Gap}, Field{"leftToRight", &LoopListView::LeftToRight});
  }
  float Gap = 0;
  bool LeftToRight = false;

  void InitListView(int32_t count, Supplier supplier, const LoopListViewInitParam& param = {});
  // Rows keep their place unless it is reset, as far as there are still enough of them.
  void SetListItemCount(int32_t count, bool resetPosition = true);
  int32_t ItemTotalCount() const { return m_count; }
  // Asks the supplier again for every row in sight.
  void RefreshAllShownItem();
  void RefreshWithCount(int32_t count);  // when there are more or fewer rows: each is asked for once
  // Scrolls so that the row stands `offset` behind the start of the view.
  void MovePanelToItemIndex(int32_t index, float offset = 0);
  void RefreshAllShownItemWithFirstIndex(int32_t index);
  void ResetListView() { MovePanelToItemIndex(0); }
  // Sizes of rows in sight are watched by themselves; this does it at once.
  void OnItemSizeChanged(int32_t index);

  // From the pool or new. The template is a node of the window, or the name of one below the list, or of a widget.
  LoopListItem* NewListViewItem(Node* rowTemplate);
  LoopListItem* NewListViewItem(std::string_view name);

  LoopListItem* GetShownItemByItemIndex(int32_t index) const;  // none when it is out of sight
  int32_t ShownItemCount() const { return static_cast<int32_t>(m_shown.size()); }
  LoopListItem* GetShownItemByIndex(int32_t place) const;

  void LateUpdate() override;

 private:
  Node* Content() const;
  int Axis() const { return LeftToRight ? 0 : 1; }
  float ViewLength() const;
  // How far the start of the content lies before that of the view.
  float Scrolled() const;
  // Sets the length of the content as well.
  void ScrollTo(float scrolled);

  // With the gap behind it; of rows that were never shown the length of the first one.
  float LengthOf(int32_t index) const;
  float StartOf(int32_t index) const;
  float ContentLength() const;

  void Fill();
  void DropDistant();
  void ShowNear();
  bool Show(int32_t index);
  void Measure(const LoopListItem& row);
  void PlaceRows();
  void Recycle(size_t place);
  void RecycleAll();

  Supplier m_supplier;
  LoopListViewInitParam m_param;
  int32_t m_count = 0;
  float m_usualLength = 0;
  std::vector<float> m_lengths;  // 0: never shown
  std::vector<Handle<LoopListItem>> m_shown;
  std::vector<Handle<LoopListItem>> m_pool;  // what left last is taken first
  bool m_filling = false;
};
