// A small emitter: sparks, glows, dust. It begins with its node, and the same settings give the same picture.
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

  PictureName Shows;  // empty: a dot
  Color EndTint{255, 255, 255, 0};
  float StartSize = 20;  // of its longer side: it keeps the shape of the picture
  float EndSize = 0;
  float Rate = 20;       // new particles a second
  int32_t Burst = 0;     // particles that come at once at the start
  float Seconds = 0;     // how long new ones come; 0: until Stop
  float Life = 1;        // seconds that each particle flies
  float Speed = 100;     // units a second
  float Direction = 90;  // degrees; 90 is up
  float Spread = 360;    // degrees
  float Gravity = 0;     // downwards
  float Radius = 0;      // of the disc on which particles begin
  int32_t Seed = 1;
  bool Unscaled = false;
  float PlaySpeed = 1;

  void Play();   // from the start; particles that fly go on
  void Stop();   // no new particles; those that fly go on
  void Clear();  // removes all particles
  bool IsPlaying() const { return m_emitting || !m_particles.empty(); }
  std::vector<Particle>& Flying() { return m_particles; }  // other components may move them
  // Moves the particles on by hand: otherwise the frame does so.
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
  float m_emitted = 0;  // seconds for which particles have come
  float m_due = 0;      // particles that should have come; a rest below 1 waits
  uint32_t m_random = 1;
};
