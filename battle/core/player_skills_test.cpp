// Checks that skills which players bring along do in the garden's battles what their texts promise.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <set>

#include "base/text.h"
#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/plant_entity.h"
#include "battle/actor/player_entity.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/buff.h"
#include "battle/config/build_config_mgr.h"
#include "battle/config/level.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/files/config_folder.h"
#include "battle/lut/built_lut.h"
#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/player/player_entity_mgr.h"
#include "battle/player/player_manager.h"
#include "battle/player/random_build_ctrl.h"
#include "battle/run/battle_runner.h"
#include "battle/testing/memory_tables.h"

namespace BattleCore {
namespace {

enum Plant : int32_t { kTomato = 104, kMushroom = 105, kLotus = 106, kHyacinth = 110 };

// The garden's tables, changed: a few monsters stand still, and neither die nor reach the hero.
struct StillGarden : ConfigSource {
  StillGarden() {
    for (uint32_t wave = 1; wave <= 12; ++wave) {  // made at once, before a battle can ask for them
      waves.Add<LevelWaveConfig>([wave](auto& row) {
        row.LevelID = 4;
        row.WaveID = wave;
        row.VisualWaveID = 1;
        row.MonsterID = 5;
        row.MonsterNum = 1;
        row.PathID = 3;
      });
    }
  }
  std::string Load(const std::string& name) const override {
    const std::string own = waves.Load(name);
    return own.empty() ? folder.Load(name) : own;
  }
  ConfigFolder folder{"content/battle/garden/tables"};
  MemoryTables waves;
};

// A battle with a strong player, a plant of each of four elements, and the build, gun and spell to be tested.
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

// A column of the tables of this name that windows read.
std::vector<std::string> Column(const std::string& table, const std::string& column) {
  std::vector<std::string> values;
  for (const auto& folder : std::filesystem::directory_iterator("content/tables")) {
    std::ifstream file(folder.path() / (table + ".txt"));
    size_t place = std::string::npos;
    for (std::string line; std::getline(file, line);) {
      if (line.starts_with('#')) continue;
      const auto cells = Split(line, '\t');
      if (place == std::string::npos) {
        place = static_cast<size_t>(std::find(cells.begin(), cells.end(), column) - cells.begin());
      } else {
        values.emplace_back(place < cells.size() ? cells[place] : "");
      }
    }
  }
  return values;
}

std::vector<uint32_t> Numbers(const std::string& table, const std::string& column) {
  std::vector<uint32_t> numbers;
  for (const std::string& value : Column(table, column)) {
    if (int32_t number = 0; ParseNumber(value, number)) numbers.push_back(static_cast<uint32_t>(number));
  }
  return numbers;
}

TEST(PlayerSkills, AreKnownToBattles) {
  const ConfigSet& garden = Fight::Tables();
  // The builds that show spells, those that belong to a bow and a boomerang, and what pets do on the farm.
  const std::set<uint32_t> others = {901, 902, 903, 2101, 2401, 90103, 90203, 90303, 90403};
  const std::vector<uint32_t> builds = Numbers("BuildConfig", "BuildID"),
                              spells = Numbers("XianFaLevelUpConfig", "SkillID");
  EXPECT_GT(builds.size(), 100u);
  EXPECT_EQ(spells.size(), 30u);
  for (uint32_t id : builds) {
    const BuildConfig* build = garden.Build.GetBuildConfig(id);
    const bool acts = build && !garden.Build.GetAffixSkillEffectGourpCfgs(build->AffixEffectGroupID).Empty();
    EXPECT_TRUE(acts || others.contains(id)) << "build " << id << " does nothing";
  }
  for (uint32_t id : spells) EXPECT_TRUE(garden.Skill.GetSkillBaseConfig(id)) << "spell " << id;
}

// In one picture with a number, not in one for each time.
TEST(PlayerSkills, ThatAreLearnedAgainAreCounted) {
  const auto builds = Column("BuildConfig", "BuildID"), kinds = Column("BuildConfig", "ShowType"),
             groups = Column("BuildConfig", "GroupID");
  for (size_t i = 0; i < builds.size(); ++i) {
    int32_t id = 0;
    const BuildConfig* build =
        ParseNumber(builds[i], id) ? Fight::Tables().Build.GetBuildConfig(static_cast<uint32_t>(id)) : nullptr;
    if (!build || build->MaxSelectCount <= 1) continue;
    EXPECT_EQ(kinds[i], "2") << "build " << id;
    EXPECT_EQ(groups[i], builds[i]);
  }
}

// The pause shows them without names: those of each plant in a row, and what else a battle offers.
TEST(PlayerSkills, HavePicturesOfTheirOwn) {
  const auto builds = Column("BuildConfig", "BuildID"), icons = Column("BuildConfig", "Icon");
  std::map<std::pair<uint32_t, std::string>, std::string> shown;  // whose and which picture: the build
  for (size_t i = 0; i < builds.size(); ++i) {
    int32_t id = 0;
    const BuildConfig* build =
        ParseNumber(builds[i], id) ? Fight::Tables().Build.GetBuildConfig(static_cast<uint32_t>(id)) : nullptr;
    if (!build || (build->RelevanceID == 0 && build->Weight == 0)) continue;
    const auto [same, isNew] = shown.try_emplace({build->RelevanceID, icons[i]}, builds[i]);
    EXPECT_TRUE(isNew) << "builds " << same->second << " and " << builds[i] << " look the same: " << icons[i];
  }
}

int64_t Plants(Fight& fight) {
  int64_t sum = 0;
  for (int32_t plant : {kTomato, kMushroom, kLotus, kHyacinth}) sum += fight.DamageOf(plant);
  return sum;
}
template <Plant kPlant>
int64_t Damage(Fight& fight) {
  return fight.DamageOf(kPlant);
}
int64_t Hero(Fight& fight) { return fight.DamageOfHero(); }
int64_t MostLife(Fight& fight) { return fight.Hero().MaxHp(); }
int64_t Hurt(Fight& fight) { return (FP(10000) * (1 + fight.Hero().AttrData().TargetDamageRatio)).AsInt(); }
int64_t Range(Fight& fight) {
  PlantEntity* plant = fight.player.m_plantMgr->GetAllPlantEntityList()[0];
  return (FP(10000) * (1 + ActorAttrHelper::GetFinalAttr(*plant, ActorAttrDataType::ShootRange))).AsInt();
}
int64_t Speed(Fight& fight) {
  FP sum;
  for (const ActorEntity* monster : fight.Monsters()) sum += monster->Data->AttrData().MoveSpeed;
  return (sum * 1000000).AsInt();
}
int64_t Bites(Fight& fight) {
  int64_t sum = 0;
  for (const ActorEntity* monster : fight.Monsters()) sum += monster->Data->AttrData().Atk;
  return sum;
}
// How much a hero has in the end who has lost most of his hit points, with his shield.
int64_t LifeLeft(Fight& fight) {
  fight.Hero().SetHP(fight.Hero().MaxHp() / 10, false);
  fight.run.Run(1860);
  return fight.Hero().Hp() + fight.Hero().Shield().AsInt();
}

// A build of each kind. Those that work by chance must do so about as often as their text says.
TEST(PlayerSkills, DoWhatTheirTextsSay) {
  const struct {
    uint32_t build;
    int64_t (*measure)(Fight&);
    int32_t least, most;  // percent of the value without the build
    uint32_t gun = 21;
  } kCases[] = {
      {2022, Plants, 107, 109},             // all plants: attack
      {2032, Damage<kMushroom>, 112, 116},  // more damage to poisoned monsters
      {2042, Damage<kLotus>, 114, 122},     // water: pace
      {2052, Damage<kTomato>, 102, 118},    // fire: critical hits
      {2062, Damage<kHyacinth>, 103, 121},  // thunder: hits once more
      {2062, Damage<kLotus>, 100, 100},     // but only for thunder
      {2203, Hero, 130, 350, 22},           // magic jumps on to four others
      {2303, Hero, 150, 300, 23},           // jets of water
      {2232, Speed, 90, 99},                // water slows down
      {5022, MostLife, 111, 111},           // beasts: life
      {5032, Bites, 0, 90},                 // weaker monsters
      {5042, Range, 111, 111},              // range
      {5062, Damage<kLotus>, 122, 125},     // water: attack
      {5102, LifeLeft, 190, 210},           // a gem's shield
      {1001, LifeLeft, 190, 210},           // a talent heals
      {5230, Hero, 115, 160},               // a phoenix hits once more
      {5231, LifeLeft, 550, 610},           // and rises again
      {9001, Hurt, 95, 95},                 // a bear's skin
      {81105, Hero, 110, 142},              // arrows behind the first
      {81205, Hero, 143, 145},              // against healthy monsters
  };
  for (const auto& [build, measure, least, most, gun] : kCases) {
    const auto play = [&, measure = measure, gun = gun](uint32_t with) {
      Fight fight(with, gun);
      fight.run.Run(1800);
      return measure(fight);
    };
    const int64_t without = play(0), percent = (play(build) * 100 + without / 2) / without;
    EXPECT_GE(percent, least) << "build " << build;
    EXPECT_LE(percent, most) << "build " << build;
  }
}

// The lotus hits only one monster, but each hit is about as hard.
TEST(PlayerSkills, OfTomatoesReachWhoStandsNear) {
  Fight fight(0);
  fight.run.Run(1800);
  EXPECT_GT(fight.DamageOf(kTomato), 2 * fight.DamageOf(kLotus));
}

// One plant on the board, of a player who has all of them.
StartLevelParam Alone(int32_t plant, uint32_t build) {
  StartLevelParam start = Fight::Start(build, 0, 0);
  BattlePlayerCreateParam& player = start.m_battlePlayerCreateParam[0];
  player.BasePlantData.resize(12);
  for (int32_t i = 0; i < 12; ++i) player.BasePlantData[i].PlantId = 101 + i;
  for (int32_t hybrid : {201, 202}) player.HybridPlants.emplace_back().PlantID = hybrid;
  player.GridPlantData.resize(1);
  player.GridPlantData[0].PlantId = plant;
  return start;
}

struct Casts {
  int32_t count = 0;
  void Hear(uint32_t) { ++count; }
};

// How far a plant looks for monsters. A hybrid has its parents' skills, too.
FP ReachOf(const ConfigSet& tables, int32_t plant) {
  const PlantConfig& row = *tables.Plant.GetPlantCfg(plant);
  const SkillBaseConfg& skill = *tables.Skill.GetSkillBaseConfig(row.SkillId);
  const SkillDispData& acts = tables.SkillDisp.GetSkillDispData(skill.SkillDispID);
  FP reach = acts.m_allRuleEvent[0].m_selectRandomEnemy.m_searchTargetParam.m_distance;
  for (int32_t parent : row.FormulaPlantID) {
    if (parent != 0) reach = std::max(reach, ReachOf(tables, parent));
  }
  return reach;
}

// Whoever is called quicker or farther is so, and the circle around a plant ends where it reaches.
TEST(PlayerSkills, PlantsAreAsTheirWordsSay) {
  const FP kRadius = FP(5) / 8;  // of the circle for an AttackRange of 1
  const auto ids = Column("PlantConfig", "PlantID"), circles = Column("PlantConfig", "AttackRange"),
             paces = Column("PlantConfig", "ShowAttrList.0.ShowValue"),
             ranges = Column("PlantConfig", "ShowAttrList.1.ShowValue");
  std::map<std::string, std::set<FP>> casts, reaches;  // by word
  for (size_t i = 0; i < ids.size(); ++i) {
    int32_t plant = 0, circle = 0;
    if (!ParseNumber(ids[i], plant) || !ParseNumber(circles[i], circle)) continue;  // those that don't attack
    BattleRunner run(Fight::Tables(), Alone(plant, 0), {});
    Casts heard;
    run.Run(10);
    PlantEntity* standing = run.battle.Context().playerMgr->Players()[0]->m_plantMgr->GetAllPlantEntityList()[0];
    standing->Event.ActorSkillPlay.Add<&Casts::Hear>(&heard);
    run.Run(1800);
    const FP reach = ReachOf(Fight::Tables(), plant);
    casts[paces[i]].insert(heard.count);
    reaches[ranges[i]].insert(reach);
    EXPECT_LT(FP::Abs(circle * kRadius - reach), FP::Half) << plant;
  }
  ASSERT_EQ(casts.size(), 3u);
  ASSERT_EQ(reaches.size(), 3u);
  EXPECT_LT(*casts["慢"].rbegin(), *casts["中"].begin());
  EXPECT_LT(*casts["中"].rbegin(), *casts["快"].begin());
  EXPECT_LT(*reaches["近"].rbegin(), *reaches["中"].begin());
  EXPECT_LT(*reaches["中"].rbegin(), *reaches["远"].begin());
}

// Hybrids stand alone against the league's boss: what is offered there makes them stronger, too.
TEST(PlayerSkills, OfAllPlantsCountForHybrids) {
  const auto damage = [](uint32_t build) {
    BattleRunner run(Fight::Tables(), Alone(201, build), {});
    run.Run(1800);
    return run.battle.Context().playerMgr->Players()[0]->m_plantMgr->GetCurAllDamage();
  };
  const int64_t without = damage(0);
  for (uint32_t build : {102, 401, 402}) EXPECT_GT(damage(build), without * 102 / 100) << build;
  EXPECT_GT(damage(20101), without * 135 / 100) << "its own is for its parents' skills, too";
}

FP AttackIn(uint32_t level, const std::vector<int32_t>& plants) {
  const ConfigSet& tables = Fight::Tables();
  StartLevelParam start = Fight::Start(0, 21, 0);
  start.m_levelID = static_cast<int32_t>(level);
  start.m_levelLogicType = tables.Level.GetLevelBaseCfg(level)->LogicType;
  start.m_mapID = 3;
  BattlePlayerCreateParam& player = start.m_battlePlayerCreateParam[0];
  player.BasePlantData.resize(plants.size());
  player.GridPlantData.resize(plants.size());
  for (size_t i = 0; i < plants.size(); ++i) {
    player.BasePlantData[i].PlantId = player.GridPlantData[i].PlantId = plants[i];
  }
  BattleRunner run(tables, start, {});
  run.Run(60);
  const auto& standing = run.battle.Context().playerMgr->Players()[0]->m_plantMgr->GetAllPlantEntityList();
  return standing.Empty() ? FP() : standing[0]->Data->AttrData().Atk;
}

// In modes that reward plants of an element, the first such plant already counts.
TEST(PlayerSkills, ComeWithPlantsOfTheElementThatCounts) {
  constexpr uint32_t kChapter = 5, kTower = 61011, kFireBoss = 80011, kThunderBoss = 80021, kTree = 100011;
  constexpr int32_t kSunflower = 101, kCactus = 102, kCorn = 107;
  const struct {
    uint32_t level;
    std::vector<int32_t> plants;
    int32_t percent;
  } kCases[] = {{kTower, {kSunflower, kCactus}, 120},
                {kFireBoss, {kTomato, kLotus}, 110},
                {kFireBoss, {kLotus}, 100},
                {kThunderBoss, {kHyacinth, kTomato}, 110},
                {kTree, {kSunflower, kCactus, kCorn}, 130},
                {kTree, {kTomato}, 100}};
  for (const auto& [level, plants, percent] : kCases) {
    const FP usual = AttackIn(kChapter, plants);
    ASSERT_GT(usual, 0);
    EXPECT_EQ((AttackIn(level, plants) / usual * 100 + FP(1) / 2).AsInt(), percent) << level;
  }
}

// What the later chapters offer for one plant, after a minute.
TEST(PlayerSkills, OfferedForAPlantDoWhatTheirCardsSay) {
  constexpr int32_t kCactus = 102, kRose = 111;
  const struct {
    int32_t plant;
    uint32_t build;
    // Percent of the damage without it.
    int64_t least, most;
  } kCases[] = {{kCactus, 224, 199, 201},  // healthy monsters are hit critically: twice as hard
                {kRose, 225, 115, 125}};   // a tenth more after 10, 20 and 30 seconds
  for (const auto& [plant, build, least, most] : kCases) {
    const auto damage = [plant = plant](uint32_t with) {
      BattleRunner run(Fight::Tables(), Alone(plant, with), {});
      run.Run(1800);
      return run.battle.Context().playerMgr->Players()[0]->m_plantMgr->GetCurAllDamage();
    };
    const int64_t percent = damage(build) * 100 / damage(0);
    EXPECT_GE(percent, least) << build;
    EXPECT_LE(percent, most) << build;
  }
}

TEST(PlayerSkills, FellWeakMonstersWithPumpkins) {
  constexpr int32_t kPumpkin = 109;
  constexpr uint32_t kHarvest = 223;
  for (const auto& [percent, falls] : {std::pair{14, true}, {16, false}}) {
    BattleRunner run(Fight::Tables(), Alone(kPumpkin, kHarvest), {});
    run.Run(300);
    const auto& monsters = run.battle.Context().actorMgr->GetAllActorsBySide(ActorEntitySide::SideDef);
    const int32_t before = monsters.Count();
    for (ActorEntity* monster : monsters) monster->Data->SetHP(monster->Data->MaxHp() / 100 * percent, false);
    run.Run(1200);
    EXPECT_EQ(monsters.Count() < before, falls) << percent;
  }
}

TEST(PlayerSkills, ForSpellsAreOfferedToWhoHasSuchASpell) {
  constexpr uint32_t kFire = 903, kStrongerFire = 220;
  for (const uint32_t spell : {0u, kFire}) {
    StartLevelParam start = Fight::Start(spell, 21, 0);
    start.m_battlePlayerCreateParam[0].MaxNormalChapterId = 12;
    BattleRunner run(Fight::Tables(), start, {});
    run.Run(10);
    const BuildConfig& build = *Fight::Tables().Build.GetBuildConfig(kStrongerFire);
    const BattlePlayer& player = *run.battle.Context().playerMgr->Players()[0];
    EXPECT_EQ(player.m_randomBuildCtrl->CheckCondition(build, {.isCondition = true}), spell == kFire);
  }
}

// No offer of skills names a hybrid's skills, because the hybrid may never be made.
TEST(PlayerSkills, OfHybridsComeWithTheirLevel) {
  const auto knows = [](int32_t level) {
    StartLevelParam start = Fight::Start(0, 0, 0);
    BattlePlayerCreateParam& player = start.m_battlePlayerCreateParam[0];
    BattleHybridPlantData& marigold = player.HybridPlants.emplace_back();
    marigold.PlantID = player.GridPlantData[0].PlantId = 201;
    marigold.PlantLevel = level;
    BattleRunner run(Fight::Tables(), start, {});
    run.Run(10);
    return run.battle.Context().playerMgr->Players()[0]->m_affixDataMgr->GetAffixSelectTimes(20101);
  };
  EXPECT_EQ(knows(2), 0);
  EXPECT_EQ(knows(3), 1);
}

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

// A dozen weak monsters come with such a boss, and he never falls.
TEST(PlayerSkills, WhichAreSpellsCanBeCastAgainstBosses) {
  constexpr int32_t kDearest = 421;
  const ConfigFolder garden("content/battle/garden/tables");
  const ConfigSet tables(garden);
  for (const int32_t chapter : {5001, 8001, 8002}) {
    StartLevelParam start = Fight::Start(0, 21, kDearest);
    start.m_levelID = static_cast<uint32_t>(chapter * 10 + 1);
    start.m_levelLogicType = chapter / 1000;
    start.m_beginChapterID = chapter;
    BattleRunner run(tables, start, {});
    run.Run(10);
    EXPECT_TRUE(run.battle.Context().playerMgr->Players()[0]->m_playerAoShuMgr->PlayAoShuSkill(kDearest))
        << chapter;
  }
}

}  // namespace
}  // namespace BattleCore
