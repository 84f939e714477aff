#include "client/actor/actor_model.h"

#include "base/format.h"
#include "client/effect/effect_sys.h"
#include "config/tables/test_tables.h"
#include "core/resources/resources_imp.h"
#include "engine/effects/clips.h"
#include "engine/effects/parts.h"
#include "engine/frame/frame.h"
#include "engine/ui/sorting_layer.h"
#include "engine/ui/sprite.h"
#include "engine/ui/test_stage.h"

namespace {

struct Figures : TestStage {
  void SetUp() override {
    TestStage::SetUp();
    RegisterEffectParts();
    for (const char* folder : {"client/actor", "client/effect", "ui/figure"}) Layouts::AddFolder(folder);
    static ResourcesImp resources;
    VqResources::RegistImp(&resources);
    tables.Add<ResDef::ModelConfig>(
        "ModelID\tModelFile\tFrameConfigFile\tShowType\tOutLineWidth\tDeathFrameConfigFile\tDeathFrameScale\t"
        "DeathFrameSpeed\tDummyEffectID\n"
        "1\tsnail\tsnail\t0\t4\tghost\t2\t0.5\t13\n2\tcorn_3\tcorn_3\t0\t0\t\t0\t0\t0\n"
        "3\tbow\t\t2\t0\t\t0\t0\t0\n");
    tables.Add<ResDef::WeaponClothModelConfig>("ModelID\tModelData.ModelFile\tModelData.EffectID\n7\tbow\t22\n");
    tables.Add<ResDef::FashionKindEffectConfig>(
        "ID\tIsUI\tPath\tDummy\tEffectShowPage\n13\t0\tEffect/Clothes/Rainbow\tHead\n13\t1\tEffect/Buff/Slow\n"
        "13\t0\tEffect/Buff/Slow\t\t2\n22\t0\tEffect/Clothes/Golden\tTail\n");
    Node* root = new Node("Actor");
    (new Node("Head", root))->SetPosition({0, 0, 7});
    root->EnterScene();
    model = &(new Node("Model", root))->Add<ActorModel>();
  }
  const Sprite& Part(const char* name) { return *model->GetNode()->FindBelow(name)->Get<Sprite>(); }
  const Clips& Body() { return *model->GetNode()->FindBelow("Body")->Get<Clips>(); }

  TestTables tables;
  Handle<ActorModel> model;
};

TEST_F(Figures, TakeNothingFromTheOneBefore) {
  model->RefreshModelInfo(1, 7);
  EXPECT_GT(Part("Main").Colors.OutlineWidth, 0);
  model->SetColor({255, 0, 0, 255});
  model->SetShade({128, 128, 128, 255});
  model->SetShade({});
  EXPECT_EQ(Part("Main").Colors.Tint, (Color{255, 0, 0, 255})) << "that of its buffs comes back";
  model->EnableHighLight({255, 255, 255, 255}, 0.5f);
  EXPECT_EQ(Part("Weapon").Colors, Look());
  model->RefreshModelInfo(2);
  EXPECT_EQ(Part("Main").Colors, Look());
}

TEST_F(Figures, SparkleInPreciousClothes) {
  const auto& shown = EffectSys::Instance().WorldEffectRoot().Children();
  model->RefreshModelInfo(1, 7);
  ASSERT_EQ(shown.size(), 2u);
  EXPECT_EQ(shown[0]->Name + " " + shown[1]->Name, "Effect/Clothes/Rainbow Effect/Clothes/Golden");
  EffectSys::Instance().OnLateUpdate();
  EXPECT_EQ(shown[0]->WorldPosition().z, 7) << "at the point that its row names";
  EXPECT_EQ(shown[1]->WorldPosition().z, 0) << "a figure without that point has it on itself";
  for (int32_t i = 0; i < 20; ++i) Frame::Run(0.05f);
  EXPECT_GT(shown[0]->GetAll<Drawable>()[0]->SortingLayer, SortingLayerOf("PlayActor")) << "no hero hides it";
  model->RefreshModelInfo(1);
  EXPECT_EQ(shown.size(), 1u);
  ::Destroy(model->GetNode());
  EXPECT_TRUE(shown.empty());
}

TEST_F(Figures, ActInTheirOwnWay) {
  model->RefreshModelInfo(1);
  model->Play("run", true);
  const float creeps = Body().Length("run");
  model->RefreshModelInfo(2);
  model->Play("skill3", false);
  EXPECT_EQ(Body().Playing(), "skill");
  EXPECT_LT(Body().Length("run"), creeps);
  model->PlayOnce("hurt1");
  for (int32_t i = 0; i < 20; ++i) Frame::Run(0.05f);
  EXPECT_EQ(Body().Playing(), "idle");
  model->RefreshModelInfo(3);
  model->Play("run", true);
  EXPECT_EQ(Body().Playing(), "idle") << "a picture that never acts";
}

TEST_F(Figures, MayLookDifferentAsTheyDie) {
  model->RefreshModelInfo(1);
  model->PlayDeath();
  EXPECT_EQ(Part("Main").Shows.Name(), "ghost");
  EXPECT_EQ(Body().GetNode()->Parent()->Scale.x, 2);
  EXPECT_EQ(Body().Speed, 0.5f);
  model->Play("idle", true);
  EXPECT_EQ(Part("Main").Shows.Name(), "snail");
  EXPECT_EQ(Body().GetNode()->Parent()->Scale.x, 1);
  EXPECT_EQ(Body().Speed, 1);
}

// The weapons' pictures point up to the right.
TEST_F(Figures, AimWithTheirWeapon) {
  const auto pointsTo = [&](Vec3 place) {
    model->AimAt(model->GetNode()->FindBelow("Weapon")->WorldPosition() + place);
    const Placement weapon = model->GetNode()->FindBelow("Weapon")->World();
    const Vec3 way = weapon.x + weapon.y;
    return Format("{0},{1}", std::lround(way.x), std::lround(way.y));
  };
  model->RefreshModelInfo(1, 7);
  EXPECT_EQ(pointsTo({5, 0, 0}), "1,0");
  EXPECT_EQ(pointsTo({0, 5, 0}), "0,1");
  model->Mirror(true);
  EXPECT_EQ(pointsTo({-5, 0, 0}), "-1,0");
}

}  // namespace
