/*
 * Loads a table of texts and a table of colours and joins them only when a text is asked for.
 * GetText looks up the colour of each mark at that moment, so the stored texts keep their marks
 * and the two tables may be loaded in either order.
 */
#include "game/text/skrip_text_config_mgr.h"

#include "base/text.h"
#include "config/rows/text.h"
#include "config/tables/b_res_bin_util.h"
#include "core/log/b_logger.h"
#include "core/resources/vq_resources.h"
#include "core/service/vq_platform.h"
#include "engine/text/colored.h"
#include "engine/text/shape.h"
#include "game/text/colour_marks.h"

namespace {

using Rows = std::optional<RowList<ResDef::SkripTextConfig>>;

// On computers texts may be tried out: those beside the program win over the packed ones, unless there are none.
Rows ReadTexts() {
  if (VqPlatform::IsPcPlatform() && !VqPlatform::IsEditorPlatform()) {
    const std::string path = "ResBin/SkripTextConfig.bytes";
    const std::optional<std::string> beside = VqResources::LoadStreamAsset(path);
    std::string err;
    if (Rows rows =
            beside ? BResBinUtil::ReadResListFromData<ResDef::SkripTextConfig>(path, *beside, err) : Rows())
      return rows;
  }
  // Reached on other platforms, in the editor, and when the file beside the program is absent or
  // gives no list.
  return BResBinUtil::ReadResBin<ResDef::SkripTextConfig>("Config/ResBin/SkripTextConfig");
}

}  // namespace

std::optional<std::string> SkripTextConfigMgr::GetText(int32_t strID) const {
  const TextConfigItem* item = m_TextConfigs.Find(strID);
  if (!item) return std::nullopt;
  return ReplaceColourMarks(item->Text, [this](std::string_view number, std::string_view text) {
    uint32_t id = 0;
    // A number without a colour costs only the colour: if the table has just 3, "<cid=4>x</cid>"
    // becomes "x".
    const Color* colour = ParseNumber(number, id) ? m_colorCfgs.Find(id) : nullptr;
    return colour ? Colored(*colour, text) : std::string(text);
  });
}

void SkripTextConfigMgr::LoadConfig() {
  // Emptied before the read, so texts that the new table lacks don't linger; after a failed read
  // there are none.
  m_TextConfigs.Clear();
  if (const Rows texts = ReadTexts()) {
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
