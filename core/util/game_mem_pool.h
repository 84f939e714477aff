// Keeps freed objects of one class for reuse: damage numbers, effects, sounds that come and go all the time.
#pragma once

#include <memory>
#include <vector>

#include "core/log/b_logger.h"
#include "core/singleton/singleton.h"

class IMemPoolObject {
 public:
  virtual ~IMemPoolObject() = default;
  virtual void InitFromPool() = 0;  // new or used before: get ready
  virtual void Destroy() = 0;       // freed: let go of what it holds
  virtual bool NeedCallClearPool() { return false; }
  virtual void OnClearPool() {}
};

class VqMemPoolBase {
 public:
  virtual ~VqMemPoolBase() = default;
};

// Knows every pool, in the order in which they were made.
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
  // The last one freed, or a new one. Whoever takes it frees it, once.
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
  // None is fine.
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
