// A small battle for tests: one hero, no waves, tables made of rows in memory.
//
//   TestWorld world;
//   ActorEntity& hero = world.Hero({.Atk = 100});
//   ActorEntity& monster = world.Monster({.Hp = 500});
//   world.Hit(hero, monster, {.damage = 30});
//   world.Frames(10);
//   EXPECT_EQ(world.Draws(), 1u);  // random numbers used since the last time it was asked: they are part of each
//   rule
#pragma once

#include "battle/actor/player_entity.h"
#include "battle/buff/buff_func_type.h"
#include "battle/config/buff.h"
#include "battle/config/config_set.h"
#include "battle/config/skill.h"
#include "battle/core/battle.h"
#include "battle/display/skill_disp.h"
#include "battle/input/battle_runtime_input.h"
#include "battle/step/battle_step.h"
#include "battle/testing/memory_tables.h"

namespace BattleCore {

enum class BuffSource : int32_t;

class TestWorld : Reporter {
 public:
  TestWorld();
  ~TestWorld() override;

  // Adds a row to the tables. Rows may come at any time; what was read from the old tables stays valid.
  template <class T, class Fill>
  void Row(Fill&& fill) {
    m_tables.Add<T>(std::forward<Fill>(fill));
    m_isConfigNew = true;
  }
  void Param(FuncIdDef id, FP value) {
    Row<FuncParamConfig>([&](auto& row) {
      row.FuncID = id;
      row.FuncVal = value;
    });
  }

  // The level begins when a test asks for the first actor. Change the start record before that.
  StartLevelParam startParam;
  BattlePlayerCreateParam& PlayerRecord(int32_t index = 0) { return startParam.m_battlePlayerCreateParam[index]; }
  Battle& Start() { return Start(input); }
  Battle& Start(BattleInput& source);

  // The player's hero, with just these attributes, full of hit points and past its appearance.
  PlayerEntity& Hero(const ActorAttrData& attributes = {.Hp = 100});
  // A new enemy of the hero. Other kinds than the common one need their row of MonsterCfg.
  ActorEntity& Monster(const ActorAttrData& attributes = {.Hp = 100}, TSVector position = {},
                       uint32_t monsterID = 1);
  BattlePlayer& Player(int32_t index = 0);

  // Gives the actor a new kind of buff, from its own caster unless another one is named. Answers the buff's id.
  //   world.Buff(hero, {.func = BuffFuncType::FuncAddShield, .params = {0, 0, 60}});
  struct BuffRow {
    BuffFuncType func = BuffFuncType::FuncNone;
    std::vector<int32_t> params = {};
    BuffStateID state = BuffStateID::BUFF_STATE_NONE;
    FP seconds = 0;  // 0: without end
    std::vector<ResAttrImpactData> attributes = {};
    SkillAttrDamageData dot = {};
    BuffDotTickConfig tick = {};
    BuffSource source = {};
    int32_t stacks = 1;
    BuffReplaceType replace = BuffReplaceType::BUFF_REPLACE_INSTEAD;
  };
  int32_t Buff(ActorEntity& bearer, const BuffRow& buff, ActorRef caster = {});

  // A new skill made of these elements. Answers its id; an active one without animations gets one of a second.
  //   SkillDispData elements;  elements.m_allElemBuff.resize(1);  ...
  //   monster.Caster->PlaySkill(world.Skill(elements), hero);
  uint32_t Skill(SkillDispData elements, SkillBaseConfg skill = {});

  // Applies a hit that has been worked out, with all that follows from it.
  void Hit(ActorEntity& caster, ActorEntity& target, DamageInfo damage, const SkillImpactSource& source = {});

  // All bullets, shoot points and rays as "x,z heading; ": tenths from the hero, and how far they look to the
  // right.
  std::string Bullets();

  void Frames(int32_t count);
  void Seconds(FP seconds);
  BattleContext& Context() { return Start().Context(); }
  uint64_t Draws();

  // Warnings, errors and exceptions that were reported since the last call.
  std::string Reported() { return std::exchange(m_reported, ""); }

  BattleRuntimeInput input;
  BattleStep step;

 private:
  void Report(ReportLevel level, const std::string& text) override;
  void ReportException(const std::string& place, const std::string& message) override;
  void UpdateConfig();

  MemoryTables m_tables;
  std::vector<std::unique_ptr<ConfigSet>> m_configs;  // the last one is in use
  bool m_isConfigNew = false;
  int32_t m_lastBuffId = 0;
  uint32_t m_lastSkillId = 100;
  std::string m_reported;
  uint64_t m_drawsSeen = 0;
  std::unique_ptr<Battle> m_battle;
};

}  // namespace BattleCore
