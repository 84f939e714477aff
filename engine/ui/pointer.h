// Finds the nodes under fingers and the mouse, and tells their components what happens to them.
#pragma once

#include <string_view>

#include "base/delegate.h"
#include "engine/window/input_state.h"

class Node;

class Pointer {
 public:
  // A finger that moves further than this drags, and doesn't click. Where nothing can be dragged, it still clicks
  // beside its button, up to twice as far. In pixels of a screen of the design's size: a phone has eleven to a
  // millimetre, and thumbs roll by more than one while they tap.
  static constexpr float kDragDistance = 18;

  // Hands on the touches of a frame, until a finger leaves. What follows waits for the next frame: after a long
  // one several taps arrive together, and each has to find what the one before it has opened, closed or covered.
  // The mouse wheel scrolls the list under the mouse.
  static void Read(const InputState& input);
  static void Take(const Touch& touch);
  // Forgets all fingers without clicks: for a player who turns to another program.
  static void Cancel();

  // Raised for each finger, whatever lies below it. No OnRelease comes for a finger that the device takes away.
  static inline Event<Vec2> OnPress, OnRelease;

  // Where the mouse or the last finger is, and whether one is down.
  static Vec2 Position();
  static bool IsOver(const Node& node);  // whatever covers it
  static bool IsDown();
  // Fingers that have only just come down may be about to drag something. Others rest on the edge of the phone, or
  // hold what they have.
  static int32_t NewFingers();
  // One finger, whatever others do meanwhile: the one that presses the node, whether it is still down, and where
  // it is, or was when it left.
  static int64_t FingerOn(const Node& pressed);
  static bool IsDown(int64_t finger);
  static Vec2 Position(int64_t finger);

  // Asked for the node under a finger that comes down or leaves. If the answer is yes, it presses or clicks
  // nothing, because the player can't have meant what has only just appeared: he can only scroll there. Fingers
  // that come by Take and Tap aren't asked about.
  static inline Delegate<bool(const Node& hit, Vec2 at)> IsTooNew;
  // The node that gets a click on `hit`: that node or one above it; null when no node handles it.
  static Handle<Node> ClickTarget(const Node& hit);

  // Finds "MailUI/m_rectContainer/m_btnBack"; its first name may stand anywhere. Of siblings with one name, such
  // as rows, "MailUI/List/MailItem[1]" is the second that is shown. Raises a GameError that names what is missing.
  static Node& Find(std::string_view path);

  // Taps on the middle of the node. Raises a GameError when a player couldn't do that: the node is missing, hidden
  // or covered.
  static void Tap(std::string_view path);
  static void Tap(const Node& node);
  // Taps on a place of the screen, whatever is there.
  static void Tap(Vec2 at);
};
