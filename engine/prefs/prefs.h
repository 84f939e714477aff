// Small values that stay on the device: settings, marks, local records, each under a key.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

class Prefs {
 public:
  // Reads the file; until then values live in memory only. Of a damaged one stays what can be read, the rest comes
  // from the state before the last save, which lies beside it. A file that is there and can't be read at all is
  // left alone: then nothing of this run is kept.
  static void Open(std::string path);
  // False after such an Open: the player should know.
  static bool IsKept();
  // Writes what has changed into the file, where other programs of this player may have changed other values; they
  // are here afterwards, too. False when that failed: the old file is still there, and the next save tries again.
  static bool Save();

  // `otherwise` when there is no such key or its value is of another kind.
  static int32_t GetInt(std::string_view key, int32_t otherwise = 0);
  static float GetFloat(std::string_view key, float otherwise = 0);
  static std::string GetText(std::string_view key, std::string_view otherwise = {});
  static void SetInt(std::string_view key, int32_t value);
  static void SetFloat(std::string_view key, float value);
  static void SetText(std::string_view key, std::string_view value);

  static bool Has(std::string_view key);
  static void Remove(std::string_view key);
  static void Clear();
};
