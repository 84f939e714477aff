#include "game/update/startup_text.h"

#include "base/text.h"
#include "config/tables/b_res_bin_util.h"
#include "core/log/b_logger.h"

StartupTextConfigMgr::StartupTextConfigMgr() {
  auto rows = BResBinUtil::ReadResBin<ResDef::SkripTextConfig>("Config/ResBin/StartupTextConfig");
  if (!rows) BLogger::Warning("read startup text config failed");
  if (!rows) return;
  for (Ptr<const ResDef::SkripTextConfig> row : *rows) m_TextConfigs[row->ID] = row;
}

std::string StartupTextConfigMgr::GetText(uint32_t textId) {
  Ptr<const ResDef::SkripTextConfig> row = Instance().m_TextConfigs.Get(textId);
  return row ? row->Content : "";
}

std::string StartupTextConfigMgr::Fill(uint32_t textId, std::span<const FormatArg> arguments) const {
  Ptr<const ResDef::SkripTextConfig> row = m_TextConfigs.Get(textId);
  if (!row || row->ArgNum != static_cast<int32_t>(arguments.size())) return "";
  return Replace(FormatList(row->Content, arguments), "\\n", "\n");
}
