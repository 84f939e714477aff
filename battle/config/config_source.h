// Where the battle's tables come from. The battle itself opens no files.
#pragma once

#include <string>

namespace BattleCore {

class ConfigSource {
 public:
  virtual ~ConfigSource() = default;
  // The bytes of "MonsterCfg", "LevelWaveConfig/LevelWaveConfig12" or "SkillDisp/101"; none when there is no such
  // file. Battles on several threads may ask at the same time.
  virtual std::string Load(const std::string& name) const = 0;
};

}  // namespace BattleCore
