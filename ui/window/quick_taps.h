// A tap belongs to what the player had seen there when he decided on it. So the second of two quick taps is none
// for a window or button that has only just appeared at that place, and what begins to cost something waits
// longer.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/object.h"
#include "engine/scene/vectors.h"

class LoopListView;
class Node;

// Whether the player has only just come to see something. The frame that shows it may itself take long: the time
// counts from the one after it.
class JustSeen {
 public:
  explicit JustSeen(double seconds = 0.35) : m_seconds(seconds) {}
  void Restart();
  void Update();  // once a frame
  explicit operator bool() const;

 private:
  double m_seconds;
  double m_since = -1000;
  bool m_isDrawn = true;
};

class QuickTaps {
 public:
  void Begin();
  void Update();
  void SetPaid(Handle<Node> button, bool isPaid, std::string_view offer);
  // Whether a tap was meant for what stood here before. Asked once for each finger that comes down.
  bool IsForAnother(const Node& hit, Vec2 at);

 private:
  struct Tap {
    bool HasTarget = false;
    Handle<Node> Target;  // none when it is gone since
    Vec2 At;
  };
  struct Deal {
    Handle<Node> Button;
    bool IsPaid = false;
    std::string Offer{};
    JustSeen Price{1};
  };
  void OnRelease(Vec2 at);
  void OnRowsGone(const LoopListView& list);

  Tap m_pressed, m_last;
  JustSeen m_time;
  Handle<const LoopListView> m_moved;  // whose rows have come to other places
  JustSeen m_move;
  std::vector<Deal> m_deals;  // what buttons cost, as the player was shown last
};
