#pragma once

#include <string>

struct QexNativeMgr {
  // From now on Android answers for the device, its SDK, adverts and sharing. Further calls do nothing.
  static void Init();

  // Called by the Android side, on any thread: calls a method of an object that the game has registered by name,
  // such as "QexSdkListener". The game receives it in its next frame, in the order of the calls.
  static void SendMessage(std::string object, std::string method, std::string text);
};
