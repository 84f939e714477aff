// The loudspeakers of the device.
#pragma once

class Speaker {
 public:
  // Only once in a run. False when there are no loudspeakers: the game goes on in silence.
  static bool Open();
  static void Close();
  // While `on`, all sounds go on, but nothing is heard.
  static void SetSilent(bool on);
  // Call it once a frame: without loudspeakers this lets the mixer's time pass.
  static void Update(float seconds);
};
