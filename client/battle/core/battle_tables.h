// Reads the battle's tables from the game's assets, and writes the battle's lines to the game's log.
#pragma once

#include "battle/config/config_source.h"
#include "battle/frame/reporter.h"

class BattleTables : public BattleCore::ConfigSource {
 public:
  std::string Load(const std::string& name) const override;
};

class BattleLog : public BattleCore::Reporter {
 public:
  void Report(BattleCore::ReportLevel level, const std::string& text) override;
  void ReportException(const std::string& place, const std::string& message) override;
};
