/*
 * Joins each buff with its rows by stack count and turns the rules between states into a matrix.
 * The constructor loads the attribute rows and the rules first, because the buffs and the matrix
 * are built from them. Missing rules bring a warning, but a missing buff table or a faulty buff
 * stops loading. The results point into vectors held by the manager, which must not change after
 * loading.
 */
#include "battle/config/buff_config_mgr.h"

namespace BattleCore {
namespace {

// Buffs that add the same row for each stack have only one row. Its stack count may be any up to this one.
constexpr int32_t kMaxRepeatStack = 100;

bool AddsRepeatedly(const BuffConfig& buff) {
  return buff.ReplaceType == BuffReplaceType::BUFF_REPLACE_REPEAT_ADD_ATTR ||
         buff.ReplaceType == BuffReplaceType::BUFF_REPLACE_REPEAT_ADD_ATTR_RESET_TIME;
}

// Flags of a rule, and the state that each of them ends and keeps away.
struct Forbidden {
  // A pointer to the member lets LoadMatrix test all flags in one loop.
  uint8_t BuffStateForbidRule::*flag;
  BuffStateID state;
};
constexpr Forbidden kForbidden[] = {
    {&BuffStateForbidRule::StunForbid, BuffStateID::BUFF_STATE_STUN},
    {&BuffStateForbidRule::ParalysisForbid, BuffStateID::BUFF_STATE_PARALYSIS},
    {&BuffStateForbidRule::FreezeForbid, BuffStateID::BUFF_STATE_FREEZE},
    {&BuffStateForbidRule::ChaosForbid, BuffStateID::BUFF_STATE_CHAOS},
    {&BuffStateForbidRule::SlowdownForbid, BuffStateID::BUFF_STATE_SLOWDOWN},
    {&BuffStateForbidRule::StrikeFlyForbid, BuffStateID::BUFF_STATE_STRIKEFLY},
    {&BuffStateForbidRule::BurnForbid, BuffStateID::BUFF_STATE_BURN},
    {&BuffStateForbidRule::poisoningForbid, BuffStateID::BUFF_STATE_POISONING},
    {&BuffStateForbidRule::ElectrifiedForbid, BuffStateID::BUFF_STATE_ELECTRIFIED},
    {&BuffStateForbidRule::BleedForbid, BuffStateID::BUFF_STATE_BLEED},
    {&BuffStateForbidRule::DisableCtrlInterval, BuffStateID::BUFF_STATE_HIGH_LEVEL_CONTROL},
};

}  // namespace

const BuffAttrConfig* BuffConfigClient::FindAttr(int32_t stackNum) const {
  // With rows for 1, 2 and 3 stacks, 5 stacks use the row for 3. For 0 stacks nothing is found and
  // the first row steps in, which requires a list that isn't empty.
  const BuffAttrConfig* row = LastUpTo(listAttrConfig, &BuffAttrConfig::StackNum, stackNum);
  return row ? row : listAttrConfig[0];
}

BuffConfigMgr::BuffConfigMgr(const TableReader& reader) {
  m_allBuffAttrConfig.Init(reader, [](const BuffAttrConfig& row) { return Make64Key(row.BuffID, row.StackNum); });
  m_playerExpcfg.Init(reader, &PlayerExpConfig::Level);
  LoadForbidRules(reader);
  LoadBuffs(reader);
  LoadMatrix();
}

void BuffConfigMgr::LoadForbidRules(const TableReader& reader) {
  if (!reader.Read(m_ruleRows)) reader.Report(ReportLevel::Warning, "Load BuffVisualProperty config failed");
  for (const BuffStateForbidRule& rule : m_ruleRows) {
    // State 0 and numbers from kStateCount on are refused, as they would spoil the array. If a
    // state has two rules, the later row replaces the earlier.
    if (rule.StateID >= 1 && rule.StateID < kStateCount) {
      m_forbitRule[rule.StateID] = &rule;
    } else {
      reader.Report(ReportLevel::Warning, Format("Invalid BuffStateId[{0}]", rule.StateID));
    }
  }
}

void BuffConfigMgr::LoadBuffs(const TableReader& reader) {
  if (!reader.Read(m_buffs)) throw GameError("there is no table BuffConfig");
  // Faults are gathered, so that one run tells all bad buffs.
  std::string faults;
  for (const BuffConfig& row : m_buffs) {
    BuffConfigClient buff{&row, {}};
    AddStackRows(buff);
    if (buff.listAttrConfig.Empty()) {
      faults += Format("Inalid buff config, no attr config, BuffID[{0}]\n", row.BuffID);
    } else if (!m_dictBuffConfig.Add(row.BuffID, std::move(buff))) {
      faults += Format("BuffConfig has BuffID[{0}] twice\n", row.BuffID);
    }
  }
  // Cuts off the last line break.
  if (!faults.empty()) reader.TellFault(faults.substr(0, faults.size() - 1));
}

void BuffConfigMgr::AddStackRows(BuffConfigClient& buff) const {
  const bool repeats = AddsRepeatedly(*buff.buffConfig);
  // With rows for stacks 1, 2 and 4, a normal buff gets 1 and 2 and ends at the gap. A repeating
  // buff whose one row is for stack 4 passes over 1 to 3 and takes it.
  for (int32_t stack = 1; !repeats || stack <= kMaxRepeatStack; ++stack) {
    const BuffAttrConfig* row = m_allBuffAttrConfig.TryGetValue(Make64Key(buff.buffConfig->BuffID, stack));
    if (row) buff.listAttrConfig.Add(row);
    if (repeats == (row != nullptr)) return;  // one row is enough if it repeats; else the first gap is the end
  }
}

void BuffConfigMgr::LoadMatrix() {
  for (int32_t state = 1; state < kStateCount; ++state) {
    for (const auto& [flag, forbidden] : kForbidden) {
      if (m_forbitRule[state] && m_forbitRule[state]->*flag) {
        // The forbidden state comes first and the state with the rule second, as GetStateRelate
        // expects. Pairs without a flag keep the default value.
        m_stateMatrix[static_cast<size_t>(forbidden)][state] = StateRelateType::StateReplaceAndMutex;
      }
    }
  }
}

const BuffStateForbidRule* BuffConfigMgr::GetBuffForbidRule(int32_t buffStateId) const {
  return buffStateId >= 0 && buffStateId < kStateCount ? m_forbitRule[buffStateId] : nullptr;
}

}  // namespace BattleCore
