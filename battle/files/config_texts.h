// Tables that are written into a test, file by file. Those without which no battle can run are there already.
//   ConfigTexts texts{{"MonsterCfg", "MonsterID\tHp\n7\t50"}};
//   ConfigSet config(texts);
#pragma once

#include <map>

#include "battle/config/config_source.h"

namespace BattleCore {

class ConfigTexts : public ConfigSource {
 public:
  ConfigTexts(std::initializer_list<std::pair<const std::string, std::string>> texts);

  std::string Load(const std::string& name) const override;
  void SetText(const std::string& name, const std::string& text);
  void SetBytes(const std::string& name, std::string bytes) { m_files[name] = std::move(bytes); }

 private:
  std::map<std::string, std::string> m_files;
};

}  // namespace BattleCore
