// The loudspeakers of the device.
#pragma once

class Speaker {
 public:
  // False, and the game goes on in silence, when there are none.
  static bool Open();
  static void Close();
  // Once a frame: without loudspeakers it lets the mixer's time pass.
  static void Update(float seconds);
};
