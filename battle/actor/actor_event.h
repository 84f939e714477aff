// One kind of event of an actor, with its listeners. They are called at once, in the order of registration, which
// is part of the battle's result. So are the odd rules for listeners that leave while the event is being sent.
#pragma once

#include <vector>

#include "base/delegate.h"
#include "battle/frame/reporter.h"

namespace BattleCore {

class ActorEntityEventDispatcher;

class ActorEventBase {
 public:
  ActorEventBase(ActorEntityEventDispatcher& dispatcher, const char* name);
  virtual ~ActorEventBase() = default;
  ActorEventBase(const ActorEventBase&) = delete;
  ActorEventBase& operator=(const ActorEventBase&) = delete;

  // Removes all listeners of the owner. The last listener takes the place of each.
  virtual void RemoveAllListenerByOwner(const void* owner) = 0;

 protected:
  friend class ActorEntityEventDispatcher;
  void Report(ReportLevel level, const char* text) const;

  ActorEntityEventDispatcher& m_dispatcher;
  const char* m_name;
  ActorEventBase* m_next;  // the next event of the same actor
};

template <class... A>
class ActorEvent : public ActorEventBase {
 public:
  using Listener = Delegate<void(A...)>;
  using ActorEventBase::ActorEventBase;

  //   actor.Event.ActorHpChg.Add<&PlayerEntity::OnHpChg>(this);
  template <auto Method, class O>
  void Add(O* owner) {
    const Listener listener = Listener::template Of<Method>(owner);
    for (Registration& each : m_listeners) {
      if (!(each.listener == listener)) continue;
      Report(each.deleted ? ReportLevel::Warning : ReportLevel::Fatal,
             each.deleted ? "AddEvent hashId deleted, repeat add: " : "AddEvent hashId repeated: ");
      each.deleted = false;
      return;
    }
    m_listeners.push_back({listener, false});
  }

  // The others keep their order, unless the event is being sent right now.
  template <auto Method, class O>
  void Remove(O* owner) {
    const Listener listener = Listener::template Of<Method>(owner);
    for (size_t i = 0; i < m_listeners.size(); ++i) {
      if (!(m_listeners[i].listener == listener)) continue;
      if (m_depth > 0) {
        m_listeners[i].deleted = m_anyDeleted = true;
      } else {
        m_listeners.erase(m_listeners.begin() + static_cast<ptrdiff_t>(i));
      }
      return;
    }
  }

  void RemoveAllListenerByOwner(const void* owner) override {
    for (Registration& each : m_listeners) {
      if (each.listener.Owner() == owner) each.deleted = m_anyDeleted = true;
    }
    DropDeleted();
  }

  // A listener that is added while the event is being sent is called from the next time on. One that is removed
  // meanwhile is still called this time, except for events with three values.
  void Send(A... values) {
    if (m_listeners.empty()) return;
    const Telling telling(*this);
    const size_t count = m_listeners.size();
    for (size_t i = 0; i < count; ++i) {
      if (kSkipsDeleted && m_listeners[i].deleted) continue;
      m_listeners[i].listener(values...);
    }
  }

 private:
  static constexpr bool kSkipsDeleted = sizeof...(A) == 3;

  struct Registration {
    Listener listener;
    bool deleted;
  };
  struct Telling {
    ActorEvent& event;
    explicit Telling(ActorEvent& e) : event(e) { ++e.m_depth; }
    ~Telling() {
      --event.m_depth;
      event.DropDeleted();
    }
  };

  void DropDeleted() {
    if (m_depth > 0 || !m_anyDeleted) return;
    for (size_t i = 0; i < m_listeners.size();) {
      if (m_listeners[i].deleted) {
        if (i + 1 < m_listeners.size()) m_listeners[i] = std::move(m_listeners.back());
        m_listeners.pop_back();
      } else {
        ++i;
      }
    }
    m_anyDeleted = false;
  }

  std::vector<Registration> m_listeners;
  int32_t m_depth = 0;
  bool m_anyDeleted = false;
};

}  // namespace BattleCore
