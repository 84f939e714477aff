// Draws with software OpenGL in memory and looks at single pixels.
#include "engine/draw/renderer.h"

#include <gtest/gtest.h>

#include "engine/draw/shapes.h"
#include "engine/window/desktop_window.h"

// Puts a shape or look into each of eleven cells of 20 by 20, side by side, draws them all at once
// and compares chosen pixels with exact colours.
TEST(Renderer, DrawsEveryKindOfShapeAndLook) {
  const Color red = Color::Hex(0xFF0000);
  const Color blue = Color::Hex(0x0000FF);
  // 0x4C is 76, about 0.299 of 255, the usual weight of red in brightness.
  const Color gray = Color::Hex(0x4C4C4C);  // red, drawn in grey
  const Color white;
  Texture page(Texture::Kind::Colors, 2, 2);
  // From the top row: red and blue, then clear and white.
  const uint8_t pixels[16] = {255, 0, 0, 255, 0, 0, 255, 255, 0, 0, 0, 0, 255, 255, 255, 255};
  page.Write(0, 0, 2, 2, pixels);
  Picture picture;
  picture.Spot = {&page, {0, 0}, {1, 1}};

  DrawList list;
  auto begin = [&](float x, const Look& look, const Area& clip = kEverywhere) {
    // Clips are in the list's units and don't move with Origin, so the one for the cell at 40
    // starts at 40.
    list.Begin({.Where = {.Origin = {x, 0}}, .Clip = clip, .Colors = look});
  };
  const Area cell{{0, 0}, {20, 20}};
  begin(0, {});
  DrawColor(list, cell, red);
  begin(20, {.Gray = 1});
  DrawColor(list, cell, red);
  begin(40, {}, {{40, 0}, {50, 20}});
  DrawColor(list, cell, red);
  begin(60, {.Hole = {{0, 0}, {10, 20}}});
  DrawColor(list, cell, red);
  begin(80, {.Highlight = blue, .HighlightAmount = 1});
  DrawRing(list, cell, 0.5f, red);
  begin(100, {});
  DrawPicture(list, picture, cell);
  begin(120, {.Outline = blue, .OutlineWidth = 2});
  DrawText(list, Shape("中", {.Size = 20}), cell, {.Tint = red});
  begin(140, {});
  // Runs from the bottom left to the top right. The cases count y from the top, so (150, 9) is on
  // the line: its middle is 10.5 from both the left and the bottom.
  DrawLine(list, {0, 0}, {20, 20}, 6, red);
  // The outline shows in the clear quarter of the picture, at the bottom left.
  begin(160, {.Outline = blue, .OutlineWidth = 14});
  DrawPicture(list, picture, cell);
  begin(180, {.Circle = true});
  DrawColor(list, cell, red);
  // Fades along x, in the list's units: 205 lies below Low, while 217 is past 210 + 5 and has its
  // full colour.
  list.Begin({.Where = {.Origin = {200, 0}}, .Fade = {.Low = 210, .High = 300, .Width = 5, .Axis = 0}});
  DrawColor(list, cell, red);
  list.Finish();

  // Made before the renderer, which needs its context.
  DesktopWindow window("test", 220, 20, DesktopWindow::Place::Memory);
  Renderer renderer;
  // One unit is one pixel, so a case's x is also its place in the list.
  renderer.Draw(list, {{0, 0}, {220, 20}}, 220, 20, white);
  Bitmap image = renderer.Read();

  struct Case {
    int32_t X, Y;  // from the top
    Color Expected;
    const char* What;
  };
  const Case cases[] = {{10, 10, red, "plain"},
                        {30, 10, gray, "grey"},
                        {45, 10, red, "inside clip"},
                        {55, 10, white, "outside clip"},
                        {65, 10, white, "hole"},
                        {75, 10, red, "beside the hole"},
                        {90, 10, white, "ring's middle"},
                        {82, 10, blue, "highlighted ring"},
                        {81, 1, white, "ring's corner"},
                        {101, 1, red, "picture, top left"},
                        {118, 1, blue, "top right"},
                        {101, 18, white, "clear, bottom left"},
                        {130, 10, red, "letter"},
                        {150, 9, red, "line"},
                        {143, 3, white, "beside the line"},
                        {162, 1, red, "picture with an outline"},
                        {162, 17, blue, "the outline"},
                        {181, 1, white, "outside the circle"},
                        {190, 10, red, "inside the circle"},
                        {205, 10, white, "beyond the fade"},
                        {217, 10, red, "before the fade"}};
  for (const Case& each : cases) {
    const uint8_t* pixel = image.At(each.X, each.Y);
    EXPECT_EQ((Color{pixel[0], pixel[1], pixel[2]}), each.Expected)
        << each.What << ": " << int(pixel[0]) << " " << int(pixel[1]) << " " << int(pixel[2]);
  }
}
