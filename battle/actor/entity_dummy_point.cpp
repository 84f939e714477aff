/*
 * Works out where on an actor a shot starts. The point gives a height above the actor's position,
 * and skill data adds an offset, which may depend on the direction of the model and is mirrored
 * for players with a flipped board.
 */
#include "battle/actor/entity_dummy_point.h"

#include "battle/actor/actor_entity.h"
#include "battle/display/bullet.h"
#include "battle/display/shoot_point.h"
#include "battle/player/battle_player.h"

namespace BattleCore {
namespace {

// A template, since both kinds of skill data have the same fields but no common type here. The
// model's offset replaces the given one and isn't added to it.
template <class Position>
TSVector OffsetForModel(const Position& posData, ActorModelForward forward, TSVector offset) {
  if (!posData.m_openModelForwardOffset) return offset;
  switch (forward) {
    case ActorModelForward::RIGHT_UP: return posData.m_posOffsetRightUp;
    case ActorModelForward::RIGHT_DOWN: return posData.m_posOffsetRightDown;
    case ActorModelForward::LEFT_UP: return posData.m_posOffsetLeftUp;
    case ActorModelForward::LEFT_DOWN: return posData.m_posOffsetLeftDown;
    default: return offset;
  }
}

}  // namespace

void EntityDummyPoint::Awake() {
  m_headHeight = m_actor.ConfigData.RuntimeCapusHeight;
  m_weaponHeight = m_actor.ConfigData.RuntimeGrabWeaponHeight;
}

FP EntityDummyPoint::HeightOf(SkillCoreDummyPoint dmPoint) const {
  switch (dmPoint) {
    case SkillCoreDummyPoint::DM_ACTOR_S_BREAST: return m_headHeight * FP::Half;
    case SkillCoreDummyPoint::DM_ACTOR_S_HEAD: return m_headHeight;
    case SkillCoreDummyPoint::DM_BATTLE_WEAPON_HEIGHT: return m_weaponHeight;
    default: return FP::Zero;
  }
}

TSVector EntityDummyPoint::Flipped(TSVector offset) const {
  if (m_actor.OwnPlayer->FlipY) offset.z = -offset.z;
  return offset;
}

TSVector EntityDummyPoint::GetDummyPosition(SkillCoreDummyPoint dmPoint) const {
  // The height is flipped but doesn't turn with the actor. A head at height 2 lies at z + 2, or at
  // z - 2 for a flipped player.
  return m_actor.Position() + Flipped({0, 0, HeightOf(dmPoint)});
}

TSVector EntityDummyPoint::GetDummyPosition(SkillCoreDummyPoint dmPoint, TSVector offset, bool isGlobal) const {
  const TSVector base = GetDummyPosition(dmPoint);
  // A local offset is flipped first and then turned; a global one is added unchanged, even for a
  // flipped player.
  return isGlobal ? base + offset : base + m_actor.transform.TransformVector(Flipped(offset));
}

TSVector EntityDummyPoint::GetDummyPosition(const SkillBulletPosition& posData, TSVector offset) const {
  offset = OffsetForModel(posData, m_actor.ModelForward, offset);
  return GetDummyPosition(posData.m_shootPoint, offset, posData.m_isGlobalPos);
}

TSVector EntityDummyPoint::GetDummyPosition(const SkillShootPointPosition& posData, TSVector offset) const {
  offset = OffsetForModel(posData, m_actor.ModelForward, offset);
  // Comes after the model's choice, so a replaced offset is mirrored as well: x = 3 becomes -3.
  if (posData.m_bMonsterLeftFlip && m_actor.IsMoveToLeft) offset.x = -offset.x;
  return GetDummyPosition(posData.m_shootPoint, offset, posData.m_isGlobalPos);
}

}  // namespace BattleCore
