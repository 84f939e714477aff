// Finds things by number. It can't be walked, so that no result ever depends on the order of a hash table: what
// has an order lives in a list, with such a map beside it.
#pragma once

#include <bit>
#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <utility>
#include <vector>

namespace BattleCore {

template <class K, class V>
requires std::is_integral_v<K> || std::is_enum_v<K>
class FlatMap {
 public:
  int32_t Count() const { return m_count; }
  bool Empty() const { return m_count == 0; }

  // The value of a key; null when the key isn't there. Valid until the next insertion or removal.
  V* Find(K key) {
    if (m_slots.empty()) return nullptr;
    Slot& slot = m_slots[PlaceOf(key)];
    return slot.used ? &slot.value : nullptr;
  }
  const V* Find(K key) const { return const_cast<FlatMap*>(this)->Find(key); }
  bool Contains(K key) const { return Find(key) != nullptr; }
  // A copy of the key's value, or an empty value.
  V Get(K key) const {
    const V* value = Find(key);
    return value ? *value : V();
  }

  // Makes an empty value for a new key.
  V& operator[](K key) {
    if (static_cast<size_t>(m_count) * 2 >= m_slots.size()) Grow();
    Slot& slot = m_slots[PlaceOf(key)];
    if (!slot.used) {
      slot.key = key;
      slot.used = true;
      ++m_count;
    }
    return slot.value;
  }
  // Adds a key with its value. False, and nothing changed, when the key is there already.
  bool Add(K key, V value) {
    if (Contains(key)) return false;
    (*this)[key] = std::move(value);
    return true;
  }
  bool Remove(K key) {
    if (!Contains(key)) return false;
    size_t hole = PlaceOf(key);
    const size_t mask = m_slots.size() - 1;
    // Entries behind the hole that belong at or before it move up, so that a search never meets a gap.
    for (size_t i = (hole + 1) & mask; m_slots[i].used; i = (i + 1) & mask) {
      const size_t home = HomeOf(m_slots[i].key);
      if (((i - home) & mask) < ((i - hole) & mask)) continue;
      m_slots[hole] = std::move(m_slots[i]);
      hole = i;
    }
    m_slots[hole] = Slot();
    --m_count;
    return true;
  }
  void Clear() {
    if (m_count == 0) return;
    for (Slot& slot : m_slots) slot = Slot();
    m_count = 0;
  }

 private:
  struct Slot {
    K key{};
    bool used = false;
    V value{};
  };

  size_t HomeOf(K key) const {
    const uint64_t mixed = static_cast<uint64_t>(key) * 0x9E3779B97F4A7C15ull;
    return mixed >> (64 - std::countr_zero(m_slots.size()));
  }
  // The slot where the key is, or would go.
  size_t PlaceOf(K key) const {
    size_t i = HomeOf(key);
    while (m_slots[i].used && m_slots[i].key != key) i = (i + 1) & (m_slots.size() - 1);
    return i;
  }
  void Grow() {
    std::vector<Slot> old(m_slots.empty() ? 8 : m_slots.size() * 2);
    old.swap(m_slots);
    for (Slot& slot : old) {
      if (slot.used) m_slots[PlaceOf(slot.key)] = std::move(slot);
    }
  }

  std::vector<Slot> m_slots;  // their number is a power of two, at most half are used
  int32_t m_count = 0;
};

// A set of numbers.
class IdSet {
 public:
  bool Add(uint64_t id) { return m_ids.Add(id, {}); }  // false when the id is in already
  bool Remove(uint64_t id) { return m_ids.Remove(id); }
  bool Contains(uint64_t id) const { return m_ids.Contains(id); }
  int32_t Count() const { return m_ids.Count(); }
  void Clear() { m_ids.Clear(); }

 private:
  struct Nothing {};
  FlatMap<uint64_t, Nothing> m_ids;
};

}  // namespace BattleCore
