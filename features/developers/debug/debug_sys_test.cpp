/*
 * Checks the debug panel, the battle lines and the effect benchmark without a real screen. The
 * panel is driven frame by frame and read back as text. For the battle lines, small test battles
 * are built and a Gizmoz with a lambda collects the lines instead of drawing them, telling the
 * kinds apart by colour. The benchmark plays two effects written as layout text and then views one
 * of them again.
 */
#include "features/developers/debug/debug_sys.h"

#include "battle/actor/actor_entity_mgr.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/bullet/fly_bullet.h"
#include "battle/bullet/focus_laser_bullet.h"
#include "battle/bullet/light_chain_bullet.h"
#include "battle/core/battle.h"
#include "battle/display/bullet.h"
#include "battle/display/shoot_point.h"
#include "battle/testing/test_world.h"
#include "engine/effects/parts.h"
#include "engine/ui/text.h"
#include "features/developers/debug/battle_gizmos.h"
#include "features/developers/debug/effect_benchmark.h"
#include "ui/window/test_ui.h"

namespace {
struct FrameRate : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/developers/debug");
  }
  static Text& Shown() { return *Scene::Find("DebugGO")->FindBelow("Text")->Get<Text>(); }
  // The debug system is updated by hand after each frame, as the panel's text changes only there.
  static std::string After(int32_t frames, float seconds) {
    for (int32_t i = 0; i < frames; ++i) {
      Frame::Run(seconds);
      DebugSys::Instance().OnUpdate();
    }
    const std::string& text = Shown().GetText();
    // Leaves out everything from the Q to the slash, such as memory and pool counts, which no test
    // can foresee. Red at 255 is the colour of a low rate; the normal grey has 128.
    return text.substr(0, text.find('Q')) + text.substr(text.find('/')) + (Shown().Tint.r == 255 ? " slow" : "");
  }
};

TEST_F(FrameRate, StandsInOneWindowAndTurnsRedWhenItIsLow) {
  DebugSys& debug = DebugSys::Instance();
  // An update before the panel is opened must neither fail nor create it.
  debug.OnUpdate();
  EXPECT_FALSE(Scene::Find("DebugGO"));
  for (int i = 0; i < 2; ++i) debug.OpenFpsPannel();
  EXPECT_EQ(std::ranges::count(Scene::TopNodes(), "DebugGO", &Node::Name), 1);
  // 0.005 seconds are below the least sample, so the text is only "/200". It has no Q, so the
  // helper returns it whole and then once more from the slash.
  EXPECT_EQ(After(1, 0.005f), "/200/200") << "too short to tell";
  // The first of these frames closes a mixed sample. The next 32 last 0.5 seconds together and
  // give 32 / 0.5 = 64.0; the rest belong to a sample that is still open.
  EXPECT_EQ(After(64, 0.015625f), "64.0/64");
  // The first frame closes a sample begun at the faster rate, so one full sample of slow frames
  // has to follow. 20.0 isn't above the limit of 20, hence the red.
  EXPECT_EQ(After(22, 0.05f), "20.0/20 slow");
}

TEST_F(FrameRate, LinesShowABattleAndLeaveItAsItIs) {
  BattleCore::TestWorld world;
  world.Start();
  world.Monster();
  BattleCore::Battle& battle = *world.Context().battle;
  // Drawing must not change the battle, so its hash is taken before and compared after.
  const uint64_t before = battle.StateHash();
  std::map<uint8_t, int32_t> lines;  // by the red in their colour: bodies, and all the rest
  Gizmoz gizmoz(Gizmoz::Draw::Fn(this, [&](Vec3, Vec3, Color color) { ++lines[color.r]; }));
  OnDrawGizmos(battle, gizmoz);
  // 224 is the red of the body colour alone. The count ties the test to the 52 lines of a round
  // body, so it changes if the sphere is drawn with more or fewer.
  EXPECT_EQ(lines[224], 52 * world.Context().actorMgr->GetAllActors().Count()) << "circles with a cross";
  // Directions and reaches both have no red and fall under the same key, so this asks only for at
  // least one.
  EXPECT_GE(lines[0], 1) << "where it looks";
  EXPECT_EQ(battle.StateHash(), before);
}

