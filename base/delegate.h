// One kind of callback for engine events, the event bus, timers, commands and replies: an owner with one of its
// methods (comparable, so it can be removed again) or an owner with a closure. It does nothing once its owner is
// destroyed. For a call that must happen in any case the owner is an object that stays, such as a manager.
#pragma once

#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/object.h"

template <class Signature>
class Delegate;

template <class R, class... A>
class Delegate<R(A...)> {
 public:
  Delegate() = default;
  Delegate(std::nullptr_t) {}
  Delegate(const Delegate&) = default;
  Delegate(Delegate&& other) noexcept { Swap(other); }  // `other` is empty afterwards
  Delegate& operator=(Delegate other) noexcept {
    Swap(other);
    return *this;
  }

  // Delegate::Of<&MailUI::OnNewMail>(this): equal to any other made of the same method and object. A plain
  // function that takes the object first will do too.
  template <auto Method, class O>
  static Delegate Of(O* owner) {
    Delegate made(owner);
    made.m_tag = &kTag<Method>;
    made.m_call = [](const Delegate& self, A... arguments) -> R {
      O* object = static_cast<O*>(self.m_owner);
      if constexpr (std::is_member_function_pointer_v<decltype(Method)>) {
        return (object->*Method)(std::forward<A>(arguments)...);
      } else {
        return Method(*object, std::forward<A>(arguments)...);
      }
    };
    return made;
  }

  // Equal only to copies of itself. Captures are values, Handles and Refs: never a bare `this` of somebody else.
  template <class O, class F>
  static Delegate Fn(O* owner, F function) {
    Delegate made(owner);
    made.m_closure = std::make_shared<F>(std::move(function));
    made.m_tag = made.m_closure.get();
    made.m_call = [](const Delegate& self, A... arguments) -> R {
      return (*static_cast<F*>(self.m_closure.get()))(std::forward<A>(arguments)...);
    };
    return made;
  }

  // A plain function, which needs no owner.
  template <auto Function>
  static Delegate Plain() {
    Delegate made;
    made.m_tag = &kTag<Function>;
    made.m_call = [](const Delegate&, A... arguments) -> R { return Function(std::forward<A>(arguments)...); };
    return made;
  }

  // False when empty or when the owner is gone.
  explicit operator bool() const { return m_call && (!m_guarded || (m_life && !m_life->IsDying())); }

  // Does nothing, and answers an empty value, when the delegate is empty or its owner is gone.
  R operator()(A... arguments) const {
    if (!*this) return R();
    // Called on a copy: the function may replace the very delegate through which it is called.
    Delegate held = *this;
    return held.m_call(held, std::forward<A>(arguments)...);
  }

  const void* Owner() const { return m_owner; }
  // A new object may lie where a destroyed one lay, but it lives another life.
  friend bool operator==(const Delegate& a, const Delegate& b) {
    return a.m_owner == b.m_owner && a.m_tag == b.m_tag && a.m_life == b.m_life;
  }

 private:
  template <auto>
  static inline char kTag = 0;  // not const: equal constants could be merged into one address

  template <class O>
  explicit Delegate(O* owner) : m_owner(owner) {
    if constexpr (std::is_base_of_v<Object, O>) {
      m_life = owner;
      m_guarded = true;
    }
  }

  void Swap(Delegate& other) noexcept {
    std::swap(m_owner, other.m_owner);
    std::swap(m_tag, other.m_tag);
    std::swap(m_call, other.m_call);
    std::swap(m_closure, other.m_closure);
    std::swap(m_life, other.m_life);
    std::swap(m_guarded, other.m_guarded);
  }

  void* m_owner = nullptr;
  const void* m_tag = nullptr;
  R (*m_call)(const Delegate&, A...) = nullptr;
  std::shared_ptr<void> m_closure;
  Handle<Object> m_life;
  bool m_guarded = false;
};

// Listeners of one event, called in order. Listeners may be added, removed and destroyed while the event fires: a
// new listener is called from the next time on, a removed one no more.
template <class... A>
class Event {
 public:
  using Listener = Delegate<void(A...)>;

  template <auto Method, class O>
  void Add(O* owner) {
    Add(Listener::template Of<Method>(owner));
  }
  void Add(Listener listener) { m_listeners.push_back(std::move(listener)); }

  template <auto Method, class O>
  void Remove(O* owner) {
    Remove(Listener::template Of<Method>(owner));
  }
  void Remove(const Listener& listener) {
    for (Listener& each : m_listeners) {
      if (!(each == listener)) continue;
      each = nullptr;
      break;
    }
    DropSilent();
  }
  void Clear() {
    for (Listener& each : m_listeners) each = nullptr;
    DropSilent();
  }
  bool Empty() const { return m_listeners.empty(); }

  void operator()(A... arguments) {
    struct Depth {
      Event& event;
      explicit Depth(Event& e) : event(e) { ++e.m_depth; }
      ~Depth() {
        --event.m_depth;
        event.DropSilent();
      }
    } depth(*this);
    size_t count = m_listeners.size();
    for (size_t i = 0; i < count; ++i) m_listeners[i](arguments...);
  }

 private:
  void DropSilent() {
    if (m_depth == 0) std::erase_if(m_listeners, [](const Listener& each) { return !each; });
  }

  std::vector<Listener> m_listeners;
  int m_depth = 0;
};
