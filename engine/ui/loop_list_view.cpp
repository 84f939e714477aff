#include "engine/ui/loop_list_view.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "base/console.h"
#include "engine/layout/layouts.h"
#include "engine/ui/arrange.h"
#include "engine/ui/scroll_view.h"

namespace {
// At most so many rows that were never shown count for the length: more would exceed the precision of floats.
constexpr int32_t kMostExpected = 10000;
}  // namespace

// --- places

Node* LoopListView::Content() const {
  ScrollView* view = GetNode()->Get<ScrollView>();
  Node* content = view ? view->Content.Get() : nullptr;
  return content && content->GetRect() && content->Parent() ? content : nullptr;
}

float LoopListView::ViewLength() const { return Along(Content()->Parent()->Size(), Axis()); }

float LoopListView::Scrolled() const {
  const Node* content = Content();
  float view = ViewLength();
  float low = LowEdge(*content->GetRect(), Axis(), view);
  return LeftToRight ? -low : low + Along(content->Size(), Axis()) - view;
}

void LoopListView::ScrollTo(float scrolled) {
  float view = ViewLength();
  float length = ContentLength();
  scrolled = std::clamp(scrolled, 0.0f, std::max(length - view, 0.0f));
  SetSpan(*Content()->GetRect(), Axis(), view, LeftToRight ? -scrolled : scrolled + view - length, length);
}

float LoopListView::LengthOf(int32_t index) const {
  bool known = index < static_cast<int32_t>(m_lengths.size()) && m_lengths[index] > 0;
  return known ? m_lengths[index] : std::max(m_usualLength, 1.0f);
}

float LoopListView::StartOf(int32_t index) const {
  float start = 0;
  for (int32_t i = 0; i < index; ++i) start += LengthOf(i);
  return start;
}

float LoopListView::PlaceOf(const LoopListItem& row) const { return StartOf(row.ItemIndex) - Scrolled(); }

float LoopListView::ContentLength() const {
  int32_t measured = std::min(m_count, static_cast<int32_t>(m_lengths.size()));
  float rest = static_cast<float>(std::min(m_count - measured, kMostExpected)) * std::max(m_usualLength, 1.0f);
  float gap = m_count > 0 ? Gap : 0;
  return StartOf(measured) + rest - gap + m_param.m_extraContentSize;
}

// --- rows

LoopListItem* LoopListView::NewListViewItem(Node* rowTemplate) {
  if (!rowTemplate || !Content()) return nullptr;
  for (size_t i = m_pool.size(); i-- > 0;) {
    LoopListItem* row = m_pool[i].Get();
    if (!row || row->m_template.Get() != rowTemplate) continue;
    m_pool.erase(m_pool.begin() + static_cast<ptrdiff_t>(i));
    return row;
  }
  LoopListItem& row = rowTemplate->Clone(Content())->GetOrAdd<LoopListItem>();
  row.m_template = rowTemplate;
  return &row;
}

// Rows have the name of their template, so the first node that is found may be a row.
LoopListItem* LoopListView::NewListViewItem(std::string_view name) {
  Node* inside = GetNode()->FindBelow(name);
  if (const LoopListItem* row = inside ? inside->Get<LoopListItem>() : nullptr) inside = row->m_template.Get();
  return NewListViewItem(inside ? inside : const_cast<Node*>(Layouts::Find("UI/" + std::string(name))));
}

void LoopListView::Recycle(size_t place) {
  if (LoopListItem* row = m_shown[place].Get()) {
    row->GetNode()->SetActive(false);
    m_pool.push_back(row);
  }
  m_shown.erase(m_shown.begin() + static_cast<ptrdiff_t>(place));
}

// Each row that is shown again gets its old node back, as there may be a finger on it: the first one goes to the
// pool last, and so is taken out first.
void LoopListView::RecycleAll() {
  Remember();
  const float from = Content() ? Scrolled() - m_param.mDistanceForNew0 : 0;
  while (!m_shown.empty() && m_shown[0] && StartOf(m_shown[0]->ItemIndex + 1) <= from) Recycle(0);
  while (!m_shown.empty()) Recycle(m_shown.size() - 1);
}

