// Elements that make a shoot point, at a time of their cast or after a hit, a kill or a wall.
#include "base/format.h"
#include "battle/actor/actor_entity.h"
#include "battle/actor/entity_dummy_point.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/bullet/shoot_point_bullet.h"
#include "battle/element/skill_element_handle.h"
#include "battle/element/skill_element_repeat_handle.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/shot/skill_repeat_mgr.h"
#include "battle/shot/skill_repeat_play_data.h"
#include "battle/skill/skill_play_data.h"

namespace BattleCore {
namespace {

// Makes one shoot point when its time in the cast comes. Only a shoot point whose life is bound to
// the skill is remembered and ended with the element. Any other one goes on after the stop.
class SkillShootPointHandle final : public SkillTemplateHandle<SkillElemShootPoint> {
 public:
  using SkillTemplateHandle::SkillTemplateHandle;

 private:
  void OnStart() override {
    BulletMgr& bullets = *Context().bulletMgr;
    const CreateBulletBaseParam baseParam =
        bullets.CreateBaseParam(CasterActor, m_skillId, m_playData->m_baseConfig->AttrDamageData, m_playData);
    // The shoot point gets the address of the element's data, not a copy.
    CreateShootPointBulletParam param{.elemData = &m_elemData, .isBindActor = true};
    if (m_elemData.m_bindPlayDataLockTarget) param.bindEntity = m_playData->m_targetActor;
    ShootPointBullet* made = bullets.CreateShootPointBullet(baseParam, param);
    const bool endsWithSkill =
        m_elemData.m_shootPointLife.m_lifeType == SkillShootPointLifeType::LifeBindWithSkill;
    if (endsWithSkill) m_bindBullet = made;
  }

  // Only marks the shoot point as waiting to be freed. Letting go of it afterwards makes a second
  // stop do nothing.
  void OnStop() override {
    if (m_bindBullet) m_bindBullet->m_waitFree = true;
    m_bindBullet = {};
  }

  PoolRef<ShootPointBullet> m_bindBullet;
};

using Place = SkillElemPositionType;

// Makes shoot points in answer to events of a running skill. Each event allows only some position
// types. A kill or a wall reports a type that doesn't fit, while a self trigger passes over it
// silently.
class SkillRepeatShootPointHandle final : public SkillTemplateRepeatHandle<SkillElemShootPoint> {
 public:
  using SkillTemplateRepeatHandle::SkillTemplateRepeatHandle;

  std::string CheckElementConfig() const override { return CheckShootId(m_elemData.m_impactData.m_shootId); }

  // A hit point belongs to the shot as a whole and is handled once, ahead of the loop. The other
  // types make a shoot point for each target that passes CanTriggerTarget().
  void OnShootTarget(const SkillTriggleShootData& shoot, int32_t triggleCount) override {
    if (m_place.m_type == Place::FromHitPoint) return PlaceWhereItHit(shoot);
    ForEachTarget(shoot, triggleCount, [&](const SkillShootTargetData& each) {
      const ActorEntity* target = each.m_target.Remains();  // he may be gone meanwhile
      if (!target || !CanTriggerTarget(each)) return;
      // The direction below leads from this point to the target and keeps its length: from (1,0,2)
      // to a target at (1,0,6) it is (0,0,4).
      const TSVector rulePos = shoot.m_trigleRuleEventPos + m_place.m_posOffset;
      switch (m_place.m_type) {
        case Place::FromCaster:
        case Place::FromTarget: PlaceOnActor(each); break;
        case Place::FromTriggerRuleEventPos: PlaceFor(each.m_target, rulePos, target->Position() - rulePos); break;
        case Place::FromScreenCenter:
          PlaceFor(each.m_target, Context().logic->GetScreenCenter() + m_place.m_posOffset, TSVector::forward);
          break;
        default: break;
      }
    });
  }

  // Both allowed types use the victim's position, as a kill brings no hit point. A missing victim
  // is tested first, so it causes no warning.
  void OnKillTarget(ActorRef target) override {
    if (!target || !CheckPlace(m_place.m_type == Place::FromTarget || m_place.m_type == Place::FromHitPoint))
      return;
    PlaceAt(target->Position() + kAboveGround, TSVector::forward);
  }
  // Unless the element asks for a fixed direction, the shoot point looks the way the bullet flew.
  // That bullet is handed on as the one to bind to.
  void OnHitScene(const HitWallTriggerData& hit) override {
    if (!CheckPlace(m_place.m_type == Place::FromHitPoint)) return;
    PlaceAt(hit.hitPos + kAboveGround, m_place.m_changeForward ? TSVector::forward : hit.hitInDir,
            hit.m_hitBullet);
  }
  // Sets neither position nor direction and makes a single shoot point, never a group.
  void OnSelfTrigger() override {
    if (m_place.m_type != Place::FromCaster && m_place.m_type != Place::FromScreenCenter) return;
    Context().bulletMgr->CreateShootPointBullet(BaseParam(), Param());
  }
  void OnTranslateFinish() override { OnSelfTrigger(); }
  // Takes the bullet's position whatever the position type says, so there is no check here.
  void TriggerBulletSelfEvent(Bullet& bullet, uint8_t) override {
    PlaceAt(bullet.transform.Position() + kAboveGround, TSVector::forward);
  }

