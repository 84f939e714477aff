// Builds every layout of the game once, so that an unknown component or field fails the build.
#include <cstdio>

#include "base/error.h"
#include "engine/layout/layouts.h"
#include "program/shell/game_layouts.h"

int main() {
  int errors = 0;
  auto report = [&](const GameError& error) {
    std::fprintf(stderr, "%s\n", error.what());
    ++errors;
  };
  try {
    OpenGameLayouts();
  } catch (const GameError& error) {
    report(error);
  }
  for (const std::string& path : Layouts::Paths()) {
    try {
      Layouts::Find(path);
    } catch (const GameError& error) {
      report(error);
    }
  }
  return errors ? 1 : 0;
}
