/*
 * Keeps a stack of running functions and, when one returns, shows the memory that it added by
 * itself. What the profiler took meanwhile is left out, and so is what was already counted for the
 * functions it called.
 */
#include "core/util/lua_call_profiler.h"

#include <algorithm>
#include <utility>

void LuaCallProfiler::Report(int32_t eventType, const std::string& funcId, int32_t memSize) {
  int32_t memory = GetCurrLuaMemory();
  if (eventType == kTailCall) {
    if (!m_listCallStack.empty()) m_listCallStack.back().m_inTailReturn = true;
    memory = GetCurrLuaMemory();
  }
  int32_t overhead = std::max(0, memory - memSize);
  if (eventType == kReturn) return RemoveQueue(funcId, overhead);
  if (eventType != kCall && eventType != kTailCall) return;
  ++m_callCount;
  m_listCallStack.push_back({funcId, false, memSize, overhead, 0});
}

void LuaCallProfiler::RemoveQueue(const std::string& funcId, int32_t profileUsedMem) {
  // Functions above the returning one are ended with it, as their own returns weren't reported. A
  // name that isn't on the stack empties it.
  while (!m_listCallStack.empty()) {
    bool found = RemoveTop(std::exchange(profileUsedMem, 0)) == funcId;
    if (!found) continue;
    while (!m_listCallStack.empty() && m_listCallStack.back().m_inTailReturn) RemoveTop(0);
    return;
  }
}

std::string LuaCallProfiler::RemoveTop(int32_t profileUsedMem) {
  LuaCallerInfo ended = std::move(m_listCallStack.back());
  m_listCallStack.pop_back();
  int32_t used = profileUsedMem + ended.m_profileUsedMemory;
  int32_t growth = std::max(0, GetCurrLuaMemory() - used - ended.m_startMemory);
  // If a function grew by 5 and its callee by 3 of those, 2 are shown here, while its caller is
  // charged all 5 below.
  Show(growth - ended.m_childGcMemory);
  if (!m_listCallStack.empty()) {
    m_listCallStack.back().m_profileUsedMemory += used;
    m_listCallStack.back().m_childGcMemory += growth;
  }
  return ended.funcName;
}

void LuaCallProfiler::Show(int32_t kibibytes) {
  constexpr int64_t kMost = 10 << 20;
  if (kibibytes < 1 || m_silence) return;
  // Multiplied in 64 bits, as 2097152 kibibytes would overflow 32.
  int64_t bytes = std::min<int64_t>(int64_t{kibibytes} * 1024, kMost);
  char* volatile shown = new char[static_cast<size_t>(bytes)];  // volatile, or the compiler might leave it out
  delete[] shown;
  m_shownBytes += bytes;
}
