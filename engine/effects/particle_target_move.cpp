/*
 * Pulls the particles of its node towards a target after a wait. Play starts the emitters and the
 * wait; from then on Update moves each particle by a share of its remaining way, until none is
 * left and `arrived` is called.
 */
#include "engine/effects/particle_target_move.h"

#include "engine/frame/clock.h"

void ParticleTargetMove::SetTarget(Handle<Node> target, Delegate<void()> arrived) {
  m_target = target;
  m_arrived = std::move(arrived);
}

void ParticleTargetMove::Play() {
  if (m_isActive) return;
  m_isActive = true;
  m_wait = delayTime;
  for (Particles* each : GetNode()->GetAll<Particles>()) each->Play();
}

void ParticleTargetMove::Update() {
  Particles* particles = GetNode()->Get<Particles>();
  if (!m_isActive || !m_target || !particles) return;
  m_wait -= Clock::Delta();
  if (m_wait > 0) return;
  // Particles vanish by their age and not by reaching the target, so their Life decides when this
  // happens.
  if (particles->Flying().empty()) {
    m_isActive = false;
    particles->Stop();
    return m_arrived();
  }
  const Vec2 target = GetNode()->World().Inverse(m_target->WorldPosition()).XY();
  // At speed 5, a frame of 0.02 s covers 0.1 of the way. The upper limit keeps a long frame from
  // overshooting the target.
  const float part = std::clamp(speed * Clock::UnscaledDelta(), 0.0f, 1.0f);
  for (Particles::Particle& each : particles->Flying()) each.Place = each.Place + (target - each.Place) * part;
}
