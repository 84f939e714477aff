// What rooms add to the game: its logic systems, data modules and controllers of windows, each known by its class.
//
//   void InGame_mail() { AddModule<MailDataMgr>(); }
//
// Room(mail IN_GAME ...) lets the program call this function when it starts, before anything else of the game
// runs: there is no table, text or manager to ask yet.
#pragma once

#include <map>
#include <string_view>

#include "base/type_name.h"
#include "core/singleton/logic_sys.h"

template <class Part>
class GameParts {
 public:
  struct Entry {
    std::string_view Name;
    Part& (*Instance)();
  };
  template <class T>
  static constexpr Entry Of() {
    return {TypeName<T>(), []() -> Part& { return Singleton<T>::Instance(); }};
  }
  template <class T>
  static void Add() {
    All()[TypeName<T>()] = Of<T>();
  }
  // All parts by their name. Their order is in program/shell/game_lists.cpp.
  static std::map<std::string_view, Entry>& All() {
    static auto* all = new std::map<std::string_view, Entry>;
    return *all;
  }
};

template <class... T>
void AddSystem() {
  (GameParts<ILogicSys>::Add<T>(), ...);
}
template <class... T>
void AddModule() {
  (GameParts<IDataCenterModule>::Add<T>(), ...);
}
