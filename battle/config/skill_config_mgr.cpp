/*
 * Loads the skill tables at the start, but the display data of a skill only when they are first
 * asked for. Attributes of sub-skills form a ladder by stack count for each skill, which look-ups
 * search from the top. Display data are finished before they are stored, whether they come from a
 * file or from the editor.
 */
#include "battle/config/skill_config_mgr.h"

#include "battle/config/buff_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/reference_check.h"
#include "battle/display/skill_disp_rules.h"

namespace BattleCore {

SkillConfigMgr::SkillConfigMgr(const TableReader& reader) {
  m_dictSkillBaseConfig.Init(reader, &SkillBaseConfg::SkillID);
  m_dictSubSkillConfig.Init(reader, &SubSkillConfg::SkillID);
  m_dictGCDCfgs.Init(reader, &GCDConfig::ID);
  InitSubSkillAttr(reader);
}

void SkillConfigMgr::InitSubSkillAttr(const TableReader& reader) {
  // The ladders point into m_attrRows, so it must be read whole before they are built and not
  // change later.
  if (!reader.Read(m_attrRows)) return reader.Report(ReportLevel::Fatal, "subskill attr config failed");
  for (const SubSkillAttrConfig& row : m_attrRows) {
    RowList<SubSkillAttrConfig>& ladder = m_dictSubAttrData[row.SkillID];
    // Each ladder must rise strictly, because LastUpTo searches it from the end. After stack
    // counts 1 and 3, another 3 or a 2 is reported and left out. Rows of different skills may be
    // mixed.
    if (ladder.Empty() || ladder[ladder.Count() - 1]->StackNum < row.StackNum) {
      ladder.Add(&row);
    } else {
      reader.Report(ReportLevel::Fatal, Format("invalid sub skill attr config, 重复SubSkillId[{0}] 叠加次数[{1}]",
                                               row.SkillID, row.StackNum));
    }
  }
}

void SkillConfigMgr::Check(ReferenceCheck& check, const ConfigSet& all) const {
  check.Check(m_dictSkillBaseConfig.RawList(), &SkillBaseConfg::GCDID, "GCDConfig",
              [&](uint32_t id) { return GetSkillGCDCfg(id); });
  check.Check(m_dictSkillBaseConfig.RawList(), &SkillBaseConfg::BuffID, "BuffConfig",
              [&](uint32_t id) { return all.Buff.GetBuffConfig(static_cast<int32_t>(id)); });
}

const SubSkillAttrConfig* SkillConfigMgr::GetSubSkillAttrConfig(uint32_t skillID, int32_t stackNum) const {
  const RowList<SubSkillAttrConfig>* ladder = m_dictSubAttrData.Find(skillID);
  if (!ladder) return nullptr;
  const SubSkillAttrConfig* row = LastUpTo(*ladder, &SubSkillAttrConfig::StackNum, stackNum);
  // With rungs 1, 3 and 5, a count of 4 gives the row of 3, and 0 gives the row of 1. A ladder
  // that exists has at least one row, since its first is always added, so index 0 is valid.
  return row ? row : (*ladder)[0];
}

const SkillDispData& SkillDispConfigMgr::GetSkillDispData(int32_t skillDispId) const {
  return m_allSkillDispData.Get(static_cast<uint32_t>(skillDispId), [&](SkillDispData& skill) {
    const std::string path = Format("SkillDisp/{0}", skillDispId);
    try {
      std::vector<SkillDispData> rows;
      m_reader.Read(path, rows);
      // The skill keeps its empty data, which LoadOnce stores, so later calls don't read the file
      // again.
      if (rows.empty()) return m_reader.Report(ReportLevel::Error, Format("load skill disp failed: {0}", path));
      // Only the first row of the file is used.
      FinishSkillDisp(path, rows[0]);
      skill = std::move(rows[0]);
    } catch (const GameError& error) {
      m_reader.TellFault(Format("load skill disp failed: {0}: {1}", path, error.what()));
    }
  });
}

void SkillDispConfigMgr::UpdateSkillDispDataFromEditor(int32_t skillDispId, SkillDispData dispData) const {
  FinishSkillDisp(Format("SkillDisp/{0}", skillDispId), dispData);
  // Replace keeps the old data alive, so references from earlier calls of GetSkillDispData stay
  // valid.
  m_allSkillDispData.Replace(static_cast<uint32_t>(skillDispId), std::move(dispData));
}

}  // namespace BattleCore
