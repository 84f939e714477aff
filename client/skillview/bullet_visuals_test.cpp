// Checks what is seen and heard of single bullets, throws and skills.
#include "client/skillview/bullet_visuals.h"

#include <filesystem>
#include <fstream>

#include "battle/bullet/bullet_mgr.h"
#include "battle/bullet/fly_bullet.h"
#include "battle/bullet/ray_bullet.h"
#include "battle/bullet/shoot_point_bullet.h"
#include "battle/config/buff.h"
#include "battle/display/act.h"
#include "battle/display/bullet.h"
#include "battle/display/shoot_point.h"
#include "battle/player/battle_player.h"
#include "battle/testing/test_world.h"
#include "client/actor/actor_manager.h"
#include "client/audio/audio_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "client/effect/effect_sys.h"
#include "client/skillview/skill_element_views.h"
#include "config/tables/test_tables.h"
#include "core/resources/resources_imp.h"
#include "core/singleton/behaviour_single_system.h"
#include "core/time/game_time.h"
#include "engine/content/content.h"
#include "engine/frame/frame.h"
#include "engine/sound/mixer.h"
#include "engine/ui/sprite.h"
#include "engine/ui/test_stage.h"

using BattleCore::FP;
using BattleCore::SkillImpactType;
using BattleCore::SkillSoundPlayStopType;

namespace {

// Runs a battle together with the client's views, so that tests can shoot through the battle and
// then look at the scene and the mixer. A test fills elem, calls Shoot or creates its bullet
// itself, lets time pass with Run and searches the scene with Seen. Both assets are small texts,
// whose node names Line and Sign are what the tests look for.
struct SeenBullets : TestStage {
  void SetUp() override {
    TestStage::SetUp();
    // Static, because VqResources gets its address and goes on being used in later tests.
    static ResourcesImp resources;
    VqResources::RegistImp(&resources);
    Layouts::AddFolder("client/actor");
    // Shot is a root with the child Line, which carries a Line component; Extra is a root with the
    // child Sign. Tests that climb from Line to its parents rely on this depth.
    Layouts::AddText("shots.ui", "asset Shot\n  Line +Line\nasset Extra\n  Sign\n");
    ActorManager::Instance().Register(*world.Context().visualFactory);
    BulletVisuals::Register(*world.Context().visualFactory);
    hero = &world.Hero();
    elem.m_impactData.m_ImpactType = SkillImpactType::HIT_NO_IMPACT;
    // At 30 frames a second this is 0.2 units a frame, so 15 frames take a bullet 3 units far. The
    // frame counts of the tests below follow from it.
    elem.m_bulletData.m_initMoveSpeed = 6;
    elem.m_bulletData.m_bulletEffect.m_prefabPath = "Shot";
  }
  // One turn is a battle frame followed by a client frame of 1/30 s, so that the views see the
  // state which the battle has just reached. Run(30) is one second. The systems for single objects
  // and effects are driven by hand here, and without these calls effects wouldn't reach their end.
  void Run(int32_t frames) {
    for (int32_t i = 0; i < frames; ++i) {
      world.Frames(1);
      Frame::Run(1.0f / 30);
      GameTime::StartFrame();
      BehaviourSingleSystem::Instance().OnUpdate();
      EffectSys::Instance().OnLateUpdate();
    }
  }
  BattleCore::CreateBulletBaseParam Base() {
    return BattleCore::BulletMgr::CreateBaseParam(*hero, 7, attr, nullptr);
  }
  // The bullet gets the address of elem, so a test sets its fields before the shot and doesn't
  // change them while the bullet lives.
  BattleCore::FlyBullet* Shoot() {
    return world.Context().bulletMgr->CreateFlyBullet(Base(), {.elemData = &elem});
  }
  // Returns the first match below the top nodes, or null. When two bullets are in the scene it
  // can't tell them apart, so tests remove one before they look at the next.
  static Node* Seen(std::string_view name) {
    for (Node* top : Scene::TopNodes()) {
      if (Node* found = top->FindBelow(name)) return found;
    }
    return nullptr;
  }

  // How many more copies of the test's sound can be played at once.
  static size_t FreeSounds() {
    // Plays the sound until 0 says that no more copies fit, then stops these copies again, so that
    // the count itself takes up no room. One sound that is still playing makes the result smaller
    // by one.
    std::vector<uint32_t> played;
    while (const uint32_t sound = AudioSys::GameMgr().PlayAudioEffect(5)) played.push_back(sound);
    for (uint32_t sound : played) AudioSys::GameMgr().StopAudioClip(sound);
    AudioSys::Instance().OnUpdate();
    return played.size();
  }

