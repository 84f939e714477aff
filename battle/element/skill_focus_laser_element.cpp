// Elements that hold a laser on a target, at a time of their cast or when a shot has hit.
#include "battle/actor/actor_entity.h"
#include "battle/actor/entity_dummy_point.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/bullet/focus_laser_bullet.h"
#include "battle/display/shoot_point.h"
#include "battle/element/skill_element_handle.h"
#include "battle/element/skill_repeat_visual_handle.h"
#include "battle/frame/battle_context.h"
#include "battle/skill/skill_play_data.h"

namespace BattleCore {
namespace {

using Place = SkillElemPositionType;

// `shoot`: the shot that has triggered the laser; empty without one.
void CreateBullet(const CreateBulletBaseParam& baseParam, const SkillElemFocusLaser& elemData, ActorRef target,
                  const SkillTriggleShootData& shoot) {
  // The context that leads to the bullet manager is reached through the caster, so without one no
  // laser can be made.
  if (!baseParam.caster) return;
  const SkillFocusLaserPosition& place = elemData.m_focusLaserData.m_position;
  CreateFocusLaserBulletParam param{.elemData = &elemData, .target = target};
  ActorRef origin;
  // Caster and target merely name an origin, and the start is worked out from it after the switch.
  // The hit point and the rule event give a finished position and leave the origin empty.
  switch (place.m_type) {
    case Place::FromCaster: origin = baseParam.caster; break;
    // The laser starts on the target itself, so the target is also entered as the actor to ignore
    // for damage.
    case Place::FromTarget: origin = param.IgnoreDamageActorEntity = target; break;
    case Place::FromHitPoint: param.initPos = shoot.m_bulletHitPos + place.m_posOffset; break;
    case Place::FromTriggerRuleEventPos:
      param.initPos = shoot.m_trigleRuleEventPos;
      param.IgnoreDamageActorEntity = shoot.m_TrigleRuleEventIgnoreEntity;
      break;
    default: break;
  }
  // With an empty origin, such as FromTarget without a target, initPos keeps its earlier value and
  // the laser is still requested.
  if (origin) {
    param.initPos = origin->DmPoint->GetDummyPosition(place.m_shootPoint, place.m_posOffset, place.m_isWorldAxis);
  }
  baseParam.caster->Context().bulletMgr->CreateFoucusLaserBullet(baseParam, param);
}

// Makes one laser when the element starts, aimed at the target of the cast. It hands over an empty
// shot, so place types that read the shot find no hit data here.
class SkillFocusLaserHandle final : public SkillTemplateHandle<SkillElemFocusLaser> {
 public:
  using SkillTemplateHandle::SkillTemplateHandle;

 private:
  void OnStart() override {
    const SkillDamageAttr& attr = m_playData->m_baseConfig->AttrDamageData;
    CreateBullet(BulletMgr::CreateBaseParam(CasterActor, m_skillId, attr, m_playData), m_elemData,
                 m_playData->m_targetActor, {});
  }
};

class SkillRepeatFocusLaserHandle final : public SkillRepeatVisualHandle<SkillElemFocusLaser> {
 public:
  using SkillRepeatVisualHandle::SkillRepeatVisualHandle;

  // An empty text means that the record is valid. The second shoot id matters only with
  // m_targetAnotherHit, and the first error found is the one returned.
  std::string CheckElementConfig() const override {
    const std::string error = CheckShootId(m_elemData.m_laserImpactData.m_shootId);
    if (!error.empty() || !m_elemData.m_targetAnotherHit) return error;
    return CheckShootId(m_elemData.m_targetImpactData.m_shootId);
  }

  // The lasers of one event share the same shot. With FromHitPoint they all begin at one point and
  // differ only in their targets.
  void OnShootTarget(const SkillTriggleShootData& shoot, int32_t triggleCount) override {
    ForEachTarget(shoot, triggleCount, [&](const SkillShootTargetData& each) {
      if (CanTriggerTarget(each)) CreateBullet(BaseParam(), m_elemData, each.m_target, shoot);
    });
  }
  // A self trigger brings neither shot nor target, which leaves the caster as the one usable
  // origin. Other place types do nothing here.
  void OnSelfTrigger() override {
    if (m_elemData.m_focusLaserData.m_position.m_type == Place::FromCaster) {
      CreateBullet(BaseParam(), m_elemData, {}, {});
    }
  }

 private:
  CreateBulletBaseParam BaseParam() const {
    return BulletMgr::CreateBaseParam(Caster(), m_skillId, m_skill->AttrDamageData, CurrentCast());
  }
};

}  // namespace

SkillElementHandlePtr MakeHandle(const SkillElemFocusLaser& elemData) {
  return std::make_unique<SkillFocusLaserHandle>(elemData);
}
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemFocusLaser& elemData) {
  return std::make_unique<SkillRepeatFocusLaserHandle>(elemData);
}

}  // namespace BattleCore
