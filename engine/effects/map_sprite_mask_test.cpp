#include "engine/effects/map_sprite_mask.h"

#include "engine/draw/renderer.h"
#include "engine/ui/test_stage.h"
#include "engine/window/desktop_window.h"

namespace {
struct MapSpriteMaskTest : TestStage {
  DesktopWindow Window{"test", 2, 2, DesktopWindow::Place::Memory};
  Renderer Drawn;
  Atlas Page{Texture::Kind::Colors, 64, 2};

  // Two by two pixels, from the top left: r is red, b blue, a blank clear.
  Ref<Picture> Make(std::string_view pixels) {
    std::vector<uint8_t> bytes;
    for (char each : pixels) {
      const uint8_t red = each == 'r' ? 255 : 0, blue = each == 'b' ? 255 : 0;
      bytes.insert(bytes.end(), {red, 0, blue, std::max(red, blue)});
    }
    Ref<Picture> made(new Picture);
    made->Spot = Page.Add(2, 2, bytes.data());
    return made;
  }
  // What is seen of a sprite of 200 x 200 in the middle of the screen, in the same letters.
  std::string Seen() {
    Stage::Draw();
    const Vec2 middle = Screen::Size() * 0.5f;
    Drawn.Draw(Stage::List(), Area{middle, middle}.Grown(100), 2, 2, {0, 0, 0, 255});
    const Bitmap image = Drawn.Read();
    std::string seen;
    for (size_t i = 0; i < image.Pixels.size(); i += 4) {
      seen += image.Pixels[i] > 250 ? 'r' : image.Pixels[i + 2] > 250 ? 'b' : ' ';
    }
    return seen;
  }
};

TEST_F(MapSpriteMaskTest, CutsWhateverTheSpriteShows) {
  Node* node = new Node("Island", Root);
  Sprite& sprite = node->Add<Sprite>();
  sprite.Extent = {200, 200};
  sprite.Shows = Make("rrrb");
  MapSpriteMask& mask = node->Add<MapSpriteMask>();
  EXPECT_EQ(Seen(), "rrrb");
  mask.MaskSprite = Make(" rrr");
  EXPECT_EQ(Seen(), " rrb");
  sprite.Shows = Make("bbrr");
  EXPECT_EQ(Seen(), " brr");
  mask.MaskSprite = {};
  EXPECT_EQ(Seen(), "bbrr");
  mask.MaskSprite = Make("rr r");
  EXPECT_EQ(Seen(), "bb r");
  mask.SetEnabled(false);
  EXPECT_EQ(Seen(), "bbrr");
}
}  // namespace
