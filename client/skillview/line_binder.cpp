/*
 * Moves the two ends of a beam and redraws its lines when one of them has moved. Create comes
 * first and puts both ends in place. GoTo then gives an end a target and a speed,
 * UpdateTransformPos brings it closer with each call, and SetTransformPos makes one list of points
 * from both ends for the lines.
 */
#include "client/skillview/line_binder.h"

#include "engine/ui/sprite.h"

void LineRenderTransformBinder::Create(Vec3 source, Vec3 dest, float smoothSeconds) {
  m_source = {source, source};
  m_dest = {dest, dest};
  m_smoothSeconds = smoothSeconds;
}

void LineRenderTransformBinder::AddTrans(Handle<Node> effect) {
  if (!effect) return;
  m_effects.push_back(effect);
  SetTransformPos();
}

void LineRenderTransformBinder::UseCurveLine(float heightOffset, int32_t segments) {
  m_heightOffset = heightOffset;
  m_segments = std::max(segments, 1);
}

void LineRenderTransformBinder::End::GoTo(Vec3 place, float seconds) {
  constexpr float kAtOnce = 0.0001f;
  // The same target again must not set the speed anew from the shorter way that is left, or the
  // glide would slow down.
  if (place == target) return;
  target = place;
  // 3 units in 0.05 s give a speed of 60; a speed of 0 means a jump at the next Update.
  speed = seconds <= kAtOnce ? 0 : (target - now).Length() / seconds;
}

bool LineRenderTransformBinder::End::Update(float seconds) {
  if (now == target) return false;
  const Vec3 left = target - now;
  const float step = speed * seconds;
  now = speed == 0 || left.Length() <= step ? target : now + Normalized(left) * step;
  return true;
}

void LineRenderTransformBinder::UpdateTransformPos(float seconds) {
  // Both ends are updated before the test, since || would skip the second once the first has
  // moved.
  const bool hasSourceMoved = m_source.Update(seconds);
  const bool hasDestMoved = m_dest.Update(seconds);
  if (hasSourceMoved || hasDestMoved) SetTransformPos();
}

// The middle of the arc lies further up on the board than both ends. The line reaches only half as high as that
// point.
void LineRenderTransformBinder::SetTransformPos() {
  const Vec3 from = m_isSwapped ? m_dest.now : m_source.now, to = m_isSwapped ? m_source.now : m_dest.now;
  const Vec3 middle((from.x + to.x) / 2, (from.y + to.y) / 2, std::max(from.z, to.z) + m_heightOffset);
  m_way.clear();
  m_way.push_back(from);
  // With two segments, both ends at height 0 and an offset of 1, the one inner point has t = 0.5
  // and a height of 0.5. One segment gives a straight line.
  for (int32_t i = 1; i < m_segments && from != to; ++i) {
    const float t = static_cast<float>(i) / static_cast<float>(m_segments);
    m_way.push_back(from * ((1 - t) * (1 - t)) + middle * (2 * (1 - t) * t) + to * (t * t));
  }
  m_way.push_back(to);
  for (Handle<Node> effect : m_effects) {
    if (effect) Line::Connect(*effect, m_way);
  }
}
