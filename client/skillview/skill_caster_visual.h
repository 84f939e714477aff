// Shows the skills of an actor: the elements of each cast from their start to their end, and those that wait for
// an event each time it happens.
#pragma once

#include <memory>
#include <unordered_map>

#include "client/actor/game_actor.h"

namespace BattleCore {
struct HitWallTriggerData;
struct SkillShootTargetData;
}  // namespace BattleCore

// One element on the screen. It ends what it still shows when it goes.
class SkillElementView {
 public:
  virtual ~SkillElementView() = default;
  virtual void Start() {}
  virtual void Stop() {}
  // Of elements that wait for events: each time it happens.
  virtual void OnSelfTrigger() {}
  virtual void OnTranslateStart() {}
  virtual void OnTranslateFinish() {}
  virtual void OnBulletCreate() {}
  virtual void OnShootTarget(GameActor& /*target*/) {}
  virtual void OnHitScene(const BattleCore::HitWallTriggerData&) {}
  virtual void OnDuration(float /*seconds*/) {}  // that the skill goes on for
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
