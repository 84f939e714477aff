// Makes the node around a list as high as the list needs to show all its rows, but at most as high as the layout
// says. With several lists, the longest active one counts; one of a fixed height never does.
//
//   m_rectPanel  @c 0,0 700x1010 img=case +HugList
#pragma once

#include "engine/ui/ui_part.h"

class ScrollView;

class HugList : public UiPart {
 public:
  static constexpr uint8_t kRole = kPart | kArranges;
  static void Fields(auto&& visit) { visit(Field{"least", &HugList::Least}); }

  float Least = 400;  // the least height, also when no list is shown

  Axes Hugs() const override { return kAxisY; }
  Vec2 ContentSize(Vec2 given) override;

 protected:
  void Awake() override;

 private:
  // The height that the node needs for this list; 0 when the list isn't shown.
  float HeightFor(Handle<ScrollView> list) const;
  void FindLists();

  std::vector<Handle<ScrollView>> m_lists;
  float m_mostDelta = 0;  // Rect::SizeDelta.y as the layout has set it
};
