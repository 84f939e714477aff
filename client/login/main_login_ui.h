// The first window of the game: the choice of a server, the agreement, and the start button.
#pragma once

#include "client/login/account_login_widget.h"
#include "game/update/asset_ver_info.h"
#include "ui/window/ui_window.h"
#include "ui/window/way_out.h"

struct WorldInfo;

struct MainLoginUI : Bound<MainLoginUI, MainLoginUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NoneType; }
  bool IsFixedUI() override { return !HasWayOut(*this); }  // only the account's frame has one
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnVisible() override;
  void OnDestroy() override;

  void OnClickStartBtn() { DoClickLogin(false); }
  void OnClickSelectSrvBtn();
  void OnToggleChange(bool agree);
  void OnClickYonghuBtn() { ShowAgreement("user"); }
  void OnClickYinsiBtn() { ShowAgreement("yinsi"); }
  void OnClickSwitchAccountBtn();
  void OnClickNotifyBtn();
  void OnClickFaceBookBtn();
  void OnClickKeFuBtn();
  void OnClickAgeTipsBtn();
  void OnClickShowXgDirPathBtn();

 private:
  // `fromAuto`: called by the window itself, not by a tap.
  void DoClickLogin(bool fromAuto);
  void DoLogin(bool fromAuto);
  void DoAutoLogin() { DoLogin(true); }
  void StartAuth();
  // False when the server is closed for the player; he has been told why.
  bool MayEnter(const WorldInfo& world);
  bool AsksForUpdate(int32_t worldId);
  void ShowUpdateConfirm(Ref<AssetVerInfo> verInfo, bool upVersion);

  void OnDirLoadSuccess();
  void OnAuthFailed();
  void OnAuthLogout();
  void RefreshSrvInfo();
  void SetEnterBtnGrayOrNot(bool isGray);
  void SetAgreeUserPrivacy(bool agree);
  void ShowPictures();
  void ShowSideButtons();
  void ShowBottomText();
  void ShowAgreement(const std::string& page);

  Handle<AccountLoginWidget> m_accountLogin;
  Handle<GameTimer> m_autoLoginTimer;
  bool m_agreedUserPrivcy = false;
};
