/*
 * Checks how skill offers are drawn, queued, answered, drawn again and repeated, and which builds
 * a player may get. The fixture fills a small battle world with config rows; a test adds its own
 * rows, starts the world and then makes requests on the controller directly. Answers go in as
 * input commands, and the tests advance at least one frame before they look at the outcome. Most
 * results are compared as the short text that State makes.
 */
#include "battle/player/random_build_ctrl.h"
#include "battle/config/build_config_mgr.h"
#include "battle/config/level.h"

#include <gtest/gtest.h>

#include "base/format.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/level_exp_calc.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

// Box 1 offers two of the builds 11, 12 and 13; box 2 fills up short offers with build 21.
struct Offers : testing::Test {
  BoardWorld world;

  Offers() {
    // An offer should hold three builds. Box 1 gives only two of them, so the third has to come
    // from box 2.
    world.Param(FuncIdDef::RandomBuildCnt, 3);
    world.Param(FuncIdDef::MinimumBuildBoxId, 2);
    // Long enough that reminders stay out of the way in tests that run for a few frames.
    world.Param(FuncIdDef::PlayerNoMergeDelayTime, 100);
    for (uint32_t build : {11, 12, 13, 21}) Build(build);
    Box(1, 2);
    Box(2, 1);
  }
  template <class Fill>
  void Build(uint32_t id, Fill&& fill) {
    uint32_t group = 0;
    world.Row<BuildConfig>([&](auto& row) {
      // The build is its own group unless fill says otherwise. These defaults must be set before
      // fill runs, or they would overwrite its changes.
      row.BuildID = row.GroupID = id;
      row.Weight = 1;
      row.MaxSelectCount = 9;
      fill(row);
      group = row.GroupID;
    });
    if (group != id) return;  // its group is in a library already
    world.Row<BuildLibraryConfig>([&](auto& row) {
      // Whole-number division sorts builds into libraries: 11, 12 and 13 go to library 1, 21 to
      // library 2. Box gives a box the library with its own number.
      row.LibraryID = id / 10;
      row.GroupID = id;
    });
  }
  void Build(uint32_t id) {
    Build(id, [](auto&) {});
  }
  void Box(uint32_t id, uint32_t picks) {
    world.Row<GamePlayBoxLibCfg>([&](auto& row) {
      row.BoxLibId = id;
      row.Weight = row.IsCondition = row.Minimum = 1;
      row.SkillLibFilterData[0].LibID = id;
      row.SkillLibFilterData[0].RandomTime = picks;
    });
  }
  // Changes the start parameters, so it belongs before world.Start.
  void Limit(BattleParamFuncIdDef key, int32_t count) {
    BattleFreqLimitCfg& limit = world.startParam.m_freqLimitCfgList.emplace_back();
    limit.key = key;
    limit.totalCnt = count;
  }
  RandomBuildCtrl& Ctrl() { return *world.Player().m_randomBuildCtrl; }
  void Request(uint32_t box = 1, SelectSkillType type = SelectSkillType::RandomSelect, bool later = false) {
    Ctrl().RequestRandomSkill(box, type, later);
  }
  // Offers by number with what they hold, and what the player has taken.
  std::string State() {
    // "1:3 2:0 | 0" reads: offer 1 is open with three builds, offer 2 waits without any, and
    // nothing was taken.
    std::string text;
    for (const RandomBuildNormalData& offer : Ctrl().GetCacheSkillData()) {
      text += Format("{0}:{1} ", offer.GID, offer.BuildIDs.Count());
    }
    return text + Format("| {0}", Ctrl().GetSelectedBuildIdList().Count());
  }
};

TEST_F(Offers, AreAnsweredOneByOne) {
  world.Start();
  world.Events();
  Request();
  Request();
  EXPECT_EQ(State(), "1:3 2:0 | 0") << "the second one isn't drawn yet";
  EXPECT_EQ(Ctrl().GetCurSkillData()->BuildIDs[2], 21u) << "it was short";
  // Noted now, because the answer removes the offer.
  const uint32_t wanted = Ctrl().GetCurSkillData()->BuildIDs[1];
  // Answers offer 1 with index 1, its second build.
  world.input.SendSelectRandomSkillCmd(world.Player(), 1, 1);
  world.Frames(1);
  EXPECT_EQ(State(), "2:3 | 1");
  EXPECT_EQ(Ctrl().GetSelectedBuildIdList()[0], wanted);
  EXPECT_EQ(world.Player().m_affixDataMgr->GetAffixSelectTimes(wanted), 1);

  world.Reported();
  // There is no offer 7, and offer 2 has only the indexes 0 to 2, so 3 is one too far. Both
  // answers must be reported as refused.
  for (const auto& [gid, index] : {std::pair(7, 0), std::pair(2, 3)}) {
    world.input.SendSelectRandomSkillCmd(world.Player(), gid, index);
    world.Frames(1);
    EXPECT_NE(world.Reported().find("was refused"), std::string::npos);
  }
  EXPECT_EQ(State(), "| 1") << "an answer that names nothing ends the offer";
}

