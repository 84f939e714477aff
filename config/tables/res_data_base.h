// The base of all containers of config rows: a table is read when it is first used, and only once.
#pragma once

#include "config/tables/res_bin_util.h"

// Returns a row's key. A pointer to a field will do: &ResDef::RankConfig::RankID.
template <class K, class T>
using ConvertDictionaryKey = std::function<K(const T& row)>;

template <class T>
class ResDataBase {
 public:
  ResDataBase() = default;
  ResDataBase(const ResDataBase&) = delete;
  ResDataBase& operator=(const ResDataBase&) = delete;
  virtual ~ResDataBase() = default;

  // All rows, in the order of the file. Over another container (SetSource) also those that the filter leaves out.
  const RowList<T>& RawList() {
    CheckLoad();
    return m_rawList;
  }

 protected:
  virtual std::optional<RowList<T>> LoadFromFile(const std::string& fileName) = 0;
  virtual RowList<T> LoadFromSourceList(const RowList<T>& rows) = 0;

  // The name of the table's file. Empty: that of the row's type.
  void SetFile(const std::string& fileName) { m_fileName = fileName.empty() ? T::kTable.Name : fileName; }
  void SetSource(ResDataBase& source) { m_sourceRawList = &source; }
  void ClearBase() {
    m_sourceRawList = nullptr;
    m_rawList.clear();
    m_loaded = false;
  }
  void CheckLoad() {
    if (m_loaded) return;
    m_loaded = true;
    m_rawList.clear();
    if (m_sourceRawList) {
      m_rawList = LoadFromSourceList(m_sourceRawList->RawList());
    } else {
      m_rawList = LoadFromFile(m_fileName).value_or(RowList<T>());
    }
  }

  // The name of the rows in log lines: "ResDef.RankConfig".
  static std::string RowName() { return std::string("ResDef.") + T::kTable.Name; }

  RowList<T> m_rawList;

 private:
  ResDataBase* m_sourceRawList = nullptr;
  std::string m_fileName = T::kTable.Name;
  bool m_loaded = false;
};
