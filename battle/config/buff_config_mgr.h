// Buffs by stack count, and which states of an actor exclude each other.
#pragma once

#include <array>

#include "battle/config/buff.h"
#include "battle/config/player.h"
#include "battle/config/res_dictionary.h"

namespace BattleCore {

struct BuffConfigClient {
  const BuffConfig* buffConfig = nullptr;
  RowList<BuffAttrConfig> listAttrConfig;  // by rising stack count, never empty

  // The row that counts for this number of stacks. Below all rows it is the first one.
  const BuffAttrConfig* FindAttr(int32_t stackNum) const;
  int32_t GetBuffMaxStackNum() const { return listAttrConfig[listAttrConfig.Count() - 1]->StackNum; }
};

class BuffConfigMgr {
 public:
  static constexpr int32_t kStateCount = static_cast<int32_t>(BuffStateID::BUFF_STATE_MAX);

  // Raises a GameError when there are no buffs, or when a buff has no row for any number of stacks.
  explicit BuffConfigMgr(const TableReader& reader);

  // These answer null when there is no such row.
  const BuffConfigClient* GetBuffConfig(int32_t buffID) const { return m_dictBuffConfig.Find(buffID); }
  const BuffStateForbidRule* GetBuffForbidRule(int32_t buffStateId) const;
  const PlayerExpConfig* GetPlayerExpAttrCfg(uint32_t level) const { return m_playerExpcfg.TryGetValue(level); }
  // What the state `y` does to the state `x`.
  StateRelateType GetStateRelate(int32_t x, int32_t y) const { return m_stateMatrix.at(x).at(y); }

 private:
  void LoadForbidRules(const TableReader& reader);
  void LoadBuffs(const TableReader& reader);
  void AddStackRows(BuffConfigClient& buff) const;
  void LoadMatrix();

  std::vector<BuffConfig> m_buffs;
  FlatMap<int32_t, BuffConfigClient> m_dictBuffConfig;
  ResDictionary<uint64_t, BuffAttrConfig> m_allBuffAttrConfig;
  ResDictionary<uint32_t, PlayerExpConfig> m_playerExpcfg;
  std::vector<BuffStateForbidRule> m_ruleRows;
  std::array<const BuffStateForbidRule*, kStateCount> m_forbitRule{};
  std::array<std::array<StateRelateType, kStateCount>, kStateCount> m_stateMatrix{};
};

}  // namespace BattleCore