LoopListItem* LoopListView::GetShownItemByItemIndex(int32_t index) const {
  for (Handle<LoopListItem> row : m_shown) {
    if (row && row->ItemIndex == index) return row.Get();
  }
  return nullptr;
}

bool LoopListView::IsSeen(int32_t index) const {
  const float start = Content() ? StartOf(index) - Scrolled() : 0;
  return Content() && start < ViewLength() && start + LengthOf(index) > 0;
}

bool LoopListView::IsAtEnd() const {
  constexpr float kNearly = 40;
  return !Content() || Scrolled() + ViewLength() + kNearly >= ContentLength();
}

LoopListItem* LoopListView::GetShownItemByIndex(int32_t place) const {
  return place >= 0 && place < ShownItemCount() ? m_shown[place].Get() : nullptr;
}

bool LoopListView::Show(int32_t index) {
  LoopListItem* row = nullptr;
  Guarded("list row", [&] { row = m_supplier(*this, index); });
  if (!row || !Content()) return false;
  row->ItemIndex = index;
  row->m_hasCome = JustSeen();
  row->GetNode()->SetActive(true);
  auto behind = std::find_if(m_shown.begin(), m_shown.end(),
                             [&](Handle<LoopListItem> each) { return each && each->ItemIndex > index; });
  m_shown.insert(behind, row);
  PlaceNow(*row->GetNode());
  Measure(*row);
  return true;
}

void LoopListView::Measure(const LoopListItem& row) {
  int32_t index = row.ItemIndex;
  float length = std::max(Along(row.GetNode()->Size(), Axis()) + Gap, 1.0f);
  if (m_usualLength == 0) m_usualLength = length;
  float before = LengthOf(index);
  if (index >= static_cast<int32_t>(m_lengths.size())) m_lengths.resize(index + 1);
  if (m_lengths[index] == length) return;
  float scrolled = Scrolled();
  // When a row before the visible ones turns out longer than expected, those stay where they are.
  bool isBefore = StartOf(index) + before <= scrolled;
  m_lengths[index] = length;
  ScrollTo(isBefore ? scrolled + length - before : scrolled);
}

// --- the part in sight

void LoopListView::Fill() {
  if (m_filling || !m_supplier || !Content()) return;
  struct Busy {
    explicit Busy(bool& flag) : Flag(flag) { Flag = true; }
    ~Busy() { Flag = false; }
    bool& Flag;
  } busy(m_filling);
  ScrollTo(Scrolled());  // there may be fewer rows than before
  DropDistant();
  ShowNear();
  // The supplier may have closed the window or destroyed rows.
  std::erase(m_shown, nullptr);
  if (!Content()) return;
  ScrollTo(Scrolled());
  PlaceRows();
  if (m_isChanging) FindMoved();
}

void LoopListView::DropDistant() {
  float from = Scrolled() - m_param.mDistanceForRecycle0;
  float to = Scrolled() + ViewLength() + m_param.mDistanceForRecycle1;
  for (size_t i = m_shown.size(); i-- > 0;) {
    const LoopListItem* row = m_shown[i].Get();
    float start = row ? StartOf(row->ItemIndex) : 0;
    bool near = row && row->ItemIndex < m_count && start < to && start + LengthOf(row->ItemIndex) > from;
    if (!near) Recycle(i);
  }
}

void LoopListView::ShowNear() {
  int32_t index = 0;
  float start = 0;
  while (index < m_count && start + LengthOf(index) <= Scrolled() - m_param.mDistanceForNew0) {
    start += LengthOf(index++);
  }
  // Measuring a row may move the content, so the condition asks for all values anew.
  while (index < m_count && start < Scrolled() + ViewLength() + m_param.mDistanceForNew1) {
    if (!GetShownItemByItemIndex(index) && !Show(index)) {
      m_count = index;
      break;
    }
    start += LengthOf(index++);
  }
}

void LoopListView::PlaceRows() {
  float content = Along(Content()->Size(), Axis());
  int32_t index = 0, before = -1;
  float start = 0;
  for (Handle<LoopListItem> row : m_shown) {
    while (index < row->ItemIndex) start += LengthOf(index++);
    float length = LengthOf(index) - Gap;
    Node& node = *row->GetNode();
    SetSpan(*node.GetRect(), Axis(), content, LeftToRight ? start : content - start - length, length);
    // Where rows overlap, the later row lies above.
    if (node.Index() < before) node.SetIndex(before);
    before = node.Index();
  }
}

