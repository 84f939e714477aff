// Dresses pictures for the spring festival while it runs, and back.
#pragma once

#include <string>

#include "engine/ui/image.h"

struct FestivalThemeChangeHelper {
  static bool IsSpringFestival();
  // What the image shows now. With `ignoreIcon` those stay that code sets: their nodes are named m_img...
  static void CheckImageChangeFestivalTexture(Handle<Image> image, bool bSetNativeSize = false,
                                              bool ignoreIcon = false);
  static void SetSpriteFestivalThemeActTexture(Handle<Image> image, const std::string& spriteName,
                                               bool bSetNativeSize = false);
};
