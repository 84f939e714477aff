#include "engine/pictures/picture_list.h"

#include "base/console.h"
#include "base/format.h"
#include "base/text.h"

namespace {
float Number(std::string_view text) {
  float number = 0;
  if (!ParseNumber(text, number) || number < 0 || number > 400)
    throw GameError("wrong number " + std::string(text));
  return number;
}

float Percent(std::string_view text) { return std::min(Number(text), 100.0f) / 100; }

Color HexColor(std::string_view text) {
  uint32_t value = 0;
  for (char c : text) {
    size_t digit = std::string_view("0123456789ABCDEF").find(c);
    if (digit == std::string_view::npos || text.size() != 6) throw GameError("wrong colour " + std::string(text));
    value = value * 16 + static_cast<uint32_t>(digit);
  }
  return Color::Hex(value);
}

using Values = std::vector<std::string_view>;

struct Setting {
  std::string_view Key;
  size_t Count;  // how many values follow the key
  void (*Read)(PictureLine& line, const Values& values);
};

constexpr Setting kSettings[] = {
    {"body", 1, [](PictureLine& line, const Values& v) { line.Style.Top = line.Style.Bottom = HexColor(v[0]); }},
    {"body", 2,
     [](PictureLine& line, const Values& v) {
       line.Style.Top = HexColor(v[0]);
       line.Style.Bottom = HexColor(v[1]);
     }},
    {"alpha", 1,
     [](PictureLine& line, const Values& v) {
       line.Style.Top.a = line.Style.Bottom.a = static_cast<uint8_t>(Percent(v[0]) * 255);
     }},
    {"radius", 1, [](PictureLine& line, const Values& v) { line.Style.Radius = Number(v[0]); }},
    {"line", 2,
     [](PictureLine& line, const Values& v) {
       line.Style.Line = HexColor(v[0]);
       line.Style.LineWidth = Number(v[1]);
     }},
    {"lip", 2,
     [](PictureLine& line, const Values& v) {
       line.Style.Lip = HexColor(v[0]);
       line.Style.LipHeight = Number(v[1]);
     }},
    {"frame", 3,
     [](PictureLine& line, const Values& v) {
       line.Style.Frame = HexColor(v[0]);
       line.Style.FrameWidth = Number(v[1]);
       line.Style.FrameLine = HexColor(v[2]);
     }},
    {"light", 1, [](PictureLine& line, const Values& v) { line.Style.Light = Percent(v[0]); }},
    {"inner", 1, [](PictureLine& line, const Values& v) { line.Style.InnerLine = Percent(v[0]); }},
    {"shade", 2,
     [](PictureLine& line, const Values& v) {
       line.Style.ShadeDepth = Number(v[0]);
       line.Style.Shade = Percent(v[1]);
     }},
    {"shadow", 3,
     [](PictureLine& line, const Values& v) {
       line.Style.ShadowFade = std::max(Number(v[0]), 1.0f);
       line.Style.ShadowDown = Number(v[1]);
       line.Style.Shadow = Percent(v[2]);
     }},
    {"open", 0, [](PictureLine& line, const Values&) { line.Style.Open = true; }},
    {"icon", 1, [](PictureLine& line, const Values& v) { line.Icon = v[0]; }},
    {"scene", 1, [](PictureLine& line, const Values& v) { line.Scene = v[0]; }},
    {"letters", 1, [](PictureLine& line, const Values& v) { line.Letters = HexColor(v[0]); }},
    {"letters", 2,
     [](PictureLine& line, const Values& v) {
       line.Letters = HexColor(v[0]);
       line.LetterLine = HexColor(v[1]);
     }},
    {"edges", 4,
     [](PictureLine& line, const Values& v) {
       line.Edges = {Number(v[0]), Number(v[1]), Number(v[2]), Number(v[3])};
     }},
    {"outside", 4,
     [](PictureLine& line, const Values& v) {
       line.Outside = {Number(v[0]), Number(v[1]), Number(v[2]), Number(v[3])};
     }},
    {"pixels", 1, [](PictureLine& line, const Values& v) { line.PixelsPerUnit = std::max(Number(v[0]), 1.0f); }},
};

void ReadSetting(std::string_view text, PictureLine& line) {
  size_t equals = text.find('=');
  Values values;
  if (equals != std::string_view::npos) values = Split(text.substr(equals + 1), ',');
  for (const Setting& setting : kSettings) {
    if (setting.Key == text.substr(0, equals) && setting.Count == values.size()) return setting.Read(line, values);
  }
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
  if (words[0] == "same" && words.size() == 3) {
    line.What = PictureLine::Kind::Same;
    line.Other = words[2];
    return line;
  }
  if (words[0] != "box" && words[0] != "stretch") throw GameError("neither box, stretch nor same");
  if (words[0] == "stretch") line.What = PictureLine::Kind::Stretch;
  for (size_t i = 2; i < words.size(); ++i) ReadSetting(words[i], line);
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
