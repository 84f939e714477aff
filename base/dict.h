// A hash map that is walked in the order of insertion. Replacing a value keeps its place; a new key goes last. The
// map may change during a walk by index (read Count anew for each step). Removing an entry moves all entries
// behind it: for large maps that shrink all the time and that nobody walks, take std::unordered_map.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/error.h"

template <class K, class V>
class Dict {
 public:
  struct Entry {
    K Key;
    V Value;
  };

  Dict() = default;
  Dict(std::initializer_list<Entry> entries) {
    for (const Entry& entry : entries) (*this)[entry.Key] = entry.Value;
  }

  int32_t Count() const { return static_cast<int32_t>(m_entries.size()); }
  bool Empty() const { return m_entries.empty(); }

  // Null when the key isn't there. The pointer is valid until the next insertion or removal.
  template <class Q>
  V* Find(const Q& key) {
    int32_t position = PositionOf(key);
    return position < 0 ? nullptr : &m_entries[position].Value;
  }
  template <class Q>
  const V* Find(const Q& key) const {
    return const_cast<Dict*>(this)->Find(key);
  }
  template <class Q>
  bool Contains(const Q& key) const {
    return PositionOf(key) >= 0;
  }
  // The value, or an empty one when the key isn't there.
  template <class Q>
  V Get(const Q& key) const {
    const V* value = Find(key);
    return value ? *value : V();
  }

  // A key that isn't there gets an empty value.
  V& operator[](const K& key) {
    int32_t position = PositionOf(key);
    if (position < 0) position = Append(key, V());
    return m_entries[position].Value;
  }
  // False, and nothing changed, when the key is there already.
  bool Add(const K& key, V value) {
    if (Contains(key)) return false;
    Append(key, std::move(value));
    return true;
  }
  template <class Q>
  bool Remove(const Q& key) {
    int32_t position = PositionOf(key);
    if (position < 0) return false;
    RemoveAt(position);
    return true;
  }
  void Clear() {
    m_entries.clear();
    m_table.clear();
  }

  Entry& At(size_t index) {
    if (index >= m_entries.size()) RaiseOutOfRange(index, m_entries.size());
    return m_entries[index];
  }
  const Entry& At(size_t index) const { return const_cast<Dict*>(this)->At(index); }

  auto begin() { return m_entries.begin(); }
  auto end() { return m_entries.end(); }
  auto begin() const { return m_entries.begin(); }
  auto end() const { return m_entries.end(); }

 private:
  static constexpr int32_t kFree = -1;

  template <class Q>
  static size_t HashOf(const Q& key) {
    size_t hash;
    if constexpr (std::is_convertible_v<const Q&, std::string_view>) {
      hash = std::hash<std::string_view>()(key);
    } else if constexpr (requires { key.Hash(); }) {
      hash = key.Hash();
    } else {
      hash = std::hash<Q>()(key);
    }
    // std::hash gives whole numbers back as they are, so this spreads them over the table.
    return (hash ^ (hash >> 32)) * 0x9E3779B97F4A7C15ull >> 16;
  }

  template <class Q>
  int32_t PositionOf(const Q& key) const {
    if (m_table.empty()) return kFree;
    size_t mask = m_table.size() - 1;
    for (size_t i = HashOf(key) & mask;; i = (i + 1) & mask) {
      int32_t position = m_table[i];
      if (position == kFree || m_entries[position].Key == key) return position;
    }
  }

  int32_t Append(const K& key, V value) {
    m_entries.push_back({key, std::move(value)});
    if (m_entries.size() * 2 > m_table.size()) {
      Rebuild(m_table.empty() ? 8 : m_table.size() * 2);
    } else {
      Place(static_cast<int32_t>(m_entries.size()) - 1);
    }
    return static_cast<int32_t>(m_entries.size()) - 1;
  }

  void RemoveAt(int32_t position) {
    m_entries.erase(m_entries.begin() + position);
    Rebuild(m_table.size());
  }

  void Rebuild(size_t size) {
    m_table.assign(size, kFree);
    for (size_t i = 0; i < m_entries.size(); ++i) Place(static_cast<int32_t>(i));
  }

  void Place(int32_t position) {
    size_t mask = m_table.size() - 1;
    size_t i = HashOf(m_entries[position].Key) & mask;
    while (m_table[i] != kFree) i = (i + 1) & mask;
    m_table[i] = position;
  }

  std::vector<Entry> m_entries;
  std::vector<int32_t> m_table;  // open addressing: positions in m_entries
};
