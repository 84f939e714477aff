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
  // Raises a GameError when there is no such folder.
  explicit ConfigFolder(std::string folder);

  // Raises a GameError that names the lines at fault.
  std::string Load(const std::string& name) const override;
  // All files, by name.
  std::vector<std::string> Names() const;

 private:
  std::string m_folder;
};

// What lies in a file of this name: "LevelWaveConfig/LevelWaveConfig12" holds LevelWaveConfig rows. Null for
// others.
const ProtoBase::RecordTable* FileRecord(const std::string& name);

// One record from a text file, such as the StartLevelParam of a battle.
void ReadRecordFile(const std::string& path, const ProtoBase::RecordTable& table, void* record);
template <class T>
void ReadRecordFile(const std::string& path, T& record) {
  ReadRecordFile(path, T::kTable, &record);
}

}  // namespace BattleCore
