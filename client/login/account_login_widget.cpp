#include "client/login/account_login_widget.h"

#include "core/package/mini_game_lib.h"
#include "game/data/data_center_sys.h"
#include "game/event/ILoginUI.h"
#include "game/save/save_records.h"
#include "game/text/tips.h"

void AccountLoginWidget::RegisterEvent() { AddUIEvent<&AccountLoginWidget::Hide>(ILoginUI_Event::OnAuthSuccess); }

void AccountLoginWidget::OnCreate() {
  m_inputUser->SetText(Saved<QuickAuthSaveData>().m_uuid.value_or(""));
  m_inputPwd->SetText(Saved<QuickAuthSaveData>().m_pwd.value_or(""));
  m_inputPwd->OnEnter.Add<&AccountLoginWidget::OnClickLoginBtn>(this);
  constexpr int32_t kLoginScene = 7001;
  if (MiniGameLib::IsDyGame()) MiniGameLib::Host().ReportScene(kLoginScene);
}

bool AccountLoginWidget::LoginAgain() {
  std::string user = Saved<QuickAuthSaveData>().m_uuid.value_or("");
  if (user.empty()) return false;
  DataCenterSys::Instance().AuthMgr().RequestAuth(user, Saved<QuickAuthSaveData>().m_pwd.value_or(""));
  return true;
}

// Whether something is typed into the field. If not, a tip shows the field's hint.
static bool IsFilled(const Input& field) {
  if (field.GetText().empty()) ShowTip(field.GetNode()->Find("Hint")->GetAll<Text>(true).front()->GetText());
  return !field.GetText().empty();
}

void AccountLoginWidget::OnClickLoginBtn() {
  if (!IsFilled(*m_inputUser) || !IsFilled(*m_inputPwd)) return;
  std::string user = m_inputUser->GetText();
  std::string password = m_inputPwd->GetText();
  AccountAuthMgr& auth = DataCenterSys::Instance().AuthMgr();
  // The one before is left, also if the service doesn't answer: else he would get into its game.
  if (auth.IsAuthSuccess() && user != Saved<QuickAuthSaveData>().m_uuid) auth.OnLogoutSuccess(true);
  Saved<QuickAuthSaveData>().m_uuid = user;
  Saved<QuickAuthSaveData>().m_pwd = password;
  Saved<QuickAuthSaveData>().Save();
  auth.RequestAuth(user, password);
}
