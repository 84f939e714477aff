#include "engine/pixels/atlas.h"

#include <algorithm>
#include <cstring>

Atlas::Spot Atlas::Add(int32_t width, int32_t height, const uint8_t* pixels) {
  int32_t fullWidth = width + 2 * m_gap;
  int32_t fullHeight = height + 2 * m_gap;
  int32_t bytes = m_kind == Texture::Kind::Colors ? 4 : 1;
  m_framed.resize(size_t(fullWidth) * fullHeight * bytes);
  for (int32_t y = 0; y < fullHeight; ++y) {
    const uint8_t* row = pixels + size_t(std::clamp(y - m_gap, 0, height - 1)) * width * bytes;
    for (int32_t x = 0; x < fullWidth; ++x) {
      std::memcpy(&m_framed[(size_t(y) * fullWidth + x) * bytes],
                  row + std::clamp(x - m_gap, 0, width - 1) * bytes, bytes);
    }
  }

  Shelf& shelf = ShelfFor(fullWidth, fullHeight);
  int32_t x = shelf.Used;
  shelf.Used += fullWidth;
  shelf.Page->Write(x, shelf.Y, fullWidth, fullHeight, m_framed.data());
  Vec2 texel{1.0f / shelf.Page->Width(), 1.0f / shelf.Page->Height()};
  Vec2 corner{static_cast<float>(x + m_gap), static_cast<float>(shelf.Y + m_gap)};
  Vec2 size{static_cast<float>(width), static_cast<float>(height)};
  return {shelf.Page, corner * texel, (corner + size) * texel};
}

Atlas::Shelf& Atlas::ShelfFor(int32_t width, int32_t height) {
  Shelf* best = nullptr;
  for (Shelf& shelf : m_shelves) {
    bool fits =
        shelf.Height >= height && shelf.Height <= height + height / 4 && shelf.Page->Width() - shelf.Used >= width;
    if (fits && (!best || shelf.Height < best->Height)) best = &shelf;
  }
  if (best) return *best;

  if (width > m_pageSize || height > m_pageSize) {
    m_pages.push_back(std::make_unique<Texture>(m_kind, width, height));
    m_shelves.push_back({m_pages.back().get(), 0, height, 0});
    return m_shelves.back();
  }
  if (!m_openPage || m_usedHeight + height > m_pageSize) {
    m_pages.push_back(std::make_unique<Texture>(m_kind, m_pageSize, m_pageSize));
    m_openPage = m_pages.back().get();
    m_usedHeight = 0;
  }
  m_shelves.push_back({m_openPage, m_usedHeight, height, 0});
  m_usedHeight += height;
  return m_shelves.back();
}
