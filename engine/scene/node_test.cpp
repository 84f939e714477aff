/*
 * Tests nodes together with components, the component clock and the scene. Speaker writes its word
 * and a letter for each callback into the shared text `heard`, so a test can compare the exact
 * order of calls. The fixture empties that text before each test and clears the scene after it, as
 * both outlive a single test.
 */
#include "engine/scene/node.h"

#include <gtest/gtest.h>

#include "base/console.h"
#include "engine/scene/component_clock.h"
#include "engine/scene/scene.h"

namespace {
std::string heard;

struct Speaker : Component {
  static void Fields(auto&& visit) { visit(Field{"word", &Speaker::Word}, Field{"friend", &Speaker::Friend}); }
  std::string Word = "w";
  Handle<Node> Friend;

  void Say(char what) { heard += Word + what + " "; }
  void Awake() override { Say('A'); }
  void OnEnable() override { Say('E'); }
  void Start() override { Say('S'); }
  void Update() override { Say('U'); }
  void OnDisable() override { Say('D'); }
  void OnDestroy() override { Say('X'); }
};

struct SceneTest : testing::Test {
  void SetUp() override { heard.clear(); }
  void TearDown() override {
    Scene::Clear();
    FreeDestroyed();
  }
};

TEST_F(SceneTest, ComponentsLiveOnlyInTheScene) {
  Node* top = new Node("Top");
  Node* child = new Node("Child", top);
  child->Add<Speaker>();
  EXPECT_EQ(heard, "");
  top->EnterScene();
  ComponentClock::Start();
  ComponentClock::Update();
  top->SetActive(false);
  ComponentClock::Update();
  top->SetActive(true);
  ComponentClock::Start();
  Destroy(top);
  // Entering the scene gives wA wE, and the clock wS wU. Switching off gives wD, and the update
  // after it adds nothing. Switching on gives wE alone, without a second wA or wS; Destroy ends
  // with wD wX.
  EXPECT_EQ(heard, "wA wE wS wU wD wE wD wX ");
  EXPECT_EQ(Scene::Find("Top"), nullptr);
}

TEST_F(SceneTest, ACloneIsWholeAndPointsIntoItself) {
  Node row("Row");
  Node* left = new Node("Left", &row);
  Node* right = new Node("Right", &row);
  left->AddRect().SizeDelta = {10, 20};
  Speaker& speaker = left->Add<Speaker>();
  speaker.Word = "changed";
  // Right is copied after Left, so this handle can only be redirected once the whole tree exists.
  speaker.Friend = right;
  Node* copy = row.Clone(nullptr);
  Speaker* copied = copy->Find("Left")->Get<Speaker>();
  EXPECT_EQ(copied->Word, "changed");
  EXPECT_EQ(copied->Friend.Get(), copy->Find("Right"));
  EXPECT_EQ(copy->Find("Left")->Size(), (Vec2{10, 20}));
  Destroy(copy);
  EXPECT_TRUE(speaker.Friend);
}

TEST_F(SceneTest, ReadsFieldsByName) {
  struct NoNames : NodeNames {
    Node* Find(std::string_view) const override { return nullptr; }
  } names;
  Node node;
  Speaker& speaker = node.Add<Speaker>();
  EXPECT_TRUE(TypeOf<Speaker>().Set(speaker, "word", "hello", names));
  EXPECT_EQ(speaker.Word, "hello");
  EXPECT_FALSE(TypeOf<Speaker>().Set(speaker, "volume", "1", names));
  // NoNames finds nothing, so a field that exists but names a node raises, while the unknown field
  // above just answers false.
  EXPECT_THROW(TypeOf<Speaker>().Set(speaker, "friend", "m_nobody", names), GameError);
}

TEST_F(SceneTest, KeepsItsPlaceInTheWorldUnderAnotherParent) {
  Node* a = new Node("A");
  a->EnterScene();
  a->SetPosition({10, 0, 0});
  a->Scale = {2, 2, 2};
  Node* b = new Node("B", a);
  b->SetPosition({1, 1, 0});
  b->SetParent(nullptr);
  // A lies at 10 with scale 2, so B at (1, 1) stands at (12, 2) in the world with scale 2, and
  // keeps both as a top node.
  EXPECT_EQ(b->Position(), Vec3(12, 2, 0));
  EXPECT_EQ(b->Scale, Vec3(2, 2, 2));
  EXPECT_TRUE(b->Active());
  b->SetParent(a, false, 0);
  // Without keepWorld B's own (12, 2) stays and is now seen through A: 10 + 2 * 12 = 34 and 2 * 2
  // = 4.
  EXPECT_EQ(b->WorldPosition(), Vec3(34, 4, 0));
  EXPECT_THROW(a->SetParent(b), GameError);
}

TEST_F(SceneTest, RectanglesHangOnTheirAnchors) {
  struct Case {
    const char* Name;
    Rect Place;
    Vec2 Low;
    Vec2 High;
  };
  const Case cases[] = {
      {"fills", {{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {0, 0}}, {-100, -200}, {100, 200}},
      {"top strip", {{0, 1}, {1, 1}, {0.5f, 1}, {0, -10}, {-20, 50}}, {-90, 140}, {90, 190}},
      {"corner", {{1, 0}, {1, 0}, {1, 0}, {-5, 5}, {30, 40}}, {65, -195}, {95, -155}},
  };
  Node* root = new Node("Root");
  root->AddRect().SizeDelta = {200, 400};
  root->EnterScene();
  for (const Case& c : cases) {
    Node* node = new Node(c.Name, root);
    node->AddRect() = c.Place;
    Vec3 corners[4];
    node->WorldCorners(corners);
    EXPECT_EQ(corners[0].XY(), c.Low) << c.Name;
    EXPECT_EQ(corners[2].XY(), c.High) << c.Name;
    node->SetWorldPosition({1, 2, 0});
    EXPECT_NEAR((node->WorldPosition() - Vec3(1, 2, 0)).Length(), 0, 1e-4) << c.Name;
  }
}

TEST_F(SceneTest, AThrowingComponentDoesNotStopTheOthers) {
  struct Thrower : Component {
    void Update() override { throw GameError("no"); }
  };
  console::SetPrinting(false);
  Node* node = new Node("Node");
  node->EnterScene();
  node->Add<Thrower>();
  node->Add<Speaker>();
  // Drops what Speaker said when it was added to the active node.
  heard.clear();
  ComponentClock::Update();
  EXPECT_EQ(heard, "wU ");
}
}  // namespace
