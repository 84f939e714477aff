// Changes something smoothly over time: scales, moves and turns nodes, or hands a number to a callback.
//
//   Tween::Scale(m_go.Get(), {1, 1, 1}, 0.3f).Curve(Ease::OutBack).Unscaled().Start();
//
// A tween ends silently when its node is destroyed. Nodes that are not active are moved all the same.
#pragma once

#include <cstdint>

#include "base/delegate.h"
#include "engine/scene/node.h"

enum class Ease : uint8_t { Linear, OutQuad, OutCubic, OutBack };
// Turns a part of the time, 0 to 1, into a part of the way. OutBack goes beyond 1 before it ends there.
float Eased(Ease ease, float part);

class [[nodiscard]] Tween {
 public:
  // Tweens of a node. The value to start from is read when the tween begins to move, after its delay.
  static Tween Scale(Node* node, Vec3 to, float seconds);
  static Tween Move(Node* node, Vec3 to, float seconds);  // in the world
  static Tween MoveLocal(Node* node, Vec3 to, float seconds);
  static Tween MoveLocalX(Node* node, float to, float seconds);
  static Tween MoveLocalY(Node* node, float to, float seconds);
  static Tween TurnZ(Node* node, float degrees, float seconds);  // the short way
  // `node` may be null: then the tween lives as long as the owner of the callback.
  static Tween Value(Node* node, float from, float to, float seconds, Delegate<void(float)> step);
  // Changes how opaque a CanvasGroup, picture or text is, 0 to 1, beginning with its value at this call.
  template <class C>
  static Tween Fade(C* part, float to, float seconds);

  Tween& Curve(Ease ease);  // Linear unless set
  Tween& Delay(float seconds);
  Tween& Unscaled();  // runs on while the game is paused or slowed
  // Moves there and back so many times; 0 or less: without end.
  Tween& PingPong(int32_t times = 0);
  // Called after each move: Value tweens hand over the value, all others the part of the way.
  Tween& Step(Delegate<void(float)> step);
  // Called once at the end, when IsRunning is false already; not after Cancel.
  Tween& Done(Delegate<void()> done);
  int32_t Start();  // its id, above 0; 0 when the node was null

  // An id of a tween that has ended, or never was, is fine.
  static void Cancel(int32_t id);
  static void Cancel(const Node* node);  // all tweens of this node
  static void Pause(int32_t id);
  static void Pause(const Node* node);
  static void Resume(int32_t id);
  static void Resume(const Node* node);
  static bool IsRunning(int32_t id);  // paused and delayed ones too
  static bool IsRunning(const Node* node);

 private:
  enum class Kind : uint8_t { Value, Scale, World, Local, Turn };
  enum Axes : uint8_t { kX = 1, kY = 2, kZ = 4, kAll = 7 };

  Tween(Kind kind, Node* node, Vec3 to, float seconds, Axes axes = kAll);
  static void StepAll();
  static void StepOne(size_t index);
  template <class W, class F>
  static bool EachOf(W whose, F change);
  bool BelongsTo(int32_t id) const { return m_id == id; }
  bool BelongsTo(const Node* node) const { return node && m_node.Get() == node; }
  bool IsAlive() const;
  bool Ended() const;
  float Part() const;  // how much of the way is done after the time that has passed
  void Begin();
  void Apply(float part) const;
  Vec3 Read() const;

  int32_t m_id = 0;  // 0: ended; dropped after the pass
  Kind m_kind;
  Axes m_axes;
  Ease m_ease = Ease::Linear;
  bool m_unscaled = false;
  bool m_paused = false;
  bool m_begun = false;
  bool m_pingPong = false;
  bool m_hasNode;
  Handle<Node> m_node;
  Vec3 m_from;
  Vec3 m_to;
  float m_seconds;
  int32_t m_runs = 1;   // 0: without end
  double m_passed = 0;  // below 0 while it is delayed
  Delegate<void(float)> m_step;
  Delegate<void()> m_done;
};

template <class C>
Tween Tween::Fade(C* part, float to, float seconds) {
  if (!part) return Value(nullptr, 0, 0, 0, {});
  auto show = Delegate<void(float)>::Fn(part, [part](float alpha) {
    if constexpr (requires { part->Alpha; }) {
      part->Alpha = alpha;
    } else {
      part->Tint.a = static_cast<uint8_t>(alpha * 255 + 0.5f);
    }
  });
  if constexpr (requires { part->Alpha; }) {
    return Value(part->GetNode(), part->Alpha, to, seconds, show);
  } else {
    return Value(part->GetNode(), static_cast<float>(part->Tint.a) / 255, to, seconds, show);
  }
}
