// Plays whole battles from the texts in content/battle.
#include <gtest/gtest.h>

#include <thread>

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/player_entity.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/files/command_text.h"
#include "battle/files/config_folder.h"
#include "battle/input/battle_simulate_input.h"
#include "battle/level/level_logic_type.h"
#include "battle/lut/built_lut.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "battle/player/random_build_ctrl.h"
#include "battle/run/battle_runner.h"
#include "battle/run/robot_input.h"
#include "schema/tables/table_text.h"

namespace BattleCore {
namespace {

const std::string kFolder = "content/battle/";

// The tables and start parameters of a battle in one of the folders.
struct Start {
  explicit Start(const std::string& path) : config(ConfigOf(std::string_view(path).substr(0, path.find('/')))) {
    LoadBuiltLut();
    ReadRecordFile(kFolder + path + ".txt", param);
  }

  PlayedBattle Play(const BattleRunner::Options& options = {}) const { return {config, param, options}; }
  PlayedBattle Play(InputCmdDataSet commands) const {
    BattleSimulateInput input;
    input.BindRelayData(commands);
    return Play({.source = &input});
  }

  const ConfigSet& config;
  StartLevelParam param;

 private:
  static const ConfigSet& ConfigOf(std::string_view folder) {
    static const ConfigFolder smallestTables(kFolder + "smallest/tables"), gardenTables(kFolder + "garden/tables");
    static const ConfigSet smallest(smallestTables), garden(gardenTables);
    return folder == "garden" ? garden : smallest;
  }
};

uint64_t Joined(const std::vector<uint64_t>& hashes) {
  uint64_t all = 0;
  for (uint64_t each : hashes) all = all * 31 + each;
  return all;
}

// The server plays every battle again. If a hash changes here, the server would get another result than the
// clients that players have: so change it only together with the rules.
TEST(WholeBattle, EndsAsItAlwaysDid) {
  const struct {
    std::string start, commands, end;
  } kCases[] = {
      {"smallest/win", "", "win 63 17953343821588778648"},
      {"smallest/loss", "", "loss 1 15545972373767423209"},
      {"smallest/monsters", "", "win 813 9518588305838111107"},
      {"smallest/bitten", "", "loss 509 3847201133370745350"},
      {"garden/unguarded", "", "loss 334 13629458500229026181"},
      {"garden/guarded", "", "win 376 14177604677903197354"},
      {"garden/merging", "", "loss 1217 2233191086779717438"},
      {"garden/merging", "garden/merging.commands.txt", "win 956 1300047369673671903"},
      {"garden/long", "garden/recorded/long2.bytes", "loss 5088 16578298543293431234"},
      {"garden/long", "garden/recorded/long5.bytes", "loss 4526 7859357171691607422"},
      {"garden/pair", "garden/recorded/pair1.bytes", "loss 5636 15284691828398779402"},
      {"garden/pair", "garden/recorded/pair3.bytes", "win 5121 14938993495302921154"},
  };
  for (const auto& [path, commands, end] : kCases) {
    const Start start(path);
    const PlayedBattle played = commands.empty() ? start.Play() : start.Play(ReadCommandFile(kFolder + commands));
    EXPECT_EQ(Format("{0} {1} {2}", played.result, played.hashes.size(), Joined(played.hashes)), end)
        << path << " " << commands;
  }
}

TEST(WholeBattle, BringsItsMonstersToTheHero) {
  const Start start("smallest/monsters");
  BattleRunner run(start.config, start.param, {});
  run.Run(750);
  for (const ActorEntity* actor : run.battle.Context().actorMgr->GetAllActorsBySide(ActorEntitySide::SideDef)) {
    EXPECT_LT(actor->Position().magnitude(), FP(1)) << actor->name();
  }
  EXPECT_EQ(run.battle.Context().actorMgr->GetAllActorsBySide(ActorEntitySide::SideDef).Count(), 10);
}

TEST(WholeBattle, IsTheSameAloneAndBesideSevenOthers) {
  const Start start("garden/long");
  const auto play = [&](int32_t seed) {
    RobotInput robot(5);
    return start.Play({.seed = seed, .source = &robot});
  };
  const PlayedBattle alone = play(1);
  std::vector<std::string> differences(8, "not played");
  std::vector<std::thread> threads;
  for (std::string& each : differences) threads.emplace_back([&] { each = FirstDifference(alone, play(1)); });
  for (std::thread& thread : threads) thread.join();
  for (const std::string& each : differences) EXPECT_EQ(each, "");
  EXPECT_NE(FirstDifference(alone, play(2)), "") << "a comparison that finds nothing tells nothing";
}

// If a robot finds a fault, it can be played alone: battle_run START --robot N.
TEST(WholeBattle, PlaysAgainWhateverRobotsDid) {
  for (const char* path : {"garden/long", "garden/pair"}) {
    const Start start(path);
    for (int32_t number = 1; number <= 4; ++number) {
      RobotInput robot(number);
      const PlayedBattle first = start.Play({.source = &robot});
      EXPECT_EQ(FirstDifference(first, PlayAgain(start.config, start.param, {}, first)), "")
          << path << " --robot " << number;
      EXPECT_TRUE(first.result == "win" || first.result == "loss")
          << path << " --robot " << number << first.result;
      EXPECT_GT(first.commands.size(), 500u) << "the robot sleeps";
    }
  }
}

// Where a belt brings the plants nothing is paid for, and before the first plant stands none can rise.
TEST(WholeBattle, BeginsWithSkillsThatDoSomething) {
  constexpr uint32_t kGold = 103, kCactusBesideSunflower = 108, kOneRises = 201, kFreeRefresh = 203;
  const struct {
    LevelLogicType mode;
    int32_t chapter;
    std::vector<uint32_t> useless;
  } kCases[] = {
      {LevelLogicType::ThreeStar, 7001, {kGold, kFreeRefresh, kOneRises, kCactusBesideSunflower}},
      {LevelLogicType::CrossWorldBossType, 8002, {kGold, kFreeRefresh, kOneRises, kCactusBesideSunflower}},
      {LevelLogicType::ElementTower, 6201, {kOneRises, kCactusBesideSunflower}},
  };
  Start start("garden/merging");
  BattlePlayerCreateParam& player = start.param.m_battlePlayerCreateParam[0];
  player.MaxNormalChapterId = 12;
  player.BasePlantData.clear();
  for (int32_t plant : {101, 102, 103, 104}) player.BasePlantData.emplace_back().PlantId = plant;
  for (const auto& [mode, chapter, useless] : kCases) {
    start.param.m_levelLogicType = static_cast<int32_t>(mode);
    start.param.m_beginChapterID = chapter;
    start.param.m_levelID = static_cast<uint32_t>(chapter * 10 + 1);
    start.param.m_mapID = 3;
    for (int32_t seed = 1; seed <= 20; ++seed) {
      BattleRunner run(start.config, start.param, {.seed = seed});
      run.Run(2);
      const auto* offer = run.battle.Context().playerMgr->Players()[0]->m_randomBuildCtrl->GetCurSkillData();
      ASSERT_TRUE(offer && offer->BuildIDs.size() >= 3) << chapter;
      for (uint32_t build : useless) {
        EXPECT_EQ(std::ranges::count(offer->BuildIDs, build), 0) << chapter << " offers " << build;
      }
    }
  }
}

struct Reports : Reporter {
  void Report(ReportLevel level, const std::string& line) override {
    if (level >= ReportLevel::Warning) text += line + "\n";
  }
  void ReportException(const std::string& place, const std::string& message) override {
    text += place + ": " + message + "\n";
  }
  std::string text;
};

TEST(WholeBattle, GoesOnAsIfNothingWasAskedWhenACommandIsRefused) {
  const Start start("garden/merging");
  const PlayedBattle quiet = start.Play();
  const struct {
    std::string command, report;
  } kCases[] = {
      {"2 FRAME_CMD_GEN_NEXT_ITEMS", "a command for player 2, who isn't in the battle"},
      {"1 FRAME_CMD_MOVE_ITEM_PLANT ItemUID=99 TargetGridIdx=6", "command 10 of player 1 was refused"},
      {"1 FRAME_CMD_MOVE_ITEM_PLANT ItemUID=1 TargetGridIdx=999", "command 10 of player 1 was refused"},
      {"1 FRAME_CMD_MERGE_ITEM_PLANT UID=1 TargetUID=99", "command 11 of player 1 was refused"},
      {"1 FRAME_CMD_UNLOCK_GRID ItemUID=2 TargetGridIdx=-7", "command 12 of player 1 was refused"},
      {"1 FRAME_CMD_LEARN_ALL_RANDOM_SKILL EventGID=7", "command 3 of player 1 was refused"},
      {"1 FRAME_CMD_GM", "create battle cmd failed: 0"},
  };
  for (const auto& [command, report] : kCases) {
    InputCmdDataSet commands = ReadCommands("", "100 " + command);
    BattleSimulateInput input;
    input.BindRelayData(commands);
    Reports reports;
    EXPECT_EQ(FirstDifference(start.Play({.reporter = &reports, .source = &input}), quiet), "") << command;
    EXPECT_NE(reports.text.find(report), std::string::npos) << command << "\n" << reports.text;
  }
}

// The tables of a folder, with one of them replaced, as by an update.
struct UpdatedTables : ConfigSource {
  UpdatedTables(std::string name, std::string_view text)
      : m_name(std::move(name)), m_bytes(PackFile(*FileRecord(m_name), m_name, text)) {}
  std::string Load(const std::string& name) const override {
    return name == m_name ? m_bytes : m_folder.Load(name);
  }

