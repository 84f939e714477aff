/*
 * Builds a chain of nodes from target to target, each one growing until it arrives and hits.
 * Create fixes the starting place, and Update then runs a state machine: wait for the delay, fly,
 * linger after the last hit, end. While flying, a finished node either starts the next one or
 * moves the chain on to lingering. m_listChain holds the jumps, and m_reflectedList the actors
 * that already belong to the chain. The view follows along through the delegates in VisualInter.
 */
#include "battle/bullet/light_chain_bullet.h"

#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/entity_dummy_point.h"
#include "battle/display/shoot_point.h"
#include "battle/frame/battle_context.h"
#include "battle/num/ts_math.h"

namespace BattleCore {

void LightChainBullet::SelfDestroy() { Context().pools.Free(this); }

// Status changes go through here because the lingering time in Update counts from m_statusTime.
void LightChainBullet::SetStatus(ChainBulletStatus status) {
  m_status = status;
  m_statusTime = Now();
}

bool LightChainBullet::Create(CreateBulletBaseParam baseParam, const CreatLightChainBulletParam& param) {
  m_elemData = param.elemData;
  if (baseParam.caster) baseParam.side = ActorEntityHelper::GetEnemySide(*baseParam.caster);
  baseParam.shootId = m_elemData->m_impactData.m_shootId;
  if (!BaseCreate(baseParam)) return false;
  m_source.m_subSkillld = m_elemData->m_subSkillID;
  // The object may have been used before. An old last hit could swallow the first new one, and old
  // nodes would shift the ids, which come from the list's length.
  m_lastHitActor = {};
  m_lastHitActorTime = FP::Zero;
  m_listChain.Clear();
  // Set before BindPosition, which reads it when the chain begins at the target.
  m_lockTarget = param.target;
  if (!BindPosition(param.initPos)) return false;
  const SkillLightChainData& data = m_elemData->m_chainData;
  m_startFlyTime = Now() + data.m_delayMove;
  SetStatus(ChainBulletStatus::WaitFly);
  m_reflectCount = data.m_reflectCount + GetAttrUpdateVal(ActorAttrDataType::LightChainSpreadCount);
  CreateVisual();
  GuardView(Context().reporter, "[Exception]LightChainVisualInterface.CreateStartEffect. skillId:{0}.", m_skillId,
            [this] { VisualInter.CreateStartEffect(); });
  return true;
}

bool LightChainBullet::BindPosition(TSVector initPos) {
  const SkillLightChainPosition& place = m_elemData->m_chainData.m_position;
  m_bindActor = {};
  m_startPos = initPos;
  ActorRef origin = m_caster;
  if (place.m_type == SkillElemPositionType::FromTarget) {
    origin = m_lockTarget;
    // The first node may still go to this actor, which is why StartNewNode looks in the list
    // before adding.
    if (origin) m_reflectedList.Add(origin.Get());
  } else if (place.m_type != SkillElemPositionType::FromCaster) {
    return true;
  }
  // Without the actor that it should begin at, the chain isn't created.
  if (!origin) return false;
  SetStartPos(*origin);
  if (place.m_moveType == SkillLightChainPosMoveType::FollowActor) m_bindActor = origin;
  return true;
}

void LightChainBullet::SetStartPos(const ActorEntity& actor) {
  const SkillLightChainPosition& place = m_elemData->m_chainData.m_position;
  // At the caster the configured point, offset and axes count. At a target its root point is used.
  m_startPos = place.m_type == SkillElemPositionType::FromCaster
                   ? actor.DmPoint->GetDummyPosition(place.m_shootPoint, place.m_posOffset, place.m_isWorldAxis)
                   : actor.DmPoint->GetDummyPosition(SkillCoreDummyPoint::DM_ACTOR_S_ROOT);
}

bool LightChainBullet::Update(FP nowTime, FP) {
  if (!m_caster) return false;
  switch (m_status) {
    case ChainBulletStatus::WaitFly: UpdateWaitFly(); break;
    case ChainBulletStatus::Flying: UpdateFlying(); break;
    case ChainBulletStatus::FlyReached:
      // Reached at 10 with a lifetime of 0.5, the chain changes status in the first update after
      // 10.5, and the update after that answers false.
      if (m_statusTime + m_elemData->m_chainData.m_lifeTime < nowTime) SetStatus(ChainBulletStatus::FlyDestroy);
      break;
    case ChainBulletStatus::FlyDestroy: return false;
  }
  return true;
}

void LightChainBullet::UpdateWaitFly() {
  if (Now() < m_startFlyTime) return;
  // A given target takes precedence. The search around the start runs only without one.
  const ActorRef first = m_lockTarget ? m_lockTarget : FindNext(m_startPos);
  if (ActorEntityHelper::IsDied(first)) return SetStatus(ChainBulletStatus::FlyDestroy);
  StartNewNode(m_startPos, *first);
  SetStatus(ChainBulletStatus::Flying);
}

ActorEntity* LightChainBullet::FindNext(TSVector center) const {
  return SearchTarget(m_elemData->m_chainData.m_SearchTargetParam, center, m_reflectedList);
}

void LightChainBullet::StartNewNode(TSVector startPos, ActorEntity& target) {
  if (!m_reflectedList.Contains(&target)) m_reflectedList.Add(&target);
  // A node begins with no length. It has to be added before the view is called, because LastNodeId
  // is the list's count.
  m_listChain.Add({startPos, startPos});
  m_nodeCreateTime = Now();
  m_nodeTarget = target;
  GuardView(Context().reporter, "[Exception]LightChainVisualInterface.CreateLightNode. buffId:{0}.", m_skillId,
            [&] { VisualInter.CreateLightNode(LastNodeId(), startPos); });
}

// If a target dies, the chain still goes to it without a hit, and jumps on from there.
void LightChainBullet::UpdateFlying() {
  if (m_bindActor) SetStartPos(*m_bindActor);
  if (!m_nodeTarget) return SetStatus(ChainBulletStatus::FlyDestroy);
  const SkillLightChainData& data = m_elemData->m_chainData;
  // A tiny node time counts as none: the node arrives at once, and nothing is divided by a number
  // near zero.
  const bool takesTime = data.m_moveNodeTime > FP::EN4;
  // With a node time of 0.5, a node that is 0.2 old has covered 0.4 of its way.
  const FP way = takesTime ? TSMath::Min((Now() - m_nodeCreateTime) / data.m_moveNodeTime, FP::One) : FP::One;
  ActorEntity& target = *m_nodeTarget;
  // Read anew in each update, so the end follows a moving target while the node's start stays
  // where it was.
  const TSVector goal = target.DmPoint->GetDummyPosition(data.m_endPoint);
  // Ids count from 1 and the list from 0, hence the minus one.
  const TSVector start = m_listChain[LastNodeId() - 1].m_startPos, end = TSVector::Lerp(start, goal, way);
  m_listChain[LastNodeId() - 1].m_endPos = end;
  GuardView(Context().reporter, "[Exception]LightChainVisualInterface.UpdateNodePos. buffId:{0}.", m_skillId,
            [&] { VisualInter.UpdateNodePos(LastNodeId(), end); });
  if (way < FP::One) return;
  ProcessHitActor(target, goal - start);
  // With m_reflectCount at 3, the chain jumps on after nodes 1 and 2 and stops after node 3. The
  // first target is hit even if the count is 0.
  ActorEntity* next = m_listChain.Count() < m_reflectCount ? FindNext(target.Position()) : nullptr;
  if (!next) return SetStatus(ChainBulletStatus::FlyReached);
  StartNewNode(end, *next);
}

void LightChainBullet::ProcessHitActor(ActorEntity& actor, TSVector dir) {
  const FP pause = m_elemData->m_impactData.m_impcatMinInteravl;
  // Only the latest actor is remembered. With an interval of 0.5 and a hit at 2, the same actor
  // can be hit again from 2.5 on.
  if (m_lastHitActor.Get() == &actor && m_lastHitActorTime + pause > Now()) return;
  m_lastHitActor = actor;
  m_lastHitActorTime = Now();
  Strike(actor, dir, m_elemData->m_impactData, DamageSourceType::SourceLightChain, m_shootData);
}

void LightChainBullet::OnDestroy() {
  // Create doesn't empty this list, so the next use depends on it being done here.
  m_reflectedList.Clear();
  VisualInter = {};
}

}  // namespace BattleCore
