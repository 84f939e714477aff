#include "game/event/common_button_tip_ui_param.h"

#include "game/text/text_config_mgr.h"

CommonButtonTipUIParam::CommonButtonTipUIParam(std::string content, std::string title)
    : CommonButtonTipUIParam(std::move(content), std::move(title), G::R(texts::kOk), {}) {}

CommonButtonTipUIParam::CommonButtonTipUIParam(std::string content, std::string title, std::string btnName,
                                               Delegate<void()> cb) {
  Content = std::move(content);
  Title = std::move(title);
  BtnName[0] = std::move(btnName);
  BtnColor[0] = CommonButtonColor::ORANGE;
  BtnAction[0] = std::move(cb);
}

Ref<CommonButtonTipUIParam> MakeQuestion(std::string content, std::string title) {
  auto question = MakeRef<CommonButtonTipUIParam>(std::move(content), std::move(title));
  question->BtnName = {G::R(texts::kCancel), G::R(texts::kOk)};
  question->BtnColor = {CommonButtonColor::BLUE, CommonButtonColor::ORANGE};
  return question;
}
