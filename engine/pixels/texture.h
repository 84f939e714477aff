// Pixels that drawing takes its colours and letters from. They stay in the main memory, so that everything but the
// last step works without a graphics card. The renderer copies the rows that have changed.
#pragma once

#include <cstddef>
#include <cstdint>
#include <cstdlib>
#include <memory>
#include <vector>

class Texture {
 public:
  enum class Kind : uint8_t {
    Colors,    // 4 bytes, colours multiplied by their alpha
    Distances  // 1 byte: how far a point lies within a letter's edge (128 on the edge)
  };

  Texture(Kind kind, int32_t width, int32_t height);
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  Kind GetKind() const { return m_kind; }
  int32_t Width() const { return m_width; }
  int32_t Height() const { return m_height; }
  int32_t BytesPerPixel() const { return m_kind == Kind::Colors ? 4 : 1; }
  const uint8_t* Row(int32_t y) const { return &m_pixels[size_t(y) * m_width * BytesPerPixel()]; }
  void Write(int32_t x, int32_t y, int32_t width, int32_t height, const uint8_t* pixels);

  // For the renderer, which keeps a copy on the graphics card: the number of that copy, the rows that changed
  // since the last question, and the numbers of textures that are gone.
  struct Rows {
    int32_t From, To;
  };
  mutable uint32_t RendererId = 0;
  Rows TakeChangedRows() const;
  // Rows from here on were never written.
  int32_t WrittenRows() const { return m_written; }
  static std::vector<uint32_t>& Gone();

 private:
  Kind m_kind;
  int32_t m_width;
  int32_t m_height;
  struct Free {
    void operator()(void* memory) const { std::free(memory); }
  };
  std::unique_ptr<uint8_t[], Free> m_pixels;  // the system gives no memory to pages that are still empty
  int32_t m_written = 0;
  mutable Rows m_changed;
};
