// The codec over field tables, for callers that know a record only by its table: tests, tools, the packet's
// printer.
#pragma once

#include "base/codec/record.h"

namespace ProtoBase {

// As PackRow, but also writes rows that are only ever read by the game.
int32_t PackFields(const RecordTable& table, const void* record, PbWriteBuf& destBuf);

// One line for each field, nested records indented. Returns the print buffer's code.
int32_t PrintRecord(PbPrintBuf& out, const RecordTable& table, const void* record, int32_t indent,
                    char16_t separator);

// Bytes that one number of this type takes, in memory and on the wire.
uint32_t NumberSize(FieldType type);

// The fewest bytes that a record can take: what a count of rows is held against before memory is made for them.
uint64_t LeastSize(const RecordTable& table);

}  // namespace ProtoBase
