/*
 * Checks figures shown by UIActorWidget and UISpineWidget against small tables and a layout made
 * for the run. The actor tests follow the path from body and fashion ids through the model tables
 * to pictures, gun placement and effects. The spine tests cover taps, delayed animations, scale
 * and mirroring.
 */
#include "config/rows/param.h"
#include "config/tables/test_tables.h"
#include "engine/ui/image.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/window/test_ui.h"

namespace {
struct ModelWindow : UIWindow {};

struct Models : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables s_tables;  // for the whole run, as the rows
    static const bool done = [] {
      s_tables.Add<ResDef::ModelConfig>(
          "ModelID\tModelFile\tDummyEffectID\tUIGunModelBaseParam.OffsetX\tUIGunModelBaseParam.Scale\n"
          "1\thero\t0\t\t\n2\theroine\t0\t\t\n5\tking\t8\t10\t2\n");
      // A man in cloth 9 gets model 5, and with fashion 21 he holds weapon model 7. No other pair
      // exists, so everything else falls back to a default or to nothing.
      s_tables.Add<ResDef::PlayerModelPairConfig>("BodyType\tClothId\tModelID\n1\t9\t5\n1\t21\t7\n");
      s_tables.Add<ResDef::WeaponClothModelConfig>(
          "ModelID\tModelFileUI\tModelData.EffectID\tUIOffsetX\tRotateZ\n7\tbow\t9\t5\t90\n");
      s_tables.Add<ResDef::FuncParamConfig>("FuncID\tFuncVal\nDefaultMaleModelID\t1\nDefaultFemaleModelID\t2\n");
      // Effect 8 belongs to figure 5 and effect 9 to the bow. Rows with IsUI 1 serve a figure
      // outside battle and those with 2 a gun alone. A mask of 16 takes a row away in the rank
      // window, and a page of 2 shows it on the equip page only.
      s_tables.Add<ResDef::FashionKindEffectConfig>(
          "ID\tIsUI\tPath\tEffectShowPage\tEffectMask\tDummy\tEffectSortLayer\n8\t1\tGlow\t0\t16\n8\t1\tGlow\t2\t0"
          "\n8\t0\tGlow\t0\t0\n"
          "9\t1\tGlow\t0\t16\n9\t2\tGlow\t0\t0\n9\t2\tGlow\t0\t0\tFigure\t3\n");
      Layouts::AddText("model_test.ui", R"(
asset Glow
  Light                            @c 0,0 10x10

window ModelWindow
  Spine
    m_tfUISpineRoot
      m_goSpineModel               img=chest +Clips rest=1,loop open=0.5
)");
      return true;
    }();
    ASSERT_TRUE(done);
    Window = Mgr().ShowWindow<ModelWindow>();
  }
  Handle<ModelWindow> Window;
};

TEST_F(Models, PlayersWearTheirClothes) {
  Handle<UIActorWidget> actor = Window->CreateWidgetByType<UIActorWidget>();
  using enum ResDef::RoleBodyType;
  // The first case finds its pair. The other two have none and take the default models, 1 for men
  // and 2 for women.
  for (auto [body, cloth, picture] :
       {std::tuple{ROLE_BODY_MALE, 9u, "king"}, {ROLE_BODY_MALE, 8u, "hero"}, {ROLE_BODY_FEMALE, 9u, "heroine"}}) {
    actor->UpdatePlayerModel(body, cloth);
    EXPECT_EQ(actor->m_imgBody->Shows.Name(), picture);
    // The table names no default gun either, so without a weapon the hand stays empty.
    EXPECT_FALSE(actor->m_imgWeapon->GetNode()->ActiveSelf());
  }
  actor->UpdatePlayerModel(ROLE_BODY_MALE, 8, 21);
  EXPECT_EQ(actor->m_imgWeapon->Shows.Name(), "bow");
  actor->UpdateWeaponModel(ROLE_BODY_FEMALE, 21);  // there is no such gun for women: nothing changes
  EXPECT_TRUE(actor->m_imgBody->GetNode()->ActiveSelf());
}

