// Many small pictures on few large textures, so that they are drawn together. It grows by a page at a time; what
// was added stays where it is.
#pragma once

#include <memory>

#include "engine/pixels/texture.h"
#include "engine/scene/vectors.h"

class Atlas {
 public:
  // A part of a texture, in parts of its width and height; y from the top.
  struct Spot {
    const Texture* Page = nullptr;
    Vec2 Min;
    Vec2 Max;
  };

  // `gap`: pixels around each picture, filled with its edge, so that scaling never mixes in the neighbours.
  Atlas(Texture::Kind kind, int32_t pageSize, int32_t gap) : m_kind(kind), m_pageSize(pageSize), m_gap(gap) {}

  // A picture too large for a page gets a texture of its own.
  Spot Add(int32_t width, int32_t height, const uint8_t* pixels);

 private:
  // Pictures stand in rows; each goes to the lowest row that it fits well.
  struct Shelf {
    Texture* Page;
    int32_t Y, Height, Used;
  };
  Shelf& ShelfFor(int32_t width, int32_t height);

  Texture::Kind m_kind;
  int32_t m_pageSize;
  int32_t m_gap;
  std::vector<std::unique_ptr<Texture>> m_pages;
  Texture* m_openPage = nullptr;  // takes new shelves
  int32_t m_usedHeight = 0;       // of the open page
  std::vector<Shelf> m_shelves;
  std::vector<uint8_t> m_framed;
};
