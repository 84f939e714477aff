// Gives the skills of an actor elements of other skills. Builds add such sub-skills in stacks and may reject some;
// every change makes the elements of the changed skill anew.
#pragma once

#include <memory>
#include <vector>

#include "battle/num/flat_map.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

class SkillCaster;
struct SkillDispData;

struct SubSkillData {
  uint32_t m_subSkillId = 0;
  int32_t m_stackNum = 0;  // its elements are there once, however many stacks
};

class SubSkillMgr {
 public:
  explicit SubSkillMgr(SkillCaster& caster);
  ~SubSkillMgr();

  // The changes of one skill come between these two. False, with a report, while another skill is being changed.
  bool StartMergeSkill(uint32_t skillId);
  void EndMergeSkill();
  void AddSubSkill(uint32_t subSkillId);
  void RemoveSubSkill(uint32_t subSkillId);
  // Holds back one stack of the sub-skill, at once or when one is added, until the rejection is taken back.
  void RejectSubSkill(uint32_t subSkillId);
  void RmvRejectSubSkill(uint32_t subSkillId);
  void ClearSubSkill();

  // The elements of a changed skill; they stay until the battle ends. Null for a skill without changes.
  const SkillDispData* TryGetSkillDispData(int32_t dispId) const;
  // The sub-skills of a skill, in the order in which they came. Null when there was never one.
  const OrderedList<SubSkillData>* GetAllSubSkillDatas(uint32_t skillId) const;

 private:
  struct RejectSubSkillData {
    uint32_t m_rejectSubSkillId = 0;
    int32_t m_maxRejectCnt = 0;  // rejections in force
    int32_t m_curRejectCnt = 0;  // stacks that they hold back
  };
  struct SkillChanges {
    uint32_t skillId = 0;
    int32_t dispId = 0;
    OrderedList<SubSkillData> subSkills;
    OrderedList<RejectSubSkillData> rejects;
  };
  struct MergedSkill;

  SkillChanges& ChangesOf(uint32_t skillId);
  // False, with the report, when no skill is being changed.
  bool IsMerging(const char* error) const;
  RejectSubSkillData* FindReject(uint32_t subSkillId);
  void DoAddSubSkill(uint32_t subSkillId);
  bool DoRemoveSubSkill(uint32_t subSkillId);
  void ForgetMerged(int32_t dispId);
  std::unique_ptr<MergedSkill> Merge(const SkillChanges& changes) const;

  SkillCaster& m_caster;
  std::vector<std::unique_ptr<SkillChanges>> m_changes;
  SkillChanges* m_merging = nullptr;  // the skill that is being changed
  FlatMap<int32_t, MergedSkill*> m_dicSkillDispData;
  std::vector<std::unique_ptr<MergedSkill>> m_memory;  // older ones too, when somebody may still look at them
};

}  // namespace BattleCore
