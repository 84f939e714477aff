// The base of objects that may die while others still refer to them: nodes, components, windows, widgets, effects,
// timers, routines. A stored reference to such an object is always a Handle, which reads as null once the object
// is destroyed. Main thread only.
#pragma once

#include <cstdint>
#include <type_traits>

#include "base/error.h"
#include "base/type_name.h"

class Object {
 public:
  Object();
  virtual ~Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  // 1, 2, 3 ..., never used again in a run: a key for maps.
  int32_t InstanceId() const { return m_instanceId; }
  bool IsDying() const { return m_dying; }  // since Destroy or Retire

 protected:
  // Runs once, inside Destroy or Retire, while handles still answer the object: let go of what it owns here.
  virtual void OnDestroyed() {}

 private:
  template <class>
  friend class Handle;
  friend void Destroy(Object* object);
  friend void Retire(Object* object);
  friend void FreeDestroyed();

  int32_t m_instanceId;
  uint32_t m_slot;
  uint32_t m_generation;
  bool m_dying = false;
};

// On return every handle to the object reads as null. Its memory stays until FreeDestroyed, so a method may
// destroy its own object and go on. Null is fine. The object must have been made with `new`.
void Destroy(Object* object);

// Like Destroy, but handles stay valid until FreeDestroyed: for windows, whose closing call may still use them.
// Nothing calls the object back any more (Delegate).
void Retire(Object* object);

// The frame loop calls it at the end of each frame.
void FreeDestroyed();

size_t LiveObjectCount();

namespace object_table {
struct Slot {
  Object* object;
  uint32_t generation;
};
extern Slot* slots;  // slot 0 stands for null, and is always empty
}  // namespace object_table

template <class T>
class Handle {
 public:
  Handle() = default;
  Handle(std::nullptr_t) {}
  Handle(T* object) {
    if (!object) return;
    const Object& base = *object;
    m_slot = base.m_slot;
    m_generation = base.m_generation;
  }
  template <class U>
  requires std::is_convertible_v<U*, T*> Handle(Handle<U> other)
      : m_slot(other.m_slot), m_generation(other.m_generation) {}

  // Null once the object is destroyed.
  T* Get() const {
    const object_table::Slot& slot = object_table::slots[m_slot];
    return slot.generation == m_generation ? static_cast<T*>(slot.object) : nullptr;
  }
  T* operator->() const {
    T* object = Get();
    if (!object) RaiseNone(TypeName<T>());
    return object;
  }
  T& operator*() const { return *operator->(); }
  // Without a cast to T, so that it works for types that are only declared.
  explicit operator bool() const {
    const object_table::Slot& slot = object_table::slots[m_slot];
    return slot.object && slot.generation == m_generation;
  }
  // Handles to destroyed objects equal null.
  friend bool operator==(Handle a, Handle b) {
    return a.m_slot == b.m_slot && a.m_generation == b.m_generation ? true : !a && !b;
  }
  friend bool operator==(Handle a, std::nullptr_t) { return !a; }

 private:
  template <class>
  friend class Handle;
  uint32_t m_slot = 0;
  uint32_t m_generation = 0;
};

template <class T>
bool IsNone(Handle<T> handle) {
  return !handle;
}