TEST_F(Models, GunsAreHeldAsTheirFigureAndTheySay) {
  Handle<UIActorWidget> actor = Window->CreateWidgetByType<UIActorWidget>();
  const Node& gun = *actor->m_imgWeapon->GetNode();
  using enum ResDef::RoleBodyType;
  actor->UpdatePlayerModel(ROLE_BODY_MALE, 8, 21);
  const float plain = gun.GetRect()->Anchored.x;
  EXPECT_EQ(gun.Scale.x, 1);
  actor->UpdatePlayerModel(ROLE_BODY_MALE, 9, 21);
  // The gun's own offset of 5 is in both places, so the difference is just the 10 from the king's
  // row. The hero's row leaves the scale empty, which counts as 1.
  EXPECT_EQ(gun.GetRect()->Anchored.x, plain + 10);
  EXPECT_EQ(gun.Scale.x, 2);
  EXPECT_NEAR(gun.Rotation.ToEuler().z, 90, 0.01f);
}

TEST_F(Models, EffectsBelongToAModelAndToSomeWindows) {
  Handle<UIActorWidget> actor = Window->CreateWidgetByType<UIActorWidget>();
  auto count = [&] {
    // Destroyed effects would still be counted as children until they are freed.
    FreeDestroyed();
    return actor->m_imgBody->GetNode()->Children().size();
  };
  using enum ResDef::RoleBodyType;
  actor->UpdatePlayerModel(ROLE_BODY_MALE, 9);
  EXPECT_EQ(count(), 1u);
  actor->SetShowPage(kEquipPage);
  // The row for page 2 joins the row for all pages. The rank mask then removes the latter, since
  // its mask has that bit, and leaves one.
  EXPECT_EQ(count(), 2u);
  actor->SetActorEffMask(kMaskRankUI);
  EXPECT_EQ(count(), 1u);
  actor->UpdatePlayerModel(ROLE_BODY_MALE, 8);
  EXPECT_EQ(count(), 0u);
}

TEST_F(Models, GunsHaveEffectsOfTheirOwn) {
  Handle<UIActorWidget> actor = Window->CreateWidgetByType<UIActorWidget>();
  auto count = [&] {
    FreeDestroyed();
    return actor->m_imgWeapon->GetNode()->Children().size();
  };
  using enum ResDef::RoleBodyType;
  actor->UpdatePlayerModel(ROLE_BODY_MALE, 8, 21);
  EXPECT_EQ(count(), 1u);
  actor->SetActorEffMask(kMaskRankUI);
  EXPECT_EQ(count(), 0u);
  // With no figure the rows with IsUI 2 apply: one has no point and lands on the gun's picture,
  // the other names "Figure" and goes there.
  actor->UpdateWeaponModel(ROLE_BODY_MALE, 21);  // shown alone
  EXPECT_EQ(count(), 0u);
  EXPECT_EQ(actor->m_imgGun->GetNode()->Children().size(), 1u);
  const Node* onPoint = actor->m_go->FindBelow("Figure")->FindBelow("Glow");
  ASSERT_TRUE(onPoint) << "where its row says";
  EXPECT_EQ(onPoint->Get<UIEffectSortingLayer>()->m_sortOrder, 3);
  // Without a weapon the gun's effects go as well, though the mask is unchanged.
  actor->UpdatePlayerModel(ROLE_BODY_MALE, 8);
  EXPECT_EQ(count(), 0u);
}

TEST_F(Models, AFigureCanBeTapped) {
  Handle<UISpineWidget> spine = Window->CreateWidget<UISpineWidget>("Spine");
  std::string heard;
  auto say = [&](std::string word) {
    // The word is copied into the delegate, which outlives this call, while heard is shared by
    // both.
    return Delegate<void()>::Fn(Window.Get(), [&heard, word] { heard += word; });
  };
  spine->BindClickEvent(say("a"), false);
  spine->BindClickEvent(say("b"));  // takes its place, and taps count again
  Stage::Draw();
  Pointer::Tap("ModelWindow/Spine");
  EXPECT_EQ(heard, "b");
}

TEST_F(Models, AnimationsWaitForTheirTime) {
  Handle<UISpineWidget> spine = Window->CreateWidget<UISpineWidget>("Spine");
  spine->SetSpineAnimationDelay("open", false, false, 0.3f);
  // The delay of 0.3 seconds is not over after the first 0.2, but is after 0.4.
  Run(0.2f);
  EXPECT_EQ(spine->SpineAnimationName(), "");
  Run(0.2f);
  EXPECT_EQ(spine->SpineAnimationName(), "open");
  EXPECT_EQ(spine->GetSpineAnimationDuration("open"), 0.5f);
  spine->ChangeSpineScale(2);
  spine->ChangeSpineMirror(true);
  // Mirroring turns the sign of x, so a scale of 2 becomes -2.
  EXPECT_EQ(spine->GetChangeSpineScale().x, -2);
}
}  // namespace
