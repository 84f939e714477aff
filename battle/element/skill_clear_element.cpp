// Elements that remove all bullets which could hit the caster's side.
#include "battle/actor/actor_entity.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/display/act.h"
#include "battle/element/skill_element_handle.h"
#include "battle/element/skill_element_repeat_handle.h"
#include "battle/frame/battle_context.h"

namespace BattleCore {
namespace {

// Also works when the caster is gone.
void ClearBullets(ActorRef caster) {
  // Both the side and the context come from what is left of the caster, so when nothing is left
  // the call does nothing.
  const ActorEntity* side = caster.Remains();
  if (side) side->Context().bulletMgr->ClearFlyBulletBySide(side->Side);
}

class SkillClearHandle final : public SkillTemplateHandle<SkillElemClear> {
 public:
  using SkillTemplateHandle::SkillTemplateHandle;

 private:
  // Start lets this run at most once in a cast. There is no timer and no OnStop, so bullets fired
  // later in the element's run fly on.
  void OnStart() override { ClearBullets(CasterActor); }
};

class SkillRepeatClearHandle final : public SkillTemplateRepeatHandle<SkillElemClear> {
 public:
  using SkillTemplateRepeatHandle::SkillTemplateRepeatHandle;

  // One event clears once, whatever the number of targets: neither the shot's list nor the count
  // is read. No timer is begun here, so IsDestroyed needs no check.
  void OnShootTarget(const SkillTriggleShootData&, int32_t) override { ClearBullets(Caster()); }
  void OnHitScene(const HitWallTriggerData&) override { ClearBullets(Caster()); }
  void OnSelfTrigger() override { ClearBullets(Caster()); }
  void OnTranslateFinish() override { ClearBullets(Caster()); }
};

}  // namespace

SkillElementHandlePtr MakeHandle(const SkillElemClear& elemData) {
  return std::make_unique<SkillClearHandle>(elemData);
}
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemClear& elemData) {
  return std::make_unique<SkillRepeatClearHandle>(elemData);
}

}  // namespace BattleCore
