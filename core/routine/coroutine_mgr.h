// Starts the game's routines (base/routine.h): bound to a node, whose end ends them, or for the whole game, so
// that they outlive windows and scenes.
#pragma once

#include "base/routine.h"
#include "core/singleton/singleton.h"

class Node;

// Reads as null once the routine has ended.
using GameCoroutine = Handle<Task>;

class CoroutineMgr : public Singleton<CoroutineMgr> {
 public:
  // Without a node nothing runs, and the answer is null.
  GameCoroutine StartCoroutine(std::string_view name, Routine routine, Handle<Node> bindGo);
  GameCoroutine StartGlobalCoroutine(std::string_view name, Routine routine);
  void StopCoroutine(GameCoroutine cort) { StopRoutine(cort); }
};
