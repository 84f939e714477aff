// When the parts of an effect begin and end.
#pragma once

#include "engine/scene/node.h"

class Trail;

enum class EffectTimeDelayMode { None, ObjectOn, ObjectOff, EmitterOn, EmitterOff, AnimationStart, AnimationStop };
constexpr std::array<std::string_view, 7> EnumNames(EffectTimeDelayMode) {
  return {"None", "ObjectOn", "ObjectOff", "EmitterOn", "EmitterOff", "AnimationStart", "AnimationStop"};
}

// Does one thing (ModeSet) to the node `trans`, some time after the component's own node has appeared.
class EffectTimeDelay : public Component {
 public:
  static void Fields(auto&& visit) {
    using E = EffectTimeDelay;
    visit(Field{"ModeSet", &E::ModeSet}, Field{"timeDelay", &E::timeDelay}, Field{"trans", &E::trans},
          Field{"skeletonAniName", &E::skeletonAniName});
  }
  EffectTimeDelayMode ModeSet = EffectTimeDelayMode::None;
  float timeDelay = 0;
  Handle<Node> trans;
  std::string skeletonAniName;  // the clip that AnimationStart plays; empty: the first one

  void OnEnable() override;
  void Update() override;
  void OnDisable() override;

 private:
  void Act();

  float m_left = 0;
  bool m_waits = false;
  bool m_trigger = false;
};

// Hides its node for a while after it was switched on.
class Delay : public Component {
 public:
  static void Fields(auto&& visit) { visit(Field{"delayTime", &Delay::delayTime}); }
  float delayTime = 1;

  void OnEnable() override;

 private:
  bool m_enableMySelf = false;
};

// Lets an effect end slowly: some nodes vanish at once, emitters send out nothing new, and nodes with clips play
// "Destroy". When the effect is used again, all are back.
class EffectDestroyCtr : public Component {
 public:
  static void Fields(auto&& visit) {
    using E = EffectDestroyCtr;
    visit(Field{"DestroyImmediatelyObjects", &E::DestroyImmediatelyObjects},
          Field{"DestroyLateParticles", &E::DestroyLateParticles},
          Field{"DestroyAnimators", &E::DestroyAnimators});
  }
  std::vector<Handle<Node>> DestroyImmediatelyObjects, DestroyLateParticles, DestroyAnimators;

  void DelayDestroy();
  void OnEnable() override;

 private:
  void SetParticalsStop(bool isStopped);

  bool m_setDisappeared = false;
};

// Makes the trail of its node last as much longer as the node above it is scaled up.
class TrailRenderClear : public Component {
 public:
  void Start() override;
  void Update() override;
  void OnDisable() override;

 private:
  Handle<Trail> m_render;
  float m_scaleFactorX = 1, m_trailTime = 0;
};
