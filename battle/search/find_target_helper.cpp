/*
 * Chooses whom a skill or weapon hits. FindTargetBySeleEnemyParam gathers candidates by shape,
 * narrows and sorts them, and lets SelectTargets fill the result: taunting actors first, then
 * bosses, the last target, and the rest by the select type. The stages work on one shared list,
 * m_findList, whose order carries the sorting from one stage to the next. Aim finally stores the
 * first result in the caster, where a later search can prefer it. The functions at the end are
 * simpler searches around a point, and most of them go through ForEachInReach.
 */
#include "battle/search/find_target_helper.h"

#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/pet_config_mgr.h"
#include "battle/display/trigger.h"
#include "battle/move/actor_move_cmpt.h"
#include "battle/search/actor_physics.h"
#include "battle/shot/skill_entity_impact_cmpt.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {
namespace {

TSVector DirectionOf(ActorModelForward forward) {
  switch (forward) {
    case ActorModelForward::RIGHT_UP: return {1, 0, 1};
    case ActorModelForward::RIGHT_DOWN: return {1, 0, -1};
    case ActorModelForward::LEFT_UP: return {-1, 0, 1};
    case ActorModelForward::LEFT_DOWN: return {-1, 0, -1};
    default: return TSVector::forward;
  }
}

// Pets count as heroes.
bool IsActorType(const ActorEntity& actor, int32_t wanted) {
  // This works one way only: who wants heroes also gets pets, but who wants pets gets no heroes.
  const ActorEntityType type = actor.ActorType();
  return static_cast<int32_t>(type) == wanted ||
         (type == ActorEntityType::ePet && wanted == static_cast<int32_t>(ActorEntityType::eGamePlayer));
}

bool IsBossLike(const ActorEntity& actor) { return actor.IsBoss() || actor.IsElite() || actor.IsWorldBoss(); }

template <class F>
void RemoveIf(FindTargetHelper::Actors& list, F&& isUnwanted) {
  // Goes from the back, because RemoveAt moves the later entries forward and a walk from the front
  // would skip one. The others keep their order, which the sorting relies on.
  for (int32_t i = list.Count() - 1; i >= 0; --i) {
    if (isUnwanted(*list[i])) list.RemoveAt(i);
  }
}

// Whether the caster aims its weapon at something already, so that no target is preferred.
bool CheckHaveControlShootDirOrLockTarget(const ActorEntity& caster, uint32_t skillId) {
  // Aiming by hand concerns the weapon alone; for any other skill the preferences stay in force.
  if (skillId != caster.WeaponSkillId || !caster.Caster) return false;
  TSVector aim;
  return caster.Caster->TryGetShootPoint(aim) ||
         !ActorEntityHelper::IsDied(caster.Caster->GetLockActorEntity(skillId));
}

}  // namespace

// The result is cleared only in SelectTargets, which needs a candidate. When nobody is left,
// entries that the caller had in the list stay there.
void FindTargetHelper::FindTargetBySeleEnemyParam(const TargetSearch& search, Actors& result) {
  const SearchTargetParam& param = search.param;
  const int32_t wanted = search.searchCount;
  m_findList.Clear();
  FindCandidates(search);
  if (param.m_targetActorType != 0) {
    RemoveIf(m_findList, [&](const ActorEntity& each) { return !IsActorType(each, param.m_targetActorType); });
  }
  const bool anyFound = !m_findList.Empty();
  // Flyers are dropped, not just put behind the others, so a search that meets only flyers is left
  // with no candidate.
  if (param.m_groundPriority) RemoveIf(m_findList, [](const ActorEntity& each) { return each.CanFly(); });
  // A hero's second search over the whole screen would come now. It never finds anybody, so the list becomes
  // empty.
  if (search.caster.ActorType() == ActorEntityType::eGamePlayer && anyFound &&
      ((m_findList.Count() < wanted && param.m_fillTargetIgnoreDis) ||
       (wanted >= 2 && param.m_targetSelectType == SkillDispFindTargetType::FindRand))) {
    m_findList.Clear();
  }
  // Must come before SelectTargets, since SelectNear and SelectRandom take entry 0 for the
  // nearest. The filter in between does not change the order.
  if (param.m_targetSelectType == SkillDispFindTargetType::FindNear || param.m_firstNear) {
    // The sort gets one threshold, and its source depends on the sort type.
    const FP dis = param.m_sortType == FindNearSortType::SortByZAndMid ? param.m_midThresold : param.m_maxDis;
    SortActorEntityByFindNearest(search.caster, search.skillId, m_findList, search.centerPos, param.m_sortType,
                                 {dis, param.m_midPriorityRadius, param.m_shootForwardPriorityThresold}, wanted);
  }
  FilterCandidates(search);
  if (!m_findList.Empty()) SelectTargets(search, result);
  if (!param.m_eliminateTriggerTargetitSelf || !param.m_fillTarget || !search.ignoreList) return;
  // If nobody else was found, the first ignored actor is the target after all, and Fill repeats
  // it: with 3 wanted and A ignored the result is A, A, A. Aim is not called for it.
  if (result.Empty() && !search.ignoreList->Empty()) result.Add((*search.ignoreList)[0]);
  Fill(wanted, result);
}

