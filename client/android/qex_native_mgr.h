#pragma once

struct QexNativeMgr {
  // Lets Android answer for the device, its SDK, adverts and sharing. Only the first call does anything.
  static void Init();
};
