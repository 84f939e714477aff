// The second of two quick taps was meant for what the first one hit. A window or button that has only just
// appeared at that place gets none of it.
#pragma once

#include "base/object.h"
#include "engine/scene/vectors.h"

class Node;

// Whether the player has only just come to see something. The frame that shows it may itself take long: the time
// counts from the one after it.
class JustSeen {
 public:
  void Restart();
  void Update();  // once a frame
  explicit operator bool() const;

 private:
  double m_since = -1000;
  bool m_isDrawn = true;
};

class QuickTaps {
 public:
  void Begin();
  void Update() { m_time.Update(); }
  // Whether a tap was meant for what stood here before. Asked once for each finger that comes down.
  bool IsForAnother(const Node& hit, Vec2 at);

 private:
  struct Tap {
    bool HasTarget = false;
    Handle<Node> Target;  // none when it is gone since
    Vec2 At;
  };
  void OnRelease(Vec2 at);

  Tap m_pressed, m_last;
  JustSeen m_time;
};
