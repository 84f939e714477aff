// Registers the services that lower floors ask for.
#pragma once

struct BaseLibMgr {
  // Further calls do nothing.
  static void InitLib();
  // For tools that read assets without running the game.
  static void InitLibForEditorNotRun();
};
