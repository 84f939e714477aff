// One of the functions that the build finds by the names of rooms or files, such as InGame_mail(), and lists.
#pragma once

#include <string_view>

template <class Function>
struct Found {
  std::string_view Name;  // "mail"
  Function* Call;
};
