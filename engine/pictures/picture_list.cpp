#include "engine/pictures/picture_list.h"

#include "base/console.h"
#include "base/format.h"
#include "base/text.h"

namespace {
float Number(std::string_view text) {
  float number = 0;
  if (!ParseNumber(text, number) || number < 0 || number > 200)
    throw GameError("wrong number " + std::string(text));
  return number;
}

Color HexColor(std::string_view text) {
  uint32_t value = 0;
  for (char c : text) {
    size_t digit = std::string_view("0123456789ABCDEF").find(c);
    if (digit == std::string_view::npos || text.size() != 6) throw GameError("wrong colour " + std::string(text));
    value = value * 16 + static_cast<uint32_t>(digit);
  }
  return Color::Hex(value);
}

void ReadBoxValue(std::string_view text, PictureLine& line) {
  size_t equals = std::min(text.find('='), text.size());
  std::string_view key = text.substr(0, equals);
  std::string_view value = text.substr(std::min(equals + 1, text.size()));
  BoxStyle& style = line.Style;
  if (key == "body")
    style.Body = HexColor(value);
  else if (key == "lip")
    style.Lip = HexColor(value);
  else if (key == "ink")
    style.Ink = HexColor(value);
  else if (key == "radius")
    style.Radius = Number(value);
  else if (key == "line")
    style.Line = Number(value);
  else if (key == "lipheight")
    style.LipHeight = Number(value);
  else if (key == "shine")
    style.Shine = Number(value);
  else if (key == "gloss")
    style.Gloss = std::min(Number(value), 100.0f) / 100;
  else if (key == "rim")
    style.Rim = Number(value);
  else if (key == "alpha")
    style.Body.a = static_cast<uint8_t>(std::min(Number(value), 100.0f) * 2.55f);
  else if (key == "icon")
    line.Icon = value;
  else
    throw GameError("unknown value " + std::string(text));
}

PictureLine ReadLine(std::string_view text) {
  std::vector<std::string_view> words;
  for (std::string_view word : Split(text, ' ')) {
    if (!word.empty()) words.push_back(word);
  }
  if (words.size() < 2) throw GameError("a name is missing");
  PictureLine line;
  line.Name = words[1];
  line.Style.Lip.a = 0;
  if (words[0] == "box") {
    for (size_t i = 2; i < words.size(); ++i) ReadBoxValue(words[i], line);
  } else if (words[0] == "stretch" && words.size() == 6) {
    line.What = PictureLine::Kind::Stretch;
    line.Edges = {Number(words[2]), Number(words[3]), Number(words[4]), Number(words[5])};
  } else if (words[0] == "same" && words.size() == 3) {
    line.What = PictureLine::Kind::Same;
    line.Other = words[2];
  } else {
    throw GameError("neither box, stretch nor same");
  }
  return line;
}
}  // namespace

std::vector<PictureLine> ReadPictureList(std::string_view text) {
  std::vector<PictureLine> lines;
  int32_t number = 0;
  for (std::string_view line : Split(text, '\n')) {
    ++number;
    line = Trim(line);
    if (line.empty() || line[0] == '#') continue;
    try {
      lines.push_back(ReadLine(line));
    } catch (const GameError& error) {
      console::Write(ConsoleKind::Error, Format("pictures.txt, line {0}: {1}", number, error.what()));
    }
  }
  return lines;
}
