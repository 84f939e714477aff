// All tables of the battle. They are read once and never changed, so battles on any threads can share a set.
//   ConfigSet config(source);  config.Level.GetChapterCfg(3)
// Also include the manager that you ask, such as level_cfg_mgr.h.
#pragma once

#include <memory>

#include "battle/config/config_source.h"
#include "battle/frame/reporter.h"
#include "battle/num/fp.h"

namespace BattleCore {

class AttrDataCfgMgr;
class BattleConfigMgr;
class BattlePlantCfgMgr;
class BuffConfigMgr;
class BuildConfigMgr;
class BuildFetterCfgMgr;
class DropItemConfigMgr;
class FashionConfigMgr;
class FuWenCfgMgr;
class GamePlaySkillCfgMgr;
class ItemConfigMgr;
class KeYinConfigMgr;
class LevelCfgMgr;
class ModelConfigMgr;
class MonsterConfigMgr;
class NightmareTeamCfgMgr;
class ParamConfigMgr;
class PetConfigMgr;
class PlantExcConfigMgr;
class SkillConfigMgr;
class SkillDispConfigMgr;
class WishPoolConfigMgr;

class ConfigSet {
 public:
  // Raises a GameError when a table is damaged. The source and the reporter must live longer than the set, because
  // waves and display data of skills are read when a battle first needs them, on its thread.
  explicit ConfigSet(const ConfigSource& source, Reporter* reporter = nullptr,
                     TableFaults faults = TableFaults::Refuse);
  ~ConfigSet();
  ConfigSet(const ConfigSet&) = delete;
  ConfigSet& operator=(const ConfigSet&) = delete;

 private:
  struct Tables;
  const std::unique_ptr<const Tables> m_tables;

 public:
  const ParamConfigMgr& Param;
  const AttrDataCfgMgr& Attr;
  const BattleConfigMgr& Battle;
  const FashionConfigMgr& Fashion;
  const FuWenCfgMgr& FuWen;
  const ItemConfigMgr& Item;
  const KeYinConfigMgr& KeYin;
  const WishPoolConfigMgr& WishPool;
  const LevelCfgMgr& Level;
  const NightmareTeamCfgMgr& NightmareTeam;
  const BattlePlantCfgMgr& Plant;
  const PlantExcConfigMgr& PlantExc;
  const PetConfigMgr& Pet;
  const BuildConfigMgr& Build;
  const BuildFetterCfgMgr& BuildFetter;
  const GamePlaySkillCfgMgr& GamePlaySkill;
  const ModelConfigMgr& Model;
  const MonsterConfigMgr& Monster;
  const DropItemConfigMgr& DropItem;
  const SkillConfigMgr& Skill;
  const SkillDispConfigMgr& SkillDisp;
  const BuffConfigMgr& Buff;
};

// The longest life of bullets, in seconds. The second value is for bullets whose life depends on their skill.
struct BattleCoreConfig {
  static constexpr FP MaxBulletLife = 60;
  static constexpr FP MaxDynamicBulletLife = 1000;
};

}  // namespace BattleCore
