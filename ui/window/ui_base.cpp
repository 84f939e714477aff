#include "ui/window/ui_base.h"

#include <cxxabi.h>

#include <cstdlib>
#include <typeindex>
#include <unordered_map>

const std::string& UIBase::ClassName() const {
  static auto* names = new std::unordered_map<std::type_index, std::string>;
  std::string& name = (*names)[typeid(*this)];
  if (name.empty()) {
    char* full = abi::__cxa_demangle(typeid(*this).name(), nullptr, nullptr, nullptr);
    name = full ? full : typeid(*this).name();
    std::free(full);
    size_t scope = name.substr(0, name.find('<')).rfind("::");
    if (scope != name.npos) name.erase(0, scope + 2);
  }
  return name;
}

void UIBase::ClearAllRegistEvent() {
  for (EventLink link : std::exchange(m_uiRegistMsgList, {})) GameEvent::RemoveListener(link);
}
