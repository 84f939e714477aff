// Config tables in memory, found by key. One line declares a table; it is read when it is first used:
//
//   ResDictionary<uint32_t, ResDef::RankConfig> m_ranks{&ResDef::RankConfig::RankID};
//   if (Ptr<const ResDef::RankConfig> rank = m_ranks.TryGetValue(7)) ...
//
// A manager with tables declares its constructor in the header and makes it in its .cpp (`= default` will do):
// otherwise every file that asks the manager also compiles how its tables are read.
//
// Large tables that are kept in parts: config/tables/res_dictionary_key.h.
#pragma once

#include <algorithm>

#include "config/tables/res_data_base.h"

template <class T>
using FilterResBin = std::function<bool(const T& row)>;

constexpr bool kSilent = true;  // for TryGetValue, where a missing row is normal

// A table with one row for each key.
template <class K, class T>
class ResDictionary : public ResDataBase<T> {
 public:
  using Key = ConvertDictionaryKey<K, T>;

  ResDictionary() = default;
  explicit ResDictionary(Key convKey) { Init(std::move(convKey)); }
  ResDictionary(ResDataBase<T>& source, Key convKey, FilterResBin<T> filter = {}) {
    Init(source, std::move(convKey), std::move(filter));
  }

  void Init(Key convKey) { Init("", std::move(convKey)); }
  void Init(const std::string& fileName, Key convKey) {
    this->SetFile(fileName);
    m_convKey = std::move(convKey);
  }
  // Uses the rows of another container, which must live as long as this one.
  void Init(ResDataBase<T>& source, Key convKey, FilterResBin<T> filter = {}) {
    this->SetSource(source);
    m_convKey = std::move(convKey);
    m_filter = std::move(filter);
  }

  const Dict<K, Ptr<const T>>& Data() {
    this->CheckLoad();
    return m_data;
  }
  // Null when there is no such row. That is written to the log unless `hideErrorLog` is set.
  Ptr<const T> TryGetValue(const K& key, bool hideErrorLog = false) {
    const Ptr<const T> row = Data().Get(key);
    if (!row && !hideErrorLog) VqLogger::Error("get config {0} failed, key: {1}!", this->RowName(), key);
    return row;
  }

 protected:
  std::optional<RowList<T>> LoadFromFile(const std::string& fileName) override {
    return ResBinUtil::ReadResBinDict(m_data, fileName, m_convKey);
  }
  RowList<T> LoadFromSourceList(const RowList<T>& rows) override {
    m_data.Clear();
    for (Ptr<const T> row : rows) {
      if (m_filter && !m_filter(*row)) continue;
      const K key = m_convKey(*row);
      if (!m_data.Add(key, row)) {
        VqLogger::EditorFatal("Config {0} load error, repeat config, key:{1}", this->RowName(), key);
      }
    }
    return rows;
  }

  Dict<K, Ptr<const T>> m_data;
  Key m_convKey;

 private:
  FilterResBin<T> m_filter;
};

// A table with one row for each pair of keys.
template <class K1, class K2, class T>
class ResDictionary2 : public ResDataBase<T> {
 public:
  using Key1 = ConvertDictionaryKey<K1, T>;
  using Key2 = ConvertDictionaryKey<K2, T>;

  ResDictionary2() = default;
  ResDictionary2(Key1 convKey1, Key2 convKey2) { Init(std::move(convKey1), std::move(convKey2)); }
  ResDictionary2(ResDataBase<T>& source, Key1 convKey1, Key2 convKey2) {
    Init(source, std::move(convKey1), std::move(convKey2));
  }

  void Init(Key1 convKey1, Key2 convKey2) { Init("", std::move(convKey1), std::move(convKey2)); }
  void Init(const std::string& fileName, Key1 convKey1, Key2 convKey2) {
    this->SetFile(fileName);
    m_convKey1 = std::move(convKey1);
    m_convKey2 = std::move(convKey2);
  }
  void Init(ResDataBase<T>& source, Key1 convKey1, Key2 convKey2) {
    this->SetSource(source);
    m_convKey1 = std::move(convKey1);
    m_convKey2 = std::move(convKey2);
  }

