/*
 * Checks what comes out of a draw list, and of the shapes drawn into one, without OpenGL. The list
 * tests fill a DrawList through Begin and AddQuad, call Finish, and then read its order, batches
 * or plainness; taps are asked without Finish. The shape tests read the vertices in the order of
 * adding, so they don't finish the list either. The last test sets values of a Look by name and
 * reads its fields.
 */
#include "engine/draw/draw_list.h"

#include <gtest/gtest.h>

#include "engine/draw/shapes.h"

namespace {
// The tints of the quads in the order of drawing; each test gives every quad a red of its own.
std::vector<int> Order(const DrawList& list) {
  std::vector<int> reds;
  // Six indices make a quad, and its vertices share one tint, so the first index of each six is
  // enough.
  for (size_t i = 0; i < list.Indices().size(); i += 6) reds.push_back(list.Vertices()[list.Indices()[i]].Tint.r);
  return reds;
}

void AddQuad(DrawList& list, uint64_t high, uint64_t low, uint8_t red, const Texture* texture = nullptr) {
  list.Begin({.Key = {high, low}});
  for (Vertex& vertex : list.AddQuad(VertexKind::Picture, texture)) vertex.Tint = {red, 0, 0, 255};
}
}  // namespace

TEST(DrawList, SortsByBothWordsAndKeepsTheOrderOfEquals) {
  DrawList list;
  AddQuad(list, 2, 0, 5);
  AddQuad(list, 1, 9, 3);
  AddQuad(list, 1, 2, 1);
  AddQuad(list, 1, 9, 4);
  AddQuad(list, 1, 2, 2);
  list.Finish();
  // Keys (1, 2) come before (1, 9) and (2, 0). Reds 1 and 2 share a key and stay as added, as do 3
  // and 4.
  EXPECT_EQ(Order(list), (std::vector<int>{1, 2, 3, 4, 5}));
}

TEST(DrawList, JoinsWhatSharesTextures) {
  Texture colors(Texture::Kind::Colors, 4, 4);
  Texture otherColors(Texture::Kind::Colors, 4, 4);
  Texture letters(Texture::Kind::Distances, 4, 4);
  DrawList list;
  AddQuad(list, 0, 1, 1, &colors);
  AddQuad(list, 0, 2, 2, &letters);
  AddQuad(list, 0, 3, 3);
  AddQuad(list, 0, 4, 4, &colors);
  // A batch has room for one colour texture, so this second one must start a new batch.
  AddQuad(list, 0, 5, 5, &otherColors);
  list.Finish();
  ASSERT_EQ(list.Batches().size(), 2u);
  EXPECT_EQ(list.Batches()[0].IndexCount, 4 * 6u);
  EXPECT_EQ(list.Batches()[1].FirstIndex, 4 * 6u);
  EXPECT_EQ(list.Batches()[1].Colors, &otherColors);
}

// A mask is read where letters are read, too.
TEST(DrawList, KeepsLettersApartFromMasks) {
  Texture colors(Texture::Kind::Colors, 4, 4);
  Texture letters(Texture::Kind::Distances, 4, 4);
  Picture mask;
  mask.Spot = {&colors, {0, 0}, {1, 1}};
  DrawList list;
  AddQuad(list, 0, 1, 1, &letters);
  // The mask's page takes the place for letters, so the picture needs &colors there while the
  // letter of the same entry needs &letters. That letter then joins the next entry: four quads,
  // three batches.
  list.Begin({.Key = {0, 2}, .Colors = {.Mask = &mask}});
  list.AddQuad(VertexKind::Picture, &colors);
  list.AddQuad(VertexKind::Letter, &letters);
  AddQuad(list, 0, 3, 1, &letters);
  list.Finish();
  std::vector<const Texture*> read;
  for (const DrawList::Batch& batch : list.Batches()) read.push_back(batch.Letters);
  EXPECT_EQ(read, (std::vector<const Texture*>{&letters, &colors, &letters}));
}

// Figures have the colours of their effects all the time, and are plain pictures while these are off.
TEST(DrawList, OnlyAnEffectThatIsOnMakesAQuadMoreThanPlain) {
  const Color red = Color::Hex(0xFF0000);
  const std::pair<Look, bool> cases[] = {{{.Tint = red, .Outline = red, .Highlight = red}, true},
                                         {{.Outline = red, .OutlineWidth = 1}, false},
                                         {{.Highlight = red, .HighlightAmount = 0.5f}, false},
                                         {{.Hole = {{0, 0}, {1, 1}}, .HoleIsRound = true}, false}};
  DrawList list;
  for (const auto& [look, isPlain] : cases) {
    list.Clear();
    list.Begin({.Colors = look});
    list.AddQuad(VertexKind::Plain);
    list.Finish();
    EXPECT_EQ(list.IsPlain(0), isPlain) << look.OutlineWidth << look.HighlightAmount;
  }
}

