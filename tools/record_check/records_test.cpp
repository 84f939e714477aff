#include <gtest/gtest.h>

#include "base/codec/pb_buf.h"
#include "base/codec/pb_print.h"
#include "base/codec/qex_object_compare.h"
#include "base/codec/record_codec.h"
#include "base/codec/record_samples.h"
#include "battle/command/saved_input.h"
#include "battle/config/records.h"
#include "battle/display/skill_disp.h"
#include "battle/record/start_level_param.h"
#include "config/rows/records.h"
#include "proto/records.h"
#include "schema/tables/table_text.h"

namespace ProtoBase {
namespace {

// One record of any kind, known only by its table.
class Sample {
 public:
  explicit Sample(const RecordTable& table) : m_table(table) {
    if (table.Make) {
      m_record = Ref<RefCounted>(table.Make());
    } else {
      m_row = table.MakeRow();
    }
  }
  Sample(const Sample&) = delete;
  ~Sample() {
    if (m_row) m_table.FreeRow(m_row);
  }
  void* Get() const { return m_row ? m_row : m_record.Get(); }

  std::string Packed() const {
    static PbWriteBuf buf(1 << 20);
    buf.clearUsedData();
    EXPECT_EQ(PackFields(m_table, Get(), buf), 0) << m_table.Name;
    return std::string(reinterpret_cast<const char*>(buf.getBeginPtr()), static_cast<size_t>(buf.getUsedSize()));
  }
  int32_t Unpack(std::string_view bytes, int32_t* used = nullptr) const {
    // The copy has the record's exact size, so that the checkers see a read behind the end.
    std::vector<uint8_t> data(bytes.begin(), bytes.end());
    data.reserve(1);
    PbReadBuf buf(data.data(), static_cast<int32_t>(data.size()));
    int32_t result = UnpackRow(m_table, Get(), buf);
    if (used) *used = buf.getUsedSize();
    return result;
  }

