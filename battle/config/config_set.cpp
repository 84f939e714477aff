/*
 * Builds all managers of the battle's tables from one source and then checks that rows which name
 * other rows find them. The managers live in Tables, and the public references of ConfigSet point
 * into it. Construction has three steps that must keep their order: the tables are read, the
 * references are bound, and only then do the managers check each other's rows through the finished
 * set.
 */
#include "battle/config/config_set.h"

#include "battle/config/battle_config_mgr.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/buff_config_mgr.h"
#include "battle/config/build_config_mgr.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/config/param_config_mgr.h"
#include "battle/config/pet_config_mgr.h"
#include "battle/config/player_config_mgr.h"
#include "battle/config/reference_check.h"
#include "battle/config/skill_config_mgr.h"

namespace BattleCore {

// Tables are read in the order of these members.
struct ConfigSet::Tables {
  // `all` is the set that is still being built, and its references aren't bound yet. A manager may
  // keep it here, but must not ask it for anything before the constructor of ConfigSet reaches its
  // body.
  Tables(const ConfigSource& source, Reporter* reporter, TableFaults faults, const ConfigSet& all)
      : Reader(source, reporter, faults),
        Param(Reader),
        Attr(Reader),
        Battle(Reader),
        Fashion(Reader),
        FuWen(Reader),
        Item(Reader),
        KeYin(Reader),
        WishPool(Reader),
        Level(Reader, all),
        NightmareTeam(Reader),
        Plant(Reader, Param.GetIntParam(FuncIdDef::BattleMaxMergeLv)),
        PlantExc(Reader),
        Pet(Reader),
        Build(Reader),
        BuildFetter(Reader),
        GamePlaySkill(Reader),
        Model(Reader),
        Monster(Reader),
        DropItem(Reader),
        Skill(Reader),
        SkillDisp(Reader),
        Buff(Reader) {}

  // Stays first, because each manager below is built from it. The order of these members decides,
  // not the order of the initializers above.
  const TableReader Reader;
  // Must stay above Plant, whose constructor gets the highest merge level from it.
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

// m_tables is declared before the references in the class, so the managers exist when the
// references are bound to them.
ConfigSet::ConfigSet(const ConfigSource& source, Reporter* reporter, TableFaults faults)
    : m_tables(std::make_unique<Tables>(source, reporter, faults, *this)),
      Param(m_tables->Param),
      Attr(m_tables->Attr),
      Battle(m_tables->Battle),
      Fashion(m_tables->Fashion),
      FuWen(m_tables->FuWen),
      Item(m_tables->Item),
      KeYin(m_tables->KeYin),
      WishPool(m_tables->WishPool),
      Level(m_tables->Level),
      NightmareTeam(m_tables->NightmareTeam),
      Plant(m_tables->Plant),
      PlantExc(m_tables->PlantExc),
      Pet(m_tables->Pet),
      Build(m_tables->Build),
      BuildFetter(m_tables->BuildFetter),
      GamePlaySkill(m_tables->GamePlaySkill),
      Model(m_tables->Model),
      Monster(m_tables->Monster),
      DropItem(m_tables->DropItem),
      Skill(m_tables->Skill),
      SkillDisp(m_tables->SkillDisp),
      Buff(m_tables->Buff) {
  // One check gathers the faults of all tables, so that a single error can list them together
  // instead of stopping at the first.
  ReferenceCheck check;
  Level.Check(check);
  Fashion.Check(check, *this);
  Plant.Check(check, *this);
  Pet.Check(check, *this);
  Build.Check(check, *this);
  Monster.Check(check, *this);
  DropItem.Check(check);
  Skill.Check(check, *this);
  const std::string missing = check.Faults();
  // With TableFaults::Refuse this throws and no set comes into being. With Report it writes to the
  // log and the set can be used.
  if (!missing.empty()) m_tables->Reader.TellFault(missing);
}

// Defined here because unique_ptr can only delete Tables where the struct is complete.
ConfigSet::~ConfigSet() = default;

}  // namespace BattleCore
