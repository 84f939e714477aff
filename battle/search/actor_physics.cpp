#include "battle/search/actor_physics.h"

#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/display/trigger.h"

namespace BattleCore {
bool CheckOverlap(const ActorRaycastInput& ray, ActorEntity& actor) {
  const ActorConfigData& body = actor.ConfigData;
  const TSVector2 center = actor.GetCurCollideCenter();
  if (!body.m_isOverlapByAABB) {
    return CheckLineOverlapCircle(ray.m_pos1, ray.m_pos2, center, body.RuntimeCapusRadius);
  }
  const TSVector2 size(2 * body.RuntimeCapusRadius, body.RuntimeCapusHeight);
  return CheckLineOverlapAABBBox(ray.m_pos1, ray.m_pos2, center, size);
}

bool CheckOverlap(const ActorSphereOverlapInput& circle, ActorEntity& actor) {
  return circle.Touches(actor.GetCurCollideCenter(), actor.ConfigData.RuntimeCapusRadius);
}

bool CheckOverlap(const ActorRangeOverlapInput& sector, ActorEntity& actor) {
  return sector.Touches(actor.GetCurCollideCenter(), actor.ConfigData.RuntimeCapusRadius,
                        actor.transform.Position2d());
}

bool CheckOverlap(const BoxVer& box, ActorEntity& actor) {
  if (actor.ConfigData.m_isOverlapByAABB) return CheckBoxOverlapAABBBox(box, actor.GetCurCollideAABBox());
  return CheckBoxOverlapCircle(box, actor.GetCurCollideCenter(), actor.ConfigData.RuntimeCapusRadius);
}

bool CheckOverlap(const ActorSpherecastInput& cast, ActorEntity& actor) {
  if (CheckOverlap(cast.m_boxCheck, actor)) return true;
  return !cast.m_isSimpleWorld &&
         (CheckOverlap(cast.m_startSphere, actor) || CheckOverlap(cast.m_endSphere, actor));
}

namespace {

template <class Shape>
void FindActors(const Shape& shape, const ActorPhysics::Actors& candidates, ActorPhysics::Actors& listResult) {
  for (ActorEntity* actor : candidates.Items()) {
    if (!actor->IsDied() && CheckOverlap(shape, *actor)) listResult.Add(actor);
  }
}

template <class Shape>
void FindOthers(const Shape& shape, const ActorPhysics::Actors& candidates, ActorRef caster,
                ActorPhysics::Actors& listResult) {
  for (ActorEntity* actor : candidates.Items()) {
    if (!(caster == actor) && !actor->IsDied() && CheckOverlap(shape, *actor)) listResult.Add(actor);
  }
}

template <class Test>
void FindGrids(const ActorPhysics::Grids& gridList, ActorPhysics::Grids& listResult, Test&& touches) {
  listResult.Clear();
  for (BattleMapGridData* grid : gridList.Items()) {
    if (touches(OnGround(grid->GridPos))) listResult.Add(grid);
  }
}

}  // namespace

const ActorPhysics::Actors& ActorPhysics::Candidates(ActorEntitySide side, SkillDispTargetType targetType) const {
  const bool enemies = targetType == SkillDispTargetType::SkillTargetEnemy;
  return m_ownMgr.GetAllActorsBySide(enemies ? ActorEntityHelper::GetEnemySides(side) : side);
}

void ActorPhysics::RaycastActor(TSVector startPos, TSVector dir, FP dist, Actors& listResult, ActorEntitySide side,
                                SkillDispTargetType targetType, ActorRef caster) const {
  listResult.Clear();
  const Actors& candidates = Candidates(side, targetType);
  if (!candidates.Empty()) FindOthers(ActorRaycastInput(startPos, dir, dist), candidates, caster, listResult);
}

void ActorPhysics::SphereCastActor(TSVector startPos, FP radius, TSVector dir, FP dist, Actors& listResult,
                                   ActorEntitySide side, SkillDispTargetType targetType, ActorRef caster,
                                   bool isSimpleWorld) const {
  listResult.Clear();
  const Actors& candidates = Candidates(side, targetType);
  if (candidates.Empty()) return;
  FindOthers(ActorSpherecastInput(startPos, radius, dir, dist, isSimpleWorld), candidates, caster, listResult);
}

void ActorPhysics::SphereOverlapActor(TSVector centerPos, FP radius, Actors& listResult,
                                      const ActorEntitySideFilter& side, SkillDispTargetType targetType) const {
  listResult.Clear();
  FindActors(ActorSphereOverlapInput(centerPos, radius), Candidates(side.m_side, targetType), listResult);
}

void ActorPhysics::RangeOverlapActor(TSVector centerPos, FP radius, TSVector forward, FP degree,
                                     Actors& listResult, const ActorEntitySideFilter& side,
                                     SkillDispTargetType targetType) const {
  listResult.Clear();
  const Actors& candidates = Candidates(side.m_side, targetType);
  if (candidates.Empty()) return;
  FindActors(ActorRangeOverlapInput(centerPos, radius, forward, degree), candidates, listResult);
}

void ActorPhysics::BoxOverlapActor(TSVector center, FP width, FP length, TSVector forward, Actors& listResult,
                                   const ActorEntitySideFilter& side, SkillDispTargetType targetType) const {
  listResult.Clear();
  const Actors& candidates = Candidates(side.m_side, targetType);
  if (!candidates.Empty()) FindActors(MakeBoxVer(center, width, length, forward), candidates, listResult);
}

void ActorPhysics::SphereOverlapGrid(TSVector centerPos, FP radius, const Grids& gridList, Grids& listResult,
                                     TSVector2 gridSize) {
  const ActorSphereOverlapInput circle(centerPos, radius);
  FindGrids(gridList, listResult, [&](TSVector2 cell) { return circle.Touches(cell, gridSize.x / 2); });
}

void ActorPhysics::RangeOverlapGrid(TSVector centerPos, FP radius, TSVector forward, FP degree,
                                    const Grids& gridList, Grids& listResult, TSVector2 gridSize) {
  const ActorRangeOverlapInput sector(centerPos, radius, forward, degree);
  FindGrids(gridList, listResult, [&](TSVector2 cell) { return sector.Touches(cell, gridSize.x / 2, cell); });
}

void ActorPhysics::BoxOverlapGrid(TSVector center, FP width, FP length, TSVector forward, const Grids& gridList,
                                  Grids& listResult, TSVector2 gridSize) {
  const BoxVer box = MakeBoxVer(center, width, length, forward);
  FindGrids(gridList, listResult, [&](TSVector2 cell) { return CheckBoxOverlapAABBBox(box, cell, gridSize); });
}

}  // namespace BattleCore
