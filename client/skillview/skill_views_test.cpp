// Plays whole battles with views, and checks what they show, and that views don't change a battle.
#include "client/skillview/skill_views.h"

#include <filesystem>
#include <fstream>

#include "battle/actor/actor_create_data.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/config_set.h"
#include "battle/core/battle.h"
#include "battle/files/command_text.h"
#include "battle/files/config_folder.h"
#include "battle/lut/built_lut.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "battle/run/robot_input.h"
#include "battle/step/battle_step.h"
#include "client/actor/actor_manager.h"
#include "client/effect/effect_sys.h"
#include "core/resources/resources_imp.h"
#include "core/resources/x_res_cache_mgr.h"
#include "core/singleton/behaviour_single_system.h"
#include "core/time/game_time.h"
#include "engine/content/content.h"
#include "engine/effects/parts.h"
#include "engine/frame/frame.h"
#include "engine/ui/test_stage.h"

using BattleCore::ActorEntity;
using BattleCore::ActorEntityType;
using BattleCore::Battle;
using BattleCore::BattleStep;
using BattleCore::ConfigFolder;
using BattleCore::ConfigSet;
using BattleCore::ReadRecordFile;
using BattleCore::RobotInput;
using BattleCore::StartLevelParam;

namespace {

const std::string kGarden = "content/battle/garden/";

// Drops plain reports, but lets an exception inside a battle fail the test.
struct NoErrors : BattleCore::Reporter {
  void Report(BattleCore::ReportLevel, const std::string&) override {}
  void ReportException(const std::string& place, const std::string& message) override {
    ADD_FAILURE() << place << ": " << message;
  }
};

// A battle that a robot plays. The same number gives the same moves.
struct Played {
  // The order of the members matters: the battle gets the address of noErrors and uses robot and
  // step, so it is built last and destroyed first.
  Played(const ConfigSet& config, const StartLevelParam& start, int32_t number)
      : robot(number), battle(config, 30, 1, &noErrors) {
    step.Init(battle);
    // The views must be registered before StartLevel, or what the level creates at its start would
    // have none.
    ActorManager::Instance().Register(battle.VisualFactory());
    SkillViews::Register(battle.VisualFactory());
    EXPECT_TRUE(battle.StartLevel(start, robot, step));
  }
  NoErrors noErrors;
  RobotInput robot;
  BattleStep step;
  Battle battle;
};

// Sets up the stage, the tables and the content for battles with views. Tick hangs on the input
// event of a frame, so a test that calls Frame::Run also moves the game clock, the single systems
// and the effects.
struct WatchedBattles : TestStage {
  void SetUp() override {
    TestStage::SetUp();
    BattleCore::LoadBuiltLut();
    RegisterEffectParts();
    for (const char* folder : {"client/actor", "client/effect", "ui/figure"}) Layouts::AddFolder(folder);
    Frame::OnInput.Add(Delegate<void()>::Plain<Tick>());
    // Static, because the registered pointer has to stay valid after this test.
    static ResourcesImp resources;
    VqResources::RegistImp(&resources);
    // Opened once for the whole program: each further call would give new actors another set of
    // views.
    [[maybe_unused]] static const bool opened = (SkillViews::Open(), true);
    ReadRecordFile(kGarden + "long.txt", start);
  }
  void TearDown() override {
    // Without this the next test would add a second Tick, and each frame would update everything
    // twice.
    Frame::OnInput.Remove(Delegate<void()>::Plain<Tick>());
    TestStage::TearDown();
  }
  static void Tick() {
    // The clock goes first, so that the updates after it work with the time of this frame.
    GameTime::StartFrame();
    BehaviourSingleSystem::Instance().OnUpdate();
    EffectSys::Instance().OnLateUpdate();
  }