  ConfigFolder m_folder{kFolder + "smallest/tables"};
  std::string m_name, m_bytes;
};

// Waves end when they are beaten, or when their monsters can't come because of the fault.
TEST(WholeBattle, IsPlayedToItsEndWithFaultyTables) {
  const std::string kWaves = "LevelID\tWaveID\tWaveEndType\tEndParam\tMonsterID\tMonsterNum\tPathID\n2\t2\t";
  const struct {
    std::string table, text, report;
  } kCases[] = {
      {"MonsterCfg", "MonsterID\tModelID\tHp\tHpCount\tDropItemID\n1\t3\t40\t1\t77\n2\t3\t80\t1\t0", "77"},
      {"LevelWaveConfig", kWaves + "1\t0\t77\t6\t1", "怪物ID:77"},
      {"LevelWaveConfig", kWaves + "1\t0\t1\t6\t77", "路径点ID:77"},
      {"LevelWaveConfig", kWaves + "2\t9\t77\t6\t1", "怪物ID:77"},
  };
  const Start start("smallest/monsters");
  for (const auto& [table, text, report] : kCases) {
    SCOPED_TRACE(text);
    const UpdatedTables tables(table, text);
    Reports reports;
    const ConfigSet config(tables, &reports, TableFaults::Report);
    const PlayedBattle played(config, start.param, {.reporter = &reports}, 3000);
    EXPECT_EQ(played.result, "win");
    EXPECT_NE(reports.text.find(report), std::string::npos) << reports.text;
  }
}

TEST(WholeBattle, StopsAtTheCapWhenItCantEnd) {
  const Start start("garden/late");
  const PlayedBattle played(start.config, start.param, {}, 100);
  EXPECT_EQ(played.result, "unfinished");
  EXPECT_EQ(played.hashes.size(), 100u);
}

// A partner who taps by a macro spoils the result of nobody: all that has happened is in the recording.
TEST(WholeBattle, CanBeToldWhateverAPartnerDoes) {
  struct Macro : BattleRuntimeInput {
    void CollectInput(uint32_t) override {
      for (int32_t i = 0; i < 100; ++i) SendADGetGoldCmd(*Context().playerMgr->GetPlayerByIdx(1));
    }
  } macro;
  constexpr uint32_t kFrames = 60;
  Start start("garden/pair");
  for (BattleFreqLimitCfg& limit : start.param.m_freqLimitCfgList) limit.totalCnt = 100 * kFrames;
  const PlayedBattle first(start.config, start.param, {.source = &macro}, kFrames);
  EXPECT_EQ(FirstDifference(first, PlayAgain(start.config, start.param, {}, first)), "");
}

// In all levels for teams the monsters of a player who is out for good go to the other hero.
TEST(WholeBattle, TurnsToTheHeroWhoIsLeft) {
  constexpr uint32_t kAllHaveCome = 7200;
  for (int32_t level : {20011, 20021, 20031, 100011}) {
    for (int32_t left : {0, 1}) {
      Start start("garden/pair");
      start.param.m_levelID = level;
      start.param.m_mapID = 3;
      for (int32_t i : {0, 1})
        start.param.m_battlePlayerCreateParam[i].m_baseAttrData.Hp = i == left ? 100000000 : 5;
      BattleRunner run(start.config, start.param, {});
      run.Run(kAllHaveCome);
      const auto& players = run.battle.Context().playerMgr->Players();
      ASSERT_TRUE(players[1 - left]->IsVeryDead());
      const TSVector hero = players[left]->MainPlayerEntity()->Position();
      int32_t monsters = 0, there = 0;
      for (const ActorEntity* actor : run.battle.Context().actorMgr->GetAllActors()) {
        if (actor->ActorType() != ActorEntityType::eMonster) continue;
        ++monsters;
        there += (actor->Position() - hero).magnitude() < 2;
      }
      EXPECT_GT(monsters, 20) << level;
      EXPECT_EQ(there, monsters) << level << ", " << left;
    }
  }
}

// Life is a number of 32 bits: whoever had more of it would come dead.
TEST(WholeBattle, AllMonstersOfTheEndlessModeComeAlive) {
  constexpr uint32_t kLevel = 100011;
  Start start("garden/pair");
  start.param.m_levelID = kLevel;
  start.param.m_mapID = 3;
  BattleRunner run(start.config, start.param, {});
  run.Run(1);
  const BattleContext& context = run.battle.Context();
  for (const LevelWaveConfig* row : start.config.Level.GetLevelWaves(kLevel)) {
    MonsterCreateParam param;
    param.m_monsterID = row->MonsterID;
    param.m_hpAddRate = row->HpAddRate;
    const ActorEntity* monster =
        context.actorMgr->CreateActorEntity(ActorEntityCreateData::CreateMonsterCreateData(
            std::move(param), ActorEntitySide::SideDef, *context.playerMgr->Players()[0]));
    EXPECT_GT(monster->Data->Hp(), 0) << "wave " << row->VisualWaveID;
  }
}

// A second battle gets the commands of each frame from the first one, like that of a debugger.
TEST(WholeBattle, GoesAlongsideAnother) {
  Start start("garden/long");
  start.param.m_needRecordInputSet = 1;
  RobotInput robot(4);
  BattleStepInput input;
  BattleRunner first(start.config, start.param, {.source = &robot});
  BattleRunner second(start.config, start.param, {.source = &input});
  uint8_t bytes[4096];
  while (!first.IsOver()) {
    first.step.StepNext();
    ProtoBase::PbWriteBuf written(bytes, sizeof bytes);
    first.battle.InputSet().GetCurrStepSerilizeData(first.step.CurrFrameId(), written);
    ProtoBase::PbReadBuf read(written);
    ASSERT_TRUE(input.SetFrameInputData(&read));
    second.step.StepNext();
    ASSERT_EQ(second.battle.StateHash(), first.battle.StateHash()) << "frame " << first.step.CurrFrameId();
  }
}

// Writes commands into a file, reads them, and compares. Both kinds of files must hold the same.
TEST(CommandFile, ReadsBackWhatItWrote) {
  const Start start("garden/long");
  RobotInput robot(3);
  const InputCmdDataSet commands = UnpackCommands(start.Play({.source = &robot}).commands);
  for (const char* path : {"/commands.txt", "/commands.bytes"}) {
    const std::string file = testing::TempDir() + path;
    WriteCommandFile(file, commands);
    const InputCmdDataSet read = ReadCommandFile(file);
    EXPECT_TRUE(read.Compare(commands)) << path;
    EXPECT_EQ(read.TotalRunFrameCount, commands.TotalRunFrameCount) << path;
  }
}

// Whole records of battles begin so, and would be battles in which nobody does anything.
TEST(CommandFile, RefusesWhatGoesOnAfterTheCommands) {
  const std::string none = PackCommands(InputCmdDataSet());
  EXPECT_NO_THROW(UnpackCommands(none));
  EXPECT_THROW(UnpackCommands(none + "more"), GameError);
}

TEST(CommandFile, NamesTheLineAtFault) {
  const struct {
    std::string line, error;
  } kCases[] = {
      {"soon 1 FRAME_CMD_WISH_ITEM", "a.txt:2: soon is no frame"},
      {"5 1", "a.txt:2: player and command are missing"},
      {"5 1 FRAME_CMD_DANCE", "a.txt:2: there is no command FRAME_CMD_DANCE"},
      {"5 1 FRAME_CMD_SKILL SkillID", "a.txt:2: SkillID has no value"},
      {"5 1 FRAME_CMD_SKILL Name=7", "a.txt:2: FrameCmdSkill has no field Name"},
      {"5 1 FRAME_CMD_SKILL SkillID=-1", "a.txt:2: \"-1\" is no number that fits"},
  };
  for (const auto& [line, error] : kCases) {
    try {
      ReadCommands("a.txt", "# the second line is wrong\n" + line);
      ADD_FAILURE() << line;
    } catch (const GameError& raised) {
      EXPECT_EQ(std::string(raised.what()), error);
    }
  }
}

}  // namespace
}  // namespace BattleCore
