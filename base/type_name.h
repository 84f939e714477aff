// The name of a type as text: logs, save records and scene objects are named after their class.
#pragma once

#include <string_view>

// "net::CSPkg" for net::CSPkg.
template <class T>
constexpr std::string_view FullTypeName() {
  std::string_view text = __PRETTY_FUNCTION__;
  text.remove_prefix(text.find("T = ") + 4);
  return text.substr(0, text.find_first_of(";]"));
}

// "CSPkg" for net::CSPkg; template arguments stay.
template <class T>
constexpr std::string_view TypeName() {
  std::string_view name = FullTypeName<T>();
  size_t end = name.substr(0, name.find('<')).rfind("::");
  return end == std::string_view::npos ? name : name.substr(end + 2);
}
