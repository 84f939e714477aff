// Who hears which event. Game code uses GameEvent; the generated senders send through here.
#pragma once

#include <vector>

#include "base/delegate.h"
#include "game/event/event_id.h"

// A registration that can be taken back without knowing the event's types. False when there was none.
struct EventLink {
  int32_t EventType = 0;
  uint32_t Number = 0;
  explicit operator bool() const { return Number != 0; }
};

class VqEventDelegateBase {
 public:
  explicit VqEventDelegateBase(int32_t eventType) : m_eventType(eventType) {}
  virtual ~VqEventDelegateBase() = default;
  virtual void Remove(uint32_t number) = 0;

 protected:
  static void ReportRepeated();
  void ReportMissing() const;

  int32_t m_eventType;
  uint32_t m_lastNumber = 0;
  int32_t m_sending = 0;  // sends may nest
};

// The handlers of one event, in the order in which they came. Changes during a send count from the next send on:
// an added handler waits, a removed one still hears this event.
template <class... A>
class VqEventDelegateData final : public VqEventDelegateBase {
 public:
  using Handler = Delegate<void(A...)>;
  using VqEventDelegateBase::VqEventDelegateBase;

  // 0, and nothing changed, when the handler is there already.
  uint32_t AddHandler(Handler handler) {
    for (size_t i = 0; i < m_active; ++i) {
      if (m_entries[i].Call && m_entries[i].Call == handler) {
        ReportRepeated();
        return 0;
      }
    }
    m_entries.push_back({std::move(handler), ++m_lastNumber, false});
    m_dirty = true;
    if (m_sending == 0) Settle();
    return m_lastNumber;
  }
  void RmvHandler(const Handler& handler) {
    bool found = RemoveFirst([&](const Entry& entry) { return entry.Call == handler; });
    if (!found && m_sending == 0) ReportMissing();
  }
  void Remove(uint32_t number) override {
    RemoveFirst([&](const Entry& entry) { return entry.Number == number; });
  }

  void Callback(A... arguments) {
    struct Sending {
      VqEventDelegateData& data;
      explicit Sending(VqEventDelegateData& d) : data(d) { ++data.m_sending; }
      // Also when a handler throws: a handler that was removed must not hear a later send.
      ~Sending() {
        if (--data.m_sending == 0 && data.m_dirty) data.Settle();
      }
    } sending(*this);
    for (size_t i = 0; i < m_active; ++i) m_entries[i].Call(arguments...);
  }

 private:
  struct Entry {
    Handler Call;
    uint32_t Number;
    bool Removed;
  };

  template <class F>
  bool RemoveFirst(F isIt) {
    for (Entry& entry : m_entries) {
      if (entry.Removed || !isIt(entry)) continue;
      entry.Removed = true;
      m_dirty = true;
      if (m_sending == 0) Settle();
      return true;
    }
    return false;
  }

  // Puts the changes during the send into force. Handlers whose owner was destroyed go, too.
  void Settle() {
    std::erase_if(m_entries, [](const Entry& entry) { return entry.Removed || !entry.Call; });
    m_active = m_entries.size();
    m_dirty = false;
  }

  std::vector<Entry> m_entries;
  size_t m_active = 0;  // handlers behind this place were added during a send
  bool m_dirty = false;
};

class VqEventDispatcher {
 public:
  template <class... A>
  static EventLink AddListener(EventId<void(A...)> eventType, Delegate<void(A...)> handler) {
    VqEventDelegateBase*& data = Place(eventType);
    if (!data) data = new VqEventDelegateData<A...>(eventType);
    return {eventType, static_cast<VqEventDelegateData<A...>*>(data)->AddHandler(std::move(handler))};
  }
  template <class... A>
  static void RemoveListener(EventId<void(A...)> eventType, const Delegate<void(A...)>& handler) {
    VqEventDelegateBase* data = Find(eventType);
    if (data) static_cast<VqEventDelegateData<A...>*>(data)->RmvHandler(handler);
  }
  static void RemoveListener(EventLink link);

  template <class... A>
  static void Send(EventId<void(A...)> eventType, std::type_identity_t<A>... arguments) {
    VqEventDelegateBase* data = Find(eventType);
    if (data) static_cast<VqEventDelegateData<A...>*>(data)->Callback(arguments...);
  }

 private:
  static VqEventDelegateBase* Find(int32_t eventType) {
    return static_cast<size_t>(eventType) < m_eventTable.size() ? m_eventTable[eventType] : nullptr;
  }
  static VqEventDelegateBase*& Place(int32_t eventType);

  static std::vector<VqEventDelegateBase*>& m_eventTable;  // by event id; kept until the process ends
};
