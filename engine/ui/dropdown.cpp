#include "engine/ui/dropdown.h"

#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"

namespace {
constexpr int32_t kOrderAbove = 40;  // the list lies above its window, which uses 50 orders

void SetLabel(Node& node, const std::string& text) {
  std::vector<Text*> labels = node.GetAll<Text>();
  if (!labels.empty()) labels[0]->SetText(text);
}

void PutAbove(Node& node, int32_t order) { node.GetOrAdd<Canvas>().SortingOrder = order; }
}  // namespace

void Dropdown::SetOptions(List<std::string> options) {
  Close();
  m_options = std::move(options);
  ShowValue();
}

void Dropdown::SetValue(int32_t value) {
  if (value == m_value || value < 0 || value >= m_options.Count()) return;
  m_value = value;
  ShowValue();
  OnChange(value);
}

void Dropdown::ShowValue() {
  Node* shown = GetNode()->Find("Text");
  if (shown && m_value >= 0 && m_value < m_options.Count()) SetLabel(*shown, m_options[m_value]);
}

void Dropdown::OnPointerClick(const PointerEvent&) {
  if (IsInteractable()) Open();
}

void Dropdown::Open() {
  Node* list = GetNode()->Find("List");
  Canvas* window = GetNode()->GetUpwards<Canvas>();
  if (IsOpen() || !list || !window) return;
  OnListChange();
  Node* catcher = new Node("Catcher", window->GetNode());
  Rect& rect = catcher->AddRect();
  rect.AnchorMin = {0, 0};
  rect.AnchorMax = {1, 1};
  rect.SizeDelta = {0, 0};
  catcher->Add<Button>().OnClick.Add<&Dropdown::Close>(this);
  m_catcher = catcher;
  PutAbove(*catcher, window->SortingOrder + kOrderAbove);
  PutAbove(*list, window->SortingOrder + kOrderAbove + 1);
  AddItems(*list);
  list->SetActive(true);
}

void Dropdown::AddItems(Node& list) {
  Node* item = list.FindBelow("Item");
  if (!item) return;
  item->SetActive(false);
  for (int32_t i = 0; i < m_options.Count(); ++i) {
    Node* copy = item->Clone(item->Parent());
    copy->SetActive(true);
    SetLabel(*copy, m_options[i]);
    copy->GetOrAdd<Button>().OnClick.Add(Delegate<void()>::Fn(this, [this, i] {
      Close();
      SetValue(i);
      OnPick(i);
    }));
    m_items.push_back(copy);
  }
}

void Dropdown::Close() {
  if (!IsOpen()) return;
  OnListChange();
  Destroy(m_catcher.Get());
  for (Handle<Node> item : m_items) Destroy(item.Get());
  m_items.clear();
  if (Node* list = GetNode()->Find("List")) list->SetActive(false);
}
