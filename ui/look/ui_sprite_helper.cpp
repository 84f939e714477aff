/*
 * Puts sprites and tints on images, and leaves them as they are when there is nothing to show.
 * Both SetSprite overloads ask CanShow first, which refuses an empty name and, unless NamesMissing
 * is set, one without a picture.
 */
#include "ui/look/ui_sprite_helper.h"

static bool CanShow(std::string_view name) {
  return !name.empty() && (Pictures::NamesMissing || !Pictures::Find(name).IsMissing());
}

void UISpriteHelper::SetSprite(Handle<Image> image, std::string_view spriteName, bool bSetNativeSize) {
  if (!image || !CanShow(spriteName)) return;
  // An image without a picture may have been made invisible until it gets one.
  if (!image->Shows) image->Tint = {};
  // Has to follow the test of Shows, which would otherwise find the new picture and never reset
  // the tint.
  image->SetSprite(spriteName);
  if (bSetNativeSize) image->SetNativeSize();
}

void UISpriteHelper::SetSprite(Handle<Sprite> sprite, std::string_view spriteName) {
  if (!sprite || !CanShow(spriteName)) return;
  if (!sprite->Shows) sprite->Tint = {};
  sprite->SetSprite(spriteName);
}

void UISpriteHelper::SetGray(Handle<Node> object, bool isGray) {
  if (!object) return;
  for (Image* image : object->GetAll<Image>()) image->SetGray(isGray);
}

void UISpriteHelper::SetDarken(Handle<Image> image, bool act) {
  constexpr uint8_t kDark = 202;
  // Switching it off gives the default tint, not the one from before.
  if (image) image->Tint = act ? Color{kDark, kDark, kDark, 255} : Color();
}
