// The battle's tables, skills and starts from a folder, for tools, tests and the battle runner. A file is either a
// text that people edit, such as "MonsterCfg.txt" or "SkillDisp/101.txt" (schema/tables/table_text.h shows both
// kinds), or a packed one with the ending ".bytes".
#pragma once

#include <vector>

#include "base/codec/record.h"
#include "battle/config/config_source.h"

namespace BattleCore {

class ConfigFolder : public ConfigSource {
 public:
  // Raises a GameError when the folder doesn't exist.
  explicit ConfigFolder(std::string folder);

  // Raises a GameError with the lines that have faults.
  std::string Load(const std::string& name) const override;
  // The names of all files.
  std::vector<std::string> Names() const;

 private:
  std::string m_folder;
};

// The type of rows in a file of this name: "LevelWaveConfig/LevelWaveConfig12" has rows of LevelWaveConfig. Null
// for unknown names.
const ProtoBase::RecordTable* FileRecord(const std::string& name);

// Reads a record from a text file, such as the StartLevelParam of a battle.
void ReadRecordFile(const std::string& path, const ProtoBase::RecordTable& table, void* record);
template <class T>
void ReadRecordFile(const std::string& path, T& record) {
  ReadRecordFile(path, T::kTable, &record);
}

}  // namespace BattleCore
