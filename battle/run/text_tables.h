// The battle's tables from a folder of texts: MonsterCfg.txt is the table of MonsterCfg rows.
#pragma once

#include "battle/config/config_source.h"
#include "battle/record/start_level_param.h"

namespace BattleCore {

class TextTables : public ConfigSource {
 public:
  explicit TextTables(std::string folder) : m_folder(std::move(folder)) {}
  // Raises a GameError that names each faulty line.
  std::string Load(const std::string& name) const override;

 private:
  std::string m_folder;
};

StartLevelParam ReadStartParam(const std::string& file);

}  // namespace BattleCore
