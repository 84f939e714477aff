// Registers the services that the lower floors ask for.
#pragma once

struct BaseLibMgr {
  // Only the first call does anything.
  static void InitLib();
  // For tools that only look at assets, without the game.
  static void InitLibForEditorNotRun();
};
