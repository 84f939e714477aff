// Many small pictures on few large textures, so that they can be drawn in one call. The atlas grows by a page at a
// time, and never moves a picture.
#pragma once

#include <memory>

#include "engine/pixels/texture.h"
#include "engine/scene/vectors.h"

class Atlas {
 public:
  // Where a picture lies in a texture, in parts of its width and height. y counts from the top.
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
  // A row of pictures on a page. Each picture goes to the lowest row that it fits well.
  struct Shelf {
    Texture* Page;
    int32_t Y, Height, Used;
  };
  Shelf& ShelfFor(int32_t width, int32_t height);

  Texture::Kind m_kind;
  int32_t m_pageSize;
  int32_t m_gap;
  std::vector<std::unique_ptr<Texture>> m_pages;
  Texture* m_openPage = nullptr;  // the page that takes new rows
  int32_t m_usedHeight = 0;       // the height of the open page that rows take already
  std::vector<Shelf> m_shelves;
  std::vector<uint8_t> m_framed;
};
