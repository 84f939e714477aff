// Cuts the sprite of its node by a picture that is stretched over it: where that is clear, so is the sprite.
//
//   Island   +Sprite img=island +MapSpriteMask mask=shore
#pragma once

#include "engine/ui/sprite.h"

class MapSpriteMask : public UiPart {
 public:
  static constexpr uint8_t kRole = kPart | kChanges;
  static void Fields(auto&& visit) { visit(Field{"mask", &MapSpriteMask::MaskSprite}); }
  PictureName MaskSprite;  // of a file, no box; none: the sprite is whole

  void Change(Spot&) override { CutBy(MaskSprite.Get()); }

 protected:
  void OnDisable() override { CutBy(nullptr); }

 private:
  void CutBy(const Picture* mask) {
    if (Sprite* sprite = GetNode()->Get<Sprite>()) sprite->Colors.Mask = mask;
  }
};
