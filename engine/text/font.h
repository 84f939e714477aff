// The two weights of the game's font. Until LoadFonts is called both are a built-in one whose letters are blocks
// of fixed width (1 em for wide characters, 0.5 em for others), so that layouts are the same on every machine.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/pixels/area.h"
#include "engine/pixels/atlas.h"

struct Letter {
  float Advance = 0;  // how far the next letter is; lengths are in ems
  Area Box;           // of its picture, as seen from the pen on the base line; empty for blanks
  Atlas::Spot Spot;
};

// Makes the letters of one font file or of the built-in font.
class LetterSource {
 public:
  virtual ~LetterSource() = default;
  virtual bool Has(char32_t code) = 0;
  virtual float Advance(char32_t code) = 0;
  virtual void Draw(char32_t code, Letter& letter) = 0;
};

class Font {
 public:
  explicit Font(std::unique_ptr<LetterSource> source);

  static Font& Get(bool bold);

  bool Has(char32_t code) { return m_source->Has(code); }  // others are drawn as boxes
  float Advance(char32_t code) { return Entry(code).letter.Advance; }
  // The letter with its picture, which is drawn at the first call.
  const Letter& LetterOf(char32_t code);

 private:
  struct Slot {
    Letter letter;
    bool measured = false;
    bool drawn = false;
  };
  using Block = std::array<Slot, 256>;
  Slot& Entry(char32_t code);

  std::unique_ptr<LetterSource> m_source;
  std::vector<std::unique_ptr<Block>> m_blocks;  // by the code's upper bits
};

// Loads the real fonts, fonts/bold.otf and fonts/regular.otf of the content. Where one can't be read the built-in
// one stays, and it is listed as missing. Texts shaped before keep their old widths: call it first.
void LoadFonts();

// Whether a letter is one of Chinese, Japanese or Korean texts: those are 1 em wide.
bool IsWide(char32_t code);

// How the picture of a letter holds its distances: there is enough around the letter for the widest outline.
namespace letter_picture {
constexpr int kEm = 48;      // pixels
constexpr float kReach = 8;  // pixels from the edge to the ends of the byte's range
constexpr int kFrame = 8;    // pixels around the letter
}  // namespace letter_picture