// Places the monster 4 units from the origin and fires a ray, a beam and a chain along that way.
// Each is judged by its longest line, which must be as long as the distance.
TEST_F(FrameRate, LinesShowRaysBeamsAndChainsAsLongAsTheyAre) {
  BattleCore::TestWorld world;
  BattleCore::ActorEntity& hero = world.Hero();
  BattleCore::ActorEntity& monster = world.Monster({.Hp = 100}, {0, 0, 4});
  BattleCore::BulletMgr& bullets = *world.Context().bulletMgr;
  const BattleCore::SkillDamageAttr attr;
  const auto base = BattleCore::BulletMgr::CreateBaseParam(hero, 7, attr, nullptr);
  BattleCore::SkillElemBullet ray;
  ray.m_bulletTestParam.m_hasShootPoint = true;
  ray.m_bulletTestParam.m_shootTestParam.m_type = BattleCore::SkillShootTestType::SHOOTTEST_DYNAMIC_RAY;
  ray.m_bulletData.m_rayBulletSourcePosMoveType = BattleCore::RayBulletSourcePosMoveType::MoveTypeFollowActor;
  BattleCore::SkillElemFocusLaser beam;
  beam.m_lifeTime = 9;
  beam.m_laserShootTestParam.m_type = BattleCore::SkillShootTestType::SHOOTTEST_DYNAMIC_RAY;
  for (BattleCore::SkillShootPointFireCount* fires :
       {&ray.m_bulletTestParam.m_shootFireCount, &beam.m_laserShootFireCount}) {
    // With an interval and a life of 9 seconds, the shots outlast the one second that the test
    // waits.
    fires->m_fireCount = 0;  // without end
    fires->m_fireInterval = 9;
  }
  BattleCore::SkillElemLightChain chain;
  chain.m_chainData.m_lifeTime = 9;
  const std::pair<const char*, std::function<void()>> shots[] = {
      {"ray",
       [&] {
         bullets.CreateRayBullet(base, {.elemData = &ray, .initPos = {0, 0, 4}});
       }},
      {"beam", [&] { bullets.CreateFoucusLaserBullet(base, {.elemData = &beam, .target = monster}); }},
      {"chain", [&] { bullets.CreateLightChainBullet(base, {.elemData = &chain, .target = monster}); }},
  };
  for (const auto& [name, shoot] : shots) {
    // Removes the bullet of the shot before, whose lines would otherwise be measured too.
    bullets.ClearBullet();
    shoot();
    world.Seconds(1);
    float longest = 0;
    const bool isChain = std::string_view(name) == "chain";
    Gizmoz gizmoz(Gizmoz::Draw::Fn(this, [&](Vec3 from, Vec3 to, Color color) {
      // Chains are red and the others green. The filter keeps out bodies and directions, which
      // have other colours.
      if (color == (isChain ? Color{255, 0, 0} : Color{0, 255, 0}))
        longest = std::max(longest, (to - from).Length());
    }));
    OnDrawGizmos(*world.Context().battle, gizmoz);
    EXPECT_NEAR(longest, 4, 0.01f) << name;
  }
}

TEST_F(FrameRate, EffectsTellTheirWorstMoment) {
  RegisterEffectParts();
  Layouts::AddText(
      "bench.ui",
      "asset Effect/Quiet\n  A +Sprite\nasset Effect/Loud\n  A +Particles burst=7 rate=0 life=9\n  B +Sprite\n");
  // Quiet has one sprite, so one drawable and no particles. Loud has particles and a sprite, so
  // two drawables, and its burst of 7 lives for 9 seconds, far beyond the measured time.
  EffectBenchmarkRunner& runner = EffectBenchmarkRunner::Instance();
  runner.StartBenchmark({"Effect/Quiet", "Effect/Loud"}, {.m_testTime = 0.3f});
  runner.StartBenchmark({"Effect/Quiet"});
  for (int32_t i = 0; i < 100 && runner.IsRunning(); ++i) Run(0.05f);
  ASSERT_EQ(runner.AllResult().size(), 2u) << "the second start is ignored";
  EXPECT_EQ(runner.AllResult()[0].m_maxDrawCall, 1);
  EXPECT_EQ(runner.AllResult()[0].m_maxParticleCnt, 0);
  EXPECT_EQ(runner.AllResult()[1].m_maxDrawCall, 2);
  EXPECT_EQ(runner.AllResult()[1].m_maxParticleCnt, 7);

  // The two results have the indexes 0 and 1, so 2 is just past the end and must start nothing.
  runner.ViewEffect(2);
  EXPECT_FALSE(runner.IsRunning()) << "there is none";
  // Viewing may change the level of detail for its own time only, so the level is kept here to
  // compare at the end.
  const ZundaLodLevel before = ZundaLodMgr::Instance().LodLevel();
  runner.ViewEffect(1, {.m_lodLevel = ZundaLodLevel::HighLevel, .m_testTime = 0.1f});
  EXPECT_EQ(ZundaLodMgr::Instance().LodLevel(), ZundaLodLevel::HighLevel);
  // Longer than the view's 0.1 seconds, so it has ended by the next check.
  Run(0.3f);
  EXPECT_FALSE(runner.IsRunning());
  EXPECT_EQ(runner.AllResult()[1].m_maxParticleCnt, 7);
  EXPECT_EQ(ZundaLodMgr::Instance().LodLevel(), before);
}
}  // namespace
