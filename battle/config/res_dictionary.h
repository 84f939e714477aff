// The battle's tables in memory: rows in the order of their file, found by key. They are read once and never
// changed, so battles on any threads may use them.
#pragma once

#include <functional>
#include <memory>
#include <mutex>

#include "base/format.h"
#include "battle/config/table_reader.h"
#include "battle/num/flat_map.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

// Rows that belong to a table, as a list for RandomUtil.
template <class T>
using RowList = OrderedList<const T*>;

constexpr uint64_t Make64Key(uint32_t key1, uint32_t key2) { return static_cast<uint64_t>(key1) << 32 | key2; }

template <class T>
class ResDataBase {
 public:
  ResDataBase() = default;
  ResDataBase(const ResDataBase&) = delete;
  ResDataBase& operator=(const ResDataBase&) = delete;

  const std::vector<T>& RawList() const { return *m_rawList; }

 protected:
  std::vector<T> m_rows;
  const std::vector<T>* m_rawList = &m_rows;  // may point to the rows of another container
};

// A table with one row for each key. `key` is a member of the row, or a function of it.
template <class K, class T>
class ResDictionary : public ResDataBase<T> {
 public:
  template <class Key>
  void Init(const TableReader& reader, Key key) {
    reader.Read(this->m_rows);
    AddRows(reader, key);
  }
  // Uses the rows of another container.
  template <class Key>
  void Init(const TableReader& reader, const ResDataBase<T>& source, Key key) {
    this->m_rawList = &source.RawList();
    AddRows(reader, key);
  }

  // Null when there is no such row.
  const T* TryGetValue(K key) const { return m_data.Get(key); }

 protected:
  // Of rows with the same key the first one counts.
  template <class Key>
  void AddRows(const TableReader& reader, Key key) {
    int32_t number = 0;
    for (const T& row : this->RawList()) {
      ++number;
      const K value = static_cast<K>(std::invoke(key, row));
      if (m_data.Add(value, &row)) continue;
      reader.Report(ReportLevel::Fatal,
                    Format("配置表: {0} 第{1}行 有重复键值: {2} ", T::kTable.Name, number, value));
    }
  }

  FlatMap<K, const T*> m_data;
};

// A table with several rows for a key, in the order of the file.
template <class K, class T>
class ResDictionaryList : public ResDataBase<T> {
 public:
  template <class Key>
  void Init(const TableReader& reader, Key key) {
    reader.Read(this->m_rows);
    AddRows(key);
  }
  template <class Key>
  void Init(const ResDataBase<T>& source, Key key) {
    this->m_rawList = &source.RawList();
    AddRows(key);
  }

  // Empty when there is no row with this key.
  const RowList<T>& Get(K key) const {
    static const RowList<T> kNone;
    const RowList<T>* rows = m_data.Find(key);
    return rows ? *rows : kNone;
  }

 private:
  template <class Key>
  void AddRows(Key key) {
    for (const T& row : this->RawList()) m_data[static_cast<K>(std::invoke(key, row))].Add(&row);
  }

  FlatMap<K, RowList<T>> m_data;
};

// A value that is read when a battle first asks for it, and then stays. Threads may ask at the same time.
template <class V>
class LoadOnce {
 public:
  template <class Load>
  const V& Get(uint32_t key, Load load) const {
    const std::scoped_lock lock(m_mutex);
    if (const auto* loaded = m_loaded.Find(key)) return **loaded;
    auto made = std::make_unique<V>();
    load(*made);
    return *(m_loaded[key] = std::move(made));
  }
  // The old value is kept for battles that still use it.
  void Replace(uint32_t key, V value) const {
    const std::scoped_lock lock(m_mutex);
    std::unique_ptr<V>& loaded = m_loaded[key];
    if (loaded) m_replaced.push_back(std::move(loaded));
    loaded = std::make_unique<V>(std::move(value));
  }

 private:
  mutable std::mutex m_mutex;
  mutable FlatMap<uint32_t, std::unique_ptr<V>> m_loaded;
  mutable std::vector<std::unique_ptr<V>> m_replaced;
};

// The last row whose number isn't above `value`; null when all are. The rows must be in rising order.
template <class T, class N>
const T* LastUpTo(const RowList<T>& rows, N T::*number, int64_t value) {
  for (int32_t i = rows.Count() - 1; i >= 0; --i) {
    if (static_cast<int64_t>(rows[i]->*number) <= value) return rows[i];
  }
  return nullptr;
}

// All rows whose number isn't above `value`, in their order.
template <class T, class N>
RowList<T> AllUpTo(const RowList<T>& rows, N T::*number, int64_t value) {
  RowList<T> found;
  for (const T* row : rows) {
    if (static_cast<int64_t>(row->*number) <= value) found.Add(row);
  }
  return found;
}

}  // namespace BattleCore
