#include "engine/pixels/texture.h"

#include <algorithm>
#include <cstring>
#include <new>

Texture::Texture(Kind kind, int32_t width, int32_t height)
    : m_kind(kind),
      m_width(width),
      m_height(height),
      m_pixels(static_cast<uint8_t*>(std::calloc(size_t(width) * height, BytesPerPixel()))),
      m_changed{height, 0} {
  if (!m_pixels) throw std::bad_alloc();
}

Texture::~Texture() {
  if (RendererId) Gone().push_back(RendererId);
}

void Texture::Write(int32_t x, int32_t y, int32_t width, int32_t height, const uint8_t* pixels) {
  size_t bytes = size_t(width) * BytesPerPixel();
  for (int32_t row = 0; row < height; ++row) {
    std::memcpy(&m_pixels[(size_t(y + row) * m_width + x) * BytesPerPixel()], pixels + row * bytes, bytes);
  }
  m_written = std::max(m_written, y + height);
  m_changed = {std::min(m_changed.From, y), std::max(m_changed.To, y + height)};
}

Texture::Rows Texture::TakeChangedRows() const {
  Rows changed = m_changed;
  m_changed = {m_height, 0};
  return changed;
}

std::vector<uint32_t>& Texture::Gone() {
  // The list is never destroyed: fonts and pictures may destroy their textures after it when the program ends.
  static auto* gone = new std::vector<uint32_t>;
  return *gone;
}
