// How the parts of the game tell each other what happened or what to show, without knowing each other. The events
// and their values stand in the lists of this folder (*.events); each interface becomes a header of its own:
//
//   #include "game/event/IMailUI.h"
//   GameEvent::Get<IMailUI>().GetReward(mailId);
//   GameEvent::AddListener<&MailUI::OnGetReward>(IMailUI_Event::GetReward, this);
//
// A send calls the handlers at once, in the order in which they were added. What a handler throws reaches the
// sender. Those of destroyed owners fall silent.
#pragma once

#include "game/event/vq_event_dispatcher.h"

template <class Method, class... A>
constexpr bool TakesExactly = false;
template <class R, class O, class... B, class... A>
constexpr bool TakesExactly<R (O::*)(B...), A...> =
    std::is_same_v<void(std::decay_t<A>...), void(std::decay_t<B>...)>;
template <class R, class O, class... B, class... A>
constexpr bool TakesExactly<R (O::*)(B...) const, A...> = TakesExactly<R (O::*)(B...), A...>;

class GameEvent {
 public:
  template <class T>
  static const T& Get() {
    static constexpr T sender{};
    return sender;
  }

  // The method takes exactly the event's values. False when the method listens already.
  template <auto Method, class O, class... A>
  requires TakesExactly<decltype(Method), A...>
  static EventLink AddListener(EventId<void(A...)> eventType, O* owner) {
    return VqEventDispatcher::AddListener(eventType, Delegate<void(A...)>::template Of<Method>(owner));
  }
  template <auto Method, class O, class... A>
  static void RemoveListener(EventId<void(A...)> eventType, O* owner) {
    VqEventDispatcher::RemoveListener(eventType, Delegate<void(A...)>::template Of<Method>(owner));
  }

  template <class... A>
  static EventLink AddListener(EventId<void(A...)> eventType, std::type_identity_t<Delegate<void(A...)>> handler) {
    return VqEventDispatcher::AddListener(eventType, std::move(handler));
  }
  // A link that was never made is fine.
  static void RemoveListener(EventLink link) { VqEventDispatcher::RemoveListener(link); }
};
