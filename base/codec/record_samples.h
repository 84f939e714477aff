// Fills any record with random but valid content, for tests and benchmarks.
#pragma once

#include <random>

#include "base/codec/record.h"

namespace ProtoBase {
// Lists get at most `most` elements. The same random source gives the same record.
void FillRecord(const RecordTable& table, void* record, std::mt19937& random, uint32_t most = 3);
}  // namespace ProtoBase
