// Makes several shoot points at a time.
#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_entity.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/bullet/shoot_point_bullet.h"
#include "battle/frame/battle_context.h"
#include "battle/num/ts_quaternion.h"

namespace BattleCore {

// param is a copy, so the changes below don't reach the caller.
void CreateShootPointGroup(const CreateBulletBaseParam& baseParam, CreateShootPointBulletParam param) {
  const ActorEntity* caster = baseParam.caster.Remains();  // without him numbers are drawn, but no point is made
  if (!caster) return;
  BattleContext& context = caster->Context();
  const ShootPointGroup& group = param.elemData->m_position.m_shootPointGroup;
  const bool isGroup = param.elemData->m_position.m_openShootPointGroup;
  // The bindings are dropped before isBindActor is derived from them. A single point keeps neither
  // actor nor bullet.
  if (!isGroup || !group.m_needBindActor) param.bindEntity = {};
  if (!isGroup) param.bindBullet = {};
  param.isBindActor = param.bindEntity.Present();
  param.IsInitFaward = true;
  if (!isGroup) {
    context.bulletMgr->CreateShootPointBullet(baseParam, param);
    return;
  }

  const FP count = ActorAttrHelper::GetFinalAttr(baseParam.caster, ActorAttrDataType::ShootCount,
                                                 baseParam.skillId, param.elemData->m_subSkillID) +
                   group.m_autoDegreeCount;
  const bool isRing = group.m_groupType == ShootPointFireGroupType::DirAuto360;
  const FP step = isRing ? 360 / count : group.m_autoDegreeDelta;
  // Centres the fan by whole steps. Four points 10 degrees apart give floor(1.5) = 1, so they
  // stand at -10, 0, 10 and 20. A ring of four starts at 0 and goes on in steps of 90.
  const FP start = isRing ? FP::Zero : -step * FP::Floor((count - 1) * FP::EN1 * 5);
  const FP least = group.m_degreeRandomDeltaMin, most = group.m_degreeRandomDeltaMax;
  const bool isSpread = !isRing && FP::Abs(most - least) > FP::EN1;
  // Kept apart because param.initForward is overwritten for each point; turning that one again
  // would add up the angles.
  const TSVector forward = param.initForward;
  // count may have a fraction: 2.5 makes three points.
  for (int32_t i = 0; i < count; ++i) {
    const FP random = isSpread ? context.Next(least, most) : FP::Zero;
    param.initForward = TSQuaternionUtil::RotateYAxis(forward, start + step * i + random);
    context.bulletMgr->CreateShootPointBullet(baseParam, param);
  }
}

}  // namespace BattleCore
