// Several lists read as one, in the order they were added. Nothing is copied: the lists must stay.
//   FMultiList<Actor*> view;  view.AddList(left);  view.AddList(right);
//   while (view.MoveNext()) view.Current()->...
#pragma once

#include "battle/num/ordered_list.h"

namespace BattleCore {

template <class T>
class FMultiList {
 public:
  void AddList(const OrderedList<T>& list) { m_listData.Add(&list); }
  // Removes all lists, and begins a new walk.
  void Clear() {
    m_listData.Clear();
    m_currList = m_currListOffset = 0;
    m_current = T();
  }

  // Goes to the next entry. At the end it answers false, and there is no Current().
  bool MoveNext() {
    for (; m_currList < m_listData.Count(); ++m_currList, m_currListOffset = 0) {
      const OrderedList<T>& list = *m_listData[m_currList];
      if (m_currListOffset >= list.Count()) continue;
      m_current = list[m_currListOffset++];
      return true;
    }
    m_current = T();
    return false;
  }
  const T& Current() const { return m_current; }

  int32_t Count() const {
    int32_t count = 0;
    for (const OrderedList<T>* list : m_listData) count += list->Count();
    return count;
  }
  bool IsEmpty() const { return Count() < 1; }

 private:
  OrderedList<const OrderedList<T>*> m_listData;
  int32_t m_currList = 0;
  int32_t m_currListOffset = 0;
  T m_current = T();
};

}  // namespace BattleCore