 private:
  const RecordTable& m_table;
  Ref<RefCounted> m_record;
  void* m_row = nullptr;
};

template <class F>
void ForAll(F test) {
  // These records hold all the others of their lists.
  using namespace BattleCore;
  for (const RecordTable* table : {&tables::SkillDispData, &tables::StartLevelParam, &tables::InputFrameSaveData,
                                   &tables::BattleStepFrameInputData}) {
    test(*table);
  }
  for (auto lists : {net::AllRecords(), ResDef::AllRecords(), BattleCore::AllRecords()}) {
    for (auto list : lists) {
      for (const RecordTable* table : list) {
        if (!table->Pick) test(*table);
      }
    }
  }
}

std::string Difference(const RecordTable& table, const void* one, const void* other) {
  PbStack stack;
  std::string error;
  return QexObjectCompare::Compare(table, one, other, stack, error) ? "" : stack.TrackStack() + ": " + error;
}

TEST(Records, TheFirstFieldThatDiffersIsNamed) {
  using BattleCore::StartLevelParam;
  const struct {
    std::string Difference;
    void (*Change)(StartLevelParam& param);
  } cases[] = {
      {"", [](auto&) {}},
      {"m_levelID: value compare: 2, 5", [](auto& p) { p.m_levelID = 5, p.m_mapID = 6; }},
      {"TrialData.HPRatio: value compare: 0, 0.5", [](auto& p) { p.TrialData.HPRatio = BattleCore::FP::Half; }},
      {"TrialData.m_effectIDList: list count compare: 2, 1",
       [](auto& p) { p.TrialData.m_effectIDList.pop_back(); }},
      {"TrialData.m_effectIDList.1: value compare: 8, 9", [](auto& p) { p.TrialData.m_effectIDList[1] = 9; }},
      {"m_battlePlayerCreateParam.0.roleId: value compare: 0, 7",
       [](auto& p) { p.m_battlePlayerCreateParam[0].roleId = 7; }},
  };
  StartLevelParam param;
  param.m_levelID = 2;
  param.TrialData.m_effectIDList = {7, 8};
  param.m_battlePlayerCreateParam.emplace_back();
  for (const auto& each : cases) {
    StartLevelParam changed = param;
    each.Change(changed);
    EXPECT_EQ(Difference(StartLevelParam::kTable, &param, &changed), each.Difference);
  }
}

TEST(Records, EveryRecordComesBackAsItWasSent) {
  std::mt19937 random(1);
  int32_t count = 0;
  ForAll([&](const RecordTable& table) {
    Sample used(table);
    for (int32_t round = 0; round < 3; ++round) {
      Sample sent(table), received(table);
      FillRecord(table, sent.Get(), random);
      std::string bytes = sent.Packed();
      PbPrintBuf shown;
      EXPECT_EQ(PrintRecord(shown, table, sent.Get(), 0, u'\n'), 0) << table.Name;
      int32_t size = 0;
      EXPECT_EQ(received.Unpack(bytes, &size), 0) << table.Name;
      EXPECT_EQ(size, static_cast<int32_t>(bytes.size())) << table.Name;
      EXPECT_EQ(received.Packed(), bytes) << table.Name;
      EXPECT_EQ(Difference(table, sent.Get(), received.Get()), "") << table.Name;
      used.Unpack(bytes);
      EXPECT_EQ(used.Packed(), bytes) << table.Name;
    }
    ++count;
  });
  EXPECT_GT(count, 1500);
}

// The file of a table with this one row.
std::string FileOf(const std::string& row) {
  PbWriteBuf head(20);
  for (uint32_t value : {11759u, static_cast<uint32_t>(row.size()), 0u, 1u, 0u}) head.writeUInt32(value);
  return std::string(reinterpret_cast<const char*>(head.getBeginPtr()), 20) + row;
}

TEST(Records, PlainRowsComeBackFromText) {
  std::mt19937 random(3);
  int32_t count = 0;
  ForAll([&](const RecordTable& table) {
    if (table.Make) return;
    Sample row(table), read(table);
    FillRecord(table, row.Get(), random);
    ReadRecord(table, table.Name, RecordText(table, row.Get()), read.Get());
    EXPECT_TRUE(read.Packed() == row.Packed()) << table.Name << "\n" << RecordText(table, row.Get());
    const std::string file = FileOf(row.Packed());
    EXPECT_TRUE(PackFile(table, table.Name, FileText(table, table.Name, file)) == file) << table.Name;
    ++count;
  });
  EXPECT_GT(count, 200);
}

TEST(Records, ATooSmallBufferIsToldAndNothingIsWrittenBehindIt) {
  std::mt19937 random(4);
  ForAll([&](const RecordTable& table) {
    Sample sent(table);
    FillRecord(table, sent.Get(), random);
    const std::string bytes = sent.Packed();
    for (int32_t round = 0; round < 8 && !bytes.empty(); ++round) {
      const size_t size = random() % bytes.size();
      std::string written(size + 16, '#');
      PbWriteBuf buf(reinterpret_cast<uint8_t*>(written.data()), static_cast<int32_t>(size));
      EXPECT_EQ(PackFields(table, sent.Get(), buf), PbError::PB_ERR_WRITE_BUFF_INSUFFIX) << table.Name;
      EXPECT_EQ(written.substr(size), std::string(16, '#')) << table.Name;
    }
  });
}

TEST(Records, CutAndRandomBytesGiveACodeAndNothingWorse) {
  std::mt19937 random(2);
  ForAll([&](const RecordTable& table) {
    Sample sent(table), received(table);
    FillRecord(table, sent.Get(), random);
    std::string bytes = sent.Packed();
    for (int32_t round = 0; round < 8; ++round) {
      std::string damaged = bytes.substr(0, random() % (bytes.size() + 1));
      EXPECT_LE(received.Unpack(damaged), 0);
      for (int32_t i = 0; i < 4 && !damaged.empty(); ++i)
        damaged[random() % damaged.size()] = static_cast<char>(random());
      EXPECT_LE(received.Unpack(damaged), 0);
    }
  });
}

}  // namespace
}  // namespace ProtoBase
