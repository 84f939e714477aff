/*
 * Reads curves from text and computes the values between their points by cubic Hermite
 * interpolation. Evaluate searches by halves, so it needs the time order that Read sets up.
 */
#include "core/assets/anim_curve.h"

#include "base/format.h"
#include "base/text.h"

float AnimationCurve::Evaluate(float time) const {
  if (Keys.empty()) return 0;
  auto after = std::upper_bound(Keys.begin(), Keys.end(), time,
                                [](float wanted, const Key& key) { return wanted < key.Time; });
  if (after == Keys.begin()) return after->Value;
  if (after == Keys.end()) return Keys.back().Value;
  const Key& from = *(after - 1);
  const Key& to = *after;
  // Never zero, even when points share a time: the search ensures from.Time <= time < to.Time.
  float span = to.Time - from.Time;
  float t = (time - from.Time) / span;
  float t2 = t * t;
  float t3 = t2 * t;
  // Slopes are per unit of time, while t runs from 0 to 1, hence the factor span. For
  // "0,0,0,2;1,1,0,0" at 0.5 this gives 0.125 * 2 + 0.5 * 1 = 0.75.
  return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * span * from.SlopeOut +
         (3 * t2 - 2 * t3) * to.Value + (t3 - t2) * span * to.SlopeIn;
}

AnimationCurve AnimationCurve::Read(std::string_view text) {
  AnimationCurve curve;
  int32_t number = 0;
  for (std::string_view line : Split(text, '\n')) {
    ++number;
    line = Trim(line);
    if (line.empty() || line[0] == '#') continue;
    std::vector<std::string_view> words = Split(line, ' ');
    // Several spaces in a row leave empty words.
    std::erase(words, "");
    Key key;
    float* values[] = {&key.Time, &key.Value, &key.SlopeIn, &key.SlopeOut};
    bool good = words.size() == std::size(values);
    for (size_t i = 0; good && i < words.size(); ++i) good = ParseNumber(words[i], *values[i]);
    if (!good) throw GameError(Format("line {0} is no point of a curve", number));
    curve.Keys.push_back(key);
  }
  std::stable_sort(curve.Keys.begin(), curve.Keys.end(),
                   [](const Key& a, const Key& b) { return a.Time < b.Time; });
  return curve;
}

void ReadField(std::string_view text, const NodeNames&, AnimationCurve& value) {
  std::string points(text);
  std::replace(points.begin(), points.end(), ',', ' ');
  std::replace(points.begin(), points.end(), ';', '\n');
  value = AnimationCurve::Read(points);
}
