/*
 * Reads the text form of a clip. ReadClip takes the length first, because the times of marks are
 * checked against it, then hands each further piece to ReadPiece, which tries the fixed words, the
 * motions and at last a mark. The first bad piece ends in a GameError.
 */
#include "engine/effects/clip.h"

#include <algorithm>
#include <optional>

#include "base/text.h"

namespace {
constexpr float kShortest = 0.01f;

bool ReadFrames(std::string_view text, Clip& clip) {
  // "run_8" gives 4, so the name is "run_" and the count 8. For digits alone, npos + 1 wraps to 0
  // and the name stays empty.
  size_t digits = text.find_last_not_of("0123456789") + 1;
  clip.PictureName = text.substr(0, digits);
  return ParseNumber(text.substr(digits), clip.Frames) && clip.Frames >= 1;
}

std::optional<Clip::Motion> MotionOf(std::string_view word) {
  // The position becomes the enum's value, so the order must be that of Clip::Motion.
  constexpr std::string_view kWords[] = {"bob",  "hop",    "rise", "pulse", "squash",
                                         "flat", "shrink", "turn", "sway"};
  const auto found = std::find(std::begin(kWords), std::end(kWords), word);
  if (found == std::end(kWords)) return {};
  return static_cast<Clip::Motion>(found - std::begin(kWords));
}

bool ReadPiece(std::string_view piece, Clip& clip) {
  if (piece == "loop") return clip.Loop = true;
  if (piece == "stay") return clip.Stays = true;
  size_t colon = piece.find(':');
  if (colon == std::string_view::npos) return false;
  std::string_view key = piece.substr(0, colon);
  std::string_view value = piece.substr(colon + 1);
  if (key == "frames") return ReadFrames(value, clip);
  if (const auto motion = MotionOf(key)) {
    clip.Moves.push_back({*motion, 0});
    return ParseNumber(value, clip.Moves.back().Amount);
  }
  Clip::Mark mark{0, std::string(value)};
  bool good = ParseNumber(key, mark.Time) && mark.Time >= 0 && mark.Time <= clip.Length && !value.empty();
  if (good) clip.Marks.push_back(std::move(mark));
  return good;
}
}  // namespace

Clip ReadClip(std::string_view name, std::string_view text) {
  Clip clip;
  clip.Name = name;
  std::vector<std::string_view> pieces = Split(text, ',');
  bool good = ParseNumber(pieces[0], clip.Length) && clip.Length >= kShortest;
  for (size_t i = 1; good && i < pieces.size(); ++i) good = ReadPiece(pieces[i], clip);
  if (!good) throw GameError("\"" + std::string(text) + "\" is no clip such as 1.2,loop or 0.8,0.5:OnHit");
  // Playback walks the marks in order; those with equal times keep the order of the text.
  std::stable_sort(clip.Marks.begin(), clip.Marks.end(), [](auto& a, auto& b) { return a.Time < b.Time; });
  return clip;
}
