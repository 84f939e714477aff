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

Ref<ButtonTipTitleConfirmUIParam> MakeSaveQuestion(Delegate<void()> drop, Delegate<void()> save) {
  constexpr int32_t kSave = 21150159, kStay = 20360006, kYes = 20360005, kDrop = 21006056;
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_content = G::R(kSave);
  question->m_btnNum = 3;
  question->m_arrBtnName = {G::R(kStay), G::R(kDrop), G::R(kYes)};
  question->m_arrBtnIcon = {"", "btn_quiet", "btn_green"};
  question->SetClickAction(1, std::move(drop));
  question->SetClickAction(2, std::move(save));
  return question;
}
