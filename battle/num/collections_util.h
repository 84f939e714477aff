// The sorts of the battle. Several of its comparisons are not transitive, and equal entries are common: the order
// that comes out then depends on each single step, and the server takes the same steps. Never use another sort.
// A comparison answers a negative number when its first argument goes first, 0 when both are equal.
#pragma once

#include <bit>
#include <span>
#include <utility>

#include "battle/num/ordered_list.h"

namespace BattleCore {

struct CollectionsUtil {
  // Sorts the whole list.
  template <class T, class Comparison>
  static void Sort(OrderedList<T>& list, const Comparison& comparison) {
    const int32_t count = list.Count();
    if (count < 2) return;
    const int32_t halvings = std::bit_width(static_cast<uint32_t>(count));
    Sorter<T, Comparison>{list.Items(), comparison}.IntroSort(0, count - 1, 2 * halvings);
  }

  // Brings the first k entries to the front, in order; the others follow in no certain order.
  template <class T, class Comparison>
  static void SortTopK(OrderedList<T>& list, int32_t k, const Comparison& comparison) {
    if (k < 1 || list.Empty()) return;
    if (k >= list.Count()) return Sort(list, comparison);
    ToMaxHeap(list, 0, k - 1, comparison);
    const std::span<T> items = list.Items();
    for (int32_t i = k; i < list.Count(); ++i) {
      if (comparison(items[i], items[0]) >= 0) continue;
      std::swap(items[0], items[i]);
      SiftDown(items.first(k), comparison);
    }
    QuickSort(list, 0, k - 1, comparison);
  }

  // Sorts the entries at the places from `start` to `end`, both included.
  template <class T, class Comparison>
  static void QuickSort(OrderedList<T>& list, int32_t start, int32_t end, const Comparison& comparison) {
    if (start >= end) return;
    const std::span<T> items = list.Items();
    const T pivot = items[start];
    int32_t i = start, j = end;
    while (i < j) {
      int32_t high = 0, low = 0;
      while (i < j && (high = comparison(items[j], pivot)) > 0) --j;
      while (i < j && (low = comparison(items[i], pivot)) < 0) ++i;
      if (i >= j) break;
      // Two entries may equal the pivot but not each other: swapping those would go on for ever.
      if ((high == 0 && low == 0) || comparison(items[i], items[j]) == 0) {
        ++i;
      } else {
        std::swap(items[i], items[j]);
      }
    }
    QuickSort(list, start, i - 1, comparison);
    QuickSort(list, j + 1, end, comparison);
  }

  template <class T, class Comparison>
  static void ToMaxHeap(OrderedList<T>& list, int32_t start, int32_t end, const Comparison& comparison) {
    const std::span<T> items = list.Items();
    for (int32_t i = start; i <= end; ++i) {
      for (int32_t child = i; child > start; child = (child - 1) / 2) {
        const int32_t parent = (child - 1) / 2;
        if (comparison(items[child], items[parent]) > 0) std::swap(items[child], items[parent]);
      }
    }
  }

 private:
  template <class T, class Comparison>
  static void SiftDown(std::span<T> heap, const Comparison& comparison) {
    for (size_t place = 0;;) {
      const size_t left = 2 * place + 1, right = left + 1;
      size_t largest = place;
      if (left < heap.size() && comparison(heap[left], heap[place]) > 0) largest = left;
      if (right < heap.size() && comparison(heap[right], heap[largest]) > 0) largest = right;
      if (largest == place) return;
      std::swap(heap[place], heap[largest]);
      place = largest;
    }
  }

  // A quick sort that leaves small pieces to an insertion sort and bad ones to a heap sort.
  template <class T, class Comparison>
  struct Sorter {
    std::span<T> items;
    const Comparison& comparison;

    void IntroSort(int32_t low, int32_t high, int32_t depth) {
      while (high > low) {
        const int32_t size = high - low + 1;
        if (size == 2) return SwapIfGreater(low, high);
        if (size == 3) {
          SwapIfGreater(low, high - 1);
          SwapIfGreater(low, high);
          return SwapIfGreater(high - 1, high);
        }
        if (size <= 16) return InsertionSort(low, high);
        if (depth == 0) return HeapSort(items.subspan(low, size));
        --depth;
        const int32_t middle = Partition(low, high);
        IntroSort(middle + 1, high, depth);
        high = middle - 1;
      }
    }

    void SwapIfGreater(int32_t a, int32_t b) {
      if (comparison(items[a], items[b]) > 0) std::swap(items[a], items[b]);
    }

    int32_t Partition(int32_t low, int32_t high) {
      const int32_t middle = low + (high - low) / 2;
      SwapIfGreater(low, middle);
      SwapIfGreater(low, high);
      SwapIfGreater(middle, high);
      const T pivot = items[middle];
      std::swap(items[middle], items[high - 1]);
      int32_t left = low, right = high - 1;
      while (left < right) {
        // The bounds only matter to comparisons that contradict themselves: those would lead out of the list.
        do ++left;
        while (left < high - 1 && comparison(items[left], pivot) < 0);
        do --right;
        while (right > low && comparison(pivot, items[right]) < 0);
        if (left >= right) break;
        std::swap(items[left], items[right]);
      }
      std::swap(items[left], items[high - 1]);
      return left;
    }

    void InsertionSort(int32_t low, int32_t high) {
      for (int32_t i = low + 1; i <= high; ++i) {
        T moving = std::move(items[i]);
        int32_t place = i;
        for (; place > low && comparison(items[place - 1], moving) > 0; --place) {
          items[place] = std::move(items[place - 1]);
        }
        items[place] = std::move(moving);
      }
    }

    void HeapSort(std::span<T> heap) {
      for (size_t i = heap.size() / 2; i > 0; --i) Sink(heap, i);
      for (size_t size = heap.size() - 1; size > 0; --size) {
        std::swap(heap[0], heap[size]);
        Sink(heap.first(size), 1);
      }
    }

    // Places count from 1 here: the children of i are 2i and 2i + 1.
    void Sink(std::span<T> heap, size_t place) {
      T moving = std::move(heap[place - 1]);
      while (place <= heap.size() / 2) {
        size_t child = 2 * place;
        if (child < heap.size() && comparison(heap[child - 1], heap[child]) < 0) ++child;
        if (comparison(moving, heap[child - 1]) >= 0) break;
        heap[place - 1] = std::move(heap[child - 1]);
        place = child;
      }
      heap[place - 1] = std::move(moving);
    }
  };
};

}  // namespace BattleCore
