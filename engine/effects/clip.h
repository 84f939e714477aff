// A named piece of animation: how long it takes, what it tells at which time, and a simple motion that shows it.
//
//   1.2,loop              1.2 seconds, again and again
//   0.8,0.5:OnHit         tells OnHit after half a second
//   1,loop,bob:6          moves up and down by 6
//   0.4,pulse:0.2         grows by a fifth and back; 2,loop,pulse:0.03 breathes
//   36,loop,turn:360      turns once in 36 seconds
//   0.5,loop,frames:run_8 shows the pictures run_1 to run_8 one after another
#pragma once

#include <string>
#include <string_view>

#include "base/list.h"

struct Clip {
  enum class Motion : uint8_t { None, Bob, Pulse, Turn, Frames };
  struct Mark {
    float Time;
    std::string Event;
  };

  std::string Name;
  float Length = 1;
  bool Loop = false;
  List<Mark> Marks;  // by time
  Motion Shows = Motion::None;
  float Amount = 0;         // of the motion; of frames: their number
  std::string PictureName;  // of frames: "run_"
};

// Raises when the text makes no sense.
Clip ReadClip(std::string_view name, std::string_view text);
