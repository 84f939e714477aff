/*
 * Turns the text of a file into the packed form of its table, or into the record of parameters
 * that starts a level.
 */
#include "battle/run/text_tables.h"

#include <filesystem>

#include "base/file.h"
#include "battle/config/records.h"
#include "schema/tables/table_text.h"

namespace BattleCore {

std::string TextTables::Load(const std::string& name) const {
  const std::string file = m_folder + "/" + name + ".txt";
  const ProtoBase::RecordTable* table = FindRecord(name);
  // An unknown table name and a missing file both give an empty string.
  if (!table || !std::filesystem::exists(file)) return {};
  return PackFile(*table, file, OpenedFile(file).ReadAll());
}

StartLevelParam ReadStartParam(const std::string& file) {
  StartLevelParam param;
  ReadRecord(StartLevelParam::kTable, file, OpenedFile(file).ReadAll(), &param);
  return param;
}

}  // namespace BattleCore
