// Reads the pictures of an MP4 file one after another. Its sound is left out.
#pragma once

#include <memory>
#include <string>

#include "engine/pixels/bitmap.h"

class VideoFile {
 public:
  // Raises a GameError when there is no such file, or nothing in it that can be shown.
  explicit VideoFile(const std::string& path);
  ~VideoFile();

  // The next picture, and the second from the beginning at which it is due. False at the end; what is damaged is
  // left out.
  bool Next(Bitmap& picture, double& due);
  void Restart();

 private:
  struct Decoder;
  std::unique_ptr<Decoder> m_decoder;
};
