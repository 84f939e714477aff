/*
 * Emits, moves and draws particles in the node's own space. Update hands the time of the frame to
 * Step, which first moves the particles and removes the old ones, then emits those that fell due
 * in the same time. Draw blends size and colour by age. The random numbers start anew from Seed in
 * Play, so equal steps after Clear and Play give equal particles.
 */
#include "engine/effects/particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/draw/shapes.h"
#include "engine/frame/clock.h"
#include "engine/ui/stage.h"

namespace {
constexpr size_t kMostParticles = 1000;

Vec2 Towards(float degrees) {
  float angle = degrees * std::numbers::pi_v<float> / 180;
  return {std::cos(angle), std::sin(angle)};
}

template <class N>
N Between(N from, N to, float part) {
  // The difference of two uint8_t is an int, so falling values work too: 255 to 0 at 0.5 gives
  // 127.
  return static_cast<N>(static_cast<float>(from) + static_cast<float>(to - from) * part);
}

Color Between(Color from, Color to, float part) {
  return {Between(from.r, to.r, part), Between(from.g, to.g, part), Between(from.b, to.b, part),
          Between(from.a, to.a, part)};
}
}  // namespace

float Particles::Random() {
  // A counter with its bits mixed, so that consecutive numbers have nothing in common.
  uint32_t bits = m_random += 0x9E3779B9;
  bits = (bits ^ bits >> 16) * 0x85EBCA6B;
  bits = (bits ^ bits >> 13) * 0xC2B2AE35;
  // Keeps the upper 24 bits, which a float holds exactly, so the result stays below 1.
  return static_cast<float>((bits ^ bits >> 16) >> 8) / static_cast<float>(1 << 24);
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
  // The root spreads the starting places evenly over the disc; without it they would crowd at the
  // middle. A particle that is already `age` seconds old has flown on from there.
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
  // Only the time that is left counts: with 0.1 s left, a step of 0.5 s emits for 0.1 s.
  float emitting = Seconds > 0 ? std::min(seconds, Seconds - m_emitted) : seconds;
  m_emitted += seconds;
  // The limit bounds the loop below after a very long step.
  m_due = std::min(m_due + emitting * Rate, static_cast<float>(kMostParticles));
  // Each one gets the age that it would have by now. With 2.5 due at a rate of 10, the ages are
  // 0.15 and 0.05 s, and 0.5 waits for the next step.
  for (; m_due >= 1; --m_due) Emit(std::min((m_due - 1) / Rate, Life));
  if (Seconds > 0 && m_emitted >= Seconds) m_emitting = false;
}

void Particles::Update() { Step((Unscaled ? Clock::UnscaledDelta() : Clock::Delta()) * PlaySpeed); }

void Particles::Draw(const Spot& spot) {
  if (m_particles.empty()) return;
  const Picture* picture = Shows.Get();
  const Vec2 size = picture ? picture->Size : Vec2{1, 1};
  // Scales the longer side to 1: a picture of 64 x 96 becomes 0.67 x 1.
  const Vec2 shape = size * (1 / std::max(size.x, size.y));
  Color start = Shown(spot);
  Color end = EndTint;
  end.a = Between<uint8_t>(0, EndTint.a, spot.Alpha);
  DrawList& list = Stage::Begin(spot, Colors, SortingLayer, SortingOrder);
  for (const Particle& each : m_particles) {
    float part = std::min(each.Age / Life, 1.0f);
    float half = Between(StartSize, EndSize, part) / 2;
    Area area{each.Place - shape * half, each.Place + shape * half};
    Color tint = Between(start, end, part);
    picture ? DrawPicture(list, *picture, area, {.Tint = tint}) : DrawDisc(list, area, tint);
  }
}
