/*
 * Keeps, for each changed skill, a list of sub-skills with their stacks and a list of rejections,
 * and makes from them one merged set of display elements. StartMergeSkill() picks the record that
 * the other calls change and drops the skill's current set; EndMergeSkill() builds the new one and
 * passes it to the repeat manager if that has play data for the skill. m_memory owns the sets,
 * while m_dicSkillDispData, keyed by display id and not by skill id, points to the current ones. A
 * change outside such a pair of calls is reported and has no effect.
 */
#include "battle/skill/sub_skill_mgr.h"

#include "base/format.h"
#include "battle/config/config_set.h"
#include "battle/display/skill_disp.h"
#include "battle/frame/battle_context.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

struct SubSkillMgr::MergedSkill {
  SkillDispData dispData;
  bool isSeen = false;  // casts and bullets may refer to it
};

namespace {

// Numbers the copies in the order of the lists. Animations are only the skill's own, turns only those of its
// sub-skills; a sub-skill's numbered elements stay out.
void AddElements(SkillDispData& merged, const SkillDispData& from, uint32_t subSkillId, BattleContext& context) {
  // Takes a pointer to a member list, so that the same list is read in `from` and extended in
  // `merged`.
  const auto add = [&](auto list) {
    for (const auto& each : from.*list) {
      if (subSkillId != 0 && each.m_elemIndex >= 0) continue;
      auto& copy = (merged.*list).emplace_back(each);
      // The copy gets an id of its own, since a later merge may copy the same source element
      // again.
      copy.m_gid = context.AllocNextSkillElemDataGID();
      if (subSkillId == 0) copy.m_isMasterElement = 1;
      if (subSkillId != 0) copy.m_subSkillID = subSkillId;
    }
  };
  if (subSkillId == 0) add(&SkillDispData::m_allElemAnimation);
  add(&SkillDispData::m_allRuleEvent);
  add(&SkillDispData::m_allElemEffect);
  add(&SkillDispData::m_allElemShootPoint);
  add(&SkillDispData::m_allElemBullet);
  add(&SkillDispData::m_allElemLineEffect);
  add(&SkillDispData::m_allElemLightChain);
  add(&SkillDispData::m_allElemTranslate);
  add(&SkillDispData::m_allElemBuff);
  add(&SkillDispData::m_allElemClear);
  add(&SkillDispData::m_allElemShakeCamera);
  add(&SkillDispData::m_allElemSound);
  add(&SkillDispData::m_allElemSummonNpc);
  add(&SkillDispData::m_allElemSummonDropItem);
  if (subSkillId != 0) add(&SkillDispData::m_allElemRotate);
  add(&SkillDispData::m_AllElemFocusLaser);
  add(&SkillDispData::m_AllElemHideObj);
  add(&SkillDispData::m_allElemSeckill);
  add(&SkillDispData::m_allKnockOff);
  add(&SkillDispData::m_allElemBrocast);
}

}  // namespace

SubSkillMgr::SubSkillMgr(SkillCaster& caster) : m_caster(caster) {}
SubSkillMgr::~SubSkillMgr() = default;

// Finds the record of a skill, or makes it on first use. Records are held by pointer, so m_merging
// stays valid while m_changes grows. A skill without a config gets display id 0.
SubSkillMgr::SkillChanges& SubSkillMgr::ChangesOf(uint32_t skillId) {
  for (const auto& each : m_changes) {
    if (each->skillId == skillId) return *each;
  }
  const SkillBaseConfg* skill = m_caster.Context().cfg->Skill.GetSkillBaseConfig(skillId);
  SkillChanges& made = *m_changes.emplace_back(std::make_unique<SkillChanges>());
  made.skillId = skillId;
  made.dispId = skill ? static_cast<int32_t>(skill->SkillDispID) : 0;
  return made;
}

bool SubSkillMgr::StartMergeSkill(uint32_t skillId) {
  if (m_merging) {
    m_caster.Context().Report(
        ReportLevel::Fatal, Format("无法开始合并子技能，上一次合并技能还未结束，技能ID：{0}", m_merging->skillId));
    return false;
  }
  m_merging = &ChangesOf(skillId);
  // From here until EndMergeSkill() there is no merged set, and none follows if the skill has no
  // sub-skills left by then.
  ForgetMerged(m_merging->dispId);
  return true;
}

bool SubSkillMgr::IsMerging(const char* error) const {
  if (!m_merging) m_caster.Context().Report(ReportLevel::Fatal, error);
  return m_merging;
}

// A rejection with room takes the stack: if one is in force and holds nothing back, m_curRejectCnt
// goes from 0 to 1 and the list of sub-skills stays as it is.
void SubSkillMgr::AddSubSkill(uint32_t subSkillId) {
  if (!IsMerging("合并技能还未开始，无法增加子技能。")) return;
  RejectSubSkillData* reject = FindReject(subSkillId);
  if (reject && reject->m_curRejectCnt < reject->m_maxRejectCnt) {
    ++reject->m_curRejectCnt;
  } else {
    DoAddSubSkill(subSkillId);
  }
}

// Takes a stack from the list first, and a held-back one only when the list has none. With one of
// each, the first call empties the list and the second lowers m_curRejectCnt to 0.
void SubSkillMgr::RemoveSubSkill(uint32_t subSkillId) {
  if (!IsMerging("合并技能还未开始，无法删除子技能。") || DoRemoveSubSkill(subSkillId)) return;
  RejectSubSkillData* reject = FindReject(subSkillId);
  if (reject && reject->m_curRejectCnt > 0) --reject->m_curRejectCnt;
}

