/*
 * Sends a finished draw list to OpenGL and draws it batch by batch. Draw clears the screen,
 * uploads changed texture rows, the table of looks, vertices and indices, sets the view in three
 * programs, and then has DrawBatch pick a program for each run of quads. The buffers and the
 * vertex array stay bound from the constructor on, and the texture units are shared out: 0 for
 * colours, 1 for letters, 2 for looks. Read fetches the pixels afterwards, in the size the last
 * Draw stored.
 */
#include "engine/draw/renderer.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstring>
#include <string>

#include "base/error.h"
#include "engine/draw/shader.h"

namespace {
GLuint Compile(GLenum kind, const char* form, const char* source) {
  GLuint shader = glCreateShader(kind);
  // GLSL wants the version line first, so kVersion leads; form precedes the source so that it can
  // change how that compiles.
  const char* parts[] = {kVersion, form, source};
  glShaderSource(shader, 3, parts, nullptr);
  glCompileShader(shader);
  GLint good = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
  if (good) return shader;
  char log[2000] = {};
  glGetShaderInfoLog(shader, sizeof log, nullptr, log);
  throw GameError(std::string("the shader doesn't compile: ") + log);
}

GLuint BuildProgram(const char* form) {
  GLuint program = glCreateProgram();
  for (GLuint shader :
       {Compile(GL_VERTEX_SHADER, "", kVertexShader), Compile(GL_FRAGMENT_SHADER, form, kFragmentShader)}) {
    glAttachShader(program, shader);
    // This just marks it for deletion: an attached shader lives until its program is deleted.
    glDeleteShader(shader);
  }
  glLinkProgram(program);
  GLint good = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &good);
  if (!good) throw GameError("the shader doesn't link");
  return program;
}

// Needs the vertex array and the vertex buffer bound, because each pointer call records the buffer
// bound at that moment.
void DescribeVertex() {
  auto offset = [](size_t bytes) { return reinterpret_cast<const void*>(bytes); };
  constexpr GLsizei kSize = sizeof(Vertex);
  glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, kSize, offset(offsetof(Vertex, At)));
  glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, kSize, offset(offsetof(Vertex, Uv)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, kSize, offset(offsetof(Vertex, Tint)));
  glVertexAttribPointer(3, 2, GL_UNSIGNED_SHORT, GL_TRUE, kSize, offset(offsetof(Vertex, Across)));
  glVertexAttribIPointer(4, 1, GL_UNSIGNED_SHORT, kSize, offset(offsetof(Vertex, LookRow)));
  glVertexAttribIPointer(5, 1, GL_UNSIGNED_BYTE, kSize, offset(offsetof(Vertex, Kind)));
  for (GLuint i = 0; i < 6; ++i) glEnableVertexAttribArray(i);
}
}  // namespace

Renderer::Program::Program(const char* form) : Id(BuildProgram(form)) {
  glUseProgram(Id);
  glUniform1i(glGetUniformLocation(Id, "colors"), 0);
  glUniform1i(glGetUniformLocation(Id, "letters"), 1);
  glUniform1i(glGetUniformLocation(Id, "looks"), 2);
  ViewUniform = glGetUniformLocation(Id, "view");
  PixelsUniform = glGetUniformLocation(Id, "pixelsPerUnit");
}
Renderer::Program::~Program() { glDeleteProgram(Id); }

Renderer::Renderer() : m_short(kOnlyPictures), m_whole(""), m_outlining(kOutlinePictures) {
  glGenVertexArrays(1, &m_vertexArray);
  glBindVertexArray(m_vertexArray);
  glGenBuffers(1, &m_vertexBuffer);
  glGenBuffers(1, &m_indexBuffer);
  glBindBuffer(GL_ARRAY_BUFFER, m_vertexBuffer);
  // The vertex array remembers this binding, so it must be bound by now.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indexBuffer);
  DescribeVertex();

  glGenTextures(1, &m_lookTexture);
  // Rows are packed without gaps. With the default of 4, a one-byte texture 6 wide would be read
  // in steps of 8 bytes.
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glEnable(GL_BLEND);
  // This mode expects colours already multiplied by their alpha.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

Renderer::~Renderer() {
  glDeleteTextures(1, &m_lookTexture);
  glDeleteBuffers(1, &m_indexBuffer);
  glDeleteBuffers(1, &m_vertexBuffer);
  glDeleteVertexArrays(1, &m_vertexArray);
}

void Renderer::Draw(const DrawList& list, const Area& view, int32_t pixelWidth, int32_t pixelHeight,
                    Color background) {
  m_width = pixelWidth;
  m_height = pixelHeight;
  glViewport(0, 0, pixelWidth, pixelHeight);
  glClearColor(background.r / 255.0f, background.g / 255.0f, background.b / 255.0f, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  // Nothing is sent for an empty list, so ids in Texture::Gone wait for a later Draw.
  if (list.Batches().empty()) return;

  SendTextures(list);
  SendLookRows(list);
  auto send = [](GLenum target, const auto& data) {
    glBufferData(target, static_cast<GLsizeiptr>(data.size() * sizeof(data[0])), data.data(), GL_STREAM_DRAW);
  };
  send(GL_ARRAY_BUFFER, list.Vertices());
  send(GL_ELEMENT_ARRAY_BUFFER, list.Indices());

  Vec2 center = view.Center();
  Vec2 size = view.Size();
  for (const Program* program : {&m_short, &m_whole, &m_outlining}) {
    glUseProgram(program->Id);
    // Takes the view to OpenGL's -1 to 1: with a width of 220 and the centre at 110, x 220 gives
    // 110 * 2 / 220 = 1.
    glUniform4f(program->ViewUniform, center.x, center.y, 2 / size.x, 2 / size.y);
    glUniform1f(program->PixelsUniform, static_cast<float>(pixelHeight) / size.y);
  }
  for (const DrawList::Batch& batch : list.Batches()) {
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, batch.Colors ? batch.Colors->RendererId : 0);
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, batch.Letters ? batch.Letters->RendererId : 0);
    DrawBatch(list, batch);
  }
}