  const ConfigFolder tables{kGarden + "tables"};
  const ConfigSet config{tables};
  StartLevelParam start;
};

// The garden's tables with one more buff: its bearer casts longer by chance, so the battle draws a random number
// each time it asks how long. The first skill has an effect that lasts as long as its cast, so views ask, too.
constexpr int32_t kLongerByChance = 9020;
std::string TablesWithChance() {
  const std::string folder = testing::TempDir() + "watched_tables";
  // Leftovers of an earlier run have to go, since copying onto files that exist fails.
  std::filesystem::remove_all(folder);
  std::filesystem::copy(kGarden + "tables", folder, std::filesystem::copy_options::recursive);
  // Opened for appending, so the garden's own rows stay and the new buff comes after them.
  std::ofstream(folder + "/BuffConfig.txt", std::ios::app) << kLongerByChance << "\tBUFF_TIME_INFINIT\n";
  std::ofstream(folder + "/BuffAttrConfig.txt", std::ios::app)
      << kLongerByChance << "\t1\t0\t\t\t\t\t\t\t\t20\t0 5000 35 1000 0\n";
  std::ofstream(folder + "/SkillDisp/101.txt", std::ios::app)
      << "m_allElemEffect\n  m_triggleStart.m_eventType TimeEvent\n  m_position.m_posMode "
         "SKILL_EFFECT_CASTER_POS\n"
         "  m_effectInfo.m_prefabPath Effect/Battle/Hit\n  m_effectInfo.m_lifeTime 0.5\n";
  return folder;
}
void GiveChance(const Battle& battle) {
  for (ActorEntity* actor : battle.Context().actorMgr->GetAllActors()) {
    // Actors without a buff manager can't bear the buff.
    if (!actor->BuffMgr) continue;
    EXPECT_TRUE(actor->BuffMgr->AddBuff(kLongerByChance, *actor, BattleCore::BuffSource::None));
  }
}

// Runs two battles with the same tables and the same robot, one without views. If a view changed
// anything in its battle, such as by drawing one of its random numbers, the hashes would part, and
// the test stops at the first frame where they do.
TEST_F(WatchedBattles, EndAsIfNobodyLooked) {
  const ConfigFolder withChance(TablesWithChance());
  // Hides the fixture's config, so both battles use the tables with the extra buff.
  const ConfigSet config(withChance);
  for (int32_t number : {1, 2, 3}) {
    RobotInput robot(number);
    BattleStep step;
    Battle alone(config, 30, 1);
    step.Init(alone);
    ASSERT_TRUE(alone.StartLevel(start, robot, step));
    Played watched(config, start, number);
    for (int32_t frame = 0; frame < 5000; ++frame) {
      // Happens at frames 50, 150 and so on up to 4950, so actors that came later get the buff
      // too. Both battles must get it in the same frame, or their hashes would differ for that
      // reason alone.
      if (frame % 100 == 50) {
        GiveChance(alone);
        GiveChance(watched.battle);
      }
      step.StepNext();
      watched.step.StepNext();
      Frame::Run(1.0f / 30);
      ASSERT_EQ(alone.StateHash(), watched.battle.StateHash()) << "robot " << number << ", frame " << frame;
    }
    // Makes sure that the battles had real fights: two battles in which nothing happens would be
    // equal as well.
    EXPECT_GT(watched.battle.Context().playerMgr->Players()[0]->m_killMonsterNum.NormalNum, 5) << number;
  }
  EXPECT_EQ(Content::Missing(), std::vector<std::string>());
}

TEST_F(WatchedBattles, ShowEveryActorWhereItStands) {
  // SetUp has already read another level into start; it is emptied so that nothing of that level
  // is left.
  start = {};
  ReadRecordFile(kGarden + "guarded.txt", start);
  Played played(config, start, 1);
  const auto& entities = played.battle.Context().actorMgr->GetAllActors();
  size_t monsters = 0;
  for (int32_t frame = 0; frame < 300; ++frame) {
    played.step.StepNext();
    Frame::Run(1.0f / 30);
    for (const ActorEntity* entity : entities) {
      const Handle<GameActor> actor = ActorManager::Instance().GetActorByID(entity->ActorID);
      ASSERT_TRUE(actor);
      const Vec3 place = actor->GetNode()->WorldPosition();
      EXPECT_NEAR(place.x, entity->Position().x.AsFloat(), 0.3f);
      EXPECT_NEAR(place.z, entity->Position().z.AsFloat(), 0.3f);
    }
    // Keeps the highest number seen at once, as monsters may come and die during the 300 frames.
    monsters = std::max(monsters, ActorManager::Instance().GetAllActorByType(ActorEntityType::eMonster).size());
  }
  EXPECT_EQ(monsters, 3u);
}

// What can be hit of a boss is nearly twice as high as its figure, which is 1.9 high.
TEST_F(WatchedBattles, BossesAreHitOnTheirFigures) {
  Played played(config, start, 1);
  const BattleCore::BattleContext& context = played.battle.Context();
  BattleCore::MonsterCreateParam boss;
  boss.m_monsterID = 3003;
  const ActorEntity* entity =
      context.actorMgr->CreateActorEntity(BattleCore::ActorEntityCreateData::CreateMonsterCreateData(
          std::move(boss), BattleCore::ActorEntitySide::SideDef, *context.playerMgr->Players()[0]));
  const Handle<GameActor> actor = ActorManager::Instance().GetActorByID(entity->ActorID);
  ASSERT_TRUE(actor);
  const Vec3 breast = actor->PointPosition(BattleCore::DummyPoint::DM_ACTOR_S_BREAST);
  // The breast has to be at half the figure, 0.95 above the ground point. Half of the height that
  // can be hit would be nearly 1.9, far outside the tolerance.
  EXPECT_NEAR(breast.z - actor->GetNode()->WorldPosition().z, 1.9f / 2, 0.01f);
}

// Plays a battle, destroys it, and checks that its actors and effects are gone or back in the
// pool.
TEST_F(WatchedBattles, LeaveNothingBehind) {
  // The cache time is far longer than the frames played here, so pooled effects aren't dropped for
  // age before they are counted.
  XResCacheMgr::Instance().RegCacheResPath({.m_resPath = "Effect/", .m_cacheTime = 600, .m_maxPoolCnt = 30});
  VqResources::SetGoPoolEnable(true);
  {
    // The inner block destroys the battle before the checks.
    Played played(config, start, 1);
    for (int32_t frame = 0; frame < 3000; ++frame) {
      played.step.StepNext();
      Frame::Run(1.0f / 30);
    }
  }
  // Effects may outlast the battle: 200 frames are about 6.7 seconds, while the effect of a hit
  // lasts 2.
  for (int32_t frame = 0; frame < 200; ++frame) Frame::Run(1.0f / 30);
  EXPECT_TRUE(ActorManager::Instance().GetAllActorByType(ActorEntityType::ePlant).empty());
  EXPECT_TRUE(EffectSys::Instance().WorldEffectRoot().Children().empty());
  EXPECT_GT(VqResources::GetGoPoolObjectCount(), 3);
  for (const char* effect : {"Effect/Battle/Pea", "Effect/Battle/Hit"}) {
    // Being free to unload means that no copy is in use any more.
    EXPECT_TRUE(XGoPoolMgr::Instance()->IsNeedAutoFree(effect)) << effect << " is still in use";
  }
}

}  // namespace
