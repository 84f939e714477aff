// Where the lines of a battle go: the client's log, a test, or nowhere. Nothing comes back, so no battle can
// depend on who listens.
#pragma once

#include <string>

namespace BattleCore {

enum class ReportLevel { Info, Warning, Error, Fatal };

class Reporter {
 public:
  virtual ~Reporter() = default;
  // Never throws. A fatal line tells of broken data; play goes on, and what can't go on throws a GameError.
  virtual void Report(ReportLevel level, const std::string& text) = 0;
  // An error that was caught: the place, and what the error said.
  virtual void ReportException(const std::string& place, const std::string& message) = 0;
};

}  // namespace BattleCore
