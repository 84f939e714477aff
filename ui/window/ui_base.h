// What windows and widgets have in common: the node that they stand on, where they are in their life, and the
// events that they listen to.
#pragma once

#include <string>

#include "base/console.h"
#include "engine/scene/node.h"
#include "game/event/game_event.h"

template <class Method>
struct MethodOwner;
template <class R, class O, class... A>
struct MethodOwner<R (O::*)(A...)> {
  using Type = O;
};

class UIBase : public Object {
 public:
  // A new window or widget counts as destroyed until it has its node.
  bool IsDestroyed() const { return m_destroyed; }
  bool IsCreated() const { return !m_destroyed; }
  // The window or widget was destroyed, and gets no node any more.
  bool IsFreed() const { return m_freed; }

  // "MailUI": also the name of its layout.
  const std::string& ClassName() const;
  const std::string& name() const { return m_name.empty() ? ClassName() : m_name; }

  // The method hears the event until the window is destroyed. It takes the event's values, or none of them:
  //
  //   AddUIEvent<&MailUI::OnNewMail>(IMailUI_Event::NewMail);
  template <auto Method, class... A>
  requires TakesExactly<decltype(Method), A...> || TakesExactly<decltype(Method)>
  void AddUIEvent(EventId<void(A...)> eventType) {
    Remember(
        GameEvent::AddListener(eventType, Delegate<void(A...)>::template Of<&UIBase::Hear<Method, A...>>(this)));
  }
  // The method hears of every change of any currency, whoever tells it: gold, ore, what the league owns.
  template <auto Method>
  requires TakesExactly<decltype(Method)>
  void AddMoneyEvent() { ListenToMoney(Delegate<void()>::Of<&UIBase::Hear<Method>>(this)); }
  void ClearAllRegistEvent();

  Handle<Node> m_go;

 protected:
  std::string m_name;
  bool m_destroyed = true;
  bool m_freed = false;

 private:
  // The event bus still calls a listener that was removed during a send: a window that is closing ignores that.
  // The bus passes errors on to the sender. Those of a window end here: the data that it shows goes on changing.
  template <auto Method, class... A>
  void Hear(A... arguments) {
    using Owner = typename MethodOwner<decltype(Method)>::Type;
    if (m_destroyed) return;
    Guarded(ClassName(), [&] {
      if constexpr (TakesExactly<decltype(Method)>)
        (static_cast<Owner*>(this)->*Method)();
      else
        (static_cast<Owner*>(this)->*Method)(arguments...);
    });
  }
  void ListenToMoney(Delegate<void()> tell);
  void Remember(EventLink link) {
    if (link) m_uiRegistMsgList.push_back(link);
  }

  std::vector<EventLink> m_uiRegistMsgList;
  mutable const std::string* m_className = nullptr;
};
