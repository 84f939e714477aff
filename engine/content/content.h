// The folder with the game's pictures, fonts, sounds and texts, and the list of what was asked for and isn't
// there.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/list.h"

class Content {
 public:
  // "content" in the working folder unless set.
  static void SetFolder(std::string folder);
  static std::string Path(std::string_view inside);
  // The whole file, or nothing when it can't be read.
  static std::optional<std::string> Read(std::string_view inside);
  // The names of the files in a folder that end in `ending`, without it, sorted.
  static List<std::string> Names(std::string_view folder, std::string_view ending);

  // One line for each missing thing, however often it is asked for: "picture gold_frame".
  static void ReportMissing(std::string_view kind, std::string_view name);
  static const List<std::string>& Missing();
};
