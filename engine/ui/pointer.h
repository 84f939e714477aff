// Brings what fingers and the mouse do to the nodes that they meet.
#pragma once

#include <string_view>

#include "base/delegate.h"
#include "engine/window/input_state.h"

class Node;

class Pointer {
 public:
  // Further than that a press becomes a drag. In pixels of a screen of the design's size.
  static constexpr float kDragDistance = 10;

  // All touches of a frame; the wheel scrolls the list under the mouse.
  static void Read(const InputState& input);
  static void Take(const Touch& touch);
  // Forgets all fingers without clicks: the player has turned to another program.
  static void Cancel();

  // Whatever a finger or the mouse meets. One that the device takes away is never released.
  static inline Event<Vec2> OnPress, OnRelease;

  // Where the mouse or the last finger is, and whether one is down.
  static Vec2 Position();
  static bool IsDown() { return FingersDown() > 0; }
  static int32_t FingersDown();

  // Asked for the node under a finger that comes down. The player can't have meant what has only just appeared:
  // that press is dropped. Those that come by Take and Tap aren't asked for.
  static inline Delegate<bool(const Node& hit, Vec2 at)> IsTooNew;
  // What hears of a click on that node: itself or one above it, or none.
  static Handle<Node> ClickTarget(const Node& hit);

  // "MailUI/m_rectContainer/m_btnBack"; the first name may stand anywhere. Of siblings with one name, such as
  // rows, "MailUI/List/MailItem[1]" is the second that is shown. Raises a GameError that names what is missing.
  static Node& Find(std::string_view path);

  // What a player's tap on the middle of the node does. Raises a GameError when the player couldn't do it: the
  // node is missing, hidden or covered.
  static void Tap(std::string_view path);
  static void Tap(const Node& node);
  // On a place of the screen, whatever is there.
  static void Tap(Vec2 at);
};
