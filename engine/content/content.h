// The folder with the game's pictures, fonts, sounds and texts, and a list of the files that the game has asked
// for and that don't exist.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/delegate.h"
#include "base/list.h"

class Content {
 public:
  // "content" in the working folder unless set.
  static void SetFolder(std::string folder);
  static std::string Path(std::string_view inside);
  // The whole file, or nothing when there is none. The name may come from a table or a server.
  static std::optional<std::string> Read(std::string_view inside);
  // From now on `source` is asked for a file before the folder: a client with packed assets has its files there.
  using Source = Delegate<std::optional<std::string>(const std::string&)>;
  static void UseSource(Source source);
  // Raised by UseSource. The new source may have other files of the same names, so kept ones have to be read anew.
  static inline Event<> OnNewSource;

  // Adds a line such as "picture gold_frame" to the list of missing files, unless it is there already.
  static void ReportMissing(std::string_view kind, std::string_view name);
  static const List<std::string>& Missing();
};
