/*
 * Moves nodes and feeds callbacks over time, one pass per Frame::OnMotion. The setters fill a
 * Tween by value, and Start puts a copy of it into a shared list. StepAll then advances the
 * copies, which read their start value on their first move. An id of 0 marks an ended or cancelled
 * entry; it stays in the list until StepAll drops it after the pass.
 */
#include "engine/motion/tween.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "base/console.h"
#include "engine/frame/clock.h"
#include "engine/frame/frame.h"
#include "engine/scene/node.h"

namespace {
// Only grows during a pass, so that positions stay valid while callbacks start and cancel tweens.
std::vector<Tween>& Tweens() {
  static auto* list = new std::vector<Tween>;
  return *list;
}
int32_t lastId = 0;
}  // namespace

float Eased(Ease ease, float part) {
  constexpr float kOvershoot = 1.70158f;  // goes a tenth beyond the end
  float rest = part - 1;
  switch (ease) {
    case Ease::Linear: return part;
    case Ease::OutQuad: return 1 - rest * rest;
    case Ease::OutCubic: return 1 + rest * rest * rest;
    // At part 0.5, rest is -0.5 and the result is 1 + 0.25 * (2.70158 * -0.5 + 1.70158) = 1.0877,
    // already beyond the end. At part 1, rest is 0 and the result is exactly 1.
    case Ease::OutBack: return 1 + rest * rest * ((kOvershoot + 1) * rest + kOvershoot);
  }
  return part;
}

// m_hasNode remembers that a node was given, because the handle alone cannot tell a destroyed node
// from none. A negative length counts as 0.
Tween::Tween(Kind kind, Node* node, Vec3 to, float seconds, Axes axes)
    : m_kind(kind), m_axes(axes), m_hasNode(node), m_node(node), m_to(to), m_seconds(std::max(seconds, 0.0f)) {}

Tween Tween::Scale(Node* node, Vec3 to, float seconds) { return {Kind::Scale, node, to, seconds}; }
Tween Tween::Move(Node* node, Vec3 to, float seconds) { return {Kind::World, node, to, seconds}; }
Tween Tween::MoveLocal(Node* node, Vec3 to, float seconds) { return {Kind::Local, node, to, seconds}; }
Tween Tween::MoveLocalX(Node* node, float to, float seconds) { return {Kind::Local, node, {to, 0}, seconds, kX}; }
Tween Tween::MoveLocalY(Node* node, float to, float seconds) { return {Kind::Local, node, {0, to}, seconds, kY}; }
Tween Tween::TurnZ(Node* node, float to, float seconds) { return {Kind::Turn, node, {0, 0, to}, seconds, kZ}; }
Tween Tween::Value(Node* node, float from, float to, float seconds, Delegate<void(float)> step) {
  Tween made(Kind::Value, node, {to, 0}, seconds);
  made.m_from.x = from;
  made.m_step = std::move(step);
  return made;
}

Tween& Tween::Curve(Ease ease) { return m_ease = ease, *this; }
Tween& Tween::Delay(float seconds) { return m_passed = -seconds, *this; }
Tween& Tween::Unscaled() { return m_unscaled = true, *this; }
Tween& Tween::PingPong(int32_t times) {
  m_pingPong = true;
  // A run is one way, so there and back makes two. With 0 runs Ended is never true.
  m_runs = std::max(times, 0) * 2;
  return *this;
}
Tween& Tween::Step(Delegate<void(float)> step) { return m_step = std::move(step), *this; }
Tween& Tween::Done(Delegate<void()> done) { return m_done = std::move(done), *this; }

int32_t Tween::Start() {
  // The static runs its initializer once, so StepAll is hooked in by the first Start and not
  // again.
  static const bool hooked = (Frame::OnMotion.Add(Delegate<void()>::Plain<&Tween::StepAll>()), true);
  if (!hooked || !IsAlive()) return 0;
  // Wraps to 1, since 0 means ended.
  m_id = lastId = lastId == INT32_MAX ? 1 : lastId + 1;
  Tweens().push_back(*this);
  return m_id;
}

bool Tween::IsAlive() const { return m_hasNode ? static_cast<bool>(m_node) : m_kind == Kind::Value && m_step; }

bool Tween::Ended() const { return m_runs > 0 && m_passed >= static_cast<double>(m_seconds) * m_runs; }

float Tween::Part() const {
  // At the end the fraction of a run would be 0 again, so the last value is chosen here. The test
  // for 0 seconds also keeps an endless PingPong from dividing by zero.
  if (Ended() || m_seconds == 0) return m_pingPong ? 0 : 1;
  double runs = m_passed / m_seconds;
  double part = runs - std::floor(runs);
  // Odd runs go back: 1.25 runs have the fraction 0.25, which gives the part 0.75.
  bool back = m_pingPong && std::fmod(runs, 2) >= 1;
  return static_cast<float>(back ? 1 - part : part);
}

