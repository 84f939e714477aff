/*
 * Keeps the emoji of all rich texts under the bracketed text that messages hold, and makes links
 * through whichever creator is set at that moment.
 */
#include "ui/rich_text/rich_text_cfg_helper.h"

#include <algorithm>

// Frames come in any order: each takes its place among those that are there.
void ExpressionFrameData::AddOneFrameIcon(int32_t frameIdx, std::string icon) {
  // The clamp keeps the insert inside the list: frame 5 goes to place 0 of an empty one. 64 bits
  // keep the subtraction from overflowing.
  auto place = std::clamp<int64_t>(int64_t{frameIdx} - 1, 0, static_cast<int64_t>(m_listFrameIcon.size()));
  m_listFrameIcon.insert(m_listFrameIcon.begin() + place, std::move(icon));
}

void RichTextCfgHelper::AddExpressData(const std::string& format, std::string iconName, int32_t frameNo) {
  s_dicExpression[format].AddOneFrameIcon(frameNo, std::move(iconName));
}

std::unique_ptr<IQexLinkParam> RichTextCfgHelper::CreateLinkParam(const std::string& formatString,
                                                                  const std::any& parmValue) {
  if (!LinkParamCreator) return nullptr;
  std::unique_ptr<IQexLinkParam> link = LinkParamCreator->CreateParam();
  link->InitParam(formatString, parmValue);
  return link;
}
