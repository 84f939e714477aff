// Memory of records. Messages make and drop thousands of small objects, so each thread keeps some of them at hand.
#pragma once

#include <cstddef>

namespace ProtoBase {
void* TakeRecordMemory(size_t size);
void GiveRecordMemory(void* memory, size_t size);
}  // namespace ProtoBase
