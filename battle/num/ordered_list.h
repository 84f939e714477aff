// The lists of the battle. Walking one with `for` reads the length anew at each step, so what is added meanwhile
// is reached too, and after a removal the next entry is skipped: many rules of the battle rest on just that.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <iterator>
#include <span>
#include <utility>
#include <vector>

#include "base/error.h"

namespace BattleCore {

enum class Removal { KeepsOrder, MovesLastIn };

template <class T, Removal kRemoval>
class BattleList {
 public:
  BattleList() = default;
  BattleList(std::initializer_list<T> items) : m_items(items) {}

  int32_t Count() const { return static_cast<int32_t>(m_items.size()); }
  bool Empty() const { return m_items.empty(); }
  // An index outside the list raises a GameError.
  T& operator[](size_t index) { return m_items[Checked(index)]; }
  const T& operator[](size_t index) const { return m_items[Checked(index)]; }
  std::span<T> Items() { return m_items; }  // valid until the next change
  std::span<const T> Items() const { return m_items; }

  void Add(T item) { m_items.push_back(std::move(item)); }
  void Reserve(int32_t count) { m_items.reserve(count); }
  void Clear() { m_items.clear(); }
  void RemoveAt(size_t index) {
    Checked(index);
    if constexpr (kRemoval == Removal::KeepsOrder) {
      m_items.erase(m_items.begin() + static_cast<ptrdiff_t>(index));
    } else {
      if (index + 1 < m_items.size()) m_items[index] = std::move(m_items.back());
      m_items.pop_back();
    }
  }
  // Removes the first equal entry; false when there is none.
  bool Remove(const T& item) {
    const int32_t index = IndexOf(item);
    if (index >= 0) RemoveAt(index);
    return index >= 0;
  }
  // Removes and answers the last entry; an empty value when there is none.
  T RemoveLast() {
    if (m_items.empty()) return T();
    T last = std::move(m_items.back());
    m_items.pop_back();
    return last;
  }
  int32_t IndexOf(const T& item) const {
    for (size_t i = 0; i < m_items.size(); ++i) {
      if (m_items[i] == item) return static_cast<int32_t>(i);
    }
    return -1;
  }
  bool Contains(const T& item) const { return IndexOf(item) >= 0; }

  // Calls `call` for each entry, last to first. It may remove entries, and add some, which are not reached.
  template <class F>
  void ForEachFromLast(F&& call) {
    for (size_t i = m_items.size(); i-- > 0;) {
      if (i < m_items.size()) call(m_items[i]);
    }
  }

  template <class List>
  struct Walk {
    List* list;
    size_t index = 0;
    decltype(auto) operator*() const { return (*list)[index]; }
    Walk& operator++() { return ++index, *this; }
    bool operator!=(std::default_sentinel_t) const { return index < list->m_items.size(); }
  };
  Walk<BattleList> begin() { return {this}; }
  Walk<const BattleList> begin() const { return {this}; }
  std::default_sentinel_t end() const { return {}; }

 private:
  size_t Checked(size_t index) const {
    if (index >= m_items.size()) RaiseOutOfRange(index, m_items.size());
    return index;
  }

  std::vector<T> m_items;
};

template <class T>
using OrderedList = BattleList<T, Removal::KeepsOrder>;

// A list with quick removal, in which the last entry takes the place of a removed one.
template <class T>
using SwapList = BattleList<T, Removal::MovesLastIn>;

}  // namespace BattleCore
