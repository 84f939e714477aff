// The particles of its node fly to another node, such as the counter of what they stand for.
#pragma once

#include "engine/effects/particles.h"

class ParticleTargetMove : public Component {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"speed", &ParticleTargetMove::speed}, Field{"delayTime", &ParticleTargetMove::delayTime});
  }
  float speed = 5;      // the part of the way that is left, for each second
  float delayTime = 1;  // until they begin to fly there

  // `arrived` is told once, when the last one is gone.
  void SetTarget(Handle<Node> target, Delegate<void()> arrived = {});
  void Play();  // not while they fly
  void Play(Handle<Node> target, Delegate<void()> arrived = {}) {
    SetTarget(target, std::move(arrived));
    Play();
  }

  void Update() override;
  void OnDisable() override { m_isActive = false; }

 private:
  Handle<Node> m_target;
  Delegate<void()> m_arrived;
  float m_wait = 0;
  bool m_isActive = false;
};
