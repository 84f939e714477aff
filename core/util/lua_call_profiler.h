// Shows where the memory of an embedded script machine grows. The machine's call hook reports calls and returns.
// At each return, as much as the function itself has added is allocated once from the client's own heap, where the
// client's memory profiler sees it.
#pragma once

#include <string>
#include <vector>

#include "base/ref.h"
#include "core/singleton/b_behaviour_singleton.h"

class ILuaProfileNativeCallBack {
 public:
  virtual ~ILuaProfileNativeCallBack() = default;
  virtual int32_t GetCurrLuaMemory() = 0;  // in kibibytes
};

// A function that is running. Memory in kibibytes.
struct LuaCallerInfo {
  std::string funcName;
  bool m_inTailReturn = false;  // ends together with the function that replaced it (a tail call)
  int32_t m_startMemory = 0;
  int32_t m_profileUsedMemory = 0;  // memory that the profiler itself has taken meanwhile
  int32_t m_childGcMemory = 0;      // growth that was shown already for functions that it called
};

class LuaCallProfiler : public BBehaviourSingleton<LuaCallProfiler> {
 public:
  enum Event { kCall = 0, kReturn = 1, kTailCall = 4 };

  void SetProfileCallBack(Ptr<ILuaProfileNativeCallBack> callback) { m_callback = callback; }
  int32_t GetCurrLuaMemory() { return m_callback->GetCurrLuaMemory(); }
  // `memSize`: the machine's memory at this moment. Events that are no call or return are ignored.
  void Report(int32_t eventType, const std::string& funcId, int32_t memSize);
  void Update() override { m_callStackCount = static_cast<int32_t>(m_listCallStack.size()); }

  bool m_silence = false;  // nothing is allocated, so nothing is shown
  uint32_t m_callCount = 0;
  int32_t m_callStackCount = 0;  // at the end of the last frame
  int64_t m_shownBytes = 0;      // all that was allocated so far

 private:
  // Returns the name of the function that has ended.
  std::string RemoveTop(int32_t profileUsedMem);
  void RemoveQueue(const std::string& funcId, int32_t profileUsedMem);
  void Show(int32_t kibibytes);

  std::vector<LuaCallerInfo> m_listCallStack;
  Ptr<ILuaProfileNativeCallBack> m_callback;
};