TEST(DrawList, TapsGoToTheTopmostAreaThatAccepts) {
  DrawList list;
  const Area area{{0, 0}, {10, 10}};
  list.Begin({.Key = {0, 2}});
  list.AddTapArea(1, area);
  // Moved right by 5, it covers x from 5 to 15 and overlaps area 1 from 5 to 10.
  list.Begin({.Key = {0, 1}, .Where = {.Origin = {5, 0}}});
  list.AddTapArea(2, area);
  list.Begin({.Key = {0, 3}, .Clip = {{0, 0}, {3, 10}}});
  list.AddTapArea(3, area);
  // A point (x, y) lands at (40 - y, x).
  list.Begin({.Key = {0, 4}, .Where = {{0, 1}, {-1, 0}, {40, 0}}});  // turned by a quarter, from x 30 to 40
  list.AddTapArea(4, area);

  auto tap = [&](Vec2 point, int32_t refused = 0) {
    // The ids here start at 1, so the default of 0 refuses none. TapAt also gives 0 when nothing
    // is hit.
    return list.TapAt(point, [&](int32_t id) { return id != refused; });
  };
  EXPECT_EQ(tap({2, 5}), 3);
  EXPECT_EQ(tap({4, 5}), 1);  // outside the clip of tap area 3
  EXPECT_EQ(tap({7, 5}), 1);  // lies above tap area 2, though it was added first
  EXPECT_EQ(tap({7, 5}, 1), 2);
  EXPECT_EQ(tap({12, 5}), 2);
  EXPECT_EQ(tap({35, 5}), 4);
  EXPECT_EQ(tap({25, 5}), 0);
}

TEST(Shapes, StretchedPicturesKeepTheirEdges) {
  Texture page(Texture::Kind::Colors, 4, 4);
  Picture picture;
  picture.Spot = {&page, {0, 0}, {1, 1}};
  picture.Size = {30, 30};
  picture.Edges = {10, 10, 10, 10};

  auto widths = [&](const Area& area, const PictureStyle& style) {
    DrawList list;
    list.Begin({});
    DrawPicture(list, picture, area, style);
    std::vector<float> all;
    // Walks the pieces along the bottom edge, four vertices each. Vertex 2 is the corner opposite
    // vertex 0, so their x differ by the width of the piece.
    for (size_t i = 0; i < list.Vertices().size() && list.Vertices()[i].At.y == 0; i += 4) {
      all.push_back(list.Vertices()[i + 2].At.x - list.Vertices()[i].At.x);
    }
    return all;
  };
  EXPECT_EQ(widths({{0, 0}, {100, 50}}, {}), (std::vector<float>{10, 80, 10}));
  // The edges want 20 of 16 units, so both shrink to 8 and the middle is left out.
  EXPECT_EQ(widths({{0, 0}, {16, 50}}, {}), (std::vector<float>{8, 8}));
  // Cut at x 50: the left edge keeps its 10, the middle 40 of its 80, and the right edge is gone.
  EXPECT_EQ(widths({{0, 0}, {100, 50}}, {.How = PictureStyle::Fill::FromLeft, .Amount = 0.5f}),
            (std::vector<float>{10, 40}));
}

TEST(Shapes, ScenesCoverTheirBoxWithoutBeingStretched) {
  Texture page(Texture::Kind::Colors, 4, 4), drawing(Texture::Kind::Colors, 4, 4);
  Picture shape, scene, box;
  for (Picture* picture : {&shape, &box}) {
    picture->Spot = {&page, {0, 0}, {1, 1}};
    picture->Edges = {1, 1, 1, 1};
  }
  scene.Spot = {&drawing, {0, 0}, {1, 1}};
  scene.Size = {50, 50};
  box.Below.Shape = &shape;
  box.Scene = &scene;

  DrawList list;
  list.Begin({});
  DrawPicture(list, box, {{0, 0}, {100, 50}});
  const auto& all = list.Vertices();
  const size_t first = 9 * 4;  // after the nine pieces of the body
  ASSERT_GT(all.size(), first + 4);
  EXPECT_EQ(all[first].At, (Vec2{0, 0}));
  EXPECT_EQ(all[first + 2].At, (Vec2{100, 50}));
  // To cover 100 by 50, the square scene grows to 100 by 100 and loses a quarter of its height at
  // each end. V runs downwards, so the lower corner has 0.75.
  EXPECT_EQ(all[first].Uv, (Vec2{0, 0.75f}));  // the middle half of its picture
  EXPECT_EQ(all[first + 2].Uv, (Vec2{1, 0.25f}));
}

TEST(Look, ValuesAreSetByTheirNames) {
  Look look;
  EXPECT_TRUE(SetLookValue(look, "_OutlineColor", {1, 0, 0, 1}));
  EXPECT_TRUE(SetLookValue(look, "_OutlineWidth", {2}));
  EXPECT_TRUE(SetLookValue(look, "_Origin", {10, 20, 6, 4}));
  EXPECT_EQ(look.Outline, Color::Hex(0xFF0000));
  EXPECT_EQ(look.Hole, (Area{{7, 18}, {13, 22}}));
  // A switch at 0 clears the width of 2 set above.
  SetLookValue(look, "_EdgeColorInt", {0});
  EXPECT_EQ(look.OutlineWidth, 0);
  EXPECT_FALSE(SetLookValue(look, "_Shininess", {1}));
}
