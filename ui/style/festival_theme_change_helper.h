// Dresses pictures for the spring festival while it runs, and back.
#pragma once

#include <string>

#include "engine/ui/image.h"

struct FestivalThemeChangeHelper {
  static bool IsSpringFestival();
  // Dresses what the image shows now. `ignoreIcon` leaves out nodes named m_img...: code sets their pictures.
  static void CheckImageChangeFestivalTexture(Handle<Image> image, bool bSetNativeSize = false,
                                              bool ignoreIcon = false);
  static void SetSpriteFestivalThemeActTexture(Handle<Image> image, const std::string& spriteName,
                                               bool bSetNativeSize = false);
};
