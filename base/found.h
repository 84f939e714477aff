// A function that the build finds by the name of its room or file, and lists, such as InGame_mail().
#pragma once

#include <string_view>

template <class Function>
struct Found {
  std::string_view Name;  // the room or file: "mail"
  Function* Call;
};
