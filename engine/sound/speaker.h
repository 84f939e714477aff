// The loudspeakers of the device.
#pragma once

class Speaker {
 public:
  // False, and the game goes on in silence, when there are none.
  static bool Open();
  static void Close();
  // While silent, sounds go on as if they were heard.
  static void SetSilent(bool on);
  // Once a frame: when nobody hears it, this lets the mixer's time pass.
  static void Update(float seconds);
};
