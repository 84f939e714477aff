#include "base/codec/record_memory.h"

#include <cstdint>
#include <new>

namespace ProtoBase {
namespace {

constexpr size_t kStep = 16;
constexpr size_t kLargest = 512;
// Of each size a thread keeps at most this much memory; the rest goes back to the system.
constexpr size_t kMostBytes = 256 * 1024;

struct Piece {
  Piece* Next;
};
struct Shelf {
  Piece* First;
  uint32_t Count;
};

// Plain data without constructors, so that no access has to check whether it was constructed.
thread_local constinit Shelf t_shelves[kLargest / kStep + 1] = {};
thread_local constinit bool t_closed = false;

struct Cleaner {
  ~Cleaner() {
    t_closed = true;
    for (Shelf& shelf : t_shelves) {
      while (Piece* piece = shelf.First) {
        shelf.First = piece->Next;
        ::operator delete(piece);
      }
    }
  }
  void Touch() {}
};
thread_local Cleaner t_cleaner;

#if defined(__SANITIZE_ADDRESS__)
constexpr bool kKeep = false;  // else the checker would miss the use of freed records
#elif defined(__has_feature)
#if __has_feature(address_sanitizer)
constexpr bool kKeep = false;
#else
constexpr bool kKeep = true;
#endif
#else
constexpr bool kKeep = true;
#endif

size_t ShelfOf(size_t size) { return (size + kStep - 1) / kStep; }

}  // namespace

void* TakeRecordMemory(size_t size) {
  if (!kKeep || size > kLargest) return ::operator new(size);
  Shelf& shelf = t_shelves[ShelfOf(size)];
  Piece* piece = shelf.First;
  if (!piece) return ::operator new(ShelfOf(size) * kStep);
  shelf.First = piece->Next;
  --shelf.Count;
  return piece;
}

void GiveRecordMemory(void* memory, size_t size) {
  if (!kKeep || size > kLargest) return ::operator delete(memory);
  Shelf& shelf = t_shelves[ShelfOf(size)];
  if (!shelf.First) t_cleaner.Touch();
  if (t_closed || shelf.Count * ShelfOf(size) * kStep >= kMostBytes) return ::operator delete(memory);
  shelf.First = new (memory) Piece{shelf.First};
  ++shelf.Count;
}

}  // namespace ProtoBase
