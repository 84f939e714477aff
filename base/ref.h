// Ref: counted reference to data that several places hold: messages, their nested records, player data. Ptr:
// checked reference to objects that live until the process ends: managers, modules, config rows. Both raise a
// named error when they are used empty. Ref counts are not atomic: main thread, or one battle.
#pragma once

#include <cstdint>
#include <utility>

#include "base/error.h"
#include "base/type_name.h"

// Must be the first base of a counted class. The count isn't copied with the object: a copy starts unshared.
class RefCounted {
 public:
  RefCounted() = default;
  RefCounted(const RefCounted&) {}
  RefCounted& operator=(const RefCounted&) { return *this; }
  virtual ~RefCounted() = default;

  // Whether more than one Ref holds the object.
  bool IsShared() const { return m_references > 1; }

 private:
  template <class>
  friend class Ref;
  mutable int32_t m_references = 0;
};

template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  explicit Ref(T* object) : m_object(object) { Take(); }
  Ref(const Ref& other) : m_object(other.m_object) { Take(); }
  Ref(Ref&& other) noexcept : m_object(std::exchange(other.m_object, nullptr)) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : Ref(other.Get()) {}
  ~Ref() { Drop(); }
  Ref& operator=(Ref other) noexcept {
    std::swap(m_object, other.m_object);
    return *this;
  }

  T* Get() const { return static_cast<T*>(m_object); }
  T* operator->() const {
    if (!m_object) RaiseNone(TypeName<T>());
    return Get();
  }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return m_object; }
  friend bool operator==(const Ref& a, const Ref& b) { return a.m_object == b.m_object; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a.m_object; }

 private:
  void Take() const {
    if (m_object) ++m_object->m_references;
  }
  void Drop() {
    if (m_object && --m_object->m_references == 0) delete m_object;
  }

  // Held as the base class, so that a class may have Ref members of types that are only declared.
  RefCounted* m_object = nullptr;
};

template <class T, class... A>
Ref<T> MakeRef(A&&... arguments) {
  return Ref<T>(new T(std::forward<A>(arguments)...));
}

// Makes a counted object of a plain value, such as a list that is sent with an event.
template <class T>
struct Boxed : RefCounted {
  Boxed() = default;
  explicit Boxed(T value) : Value(std::move(value)) {}
  T Value{};
};

template <class T>
class Ptr {
 public:
  Ptr() = default;
  Ptr(T* object) : m_object(object) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ptr(Ptr<U> other) : m_object(other.Get()) {}

  T* Get() const { return m_object; }
  T* operator->() const {
    if (!m_object) RaiseNone(TypeName<T>());
    return m_object;
  }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return m_object; }
  friend bool operator==(Ptr a, Ptr b) { return a.m_object == b.m_object; }
  size_t Hash() const { return reinterpret_cast<size_t>(m_object); }

 private:
  T* m_object = nullptr;
};

template <class T>
bool IsNone(const Ref<T>& reference) {
  return !reference;
}
template <class T>
bool IsNone(Ptr<T> pointer) {
  return !pointer;
}
