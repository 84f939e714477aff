#include "engine/ui/stage.h"

#include "base/count_allocations.h"
#include "engine/frame/frame.h"
#include "engine/ui/image.h"
#include "engine/ui/sprite.h"
#include "engine/ui/test_stage.h"
#include "engine/ui/text.h"

namespace {
struct StageTest : TestStage {
  // The names of all nodes in the middle of the screen, the topmost first: each is hidden to find the next one.
  std::string FromTheTop() {
    Stage::Draw();
    std::string names;
    while (Component* top = Stage::At(Screen::Size() * 0.5f)) {
      names += top->GetNode()->Name + " ";
      top->SetEnabled(false);
    }
    return names;
  }
  // Images take taps, so FromTheTop finds them.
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
  AddSprite("LowGlow", low, 3);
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
  // All parts of a sorting group are drawn together, whatever the orders of sprites around it are.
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

TEST_F(StageTest, AQuietFrameAllocatesNothing) {
  Layouts::AddText("test.ui", R"(window Box img=panel
  List          @c 0,0 400x400 +ScrollView content=Rows
    Rows        @t 0,0 *x0 +Column hug=true gap=4
      m_btnA    @t 0,0 *x100 img=btn_green "A button with a <color=#ff0000>text</color>"
      m_textB   "one <a href=x>link</a>"
)");
  Show("UI/Box");
  for (int i = 0; i < 20; ++i) Frame::Run(0.02f);  // until all rows have come in
  size_t before = allocations;
  Stage::Draw();
  Frame::Run(0.02f);
  EXPECT_EQ(allocations, before);
  EXPECT_GT(Stage::List().Vertices().size(), 100u);
}

TEST_F(StageTest, TextsInTheWorldStandAroundTheirNode) {
  Text& damage = (new Node("Damage"))->Add<Text>();
  damage.SetText("1234");
  damage.GetNode()->Scale = {0.01f, 0.01f, 0.01f};
  damage.GetNode()->EnterScene();
  Stage::Draw();
  Area seen{{1e9f, 1e9f}, {-1e9f, -1e9f}};
  for (const Vertex& vertex : Stage::List().Vertices()) {
    seen.Min = {std::min(seen.Min.x, vertex.At.x), std::min(seen.Min.y, vertex.At.y)};
    seen.Max = {std::max(seen.Max.x, vertex.At.x), std::max(seen.Max.y, vertex.At.y)};
  }
  EXPECT_NEAR(seen.Center().x, 375, 3);
  EXPECT_NEAR(seen.Center().y, 667, 6);
}

TEST_F(StageTest, TrailsGetThinnerAllAlongAlsoWithFewPicturesASecond) {
  Node* shot = new Node("Shot");
  shot->Add<Trail>().Seconds = 1;
  shot->EnterScene();
  for (float way = 0; way < 4; ++way) {
    shot->SetPosition({way, 0, 0});
    Frame::Run(0.2f);
  }
  Stage::Draw();
  const auto& corners = Stage::List().Vertices();
  ASSERT_EQ(corners.size(), 12u) << "three pieces";
  const auto width = [&](size_t corner) { return (corners[corner + 1].At - corners[corner].At).Length(); };
  for (size_t piece : {0, 4, 8}) EXPECT_LT(width(piece), width(piece + 2));
  for (size_t piece : {4, 8}) EXPECT_NEAR(width(piece), width(piece - 2), 0.01f) << "each goes on as wide";
}

TEST_F(StageTest, WhatAMaskHidesIsNotDrawn) {
  Node* mask = new Node("Mask", Root);
  mask->AddRect();
  mask->Add<Mask>();
  Image& image = AddImage("Picture", mask);
  image.SetSprite("gold");
  Stage::Draw();
  EXPECT_EQ(Stage::List().Vertices().size(), 4u);
  image.GetNode()->GetRect()->Anchored = {500, 0};
  Stage::Draw();
  EXPECT_EQ(Stage::List().Vertices().size(), 0u);
}

TEST_F(StageTest, LettersSuitWhatTheyStandOn) {
  const Color white, ink = Color::Hex(0x3A2A4D), onWood = Color::Hex(0x4A2810), gold = Color::Hex(0xFFE27A),
                     red = Color::Hex(0x8D3B36);
  struct {
    const char* Below;  // drawn beside the text, not around it
    const char* Look;
    Color Letters;
    bool HasOutline;
  } cases[] = {{"@c 0,0 300x100 img=case", "", onWood, false},
               {"@c 0,0 300x100 img=row", "", ink, false},
               {"@c 0,0 300x100 img=row", "color=ffe27a", gold, true},
               {"@c 0,0 300x100 img=row", "color=3a2a4d", ink, false},
               {"@c 0,0 300x100 img=row", "color=8d3b36", red, false},
               {"@c 0,0 300x100 img=row", "color=8d3b36 outlineColor=3a2a4d", red, true},
               {"@c 0,0 300x100 img=purse", "", white, true},
               {"@c 0,0 300x100 img=gold", "", white, true},
               {"@c 0,0 300x100 img=night color=ffffff20", "", onWood, false},
               {"@c 0,200 300x100 img=night", "", onWood, false}};
  int number = 0;
  for (const auto& c : cases) {
    const std::string name = Format("Letters{0}", ++number);
    Layouts::AddText("test.ui",
                     Format("window {0} img=case\n  Below {1}\n  Words @c 0,0 400x40 \"5\" +Label {2}\n", name,
                            c.Below, c.Look));
    Node& shown = Show("UI/" + name);
    EXPECT_EQ(Stage::List().Vertices().back().Tint, c.Letters) << c.Below << c.Look;
    EXPECT_EQ(shown.Find("Words")->Get<Text>()->Ground() == ink, c.HasOutline) << c.Below << c.Look;
    Destroy(&shown);
  }
}
}  // namespace
