// The settings that open from the player's head, and their small windows.
#pragma once

#include "config/rows/player_level.h"
#include "features/role/settings/settings_ui.h"
#include "game/player/player_data_base.h"
#include "ui/setting/setting_toole_item.h"
#include "ui/window/ui_window.h"

struct CommGiveLikeShowWidget;
struct PlayerHeadItem;

// The main settings window. It draws itself from the player's data when it is created and again on
// events; the small windows below are opened from its buttons.
struct PersonSettingUI : Bound<PersonSettingUI, PersonSettingUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;

  void OnClickFpsBtn();
  void OnClickChangeNameBtn();
  void OnClickCopyIdBtn();
  void OnClickExchangeBtn();
  void OnClickFeedbackBtn();
  void OnClickKeFuBtn();
  void OnClickSelectServBtn();
  void OnClickLogoutBtn();
  void OnClickCloseAccountBtn();

 private:
  void ShowHead();
  void ShowHeadPoint();
  void ShowPersonInfo();
  void ShowToggles();
  void ShowButtons();
  void OnClickHead();
  void OnNewBody();
  void OnRefuseStrangers(bool refuses);
  static void DeleteAccount();

  // Both widgets are created in OnCreate, and the drawing methods use them without a test.
  Handle<PlayerHeadItem> m_playerHeadItem;
  Handle<CommGiveLikeShowWidget> m_likes;
  // In the order of the rows in ShowToggles; index 0 is the row for team invitations.
  std::vector<Handle<SettingTooleItem>> m_toolsItemList;
  // Counts taps on the hidden button, not frames, and starts at 0 with each new window.
  int32_t m_showFrameCount = 0;
};

// Another name, another body, or both.
struct ChangePlayerInfoUI : Bound<ChangePlayerInfoUI, ChangePlayerInfoUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;

  void OnClickRandomBtn();
  void OnClickChangeInfoBtn();
  // Both toggles lead to Choose and pass isOn along, so that it can tell switching on from
  // switching off.
  void OnToggleMaleChange(bool isOn) { Choose(isOn, RoleBodyType::ROLE_BODY_MALE); }
  void OnToggleFemaleChange(bool isOn) { Choose(isOn, RoleBodyType::ROLE_BODY_FEMALE); }

 private:
  void Choose(bool isOn, RoleBodyType body);
  void ShowBody();
  void ShowPrice();
  // Only fills the input field; the name isn't sent until he confirms it.
  void OnRandomName(const std::string& name) { m_inputNode->SetText(name); }

  // Male until something else is chosen or set.
  RoleBodyType m_selectSex = RoleBodyType::ROLE_BODY_MALE;
};

// Takes a gift code; the input keeps only letters and digits, and what is left is sent.
struct ExChangeGiftUI : Bound<ExChangeGiftUI, ExChangeGiftUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;
  void OnDestroy() override;
  void OnClickExchangeBtn();
};

// Unlike the other windows here, it keeps the modal type of its base.
struct FeedBackUI : Bound<FeedBackUI, FeedBackUIView, UIWindow> {
  void OnClickSendBtn();
};
