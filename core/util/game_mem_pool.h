// Keeps freed objects of a class for later use: damage numbers, effects, sounds that come and go all the time.
#pragma once

#include <memory>
#include <vector>

#include "core/log/b_logger.h"
#include "core/singleton/singleton.h"

class IMemPoolObject {
 public:
  virtual ~IMemPoolObject() = default;
  virtual void InitFromPool() = 0;  // the object is used, for the first time or again
  virtual void Destroy() = 0;       // the object was freed: drop whatever it holds
  virtual bool NeedCallClearPool() { return false; }
  virtual void OnClearPool() {}
};

class VqMemPoolBase {
 public:
  virtual ~VqMemPoolBase() = default;
};

// All pools, in the order in which they were made.
class VqMemPoolMgr : public Singleton<VqMemPoolMgr> {
 public:
  void RegMemPool(VqMemPoolBase* pool) { m_listPool.push_back(pool); }
  const std::vector<VqMemPoolBase*>& ListPool() const { return m_listPool; }

 private:
  std::vector<VqMemPoolBase*> m_listPool;
};

template <class T>
class GameMemPool : public Singleton<GameMemPool<T>>, public VqMemPoolBase {
 public:
  GameMemPool() { VqMemPoolMgr::Instance().RegMemPool(this); }
  // Takes the object that was freed last, or makes a new one. The caller has to free it, once.
  T* Alloc() {
    std::unique_ptr<T> object;
    if (m_objPool.empty()) {
      object = std::make_unique<T>();
    } else {
      object = std::move(m_objPool.back());
      m_objPool.pop_back();
    }
    object->InitFromPool();
    return object.release();
  }
  // Null is fine.
  void Free(T* object) {
    if (!object) return;
    object->Destroy();
    m_objPool.emplace_back(object);
  }
  void ClearPool() {
    BLogger::Info("clear memory[{0}] count[{1}]", FullTypeName<T>(), m_objPool.size());
    if (!m_objPool.empty() && m_objPool.front()->NeedCallClearPool()) {
      for (std::unique_ptr<T>& object : m_objPool) object->OnClearPool();
    }
    m_objPool.clear();
  }

 private:
  std::vector<std::unique_ptr<T>> m_objPool;
};
