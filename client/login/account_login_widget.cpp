#include "client/login/account_login_widget.h"

#include "core/package/mini_game_lib.h"
#include "game/data/data_center_sys.h"
#include "game/event/ILoginUI.h"
#include "game/save/save_records.h"
#include "game/text/tips.h"

static QuickAuthSaveData& Record() { return ClientSaveData::Instance().GetSaveData<QuickAuthSaveData>(); }

void AccountLoginWidget::RegisterEvent() { AddUIEvent<&AccountLoginWidget::Hide>(ILoginUI_Event::OnAuthSuccess); }

void AccountLoginWidget::OnCreate() {
  m_inputUser->SetText(Record().m_uuid.value_or(""));
  m_inputPwd->SetText(Record().m_pwd.value_or(""));
  m_inputPwd->OnEnter.Add<&AccountLoginWidget::OnClickLoginBtn>(this);
  constexpr int32_t kLoginScene = 7001;
  if (MiniGameLib::IsDyGame()) MiniGameLib::Host().ReportScene(kLoginScene);
}

bool AccountLoginWidget::LoginAgain() {
  std::string user = Record().m_uuid.value_or("");
  if (user.empty()) return false;
  DataCenterSys::Instance().AuthMgr().RequestAuth(user, Record().m_pwd.value_or(""));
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
  if (auth.IsAuthSuccess() && user != Record().m_uuid) auth.OnLogoutSuccess(true);
  Record().m_uuid = user;
  Record().m_pwd = password;
  Record().Save();
  auth.RequestAuth(user, password);
}
