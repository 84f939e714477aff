// One frame of everything. Tests run it with numbers of their choice, the desktop loop by RunFrame.
#pragma once

#include "base/delegate.h"

class Frame {
 public:
  // Events for the rooms above this one. What a listener throws is reported, and the frame goes on.
  static Event<> OnInput;   // first: platform messages, finished loads, web replies, pointer
  static Event<> OnMotion;  // after updates and routines: tweens, clips, particles
  static Event<> OnDraw;    // after the late updates: layout and draw list
  static Event<> OnEnd;

  static constexpr float kFixedStep = 1.0f / 60;
  static constexpr int kMostFixedSteps = 20;  // in one frame; what is left of a long stall is dropped

  static void Run(float seconds);

  static void SetTargetRate(int32_t framesPerSecond);
  static int32_t TargetRate();
};

// Destroys the object after so many scaled seconds; at once when `seconds` is 0 or less.
void DestroyLater(Handle<Object> object, float seconds);
