#include "client/login/main_login_ui.h"

#include "base/text.h"
#include "client/audio/audio_sys.h"
#include "client/login/age_tips_ui.h"
#include "client/login/game_notify_ui.h"
#include "client/login/login_sys.h"
#include "client/login/server_selector_ui.h"
#include "client/login/user_privacy_ui.h"
#include "core/language/localization_manager.h"
#include "core/log/vq_logger.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/package/qex_platform.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/vq_web_view.h"
#include "engine/platform/platform.h"
#include "game/data/data_center_sys.h"
#include "game/data/platform_config_mgr.h"
#include "game/event/ILoginUI.h"
#include "game/net/game_client.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr uint32_t kStartGameEffect = 147;
constexpr uint32_t kVisitors = 29;
constexpr int32_t kUsualNote = 20020068;
constexpr int32_t kCommunityTW = 21004001;
constexpr int32_t kCommunityUS = 21004002;
constexpr int32_t kServiceUS = 21004003;

bool IsArea(LocalAreaType area) { return BaseConfigInfo::LocalAreaType == area; }

// A single server that is only for reviewers of the game doesn't count.
bool HasServers() {
  const List<WorldInfo>& worlds = WorldDir().worldList();
  return !worlds.empty() && !(worlds.Count() == 1 && worlds[0].ispingshen == 1);
}

bool NeedsAgreement() { return VqQexLib::NeedShowUserPrivcy() || LoginSys::Instance().CheckNeedUserPrivacy(); }
}  // namespace

void MainLoginUI::BindMemberProperty() {
  CreateUIEffect(kStartGameEffect, m_tfLoadingEffStart);
  CreateUISpine(*this, kVisitors, m_tfLoadingEffBg);
  m_btnSelectSrv->SetActive(false);
  m_btnSwitchAccount->SetActive(!QexPlatform::IsSDKVersion() || VqQexLib::SupportSwitchAccount());
  m_accountLogin = CreateWidget<AccountLoginWidget>("m_rectContainer/SwitchActFrame", false);
  FindChild("m_rectContainer/userPrivcy")->SetActive(NeedsAgreement());
  SetAgreeUserPrivacy(LoginSys::Instance().IsAgreeUserPrivacy());
  m_btnFaceBook->SetActive(false);
  m_goContainer->SetActive(!IsArea(LocalAreaType::US));
  m_toggle->SetActive(!IsArea(LocalAreaType::US));
}

void MainLoginUI::RegisterEvent() {
  AddUIEvent<&MainLoginUI::SetEnterBtnGrayOrNot>(ILoginUI_Event::OnSetEnterBtnState);
  AddUIEvent<&MainLoginUI::OnDirLoadSuccess>(ILoginUI_Event::OnLoadDirSuccess);
  AddUIEvent<&MainLoginUI::RefreshSrvInfo>(ILoginUI_Event::OnCurrDirChanged);
  AddUIEvent<&MainLoginUI::OnAuthFailed>(ILoginUI_Event::OnAuthFailed);
  AddUIEvent<&MainLoginUI::OnAuthLogout>(ILoginUI_Event::OnAuthLogout);
}

void MainLoginUI::OnCreate() {
  VqPlatform::OnGameAppLoaded();
  SetFit(m_rectContainer, true, 0, true, 0);
  ShowSideButtons();
  RefreshSrvInfo();
  if (!GameClient::Instance().IsEntered()) {
    m_autoLoginTimer = After<&MainLoginUI::DoAutoLogin>("auto login", 0.2f);
  }
  std::string version = BaseConfigInfo::Version();
  m_textVersion->SetText(version.empty() ? "null" : version);
  ShowPictures();
  bool isTranslated = LocalizationManager::Instance().NeedTranslate();
  FindChild("m_rectContainer/imgBottom")->SetActive(!isTranslated);
  m_btnAgeTips->SetActive(!isTranslated);
  ShowBottomText();
}

void MainLoginUI::OnVisible() {
  constexpr int32_t kMusic = 1;
  AudioSys::GameMgr().PlayBmg(kMusic);
}

void MainLoginUI::ShowPictures() {
  m_imgLogo->SetActive(UISpriteHelper::SetReleaseLogo(m_imgLogo, "logo", true));
  m_imgBg->SetActive(UISpriteHelper::SetReleaseLogo(m_imgBg, "login"));
}

void MainLoginUI::ShowBottomText() {
  int32_t textId = BaseConfigInfo::AnnotationTextID;
  if (!MiniGameLib::IsMiniGame()) {
    // One channel always shows the usual note, whatever its SDK says.
    bool isOwn = ParseNumber(VqQexLib::GetSdkCfg("AnnotationTextID"), textId) &&
                 PlatformConfigMgr::Instance().DirChannelName() != PlatformNameDefine::PLATFORM_NAME_MAILIANG;
    if (!isOwn) textId = kUsualNote;
  }
  m_textBottom->SetText(G::R(textId));
}

