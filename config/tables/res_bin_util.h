// Reads the files of config tables: a head of twenty bytes, then all rows. Most code should use a container
// instead (config/tables/res_dictionary.h), which reads its table when it is first used.
#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "base/codec/pb_buf.h"
#include "base/codec/record.h"
#include "base/dict.h"
#include "config/tables/row_list.h"
#include "core/log/vq_logger.h"

struct ResFileHead {
  uint32_t tag;
  uint32_t len;
  uint32_t version;
  uint32_t resnum;
  uint32_t crc32;
};

// The numbers of a split table's part files, each with the keys of its rows.
using SplitIndex = Dict<uint32_t, List<uint32_t>>;

class ResBinUtil {
 public:
  // Nothing when this is no table file. Only the tag is checked.
  static std::optional<ResFileHead> ParseHead(ProtoBase::PbReadBuf& readBuf);
  // Nothing when the table has no such file. Raises a GameError when the file is damaged.
  static std::optional<SplitIndex> ReadSplistInfo(const std::string& fileName);

  static constexpr uint64_t Make64Key(uint32_t key1, uint32_t key2) {
    return static_cast<uint64_t>(key1) << 32 | key2;
  }
  static std::string MakeStringKey(uint32_t key1, uint32_t key2, uint32_t key3);

  // Nothing, and a line in the log, when the table can't be read. A damaged row is a fatal error.
  template <class T>
  static std::optional<RowList<T>> ReadResBin(const std::string& fileName = T::kTable.Name) {
    std::string bytes;
    return LoadFile(fileName, bytes) ? ReadResBin<T>(fileName, bytes) : std::nullopt;
  }
  template <class T>
  static std::optional<RowList<T>> ReadResBin(const std::string& fileName, const std::string& bytes) {
    ProtoBase::PbReadBuf buf;
    std::optional<uint32_t> count = OpenRows(T::kTable, fileName, bytes, buf);
    if (!count) return std::nullopt;
    int32_t result = 0;
    std::optional<RowList<T>> rows = UnpackRows<T>(buf, *count, result);
    if (!rows) ReportRow(T::kTable, fileName, result);
    return rows;
  }

  // Fills `dict` with a row for each key. A key that comes twice ends the reading: rows before it stay in `dict`,
  // and the answer is nothing. The build refuses such tables, as the schema says what numbers their rows.
  template <class K, class T, class F>
  static std::optional<RowList<T>> ReadResBinDict(Dict<K, Ptr<const T>>& dict, const std::string& fileName,
                                                  const F& convKey) {
    static_assert(T::kIsNumbered, "its record in schema/config isn't `numbered`");
    dict.Clear();
    std::optional<RowList<T>> rows = ReadResBin<T>(fileName);
    for (int32_t i = 0; rows && i < rows->Count(); ++i) {
      const K key = convKey(*(*rows)[i]);
      if (dict.Add(key, (*rows)[i])) continue;
      VqLogger::EditorFatal("配置表: {0} 第{1}行 有重复键值: {2} ", T::kTable.Name, i + 1, key);
      return std::nullopt;
    }
    return rows;
  }
  // Fills `dict` with all rows of each key, in the order of the file.
  template <class K, class T, class F>
  static std::optional<RowList<T>> ReadResBinDict(Dict<K, RowList<T>>& dict, const std::string& fileName,
                                                  const F& convKey) {
    dict.Clear();
    std::optional<RowList<T>> rows = ReadResBin<T>(fileName);
    if (rows) {
      for (Ptr<const T> row : *rows) dict[convKey(*row)].push_back(row);
    }
    return rows;
  }
  // Fills `dict` with a row for each pair of keys. A pair that comes twice ends the reading.
  template <class K1, class K2, class T, class F1, class F2>
  static std::optional<RowList<T>> ReadResBinDict(Dict<K1, Dict<K2, Ptr<const T>>>& dict,
                                                  const std::string& fileName, const F1& convKey1,
                                                  const F2& convKey2) {
    static_assert(T::kIsNumbered, "its record in schema/config isn't `numbered`");
    std::optional<RowList<T>> rows = ReadResBin<T>(fileName);
    if (!rows) return rows;
    for (Ptr<const T> row : *rows) {
      const K1 key1 = convKey1(*row);
      const K2 key2 = convKey2(*row);
      if (dict[key1].Add(key2, row)) continue;
      VqLogger::Warning("{0}: key1: {1}, key2: {2} are there twice", T::kTable.Name, key1, key2);
      return std::nullopt;
    }
    return rows;
  }

  // Stops at the first row that can't be read, and sets `failed` to its number.
  template <class T>
  static std::optional<RowList<T>> UnpackRows(ProtoBase::PbReadBuf& buf, uint32_t count, int32_t& result,
                                              uint32_t* failed = nullptr) {
    auto rows = std::make_unique<T[]>(count);
    RowList<T> list;
    list.reserve(count);
    for (uint32_t i = 0; i < count; ++i) {
      result = rows[i].unpack(buf);
      if (failed) *failed = i;
      if (result) return std::nullopt;
      list.push_back(&rows[i]);
    }
    static auto& kept = *new std::vector<std::unique_ptr<T[]>>;
    if (count) kept.push_back(std::move(rows));
    return list;
  }
  // Whether `count` rows can lie in the rest of the file. The last one may be cut short.
  static bool CanHold(const ProtoBase::PbReadBuf& buf, const ProtoBase::RecordTable& table, uint32_t count);

 private:
  static bool LoadFile(const std::string& fileName, std::string& bytes);
  static std::optional<uint32_t> OpenRows(const ProtoBase::RecordTable& table, const std::string& fileName,
                                          const std::string& bytes, ProtoBase::PbReadBuf& buf);
  static void ReportRow(const ProtoBase::RecordTable& table, const std::string& fileName, int32_t result);
};
