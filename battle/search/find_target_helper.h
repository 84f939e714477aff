// Finds the targets of skills, bullets, lasers and chains. The targets, their order and every draw on the way are
// part of the battle's result. No search may begin while another one runs.
#pragma once

#include "battle/actor/actor_entity.h"
#include "battle/display/hit.h"
#include "battle/num/multi_list.h"

namespace BattleCore {

class ActorEntityMgr;

struct TargetSearch {
  using Actors = OrderedList<ActorEntity*>;

  ActorEntity& caster;
  TSVector centerPos;
  const SearchTargetParam& param;
  uint32_t skillId = 0;
  uint32_t subSkillId = 0;
  int32_t searchCount = 1;
  const Actors* ignoreList = nullptr;  // as a rule, the actors that triggered the search
  bool ignoreDis = false;              // search the whole side
  bool forSkillTarget = false;         // with `ignoreDis`: only actors that can be selected
};

class FindTargetHelper {
 public:
  using Actors = TargetSearch::Actors;

  explicit FindTargetHelper(ActorEntityMgr& ownMgr) : m_ownMgr(ownMgr) {}

  // Finds up to `searchCount` targets, some of them twice when the parameters say so. `result` keeps its entries
  // when nobody is in reach.
  void FindTargetBySeleEnemyParam(const TargetSearch& search, Actors& result);

  // These find one actor of the sides, or null. A distance of 0 or less has no limit.
  ActorEntity* FindNearRandomActor(TSVector centerPos, const ActorEntitySideFilter& side, FP distance,
                                   ActorRef ignore);
  ActorEntity* FindNearActorByHP(TSVector centerPos, const ActorEntitySideFilter& side, FP distance,
                                 ActorRef ignore, bool isMaxHP);
  // The actor with the longest way still to go.
  ActorEntity* FindNearActorByDisMainActor(TSVector centerPos, const ActorEntitySideFilter& side, FP distance,
                                           ActorRef ignore);
  ActorEntity* FindNearActorBySide(TSVector centerPos, const ActorEntitySideFilter& side);
  // The nearest actors of the whole side. A `distance` other than -1 finds nobody outside the skill editor.
  void FindNearActor(ActorEntity& caster, TSVector centerPos, const ActorEntitySideFilter& side, FP distance,
                     int32_t targetNum, ActorRef ignoreActor, bool forSkillTarget, bool getAll,
                     FindNearSortType type, Actors& result);

 private:
  // What a sort compares by, beside the caster's aim.
  struct SortParam {
    FP dis;                                // depths that differ by less count as equal
    FP radiu = -1;                         // degrees of a cone that goes first
    FP shootForwardPriorityThresold = -1;  // squared distance to the locked target
  };
  using Comparison = int32_t (FindTargetHelper::*)(const ActorEntity&, const ActorEntity&) const;

  void FindCandidates(const TargetSearch& search);
  FP SearchRadius(const TargetSearch& search) const;
  void FindNearActorBySide(TSVector centerPos, const ActorEntitySideFilter& side, FP distance, bool forSkillTarget,
                           const Actors* ignoreList, Actors& result);
  void FilterCandidates(const TargetSearch& search);
  bool IsWantedKind(const TargetSearch& search, const ActorEntity& actor) const;
  void SelectTargets(const TargetSearch& search, Actors& result);
  void TakeTaunting(Actors& result);
  void TakeBosses(const TargetSearch& search, Actors& result);
  void TakeLastTarget(const TargetSearch& search, Actors& result);
  void SelectNear(const TargetSearch& search, int32_t left, Actors& result);
  void SelectRandom(const TargetSearch& search, int32_t left, Actors& result);
  void Take(int32_t index, Actors& result);
  void Append(int32_t count, Actors& result) const;
  static void Fill(int32_t count, Actors& result);
  static void Aim(const TargetSearch& search, const Actors& result);

  void SortActorEntityByFindNearest(const ActorEntity& caster, uint32_t skillId, Actors& list, TSVector centerPos,
                                    FindNearSortType type, const SortParam& param, int32_t targetNum);
  Comparison ComparisonOf(const ActorEntity& caster, uint32_t skillId, FindNearSortType type);
  void Sort(Actors& list, Comparison comparison) const;
  int32_t ByNearestZ(const ActorEntity& a, const ActorEntity& b) const;
  int32_t ByZAndMid(const ActorEntity& a, const ActorEntity& b) const;
  int32_t ByDistance(const ActorEntity& a, const ActorEntity& b) const;
  int32_t ByShootpointAngle(const ActorEntity& a, const ActorEntity& b) const;
  int32_t ByShootpointAngleAndDis(const ActorEntity& a, const ActorEntity& b) const;
  int32_t ByMinHp(const ActorEntity& a, const ActorEntity& b) const;
  int32_t ByMaxHp(const ActorEntity& a, const ActorEntity& b) const;
  int32_t ByPathCount(const ActorEntity& a, const ActorEntity& b) const;
  FP AngleValue(const ActorEntity& actor, const ActorEntity& other) const;
  FP Forwardness(const ActorEntity& actor) const;

  template <class F>
  void ForEachInReach(TSVector centerPos, const ActorEntitySideFilter& side, FP distance, ActorRef ignore,
                      F&& call);

  ActorEntityMgr& m_ownMgr;
  Actors m_findList, m_shapeList;
  FMultiList<ActorEntity*> m_sides;
  // Values for the comparisons of the running sort.
  TSVector m_tempPos, m_tempShootPointDir, m_lockActorPos;
  FP m_thresold, m_midThresold, m_shootForwardPriorityThresold;
};

}  // namespace BattleCore
