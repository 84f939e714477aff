// Pools of objects that come and go all the time: buffs, bullets, casts. Each battle has its own. The object that
// was freed last is used first, with its old values: some rules depend on a value that an earlier bullet has
// left.
//   Buff* buff = context.pools.Alloc<Buff>();  ...  context.pools.Free(buff);
#pragma once

#include <atomic>
#include <deque>
#include <memory>
#include <vector>

#include "base/type_name.h"
#include "battle/frame/reporter.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

// The base of objects that others refer to by PoolRef. If the class has InitFromPool(), that is called when an
// object is taken from the pool, and Destroy() when it goes back.
class FMemPoolObject {
 private:
  template <class>
  friend class FMemPool;
  template <class>
  friend class PoolRef;
  uint32_t m_useCount = 0;  // odd while the object is in use
};

// A reference that reads as null once the object is back in its pool, even if it is in use again. Check it after
// every call that may have ended the object: the damage of a buff can kill the buff's own bearer.
template <class T>
class PoolRef {
 public:
  PoolRef() = default;
  PoolRef(T* object) : m_object(object), m_useCount(object ? UseCount(*object) : 0) {}

  T* Get() const { return m_object && UseCount(*m_object) == m_useCount ? m_object : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }
  T* operator->() const {
    T* object = Get();
    if (!object) RaiseNone(TypeName<T>());
    return object;
  }

 private:
  static uint32_t UseCount(const FMemPoolObject& object) { return object.m_useCount; }

  T* m_object = nullptr;
  uint32_t m_useCount = 0;
};

class FMemPoolBase {
 public:
  virtual ~FMemPoolBase() = default;
  virtual void ClearPool(Reporter* reporter) = 0;
};

template <class T>
class FMemPool : public FMemPoolBase {
 public:
  T* Alloc() {
    T* object = m_objPool.Empty() ? &m_storage.emplace_back() : m_objPool.RemoveLast();
    if constexpr (kCounted) ++Counter(*object);
    if constexpr (requires { object->InitFromPool(); }) object->InitFromPool();
    return object;
  }

  // Null is fine. Freeing an object twice has no effect: otherwise two owners could get it.
  void Free(T* object) {
    if (!object) return;
    if constexpr (kCounted) {
      if (Counter(*object) % 2 == 0) return;
      ++Counter(*object);
    }
    if constexpr (requires { object->Destroy(); }) object->Destroy();
    m_objPool.Add(object);
  }

  // Drops all free objects. Their memory stays until the pool ends, because late references may read it.
  void ClearPool(Reporter* reporter) override {
    if (reporter) {
      reporter->Report(ReportLevel::Info, "clear memory[" + std::string(FullTypeName<T>()) + "] count[" +
                                              std::to_string(m_objPool.Count()) + "]");
    }
    m_objPool.Clear();
  }

 private:
  static constexpr bool kCounted = std::is_base_of_v<FMemPoolObject, T>;
  static uint32_t& Counter(FMemPoolObject& object) { return object.m_useCount; }

  std::deque<T> m_storage;
  OrderedList<T*> m_objPool;
};

// All pools of a battle.
class FMemPoolMgr {
 public:
  template <class T>
  T* Alloc() {
    return Pool<T>().Alloc();
  }
  template <class T>
  void Free(T* object) {
    Pool<T>().Free(object);
  }
  // Clears them in the order in which they were first used.
  void ClearAllPool(Reporter* reporter) {
    for (FMemPoolBase* pool : m_listPool) pool->ClearPool(reporter);
  }

  template <class T>
  FMemPool<T>& Pool() {
    const size_t place = kPlace<T>;
    if (place >= m_byType.size()) m_byType.resize(place + 1);
    if (!m_byType[place]) {
      m_byType[place] = std::make_unique<FMemPool<T>>();
      m_listPool.Add(m_byType[place].get());
    }
    return static_cast<FMemPool<T>&>(*m_byType[place]);
  }

 private:
  static inline std::atomic<size_t> s_typeCount = 0;
  template <class T>
  static inline const size_t kPlace = s_typeCount++;

  std::vector<std::unique_ptr<FMemPoolBase>> m_byType;
  OrderedList<FMemPoolBase*> m_listPool;
};

// An empty list until the end of the scope. After a while it needs no new memory. Several can be in use at once.
//   Scratch<Actor*> found(context.pools);  found->Add(actor);
template <class T>
class Scratch {
 public:
  explicit Scratch(FMemPoolMgr& pools) : m_pool(pools.Pool<OrderedList<T>>()), m_list(m_pool.Alloc()) {}
  ~Scratch() {
    m_list->Clear();
    m_pool.Free(m_list);
  }
  Scratch(const Scratch&) = delete;
  Scratch& operator=(const Scratch&) = delete;

  OrderedList<T>& operator*() const { return *m_list; }
  OrderedList<T>* operator->() const { return m_list; }

 private:
  FMemPool<OrderedList<T>>& m_pool;
  OrderedList<T>* m_list;
};

}  // namespace BattleCore