  const Dict<K1, Dict<K2, Ptr<const T>>>& Data() {
    this->CheckLoad();
    return m_data;
  }
  Ptr<const T> TryGetValue(const K1& key1, const K2& key2, bool hideErrorLog = false) {
    const auto* rows = Data().Find(key1);
    const Ptr<const T> row = rows ? rows->Get(key2) : Ptr<const T>();
    if (!row && !hideErrorLog) {
      VqLogger::Error("get config {0} failed, key1: {1}, key2: {2}!", this->RowName(), key1, key2);
    }
    return row;
  }

 protected:
  std::optional<RowList<T>> LoadFromFile(const std::string& fileName) override {
    m_data.Clear();
    return ResBinUtil::ReadResBinDict(m_data, fileName, m_convKey1, m_convKey2);
  }
  RowList<T> LoadFromSourceList(const RowList<T>& rows) override {
    m_data.Clear();
    for (Ptr<const T> row : rows) {
      const K1 key1 = m_convKey1(*row);
      const K2 key2 = m_convKey2(*row);
      if (m_data[key1].Add(key2, row)) continue;
      VqLogger::EditorFatal("Config {0} load error, repeat config, key1:{1}, key2:{2}", this->RowName(), key1,
                            key2);
    }
    return rows;
  }

 private:
  Dict<K1, Dict<K2, Ptr<const T>>> m_data;
  Key1 m_convKey1;
  Key2 m_convKey2;
};

// A table with several rows for a key, which stay in the order of the file.
template <class K, class T>
class ResDictionaryList : public ResDataBase<T> {
 public:
  using Key = ConvertDictionaryKey<K, T>;

  ResDictionaryList() = default;
  explicit ResDictionaryList(Key convKey) { Init(std::move(convKey)); }
  ResDictionaryList(ResDataBase<T>& source, Key convKey) { Init(source, std::move(convKey)); }

  void Init(Key convKey) { Init("", std::move(convKey)); }
  void Init(const std::string& fileName, Key convKey) {
    this->SetFile(fileName);
    m_convKey = std::move(convKey);
  }
  void Init(ResDataBase<T>& source, Key convKey) {
    this->SetSource(source);
    m_convKey = std::move(convKey);
  }

  const Dict<K, RowList<T>>& Data() {
    this->CheckLoad();
    return m_data;
  }
  // All rows of a key; empty when there are none.
  const RowList<T>& Rows(const K& key) {
    static const RowList<T> kNone;
    const RowList<T>* rows = Data().Find(key);
    return rows ? *rows : kNone;
  }

 protected:
  std::optional<RowList<T>> LoadFromFile(const std::string& fileName) override {
    return ResBinUtil::ReadResBinDict(m_data, fileName, m_convKey);
  }
  RowList<T> LoadFromSourceList(const RowList<T>& rows) override {
    m_data.Clear();
    for (Ptr<const T> row : rows) m_data[m_convKey(*row)].push_back(row);
    return rows;
  }

 private:
  Dict<K, RowList<T>> m_data;
  Key m_convKey;
};

// A table without keys: its rows in the order of the file, or sorted.
template <class T>
class ResList : public ResDataBase<T> {
 public:
  using Comparison = std::function<bool(const T& a, const T& b)>;  // whether `a` comes before `b`

  explicit ResList(Comparison comparer = {}) { Init(std::move(comparer)); }
  explicit ResList(ResDataBase<T>& source, Comparison comparer = {}) {
    this->SetSource(source);
    m_comparer = std::move(comparer);
  }
  void Init(Comparison comparer) { m_comparer = std::move(comparer); }

 protected:
  std::optional<RowList<T>> LoadFromFile(const std::string& fileName) override {
    std::optional<RowList<T>> rows = ResBinUtil::ReadResBin<T>(fileName);
    if (rows) Sort(*rows);
    return rows;
  }
  RowList<T> LoadFromSourceList(const RowList<T>& rows) override {
    RowList<T> sorted = rows;
    Sort(sorted);
    return sorted;
  }

 private:
  void Sort(RowList<T>& rows) const {
    if (!m_comparer) return;
    std::stable_sort(rows.begin(), rows.end(),
                     [this](Ptr<const T> a, Ptr<const T> b) { return m_comparer(*a, *b); });
  }

  Comparison m_comparer;
};
