// Stand-in: gives the skills of an actor elements of other skills.
#pragma once

#include <cstdint>

namespace BattleCore {

class SubSkillMgr {
 public:
  // The changes of one skill come between these two. False when it can't be changed.
  bool StartMergeSkill(uint32_t /*skillId*/) { return false; }
  void EndMergeSkill() {}
  void ClearSubSkill() {}
  void AddSubSkill(uint32_t /*subSkillId*/) {}
  void RemoveSubSkill(uint32_t /*subSkillId*/) {}
  void RejectSubSkill(uint32_t /*subSkillId*/) {}
  void RmvRejectSubSkill(uint32_t /*subSkillId*/) {}
};

}  // namespace BattleCore
