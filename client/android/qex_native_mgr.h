#pragma once

#include <string>

struct QexNativeMgr {
  // Lets Android answer for the device, its SDK, adverts and sharing. Only the first call does anything.
  static void Init();

  // The way in for the Android side: calls a method of an object whose name the game has told it, such as
  // "QexSdkListener". On any thread; the game hears it in its next frame, in the order sent.
  static void SendMessage(std::string object, std::string method, std::string text);
};
