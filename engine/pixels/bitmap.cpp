#include "engine/pixels/bitmap.h"

#include <png.h>

#include "base/error.h"

void Premultiply(Bitmap& image) {
  for (size_t i = 0; i < image.Pixels.size(); i += 4) {
    uint8_t* pixel = &image.Pixels[i];
    if (pixel[3] == 255) continue;  // as all of a background is
    for (int channel = 0; channel < 3; ++channel) {
      pixel[channel] = static_cast<uint8_t>((pixel[channel] * pixel[3] + 127) / 255);
    }
  }
}

Bitmap ReadPng(std::string_view bytes) {
  constexpr uint32_t kLargest = 4096;
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) {
    throw GameError(std::string("not a PNG picture: ") + png.message);
  }
  if (png.width > kLargest || png.height > kLargest) {
    png_image_free(&png);
    throw GameError("the PNG picture is too large");
  }
  png.format = PNG_FORMAT_RGBA;
  Bitmap image(static_cast<int32_t>(png.width), static_cast<int32_t>(png.height));
  if (!png_image_finish_read(&png, nullptr, image.Pixels.data(), 0, nullptr)) {
    throw GameError(std::string("broken PNG picture: ") + png.message);
  }
  return image;
}

void SavePng(const std::string& path, const Bitmap& image) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  png.width = static_cast<uint32_t>(image.Width);
  png.height = static_cast<uint32_t>(image.Height);
  png.format = PNG_FORMAT_RGBA;
  if (!png_image_write_to_file(&png, path.c_str(), 0, image.Pixels.data(), 0, nullptr)) {
    throw GameError("can't write " + path + ": " + png.message);
  }
}