 private:
  // A hundredth of a unit upwards, added to places that come from a kill, a wall or a bullet.
  static constexpr TSVector kAboveGround{0, FP::EN2, 0};

  CreateBulletBaseParam BaseParam() const {
    return BulletMgr::CreateBaseParam(Caster(), m_skillId, m_skill->AttrDamageData, CurrentCast());
  }
  // From an interval of 0.0001 on, the shoot points get a limit kept in the play data, so that
  // they share it. Below that the interval counts as unset and the limit is null.
  CreateShootPointBulletParam Param() const {
    const FP interval = m_elemData.m_shareFireInterval;
    return {.elemData = &m_elemData,
            .isBindActor = true,
            .shareLimit = interval >= FP::EN4 ? &m_ownPlayData->TryGetOrCreateShareLimit(interval) : nullptr};
  }
  // Also tells which actor and which element caused the shoot point. The actor's id is 0 when he
  // is gone.
  CreateShootPointBulletParam Param(ActorRef source) const {
    CreateShootPointBulletParam param = Param();
    param.sourceTargetActorId = source ? source->ActorID : 0;
    param.sourceHandleGid = m_handleGID;
    return param;
  }
  // Warns when the type doesn't fit and returns the same answer, so callers can leave right away.
  bool CheckPlace(bool isGood) const {
    if (!isGood) Context().Report(ReportLevel::Warning, Format("invalid position type: {0}", m_place.m_type));
    return isGood;
  }

  void PlaceAt(TSVector pos, TSVector forward, PoolRef<Bullet> bullet = {}) {
    CreateShootPointBulletParam param = Param();
    param.initPos = pos;
    param.initForward = forward;
    param.bindBullet = bullet;
    CreateShootPointGroup(BaseParam(), param);
  }
  void PlaceFor(ActorRef target, TSVector pos, TSVector forward) {
    CreateShootPointBulletParam param = Param(target);
    param.initPos = pos;
    param.initForward = forward;
    CreateShootPointGroup(BaseParam(), param);
  }

  // Makes one shoot point for the whole shot.
  void PlaceWhereItHit(const SkillTriggleShootData& shoot) {
    // A zero position counts as no hit point. The test for an empty list must stay, as the next
    // line reads the first target.
    if (shoot.m_listTarget.Empty() || !shoot.m_isFromFlyObjHit || shoot.m_damageHitPos == TSVector::zero) return;
    PlaceFor(shoot.m_listTarget[0].m_target, shoot.m_damageHitPos, TSVector::forward);
  }

  // A single shoot point is bound to the target and is the only one here that gets the damage
  // ratio. A group gets a position and a direction instead.
  void PlaceOnActor(const SkillShootTargetData& hit) {
    CreateShootPointBulletParam param = Param(hit.m_target);
    param.bindEntity = hit.m_target;
    if (!m_place.m_openShootPointGroup) {
      Context().bulletMgr->CreateShootPointBullet(BaseParam(), param, hit.m_damageRatio);
      return;
    }
    param.initForward = TSVector::forward;
    if (m_place.m_type == Place::FromCaster) {
      // This must come before the position is read below, so that the group starts at the caster
      // and not at the target.
      param.bindEntity = Caster();
      // OnShootTarget() has already made sure that the target's remains exist.
      param.initForward = ForwardFromCaster(*hit.m_target.Remains());
    }
    param.initPos = param.bindEntity.Remains()->Position();
    CreateShootPointGroup(BaseParam(), param);
  }
  TSVector ForwardFromCaster(const ActorEntity& target) const {
    switch (m_place.InitFollowTragetType) {
      case SkillShootPointInitForwardType::CasterForward: return m_repeatMgr->OwnActor().Forward();
      case SkillShootPointInitForwardType::ForwardTarget:
        // From the caster's own point, with the offset applied, to the target's breast. The length
        // isn't normalized here.
        return target.DmPoint->GetDummyPosition(SkillCoreDummyPoint::DM_ACTOR_S_BREAST) -
               m_repeatMgr->OwnActor().DmPoint->GetDummyPosition(m_place, m_place.m_posOffset);
      default: return TSVector::forward;
    }
  }

  // A shortcut into the element's data. The base class sets m_elemData before this is initialized.
  const SkillShootPointPosition& m_place = m_elemData.m_position;
};

}  // namespace

SkillElementHandlePtr MakeHandle(const SkillElemShootPoint& elemData) {
  return std::make_unique<SkillShootPointHandle>(elemData);
}
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemShootPoint& elemData) {
  return std::make_unique<SkillRepeatShootPointHandle>(elemData);
}

}  // namespace BattleCore
