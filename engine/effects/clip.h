// A named piece of animation: how long it takes, what it tells at which time, and a simple motion that shows it.
//
//   1.2,loop              1.2 seconds, again and again
//   0.8,0.5:OnHit         tells OnHit after half a second
//   1,loop,bob:6          moves up and down by 6; hop:6 only up, twice; rise:6 once, and ends there
//   0.4,pulse:0.2         grows by a fifth and back; 2,loop,pulse:0.03 breathes
//   1,loop,squash:0.1     gets higher and narrower by a tenth, then lower and wider; who hops is so with each hop
//   0.5,stay,flat:0.5     ends half as high; shrink:0.5 half as large
//   36,loop,turn:360      turns once in 36 seconds
//   0.6,loop,sway:5       leans to both sides, by 5 degrees
//   0.5,loop,frames:run_8 shows the pictures run_1 to run_8 one after another, then the node's own one again
//   0.5,loop,frames:_run_2  those that are named after its own one: hero_run_1 and hero_run_2
//   0.5,stay,turn:90      falls, and lies there until it acts again
//   0.5,loop,hop:6,sway:4 does both
#pragma once

#include <string>
#include <string_view>

#include "base/list.h"

struct Clip {
  enum class Motion : uint8_t { Bob, Hop, Rise, Pulse, Squash, Flat, Shrink, Turn, Sway };
  struct Move {
    Motion Kind;
    float Amount;
  };
  struct Mark {
    float Time;
    std::string Event;
  };

  std::string Name;
  float Length = 1;
  bool Loop = false;
  bool Stays = false;  // keeps the pose of its end
  List<Mark> Marks;    // by time
  List<Move> Moves;
  int32_t Frames = 0;
  std::string PictureName;  // what the frames' names begin with: "run_"
};

// Raises a GameError when the text makes no sense.
Clip ReadClip(std::string_view name, std::string_view text);
