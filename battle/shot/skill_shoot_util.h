// Whom the shape of a shot touches, and which targets an element answers.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/actor/actor_types.h"
#include "battle/num/ordered_list.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {

class ActorEntity;
class BattleContext;
struct BattleMapGridData;
struct SkillRepeatTriggleParam;
struct SkillShootTargetData;
struct SkillShootTestParam;
enum class SkillDispTargetType : int32_t;

class SkillShootUtil {
 public:
  explicit SkillShootUtil(BattleContext& context) : m_context(context) {}

  // Adds who is inside. `gainVal` makes the shape larger by that share; angles stay.
  void CheckShootPointTarget(TSVector center, TSVector forward, const SkillShootTestParam& testParam,
                             const ActorEntitySideFilter& side, OrderedList<ActorEntity*>& listResult, FP gainVal,
                             SkillDispTargetType targetType) const;
  // Cells of the board, `gridSize` large.
  static void CheckShootPointGrid(TSVector center, TSVector forward, const SkillShootTestParam& testParam,
                                  const OrderedList<BattleMapGridData*>& listGrid,
                                  OrderedList<BattleMapGridData*>& listResult, TSVector2 gridSize);

  static bool CanTriggerTarget(const SkillRepeatTriggleParam& trigger, const SkillShootTargetData& target);
  static bool CanTriggerKillTarget(const SkillRepeatTriggleParam& trigger, ActorRef target, int32_t buffId);
  // Where the model of the actor aims. Not of length 1.
  static TSVector GetActorModelForward(const ActorEntity& actor);

 private:
  BattleContext& m_context;
};

}  // namespace BattleCore
