// One switch for everything that only developers and testers may use: the console, buttons that grant items,
// windows that show errors. Tests may set it.
#pragma once

struct Developer {
  static inline bool IsOn = false;         // set by --developer
  static inline bool EditsSkills = false;  // set by --skill
};
