/*
 * Makes the task object for a type from the task table and hands its ownership to the caller. The
 * object is built without arguments, so it knows neither its row nor its actor yet.
 */
#include "battle/ai/ai_composite_tasks.h"
#include "battle/ai/ai_leaf_tasks.h"
#include "battle/ai/ai_path_actor_task.h"

namespace BattleCore {

std::unique_ptr<AIBaseTask> MakeAITask(AITaskType type) {
  switch (type) {
    // Type and class names don't match throughout: this type makes an AIMovePathTask. Look the
    // pair up here.
    case AITaskType::MoveToPosType: return std::make_unique<AIMovePathTask>();
    case AITaskType::AttackType: return std::make_unique<AIAttackTask>();
    case AITaskType::WaitType: return std::make_unique<AIWaitTask>();
    case AITaskType::MoveFullPathType: return std::make_unique<AIMoveFullPathTask>();
    case AITaskType::ActorPlaySkill: return std::make_unique<AIActorPlaySkill>();
    case AITaskType::ActorRandomTimePlaySkill: return std::make_unique<AIActorRandomTimePlaySkill>();
    case AITaskType::SequeneceType: return std::make_unique<AISequeneceTask>();
    case AITaskType::RandomSelectType: return std::make_unique<AIRandomSelectTask>();
    case AITaskType::SequeneceSelectType: return std::make_unique<AISequeneceSelectTask>();
    case AITaskType::SequenceNextType: return std::make_unique<AISequenceNextTask>();
    case AITaskType::SequenceSuccNextType: return std::make_unique<AISequenceSuccNextTask>();
    case AITaskType::PathActorType: return std::make_unique<AIPathActorTask>();
    case AITaskType::CircleMoveType: return std::make_unique<AICircleMoveTask>();
    // A type without a case gives null, so callers must check the result. A new task class needs
    // its own case above.
    default: return nullptr;
  }
}

}  // namespace BattleCore
