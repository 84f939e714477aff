// What players bring along keeps its promises in the garden's battles.
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/player_entity.h"
#include "battle/config/buff.h"
#include "battle/config/level.h"
#include "battle/files/config_folder.h"
#include "battle/lut/built_lut.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/player/player_entity_mgr.h"
#include "battle/player/player_manager.h"
#include "battle/run/battle_runner.h"
#include "battle/testing/memory_tables.h"

namespace BattleCore {
namespace {

enum Plant : int32_t { kTomato = 104, kMushroom = 105, kLotus = 106, kHyacinth = 110 };

// The garden, but a few monsters stand there who neither fall nor arrive.
struct StillGarden : ConfigSource {
  StillGarden() {
    waves.Add<LevelWaveConfig>([](auto& row) {
      row.LevelID = 4;
      row.WaveID = row.VisualWaveID = 1;
      row.MonsterID = 5;
      row.MonsterNum = 12;
      row.PathID = 3;
    });
  }
  std::string Load(const std::string& name) const override {
    const std::string own = waves.Load(name);
    return own.empty() ? folder.Load(name) : own;
  }
  ConfigFolder folder{"content/battle/garden/tables"};
  MemoryTables waves;
};

// A strong player with a plant of four elements, and what he brings along.
struct Fight {
  explicit Fight(uint32_t build, uint32_t gun = 21, int32_t spell = 0)
      : run(Tables(), Start(build, gun, spell), {}), player(*run.battle.Context().playerMgr->Players()[0]) {}

  static const ConfigSet& Tables() {
    LoadBuiltLut();
    static const StillGarden garden;
    static const ConfigSet tables(garden);
    return tables;
  }
  static StartLevelParam Start(uint32_t build, uint32_t gun, int32_t spell) {
    StartLevelParam start;
    ReadRecordFile("content/battle/garden/late.txt", start);
    start.m_battlePlayerCreateParam.resize(1);
    BattlePlayerCreateParam& player = start.m_battlePlayerCreateParam[0];
    player.m_baseAttrData.Atk = 10000;
    player.m_baseAttrData.Hp = 10000;
    player.mainGunFashionID = gun;
    if (build != 0) player.BuildIDs.push_back(build);
    if (spell != 0) player.AoShuEntrys.emplace_back().SkillID = spell;
    for (const auto& [type, value] :
         {std::pair{ActorAttrDataType::Atk, 10000}, {ActorAttrDataType::CritMulti, 1}}) {
      AttrData& global = player.GlobalAttrList.emplace_back();
      global.DataType = type;
      global.AddType = ActorAttrAddType::ABSOLUTE_VAL;
      global.Value = value;
    }
    player.BasePlantData.clear();
    player.GridPlantData.clear();
    for (int32_t plant : {kTomato, kMushroom, kLotus, kHyacinth}) {
      auto& known = player.BasePlantData.emplace_back();
      known.PlantId = plant;
      known.Level = 1;
      auto& standing = player.GridPlantData.emplace_back();
      standing.ItemType = standing.MergeLevel = 1;
      standing.PlantId = plant;
      standing.GridIdx = static_cast<int32_t>(player.GridPlantData.size());
    }
    return start;
  }

  int64_t DamageOf(int32_t plant) const {
    const PlantRunData* data = player.m_plantMgr->GetPlantRunData(plant);
    return data ? GetAllDamage(data->DamageDataList) : 0;
  }
  int64_t DamageOfHero() const { return player.m_playerEntityMgr->GetCurAllDamage(); }
  ActorData& Hero() const { return *player.MainPlayerEntity()->Data; }
  const OrderedList<ActorEntity*>& Monsters() const {
    return run.battle.Context().actorMgr->GetAllActorsBySide(ActorEntitySide::SideDef);
  }

  BattleRunner run;
  BattlePlayer& player;
};

TEST(PlayerSkills, AreAlsoSpells) {
  const struct {
    int32_t spell, life, frozen;
    int64_t damage;
  } kCases[] = {{401, 2000, 0, 0},  {410, 6500, 0, 0},      {411, 1000, 0, 0},
                {420, 1000, 12, 0}, {421, 1000, 0, 700000}, {430, 1000, 0, 2000000}};
  for (const auto& [spell, life, frozen, damage] : kCases) {
    Fight fight(0, 21, spell);
    fight.run.Run(600);
    fight.Hero().SetHP(1000, false);
    fight.player.m_playerAoShuMgr->AddMP(100);
    const int64_t before = fight.DamageOfHero();
    EXPECT_TRUE(fight.player.m_playerAoShuMgr->PlayAoShuSkill(static_cast<uint32_t>(spell)));
    fight.run.Run(690);
    int32_t held = 0;
    for (const ActorEntity* monster : fight.Monsters()) {
      held += monster->CheckSetBuffStateId(BuffStateID::BUFF_STATE_FREEZE);
    }
    EXPECT_NEAR(fight.Hero().Hp(), life, 10) << spell;
    EXPECT_EQ(held, frozen) << spell;
    EXPECT_GE(fight.DamageOfHero() - before, damage) << spell;
  }
}

}  // namespace
}  // namespace BattleCore
