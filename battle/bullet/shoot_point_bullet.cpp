/*
 * Runs an area of damage that can move, with an optional second area at its centre. Create works
 * out the life and range, sets up the damage functions and then places the area. Update goes
 * through a fixed order: end of life, movement, scale, freezing of cells, damage, scene events.
 * Movement is a method chosen through m_updateMove, and its false answer ends the area just as
 * running out of time does. Both damage functions can share one limit on hits, so the centre fires
 * first.
 */
#include "battle/bullet/shoot_point_bullet.h"

#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/buff/buff_manger.h"
#include "battle/bullet/skill_shoot_point_num_limit.h"
#include "battle/config/config_set.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/num/battle_layer.h"
#include "battle/player/battle_player.h"
#include "battle/shot/skill_repeat_mgr.h"
#include "battle/shot/skill_shoot_util.h"

namespace BattleCore {

ShootPointBullet::ShootPointBullet() : m_shareLimit(std::make_unique<SkillShootPointNumLimit>()) {}
// Defined here because the header only declares SkillShootPointNumLimit, and unique_ptr needs the
// complete type to delete it.
ShootPointBullet::~ShootPointBullet() = default;

void ShootPointBullet::SelfDestroy() { Context().pools.Free(this); }

bool ShootPointBullet::Create(CreateBulletBaseParam baseParam, const CreateShootPointBulletParam& param) {
  m_elemData = param.elemData;
  if (baseParam.caster) baseParam.side = ActorEntityHelper::GetEnemySide(*baseParam.caster);
  baseParam.shootId = m_elemData->m_impactData.m_shootId;
  if (!BaseCreate(baseParam)) return false;
  const bool isOnTarget = m_elemData->m_position.m_type == SkillElemPositionType::FromTarget;
  // An area that should be bound to its target isn't created once that actor is gone.
  if (isOnTarget && param.isBindActor && !param.bindEntity) return false;

  m_source.m_subSkillld = m_elemData->m_subSkillID;
  SourceTargetActorId = param.sourceTargetActorId;
  SourceHandleGid = param.sourceHandleGid;
  m_ownerPlayer = m_caster->OwnPlayer;
  m_createTime = Context().time;
  m_lastSendTime = FP::Zero;
  m_totalSendCount = 0;
  const FP delay = m_elemData->m_effectInfo.m_delayDestroyTime;
  if (delay > FP::EN2) m_needDelayDestroyTime = delay;
  m_lifeTime = LifeTime();
  // Has to be known before InitFuncs, which hands it to the damage functions.
  m_buffImpactScale = m_caster->BuffMgr->ProcessSkillRange(m_skillId);
  InitFuncs(param);
  ResetMove();
  m_bindBullet = param.bindBullet;
  if (param.isBindActor) {
    BindPosition(param);
  } else {
    BindPosition(param.initPos, param.initForward);
  }
  if (m_elemData->m_shootPointLife.m_dynamicLifeTime) {
    m_caster->Event.ActorSkillDurationChange.Add<&ShootPointBullet::ChangeDuration>(this);
  }
  m_initForward = transform.Forward();
  CreateVisual();
  SetEffectScale();
  FlushVisualEvent();
  return true;
}

FP ShootPointBullet::LifeTime() const {
  const FP longer = 1 + ActorAttrHelper::GetFinalAttr(m_caster, ActorAttrDataType::SkillDuration, m_skillId);
  // A lifetime of 5 with an attribute of 0.2 gives 6. An attribute of -1 would make the factor 0,
  // and then the plain lifetime of 5 is used.
  return m_elemData->m_shootPointLife.m_lifeTime * (longer == FP::Zero ? FP::One : longer);
}

void ShootPointBullet::ChangeDuration(uint32_t skillID, FP durationTime) {
  // Replaces the whole lifetime, which counts from m_createTime, so a shorter value can end the
  // area in the next update.
  if (skillID == m_skillId) m_lifeTime = durationTime;
}

// The centre's function gets no magic type here: it keeps that of its last use.
void ShootPointBullet::InitFuncs(const CreateShootPointBulletParam& param) {
  const SkillElemShootPoint& elem = *m_elemData;
  m_hasDamageFunc = !elem.m_disableImpact;
  // There is no centre without the main function: disabling the impact turns off both.
  m_hasCenterFunc = m_hasDamageFunc && elem.m_needCenterDamage;
  if (!m_hasDamageFunc) return;
  m_shareLimit->Init(elem.m_shootFireCount.m_fireInterval);
  // With a centre and sharing, the area's own limit is used, so both functions count together. In
  // the other cases the main function takes the caller's limit, which may be null.
  SkillShootPointNumLimit* limit =
      elem.m_needCenterDamage && elem.m_shareLimit ? m_shareLimit.get() : param.shareLimit;
  InitFunc(m_damageFunc, elem.m_impactData, elem.m_shootTestParam, limit);
  m_damageFunc.SetMagicType(elem.m_targetMagicType);
  if (!m_hasCenterFunc) return;
  // Without sharing, the centre gets no limit at all, even if the caller passed one.
  InitFunc(m_centerDamageFunc, elem.m_centerImpactData, elem.m_centerShootTestParam,
           elem.m_shareLimit ? limit : nullptr);
}

void ShootPointBullet::InitFunc(ShootPointDamageFunc& func, const SkillImpactData& impact,
                                const SkillShootTestParam& shape, SkillShootPointNumLimit* limit) const {
  // The two functions differ in impact, shape and limit. The fire count, damage ratio and range
  // scale are the same for both.
  func.Init({.repeatMgr = *m_repeatMgr,
             .source = m_source,
             .damageAttr = *m_damageAttr,
             .impactData = impact,
             .testParam = shape,
             .countParam = m_elemData->m_shootFireCount,
             .bulletImapctDatas = &m_elemData->m_bulletImapctData,
             .shareLimit = limit,
             .damageRatio = m_damageRatio,
             .firstBullet = m_firstBullet,
             .buffImpactScale = m_buffImpactScale});
  func.SetTargetType(m_elemData->m_targetType);
}

bool ShootPointBullet::Update(FP nowTime, FP deltaTime) {
  if (m_waitFree) {
    // An area that is already marked for release skips movement and effects, but its damage
    // functions still get their closing call.
    FireBeforeEnd(nowTime);
    return false;
  }
  const bool hasOwnLife = m_elemData->m_shootPointLife.m_lifeType == SkillShootPointLifeType::LifeSepearte;
  // Created at 10 with a lifetime of 6, it ends in the first update at or after 16. Areas without
  // a life of their own end through their movement or their damage.
  const bool isOver = hasOwnLife && m_createTime + m_lifeTime <= nowTime;
  // When the time is over, the movement is no longer called. Without a movement method, the area
  // stays where it is.
  if (isOver || (m_updateMove && !(this->*m_updateMove)(deltaTime))) {
    FireBeforeEnd(nowTime);
    GuardView(Context().reporter, "[Exception]ShootPointBullet.DestroyAnim. skillID:{0}.", m_skillId,
              [this] { VisualInter.DestroyAnim(); });
    return false;
  }
  SetEffectScale();
  // Stands before the check for a damage function, so an element with its impact disabled can
  // still freeze cells.
  FreezeCells(nowTime);
  if (!m_hasDamageFunc) return true;
  // The answer is kept until the scene event has been handled, so that the last update can still
  // send one.
  const bool goesOn = TryFire(nowTime);
  SendHitScenceEvent(nowTime);
  return goesOn;
}

void ShootPointBullet::FireBeforeEnd(FP nowTime) {
  if (m_hasCenterFunc) {
    m_centerDamageFunc.CheckFirstFireOnFree(nowTime, m_elemData->m_centerImpactData.m_shootId, m_battleSide);
  }
  if (m_hasDamageFunc) m_damageFunc.CheckFirstFireOnFree(nowTime, m_shootId, m_battleSide);
}

// The function for the centre decides how long both go on.
bool ShootPointBullet::TryFire(FP nowTime) {
  if (!m_hasCenterFunc) return m_damageFunc.TryFire(nowTime, m_shootId, m_battleSide);
  // Fires before the outer area, so that with a shared limit the centre's hits are recorded first.
  const bool goesOn = m_centerDamageFunc.TryFire(nowTime, m_elemData->m_centerImpactData.m_shootId, m_battleSide);
  const uint32_t hitsBefore = m_damageFunc.HitCount();
  m_damageFunc.TryFire(nowTime, m_shootId, m_battleSide);
  // The count shows whether the outer area hit anything just now: 4 before and 6 after plays the
  // extra effect, 4 and 4 doesn't.
  if (m_damageFunc.HitCount() > hitsBefore) {
    GuardView(Context().reporter, "[Exception]ShootPointBullet.ShowEtraEffect. skillID:{0}.", m_skillId,
              [this] { VisualInter.ShowEtraEffect(); });
  }
  return goesOn;
}

// Freezes the cells below in every frame. Plants on them go back to their player's awaiting area.
void ShootPointBullet::FreezeCells(FP nowTime) const {
  const SkillElemShootPoint& elem = *m_elemData;
  if (!elem.m_hitGridImpact || elem.m_specialEffectType != SkillSpecialEffectType::FrozenGrid) return;
  // Created at 10 with a start delay of 0.5, it freezes nothing before 10.5, in step with the
  // configured start of its fire.
  if (!m_ownerPlayer || nowTime < m_createTime + elem.m_shootFireCount.m_delayStart) return;
  BattleMapGridMgr& grids = *m_ownerPlayer->m_mapGridMgr;
  Scratch<BattleMapGridData*> found(Context().pools);
  SkillShootUtil::CheckShootPointGrid(transform.Position(), transform.Forward(), elem.m_shootTestParam,
                                      grids.GetAllUnlockGrid(), *found,
                                      Context().logic->GetMapInfo().GetGridSize());
  for (const BattleMapGridData* cell : *found) {
    // The plant is moved away before its cell is frozen.
    if (cell->LinkPlantEntity) m_ownerPlayer->m_mergeMgr->MovePlantToBag(*cell->LinkPlantEntity);
    grids.FreezeGrid(cell->GridIdx, elem.m_specialEffectparam);
  }
}

// Sends one event more than the count says.
void ShootPointBullet::SendHitScenceEvent(FP nowTime) {
  const SkillBulletHitSceneParam& param = m_elemData->m_hitScenceEventParam;
  // A count of 0 or less means no limit.
  if (!m_elemData->m_sendHitScenceEvent || (param.m_count > 0 && m_totalSendCount > param.m_count)) return;
  // Created at 10 with a delay of 1 and an interval of 2, the first event comes after 11. If that
  // is at 11.1, the next can follow from 13.1 on.
  if (m_createTime + param.m_delay >= nowTime || m_lastSendTime + param.m_interVal > nowTime) return;
  m_lastSendTime = nowTime;
  ++m_totalSendCount;
  RaiseHitScene(param.m_shootId);
}

void ShootPointBullet::RaiseHitScene(int32_t shootId) {
  if (!m_repeatMgr) return;
  const TSVector forward = transform.Forward();
  m_repeatMgr->TriggerHitSceneEvent(m_skillId, shootId, forward, transform.Position(), forward * -1,
                                    BattleLayer::WalkerLayer, nullptr);
}

void ShootPointBullet::OnDestroyTriggerHitSceneEvent() {
  // Uses the bullet's own shoot id, while the repeated events use the one from their own settings.
  if (m_elemData->m_destroyTriggerHitScenceEvent) RaiseHitScene(m_shootId);
}

void ShootPointBullet::OnDestroy() {
  m_damageFunc.Destroy();
  m_centerDamageFunc.Destroy();
  m_shareLimit->Destroy();
  // Removes what Create added under the same flag. The caster may be gone by now, so it is checked
  // first.
  if (m_caster && m_elemData->m_shootPointLife.m_dynamicLifeTime) {
    m_caster->Event.ActorSkillDurationChange.Remove<&ShootPointBullet::ChangeDuration>(this);
  }
  // Drops the view's delegates and restores the default direction, so that the next use from the
  // pool doesn't inherit them.
  VisualInter = {};
  m_initForward = TSVector::forward;
}

}  // namespace BattleCore
