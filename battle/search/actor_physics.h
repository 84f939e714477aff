// Which actors and which cells of the board a ray, a circle, a sector or a box touches. Lists of results keep the
// order of the list that was searched; the dead are left out.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/actor/actor_types.h"
#include "battle/board/battle_map_grid_data.h"
#include "battle/num/ordered_list.h"
#include "battle/search/body_bounds.h"

namespace BattleCore {

class ActorEntityMgr;
enum class SkillDispTargetType : int32_t;

// Whether the shape touches the actor, dead or alive. For searches that test many actors with one shape.
bool CheckOverlap(const ActorRaycastInput& ray, ActorEntity& actor);
bool CheckOverlap(const ActorSphereOverlapInput& circle, ActorEntity& actor);
bool CheckOverlap(const ActorRangeOverlapInput& sector, ActorEntity& actor);
bool CheckOverlap(const BoxVer& box, ActorEntity& actor);
bool CheckOverlap(const ActorSpherecastInput& cast, ActorEntity& actor);

class ActorPhysics {
 public:
  using Actors = OrderedList<ActorEntity*>;
  using Grids = OrderedList<BattleMapGridData*>;

  explicit ActorPhysics(ActorEntityMgr& ownMgr) : m_ownMgr(ownMgr), m_bodies(ownMgr) {}

  // Call it when an actor of this side came, went, moved or grew.
  void OnBodyChanged(ActorEntitySide side) { m_bodies.OnBodyChanged(side); }

  // These search the enemies of a side, or for all other target types the side itself. Casts leave out the caster.
  // A quick look: false only when no shape within this reach of the place touches anybody.
  bool IsAnybodyNear(TSVector place, FP reach, ActorEntitySide side, SkillDispTargetType targetType) const;
  void RaycastActor(TSVector startPos, TSVector dir, FP dist, Actors& listResult, ActorEntitySide side,
                    SkillDispTargetType targetType, ActorRef caster) const;
  void SphereCastActor(TSVector startPos, FP radius, TSVector dir, FP dist, Actors& listResult,
                       ActorEntitySide side, SkillDispTargetType targetType, ActorRef caster,
                       bool isSimpleWorld) const;
  void SphereOverlapActor(TSVector centerPos, FP radius, Actors& listResult, const ActorEntitySideFilter& side,
                          SkillDispTargetType targetType) const;
  void RangeOverlapActor(TSVector centerPos, FP radius, TSVector forward, FP degree, Actors& listResult,
                         const ActorEntitySideFilter& side, SkillDispTargetType targetType) const;
  void BoxOverlapActor(TSVector center, FP width, FP length, TSVector forward, Actors& listResult,
                       const ActorEntitySideFilter& side, SkillDispTargetType targetType) const;

  // The same for cells of the board. A cell is a circle for circles and sectors, and a box for boxes.
  static void SphereOverlapGrid(TSVector centerPos, FP radius, const Grids& gridList, Grids& listResult,
                                TSVector2 gridSize);
  static void RangeOverlapGrid(TSVector centerPos, FP radius, TSVector forward, FP degree, const Grids& gridList,
                               Grids& listResult, TSVector2 gridSize);
  static void BoxOverlapGrid(TSVector center, FP width, FP length, TSVector forward, const Grids& gridList,
                             Grids& listResult, TSVector2 gridSize);

 private:
  template <class Shape>
  void FindActors(const Shape& shape, Actors& listResult, ActorEntitySide side) const;

  ActorEntityMgr& m_ownMgr;
  mutable BodyBounds m_bodies;
};

}  // namespace BattleCore