FP FindTargetHelper::SearchRadius(const TargetSearch& search) const {
  // A negative radius stands for no limit, and FindCandidates then goes through the side's list
  // instead of testing a shape.
  if (search.ignoreDis) return -1;
  if (!search.caster.SkillAttr) return search.param.m_distance;
  const FP range = ActorAttrHelper::GetFinalAttr(search.caster, ActorAttrDataType::ShootRange, search.skillId,
                                                 search.subSkillId);
  // The attribute is a share added to the distance: 0.2 on a distance of 5 gives 6.
  return (FP::One + range) * search.param.m_distance;
}

void FindTargetHelper::FindCandidates(const TargetSearch& search) {
  const SearchTargetParam& param = search.param;
  const ActorPhysics& physics = m_ownMgr.Physics();
  const ActorEntitySideFilter side(search.caster.Side, param.m_targetType == SearchTargetType::SkillTargetEnemy);
  const TSVector direction =
      param.m_useEntityForward ? DirectionOf(search.caster.ModelForward) : TSVector::forward;
  m_shapeList.Clear();
  // The attribute enlarges both width and length of the box. The box does not ask SearchRadius, so
  // ignoreDis has no effect on it. A range type other than these two finds nobody.
  if (param.m_selectRangeType == SkillElemRuleSelectRangeType::ActorRect) {
    const FP size = FP::One + ActorAttrHelper::GetFinalAttr(search.caster, ActorAttrDataType::ShootRange,
                                                            search.skillId, search.subSkillId);
    physics.BoxOverlapActor(search.centerPos, param.m_width * size, param.m_length * size, direction, m_shapeList,
                            side, SkillDispTargetType::SkillTargetEnemy);
  } else if (param.m_selectRangeType == SkillElemRuleSelectRangeType::ActorRange) {
    const FP radius = SearchRadius(search);
    const SkillDispTargetType kind = param.m_targetType == SearchTargetType::SkillTargetEnemy
                                         ? SkillDispTargetType::SkillTargetEnemy
                                         : SkillDispTargetType::SkillTargetPlayer;
    if (radius < FP::Zero) {
      FindNearActorBySide(search.centerPos, side, radius, search.forSkillTarget, search.ignoreList, m_shapeList);
    } else if (param.m_degree >= 360) {
      physics.SphereOverlapActor(search.centerPos, radius, m_shapeList, side, kind);
    } else {
      physics.RangeOverlapActor(search.centerPos, radius, direction, param.m_degree, m_shapeList, side, kind);
    }
  }
  for (ActorEntity* actor : m_shapeList) {
    // The shape searches know nothing of the ignore list, so it is applied here for all of them.
    if (!search.ignoreList || !search.ignoreList->Contains(actor)) m_findList.Add(actor);
  }
}

// Adds to the result without clearing it, in the order of the side's list.
void FindTargetHelper::FindNearActorBySide(TSVector centerPos, const ActorEntitySideFilter& side, FP distance,
                                           bool forSkillTarget, const Actors* ignoreList, Actors& result) {
  m_sides.Clear();
  m_ownMgr.GetAllActorsBySide(side, m_sides);
  while (m_sides.MoveNext()) {
    ActorEntity* actor = m_sides.Current();
    if (forSkillTarget && !ActorEntityHelper::CanBeSelectAsTarget(actor)) continue;
    if (ignoreList && ignoreList->Contains(actor)) continue;
    // A distance of zero or less means no limit. Otherwise squares are compared, and the limit
    // itself is outside: for 5 the square must be below 25. Positions count here, not the size of
    // bodies as in the shape tests.
    if (distance <= FP::Zero || TSVector::DistanceSquare(actor->Position(), centerPos) < distance * distance) {
      result.Add(actor);
    }
  }
}

