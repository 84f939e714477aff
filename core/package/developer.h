// One option for all doors that only developers and testers may open: the console, buttons that grant items,
// windows with errors. Tests may set it.
#pragma once

struct Developer {
  static inline bool IsOn = false;         // --developer
  static inline bool EditsSkills = false;  // --skill
};
