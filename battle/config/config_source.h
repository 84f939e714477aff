// Gives the battle the bytes of its tables, because the battle itself opens no files.
#pragma once

#include <string>

namespace BattleCore {

// What happens when a row names another one that doesn't exist, or when a skill can't be read. Refuse: an error,
// for people who make tables. Report: a line in the log, for tables that came by an update: the battle uses what
// is there, and a missing row isn't found.
enum class TableFaults { Refuse, Report };

class ConfigSource {
 public:
  virtual ~ConfigSource() = default;
  // The bytes of "MonsterCfg", "LevelWaveConfig/LevelWaveConfig12" or "SkillDisp/101"; empty when there is no such
  // file. Battles may call it on several threads at the same time.
  virtual std::string Load(const std::string& name) const = 0;
};

}  // namespace BattleCore
