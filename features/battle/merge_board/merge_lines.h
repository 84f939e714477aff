// While a plant is dragged, lights lead from it to all plants that it can merge with, and from them to it.
#pragma once

#include <vector>

#include "features/battle/merge_board/merge_kinds.h"
#include "ui/window/ui_window_base.h"

struct MergeTarget {
  uint32_t uid = 0;  // of an item that waits; 0: a plant of the field
  Vec3 place;        // in the world of the user interface
  MergeKind kind = MergeKind::None;
};

class MergeLines {
 public:
  void Open(UIWindowBase& owner, Handle<Node> parent);
  void Begin(const std::vector<MergeTarget>& targets);
  // Nothing is shown while the dragged plant lies on one of its targets.
  void Follow(Vec3 dragged);
  void OnTargetMoved(uint32_t uid, Vec3 place);
  void Hide();

 private:
  struct Line {
    MergeTarget target;
    Handle<UIEffectGo> toDragged, toTarget;
  };
  void SetActive(bool isOn);

  UIWindowBase* m_owner = nullptr;
  Handle<Node> m_parent;
  std::vector<Line> m_lines;  // those that were made stay for the next drag
  size_t m_count = 0;         // how many of the lines are in use
  Vec3 m_dragged;
};
