// A small emitter: sparks, glows, dust. It begins with its node, and the same numbers give the same picture.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/node.h"

class Particles : public Component {
 public:
  static constexpr auto Fields() {
    return std::tuple{Field{"picture", &Particles::Picture},     Field{"color", &Particles::StartColor},
                      Field{"endcolor", &Particles::EndColor},   Field{"size", &Particles::StartSize},
                      Field{"endsize", &Particles::EndSize},     Field{"rate", &Particles::Rate},
                      Field{"burst", &Particles::Burst},         Field{"seconds", &Particles::Seconds},
                      Field{"life", &Particles::Life},           Field{"speed", &Particles::Speed},
                      Field{"direction", &Particles::Direction}, Field{"spread", &Particles::Spread},
                      Field{"gravity", &Particles::Gravity},     Field{"radius", &Particles::Radius},
                      Field{"seed", &Particles::Seed},           Field{"unscaled", &Particles::Unscaled}};
  }

  struct Particle {
    Vec2 Place;  // in the node's own space
    Vec2 Velocity;
    float Age = 0;
  };

  std::string Picture;  // empty: a soft dot
  Color StartColor;
  Color EndColor{255, 255, 255, 0};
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

 private:
  float Random();  // 0 to 1
  void Emit(float age);

  std::vector<Particle> m_particles;
  bool m_emitting = false;
  float m_emitted = 0;  // seconds
  float m_due = 0;      // particles that should have come: the rest below 1 waits
  uint32_t m_random = 1;
};
