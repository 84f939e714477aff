// A tap belongs to what the player had seen there when he decided on it. So where he taps on, what has only just
// come to that place takes no tap: another button, the next row of a list, or the same button with other words.
// Where only numbers change, each tap counts. Rows that have moved because he has tapped one away, or because
// others have changed the list, take none either, unless they are all alike. What begins to cost something waits
// longer. Where a window has come or gone, who taps too early hasn't noticed that yet: what costs something there
// waits until he has.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/object.h"
#include "engine/scene/vectors.h"
#include "engine/ui/just_seen.h"

class LoopListItem;
class LoopListView;
class Node;

class QuickTaps {
 public:
  void Begin();
  void Update();  // once a frame
  void SetPaid(Handle<Node> button, bool isPaid, std::string_view offer);
  // Whether a tap was meant for what stood here before. Asked when a finger comes down, and when it leaves.
  bool IsForAnother(Vec2 at);

 private:
  // What the player sees at a place: a button with the words on it and its row, or something that takes no taps.
  struct Sight {
    Handle<Node> Top{};
    bool IsButton = false;
    uint64_t Words = 0;
    bool operator==(const Sight&) const = default;
  };
  struct Deal {
    Handle<Node> Button;
    bool IsPaid = false;
    std::string Offer{};
    JustSeen Price{0.85};  // in a whole second, who taps every half second and means it would lose two taps
  };
  static Sight LookAt(Vec2 place);
  void OnPress(Vec2 at);
  void OnRelease(Vec2 at);
  void WatchRowsBeside(const Node& button);
  void LookAgain();
  bool HasMoved(const LoopListItem& row) const;

  std::optional<Vec2> m_at;          // where he has tapped last
  bool m_isPressing = false;         // his finger is still there
  Sight m_meant, m_seen;             // what was there then, and what is there now
  JustSeen m_change;                 // since it became what it is now
  Handle<LoopListView> m_list;       // that he has tapped in last
  int32_t m_rows = 0, m_moving = 0;  // how many it has, and the first that moves when one goes
  JustSeen m_move;
  std::vector<Deal> m_deals;  // what buttons cost, as the player was shown last
};
