// One cast of one skill: its clock, its target and the elements that run. The caster makes it, steps it and takes
// it back (skill_caster.h).
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "base/delegate.h"
#include "battle/config/skill.h"
#include "battle/element/skill_element_handle.h"
#include "battle/frame/pool.h"
#include "battle/num/flat_map.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {

class ActorEntity;
class SkillTriggleShootData;
struct SkillDispData;
struct SkillElemBrocast;
struct SkillElemEffect;
struct SkillElemHideObj;
struct SkillElemLineEffect;
struct SkillElemSound;

enum class SkillPlayStatus : int32_t {
  PlayInit = 0,
  PlayingAim = 1,    // the caster turns to the target
  PlayingFront = 2,  // the caster is busy
  PlayingBack = 3,   // the skill runs on by itself
  PlayingToFree = 4,
};

// Filled by the view once it got ACTOR_SKILL_PLAY. Numbers are those of the handles.
struct SkillPlayVisualInterface {
  Delegate<void(uint32_t, const SkillElemEffect&)> OnCreateEffectHandle;
  Delegate<void(uint32_t, const SkillElemLineEffect&)> OnCreateLineEffectHandle;
  Delegate<void(uint32_t, const SkillElemSound&)> OnCreateSoundHandle;
  Delegate<void(uint32_t, const SkillElemHideObj&)> OnCreateHifrObjHandle;
  Delegate<void(uint32_t, const SkillElemBrocast&)> OnCreateBrocastHandle;
  Delegate<void(uint32_t)> OnHandleStart, OnHandleStop, OnHandleDestroy;
};

// The part of a cast that is reset when the object is used for another one.
struct SkillCastData {
  ActorEntity* m_casterActor = nullptr;
  uint32_t m_skillGID = 0;
  uint32_t m_skillId = 0;
  int32_t m_skillDispId = 0;
  SkillType m_skillType = SkillType::ACTIVE_SKILL;
  const SkillDispData* m_dispData = nullptr;
  const SkillBaseConfg* m_baseConfig = nullptr;

  SkillPlayStatus m_status = SkillPlayStatus::PlayInit;
  FP m_startTime;  // when the clock of the cast began
  FP m_skillSpeedScale = 1;
  bool m_needFireAimToTarget = true;
  bool m_requestStop = false;                  // an element asks the caster to end the cast in the next frame
  SkillElementHandle* m_animHandle = nullptr;  // its end is the end of the front phase; null when there is none

  ActorRef m_targetActor;
  std::optional<TSVector> m_lockTargetPos;  // where the target was when it was chosen
  std::optional<TSVector> m_destPos;

  bool FirstBulletCreated = false;
  int32_t m_killNum = 0;
  SkillPlayVisualInterface VisualInterface;
};

class SkillPlayData : public FMemPoolObject, public SkillCastData {
 public:
  void SetLockTarget(ActorRef target);
  bool IsNeedShootRot() const { return m_destPos && m_needFireAimToTarget; }

  // The elements of the cast, in the order in which they run.
  const std::vector<std::unique_ptr<SkillElementHandle>>& Handles() const { return m_handleList; }
  // Adds an element. Null, with a warning, when something is wrong with it. `name` is the name of its class.
  SkillElementHandle* AddElementHandle(std::unique_ptr<SkillElementHandle> handle, const char* name);

  // Numbers the targets that this shoot id hits for the first time in the cast.
  void RecordShootInfo(SkillTriggleShootData& shoot);

  // The view follows the cast from here to its end.
  void CreateVisualObject();
  void Destroy();  // on going back to the pool

 private:
  void DestroyVisualObject();

  std::vector<std::unique_ptr<SkillElementHandle>> m_handleList;
  IdSet m_hitActors;  // by shoot id and actor
  FlatMap<int32_t, int32_t> m_hitCounts;
  bool m_hasVisualPlayData = false;
};

}  // namespace BattleCore
