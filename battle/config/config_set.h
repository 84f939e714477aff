// All tables of the battle. Made once and never changed: any number of battles on any threads share one.
//   ConfigSet config(source);  config.Level.GetChapterCfg(3)
#pragma once

#include "battle/config/battle_config_mgr.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/buff_config_mgr.h"
#include "battle/config/build_config_mgr.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/config/param_config_mgr.h"
#include "battle/config/pet_config_mgr.h"
#include "battle/config/player_config_mgr.h"
#include "battle/config/skill_config_mgr.h"

namespace BattleCore {

class ConfigSet {
 public:
  // Raises a GameError when a table is damaged, or a row names another that isn't there. The source and the
  // reporter must outlive the set: waves and the looks of skills are read when they are first needed, on that
  // battle's thread.
  explicit ConfigSet(const ConfigSource& source, Reporter* reporter = nullptr);
  ConfigSet(const ConfigSet&) = delete;
  ConfigSet& operator=(const ConfigSet&) = delete;

 private:
  TableReader m_reader;

 public:
  const ParamConfigMgr Param;
  const AttrDataCfgMgr Attr;
  const BattleConfigMgr Battle;
  const FashionConfigMgr Fashion;
  const FuWenCfgMgr FuWen;
  const ItemConfigMgr Item;
  const KeYinConfigMgr KeYin;
  const WishPoolConfigMgr WishPool;
  const LevelCfgMgr Level;
  const NightmareTeamCfgMgr NightmareTeam;
  const BattlePlantCfgMgr Plant;
  const PlantExcConfigMgr PlantExc;
  const PetConfigMgr Pet;
  const BuildConfigMgr Build;
  const BuildFetterCfgMgr BuildFetter;
  const GamePlaySkillCfgMgr GamePlaySkill;
  const ModelConfigMgr Model;
  const MonsterConfigMgr Monster;
  const DropItemConfigMgr DropItem;
  const SkillConfigMgr Skill;
  const SkillDispConfigMgr SkillDisp;
  const BuffConfigMgr Buff;
};

// How long a bullet may fly, in seconds; the second for bullets whose life depends on their skill.
struct BattleCoreConfig {
  static constexpr FP MaxBulletLife = 60;
  static constexpr FP MaxDynamicBulletLife = 1000;
};

}  // namespace BattleCore
