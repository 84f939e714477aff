// Whether two records of the same table hold the same values, nested records included.
#pragma once

#include "base/codec/pb_buf.h"
#include "base/codec/record.h"

namespace ProtoBase {

struct QexObjectCompare {
  // False at the first difference: `stack` then holds the way to the field, `error` tells what differs.
  static bool Compare(const RecordTable& table, const void* obj1, const void* obj2, PbStack& stack,
                      std::string& error);
};

}  // namespace ProtoBase
