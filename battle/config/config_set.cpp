#include "battle/config/config_set.h"

#include "battle/config/reference_check.h"

namespace BattleCore {

ConfigSet::ConfigSet(const ConfigSource& source, Reporter* reporter)
    : m_reader(source, reporter),
      Param(m_reader),
      Attr(m_reader),
      Battle(m_reader),
      Fashion(m_reader),
      FuWen(m_reader),
      Item(m_reader),
      KeYin(m_reader),
      WishPool(m_reader),
      Level(m_reader, *this),
      NightmareTeam(m_reader),
      Plant(m_reader, Param.GetIntParam(FuncIdDef::BattleMaxMergeLv)),
      PlantExc(m_reader),
      Pet(m_reader),
      Build(m_reader),
      BuildFetter(m_reader),
      GamePlaySkill(m_reader),
      Model(m_reader),
      Monster(m_reader),
      DropItem(m_reader),
      Skill(m_reader),
      SkillDisp(m_reader),
      Buff(m_reader) {
  ReferenceCheck check;
  Level.Check(check);
  Fashion.Check(check, *this);
  Plant.Check(check, *this);
  Pet.Check(check, *this);
  Build.Check(check, *this);
  Monster.Check(check, *this);
  DropItem.Check(check);
  Skill.Check(check, *this);
  check.Raise();
}

}  // namespace BattleCore
