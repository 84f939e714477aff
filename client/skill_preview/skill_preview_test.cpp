/*
 * Checks the editor's camera, then the skill button in a test battle. Host claims to be an editor
 * platform, which the first test needs before the editor mode takes effect.
 */
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/hero_skill_preview_ctrl.h"
#include "battle/config/plant.h"
#include "battle/level/level_logic_type.h"
#include "battle/level/skill_editor_logic.h"
#include "battle/testing/test_world.h"
#include "client/skill_preview/editor_camera.h"
#include "client/skill_preview/skill_editor_preview.h"
#include "client/skill_preview/skill_editor_touch_ctrl_ui.h"
#include "core/service/vq_platform.h"
#include "core/time/game_runtime.h"
#include "engine/ui/button.h"
#include "ui/window/test_ui.h"

namespace {
struct Editor : TestUI {
  struct Host : IPlatform {
    bool IsEditorPlatform() override { return true; }
  };
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("client/skill_preview");
    RegisterComponent<SkillPreviewBehaviour>();
  }
};

TEST_F(Editor, HasItsOwnCameraAndTouches) {
  SkillEditorCameraMgr& cameras = SkillEditorCameraMgr::Instance();
  // Without an editor platform this request changes nothing: OnInit succeeds but makes no camera.
  GameRuntime::SetIsSkillEditor(true);
  EXPECT_TRUE(cameras.OnInit());
  EXPECT_FALSE(cameras.CurrCamera().IsValid()) << "players have no editor";
  // Static, because the platform is registered by its address and may be asked after this test.
  static Host host;
  BaseClsTemplate<IPlatform>::RegistImp(&host);
  GameRuntime::SetIsSkillEditor(true);
  EXPECT_TRUE(cameras.OnInit());
  ASSERT_TRUE(cameras.CurrCamera().IsValid());
  EXPECT_EQ(UISys::Instance().WorldCamera, cameras.CurrCamera().OwnCamera());
  EXPECT_TRUE(Mgr().GetWindowIsShow<SkillEditorTouchCtrlUI>());
  // The camera entered the scene as a node that stays, so clearing the scene must leave it alive.
  Scene::Clear();
  EXPECT_TRUE(cameras.CurrCamera().IsValid()) << "another scene has been loaded";
}

TEST_F(Editor, ItsButtonPlaysTheSkill) {
  BattleCore::TestWorld world;
  // PlaceTarget casts the battle's logic to the skill editor's, so the world must start with this
  // type.
  world.startParam.m_levelLogicType = static_cast<int32_t>(BattleCore::LevelLogicType::SkillEditorType);
  world.startParam.SkillEditorParam.casterResID = 1;
  world.Start();
  const auto& level = static_cast<BattleCore::BattleSkillEditorLogic&>(*world.Context().logic);

  Node& scene = *new Node("Editor");
  SkillEditorPreview& preview = scene.Add<SkillPreviewBehaviour>().m_preview;
  preview.OnGUI();
  EXPECT_FALSE(Scene::Find("SkillPreviewGO")) << "no skill, no button";
  preview.m_skillDispId = 7;
  preview.OnGUI();
  Node* button = Scene::Find("SkillPreviewGO")->Find("m_btnSkill");
  button->Get<Button>()->OnClick();  // without a caster there is only a line in the log
  preview.m_casterActor = level.CasterActor();
  button->Get<Button>()->OnClick();
  world.Seconds(1);
  EXPECT_EQ(level.CasterActor()->GetCmpt<BattleCore::HeroSkillPreviewCtrl>()->CurrentSkillDispId(), 7);
  const auto& targets = world.Context().actorMgr->GetAllEnemyActors(level.CasterActor()->Side);
  // After each tap there is exactly one enemy: a living one is kept and a dead one replaced. The
  // damage is far more than he can bear, and the seconds after it let the battle deal with his
  // death before the next tap.
  for (int32_t target = 0; target < 2; ++target) {
    button->Get<Button>()->OnClick();
    ASSERT_EQ(targets.Count(), 1) << "he has one for each skill";
    world.Hit(*level.CasterActor(), *targets[0], {.damage = 1000000});
    world.Seconds(3);
  }
  // The number 0 hides the button but keeps its node, so `button` can still be asked.
  preview.m_skillDispId = 0;
  preview.OnGUI();
  EXPECT_FALSE(button->ActiveSelf());
}
}  // namespace
