// Base of small objects that battles make and drop all the time, of many classes: each thread keeps their memory
// for the next ones of the same size.
#pragma once

#include "base/codec/record_memory.h"

namespace BattleCore {

struct KeptMemory {
  static void* operator new(size_t size) { return ProtoBase::TakeRecordMemory(size); }
  static void operator delete(void* memory, size_t size) { ProtoBase::GiveRecordMemory(memory, size); }
};

}  // namespace BattleCore
