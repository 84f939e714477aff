/*
 * Hands routines to StartRoutine with the node as their owner, or with null for global ones; for a
 * missing node it logs an error and leaves the routine unstarted.
 */
#include "core/routine/coroutine_mgr.h"

#include "core/log/vq_logger.h"
#include "engine/scene/node.h"

GameCoroutine CoroutineMgr::StartCoroutine(std::string_view name, Routine routine, Handle<Node> bindGo) {
  if (!bindGo) {
    VqLogger::EditorFatal("StartCoroutine {0} failed, BindGo is null", name);
    return nullptr;
  }
  return StartRoutine(bindGo.Get(), name, std::move(routine));
}

GameCoroutine CoroutineMgr::StartGlobalCoroutine(std::string_view name, Routine routine) {
  return StartRoutine(nullptr, name, std::move(routine));
}
