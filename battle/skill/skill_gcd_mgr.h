// Cool-downs that groups of skill elements share, for one actor.
#pragma once

#include "battle/config/config_set.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/frame/battle_context.h"

namespace BattleCore {

class SkillGCDMgr {
 public:
  explicit SkillGCDMgr(BattleContext& context) : m_context(context) {}

  bool IsInGCD(uint32_t groupID) const {
    const FP* endTime = m_endTimes.Find(groupID);
    return endTime && m_context.time < *endTime;
  }
  // Begins the group's cool-down, when the tables have one.
  void RecordGCD(uint32_t groupID) {
    if (const GCDConfig* group = m_context.cfg->Skill.GetSkillGCDCfg(groupID)) {
      m_endTimes[groupID] = m_context.time + group->CD;
    }
  }

 private:
  BattleContext& m_context;
  FlatMap<uint32_t, FP> m_endTimes;
};

}  // namespace BattleCore