void MainLoginUI::OnDestroy() {
  UISpriteHelper::CancelSetTexture(m_imgLogo);
  UISpriteHelper::CancelSetTexture(m_imgBg);
  // He may be let in while he looks at one of these.
  UISys::Mgr().CloseWindow<UserPrivacyUI>();
  UISys::Mgr().CloseWindow<AgeTipsUI>();
  UISys::Mgr().CloseWindow<ServerSelectorUI>();
  UISys::Mgr().CloseWindow<GameNotifyUI>();
  VqWebView::CloseWebView();
}

void MainLoginUI::OnDirLoadSuccess() {
  ShowSideButtons();
  RefreshSrvInfo();
  m_btnSelectSrv->SetActive(true);
  if (!MiniGameLib::IsMiniGame() || !QexPlatform::IsSDKVersion() || WorldDir().IsWhiteFlag()) return;
  SetAgreeUserPrivacy(WorldDir().GetPrivacyState());
  if (std::exchange(DataCenterSys::Instance().IsNeedAutoLogin, false)) DoClickLogin(true);
}

void MainLoginUI::RefreshSrvInfo() {
  Ptr<const WorldInfo> world = WorldDir().GetWorldInfo(WorldDir().SelectWorldId());
  if (!world) return;
  UISpriteHelper::SetSprite(m_imgSrvState, world->StateIconName());
  m_textSrvName->SetText(world->name);
  GameEvent::Get<ILoginUI>().OnSetEnterBtnState(world->IsGray());
}

void MainLoginUI::SetEnterBtnGrayOrNot(bool isGray) {
  UISpriteHelper::SetGray(m_btnStart->GetNode()->Get<Image>(), isGray);
  m_tfLoadingEffStart->SetActive(!isGray);
}

void MainLoginUI::SetAgreeUserPrivacy(bool agree) {
  m_agreedUserPrivcy = agree;
  m_toggle->SetIsOnSilently(agree);
}

void MainLoginUI::OnToggleChange(bool agree) {
  m_agreedUserPrivcy = agree;
  LoginSys::Instance().SetAgreeUserPrivacy(agree);
}

void MainLoginUI::OnAuthFailed() {
  if (!VqQexLib::IsSDKVersion()) m_accountLogin->Show(true);
}

void MainLoginUI::OnAuthLogout() {
  m_btnSelectSrv->SetActive(false);
  if (VqQexLib::IsSDKVersion()) return;  // the platform asks for the account
  // Who only changes the server is let in again; who has left his account chooses one.
  if (DataCenterSys::Instance().CurrAccount.m_uin == 0) EndTimer(m_autoLoginTimer);
  if (!UISys::Mgr().GetUIWindowByType("GameNotifyUI")) m_accountLogin->Show(true);
}

void MainLoginUI::ShowSideButtons() {
  bool isUS = IsArea(LocalAreaType::US);
  m_btnFaceBook->SetActive(HasServers() && (isUS || IsArea(LocalAreaType::TW)));
  m_btnKeFu->SetActive(HasServers() && isUS && !MiniGameLib::IsHWGame());
}

void MainLoginUI::OnClickSelectSrvBtn() {
  if (WorldDir().worldList().Count() <= 1) return;
  UISys::Mgr().ShowWindowAsync<ServerSelectorUI>([](Handle<ServerSelectorUI> window) {
    // With an action the chosen server stays chosen after the list of servers is loaded again.
    window->Init(Delegate<void()>::Fn(&LoginSys::Instance(), [] {}));
  });
}

void MainLoginUI::ShowAgreement(const std::string& page) {
  if (VqQexLib::NeedShowUserPrivcy()) return VqQexLib::ShowUserPrivcyView(page);
  if (LoginSys::Instance().CheckNeedUserPrivacy()) LoginSys::Instance().LoadUserPrivacy(page);
}

void MainLoginUI::OnClickSwitchAccountBtn() {
  constexpr int32_t kSwitchAccount = 13;
  if (!QexPlatform::IsSDKVersion()) {
    AccountAuthMgr& auth = DataCenterSys::Instance().AuthMgr();
    // Who has left his account and closed the frame gets it back here; the start button lets the old one in.
    return auth.IsAuthSuccess() ? auth.OnPlatformLogout() : m_accountLogin->Show(true);
  }
  if (BaseConfigInfo::IsOtherAreaType()) return VqQexLib::DealMessage(kSwitchAccount, "");
  VqQexLib::GameToPlatformLogout();
}

void MainLoginUI::OnClickNotifyBtn() {
  if (!m_accountLogin->Visible()) LoginSys::Instance().LoadNotify(true);
}

void MainLoginUI::OnClickFaceBookBtn() {
  if (IsArea(LocalAreaType::TW)) Platform::Get().OpenAddress(G::R(kCommunityTW));
  if (IsArea(LocalAreaType::US)) Platform::Get().OpenAddress(G::R(kCommunityUS));
}

void MainLoginUI::OnClickKeFuBtn() {
  if (IsArea(LocalAreaType::US)) Platform::Get().OpenAddress(G::R(kServiceUS));
}

void MainLoginUI::OnClickAgeTipsBtn() { UISys::Mgr().ShowWindowAsync<AgeTipsUI>(); }

void MainLoginUI::OnClickShowXgDirPathBtn() {
  VqLogger::Warning("Xg_Dir fullPath: {0}", WorldDir().m_dirFullPath);
}
