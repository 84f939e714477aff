/*
 * Starts, stops and restores the parts of an effect, so that the same nodes can be used many
 * times. Most of it hangs on nodes being switched on and off: a flag notes what was done, and a
 * later OnEnable or OnDisable reads and clears it to undo just that. EffectDestroyCtr is the one
 * set off from outside, by DelayDestroy. Waiting is done by counting down in Update or, for a node
 * that hides itself, by a tween.
 */
#include "engine/effects/effect_timing.h"

#include "engine/effects/clips.h"
#include "engine/effects/particles.h"
#include "engine/frame/clock.h"
#include "engine/motion/tween.h"
#include "engine/ui/sprite.h"

void EffectTimeDelay::OnEnable() {
  m_left = timeDelay;
  m_trigger = false;
  m_waits = trans && ModeSet != EffectTimeDelayMode::None;
}

void EffectTimeDelay::Update() {
  if (!m_waits) return;
  m_left -= Clock::Delta();
  // A delay of 0 also acts here, in the first Update, and not yet in OnEnable.
  if (m_left > 0) return;
  m_waits = false;
  m_trigger = true;
  // The node may have gone during the wait, so the handle is asked again.
  if (trans) Act();
}

void EffectTimeDelay::Act() {
  Particles* particles = trans->Get<Particles>();
  Clips* clips = trans->Get<Clips>();
  switch (ModeSet) {
    case EffectTimeDelayMode::ObjectOn: return trans->SetActive(true);
    case EffectTimeDelayMode::ObjectOff: return trans->SetActive(false);
    case EffectTimeDelayMode::EmitterOn:
      if (particles) particles->Play();
      return;
    case EffectTimeDelayMode::EmitterOff:
      if (particles) particles->Stop();
      return;
    case EffectTimeDelayMode::AnimationStart:
      if (clips && !clips->All().empty()) {
        clips->Play(skeletonAniName.empty() ? clips->All().front().Name : skeletonAniName);
      }
      return;
    case EffectTimeDelayMode::AnimationStop:
      if (clips) clips->StopAll();
      return;
    default: return;
  }
}

// The same effect is used again later, so what was shown or hidden goes back to how it was.
void EffectTimeDelay::OnDisable() {
  m_waits = false;
  // If the effect went off before its time, such as after 0.3 of 0.5 seconds, nothing was done and
  // nothing is undone. Only the two object modes are put back.
  if (!std::exchange(m_trigger, false) || !trans) return;
  if (ModeSet == EffectTimeDelayMode::ObjectOn) trans->SetActive(false);
  if (ModeSet == EffectTimeDelayMode::ObjectOff) trans->SetActive(true);
}

void Delay::OnEnable() {
  // The flag tells the component's own switching on, after the wait, from one by others. Without
  // it the node would hide again each time it appeared.
  if (std::exchange(m_enableMySelf, false)) return;
  Node* node = GetNode();
  node->SetActive(false);
  // The tween is only a clock: nothing uses its value, just its end.
  Tween::Value(node, 0, 1, delayTime, {})
      .Done(Delegate<void()>::Fn(this,
                                 [this] {
                                   m_enableMySelf = true;
                                   GetNode()->SetActive(true);
                                   // Cleared here too, in case SetActive didn't lead to OnEnable;
                                   // otherwise the next switching on would skip its delay.
                                   m_enableMySelf = false;
                                 }))
      .Start();
}

void EffectDestroyCtr::DelayDestroy() {
  // Noted for the next OnEnable, which brings back only what DelayDestroy has ended.
  m_setDisappeared = true;
  for (Handle<Node> each : DestroyImmediatelyObjects) {
    if (each) each->SetActive(false);
  }
  SetParticalsStop(true);
  for (Handle<Node> each : DestroyAnimators) {
    if (Clips* clips = each ? each->Get<Clips>() : nullptr) clips->SetBool("Destroy", true);
  }
}

void EffectDestroyCtr::SetParticalsStop(bool isStopped) {
  for (Handle<Node> each : DestroyLateParticles) {
    Particles* particles = each ? each->Get<Particles>() : nullptr;
    if (particles) isStopped ? particles->Stop() : particles->Play();
  }
}

void EffectDestroyCtr::OnEnable() {
  if (!std::exchange(m_setDisappeared, false)) return;
  for (Handle<Node> each : DestroyImmediatelyObjects) {
    if (each) each->SetActive(true);
  }
  SetParticalsStop(false);
}

void TrailRenderClear::Start() {
  m_render = GetNode()->Get<Trail>();
  if (!m_render) return;
  m_trailTime = m_render->Seconds;
  // A factor of 1 stands for the trail's time as it was set. Update then changes it only if the
  // node above has another scale.
  m_scaleFactorX = 1;
  Update();
}

void TrailRenderClear::Update() {
  const Node* above = GetNode()->Parent();
  if (!m_render || !above || above->Scale.x == m_scaleFactorX) return;
  m_scaleFactorX = above->Scale.x;
  // Reckoned from the first time, not the present one, so changes don't pile up: 0.5 seconds
  // become 1 at scale 2, and 0.5 again at scale 1.
  m_render->Seconds = m_trailTime * m_scaleFactorX;
}

void TrailRenderClear::OnDisable() {
  // Otherwise the old trail could still be seen when the node is used again.
  if (m_render) m_render->Clear();
}
