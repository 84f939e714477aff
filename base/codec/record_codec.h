// The codec for callers that know a record only by its field table: tests, tools, and the log that prints
// packets.
#pragma once

#include "base/codec/record.h"

namespace ProtoBase {

// Like PackRow, but also writes rows that are ReadOnly, which the game itself never writes.
int32_t PackFields(const RecordTable& table, const void* record, PbWriteBuf& destBuf);

// Prints a line for each field, those of nested records indented. Returns 0 or the first code that isn't.
int32_t PrintRecord(PbPrintBuf& out, const RecordTable& table, const void* record, int32_t indent,
                    char16_t separator);

// Bytes that one number of this type takes, in memory and on the wire.
uint32_t NumberSize(FieldType type);

// The fewest bytes that a record can take. A count of rows that needs more bytes than are left is false.
uint64_t LeastSize(const RecordTable& table);

}  // namespace ProtoBase