void LoopListView::LateUpdate() {
  if (!Content()) return;
  m_isChanging = false;
  for (Handle<LoopListItem> row : m_shown) {
    if (!row) continue;
    row->m_hasCome.Update();
    Measure(*row);
  }
  Fill();
}

// --- rows that come to another place by themselves

// All changes of a frame are one to the player, and those of a hidden list are none.
void LoopListView::Remember() {
  if (!IsRunning() || !Content()) return m_before.clear();
  if (std::exchange(m_isChanging, true)) return;
  m_before.clear();
  for (Handle<LoopListItem> row : m_shown) {
    if (row && row->About != 0) m_before.push_back({row->About, PlaceOf(*row), row->m_hasCome});
  }
}

void LoopListView::FindMoved() {
  constexpr float kMoved = 20;   // before that he still hits the same one
  if (m_before.empty()) return;  // where nobody stood, he means whoever comes
  for (Handle<LoopListItem> row : m_shown) {
    const float place = PlaceOf(*row);
    const auto before = std::ranges::find_if(m_before, [&](const Seen& each) {
      return each.About == row->About && std::abs(each.Place - place) < kMoved;
    });
    const bool stays = before != m_before.end();
    row->m_hasCome = stays ? before->HasCome : JustSeen();
    if (!stays && IsSeen(row->ItemIndex)) row->m_hasCome.Restart();
  }
}

// --- what windows call

void LoopListView::InitListView(int32_t count, Supplier supplier, const LoopListViewInitParam& param) {
  m_supplier = std::move(supplier);
  m_param = param;
  // Switches off other containers on the content: this list places the rows itself.
  if (Node* content = Content()) {
    EachPart(*content, UiPart::kArranges, [](UiPart& part) { part.SetEnabled(false); });
  }
  SetListItemCount(count);
}

void LoopListView::SetListItemCount(int32_t count, bool resetPosition) {
  m_count = count < 0 ? std::numeric_limits<int32_t>::max() : count;
  if (None) None->SetActive(m_count == 0);
  if (m_lengths.size() > static_cast<size_t>(m_count)) m_lengths.resize(m_count);
  if (!resetPosition || !Content()) return Fill();
  RecycleAll();
  m_before.clear();  // another list begins, and nobody has moved
  m_lengths.clear();
  ScrollTo(0);
  Fill();
}

void LoopListView::RefreshAllShownItem() {
  RecycleAll();
  Fill();
}

void LoopListView::RefreshWithCount(int32_t count) {
  RecycleAll();
  SetListItemCount(count, false);
}

void LoopListView::RefreshWithout(int32_t gone, int32_t count) {
  RecycleAll();  // while it is known where they stand
  if (gone > 0 && Content()) {
    const float scrolled = Scrolled() - StartOf(gone);
    m_lengths.erase(m_lengths.begin(), m_lengths.begin() + std::min<ptrdiff_t>(gone, std::ssize(m_lengths)));
    ScrollTo(scrolled);
  }
  RefreshWithCount(count);
}

void LoopListView::MovePanelToItemIndex(int32_t index, float offset) {
  if (!Content() || m_count == 0) return;
  if (ScrollView* view = GetNode()->Get<ScrollView>()) view->StopMovement();
  Remember();
  index = std::clamp(index, 0, m_count - 1);
  // The rows that come into view may have other lengths than expected, and then others follow.
  constexpr int kMostPasses = 8;
  float reached = -1;
  for (int pass = 0; pass < kMostPasses; ++pass) {
    ScrollTo(StartOf(index) - offset);
    if (std::abs(Scrolled() - reached) < 0.5f) return;
    Fill();
    if (!Content()) return;
    reached = Scrolled();
  }
}

void LoopListView::RefreshAllShownItemWithFirstIndex(int32_t index) {
  RecycleAll();
  MovePanelToItemIndex(index);
}

void LoopListView::OnItemSizeChanged(int32_t index) {
  LoopListItem* row = GetShownItemByItemIndex(index);
  if (!row) return;
  PlaceNow(*row->GetNode());
  Measure(*row);
  Fill();
}