TEST_F(Offers, MayBeTakenWhole) {
  Limit(BattleParamFuncIdDef::ADGetAllSkillCnt, 1);
  world.Start();
  // The limit allows one whole offer. The first round takes three builds; the second ends its
  // offer too but adds nothing, so the count stays at 3.
  for (int32_t taken : {3, 3}) {
    Request();
    world.input.SendSelectAllRandomSkillCmd(world.Player(), Ctrl().GetCurSkillData()->GID);
    world.Frames(1);
    EXPECT_EQ(State(), Format("| {0}", taken)) << "once by an advert";
  }
  // This type isn't bound to the advert limit, which is used up by now. It is the third offer,
  // hence id 3, and its builds raise the count from 3 to 6.
  Request(1, SelectSkillType::RandomSelectAll);
  world.input.SendSelectAllRandomSkillCmd(world.Player(), 3);
  world.Frames(1);
  EXPECT_EQ(State(), "| 6");
}

TEST_F(Offers, OfThreeStarLevelsAllowSomePicks) {
  world.Param(FuncIdDef::ThreeStarMultipSelectCnt, 2);
  // Library 3 holds exactly the three builds made below, so the offer is full without box 2.
  Box(3, 3);
  for (uint32_t build : {31, 32, 33}) Build(build);
  world.Start();
  Request(3, SelectSkillType::RandomThreeStar);
  const List<uint32_t> offered = Ctrl().GetCurSkillData()->BuildIDs;
  // Only the second build is expected: -1 takes nothing, and the 0 stands in third place while the
  // limit is two.
  world.input.SendThreeStarSelectSkill(world.Player(), 1, {1, -1, 0});
  world.Frames(1);
  EXPECT_EQ(Ctrl().GetSelectedBuildIdList(), List<uint32_t>{offered[1]});
  EXPECT_EQ(State(), "| 1");
}

TEST_F(Offers, AreDrawnAgainAFewTimes) {
  Limit(BattleParamFuncIdDef::NormalRandomSkillCnt, 2);
  world.Start();
  Request();
  Request();
  const auto again = [&](uint32_t gid) {
    world.input.SendReRandSkillCmd(world.Player(), static_cast<uint8_t>(ReRandSkillType::NORMAL_TYPE), gid);
    world.Frames(1);
  };
  // Ids 1 and 2 are in use, so the new one is 3. The offer was still without builds and has three
  // after this.
  again(2);
  EXPECT_EQ(State(), "1:3 3:3 | 0") << "in its place";
  again(1);
  EXPECT_EQ(State(), "4:3 3:3 | 0");
  // The limit of two was used up by the draws before, so the offer keeps both its id and its
  // builds.
  again(4);
  EXPECT_EQ(State(), "4:3 3:3 | 0") << "no more";
}

TEST_F(Offers, AppearAfterAWhileAndAgainWithoutAnswer) {
  world.Param(FuncIdDef::SelectLevelSkillDelayTime, 1);
  // The counter goes on from the record: the offers get the ids 6 and 7.
  world.startParam.m_battlePlayerCreateParam[0].RandomSkillGID = 5;
  world.Start();
  world.Events();
  Request(1, SelectSkillType::RandomSelect, true);
  // Arrives while the first announcement waits for its timer, so it must not cause a second one.
  Request(1, SelectSkillType::RandomSelect, true);
  // The delay of one second ends between frame 29 and frame 31.
  world.Frames(29);
  EXPECT_EQ(world.Events(), "");
  world.Frames(2);
  EXPECT_EQ(world.Events(), "135");
  EXPECT_EQ(State(), "6:3 7:0 | 0");
  // The reminder interval counts from the creation of the controller, not from the announcement.
  // The time so far is still short of 100 seconds, and two seconds more pass it.
  world.Seconds(98);
  EXPECT_EQ(world.Events(), "");
  world.Seconds(2);
  EXPECT_EQ(world.Events(), "135");
}

