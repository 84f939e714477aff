// How strong somebody is, and how that changes.
#pragma once

#include "ui/popup/popup_ui.h"
#include "ui/window/tip_layer.h"
#include "ui/window/ui_window_widget.h"

class PlayerData;

struct CommonFightInfoWidget : Bound<CommonFightInfoWidget, CommonFightInfoWidgetView, UIWindowWidget> {
  void OnCreate() override;

  void UpdateFight(double fight, bool hasUnit);
  void RefreshPlayerFight(const Ref<PlayerData>& pd, bool isShowAllAttr);
  void SetAttrShowActive(bool isActive) { m_btnAttrShow->SetActive(isActive); }
  // Counts from the old value to the new one. The window closes `selfDestoryTime` seconds later; 0: it stays.
  void ShowChangeFightTween(uint64_t oldFight, uint64_t newFight, float selfDestoryTime);

  void OnClickAttrShowBtn();
  void OnClickHelpBtn();

 private:
  void ShowValue(const std::string& value);
  void RefreshAttrButton();
  void ShowDifference(uint64_t oldFight, uint64_t newFight);
  void EndChange();
  void CloseOwner();

  bool m_isShowAllAttr = false;
  uint64_t m_newFight = 0;
  Handle<GameTimer> m_gameTimer;
  int32_t m_tweenValId = 0;
};

// The player has become stronger. The window goes away by itself.
struct FightChangeUI : Bound<FightChangeUI, FightChangeUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::NoneType; }
  bool PopsIn() override { return false; }
  void OnCreate() override;
  void OnUpdate() override { StayAbove(*this); }
  void Init(uint64_t oldFight, uint64_t newFight, float selfDestoryTime);

 private:
  Handle<CommonFightInfoWidget> m_commonFightWidget;
};
