/*
 * Loads the tables of monsters, models, AI and drops into dictionaries, answers look-ups on them,
 * and hands their links to other tables to a ReferenceCheck. The constructors fill the
 * dictionaries through a TableReader, and after that the code here only reads them. A monster
 * names its model, drop, skills, AI task and buff by id, so its check needs the other managers of
 * the ConfigSet to be loaded first. Monsters alone may come from several part files, which are
 * merged before their keys are added.
 */
#include "battle/config/monster_config_mgr.h"

#include "battle/config/buff_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/reference_check.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/config/split_info.h"

namespace BattleCore {

ModelConfigMgr::ModelConfigMgr(const TableReader& reader) {
  m_dictModelConfig.Init(reader, &ModelConfig::ModelID);
  m_dictWeaponModelConfig.Init(reader, &WeaponClothModelConfig::ModelID);
  // The body type fills the high 32 bits of the key and the cloth the low ones: body type 2 with
  // cloth 5 gives 0x200000005.
  m_dictPlayerModelPair.Init(
      reader, [](const PlayerModelPairConfig& row) { return Make64Key(row.BodyType, row.ClothId); });
}

uint32_t ModelConfigMgr::GetFashionModelId(int32_t bodyType, uint32_t clothId) const {
  // The key must be packed in the same order as in the constructor, or no row would be found. Body
  // type 0 with cloth 7 finds the row of body type 1 with cloth 7.
  const uint64_t key = Make64Key(bodyType == 0 ? 1 : static_cast<uint32_t>(bodyType), clothId);
  const PlayerModelPairConfig* row = m_dictPlayerModelPair.TryGetValue(key);
  return row ? row->ModelID : 0;
}

void MonsterTable::Init(const TableReader& reader) {
  reader.Read(m_rows);
  // The parts are read only when the whole table gave no rows.
  if (m_rows.empty()) ReadParts(reader);
  // The keys come last because the dictionary keeps pointers into m_rows, and adding rows
  // afterwards could move them.
  AddRows(reader, &MonsterCfg::MonsterID);
}

void MonsterTable::ReadParts(const TableReader& reader) {
  // An empty index lists no parts, and the table then stays empty.
  const SplitInfo index(reader.Load("MonsterCfg/MonsterCfgSplistInfo"));
  for (uint32_t part : index.Parts()) {
    std::vector<MonsterCfg> rows;
    reader.Read(Format("MonsterCfg/MonsterCfg{0}", part), rows);
    for (MonsterCfg& row : rows) {
      // A monster that the index lists under part 1 and later under part 3 is taken from part 3
      // only. Without this test both copies would be added, and AddRows would report a duplicate
      // key and keep the earlier one.
      if (index.PartOf(row.MonsterID) == part) m_rows.push_back(std::move(row));
    }
  }
}

MonsterConfigMgr::MonsterConfigMgr(const TableReader& reader) {
  m_dictMonsterCfg.Init(reader);
  m_dictAITaskCfg.Init(reader, &AITaskConfig::ID);
  m_dictAISearchTargetCfg.Init(reader, &AISearchTargetConfig::ID);
}

void MonsterConfigMgr::Check(ReferenceCheck& check, const ConfigSet& all) const {
  const std::vector<MonsterCfg>& monsters = m_dictMonsterCfg.RawList();
  auto findSkill = [&](uint32_t id) { return all.Skill.GetSkillBaseConfig(id); };
  auto findTask = [&](uint32_t id) { return GetAITaskConfig(id); };
  check.Check(monsters, &MonsterCfg::ModelID, "ModelConfig",
              [&](uint32_t id) { return all.Model.GetModelConfig(id); });
  check.Check(monsters, &MonsterCfg::DropItemID, "BattleDropCfg",
              [&](uint32_t id) { return all.DropItem.GetDropCfg(id); });
  check.Check(monsters, &MonsterCfg::Skills, "SkillBaseConfg", findSkill);
  check.Check(monsters, &MonsterCfg::AttachSkill, "SkillBaseConfg", findSkill);
  check.Check(monsters, &MonsterCfg::AITaskID, "AITaskConfig", findTask);
  check.Check(monsters, &MonsterCfg::BornBuffID, "BuffConfig",
              [&](uint32_t id) { return all.Buff.GetBuffConfig(static_cast<int32_t>(id)); });
  // The sub-tasks of an AI task are rows of the same table, so the table is checked against
  // itself.
  check.Check(m_dictAITaskCfg.RawList(), &AITaskConfig::SubAIList, "AITaskConfig", findTask);
}

DropItemConfigMgr::DropItemConfigMgr(const TableReader& reader) {
  // Many rows may share an ItemLibId, so this table is a list for each key, while the others hold
  // one row for each key.
  m_dicLstDropLibCfg.Init(reader, &BattleDropLibCfg::ItemLibId);
  m_dicDropItemCfg.Init(reader, &BattleDropItemCfg::ItemId);
  m_dicDropCfg.Init(reader, &BattleDropCfg::DropId);
  m_dicLeagueBossGamePlayScoreCfg.Init(reader, &LeagueBossGamePlayScoreConfig::ID);
}

void DropItemConfigMgr::Check(ReferenceCheck& check) const {
  // A drop names a library and the library's rows name items. A library has no row of its own: it
  // exists when at least one row carries its id.
  check.Check(m_dicDropCfg.RawList(), &BattleDropCfg::ItemLibId, "BattleDropLibCfg",
              [&](uint32_t id) { return !GetDropItemLibCfgs(id).Empty(); });
  check.Check(m_dicLstDropLibCfg.RawList(), &BattleDropLibCfg::ItemId, "BattleDropItemCfg",
              [&](uint32_t id) { return GetDropItemCfg(id); });
}

uint16_t DropItemConfigMgr::GetLeagueBossMonsterScore(uint8_t id, MonsterType type) const {
  const LeagueBossGamePlayScoreConfig* row = m_dicLeagueBossGamePlayScoreCfg.TryGetValue(id);
  if (!row) return 0;
  // Both kinds of boss share BossScore, and every other type gets NormalScore.
  return type == MonsterType::Boss || type == MonsterType::WorldBoss ? row->BossScore : row->NormalScore;
}

}  // namespace BattleCore
