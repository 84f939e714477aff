// A small emitter: sparks, glows, dust. It begins with its node, and the same numbers give the same picture.
#pragma once

#include <vector>

#include "engine/ui/graphic.h"
#include "engine/ui/picture_name.h"

class Particles : public Drawable {
 public:
  static void Fields(auto&& visit) {
    using P = Particles;
    Drawable::Fields(visit);
    visit(Field{"img", &P::Shows}, Field{"endcolor", &P::EndTint}, Field{"size", &P::StartSize},
          Field{"endsize", &P::EndSize}, Field{"rate", &P::Rate}, Field{"burst", &P::Burst},
          Field{"seconds", &P::Seconds}, Field{"life", &P::Life}, Field{"speed", &P::Speed},
          Field{"direction", &P::Direction}, Field{"spread", &P::Spread}, Field{"gravity", &P::Gravity},
          Field{"radius", &P::Radius}, Field{"seed", &P::Seed}, Field{"unscaled", &P::Unscaled});
  }

  struct Particle {
    Vec2 Place;  // in the node's own space
    Vec2 Velocity;
    float Age = 0;
  };

  PictureName Shows;  // none: a dot
  Color EndTint{255, 255, 255, 0};
  float StartSize = 20;
  float EndSize = 0;
  float Rate = 20;       // a second
  int32_t Burst = 0;     // at the start
  float Seconds = 0;     // how long it emits; 0: until it is stopped
  float Life = 1;        // of each
  float Speed = 100;     // a second
  float Direction = 90;  // degrees; 90 is up
  float Spread = 360;    // degrees
  float Gravity = 0;     // downwards
  float Radius = 0;      // of the disc where they begin
  int32_t Seed = 1;
  bool Unscaled = false;
  float PlaySpeed = 1;

  void Play();   // from the start; what flies goes on
  void Stop();   // nothing new comes
  void Clear();  // nothing flies any more
  bool IsPlaying() const { return m_emitting || !m_particles.empty(); }
  std::vector<Particle>& Flying() { return m_particles; }  // may be moved by others
  // Goes on by hand; the frame does so by itself.
  void Step(float seconds);

  void OnEnable() override { Play(); }
  void Update() override;
  void OnDisable() override { Clear(); }
  void Draw(const Spot& spot) override;

 private:
  float Random();  // 0 to 1
  void Emit(float age);

  std::vector<Particle> m_particles;
  bool m_emitting = false;
  float m_emitted = 0;  // seconds
  float m_due = 0;      // particles that should have come: the rest below 1 waits
  uint32_t m_random = 1;
};
