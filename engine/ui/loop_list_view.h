// A long list that has nodes only for the rows in view. It lies on the node of a ScrollView, and asks its supplier
// for the row of an index. Rows that leave the view go back to the pool of their template.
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
#include "engine/ui/just_seen.h"
#include "engine/ui/ui_part.h"

// A component on the node of each row.
class LoopListItem : public Component {
 public:
  int32_t ItemIndex = -1;
  // Whom or what the row shows, in lists that others change, too: such a row may come to another place just when
  // the player taps on what stood there. 0: nobody else changes the list.
  uint64_t About = 0;
  bool HasJustCome() const { return static_cast<bool>(m_hasCome); }  // other than by his finger

 private:
  friend class LoopListView;
  Handle<Node> m_template;
  JustSeen m_hasCome;
};

struct LoopListViewInitParam {
  float mDistanceForRecycle0 = 300;  // rows that lie further before the view go back to the pool
  float mDistanceForNew0 = 200;
  float mDistanceForRecycle1 = 300;  // rows that lie further behind the view, too
  float mDistanceForNew1 = 200;
  float m_extraContentSize = 0;  // free space behind the last row
};

class LoopListView : public UiPart {
 public:
  using Supplier = Delegate<LoopListItem*(LoopListView&, int32_t)>;

  static void Fields(auto&& visit) {
    visit(Field{"gap", &LoopListView::Gap}, Field{"leftToRight", &LoopListView::LeftToRight},
          Field{"none", &LoopListView::None}, Field{"alike", &LoopListView::Alike});
  }
  float Gap = 0;
  bool LeftToRight = false;
  Handle<Node> None;   // tells why there are no rows; shown as long as that is so
  bool Alike = false;  // the player gets the same from each row: he needn't see which one he taps

  void InitListView(int32_t count, Supplier supplier, const LoopListViewInitParam& param = {});
  // The view stays where it is, as far as there are still enough rows, unless `resetPosition` is set.
  void SetListItemCount(int32_t count, bool resetPosition = true);
  int32_t ItemTotalCount() const { return m_count; }
  // Asks the supplier again for every row in view.
  void RefreshAllShownItem();
  void RefreshWithCount(int32_t count);  // after the number of rows has changed; asks once for each row in view
  // The same after the first `gone` rows have left: the others stay where they are seen.
  void RefreshWithout(int32_t gone, int32_t count);
  // Scrolls until the row lies `offset` behind the start of the view.
  void MovePanelToItemIndex(int32_t index, float offset = 0);
  void RefreshAllShownItemWithFirstIndex(int32_t index);
  void ResetListView() { MovePanelToItemIndex(0); }
  // The list notices changed sizes of the rows in view in the next frame: this makes it do so at once.
  void OnItemSizeChanged(int32_t index);

  // Takes a row from the pool, or makes one. A template is a node of the window, or the name of a node or widget.
  LoopListItem* NewListViewItem(Node* rowTemplate);
  LoopListItem* NewListViewItem(std::string_view name);

  LoopListItem* GetShownItemByItemIndex(int32_t index) const;  // null when the row isn't in view
  int32_t ShownItemCount() const { return static_cast<int32_t>(m_shown.size()); }
  LoopListItem* GetShownItemByIndex(int32_t place) const;
  bool IsSeen(int32_t index) const;  // at least an edge of the row: those that are shown reach beyond the view
  bool IsAtEnd() const;              // the end of the list is seen, or nearly

  void LateUpdate() override;

 private:
  Node* Content() const;
  int Axis() const { return LeftToRight ? 0 : 1; }
  float ViewLength() const;
  // How far the start of the content lies before the start of the view.
  float Scrolled() const;
  // Scrolls, and sets the length of the content.
  void ScrollTo(float scrolled);

  // The length of a row with the gap behind it. A row that was never shown counts as long as the first one.
  float LengthOf(int32_t index) const;
  float StartOf(int32_t index) const;
  float PlaceOf(const LoopListItem& row) const;  // how far it lies behind the start of the view
  float ContentLength() const;

  void Fill();
  void DropDistant();
  void ShowNear();
  bool Show(int32_t index);
  void Measure(const LoopListItem& row);
  void PlaceRows();
  void Remember();
  void FindMoved();
  void Recycle(size_t place);
  void RecycleAll();

  Supplier m_supplier;
  LoopListViewInitParam m_param;
  int32_t m_count = 0;
  float m_usualLength = 0;
  std::vector<float> m_lengths;  // of each row; 0: never shown
  std::vector<Handle<LoopListItem>> m_shown;
  std::vector<Handle<LoopListItem>> m_pool;  // the row that left the view last is taken first
  bool m_filling = false;

  struct Seen {
    uint64_t About;
    float Place;
    JustSeen HasCome;
  };
  std::vector<Seen> m_before;  // the rows as the player has last seen them
  bool m_isChanging = false;   // in this frame, other than by his finger
};
