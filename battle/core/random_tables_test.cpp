// Robots play all modes with senseless buffs and perks. Whatever these do, the battle must go on, and must go the
// same way when it is played again.
#include <gtest/gtest.h>

#include <random>

#include "battle/buff/buff_func_type.h"
#include "battle/config/buff.h"
#include "battle/config/build.h"
#include "battle/config/config_set.h"
#include "battle/config/table_reader.h"
#include "battle/files/config_folder.h"
#include "battle/lut/built_lut.h"
#include "battle/perk/game_play_skill_type.h"
#include "battle/run/battle_runner.h"
#include "battle/run/robot_input.h"
#include "battle/testing/memory_tables.h"

namespace BattleCore {
namespace {

// The garden's tables, in which all buffs and perks get random behaviours.
class RandomTables : public ConfigSource {
 public:
  explicit RandomTables(uint32_t seed) : m_random(seed) {
    const TableReader reader(m_folder);
    std::vector<BuffAttrConfig> buffs;
    reader.Read(buffs);
    for (const BuffAttrConfig& each : buffs) {
      m_changed.Add<BuffAttrConfig>([&](BuffAttrConfig& row) {
        row = each;
        row.FuncData.FuncId = static_cast<int32_t>(Below(static_cast<uint32_t>(BuffFuncType::Count)));
        for (int32_t& param : row.FuncData.FuncParam) param = AnyParam();
      });
    }
    std::vector<GamePlaySkillCfg> perks;
    reader.Read(perks);
    for (const GamePlaySkillCfg& each : perks) {
      m_changed.Add<GamePlaySkillCfg>([&](GamePlaySkillCfg& row) {
        row = each;
        row.FuncType = static_cast<int32_t>(Below(static_cast<uint32_t>(GamePlaySkillFuncType::Count)));
        for (FP& param : row.FuncParam) param = AnyParam() % 300;  // most of these are counts
      });
    }
  }

  std::string Load(const std::string& name) const override {
    const std::string changed = m_changed.Load(name);
    return changed.empty() ? m_folder.Load(name) : changed;
  }

 private:
  uint32_t Below(uint32_t limit) { return m_random() % limit; }
  // A parameter that may be taken for a buff, a skill, a plant, a build, a state, a count or a share.
  int32_t AnyParam() {
    const int32_t params[] = {0,  0,  0,  1,  1,   2,   3,   4,    5,     6,  9, 11,
                              12, 13, 15, 20, 101, 104, 500, 5000, 10000, -1, -2};
    return params[Below(std::size(params))];
  }

  std::mt19937 m_random;
  const ConfigFolder m_folder{"content/battle/garden/tables"};
  MemoryTables m_changed;
};

struct Errors : Reporter {
  void Report(ReportLevel, const std::string&) override {}
  void ReportException(const std::string& place, const std::string& message) override {
    text += place + ": " + message + "\n";
  }
  std::string text;
};

TEST(RandomTables, NeverBreakABattle) {
  constexpr int32_t kSeeds = 20;  // after a change of the frameworks some hundreds are worth their time
  LoadBuiltLut();
  StartLevelParam start;
  ReadRecordFile("content/battle/garden/pair.txt", start);
  for (int32_t seed = 1; seed <= kSeeds; ++seed) {
    SCOPED_TRACE(seed);
    const RandomTables tables(seed);
    const ConfigSet config(tables);
    start.m_levelLogicType = seed % 13;
    Errors errors;
    RobotInput robot(seed);
    const PlayedBattle first(config, start, {.reporter = &errors, .source = &robot}, 4000);
    EXPECT_NE(first.result, "broken") << errors.text;
    EXPECT_EQ(FirstDifference(first, PlayAgain(config, start, {}, first)), "");
  }
}

}  // namespace
}  // namespace BattleCore
