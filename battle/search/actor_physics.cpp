/*
 * Finds the actors or board cells that a shape touches. The public searches build the shape,
 * choose the side and clear the result. FindActors then takes the shape's bounds, lets m_bodies
 * propose the actors near them, and puts the living ones through the exact CheckOverlap for that
 * shape. Cells have no such index, so FindGrids tests each one it is given.
 */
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
  // The radius is half the width, but the height is already the full depth: radius 0.5 and height
  // 2 give a box of 1 by 2.
  const TSVector2 size(2 * body.RuntimeCapusRadius, body.RuntimeCapusHeight);
  return CheckLineOverlapAABBBox(ray.m_pos1, ray.m_pos2, center, size);
}

// The body counts as a circle here even when m_isOverlapByAABB is set. The sector test does the
// same.
bool CheckOverlap(const ActorSphereOverlapInput& circle, ActorEntity& actor) {
  return circle.Touches(actor.GetCurCollideCenter(), actor.ConfigData.RuntimeCapusRadius);
}

bool CheckOverlap(const ActorRangeOverlapInput& sector, ActorEntity& actor) {
  // The sector needs two points, the centre of the body and the position of the actor. For a cell
  // of the board both are the same.
  return sector.Touches(actor.GetCurCollideCenter(), actor.ConfigData.RuntimeCapusRadius,
                        actor.transform.Position2d());
}

bool CheckOverlap(const BoxVer& box, ActorEntity& actor) {
  if (actor.ConfigData.m_isOverlapByAABB) return CheckBoxOverlapAABBBox(box, actor.GetCurCollideAABBox());
  return CheckBoxOverlapCircle(box, actor.GetCurCollideCenter(), actor.ConfigData.RuntimeCapusRadius);
}

bool CheckOverlap(const ActorSpherecastInput& cast, ActorEntity& actor) {
  if (CheckOverlap(cast.m_boxCheck, actor)) return true;
  // The end circles only add to the box tested above. A simple cast leaves them out, and its
  // bounds are then those of the box alone.
  return !cast.m_isSimpleWorld &&
         (CheckOverlap(cast.m_startSphere, actor) || CheckOverlap(cast.m_endSphere, actor));
}

namespace {

ActorEntitySide SideOf(ActorEntitySide side, SkillDispTargetType targetType) {
  return targetType == SkillDispTargetType::SkillTargetEnemy ? ActorEntityHelper::GetEnemySides(side) : side;
}

template <class Test>
void FindGrids(const ActorPhysics::Grids& gridList, ActorPhysics::Grids& listResult, Test&& touches) {
  // The result is cleared before the first cell is read, so gridList and listResult must be two
  // different lists.
  listResult.Clear();
  for (BattleMapGridData* grid : gridList.Items()) {
    if (touches(OnGround(grid->GridPos))) listResult.Add(grid);
  }
}

}  // namespace

// Adds to the result without clearing it; the public searches do that first.
template <class Shape>
void ActorPhysics::FindActors(const Shape& shape, Actors& listResult, ActorEntitySide side) const {
  const std::span<ActorEntity* const> candidates = m_ownMgr.GetAllActorsBySide(side).Items();
  // The index i counts in the side's list as it was when m_bodies last read it. OnBodyChanged must
  // therefore follow each change to that list, or bounds and candidates no longer belong together.
  m_bodies.ForEachNear(side, BoundsOf(shape), [&](size_t i) {
    if (!candidates[i]->IsDied() && CheckOverlap(shape, *candidates[i])) listResult.Add(candidates[i]);
  });
}

bool ActorPhysics::IsAnybodyNear(TSVector place, FP reach, ActorEntitySide side,
                                 SkillDispTargetType targetType) const {
  // Compares strips only, neither the exact bounds nor whether the actor has died. So true may
  // still mean that a full search finds nobody.
  return m_bodies.IsAnybodyNear(SideOf(side, targetType), BoundsAround(place, reach));
}

void ActorPhysics::RaycastActor(TSVector startPos, TSVector dir, FP dist, Actors& listResult, ActorEntitySide side,
                                SkillDispTargetType targetType, ActorRef caster) const {
  listResult.Clear();
  FindActors(ActorRaycastInput(startPos, dir, dist), listResult, SideOf(side, targetType));
  // A search of the caster's own side can hit the caster itself, so it is taken out afterwards.
  if (caster) listResult.Remove(caster.Get());
}

void ActorPhysics::SphereCastActor(TSVector startPos, FP radius, TSVector dir, FP dist, Actors& listResult,
                                   ActorEntitySide side, SkillDispTargetType targetType, ActorRef caster,
                                   bool isSimpleWorld) const {
  listResult.Clear();
  FindActors(ActorSpherecastInput(startPos, radius, dir, dist, isSimpleWorld), listResult,
             SideOf(side, targetType));
  if (caster) listResult.Remove(caster.Get());
}

void ActorPhysics::SphereOverlapActor(TSVector centerPos, FP radius, Actors& listResult,
                                      const ActorEntitySideFilter& side, SkillDispTargetType targetType) const {
  listResult.Clear();
  FindActors(ActorSphereOverlapInput(centerPos, radius), listResult, SideOf(side.m_side, targetType));
}

void ActorPhysics::RangeOverlapActor(TSVector centerPos, FP radius, TSVector forward, FP degree,
                                     Actors& listResult, const ActorEntitySideFilter& side,
                                     SkillDispTargetType targetType) const {
  listResult.Clear();
  FindActors(ActorRangeOverlapInput(centerPos, radius, forward, degree), listResult,
             SideOf(side.m_side, targetType));
}

void ActorPhysics::BoxOverlapActor(TSVector center, FP width, FP length, TSVector forward, Actors& listResult,
                                   const ActorEntitySideFilter& side, SkillDispTargetType targetType) const {
  listResult.Clear();
  FindActors(MakeBoxVer(center, width, length, forward), listResult, SideOf(side.m_side, targetType));
}

void ActorPhysics::SphereOverlapGrid(TSVector centerPos, FP radius, const Grids& gridList, Grids& listResult,
                                     TSVector2 gridSize) {
  const ActorSphereOverlapInput circle(centerPos, radius);
  // The cell's radius is half its width, and gridSize.y plays no part: a cell of 1 by 2 counts as
  // a circle of radius 0.5.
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
  // Here both sides of the cell count, because box against box needs no radius.
  FindGrids(gridList, listResult, [&](TSVector2 cell) { return CheckBoxOverlapAABBBox(box, cell, gridSize); });
}

}  // namespace BattleCore