void FindTargetHelper::FilterCandidates(const TargetSearch& search) {
  const SearchTargetParam& param = search.param;
  // A wanted type of 0 means any type. Without this return, IsWantedKind would take the 0 for a
  // type to compare with.
  if (param.m_targetType == SearchTargetType::SkillTargetEnemy && param.m_targetActorType == 0) return;
  RemoveIf(m_findList, [&](const ActorEntity& each) { return !IsWantedKind(search, each); });
}

bool FindTargetHelper::IsWantedKind(const TargetSearch& search, const ActorEntity& actor) const {
  const SearchTargetParam& param = search.param;
  const ConfigSet& cfg = *m_ownMgr.Context().cfg;
  const auto magicType = static_cast<uint32_t>(param.m_targetMagicType);
  const bool isCaster = actor.ActorID == search.caster.ActorID;
  switch (param.m_targetType) {
    case SearchTargetType::SkillTargetEnemy: return !isCaster && IsActorType(actor, param.m_targetActorType);
    case SearchTargetType::SkillTargetPlayer:
      // Asks for the type itself, so pets do not count as heroes here as they do in IsActorType.
      return !isCaster && actor.ActorType() == ActorEntityType::eGamePlayer;
    case SearchTargetType::SkillTargetTeamExclPlayer: {
      // Takes plants only, and the caster is not left out if it is a plant itself.
      if (actor.ActorType() != ActorEntityType::ePlant) return false;
      const auto* plant = cfg.Plant.GetPlantCfg(static_cast<int32_t>(actor.ActorConfigId()));
      // Magic type 0 accepts any plant, even one without a row in the table. Any other value needs
      // a row with the same type. Pets follow the same rule below.
      return magicType == 0 || (plant && plant->MagicType == magicType);
    }
    case SearchTargetType::SkillTargetPet: {
      if (isCaster || actor.ActorType() != ActorEntityType::ePet) return false;
      const auto* pet = cfg.Pet.GetPetBaseConfig(actor.ActorConfigId());
      return magicType == 0 || (pet && pet->MagicType == magicType);
    }
    default: return true;
  }
}

void FindTargetHelper::SelectTargets(const TargetSearch& search, Actors& result) {
  // The shape searches test neither of these, so this is where actors that cannot take a hit or be
  // selected drop out.
  RemoveIf(m_findList, [](ActorEntity& each) {
    return !each.GetCmpt<SkillEntityImpactCmpt>() || !ActorEntityHelper::CanBeSelectAsTarget(each);
  });
  result.Clear();
  TakeTaunting(result);
  TakeBosses(search, result);
  TakeLastTarget(search, result);
  // This can be negative: with one target wanted and two taunting actors it is -1. The steps below
  // then add nobody, but both taunting actors stay in the result.
  const int32_t left = search.searchCount - result.Count();
  switch (search.param.m_targetSelectType) {
    case SkillDispFindTargetType::FindNear: SelectNear(search, left, result); break;
    case SkillDispFindTargetType::FindRand: SelectRandom(search, left, result); break;
    case SkillDispFindTargetType::MinHp:
      Sort(m_findList, &FindTargetHelper::ByMinHp);
      Append(left, result);
      break;
    case SkillDispFindTargetType::MaxHp:
      Sort(m_findList, &FindTargetHelper::ByMaxHp);
      Append(left, result);
      break;
    case SkillDispFindTargetType::FindDisMainActor:
      Sort(m_findList, &FindTargetHelper::ByPathCount);
      Append(left, result);
      break;
  }
  // Filling adds only at the end, so the first result, which Aim uses, stays the one with the
  // highest priority.
  if (search.param.m_fillTarget) Fill(search.searchCount, result);
  if (!result.Empty()) Aim(search, result);
}

// Moves a candidate to the result, so later steps cannot choose it again. Append, in contrast,
// only copies.
void FindTargetHelper::Take(int32_t index, Actors& result) {
  result.Add(m_findList[index]);
  m_findList.RemoveAt(index);
}

