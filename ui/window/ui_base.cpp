#include "ui/window/ui_base.h"

#include <cxxabi.h>

#include <cstdlib>
#include <typeindex>
#include <unordered_map>

#include "game/event/IActorLogicEvent.h"
#include "game/event/ILeagueUI.h"

namespace {
// The class's name without its scope, as TypeName gives it.
std::string ShortName(const std::type_info& type) {
  char* full = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
  std::string name = full ? full : type.name();
  std::free(full);
  size_t scope = name.substr(0, name.find('<')).rfind("::");
  return scope == name.npos ? name : name.substr(scope + 2);
}
}  // namespace

const std::string& UIBase::ClassName() const {
  static auto* names = new std::unordered_map<std::type_index, std::string>;
  if (m_className) return *m_className;
  std::string& name = (*names)[typeid(*this)];
  if (name.empty()) name = ShortName(typeid(*this));
  m_className = &name;
  return name;
}

void UIBase::ListenToMoney(Delegate<void()> tell) {
  using Type = ResDef::CurrencyType;
  using Actor = IActorLogicEvent_Event;
  const auto pass = [tell = std::move(tell)](auto...) { tell(); };
  Remember(GameEvent::AddListener(Actor::OnMainPlayerCurrencyChange,
                                  Delegate<void(Type, uint32_t, uint32_t)>::Fn(this, pass)));
  for (auto event : {Actor::OnPlayerOtherCurrencyChange, ILeagueUI_Event::LeagueMoneyChange}) {
    Remember(GameEvent::AddListener(event, Delegate<void(Type, uint32_t)>::Fn(this, pass)));
  }
}

void UIBase::ClearAllRegistEvent() {
  for (EventLink link : std::exchange(m_uiRegistMsgList, {})) GameEvent::RemoveListener(link);
}
