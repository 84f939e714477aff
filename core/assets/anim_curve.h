// A value that changes over time, given by points with slopes. In a file (*.curve) each line is a point:
// time, value, and the slopes before and after it.
#pragma once

#include <string_view>

#include "base/list.h"

struct AnimationCurve {
  struct Key {
    float Time = 0;
    float Value = 0;
    float SlopeIn = 0;
    float SlopeOut = 0;
  };
  List<Key> Keys;  // by time

  // The value at this time: before the first point and behind the last one that of the point; without points 0.
  float Evaluate(float time) const;
  // Raises a GameError with the number of the line when a line isn't a point.
  static AnimationCurve Read(std::string_view text);
};

class NodeNames;
// In a layout text all points stand on one line: "0,0,0,2;1,1,0,0".
void ReadField(std::string_view text, const NodeNames& names, AnimationCurve& value);
