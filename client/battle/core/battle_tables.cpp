/*
 * Load gives an empty string when neither the plain name nor the one with .bytes can be read, so a
 * missing table raises nothing here. Report hands each level to its own BLogger call.
 */
#include "client/battle/core/battle_tables.h"

#include "config/tables/table_file.h"
#include "core/log/b_logger.h"
#include "core/service/vq_bugly.h"

std::string BattleTables::Load(const std::string& name) const {
  const std::string path = "Config/ResBin_fp/" + name;
  std::optional<std::string> bytes = TableFile::Read(path);
  if (!bytes) bytes = TableFile::Read(path + ".bytes");  // in the build folder files keep their ending
  return bytes.value_or("");
}

void BattleLog::Report(BattleCore::ReportLevel level, const std::string& text) {
  using enum BattleCore::ReportLevel;
  switch (level) {
    case Info: return BLogger::Info("{0}", text);
    case Warning: return BLogger::Warning("{0}", text);
    case Error: return BLogger::Error("{0}", text);
    case Fatal: return BLogger::ReportFatal("{0}", text);
  }
}

void BattleLog::ReportException(const std::string& place, const std::string& message) {
  // Goes to the log as a warning, too, not only to VqBugly.
  BLogger::Warning("{0}\n{1}", place, message);
  VqBugly::ReportException(place, message, "");
}
