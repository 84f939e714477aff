/*
 * Serves the battle's files from a folder, by names without an ending. Load looks for a text first
 * and packs it with the table that FileRecord finds for the name, so a text and a ".bytes" file
 * both reach the caller as packed bytes. Nothing is cached: a later Load sees a file that was
 * edited meanwhile.
 */
#include "battle/files/config_folder.h"

#include <algorithm>
#include <filesystem>

#include "base/file.h"
#include "base/format.h"
#include "battle/config/records.h"
#include "battle/display/skill_disp.h"
#include "schema/tables/table_text.h"

namespace BattleCore {

namespace fs = std::filesystem;

const ProtoBase::RecordTable* FileRecord(const std::string& name) {
  // Without a '/' find returns npos, and substr then keeps the whole name.
  const std::string kind = name.substr(0, name.find('/'));
  return kind == "SkillDisp" ? &SkillDispData::kTable : FindRecord(kind);
}

ConfigFolder::ConfigFolder(std::string folder) : m_folder(std::move(folder)) {
  if (!fs::is_directory(m_folder)) throw GameError(Format("there is no folder {0}", m_folder));
}

std::string ConfigFolder::Load(const std::string& name) const {
  const std::string path = m_folder + "/" + name;
  const ProtoBase::RecordTable* table = FileRecord(name);
  // A text whose name has no known table is passed over. If there is no ".bytes" file either, the
  // result is an empty string, not an error.
  if (table && fs::exists(path + ".txt")) {
    return PackFile(*table, path + ".txt", OpenedFile(path + ".txt").ReadAll());
  }
  return fs::exists(path + ".bytes") ? OpenedFile(path + ".bytes").ReadAll() : std::string();
}

std::vector<std::string> ConfigFolder::Names() const {
  std::vector<std::string> names;
  for (const auto& entry : fs::recursive_directory_iterator(m_folder)) {
    fs::path path = entry.path();
    if (path.extension() != ".txt" && path.extension() != ".bytes") continue;
    names.push_back(fs::relative(path.replace_extension(), m_folder).generic_string());
  }
  // Directories are walked in an unspecified order, so only sorting makes the list repeatable.
  std::sort(names.begin(), names.end());
  return names;
}

void ReadRecordFile(const std::string& path, const ProtoBase::RecordTable& table, void* record) {
  ReadRecord(table, path, OpenedFile(path).ReadAll(), record);
}

}  // namespace BattleCore
