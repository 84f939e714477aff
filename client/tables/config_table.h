// The rows of a config table by their key. Until tables can be read from files, whoever needs rows adds them.
#pragma once

#include <deque>

#include "base/dict.h"
#include "base/ref.h"
#include "core/log/vq_logger.h"

template <class K, class T>
class ConfigTable {
 public:
  using KeyOf = K (*)(const T& row);
  explicit ConfigTable(KeyOf keyOf) : m_keyOf(keyOf) {}

  // The first row with a key stays.
  void Add(T row) {
    const T& kept = m_rows.emplace_back(std::move(row));
    m_data.Add(m_keyOf(kept), &kept);
  }
  // None, with a line in the log, when there is no such row. A table without any rows is silent.
  Ptr<const T> Find(const K& key) const {
    Ptr<const T> row = m_data.Get(key);
    if (!row && !m_rows.empty()) {
      VqLogger::Error("get config {0} failed, key: {1}!", FullTypeName<T>(), key);
    }
    return row;
  }
  const std::deque<T>& Rows() const { return m_rows; }

 private:
  KeyOf m_keyOf;
  std::deque<T> m_rows;  // rows keep their place
  Dict<K, Ptr<const T>> m_data;
};