  TestTables tables;
  BattleCore::TestWorld world;
  BattleCore::PlayerEntity* hero = nullptr;
  BattleCore::SkillDamageAttr attr;
  BattleCore::SkillElemBullet elem;
};

TEST_F(SeenBullets, AreAsLargeAsTheyAre) {
  elem.m_bulletData.m_bulletEffect.m_scale = 2;
  elem.m_bulletData.m_isSameCasterForward = 1;  // the caster looks straight up
  Shoot();
  Run(1);
  ASSERT_TRUE(Seen("Line"));
  EXPECT_NEAR(Seen("Line")->World().x.Length(), 2, 0.01f);
  // The parent of Line is the root of the asset, and above that is the node of the bullet, which
  // is the one that gets mirrored. The length measured before is the same with and without the
  // mirror.
  EXPECT_LT(Seen("Line")->Parent()->Parent()->Scale.x, 0);
}

TEST_F(SeenBullets, GrowOnTheirWayWhenTheyAreThrown) {
  const std::string content = testing::TempDir() + "thrown_bullets/";
  std::filesystem::create_directories(content);
  // The curve rises from 1 at the start to 3 at the end, so it gives 2 half way. With speed 6 and
  // range 6 the flight takes 30 frames, and after 15 of them the size is 2 * m_actualValue = 2. It
  // changes by about 0.07 a frame, so the tolerance of 0.2 allows for three frames.
  std::ofstream(content + "throw.curve") << "0 1 0 2\n1 3 2 0\n";
  Content::SetFolder(content);
  elem.m_bulletData.m_bulletParabola.open = 1;
  elem.m_bulletData.m_bulletParabola.m_curve = "throw";
  elem.m_bulletData.m_bulletParabola.m_actualValue = 1;
  elem.m_bulletData.m_shootRange = 6;
  Shoot();
  Run(15);
  EXPECT_NEAR(Seen("Line")->World().x.Length(), 2, 0.2f) << "half way";
}

TEST_F(SeenBullets, AppearAfterTheirTimeOrTheirWayWhicheverIsFirst) {
  // In each pair one limit is met after half a second and the other is out of reach. After 10
  // frames the bullet has flown for 0.33 s and 2 units, after 20 frames for 0.67 s and 4 units, so
  // the checks lie on both sides of 0.5 s and of 3 units.
  for (auto [seconds, distance] : {std::pair(FP(1) / 2, FP(100)), {FP(100), FP(3)}}) {
    elem.m_bulletData.m_delayShowBullet = seconds;
    elem.m_bulletData.m_disShowBullet = distance;
    Shoot();
    Run(10);
    EXPECT_FALSE(Seen("Line")->Active());
    Run(10);
    EXPECT_TRUE(Seen("Line")->Active());
    // The old bullet has to go before the next round, or Seen could find its Line instead of the
    // new one.
    world.Context().bulletMgr->ClearBullet();
    Run(2);
  }
}

TEST_F(SeenBullets, BeamsLeadFromPointToPoint) {
  // The points of the line are places in the world, so a scale of 3 must not make the beam longer
  // than the way between its ends.
  elem.m_bulletData.m_bulletEffect.m_scale = 3;
  BattleCore::RayBullet* ray =
      world.Context().bulletMgr->CreateRayBullet(Base(), {.elemData = &elem, .initPos = {1, 0, 1}});
  ASSERT_TRUE(ray);
  Run(5);
  const Line& line = *Seen("Line")->Get<Line>();
  EXPECT_TRUE(line.IsInWorld);
  EXPECT_EQ(line.Points.size(), 2u);
  EXPECT_NEAR((line.Points.back() - line.Points.front()).Length(),
              (ray->transform.Position() - ray->transform.SourcePosition()).magnitude().AsFloat(), 0.01f);
}

TEST_F(SeenBullets, TheExtraEffectOfAShootPointGoesWithIt) {
  BattleCore::SkillElemShootPoint point;
  point.m_shootPointLife.m_lifeType = BattleCore::SkillShootPointLifeType::LifeSepearte;
  point.m_shootPointLife.m_lifeTime = 2;
  point.m_impactData.m_ImpactType = SkillImpactType::HIT_NO_IMPACT;
  point.m_shootFireCount.m_fireCount = 0;
  point.m_shootFireCount.m_fireInterval = FP::Half;
  point.m_effectInfo.m_prefabPath = "Shot";
  point.m_etraEffectInfo.m_prefabPath = "Extra";
  BattleCore::ShootPointBullet* bullet =
      world.Context().bulletMgr->CreateShootPointBullet(Base(), {.elemData = &point, .initForward = {1, 0, 0}});
  ASSERT_TRUE(bullet);
  bullet->VisualInter.ShowEtraEffect();
  Run(5);
  ASSERT_TRUE(Seen("Sign"));
  EXPECT_NEAR(Seen("Sign")->World().z.x, 1, 0.01f) << "it looks where the shoot point looks";
  // Together with the 5 frames before, this is 65 frames or about 2.2 s, just beyond the life of 2
  // s.
  Run(60);
  EXPECT_FALSE(Seen("Sign"));
}

TEST_F(SeenBullets, WhoIsThrownUpTwiceComesDown) {
  BattleCore::ActorEntity& monster = world.Monster();
  BattleCore::SkillElemKnockOff knock;
  knock.m_knockOffBuffID = world.Buff(monster, {.seconds = 1});
  knock.m_knockOffOffsetY = 2;
  GameActor& caster = *ActorManager::Instance().GetActorByEntity(&world.Monster());
  GameActor& actor = *ActorManager::Instance().GetActorByEntity(&monster);
  const Vec3 home = actor.DisplayRoot().Position();
  const ElementView view = MakeView(knock, caster);
  view->OnShootTarget(actor);
  Run(15);
  EXPECT_NEAR(actor.DisplayRoot().Position().z, home.z + 2, 0.2f);
  // The second throw comes while the actor is still up. Were its raised place taken for its home,
  // it would come down 2 too high. The 40 frames that follow are 1.3 s and outlast the buff of one
  // second.
  view->OnShootTarget(actor);
  Run(40);
  EXPECT_EQ(actor.DisplayRoot().Position(), home);
}

TEST_F(SeenBullets, SoundsAnswerToTheirEvents) {
  tables.Add<ResDef::SoundBaseConfig>("SoundID\tSoundName\n5\ttap\n");
  tables.Add<ResDef::AudioEntity>(
      "SoundName\tClipPaths.0.Path\tMinPitch\tMaxPitch\tPlayMode\tMaxPlayNumOnce\ntap\ttap\t1\t1\t3\t20\n");
  using View = SkillElementView;
  using enum SkillSoundPlayStopType;
  struct Case {
    const char* name;
    void (View::*event)();
    SkillSoundPlayStopType stop;
    bool repeats;
    size_t played;
    bool isHeardAfterTwoSeconds;
  };
  // A sound with a custom time ends after m_customPlayTime, and one bound to the skill after the
  // second given to OnDuration, so both are silent after two seconds. The automatic ones are still
  // heard then. The repeated sound starts three times, 0.2 s apart, well within its second.
  const Case cases[] = {
      {"each shot", &View::OnBulletCreate, SoundPlayStopAuto, false, 1, true},
      {"the end of a move", &View::OnTranslateFinish, SoundPlayStopAuto, false, 1, true},
      {"not its start", &View::OnTranslateStart, SoundPlayStopAuto, false, 0, false},
      {"again and again", &View::OnSelfTrigger, SoundPlayStopCustomTime, true, 3, false},
      {"as long as the skill", &View::OnSelfTrigger, SoundPlayStopSkillTime, false, 1, false},
  };
  AudioSys::Instance().OnInit();
  GameActor& caster = *ActorManager::Instance().GetActorByEntity(&world.Monster());
  // Sounds that go on playing keep their place in later cases. So each case is compared with the
  // room left by the case before it, and not with the room at the start.
  size_t room = FreeSounds();
  for (const Case& each : cases) {
    BattleCore::SkillElemSound sound;
    sound.m_audioConfig.m_soundResId = 5;
    sound.m_soundStopType = each.stop;
    sound.m_customPlayTime = 1;
    sound.m_mulPlay = each.repeats;
    sound.m_mulPlayCnt = 3;
    sound.m_mulPlayInterval = FP(1) / 5;
    // Empties the record of played sounds, so that the copies which FreeSounds played aren't
    // counted for this case.
    Mixer::Get().TakePlayed();
    const ElementView view = MakeView(sound, caster, 7, true);
    (view.get()->*each.event)();
    view->OnDuration(1);
    for (int32_t i = 0; i < 60; ++i) {
      Run(1);
      Mixer::Get().Skip(1.0f / 30);
      AudioSys::Instance().OnUpdate();
    }
    EXPECT_EQ(Mixer::Get().TakePlayed().size(), each.played) << each.name;
    const size_t free = FreeSounds();
    EXPECT_EQ(free < room, each.isHeardAfterTwoSeconds) << each.name;
    room = free;
  }
}

TEST_F(SeenBullets, EffectsStandWhereTheirCasterLooks) {
  BattleCore::ActorEntity& monster = world.Monster();
  GameActor& caster = *ActorManager::Instance().GetActorByEntity(&monster);
  monster.ModelForward = BattleCore::ActorModelForward::LEFT_DOWN;
  monster.IsMoveToLeft = true;
  const auto placeOf = [&](const ElementView& view) {
    view->Start();
    Run(5);
    const Node* sign = Seen("Sign");
    // 99 is far from the expected places, so a missing sign fails the comparison instead of being
    // dereferenced.
    const float x = sign ? sign->WorldPosition().x - caster.GetNode()->WorldPosition().x : 99;
    view->Stop();
    Run(5);
    return x;
  };
  BattleCore::SkillElemLineEffect line;
  line.m_effectInfo.m_prefabPath = "Extra";
  line.m_dummyParam.m_openModelForwardOffset = 1;
  line.m_dummyParam.m_posOffsetLeftDown = {2, 0, 0};
  EXPECT_NEAR(placeOf(MakeView(line, caster)), 2, 0.01f);

  BattleCore::SkillElemEffect effect;
  effect.m_effectInfo.m_prefabPath = "Extra";
  effect.m_position.m_dummyParam.m_posOffset = {2, 0, 0};
  effect.m_position.m_dummyParam.m_bMonsterLeftFlip = 1;
  using enum BattleCore::SkillEffectPosMode;
  // The monster moves to the left and the flip is on, so the offset of 2 becomes -2 around the
  // centre of the map. An effect that follows the caster is expected to stay at 2.
  for (auto [mode, x] : {std::pair(SKILL_EFFECT_MAP_CENTER_POS, -2), {SKILL_EFFECT_FOLLOW_CASTER, 2}}) {
    effect.m_position.m_posMode = mode;
    EXPECT_NEAR(placeOf(MakeView(effect, caster, 7, false)), x, 0.01f) << "points of a body turn with it";
  }
  effect.m_position.m_posMode = SKILL_EFFECT_TRANSLATE_POS;
  effect.m_position.m_dummyParam.m_posOffset = {0, 0, 2};
  // The place of the move and the offset add up to 1 + 2 = 3, and the flipped board turns this
  // into -3.
  monster.TranslatePos = {0, 0, 1};
  const auto depth = [&](bool isFlipped) {
    BattleCoreUtil::Init({.FlipY = isFlipped});
    const ElementView view = MakeView(effect, caster, 7, false);
    view->Start();
    Run(5);
    const float z = Seen("Sign")->WorldPosition().z;
    view->Stop();
    Run(5);
    // The flip is a global setting, so it is put back before the next view is made or another test
    // runs.
    BattleCoreUtil::Init({});
    return z;
  };
  EXPECT_NEAR(depth(false), 3, 0.01f);
  EXPECT_NEAR(depth(true), -3, 0.01f) << "seen from the other side";
}

TEST_F(SeenBullets, EffectsEndAlsoBelowWhatIsHidden) {
  Node* hidden = new Node("Hidden");
  hidden->EnterScene();
  hidden->SetActive(false);
  // The effect lasts 0.1 s, which is three frames: it is still there after two and gone after
  // five. Its end must not depend on its parent being active, or it would stay for as long as the
  // parent is hidden.
  const Handle<EffectObject> effect =
      EffectSys::Instance().CreateEffectAttachedEntityV2({.Path = "Shot", .Duration = 0.1f}, hidden, {});
  Run(2);
  EXPECT_TRUE(effect);
  Run(3);
  EXPECT_FALSE(effect);
}

}  // namespace
