#include "game/event/button_tip_title_confirm_ui_param.h"

#include "core/log/vq_logger.h"
#include "game/text/text_config_mgr.h"

ButtonTipTitleConfirmUIParam::ButtonTipTitleConfirmUIParam() {
  m_arrBtnName = {G::R(texts::kCancel), G::R(texts::kOk), ""};
}

ButtonTipTitleConfirmUIParam::ButtonTipTitleConfirmUIParam(std::string content, std::string title,
                                                           std::string smallTipsContent)
    : m_content(std::move(content)),
      m_title(std::move(title)),
      m_smallTipsContent(std::move(smallTipsContent)),
      m_btnNum(1) {
  m_arrBtnName[0] = G::R(texts::kOk);
}

void ButtonTipTitleConfirmUIParam::SetClickAction(int32_t btnIndex, Delegate<void()> clickAction) {
  if (btnIndex < 0 || btnIndex >= m_btnNum || btnIndex >= kMostButtons) {
    return VqLogger::EditorFatal("invalid btn index: {0},  btn count: {1}", btnIndex, m_btnNum);
  }
  m_arrBtnAction[btnIndex] = std::move(clickAction);
}

void ButtonTipTitleConfirmUIParam::LetSkip(std::string_view tag) {
  m_showOnceTag = tag;
  m_defaultIsOn = false;
}
