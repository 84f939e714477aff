// Takes the lines that a battle reports: for the client's log, for a test, or to drop them. It returns nothing, so
// no battle can depend on it.
#pragma once

#include <string>

namespace BattleCore {

enum class ReportLevel { Info, Warning, Error, Fatal };

class Reporter {
 public:
  virtual ~Reporter() = default;
  // Must not throw. A fatal line means broken data; the battle goes on, or throws a GameError if it can't.
  virtual void Report(ReportLevel level, const std::string& text) = 0;
  // Reports an error that was caught: where, and its message.
  virtual void ReportException(const std::string& place, const std::string& message) = 0;
};

}  // namespace BattleCore
