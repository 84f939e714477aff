// Reads every kind of record from random bytes. The first two bytes choose the record.
#include "base/codec/pb_buf.h"
#include "base/codec/record_codec.h"
#include "battle/config/records.h"
#include "config/rows/records.h"
#include "proto/records.h"

using namespace ProtoBase;

namespace {
const std::vector<const RecordTable*>& All() {
  static const auto kAll = [] {
    std::vector<const RecordTable*> all;
    for (auto lists : {net::AllRecords(), ResDef::AllRecords(), BattleCore::AllRecords()}) {
      for (auto list : lists) {
        for (const RecordTable* table : list) {
          if (!table->Pick) all.push_back(table);
        }
      }
    }
    return all;
  }();
  return kAll;
}

// A record that could be read can be written, unless replacing bad letters has made a text too long.
void Try(const RecordTable& table, void* record, const uint8_t* data, size_t size) {
  static PbWriteBuf written(1 << 24);
  PbReadBuf buf(data, static_cast<int32_t>(size));
  if (UnpackRow(table, record, buf)) return;
  written.clearUsedData();
  int32_t result = PackFields(table, record, written);
  if (result && result != PbError::PB_ERR_STR_LEN_TOO_BIG) __builtin_trap();
}
}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  if (size < 2) return 0;
  const RecordTable& table = *All()[(data[0] << 8 | data[1]) % All().size()];
  if (table.Make) {
    Try(table, Ref<RefCounted>(table.Make()).Get(), data + 2, size - 2);
  } else {
    void* row = table.MakeRow();
    Try(table, row, data + 2, size - 2);
    table.FreeRow(row);
  }
  return 0;
}
