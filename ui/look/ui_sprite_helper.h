// Changes what pictures show. A picture is there as soon as it is named. An empty name changes nothing, nor does
// the name of a picture that doesn't exist, except where developers want to see missing names.
#pragma once

#include "engine/ui/image.h"
#include "engine/ui/sprite.h"

struct UISpriteHelper {
  static void SetSprite(Handle<Image> image, std::string_view spriteName, bool bSetNativeSize = false);
  static void SetSprite(Handle<Sprite> sprite, std::string_view spriteName);

  static void SetGray(Handle<Image> image, bool isGray) {
    if (image) image->SetGray(isGray);
  }
  // All pictures of the node and below it.
  static void SetGray(Handle<Node> object, bool isGray);
  static void SetDarken(Handle<Image> image, bool act);

  // The game's own large pictures, such as "logo" and "loading". False, and nothing changes, when there is none.
  static bool SetReleaseLogo(Handle<Image> image, std::string_view texName, bool makePixelPerfect = false,
                             bool hideWhenLoading = false);
  // Inside another app they come from the web: their addresses, of which the first for a name counts. When it
  // comes after the image has got another one, it changes nothing.
  static void AddTextureUrl(const std::string& texName, const std::string& url);
  static bool GetTextureUrl(const std::string& texName);
  static bool GetTextureUrl(const std::string& texName, const std::string& url);
  static void CancelSetTexture(Handle<Image> image);
};
