// Reads the pictures of an MP4 file one after another. Its sound is left out.
#pragma once

#include <memory>
#include <string>

#include "engine/pixels/bitmap.h"

class VideoFile {
 public:
  // Raises a GameError when there is no such file, or no picture in it that can be decoded.
  explicit VideoFile(const std::string& path);
  ~VideoFile();

  // Reads the next picture. `due` is the second, counted from the beginning, at which it should be shown. Damaged
  // pictures are left out. False at the end.
  bool Next(Bitmap& picture, double& due);
  void Restart();

 private:
  struct Decoder;
  std::unique_ptr<Decoder> m_decoder;
};
