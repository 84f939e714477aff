// A vector whose index is checked: data from a server may name an element that isn't there.
#pragma once

#include <algorithm>
#include <vector>

#include "base/error.h"

template <class T>
class List : public std::vector<T> {
 public:
  using std::vector<T>::vector;
  using typename std::vector<T>::reference;
  using typename std::vector<T>::const_reference;

  int32_t Count() const { return static_cast<int32_t>(this->size()); }

  reference operator[](size_t index) {
    if (index >= this->size()) RaiseOutOfRange(index, this->size());
    return std::vector<T>::operator[](index);
  }
  const_reference operator[](size_t index) const {
    if (index >= this->size()) RaiseOutOfRange(index, this->size());
    return std::vector<T>::operator[](index);
  }

  // -1 when the value isn't in the list.
  template <class V>
  int32_t IndexOf(const V& value) const {
    auto found = std::find(this->begin(), this->end(), value);
    return found == this->end() ? -1 : static_cast<int32_t>(found - this->begin());
  }
  template <class V>
  bool Contains(const V& value) const {
    return IndexOf(value) >= 0;
  }
  // Removes the first equal element. False when there is none.
  template <class V>
  bool Remove(const V& value) {
    int32_t index = IndexOf(value);
    if (index >= 0) RemoveAt(index);
    return index >= 0;
  }
  void RemoveAt(size_t index) {
    if (index >= this->size()) RaiseOutOfRange(index, this->size());
    this->erase(this->begin() + static_cast<ptrdiff_t>(index));
  }
};
