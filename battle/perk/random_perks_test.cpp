// Players with any perks, who drag whatever they have: the battle goes on, and goes the same way twice.
#include <gtest/gtest.h>

#include <random>

#include "base/format.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/config/buff.h"
#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

// Two players with the same seed draw the same deeds, since Act and PickPerk take their random
// choices from m_random. Rows that the constructor adds are the same for every seed.
struct RandomPlayer {
  explicit RandomPlayer(uint32_t seed) : m_random(seed) {
    m_world.PlayerRecord().Gold = 100000;
    m_world.PlayerRecord().Chip = 100;
    m_world.Row<BattleGroupLibCfg>([](auto& row) { row.GroupID = row.BaseWeight = 1; });
    for (int32_t item : {101, 102, 103, 104, 105, 106, 107, 301, 302}) {
      m_world.Row<BattleItemRandomLibCfg>([&](auto& row) {
        row.GroupID = row.Weight = row.mergeLv = 1;
        row.ItemID = item;
      });
    }
    for (uint32_t id : {1, 2, 3}) {
      m_world.Row<BuffConfig>([&](auto& row) {
        row.BuffID = id;
        row.TimeType = BuffTimeType::BUFF_TIME_INFINIT;
      });
      m_world.Row<BuffAttrConfig>([&](auto& row) {
        row.BuffID = id;
        row.StackNum = 1;
      });
      // The states get the ids 2, 4 and 6 with weights 1, 2 and 3. State 4, made for id 2, is the
      // negative one.
      m_world.Row<MapGridStateConfig>([&](auto& row) {
        row.StateID = id * 2;
        row.Weight = row.Param[0] = id;
        row.IsNegative = id == 2;
      });
      m_world.Row<BattleGridEffectCfg>([&](auto& row) {
        row.EffectID = row.TargetType = id;
        row.AffixID = 50;
        row.MaxActiveNum = 2;
      });
      m_world.Row<BattleGridAreaCfg>([&](auto& row) {
        row.AreaID = id;
        row.LinkGraphStartIdx = 4;
        row.GraphData = "3111111111";
      });
      // These rows share ID 1 and differ in their gear, so gear 2 carries buff 2.
      m_world.Row<GamePlayGearLibConfig>([&](auto& row) {
        row.ID = 1;
        row.Gear = row.BuffID = id;
      });
    }
  }

  // What the battle went through in so many deeds.
  uint64_t Play(int32_t deeds) {
    // Multiplying by 31 before adding makes the order of the states count, not just their values.
    // The hash is unsigned, so overflow simply wraps. A broken battle ends the loop early.
    uint64_t hash = 0;
    for (int32_t i = 0; i < deeds && !m_world.Start().IsBroken(); ++i) {
      Act();
      hash = hash * 31 + m_world.Start().StateHash();
    }
    return hash;
  }
  std::string Error() { return m_world.Start().IsBroken() ? m_world.Reported() : ""; }

 private:
  // Gives 0 to limit - 1. The limit must be above zero, as a remainder by zero is undefined; hence
  // the test for an empty m_builds in Act.
  int32_t Below(int32_t limit) { return static_cast<int32_t>(m_random() % limit); }

  void Act() {
    BattlePlayer& player = m_world.Player();
    // Draws 6 and 7 both end in the default, so an item goes to a cell in two of eight deeds.
    // Cases that break run the three frames below; those that return skip them.
    switch (Below(8)) {
      case 0: return PickPerk();
      case 1:
        // Ids stay in m_builds after a removal, so the same build can come up again. RmvAffix does
        // nothing when no pick of it is left.
        if (!m_builds.empty()) player.m_affixDataMgr->RmvAffix(m_builds[Below(m_builds.size())], 0);
        break;
      case 2: m_world.input.SendGenNextItemsCmd(player); break;
      case 3: m_world.input.SendUnlockGridCmd(player, m_world.Uid(Below(5)), Below(25)); break;
      case 4: return m_world.Do(Format("item {0} to item {1}", Below(5), Below(5)));
      // The target runs from -1 to 24, so a number below the first cell is tried too.
      case 5: return m_world.Do(Format("plant {0} to cell {1}", Below(25), Below(26) - 1));
      default: return m_world.Do(Format("item {0} to cell {1}", Below(5), Below(25)));
    }
    m_world.Frames(3);
  }

  // Draws four parameters, then a type from 1 to 59, then a flag that is true three times in four.
  // One more draw here would shift the later ones and give each seed another battle.
  void PickPerk() {
    const int32_t values[] = {0, 1, 1, 2, 3, -1, 101, 102, 105, 201, 5000, 10000};
    std::vector<FP> params;
    for (int32_t i = 0; i < 4; ++i) params.push_back(values[Below(std::size(values))]);
    const auto type = static_cast<GamePlaySkillFuncType>(1 + Below(59));
    m_builds.push_back(m_world.Perk(type, params, Below(4) != 0));
  }

  std::mt19937 m_random;
  BoardWorld m_world;
  std::vector<uint32_t> m_builds;
};

TEST(RandomPerks, NeverBreakABattle) {
  constexpr uint32_t kSeeds = 60;  // 1,500 take ten seconds, and are worth it after a change of the board
  for (uint32_t seed = 0; seed < kSeeds; ++seed) {
    SCOPED_TRACE(seed);
    // Both worlds are built anew, so hashes that differ mean that something besides the seed
    // steers the battle. Two battles that break alike can still have equal hashes, which is why
    // the error is checked as well.
    RandomPlayer first(seed), second(seed);
    EXPECT_EQ(first.Play(100), second.Play(100));
    EXPECT_EQ(first.Error(), "");
  }
}

}  // namespace
}  // namespace BattleCore
