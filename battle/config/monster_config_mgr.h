// Monsters, their models, their AI, and what they drop.
#pragma once

#include "battle/config/monster.h"
#include "battle/config/res_dictionary.h"

namespace BattleCore {

class ConfigSet;
class ReferenceCheck;

class ModelConfigMgr {
 public:
  explicit ModelConfigMgr(const TableReader& reader);

  const ModelConfig* GetModelConfig(uint32_t modelID) const {
    return modelID == 0 ? nullptr : m_dictModelConfig.TryGetValue(modelID);
  }
  const WeaponClothModelConfig* GetWeaponModelConfig(uint32_t modelID) const {
    return m_dictWeaponModelConfig.TryGetValue(modelID);
  }
  // The body type 0 counts as 1. 0 when there is no such model.
  uint32_t GetFashionModelId(int32_t bodyType, uint32_t clothId) const;

 private:
  ResDictionary<uint32_t, ModelConfig> m_dictModelConfig;
  ResDictionary<uint32_t, WeaponClothModelConfig> m_dictWeaponModelConfig;
  ResDictionary<uint64_t, PlayerModelPairConfig> m_dictPlayerModelPair;
};

// Whole or split into parts. The index says which part has which monster; if several have it, the last counts.
class MonsterTable : public ResDictionary<uint32_t, MonsterCfg> {
 public:
  void Init(const TableReader& reader);

 private:
  void ReadParts(const TableReader& reader);
};

class MonsterConfigMgr {
 public:
  explicit MonsterConfigMgr(const TableReader& reader);
  void Check(ReferenceCheck& check, const ConfigSet& all) const;

  const MonsterCfg* GetMonsterCfg(uint32_t monsterID) const { return m_dictMonsterCfg.TryGetValue(monsterID); }
  const AITaskConfig* GetAITaskConfig(uint32_t aiID) const { return m_dictAITaskCfg.TryGetValue(aiID); }
  const AISearchTargetConfig* GetAISearchTargetConfig(uint32_t id) const {
    return m_dictAISearchTargetCfg.TryGetValue(id);
  }

 private:
  MonsterTable m_dictMonsterCfg;
  ResDictionary<uint32_t, AITaskConfig> m_dictAITaskCfg;
  ResDictionary<uint32_t, AISearchTargetConfig> m_dictAISearchTargetCfg;
};

class DropItemConfigMgr {
 public:
  explicit DropItemConfigMgr(const TableReader& reader);
  void Check(ReferenceCheck& check) const;

  const BattleDropCfg* GetDropCfg(uint32_t dropId) const { return m_dicDropCfg.TryGetValue(dropId); }
  const RowList<BattleDropLibCfg>& GetDropItemLibCfgs(uint32_t libId) const {
    return m_dicLstDropLibCfg.Get(libId);
  }
  const BattleDropItemCfg* GetDropItemCfg(uint32_t itemId) const { return m_dicDropItemCfg.TryGetValue(itemId); }
  // `id`: how far the level of the league's boss has come.
  uint16_t GetLeagueBossMonsterScore(uint8_t id, MonsterType type) const;

 private:
  ResDictionaryList<uint32_t, BattleDropLibCfg> m_dicLstDropLibCfg;
  ResDictionary<uint32_t, BattleDropItemCfg> m_dicDropItemCfg;
  ResDictionary<uint32_t, BattleDropCfg> m_dicDropCfg;
  ResDictionary<uint8_t, LeagueBossGamePlayScoreConfig> m_dicLeagueBossGamePlayScoreCfg;
};

}  // namespace BattleCore