// Of each group the best build is offered, or any of the equally good ones.
TEST_F(Offers, HoldOneBuildOfAGroup) {
  for (uint32_t build : {41, 42, 43}) {
    Build(build, [&](auto& row) {
      row.GroupID = 41;
      // 41 and 42 are equally good, while 43 is worse and must not appear. All three share group
      // 41, which enters the library once, with build 41.
      row.Quality = build == 43 ? 2 : 3;
    });
  }
  Box(4, 3);
  world.Start();
  IdSet seen;
  // The ids count along with the rounds, since each round makes one offer. At even odds, twenty
  // rounds would miss one of the two builds only about twice in a million runs.
  for (uint32_t gid = 1; gid <= 20; ++gid) {
    Request(4);
    const List<uint32_t>& builds = Ctrl().GetCurSkillData()->BuildIDs;
    // The box asks for three picks, but its single group yields one build. Box 2 adds one more, so
    // the offer stays below three.
    ASSERT_EQ(builds.Count(), 2) << "the second one fills it up";
    seen.Add(builds[0]);
    // Leaves no offer open, so the next request is drawn at once instead of being queued.
    Ctrl().RemoveSkillData(gid);
  }
  EXPECT_TRUE(seen.Contains(41) && seen.Contains(42) && seen.Count() == 2);
}

// A box with many picks has one for each plant, which then stands there twice.
TEST_F(Offers, MayHaveSomethingForEachPlant) {
  world.PlayerRecord().BasePlantData.resize(3);
  for (uint32_t build = 50; build < 60; ++build) {
    Build(build, [&](auto& row) {
      // Builds 50, 51 and 52 belong to the three plants in turn; 53 to 59 belong to none.
      row.RelevanceID = build < 53 ? world.PlayerRecord().BasePlantData[build - 50].PlantId : 0;
    });
  }
  struct Case {
    uint32_t picks, engraved;
    int32_t builds;
  };
  // With 8 picks the three plant builds stand there twice beside five others, 11 in all; with 7
  // picks there are just 7. The engraved boxes keep only the plant part: 3 builds with 8 picks,
  // none with 7.
  for (const Case& each : std::initializer_list<Case>{{8, 0, 3 + 3 + 5}, {7, 0, 7}, {8, 1, 3}, {7, 1, 0}}) {
    // Gives each case a box of its own: 66, 64, 67 and 65.
    const uint32_t box = 50 + each.picks * 2 + each.engraved;
    world.Row<GamePlayBoxLibCfg>([&](auto& row) {
      row.BoxLibId = box;
      row.Weight = row.IsCondition = 1;
      row.IsEngrave = each.engraved;
      row.SkillLibFilterData[0].LibID = 5;
      row.SkillLibFilterData[0].RandomTime = each.picks;
      row.SkillLibFilterData[0].Minimum = 1;
    });
    world.Start();
    Request(box);
    EXPECT_EQ(Ctrl().GetCurSkillData()->BuildIDs.Count(), each.builds);
    Ctrl().RemoveSkillData(Ctrl().GetCurSkillData()->GID);
  }
}

// What a chapter gives to all players, as far as it is for their plants.
TEST_F(Offers, AreNotNeededForTheBuildsOfAChapter) {
  world.Row<ChapterConfig>([](auto& row) {
    row.ChapterID = 2;
    row.MapID = row.StageCount = 1;
    // Builds 60 to 65 fall into library 6 by their numbers.
    row.DefaultBuildLibId = 6;
  });
  world.Row<LevelBaseConfig>([](auto& row) {
    row.LevelID = row.ChapterID = 2;
    row.Stage = 1;
  });
  world.Row<LevelWaveConfig>([](auto& row) {
    row.LevelID = 2;
    row.WaveID = row.PathID = 1;
  });
  world.startParam.m_levelID = 2;
  const auto build = [&](uint32_t id, ActorEntityType type, uint32_t plant, uint32_t weight) {
    Build(id, [&](auto& row) {
      row.ActorType = static_cast<int32_t>(type);
      row.RelevanceID = plant;
      row.Weight = weight;
    });
  };
  build(60, ActorEntityType::eActorNone, 0, 0);
  build(61, ActorEntityType::eGamePlayer, 0, 1);
  build(62, ActorEntityType::ePlant, 101, 1);
  build(63, ActorEntityType::ePlant, 999, 1);  // for a plant the player doesn't have
  build(64, ActorEntityType::ePlant, 101, 0);  // the player's plant brings it
  build(65, ActorEntityType::ePlant, 101, 0);  // the plant brings it from level 2 on
  for (int32_t level : {1, 2}) {
    world.Row<PlantUnlockConfig>([&](auto& row) {
      row.PlantID = 101;
      row.Level = level;
      // Level 1 brings build 64 and level 2 brings build 65.
      row.UnlockPassiveBuildID = 63 + level;
    });
  }
  world.Start();
  // 61 is for the hero, 63 for a plant that isn't there, and 65 needs level 2. A weight of 0
  // doesn't keep 60 and 64 out.
  EXPECT_EQ(Ctrl().GetSelectedBuildIdList(), (List<uint32_t>{60, 62, 64}));
}

