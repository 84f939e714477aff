// Lets the particles of its node fly to another node, such as coins to the counter of coins.
#pragma once

#include "engine/effects/particles.h"

class ParticleTargetMove : public Component {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"speed", &ParticleTargetMove::speed}, Field{"delayTime", &ParticleTargetMove::delayTime});
  }
  float speed = 5;      // how much of the way that is left they fly in a second
  float delayTime = 1;  // seconds until they begin to fly to the target

  // `arrived` is called once, when the last particle is gone.
  void SetTarget(Handle<Node> target, Delegate<void()> arrived = {});
  void Play();  // does nothing while particles fly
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
