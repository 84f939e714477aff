#include "engine/ui/hug_list.h"

#include <algorithm>

#include "engine/ui/arrange.h"
#include "engine/ui/scroll_view.h"

void HugList::Awake() {
  if (const Rect* rect = GetNode()->GetRect()) m_mostDelta = rect->SizeDelta.y;
}

ScrollView* HugList::List() {
  if (m_list && m_list->GetNode()->Active()) return m_list.Get();
  m_list = nullptr;
  GetNode()->Visit([&](Node& node) {
    if (!node.ActiveSelf() || m_list) return false;
    m_list = node.Get<ScrollView>();
    return !m_list;
  });
  return m_list.Get();
}

Vec2 HugList::ContentSize(Vec2 given) {
  const Node& node = *GetNode();
  Vec2 above = node.Parent() ? node.Parent()->Size() : Vec2();
  Rect largest = *node.GetRect();
  largest.SizeDelta.y = m_mostDelta;
  float most = largest.SizeIn(above).y;
  const ScrollView* list = List();
  Node* content = list ? list->Content.Get() : nullptr;
  if (!content || !content->GetRect()) return {given.x, std::min(Least, most)};
  Vec2 view = content->Parent()->Size();
  float around = node.Size().y - view.y;
  return {given.x, std::clamp(around + WantedSize(*content, view, kNoAxis).y, std::min(Least, most), most)};
}
