#include "engine/ui/hug_list.h"

#include <algorithm>

#include "engine/ui/arrange.h"
#include "engine/ui/scroll_view.h"

void HugList::Awake() {
  if (const Rect* rect = GetNode()->GetRect()) m_mostDelta = rect->SizeDelta.y;
}

// Whether the list gets higher when the node does: nothing from it up to there has a fixed height.
static bool GrowsWith(const Node& node, const Node* list) {
  for (; list != &node; list = list->Parent()) {
    const Rect* rect = list->GetRect();
    if (rect && rect->AnchorMin.y == rect->AnchorMax.y) return false;
  }
  return true;
}

void HugList::FindLists() {
  m_lists.clear();
  for (ScrollView* list : GetNode()->GetAll<ScrollView>()) {
    if (list->Vertical && GrowsWith(*GetNode(), list->GetNode())) m_lists.push_back(list);
  }
}

float HugList::HeightFor(Handle<ScrollView> list) const {
  Node* content = list && list->GetNode()->Active() ? list->Content.Get() : nullptr;
  if (!content || !content->GetRect()) return 0;
  Vec2 view = content->Parent()->Size();
  return GetNode()->Size().y - view.y + WantedSize(*content, view, kNoAxis).y;
}

Vec2 HugList::ContentSize(Vec2 given) {
  const Node& node = *GetNode();
  Rect largest = *node.GetRect();
  largest.SizeDelta.y = m_mostDelta;
  float most = largest.SizeIn(node.Parent() ? node.Parent()->Size() : Vec2()).y;
  auto longest = [this] {
    float height = 0;
    for (Handle<ScrollView> list : m_lists) height = std::max(height, HeightFor(list));
    return height;
  };
  float height = longest();
  if (height == 0) {
    // Looks for lists now: pages are often made only when they are first shown.
    FindLists();
    height = longest();
  }
  return {given.x, std::clamp(height, std::min(Least, most), most)};
}
