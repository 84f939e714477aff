// The part of a guide in which the player may place whatever waits: a hand takes the first item that has
// a place there, until none has.
#pragma once

#include "base/object.h"
#include "engine/scene/vectors.h"

class ForceGuideSubCtrl {
 public:
  // `stepAfterRefresh`: the guide's step once new items have come; 0: the guide is done then.
  explicit ForceGuideSubCtrl(int32_t stepAfterRefresh);
  ForceGuideSubCtrl(const ForceGuideSubCtrl&) = delete;
  ~ForceGuideSubCtrl();
  void OnUpdate();

 private:
  void OnGenNextItems();
  void HideHand();
  void PointAt(uint32_t uid, Vec3 place);

  int32_t m_specSkipIdWhenRefresh;
  uint32_t m_curShowItemUid = 0;  // the item that the hand takes; 0: none
  int32_t m_curShowTargetGridIdx = -1;
  double m_saveEndTime;  // nothing happens before
};
