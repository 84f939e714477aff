#include "engine/ui/stage.h"

#include "engine/ui/image.h"
#include "engine/ui/sprite.h"
#include "engine/ui/test_stage.h"

namespace {
struct StageTest : TestStage {
  // What was drawn in front of the middle of the screen, from the topmost on: found by tapping it away.
  std::string FromTheTop() {
    Stage::Draw();
    std::string names;
    while (Component* top = Stage::At(Screen::Size() * 0.5f)) {
      names += top->GetNode()->Name + " ";
      top->SetEnabled(false);
    }
    return names;
  }
  // Takes taps, so that FromTheTop finds it.
  static Image& AddImage(const char* name, Node* parent) {
    Node* node = new Node(name, parent);
    node->AddRect();
    return node->Add<Image>();
  }
  static Sprite& AddSprite(const char* name, Node* parent, int32_t order, int32_t layer = 0) {
    Sprite& sprite = (new Node(name, parent))->Add<Sprite>();
    sprite.SetSprite("gold");
    sprite.Extent = {1, 1};
    sprite.TakesTaps = true;
    sprite.SortingOrder = order;
    sprite.SortingLayer = layer;
    return sprite;
  }
  static Canvas& AddCanvas(const char* name, Node* parent, int32_t order) {
    Node* node = new Node(name, parent);
    node->AddRect();
    Canvas& canvas = node->Add<Canvas>();
    canvas.SortingOrder = order;
    return canvas;
  }
};

TEST_F(StageTest, OrdersWindowsEffectsAndNestedCanvases) {
  Node* low = AddCanvas("Low", Root, 1000).GetNode();
  Node* high = AddCanvas("High", Root, 1050).GetNode();
  AddImage("HighBack", high);
  AddImage("HighFront", high);
  AddImage("LowBack", low);
  AddSprite("LowGlow", low, 1003);
  Node* nested = AddCanvas("Nested", low, 1005).GetNode();
  AddImage("LowNested", nested);
  Node* same = AddCanvas("Same", low, 7).GetNode();
  same->Get<Canvas>()->OverrideSorting = false;
  AddImage("LowSame", same);
  EXPECT_EQ(FromTheTop(), "HighFront HighBack LowNested LowGlow LowSame LowBack ");
}

TEST_F(StageTest, OrdersTheWorldByCameraLayerOrderAndDistance) {
  Node* world = new Node("World");
  world->EnterScene();
  int32_t actors = SortingLayerOf("DefaultActor");
  AddSprite("Near", world, 5).GetNode()->SetPosition({0, 0, -1});
  AddSprite("Far", world, 5).GetNode()->SetPosition({0, 0, 1});
  AddSprite("Under", world, 4);
  AddSprite("Actor", world, 0, actors);
  // A group stands together: its parts never mix with what is around it.
  Node* group = new Node("Group", world);
  group->Add<SortingGroup>().SortingOrder = 4;
  AddSprite("GroupTop", group, 900, actors);
  AddSprite("GroupLow", group, -900);
  // Another camera, drawn later, sees another layer.
  Node* eye = new Node("Eye");
  eye->Add<Camera>().Depth = 1;
  eye->Get<Camera>()->Layers = 1 << 5;
  eye->EnterScene();
  Node* ground = new Node("Ground");
  ground->Add<Camera>().Layers = 1;
  ground->EnterScene();
  AddSprite("Seen", world, -100).GetNode()->Layer = 5;
  EXPECT_EQ(FromTheTop(), "Seen Actor Near Far GroupTop GroupLow Under ");
}

TEST_F(StageTest, MasksGroupsAndHiddenNodesTakeNoTaps) {
  Node* mask = new Node("Mask", Root);
  mask->AddRect().Anchored = {300, 0};
  mask->Add<Mask>();
  AddImage("Cut", mask).GetNode()->GetRect()->Anchored = {-300, 0};
  AddImage("Deaf", Root).GetNode()->Add<CanvasGroup>().BlocksTaps = false;
  AddImage("Hidden", Root).GetNode()->SetActive(false);
  AddImage("Under", Root);
  Node* hole = AddImage("Hole", Root).GetNode();
  hole->GetRect()->SizeDelta = {20, 20};
  hole->Get<Image>()->TakesTaps = false;
  AddImage("Guide", Root).Hole = hole;
  EXPECT_EQ(FromTheTop(), "Under ");
}

TEST_F(StageTest, AQuietFrameMakesNothingNew) {
  AddImage("Back", Root).SetSprite("gold");
  Stage::Draw();
  const Vertex* memory = Stage::List().Vertices().data();
  size_t count = Stage::List().Vertices().size();
  EXPECT_GT(count, 0u);
  Stage::Draw();
  EXPECT_EQ(Stage::List().Vertices().data(), memory);
  EXPECT_EQ(Stage::List().Vertices().size(), count);
}
}  // namespace
