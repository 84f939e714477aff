#include "engine/ui/arrange.h"

#include "engine/ui/containers.h"
#include "engine/ui/test_stage.h"
#include "engine/ui/text.h"

namespace {
struct Arranging : TestStage {
  // Shows a node in the middle of the screen. `head` has its size and parts, `lines` its children "A", "B", "C".
  Node& Build(const std::string& head, const std::string& lines) {
    Layouts::AddText("test.ui", "widget Box @c 0,0 " + head + "\n" + lines);
    return Show("UI/Box");
  }
  // Left edge, lower edge, width and height of the node within its parent.
  static std::string Place(const Node& node) {
    const Rect& rect = *node.GetRect();
    Vec2 above = node.Parent()->Size();
    Vec2 size = node.Size();
    return Format("{0:0.#},{1:0.#} {2:0.#}x{3:0.#}", LowEdge(rect, 0, above.x), LowEdge(rect, 1, above.y), size.x,
                  size.y);
  }
  static std::string Places(const Node& node) {
    std::string places;
    for (const Node* child : node.Children()) {
      if (child->ActiveSelf()) places += child->Name + " " + Place(*child) + "; ";
    }
    return places;
  }
};

TEST_F(Arranging, RectanglesKeepTheirAnchorsOnEveryScreen) {
  struct Case {
    Vec2 Screen;
    float MatchHeight;
    const char* Panel;
    const char* Corner;
  };
  const Case cases[] = {
      {{750, 1334}, 0, "0,80 750x1174", "640,1224 90x90"},
      {{1080, 2400}, 0, "0,80 750x1506.7", "640,1556.7 90x90"},
      {{1536, 2048}, 1, "0,80 1000.5x1174", "890.5,1224 90x90"},
      {{640, 960}, 1, "0,80 889.3x1174", "779.3,1224 90x90"},
  };
  for (const Case& c : cases) {
    Screen::SetSize(c.Screen);
    Root->Get<Canvas>()->MatchHeight = c.MatchHeight;
    Layouts::AddText("test.ui", "window Box\n  Panel @c 0,0 *x*-160\n  Corner @tr -20,-20 90x90");
    Node& box = Show("UI/Box");
    EXPECT_EQ(Place(*box.Find("Panel")), c.Panel) << c.Screen.x;
    EXPECT_EQ(Place(*box.Find("Corner")), c.Corner) << c.Screen.x;
    // A canvas fills the screen, whatever the size of its units.
    Vec2 corner = LocalToScreen(box, box.Size() * 0.5f);
    EXPECT_NEAR(corner.x, c.Screen.x, 0.1);
    EXPECT_NEAR(corner.y, c.Screen.y, 0.1);
  }
}

TEST_F(Arranging, ContainersPlaceTheirChildren) {
  struct Case {
    const char* Head;
    const char* Lines;
    const char* Places;
  };
  const Case cases[] = {
      {"300x100 +Row gap=10", "  A @l 0,0 50x20\n  B @tl 0,0 60x20\n  C @c 0,0 9x9 off\n",
       "A 0,40 50x20; B 60,80 60x20; "},
      {"300x100 +Row gap=10 align=center padding=20,0,0,0", "  A @l 0,0 50x20\n  B @l 0,0 50x20\n",
       "A 105,40 50x20; B 165,40 50x20; "},
      {"300x100 +Row align=end reverse=true", "  A @l 0,0 50x20\n  B @l 0,0 60x20\n",
       "A 250,40 50x20; B 190,40 60x20; "},
      {"300x100 +Column gap=5 hug=true", "  A @t 0,0 50x20\n  B @t 0,0 *x30\n", "A 125,35 50x20; B 0,0 300x30; "},
      {"300x100 +UISimpleSorting", "  B @t 0,0 50x20\n  A @t 0,0 50x30\n", "B 125,0 50x20; A 125,20 50x30; "},
      // A row that hugs its children and fills its parent is never shorter than the parent.
      {"200x50", "  Row @l 0,0 *x* +Row hug=true align=center\n    A @l 0,0 50x20\n", "Row 0,0 200x50; "},
      {"200x50", "  Row @l 0,0 *x* +Row hug=true align=center\n    A @l 0,0 250x20\n", "Row 0,0 250x50; "},
      // Containers and texts in a column are as high as their content.
      {"300x100 +Column hug=true", "  A +Row\n    X @l 0,0 10x40\n  m_textB \"ab\" size=20 align=left\n",
       "A 0,24 300x40; m_textB 0,0 300x24; "},
      // Across it they keep their anchors, whatever its padding.
      {"200x100 +Column hug=true padding=40,0,40,0", "  m_textB \"一二三四五六七八\" size=20 align=left\n",
       "m_textB 0,0 200x24; "},
      {"250x100 +Grid cell=100,40 gap=10,5 hug=true", "  A\n  B\n  C\n",
       "A 0,45 100x40; B 110,45 100x40; C 0,0 100x40; "},
      {"200x200 +Circle radius=100", "  A @c 0,0 20x20\n  B @c 0,0 20x20\n  C @c 0,0 20x20\n  D @c 0,0 20x20\n",
       "A 90,190 20x20; B 190,90 20x20; C 90,-10 20x20; D -10,90 20x20; "},
      {"200x200 +Circle radius=100 range=180 step=30 align=center",
       "  A @c 0,0 0x0\n  B @c 0,0 0x0\n  C @c 0,0 0x0\n", "A 186.6,150 0x0; B 200,100 0x0; C 186.6,50 0x0; "},
  };
  for (const Case& c : cases) EXPECT_EQ(Places(Build(c.Head, c.Lines)), c.Places) << c.Head;
}

TEST_F(Arranging, AMovedChildComesBackOnlyWhenSomethingChanges) {
  Node& box = Build("300x100 +Row", "  A @l 0,0 50x20\n  B @l 0,0 50x20\n");
  Node& b = *box.Find("B");
  b.GetRect()->Anchored.x += 7;
  Stage::Draw();
  EXPECT_EQ(Place(b), "57,40 50x20");
  PlaceNow(box);
  EXPECT_EQ(Place(b), "50,40 50x20");
  box.Find("A")->SetActive(false);
  Stage::Draw();
  EXPECT_EQ(Place(b), "0,40 50x20");
}
}  // namespace
