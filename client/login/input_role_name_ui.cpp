#include "client/login/input_role_name_ui.h"

#include "base/text.h"
#include "client/login/login_share_data.h"
#include "core/language/localization_manager.h"
#include "core/package/base_config_info.h"
#include "game/event/ILoginUI.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"

using Language = LocalizationManager::ResLanguageType;

namespace {
Language CurrentLanguage() { return LocalizationManager::Instance().CurrentLanguageType(); }

template <class... A>
bool Refuse(bool showTips, int32_t textId, const A&... arguments) {
  if (showTips) ShowTip(textId, arguments...);
  return false;
}
}  // namespace

int32_t InputRoleNameUI::GetStringLength(const std::string& text) {
  int32_t length = 0;
  std::string_view rest = text;
  for (char32_t code = utf::Next(rest); code; code = utf::Next(rest)) length += code < 0x80 && code != '?' ? 1 : 2;
  return length;
}

bool InputRoleNameUI::CheckRoleName(const std::string& name, bool showTips) {
  if (name.empty()) return Refuse(showTips, 20020011);
  bool hasSpace = name.find(' ') != name.npos;
  if (hasSpace && CurrentLanguage() == Language::RES_LANGUAGE_TYPE_VN) return Refuse(showTips, 20020056);
  int32_t max = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::RoleNameMaxLen);
  if (GetStringLength(name) <= max) return true;
  LocalAreaType area = BaseConfigInfo::LocalAreaType;
  bool isChinese = area == LocalAreaType::CN || area == LocalAreaType::TW;
  return Refuse(showTips, 20020012, isChinese ? max / 2 : max);
}

void InputRoleNameUI::RegisterEvent() {
  m_inputName->OnEnter.Add<&InputRoleNameUI::OnClickCommitBtn>(this);
  AddUIEvent<&InputRoleNameUI::OnRandomName>(ILoginUI_Event::UpdateRandomName);
}

void InputRoleNameUI::OnCreate() {
  Language language = CurrentLanguage();
  m_btnRandomName->SetActive(language != Language::RES_LANGUAGE_TYPE_KR &&
                             language != Language::RES_LANGUAGE_TYPE_VN &&
                             language != Language::RES_LANGUAGE_TYPE_JP);
  ShowBody();
  OnClickRandomNameBtn();
}

void InputRoleNameUI::OnClickRandomNameBtn() {
  m_replaceable = m_inputName->GetText();
  AskForName();
}

void InputRoleNameUI::AskForName() {
  LocalAreaType area = BaseConfigInfo::LocalAreaType;
  if (area == LocalAreaType::JP || area == LocalAreaType::VN) return;
  LoginShareData::Instance().ReqRandomName(m_selectBodyType);
}

void InputRoleNameUI::ChooseBody(bool on, RoleBodyType body) {
  if (on) {
    m_selectBodyType = body;
    AskForName();
  }
  ShowBody();
}

void InputRoleNameUI::OnRandomName(const std::string& name) {
  if (m_inputName->GetText() != m_replaceable) return;
  m_inputName->SetText(name);
  m_replaceable = m_inputName->GetText();
}

void InputRoleNameUI::ShowBody() {
  m_toggleMan->SetIsOnSilently(m_selectBodyType == RoleBodyType::ROLE_BODY_MALE);
  m_toggleFemale->SetIsOnSilently(m_selectBodyType == RoleBodyType::ROLE_BODY_FEMALE);
}

void InputRoleNameUI::OnClickCommitBtn() {
  const std::string& name = m_inputName->GetText();
  if (CheckRoleName(name, true)) LoginShareData::Instance().RequestCreate(m_selectBodyType, name);
}
