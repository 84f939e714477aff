#include "engine/effects/particles.h"

#include <cmath>
#include <numbers>

#include "engine/frame/clock.h"

namespace {
constexpr size_t kMostParticles = 1000;

Vec2 Towards(float degrees) {
  float angle = degrees * std::numbers::pi_v<float> / 180;
  return {std::cos(angle), std::sin(angle)};
}
}  // namespace

float Particles::Random() {
  m_random = m_random * 1664525 + 1013904223;
  return static_cast<float>(m_random >> 8) / static_cast<float>(1 << 24);
}

void Particles::Play() {
  m_random = static_cast<uint32_t>(Seed);
  m_emitting = true;
  m_emitted = 0;
  m_due = 0;
  for (int32_t i = 0; i < Burst; ++i) Emit(0);
}

void Particles::Stop() { m_emitting = false; }

void Particles::Clear() {
  m_emitting = false;
  m_particles.clear();
}

void Particles::Emit(float age) {
  if (m_particles.size() >= kMostParticles) return;
  Particle made;
  made.Velocity = Towards(Direction + (Random() - 0.5f) * Spread) * Speed;
  made.Place = Towards(Random() * 360) * (Radius * std::sqrt(Random())) + made.Velocity * age;
  made.Age = age;
  m_particles.push_back(made);
}

void Particles::Step(float seconds) {
  for (Particle& each : m_particles) {
    each.Age += seconds;
    each.Velocity.y -= Gravity * seconds;
    each.Place = each.Place + each.Velocity * seconds;
  }
  std::erase_if(m_particles, [this](const Particle& each) { return each.Age >= Life; });
  if (!m_emitting) return;
  float emitting = Seconds > 0 ? std::min(seconds, Seconds - m_emitted) : seconds;
  m_emitted += seconds;
  m_due = std::min(m_due + emitting * Rate, static_cast<float>(kMostParticles));
  for (; m_due >= 1; --m_due) Emit(std::min((m_due - 1) / Rate, Life));
  if (Seconds > 0 && m_emitted >= Seconds) m_emitting = false;
}

void Particles::Update() { Step((Unscaled ? Clock::UnscaledDelta() : Clock::Delta()) * PlaySpeed); }
