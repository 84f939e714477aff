/*
 * Checks the commands of a player, the limits on how often they may be given, and the rise in
 * level through experience. Gold commands are sent through the input of a simulated world and take
 * effect once frames have run. For the prop commands an input of the test's own catches what would
 * be sent, and the GM calls and the experience go straight to the player. The tests about limits
 * and experience run through tables of cases, with a fresh world for each row so that no counts
 * carry over.
 */
#include <gtest/gtest.h>

#include "battle/actor/skill_attr_cmpt.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/command/frame_cmds.h"
#include "battle/config/board.h"
#include "battle/config/level.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

constexpr auto kKey = BattleParamFuncIdDef::ADGetBattleCurrency;

TEST(PlayerCommands, TradeTheTimeToPrepareForGold) {
  // The rate of 0 shows that the preparation ends even when it pays nothing.
  for (const int32_t rate : {10, 0}) {
    TestWorld world;
    world.Row<LevelBaseConfig>([&](auto& row) {
      row.LevelID = 2;
      row.ChapterID = row.Stage = 1;
      row.PrepareTime = 60;
      row.PrepareTimeChangeGoldRate = rate;
    });
    world.Row<LevelWaveConfig>([](auto& row) {
      row.LevelID = 2;
      row.WaveID = row.PathID = 1;
    });
    world.startParam.m_levelID = 2;
    world.Param(FuncIdDef::GoldNotEnoughChgTime, 8);
    world.Start();
    const FP& left = world.Context().logic->LeftPrepareTime;
    world.input.SendGoldNotEnoughChgTimeCmd(world.Player());
    // The 60 seconds are cut to 8, and the frames that run use up a part of the last one, so 7
    // whole seconds remain to be paid: 70 gold at a rate of 10.
    world.Frames(3);
    EXPECT_EQ(left.AsInt(), 7);
    world.input.SendPrepareTimeChangeGoldCmd(world.Player());
    world.Frames(1);
    EXPECT_EQ(world.Player().Gold(), 7 * rate);
    EXPECT_LE(left, FP::Zero);
    // The second try finds no time left and must not pay again.
    world.input.SendPrepareTimeChangeGoldCmd(world.Player());
    world.Frames(1);
    EXPECT_EQ(world.Player().Gold(), 7 * rate);
  }
}

TEST(PlayerCommands, OfPropsCarryWhatTheySay) {
  struct Sent : BattleRuntimeInput {
    // The command comes as a reference that need not outlive the call, so a copy is kept for the
    // checks.
    void AddInputCmd(const BattleFrameCmd& cmd, uint64_t) override { cmd.CopyTo(last); }
    Ref<BattleFrameCmd> last;
  } input;
  TestWorld world;
  const BattlePlayer& player = world.Player();
  // Each argument has a different number, so that two swapped fields would be noticed.
  input.SendUseBattlePropCmd(player, 1, 2, 3);
  const FrameCmdUseBattleProp& use = *input.last->Data->UseBattleProp;
  EXPECT_TRUE(use.GpSkillID == 1 && use.PropID == 2 && use.ItemId == 3);
  input.SendAddBattlePropCmd(player, 1, 2, 3, 4, 5);
  const FrameCmdAddBattleProp& add = *input.last->Data->AddBattleProp;
  EXPECT_TRUE(add.ItemId == 1 && add.ItemType == 2 && add.ItemCnt == 3 && add.PropID == 4 && add.IsFromAd == 5);
  input.SendGetBattlePropCmd(player, 1, 2, 3);
  const FrameCmdGetBattleProp& get = *input.last->Data->GetBattleProp;
  EXPECT_TRUE(get.ItemId == 1 && get.ItemType == 2 && get.ItemCnt == 3);
}

TEST(PlayerCommands, GmLinesGiveRevivalsManaAndItems) {
  BoardWorld world;
  world.Start();
  BattlePlayer& player = world.Player();
  // The start may bring revivals and mana of its own, so only the difference is checked.
  const int32_t revivals = player.AutoReliveNum, mana = player.m_playerAoShuMgr->GetMp();
  player.AddAutoReliveCntByGm(2);
  player.AddMpGm(5);
  EXPECT_EQ(player.AutoReliveNum, revivals + 2);
  EXPECT_EQ(player.m_playerAoShuMgr->GetMp(), mana + 5);
  const auto& waiting = player.m_mergeMgr->AllAwitingItemDatas();
  const int32_t before = waiting.Count();
  player.AddBattlePlant(-1, 1);
  EXPECT_EQ(waiting.Count(), before) << "there is no such item";
  player.AddBattlePlant(BoardWorld::kPea, 2);
  ASSERT_EQ(waiting.Count(), before + 1);
  EXPECT_EQ(waiting[before]->MergeLv, 2);
}