// Which builds a player may get.
TEST_F(Offers, HoldOnlyWhatFitsThePlayer) {
  uint32_t id = 500;
  const auto fits = [&](auto fill) {
    // A new id for each check, starting at 501, so that rows from earlier checks don't interfere.
    const uint32_t build = ++id;
    Build(build, fill);
    world.Start();
    return Ctrl().CheckCondition(*world.Context().cfg->Build.GetBuildConfig(build), {.isCondition = true});
  };
  // Tries one condition in both roles. As a dependency it must hold for the build to fit; as a
  // conflict it must not, so that result is negated and the two have to agree.
  const auto holds = [&](uint32_t type, uint32_t param1, uint32_t param2) {
    const bool depends = fits([&](BuildConfig& row) {
      row.RelevanceID = BoardWorld::kPea;
      row.DependCondition[0].Type = type;
      row.DependCondition[0].Param1 = param1;
      row.DependCondition[0].Param2 = param2;
    });
    const bool conflicts = !fits([&](BuildConfig& row) {
      row.RelevanceID = BoardWorld::kPea;
      row.ConflictCondition[0].Type = type;
      row.ConflictCondition[0].Param1 = param1;
      row.ConflictCondition[0].Param2 = param2;
    });
    EXPECT_EQ(depends, conflicts);
    return depends;
  };
  // The table below tests on both sides of these values: type 3 holds for 4 but not for 5, type 4
  // for 6 but not for 7.
  world.PlayerRecord().mainGunSkillLevel = 4;
  world.PlayerRecord().MaxNormalChapterId = 6;
  // The unchanged build fits, so each refusal below comes from the fields that its check sets.
  EXPECT_TRUE(fits([](auto&) {}));
  EXPECT_FALSE(fits([](auto& row) { row.Weight = 0; }));
  EXPECT_FALSE(fits([](auto& row) { row.MaxSelectCount = 0; }));
  EXPECT_FALSE(fits([](auto& row) {
    row.ActorType = static_cast<int32_t>(ActorEntityType::ePlant);
    row.RelevanceID = 999;
  })) << "a plant that isn't here";
  EXPECT_FALSE(fits([](auto& row) {
    row.ActorType = static_cast<int32_t>(ActorEntityType::eGamePlayer);
    row.GunFashionID = 77;
  })) << "another gun";
  EXPECT_FALSE(fits([](auto& row) { row.Price = 1; })) << "the group allows nothing";

  world.Set("5:101/2 |");
  // Taken once, so the condition of type 1 holds for a count of 1 and fails for 2.
  Ctrl().SelectBuild(11, true);
  struct Condition {
    uint32_t type, param1, param2;
    bool holds;
  };
  for (const Condition& each : std::initializer_list<Condition>{
           {1, 11, 1, true},  {1, 11, 2, false},   {2, 101, 2, true},    {2, 101, 3, false},   {3, 4, 0, true},
           {3, 5, 0, false},  {4, 6, 0, true},     {4, 7, 0, false},     {5, 1, 0, true},      {5, 2, 0, false},
           {6, 1, 0, true},   {6, 0, 0, false},    {7, 1, 0, true},      {7, 0, 0, false},     {7, 0, 1, true},
           {8, 0, 0, true},   {8, 1, 0, false},    {9, 0, 0, true},      {10, 1, 0, true},     {10, 2, 0, false},
           {10, 0, 0, false}, {11, 0, 5000, true}, {11, 1, 5000, false}, {11, 1, 10000, true},
       }) {
    EXPECT_EQ(holds(each.type, each.param1, each.param2), each.holds)
        << each.type << " " << each.param1 << " " << each.param2;
  }
}

}  // namespace
}  // namespace BattleCore
