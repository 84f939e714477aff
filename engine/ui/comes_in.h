// Lets rows and cells appear one after another when their list is first seen; ScrollView uses it. Only the drawing
// moves: places and sizes of the nodes stay as they are.
#pragma once

#include "engine/ui/ui_part.h"

class ComesIn : public UiPart {
 public:
  static constexpr uint8_t kRole = kPart | kChanges;

  // The active children of a node, from the first to the last.
  static void LetChildren(const Node& parent);

  void Change(Spot& spot) override;

 private:
  double m_start = 0;
};
