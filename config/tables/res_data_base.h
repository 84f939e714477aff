// What all containers of config rows share: nothing is read before the first use, and nothing is read twice.
#pragma once

#include "config/tables/res_bin_util.h"

// Gives a row's key. A field will do: &ResDef::RankConfig::RankID.
template <class K, class T>
using ConvertDictionaryKey = std::function<K(const T& row)>;

template <class T>
class ResDataBase {
 public:
  ResDataBase() = default;
  ResDataBase(const ResDataBase&) = delete;
  ResDataBase& operator=(const ResDataBase&) = delete;
  virtual ~ResDataBase() = default;

  // In the order of the file. Of another container's rows these are all, whatever a filter left out of the index.
  const RowList<T>& RawList() {
    CheckLoad();
    return m_rawList;
  }

 protected:
  virtual std::optional<RowList<T>> LoadFromFile(const std::string& fileName) = 0;
  virtual RowList<T> LoadFromSourceList(const RowList<T>& rows) = 0;

  // An empty name stands for the name of the rows.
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

  // "ResDef.RankConfig", as log lines have it.
  static std::string RowName() { return std::string("ResDef.") + T::kTable.Name; }

  RowList<T> m_rawList;

 private:
  ResDataBase* m_sourceRawList = nullptr;
  std::string m_fileName = T::kTable.Name;
  bool m_loaded = false;
};