// Plain pictures cover most of the screen, many times over, so they have a short shader.
void Renderer::DrawBatch(const DrawList& list, const DrawList::Batch& batch) {
  constexpr uint32_t kQuad = 6;
  const uint32_t end = batch.FirstIndex + batch.IndexCount;
  // Splits the batch into runs of quads that are all plain or all not. The quad at `from` matches
  // itself, so each run moves on by at least 6 indices; plain, plain, effect gives runs of 12 and
  // 6.
  for (uint32_t from = batch.FirstIndex, to = from; from < end; from = to) {
    const bool isPlain = list.IsPlain(from);
    while (to < end && list.IsPlain(to) == isPlain) to += kQuad;
    glUseProgram(isPlain ? m_short.Id : batch.HasOutlines ? m_outlining.Id : m_whole.Id);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(to - from), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(size_t(from) * sizeof(uint32_t)));
  }
}

void Renderer::SendTextures(const DrawList& list) {
  std::vector<uint32_t>& gone = Texture::Gone();
  // Ids of textures that are gone are deleted here, where the context is current.
  if (!gone.empty()) glDeleteTextures(static_cast<GLsizei>(gone.size()), gone.data());
  gone.clear();
  glActiveTexture(GL_TEXTURE0);
  for (const DrawList::Batch& batch : list.Batches()) {
    if (batch.Colors) SendTexture(*batch.Colors);
    if (batch.Letters) SendTexture(*batch.Letters);
  }
}

void Renderer::SendTexture(const Texture& texture) {
  bool isColors = texture.GetKind() == Texture::Kind::Colors;
  GLenum format = isColors ? GL_RGBA : GL_RED;
  Texture::Rows rows = texture.TakeChangedRows();
  if (!texture.RendererId) {
    glGenTextures(1, &texture.RendererId);
    glBindTexture(GL_TEXTURE_2D, texture.RendererId);
    // Two smaller copies (mipmaps) at most: in smaller ones neighbours in the atlas would mix, across the gap
    // between.
    GLsizei levels = isColors && std::min(texture.Width(), texture.Height()) >= 4 ? 3 : 1;
    // The size and the levels are fixed from here on. Three levels (4, 2, 1) need a side of 4,
    // hence the check above.
    glTexStorage2D(GL_TEXTURE_2D, levels, isColors ? GL_RGBA8 : GL_R8, texture.Width(), texture.Height());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // A new texture has nothing on the driver's side yet, so all written rows go, whatever was
    // marked as changed.
    rows = {0, texture.WrittenRows()};
  }
  if (rows.From >= rows.To) return;
  glBindTexture(GL_TEXTURE_2D, texture.RendererId);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, rows.From, texture.Width(), rows.To - rows.From, format, GL_UNSIGNED_BYTE,
                  texture.Row(rows.From));
  if (isColors) glGenerateMipmap(GL_TEXTURE_2D);
}

void Renderer::SendLookRows(const DrawList& list) {
  glActiveTexture(GL_TEXTURE2);
  glBindTexture(GL_TEXTURE_2D, m_lookTexture);
  constexpr GLsizei kWidth = kTexelsPerLook * kLooksPerLine;
  static_assert(sizeof(DrawList::LookRow) == kTexelsPerLook * 4 * sizeof(float));
  int32_t count = static_cast<int32_t>(list.LookRows().size());
  int32_t lines = (count + kLooksPerLine - 1) / kLooksPerLine;
  // Grows but doesn't shrink. glTexImage2D drops the old contents, which costs nothing, as every
  // row is sent again below.
  if (lines > m_lookLines) {
    m_lookLines = lines;
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, kWidth, lines, 0, GL_RGBA, GL_FLOAT, nullptr);
    // ES 3 doesn't promise filtering for 32-bit float textures, and the default filter would want
    // mipmaps, so both are set to GL_NEAREST.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
  }
  const DrawList::LookRow* rows = list.LookRows().data();
  int32_t fullLines = count / kLooksPerLine;
  int32_t rest = count % kLooksPerLine;
  if (fullLines) glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, kWidth, fullLines, GL_RGBA, GL_FLOAT, rows);
  // The last line is sent by itself, cut to its length, so the upload doesn't read past the end of
  // rows.
  if (rest) {
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, fullLines, rest * kTexelsPerLook, 1, GL_RGBA, GL_FLOAT,
                    rows + fullLines * kLooksPerLine);
  }
}

Bitmap Renderer::Read() const {
  Bitmap image(m_width, m_height);
  glReadPixels(0, 0, m_width, m_height, GL_RGBA, GL_UNSIGNED_BYTE, image.Pixels.data());
  // OpenGL gives the rows from the bottom up, and may leave alpha below 255, which a screen doesn't have.
  size_t bytes = size_t(m_width) * 4;
  std::vector<uint8_t> row(bytes);
  // Swaps rows from both ends: of 5, 0 goes with 4 and 1 with 3, and the middle one stays.
  for (int32_t y = 0; y < m_height / 2; ++y) {
    std::memcpy(row.data(), image.At(0, y), bytes);
    std::memcpy(image.At(0, y), image.At(0, m_height - 1 - y), bytes);
    std::memcpy(image.At(0, m_height - 1 - y), row.data(), bytes);
  }
  for (size_t i = 3; i < image.Pixels.size(); i += 4) image.Pixels[i] = 255;
  return image;
}
