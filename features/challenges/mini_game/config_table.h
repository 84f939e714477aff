// The tables of the small game are JSON texts: {"data": [{"LevelID": 1001, ...}, ...]}. A row has every column;
// whole numbers stand there without a point, all others with one. What is damaged raises, with table and row.
//
//   for (const Ref<LevelData>& level : ReadTable<LevelData>("LevelConfig")) ...
#pragma once

#include "base/list.h"
#include "core/json/vq_json.h"

namespace MiniGame_10 {

List<Ref<VqJsonData>> TableRows(const std::string& table);

void ReadColumn(const VqJsonData& row, const std::string& key, int32_t& value);
void ReadColumn(const VqJsonData& row, const std::string& key, float& value);
void ReadColumn(const VqJsonData& row, const std::string& key, std::string& value);
// Columns that are counted from 1 on.
template <size_t N>
void ReadColumn(const VqJsonData& row, const std::string& key, int32_t (&values)[N]) {
  for (size_t i = 0; i < N; ++i) ReadColumn(row, key + std::to_string(i + 1), values[i]);
}

template <class T>
List<Ref<T>> ReadTable(const std::string& table) {
  List<Ref<T>> rows;
  for (const Ref<VqJsonData>& row : TableRows(table)) {
    rows.push_back(MakeRef<T>());
    try {
      T::Columns([&](const char* key, auto member) { ReadColumn(*row, key, (*rows.back()).*member); });
    } catch (const GameError& error) {
      throw GameError(Format("{0}, row {1}: {2}", table, rows.Count(), error.what()));
    }
  }
  return rows;
}

}  // namespace MiniGame_10
