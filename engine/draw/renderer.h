// Draws a finished list with OpenGL ES 3. The window's context must be current from construction to destruction.
#pragma once

#include <cstdint>

#include "engine/draw/draw_list.h"
#include "engine/pixels/bitmap.h"

class Renderer {
 public:
  Renderer();
  ~Renderer();
  Renderer(const Renderer&) = delete;
  Renderer& operator=(const Renderer&) = delete;

  // `view` is the part of the list's space that fills the screen.
  void Draw(const DrawList& list, const Area& view, int32_t pixelWidth, int32_t pixelHeight, Color background);
  // The picture of the last Draw. Call it before the window shows that.
  Bitmap Read() const;

 private:
  void SendTextures(const DrawList& list);
  void SendTexture(const Texture& texture);
  void SendLookRows(const DrawList& list);
  void DrawBatch(const DrawList& list, const DrawList::Batch& batch);

  struct Program {
    explicit Program(const char* form);
    ~Program();
    Program(const Program&) = delete;
    uint32_t Id;
    int32_t ViewUniform, PixelsUniform;
  };

  Program m_short, m_whole, m_outlining;
  uint32_t m_vertexArray = 0;
  uint32_t m_vertexBuffer = 0;
  uint32_t m_indexBuffer = 0;
  uint32_t m_lookTexture = 0;
  int32_t m_lookLines = 0;
  int32_t m_width = 0;
  int32_t m_height = 0;
};
