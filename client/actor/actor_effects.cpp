/*
 * Keeps one effect for each id on an actor, and shows or hides it rather than making it anew.
 * Switch does all the work, also when the timer it started fires.
 */
#include "client/actor/actor_effects.h"

#include "client/effect/effect_sys.h"
#include "core/time/game_timer.h"

void ActorEffects::TrySetEffectOn(GameActor& actor, uint32_t effectId, bool isOn, bool isDelayHide) {
  actor.GetNode()->GetOrAdd<ActorEffects>().Switch(effectId, isOn, isDelayHide);
}

void ActorEffects::Switch(uint32_t effectId, bool isOn, bool isDelayHide) {
  constexpr float kSeenSeconds = 0.5f;
  Switched& switched = m_effects[effectId];
  const Vec3 place = Actor().PointPosition(BattleCore::DummyPoint::DM_ACTOR_S_BREAST);
  if (!switched.effect && isOn) {
    switched.effect = EffectSys::Instance().CreateWorldPosEffect(EffectSys::CommonEffect(effectId), place);
  }
  // Switching off what was never on ends here.
  if (!switched.effect) return;
  if (isOn) switched.effect->GetNode()->SetWorldPosition(place);  // the actor may have moved since it was last on
  // The old timer goes first: an effect switched on again after 0.3 seconds hides at 0.8, not at
  // 0.5.
  GameTimerMgr::Instance().DestroyTimer(switched.hides);
  switched.effect->GetNode()->SetActive(isOn);
  if (!isOn || !isDelayHide) return;
  switched.hides = GameTimerMgr::Instance().CreateOnceTimer(
      "ActorEffects", kSeenSeconds,
      GameTimerAction::Fn(this, [this, effectId] { Switch(effectId, false, false); }));
}

void ActorEffects::OnDestroy() {
  for (auto& [id, switched] : m_effects) {
    GameTimerMgr::Instance().DestroyTimer(switched.hides);
    EffectSys::DestroyEffect(switched.effect);
  }
}
