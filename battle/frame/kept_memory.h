// The base of small objects of many classes that battles make and delete all the time. Each thread keeps their
// memory for later objects of the same size.
#pragma once

#include "base/codec/record_memory.h"

namespace BattleCore {

struct KeptMemory {
  static void* operator new(size_t size) { return ProtoBase::TakeRecordMemory(size); }
  static void operator delete(void* memory, size_t size) { ProtoBase::GiveRecordMemory(memory, size); }
};

}  // namespace BattleCore
