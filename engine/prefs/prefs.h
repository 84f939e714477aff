// Small values that stay on the device: settings, marks, local records, each under a key.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

class Prefs {
 public:
  // Reads the file; until then values live in memory only. Of a damaged file the readable values stay; the others
  // come from the state before the last save, which lies beside it. If the file exists and can't be read at all,
  // it isn't touched: then this run saves nothing.
  static void Open(std::string path);
  // False when Open couldn't read the file, so that nothing is saved: the player should know.
  static bool IsKept();
  // Writes the changed values into the file. Values that other programs of this player have changed there
  // meanwhile are taken over. False when that failed: the old file is still there, and the next save tries again.
  static bool Save();

  // These answer `otherwise` when there is no such key, or when its value is of another type.
  static int32_t GetInt(std::string_view key, int32_t otherwise = 0);
  static std::string GetText(std::string_view key, std::string_view otherwise = {});
  static void SetInt(std::string_view key, int32_t value);
  static void SetText(std::string_view key, std::string_view value);
};