// Adds the first candidates to the result. They stay candidates.
void FindTargetHelper::Append(int32_t count, Actors& result) const {
  for (int32_t i = 0; i < std::min(count, m_findList.Count()); ++i) result.Add(m_findList[i]);
}

void FindTargetHelper::TakeTaunting(Actors& result) {
  // Goes backwards because Take removes entries. Taunting actors therefore come out in reverse:
  // those at 1 and 4 are added as 4, 1. The wanted number does not limit them.
  for (int32_t i = m_findList.Count() - 1; i >= 0; --i) {
    if (m_findList[i]->BuffMgr->IsBuffStateSet(BuffStateID::BUFF_STATE_TAUNT)) Take(i, result);
  }
}

// Bosses stay candidates, so they can be found again: they are then aimed at twice.
void FindTargetHelper::TakeBosses(const TargetSearch& search, Actors& result) {
  // Whoever aims the weapon by hand or has locked a living target is not drawn away to a boss.
  if (!search.param.m_bossPriority || CheckHaveControlShootDirOrLockTarget(search.caster, search.skillId)) return;
  const FP reach = search.param.m_bossPriorityDis;
  int32_t left = search.searchCount;
  for (ActorEntity* actor : m_findList) {
    if (!IsBossLike(*actor)) continue;
    if (left-- <= 0) return;
    // Only the distance along z counts, and a reach of zero or less means no limit.
    if (reach <= FP::Zero || FP::Abs(actor->Position().z - search.caster.Position().z) <= reach) result.Add(actor);
  }
}

void FindTargetHelper::TakeLastTarget(const TargetSearch& search, Actors& result) {
  const ActorRef last = search.caster.MainLockTarget();
  if (result.Count() >= search.searchCount || !search.param.m_firstLastTarget || !last) return;
  // The last target must still be a candidate. If it has left the range or was filtered out, it is
  // not kept.
  const int32_t index = m_findList.IndexOf(last.Get());
  if (index >= 0) Take(index, result);
}

// Candidates about as deep as the first one have the same chance.
void FindTargetHelper::SelectNear(const TargetSearch& search, int32_t left, Actors& result) {
  if (search.param.m_sortType == FindNearSortType::SortByZ && left > 0 && !m_findList.Empty()) {
    const FP depth = m_findList[0]->Position().z;
    int32_t near = 0;
    for (const ActorEntity* actor : m_findList) {
      // Only the number is kept, and the draw covers that many entries from the front, so the list
      // must be sorted by depth. Depths 3, 3.05 and 4 with a m_maxDis of 0.1 give 2, and one of
      // the first two is taken.
      near += FP::Abs(actor->Position().z - depth) < search.param.m_maxDis;
    }
    // The count is 0 when m_maxDis is zero or less, as not even the first candidate is then below
    // it. The first is taken without a draw.
    Take(near == 0 ? 0 : m_ownMgr.Context().Next(0, near), result);
    --left;
  }
  Append(left, result);
}

void FindTargetHelper::SelectRandom(const TargetSearch& search, int32_t left, Actors& result) {
  int32_t i = 0;
  if (search.param.m_firstNear && left > 0 && !m_findList.Empty()) {
    Take(0, result);
    // The nearest one fills the first of the wanted places, so the loop draws one less.
    i = 1;
  }
  for (; i < left && !m_findList.Empty(); ++i) {
    // Each pick leaves the list, so nobody is drawn twice. A single remaining candidate is taken
    // without a draw.
    Take(m_findList.Count() > 1 ? m_ownMgr.Context().Next(0, m_findList.Count()) : 0, result);
  }
}

// Repeats the found targets from the first one on, until there are `count`.
void FindTargetHelper::Fill(int32_t count, Actors& result) {
  if (result.Empty()) return;
  // The missing number is fixed before the loop, which also reads entries it has added itself: A,
  // B with a count of 5 becomes A, B, A, B, A. A result that is long enough stays as it is.
  for (int32_t i = 0, missing = count - result.Count(); i < missing; ++i) result.Add(result[i]);
}

void FindTargetHelper::Aim(const TargetSearch& search, const Actors& result) {
  ActorEntity& caster = search.caster;
  const bool isWeapon = search.skillId == caster.WeaponSkillId;
  if (isWeapon) caster.SetShootTarget(result[0]);
  // Other skills leave the caster's aim alone, except those of pets, which may set the main lock.
  if (!isWeapon && caster.ActorType() != ActorEntityType::ePet) return;
  // An existing main lock is kept unless the parameters ask for a new one. TakeLastTarget reads it
  // in later searches.
  if (!caster.MainLockTarget() || search.param.m_firstResultSetAsMainLockTarget)
    caster.SetMainLockTarget(result[0]);
}

