// Where the battle's tables come from. The battle itself opens no files.
#pragma once

#include <string>

namespace BattleCore {

// What becomes of a row that names a missing one, and of a skill that can't be read. Who makes tables wants to
// know at once; those that came by an update serve as far as they go, and whoever looks a missing row up finds
// none.
enum class TableFaults { Refuse, Report };

class ConfigSource {
 public:
  virtual ~ConfigSource() = default;
  // The bytes of "MonsterCfg", "LevelWaveConfig/LevelWaveConfig12" or "SkillDisp/101"; none when there is no such
  // file. Battles on several threads may ask at the same time.
  virtual std::string Load(const std::string& name) const = 0;
};

}  // namespace BattleCore
