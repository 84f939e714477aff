// When one skill of an actor may be cast again. After a cast it plays for a while and then cools down; some cool
// down at once.
#pragma once

#include "battle/config/skill.h"
#include "battle/num/fp.h"

namespace BattleCore {

class ActorEntity;

enum class SkillCDStatus : int32_t { Active = 0, CoolDown = 1, Playing = 2 };

class SkillCDCtrl {
 public:
  void Init(ActorEntity& actor, uint32_t skillID);
  // Worked out anew with each cast. The present status gets its new length.
  void SetBaseTimes(FP coolDown, FP playing, SkillCDMode mode);

  uint32_t SkillID() const { return m_skillID; }
  SkillCDMode CDMode() const { return m_skillCDMode; }
  SkillCDStatus Status() const { return m_status; }
  // Listeners still find the old status. The same status again gets its full length back, but not its start.
  void SetStatus(SkillCDStatus status);
  FP StatusLeftTime() const;
  FP StatusLeftPercent() const;

  // While the skill plays, both take effect only when its cool-down begins.
  void ResetCD();
  void AddCacheReduceCDTime(FP time) { m_cacheReduceTime += time; }

  FP m_totalStatusTime;  // of the present status; buffs and others may change it
  FP m_baseCDTime;

  void InitFromPool() { *this = {}; }

 private:
  void SetStatusTime();

  ActorEntity* m_actor = nullptr;
  uint32_t m_skillID = 0;
  SkillCDStatus m_status = SkillCDStatus::Active;
  SkillCDMode m_skillCDMode = SkillCDMode::CD_MODE_NORMAL;
  FP m_statusBeginTime;
  FP m_basePlayingTime;
  bool m_cacheResetCd = false;
  FP m_cacheReduceTime;
};

}  // namespace BattleCore
