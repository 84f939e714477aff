#include "game/text/skrip_text_config_mgr.h"

#include "base/text.h"
#include "config/rows/text.h"
#include "config/tables/b_res_bin_util.h"
#include "core/log/b_logger.h"
#include "engine/text/colored.h"
#include "engine/text/shape.h"
#include "game/text/colour_marks.h"

std::optional<std::string> SkripTextConfigMgr::GetText(int32_t strID) const {
  const TextConfigItem* item = m_TextConfigs.Find(strID);
  if (!item) return std::nullopt;
  return ReplaceColourMarks(item->Text, [this](std::string_view number, std::string_view text) {
    uint32_t id = 0;
    const Color* colour = ParseNumber(number, id) ? m_colorCfgs.Find(id) : nullptr;
    return colour ? Colored(*colour, text) : std::string(text);
  });
}

void SkripTextConfigMgr::LoadConfig() {
  m_TextConfigs.Clear();
  if (auto texts = BResBinUtil::ReadResBin<ResDef::SkripTextConfig>("Config/ResBin/SkripTextConfig")) {
    for (Ptr<const ResDef::SkripTextConfig> row : *texts) {
      const bool needReplace = row->Content.find("##") != std::string::npos;
      m_TextConfigs[static_cast<int32_t>(row->ID)] = {needReplace, row->ArgNum, row->Content};
    }
  } else {
    BLogger::Warning("read skrip text config failed");
  }
  if (auto colours = BResBinUtil::ReadResBin<ResDef::SkripColorConfig>("Config/ResBin/SkripColorConfig")) {
    for (Ptr<const ResDef::SkripColorConfig> row : *colours) {
      if (Color color; ParseColor(row->Color, color)) m_colorCfgs[row->ID] = color;
    }
  } else {
    BLogger::Warning("read skrip color config failed");
  }
}
