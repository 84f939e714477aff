#include "engine/ui/test_stage.h"
#include "ui/look/screen_parts.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"

namespace {
using Look = TestStage;

TEST_F(Look, PicturesThatWaitBecomeVisible) {
  Image& image = Root->Add<Image>();
  image.Tint = {0, 0, 0, 0};
  UISpriteHelper::SetSprite(&image, "");
  EXPECT_EQ(image.Tint.a, 0);
  UISpriteHelper::SetSprite(&image, "gold");
  EXPECT_EQ(image.Tint, Color());
  image.Tint = Color::Hex(0x112233);
  UISpriteHelper::SetSprite(&image, "diamond");
  EXPECT_EQ(image.Tint, Color::Hex(0x112233));
  EXPECT_FALSE(UISpriteHelper::SetReleaseLogo(&image, "../../secret"));
  EXPECT_EQ(image.Shows.Name(), "diamond");
}

TEST_F(Look, GradientsEndInTheirLowerColour) {
  Text& text = Root->Add<Text>();
  VqUIUitl::SetGradientColor(Root, {200, 100, 50, 255}, {100, 100, 0, 255});
  EXPECT_EQ(text.Tint, (Color{200, 100, 50, 255}));
  EXPECT_EQ(text.BottomColor, (Color{127, 255, 0, 255}));
  VqUIUitl::DisableGradientColor(Root);
  EXPECT_EQ(text.BottomColor, Color());
  VqUIUitl::SetOutlineColor(nullptr, {});
}

TEST_F(Look, BackgroundsCoverScreensOfEveryShape) {
  UIBackgroundImageStretch& background = (new Node("Background", Root))->Add<UIBackgroundImageStretch>();
  for (auto [size, scale] :
       {std::pair{Vec2{1080, 1920}, 1.0f}, {{1080, 2340}, 1.21875f}, {{1536, 2048}, 1.3333f}}) {
    Screen::SetSize(size);
    background.LateUpdate();
    EXPECT_NEAR(background.GetNode()->Scale.x, scale, 0.001f) << size.y;
  }
}
}  // namespace