void SubSkillMgr::RejectSubSkill(uint32_t subSkillId) {
  if (!IsMerging("合并技能还未开始，无法添加剔除子技能。")) return;
  if (!FindReject(subSkillId)) m_merging->rejects.Add({subSkillId});
  RejectSubSkillData& reject = *FindReject(subSkillId);
  ++reject.m_maxRejectCnt;
  if (DoRemoveSubSkill(subSkillId)) ++reject.m_curRejectCnt;
}

void SubSkillMgr::RmvRejectSubSkill(uint32_t subSkillId) {
  if (!IsMerging("合并技能还未开始，无法移除剔除子技能。")) return;
  RejectSubSkillData* reject = FindReject(subSkillId);
  // Nothing comes back while the remaining rejections still cover the held stacks. From 2 in force
  // and 1 held, 1 remains and the call ends; from 1 and 1, none remains and the held stack returns
  // to the list.
  if (!reject || --reject->m_maxRejectCnt >= reject->m_curRejectCnt) return;
  DoAddSubSkill(subSkillId);
  --reject->m_curRejectCnt;
}

void SubSkillMgr::ClearSubSkill() {
  if (!IsMerging("合并技能还未开始，无法删除子技能。")) return;
  m_merging->subSkills.Clear();
  // Held-back stacks are forgotten as well, so a sub-skill added afterwards goes straight into the
  // list.
  m_merging->rejects.Clear();
}

SubSkillMgr::RejectSubSkillData* SubSkillMgr::FindReject(uint32_t subSkillId) {
  for (RejectSubSkillData& each : m_merging->rejects) {
    if (each.m_rejectSubSkillId == subSkillId) return &each;
  }
  return nullptr;
}

void SubSkillMgr::DoAddSubSkill(uint32_t subSkillId) {
  for (SubSkillData& each : m_merging->subSkills) {
    if (each.m_subSkillId != subSkillId) continue;
    ++each.m_stackNum;
    return;
  }
  // A sub-skill that lost its last stack comes back at the end, so its elements then follow those
  // of the others.
  m_merging->subSkills.Add({subSkillId, 1});
}

bool SubSkillMgr::DoRemoveSubSkill(uint32_t subSkillId) {
  OrderedList<SubSkillData>& subSkills = m_merging->subSkills;
  for (int32_t i = 0; i < subSkills.Count(); ++i) {
    if (subSkills[i].m_subSkillId != subSkillId) continue;
    if (--subSkills[i].m_stackNum == 0) subSkills.RemoveAt(i);
    return true;
  }
  return false;
}

void SubSkillMgr::EndMergeSkill() {
  if (!IsMerging("合并技能还未开始，无法结束合并技能。")) return;
  // Merging is over before the set is built, but the record stays in m_changes and is the starting
  // point of the next change.
  const SkillChanges& changes = *std::exchange(m_merging, nullptr);
  if (!changes.subSkills.Empty()) {
    m_dicSkillDispData[changes.dispId] = m_memory.emplace_back(Merge(changes)).get();
  }
  SkillRepeatMgr& repeatMgr = m_caster.RepeatMgr();
  if (!repeatMgr.FindRepeatPlayData(changes.skillId)) return;
  // Passes null when no sub-skill is left. Otherwise the lookup also marks the new set as seen.
  repeatMgr.SetDirtyRepeatSkill(changes.skillId, TryGetSkillDispData(changes.dispId));
}

// The skill's own elements come first, under id 0, then those of the sub-skills in list order. An
// unknown sub-skill is reported and skipped, and the others are still merged.
std::unique_ptr<SubSkillMgr::MergedSkill> SubSkillMgr::Merge(const SkillChanges& changes) const {
  BattleContext& context = m_caster.Context();
  const SkillDispConfigMgr& disps = context.cfg->SkillDisp;
  auto merged = std::make_unique<MergedSkill>();
  AddElements(merged->dispData, disps.GetSkillDispData(changes.dispId), 0, context);
  for (const SubSkillData& each : changes.subSkills) {
    const SubSkillConfg* subSkill = context.cfg->Skill.GetSubSkillConfig(each.m_subSkillId);
    if (subSkill) {
      AddElements(merged->dispData, disps.GetSkillDispData(subSkill->SkillDispID), each.m_subSkillId, context);
    } else {
      context.Report(ReportLevel::Fatal,
                     Format("合并子技能失败，找不到子技能配置，技能ID：{0}", each.m_subSkillId));
    }
  }
  return merged;
}

// A new plant gets one build after the other, and each makes the elements anew. Elements that nobody has read yet
// go at once.
void SubSkillMgr::ForgetMerged(int32_t dispId) {
  const MergedSkill* merged = m_dicSkillDispData.Get(dispId);
  m_dicSkillDispData.Remove(dispId);
  // The map entry is gone by now, but m_memory still owns the set, so it can be read here.
  if (merged && !merged->isSeen) {
    std::erase_if(m_memory, [&](const auto& each) { return each.get() == merged; });
  }
}

const SkillDispData* SubSkillMgr::TryGetSkillDispData(int32_t dispId) const {
  MergedSkill* merged = m_dicSkillDispData.Get(dispId);
  if (!merged) return nullptr;
  // Once the address is given out, ForgetMerged() must not free the set.
  merged->isSeen = true;
  return &merged->dispData;
}

// Makes no record, unlike ChangesOf(). A skill whose sub-skills were all removed gives an empty
// list, not null.
const OrderedList<SubSkillData>* SubSkillMgr::GetAllSubSkillDatas(uint32_t skillId) const {
  for (const auto& each : m_changes) {
    if (each->skillId == skillId) return &each->subSkills;
  }
  return nullptr;
}

}  // namespace BattleCore
