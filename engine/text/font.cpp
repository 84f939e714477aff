#include "engine/text/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H

#include <algorithm>
#include <optional>
#include <string>

#include "engine/content/content.h"
#include "engine/text/distance.h"

namespace {
using letter_picture::kEm;
using letter_picture::kFrame;
using letter_picture::kReach;

Atlas& LetterAtlas() {
  static Atlas atlas(Texture::Kind::Distances, 2048, 0);
  return atlas;
}

class BlockLetters : public LetterSource {
 public:
  bool Has(char32_t code) override {
    constexpr char32_t kFirstEmoji = 0x1F000;
    return code < kFirstEmoji;
  }
  float Advance(char32_t code) override { return IsWide(code) ? 1.0f : 0.5f; }
  void Draw(char32_t code, Letter& letter) override {
    if (code <= ' ') return;
    static const uint8_t inside = 255;
    static const Atlas::Spot block = LetterAtlas().Add(1, 1, &inside);
    letter.Box = {{0.05f, 0}, {Advance(code) - 0.05f, 0.75f}};
    letter.Spot = block;
  }
};

class FileLetters : public LetterSource {
 public:
  // False when the bytes hold no font.
  bool Open(std::string bytes) {
    static FT_Library library = [] {
      FT_Library made = nullptr;
      FT_Init_FreeType(&made);
      return made;
    }();
    m_bytes = std::move(bytes);
    auto data = reinterpret_cast<const FT_Byte*>(m_bytes.data());
    return !FT_New_Memory_Face(library, data, static_cast<FT_Long>(m_bytes.size()), 0, &m_face) &&
           !FT_Set_Pixel_Sizes(m_face, 0, kEm);
  }

  bool Has(char32_t code) override { return FT_Get_Char_Index(m_face, code) != 0; }

  float Advance(char32_t code) override {
    FT_Fixed units = 0;
    FT_Get_Advance(m_face, FT_Get_Char_Index(m_face, code), FT_LOAD_NO_SCALE, &units);
    return static_cast<float>(units) / m_face->units_per_EM;
  }

  // One box stands for all letters that the font lacks: else a changed program could fill everybody's memory with
  // names made of them.
  void Draw(char32_t code, Letter& letter) override {
    const bool isBox = !Has(code);
    if (isBox && m_box.Spot.Page) {
      letter = m_box;
      return;
    }
    if (FT_Load_Char(m_face, code, FT_LOAD_RENDER | FT_LOAD_NO_HINTING)) return;
    const FT_GlyphSlot slot = m_face->glyph;
    const FT_Bitmap& bitmap = slot->bitmap;
    int width = static_cast<int>(bitmap.width);
    int height = static_cast<int>(bitmap.rows);
    if (width == 0 || height == 0) return;
    const auto& distances = m_distances.Make(bitmap.buffer, width, height, bitmap.pitch, kFrame, kReach);
    letter.Spot = LetterAtlas().Add(width + 2 * kFrame, height + 2 * kFrame, distances.data());
    auto ems = [](int pixels) { return static_cast<float>(pixels) / kEm; };
    letter.Box.Min = {ems(slot->bitmap_left - kFrame), ems(slot->bitmap_top - height - kFrame)};
    letter.Box.Max = {ems(slot->bitmap_left + width + kFrame), ems(slot->bitmap_top + kFrame)};
    if (isBox) m_box = letter;
  }

 private:
  std::string m_bytes;  // `m_face` reads from these bytes
  FT_Face m_face = nullptr;
  DistanceMaker m_distances;
  Letter m_box;
};

// Blanks of other widths, as word processors write them.
bool IsBlank(char32_t code) {
  return code == '\t' || (code >= 0x2000 && code <= 0x200A) || code == 0x202F || code == 0x205F;
}

// What only changes the letters beside it: control characters, accents, joiners, directions, the skin of an emoji.
bool IsMark(char32_t code) {
  constexpr char32_t kMarks[][2] = {{0, '\t' - 1},      {'\t' + 1, 0x1F},  {0x7F, 0x9F},     {0x300, 0x36F},
                                    {0x200B, 0x200F},   {0x2028, 0x202E},  {0x2060, 0x206F}, {0x20D0, 0x20FF},
                                    {0x3099, 0x309A},   {0xFE00, 0xFE0F},  {0xFE20, 0xFE2F}, {0xFEFF, 0xFEFF},
                                    {0x1F3FB, 0x1F3FF}, {0xE0000, 0xE0FFF}};
  return std::ranges::any_of(kMarks, [&](auto& each) { return code >= each[0] && code <= each[1]; });
}

std::unique_ptr<Font>& Weight(bool bold) {
  static std::unique_ptr<Font> fonts[2] = {std::make_unique<Font>(std::make_unique<BlockLetters>()),
                                           std::make_unique<Font>(std::make_unique<BlockLetters>())};
  return fonts[bold];
}
}  // namespace

Font::Font(std::unique_ptr<LetterSource> source) : m_source(std::move(source)), m_blocks(0x110000 / 256) {}

Font& Font::Get(bool bold) { return *Weight(bold); }

Font::Slot& Font::Entry(char32_t code) {
  if (code >= 0x110000) code = 0xFFFD;
  std::unique_ptr<Block>& block = m_blocks[code / 256];
  if (!block) block = std::make_unique<Block>();
  Slot& slot = (*block)[code % 256];
  if (!slot.measured) {
    slot.measured = true;
    slot.drawn = IsBlank(code) || IsMark(code);  // no box stands for them
    slot.letter.Advance = IsMark(code) ? 0 : m_source->Advance(code);
  }
  return slot;
}

const Letter& Font::LetterOf(char32_t code) {
  Slot& slot = Entry(code);
  if (!slot.drawn) {
    slot.drawn = true;
    m_source->Draw(code, slot.letter);
  }
  return slot.letter;
}

void LoadFonts() {
  for (bool bold : {false, true}) {
    const char* name = bold ? "bold" : "regular";
    auto letters = std::make_unique<FileLetters>();
    std::optional<std::string> bytes = Content::Read(std::string("fonts/") + name + ".otf");
    if (bytes && letters->Open(std::move(*bytes))) {
      Weight(bold) = std::make_unique<Font>(std::move(letters));
    } else {
      Content::ReportMissing("font", name);
    }
  }
}

bool IsWide(char32_t code) {
  return (code >= 0x1100 && code <= 0x115F) || (code >= 0x2E80 && code <= 0xA4CF) ||
         (code >= 0xAC00 && code <= 0xD7A3) || (code >= 0xF900 && code <= 0xFAFF) ||
         (code >= 0xFE30 && code <= 0xFE6F) || (code >= 0xFF00 && code <= 0xFF60) ||
         (code >= 0xFFE0 && code <= 0xFFE6) || (code >= 0x1F300 && code <= 0x3FFFF);
}
