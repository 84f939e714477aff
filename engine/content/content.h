// The folder with the game's pictures, fonts, sounds and texts, and the list of what was asked for and isn't
// there.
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
  // Asked before the folder, from now on: the client that runs from packed assets finds its files there.
  using Source = Delegate<std::optional<std::string>(const std::string&)>;
  static void UseSource(Source source);
  // Another source may have other files of the same names: whoever keeps what he has read reads it anew.
  static inline Event<> OnNewSource;

  // One line for each missing thing, however often it is asked for: "picture gold_frame".
  static void ReportMissing(std::string_view kind, std::string_view name);
  static const List<std::string>& Missing();
};