template <class F>
void FindTargetHelper::ForEachInReach(TSVector centerPos, const ActorEntitySideFilter& side, FP distance,
                                      ActorRef ignore, F&& call) {
  m_shapeList.Clear();
  FindNearActorBySide(centerPos, side, distance, true, nullptr, m_shapeList);
  // The call must not start another search of this helper, because that would clear m_shapeList
  // during the walk.
  for (ActorEntity* actor : m_shapeList) {
    if (actor != ignore.Get()) call(*actor);
  }
}

ActorEntity* FindTargetHelper::FindNearRandomActor(TSVector centerPos, const ActorEntitySideFilter& side,
                                                   FP distance, ActorRef ignore) {
  m_findList.Clear();
  ForEachInReach(centerPos, side, distance, ignore, [&](ActorEntity& actor) { m_findList.Add(&actor); });
  // Everybody in reach has the same chance, however near. The draw happens even for a single
  // actor.
  return m_findList.Empty() ? nullptr : m_findList[m_ownMgr.Context().Next(0, m_findList.Count())];
}

ActorEntity* FindTargetHelper::FindNearActorByHP(TSVector centerPos, const ActorEntitySideFilter& side,
                                                 FP distance, ActorRef ignore, bool isMaxHP) {
  ActorEntity* best = nullptr;
  ForEachInReach(centerPos, side, distance, ignore, [&](ActorEntity& actor) {
    const int32_t hp = actor.Data->Hp();
    // On equal health the earlier actor in the side's list stays.
    if (!best || (isMaxHP ? hp > best->Data->Hp() : hp < best->Data->Hp())) best = &actor;
  });
  return best;
}

ActorEntity* FindTargetHelper::FindNearActorByDisMainActor(TSVector centerPos, const ActorEntitySideFilter& side,
                                                           FP distance, ActorRef ignore) {
  ActorEntity* best = nullptr;
  ForEachInReach(centerPos, side, distance, ignore, [&](ActorEntity& actor) {
    // Leaves out actors without a MoveCmpt, so the comparison below can read that of the best one
    // unchecked.
    if (!actor.MoveCmpt) return;
    if (!best || actor.MoveCmpt->GetRealMovecPathCount() > best->MoveCmpt->GetRealMovecPathCount()) best = &actor;
  });
  return best;
}

ActorEntity* FindTargetHelper::FindNearActorBySide(TSVector centerPos, const ActorEntitySideFilter& side) {
  ActorEntity* best = nullptr;
  FP nearest;
  // A distance of 0 means no limit, so the whole side is compared.
  ForEachInReach(centerPos, side, 0, {}, [&](ActorEntity& actor) {
    const FP distance = TSVector::DistanceSquare(actor.Position(), centerPos);
    // The first actor is taken before nearest is read, as it has no meaningful value until then.
    // On equal distance the earlier actor stays.
    if (best && distance >= nearest) return;
    best = &actor;
    nearest = distance;
  });
  return best;
}

void FindTargetHelper::FindNearActor(ActorEntity& caster, TSVector centerPos, const ActorEntitySideFilter& side,
                                     FP distance, int32_t targetNum, ActorRef ignoreActor, bool forSkillTarget,
                                     bool getAll, FindNearSortType type, Actors& result) {
  result.Clear();
  // Outside the skill editor only a distance of -1, the whole side, is served; any other gives an
  // empty list.
  if (!m_ownMgr.Context().IsSkillEditor && distance != -1) return;
  FindNearActorBySide(centerPos, side, distance, forSkillTarget, nullptr, result);
  if (ignoreActor) result.Remove(ignoreActor.Get());
  // The sort must come before the cut below, which drops entries from the end until targetNum are
  // left. A negative targetNum counts as 0, and getAll keeps the whole sorted list.
  SortActorEntityByFindNearest(caster, 0, result, centerPos, type, {FP::EN1}, targetNum);
  while (!getAll && result.Count() > std::max(0, targetNum)) result.RemoveLast();
}

}  // namespace BattleCore
