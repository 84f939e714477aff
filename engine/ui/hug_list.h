// On the node around a list: as high as the list needs to show all its rows, at most as high as the layout says.
// Of several lists the longest one that is active counts.
//
//   m_rectPanel  @c 0,0 700x1010 img=case +HugList
#pragma once

#include "engine/ui/ui_part.h"

class ScrollView;

class HugList : public UiPart {
 public:
  static constexpr uint8_t kRole = kPart | kArranges;
  static void Fields(auto&& visit) { visit(Field{"least", &HugList::Least}); }

  float Least = 400;  // also when there is no list to see

  Axes Hugs() const override { return kAxisY; }
  Vec2 ContentSize(Vec2 given) override;

 protected:
  void Awake() override;

 private:
  // So much the node needs for it; 0 when nobody sees the list.
  float HeightFor(Handle<ScrollView> list) const;
  void FindLists();

  std::vector<Handle<ScrollView>> m_lists;
  float m_mostDelta = 0;  // the height that the layout gave
};
