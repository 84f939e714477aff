/*
 * Keeps files in memory, packed as soon as they are set, so that Load only has to look them up.
 */
#include "battle/files/config_texts.h"

#include "battle/files/config_folder.h"
#include "schema/tables/table_text.h"

namespace BattleCore {

ConfigTexts::ConfigTexts(std::initializer_list<std::pair<const std::string, std::string>> texts) {
  // Just a header line, so the table has no rows. It is set first so that a BuffConfig in `texts`
  // can replace it.
  SetText("BuffConfig", "BuffID");
  for (const auto& [name, text] : texts) SetText(name, text);
}

std::string ConfigTexts::Load(const std::string& name) const {
  const auto file = m_files.find(name);
  return file == m_files.end() ? std::string() : file->second;
}

void ConfigTexts::SetText(const std::string& name, const std::string& text) {
  const ProtoBase::RecordTable* table = FileRecord(name);
  if (!table) throw GameError("no file is called " + name);
  m_files[name] = PackFile(*table, name, text);
}

}  // namespace BattleCore