TEST(PlayerCommands, AreLimitedInNumber) {
  struct Case {
    int32_t total, byAdInChapter, byAdInLevel;
    int32_t used, usedByAd;  // in earlier levels of the chapter
    int32_t levelLimit, left;
    int32_t gold;
  };
  // Each successful request pays 5 gold, so the gold is 5 times the smaller of 3 and what is left.
  // In the third row 2 of 3 ads are used up in the chapter, which leaves 1. In the last row the ad
  // limits of 9 are cut to the total of 5, and 7 uses leave 0 rather than -2.
  for (const Case& each : std::initializer_list<Case>{
           {5, 0, 0, 0, 0, 5, 5, 15},  // the player asks three times
           {2, 0, 0, 0, 0, 2, 2, 10},
           {5, 3, 0, 2, 2, 3, 1, 5},
           {5, 0, 2, 2, 2, 2, 2, 10},
           {5, 0, 2, 4, 0, 2, 1, 5},
           {5, 9, 9, 7, 7, 5, 0, 0},
       }) {
    TestWorld world;
    world.Param(FuncIdDef::BattleADGetCurrencyNum, 5);
    BattleFreqLimitCfg& limit = world.startParam.m_freqLimitCfgList.emplace_back();
    limit.key = kKey;
    limit.totalCnt = each.total;
    limit.battleAdCnt = each.byAdInChapter;
    limit.levelAdCnt = each.byAdInLevel;
    BattleFreqLimitData& used = world.PlayerRecord().freqLimitData.emplace_back();
    used.key = static_cast<int32_t>(kKey);
    used.val = each.used;
    // The count of the level is filled as well, yet the fourth row still expects 2 of 2 to be
    // left. Ads from earlier levels must therefore not weigh on the level that starts here.
    used.adCnt = used.levelAdCnt = each.usedByAd;
    world.Start();
    EXPECT_EQ(world.Player().GetCurLevelFreqLimitVal(kKey, true), each.levelLimit);
    EXPECT_EQ(world.Player().GetCurLevelFreqLeftVal(kKey, true), each.left);
    // All three requests go out before the one frame runs, so the limit has to hold within a
    // single frame too.
    for (int32_t i = 0; i < 3; ++i) world.input.SendADGetGoldCmd(world.Player());
    world.Frames(1);
    EXPECT_EQ(world.Player().Gold(), each.gold);
  }
}

// Levels 1 to 4 need 10, 20, 30 and 50 points, and bring an offer each.
TEST(Experience, RaisesThePlayer) {
  struct Case {
    int32_t level, exp, gained;
    int32_t newLevel, newExp;
    FP bonus = FP::Zero;
  };
  // Points carry over several levels: 5 + 100 - 10 - 20 - 30 leaves 45 at level 4, short of the 50
  // needed there. The bonus of a half turns 7 into 7 + 3, its fraction being cut, which is exactly
  // enough for level 2. In the last row the 10 points above the 50 are lost, because level 5 has
  // no row to collect for.
  for (const Case& each : std::initializer_list<Case>{
           {1, 5, 4, 1, 9},
           {1, 5, 10, 2, 5},
           {1, 5, 30, 3, 5},
           {1, 5, 100, 4, 45},
           {1, 0, 7, 2, 0, FP::Half},  // 7 and 3
           {4, 0, 60, 5, 0},           // no row for level 5
       }) {
    TestWorld world;
    for (const auto& [level, exp] : {std::pair(1, 10), {2, 20}, {3, 30}, {4, 50}}) {
      world.Row<BattleLvUpConfig>([level = level, exp = exp](auto& row) {
        row.LvNum = level;
        row.NeedExp = exp;
      });
    }
    world.PlayerRecord().Level = each.level;
    world.PlayerRecord().Exp = each.exp;
    // The bonus is set on the hero although the points go to the player, so AddExp has to read it
    // from there.
    world.Hero().SkillAttr->GPAttr.AddAttrImpact(ActorAttrDataType::ExperienceBonus,
                                                 ActorAttrAddType::ABSOLUTE_VAL, each.bonus,
                                                 IndependentAttrDataMgr::kAllSkills);
    world.Player().AddExp(each.gained);
    EXPECT_EQ(world.Player().Level, each.newLevel);
    EXPECT_EQ(world.Player().Exp, each.newExp);
  }
}

}  // namespace
}  // namespace BattleCore
