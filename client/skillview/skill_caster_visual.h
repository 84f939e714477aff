// Shows the skills of an actor: elements of a cast from their start to their end, and elements that wait for an
// event whenever it happens.
#pragma once

#include <memory>
#include <unordered_map>

#include "client/actor/game_actor.h"

namespace BattleCore {
struct HitWallTriggerData;
}  // namespace BattleCore

// The view of an element. When it is destroyed, it ends whatever it still shows.
class SkillElementView {
 public:
  virtual ~SkillElementView() = default;
  virtual void Start() {}
  virtual void Stop() {}
  // For elements that wait for an event: called each time the event happens.
  virtual void OnSelfTrigger() {}
  virtual void OnTranslateStart() {}
  virtual void OnTranslateFinish() {}
  virtual void OnBulletCreate() {}
  virtual void OnShootTarget(GameActor& /*target*/) {}
  virtual void OnHitScene(const BattleCore::HitWallTriggerData&) {}
  virtual void OnDuration(float /*seconds*/) {}  // how long the skill goes on
};

class SkillCasterVisualCmpt : public ActorCmpt {
 public:
  void Awake() override;

 private:
  void OnSkillPlay(const BattleCore::VisualParam& param);
  void OnCreateRepeatMgr(const BattleCore::VisualParam& param);
  template <class F>
  void With(uint32_t handle, F call);

  std::unordered_map<uint32_t, std::unique_ptr<SkillElementView>> m_elements;  // by their number in the battle
};
