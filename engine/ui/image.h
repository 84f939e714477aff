// A picture in a user interface. It takes the taps that fall on it, also without a picture.
#pragma once

#include <array>

#include "engine/draw/shapes.h"
#include "engine/ui/graphic.h"
#include "engine/ui/picture_name.h"

constexpr std::array<std::string_view, 6> EnumNames(PictureStyle::Fill) {
  return {"whole", "left", "right", "bottom", "top", "clockwise"};
}

class Image : public Graphic {
 public:
  static constexpr uint8_t kRole = Graphic::kRole | kArranges;
  static void Fields(auto&& visit) {
    Graphic::Fields(visit);
    visit(Field{"img", &Image::Shows}, Field{"fill", &Image::FillFrom}, Field{"amount", &Image::FillAmount},
          Field{"round", &Image::Round}, Field{"hole", &Image::Hole});
  }
  Image() { TakesTaps = true; }

  PictureName Shows;
  PictureStyle::Fill FillFrom = PictureStyle::Fill::Whole;
  float FillAmount = 1;
  bool Round = false;  // draws only the ellipse that fills it
  Handle<Node> Hole;   // taps within that node's rectangle go to what lies behind

  void SetSprite(std::string_view name) { Shows = PictureName(name); }
  void SetGray(bool on) { Colors.Gray = on ? 1.0f : 0.0f; }
  // Makes the node as large as the picture.
  void SetNativeSize();

  Vec2 ContentSize(Vec2 given) override;
  void Draw(const Spot& spot) override;
  bool Catches(Vec2 local) const override;

 private:
  bool CarriesTexts(const Picture& picture) const;
};
