// Large tables that are split into parts. A part is read when somebody first asks for one of its rows.
#pragma once

#include <memory>

#include "base/text.h"
#include "config/tables/res_dictionary.h"

// A split table with one row for each key. Its index file says which part holds which keys: MonsterCfg 101 may lie
// in MonsterCfg/MonsterCfg3.
template <class K, class T>
class ResDictionaryKey : public ResDictionary<K, T> {
 public:
  using typename ResDictionary<K, T>::Key;

  ResDictionaryKey() = default;
  explicit ResDictionaryKey(Key convKey) : ResDictionary<K, T>(std::move(convKey)) {}

  Ptr<const T> TryGetValue(const K& key, bool hideErrorLog = false) {
    Ptr<const T> row = this->Data().Get(key);
    if (row || m_failedKeys.Contains(key)) return row;
    if (DataIsSplist(key)) row = this->m_data.Get(key);
    if (!row && !hideErrorLog) VqLogger::Error("get config {0} failed, key: {1}!", this->RowName(), key);
    return row;
  }

  // Reads the part that holds the key. False when no part does.
  bool DataIsSplist(const K& key) {
    try {
      const std::string path = std::string(T::kTable.Name) + "/" + T::kTable.Name;
      if (!m_splitIndex) m_splitIndex = ResBinUtil::ReadSplistInfo(path + "SplistInfo");
      if (!m_splitIndex) return false;
      const uint32_t part = PartOf(key);
      if (part == 0) {
        m_failedKeys[key] = true;
        VqLogger::Error("get config {0} failed, key: {1}!", this->RowName(), key);
        return false;
      }
      ReadPart(path + std::to_string(part));
      return true;
    } catch (const GameError& error) {
      VqLogger::Error("dataIs splist {0} failed, key: {1}! Exception :{2}", this->RowName(), key, error.what());
      return false;
    }
  }

 private:
  // If several parts hold the key, the last one counts.
  uint32_t PartOf(const K& key) const {
    uint32_t number = 0;
    ParseNumber(Format("{0}", key), number);
    uint32_t found = 0;
    for (const auto& [part, keys] : *m_splitIndex) {
      if (keys.Contains(number)) found = part;
    }
    return found;
  }
  void ReadPart(const std::string& fileName) {
    Dict<K, Ptr<const T>> part;
    const std::optional<RowList<T>> rows = ResBinUtil::ReadResBinDict(part, fileName, this->m_convKey);
    for (const auto& [key, row] : part) this->m_data[key] = row;
    if (rows) this->m_rawList.insert(this->m_rawList.end(), rows->begin(), rows->end());
  }

  std::optional<SplitIndex> m_splitIndex;
  Dict<K, bool> m_failedKeys;
};

// How a table is kept: not known yet, in one file, or in a file for each key.
enum class CfgModel : int32_t { Node, TotalModel, SplitModel };

// A table with several rows for a key. If the file of the whole table has no rows, each key has a file of its own,
// such as LevelWaveConfig/LevelWaveConfig1001.
template <class K, class T>
class ResDictionaryKeyList {
 public:
  using Key = ConvertDictionaryKey<K, T>;
  using Rows = ResDictionaryList<K, T>;

  ResDictionaryKeyList() = default;
  explicit ResDictionaryKeyList(Key convKey) { Init(std::move(convKey)); }
  void Init(Key convKey) { m_convKey = std::move(convKey); }

  // A container with the rows of the key, maybe none. The first call finds out how the table is kept.
  Ptr<Rows> TryGetValue(const K& key) {
    if (m_curCfgModel == CfgModel::Node) {
      m_totaldata.Init(m_convKey);
      m_curCfgModel = m_totaldata.Data().Empty() ? CfgModel::SplitModel : CfgModel::TotalModel;
    }
    if (m_curCfgModel == CfgModel::TotalModel) return &m_totaldata;
    std::unique_ptr<Rows>& rows = m_data[key];
    if (!rows) {
      rows = std::make_unique<Rows>();
      rows->Init(Format("{0}/{0}{1}", T::kTable.Name, key), m_convKey);
    }
    return rows.get();
  }

 private:
  Key m_convKey;
  CfgModel m_curCfgModel = CfgModel::Node;
  Rows m_totaldata;
  Dict<K, std::unique_ptr<Rows>> m_data;
};
