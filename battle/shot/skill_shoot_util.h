// Which actors the shape of a shot touches, and which targets an element answers.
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

  // Adds the actors inside the shape. `gainVal` makes the shape larger by that share; angles stay.
  void CheckShootPointTarget(TSVector center, TSVector forward, const SkillShootTestParam& testParam,
                             const ActorEntitySideFilter& side, OrderedList<ActorEntity*>& listResult, FP gainVal,
                             SkillDispTargetType targetType) const;
  // The same for cells of the board, which are `gridSize` large.
  static void CheckShootPointGrid(TSVector center, TSVector forward, const SkillShootTestParam& testParam,
                                  const OrderedList<BattleMapGridData*>& listGrid,
                                  OrderedList<BattleMapGridData*>& listResult, TSVector2 gridSize);

  static bool CanTriggerTarget(const SkillRepeatTriggleParam& trigger, const SkillShootTargetData& target);
  static bool CanTriggerKillTarget(const SkillRepeatTriggleParam& trigger, ActorRef target, int32_t buffId);
  // The direction in which the model of the actor aims. Its length is not 1.
  static TSVector GetActorModelForward(const ActorEntity& actor);

 private:
  BattleContext& m_context;
};

}  // namespace BattleCore