Vec3 Tween::Read() const {
  switch (m_kind) {
    case Kind::Scale: return m_node->Scale;
    case Kind::World: return m_node->WorldPosition();
    case Kind::Local: return m_node->Position();
    case Kind::Turn: return m_node->Rotation.ToEuler();
    case Kind::Value: break;
  }
  return m_from;
}

void Tween::Begin() {
  m_begun = true;
  // For Value tweens Read returns m_from itself, so the given start is kept.
  m_from = Read();
  // Takes the short way: from 350 to 20 the difference of -330 becomes 30, and the target becomes
  // 380.
  if (m_kind == Kind::Turn) m_to.z = m_from.z + std::remainder(m_to.z - m_from.z, 360.0f);
}

void Tween::Apply(float part) const {
  // A weighted sum gives exactly `m_to` in the last step.
  Vec3 way = m_from * (1 - part) + m_to * part;
  // Read afresh at each step, so the other axes keep what another tween or the game has set.
  Vec3 value = Read();
  if (m_axes & kX) value.x = way.x;
  if (m_axes & kY) value.y = way.y;
  if (m_axes & kZ) value.z = way.z;
  switch (m_kind) {
    case Kind::Scale: m_node->Scale = value; break;
    case Kind::World: m_node->SetWorldPosition(value); break;
    case Kind::Local: m_node->SetPosition(value); break;
    case Kind::Turn: m_node->Rotation = Quat::FromEuler(value); break;
    case Kind::Value: break;
  }
}

void Tween::StepOne(size_t index) {
  Tween& tween = Tweens()[index];
  // A tween whose node is gone ends here, without its end callback.
  if (!tween.IsAlive()) tween.m_id = 0;
  if (tween.m_id == 0 || tween.m_paused) return;
  tween.m_passed += tween.m_unscaled ? Clock::UnscaledDelta() : Clock::Delta();
  // The start value is not read during the delay, so changes made to the node meanwhile still
  // count.
  if (tween.m_passed < 0) return;
  if (!tween.m_begun) tween.Begin();
  float part = Eased(tween.m_ease, tween.Part());
  tween.Apply(part);
  if (tween.m_step) {
    float told = tween.m_kind == Kind::Value ? tween.m_from.x * (1 - part) + tween.m_to.x * part : part;
    Guarded("tween step", [&] { tween.m_step(told); });
  }
  // The callback may have started tweens, which moves the list, and may have ended this tween or destroyed its
  // node.
  Tween& after = Tweens()[index];
  if (after.m_id == 0 || !after.IsAlive() || !after.Ended()) return;
  // Cleared before the call, so that the callback finds this tween already ended.
  after.m_id = 0;
  Guarded("tween end", [&] { after.m_done(); });
}

void Tween::StepAll() {
  // Tweens that callbacks start lie beyond this count and take their first step in the next pass.
  size_t count = Tweens().size();
  for (size_t i = 0; i < count; ++i) StepOne(i);
  std::erase_if(Tweens(), [](const Tween& tween) { return tween.m_id == 0; });
}

// Applies `change` to the living tweens of an id or node and tells whether there were any. Ended
// entries still in the list are skipped, so an id of 0 matches nothing. `change` must not start
// tweens, as that could move the list under the loop.
template <class W, class F>
bool Tween::EachOf(W whose, F change) {
  bool any = false;
  for (Tween& tween : Tweens()) {
    if (tween.m_id == 0 || !tween.IsAlive() || !tween.BelongsTo(whose)) continue;
    change(tween);
    any = true;
  }
  return any;
}

void Tween::Cancel(int32_t id) {
  EachOf(id, [](Tween& tween) { tween.m_id = 0; });
}
void Tween::Cancel(const Node* node) {
  EachOf(node, [](Tween& tween) { tween.m_id = 0; });
}
void Tween::Pause(int32_t id) {
  EachOf(id, [](Tween& tween) { tween.m_paused = true; });
}
void Tween::Pause(const Node* node) {
  EachOf(node, [](Tween& tween) { tween.m_paused = true; });
}
void Tween::Resume(int32_t id) {
  EachOf(id, [](Tween& tween) { tween.m_paused = false; });
}
void Tween::Resume(const Node* node) {
  EachOf(node, [](Tween& tween) { tween.m_paused = false; });
}
bool Tween::IsRunning(int32_t id) {
  return EachOf(id, [](Tween&) {});
}
bool Tween::IsRunning(const Node* node) {
  return EachOf(node, [](Tween&) {});
}
