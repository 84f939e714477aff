// Thieves whom a farm's dog holds: how many there are. At home they bring a reward; on the farm where the player
// himself is held he sees how long he must stay.
#pragma once

#include "features/farm/figures/farm_figures_ui.h"
#include "ui/model/ui_spine_widget.h"

struct HomeRoleArrestedNPCWidget
    : Bound<HomeRoleArrestedNPCWidget, HomeRoleArrestedNPCWidgetView, UIWindowWidget> {
  void BindMemberProperty() override {
    m_uibtnClick->OnClick.Add<&HomeRoleArrestedNPCWidget::OnClickClickBtn>(this);
  }
  void InitWidget(uint64_t roleID);  // 0: the player's farm
  void OnClickClickBtn();
  void OnClickArrestAwardNodeBtn() { OnClickClickBtn(); }

 private:
  int32_t HeldHere() const;
  void ShowTimeLeft(bool isPlayerHeld);

  uint64_t m_roleID = 0;
  Handle<UISpineWidget> m_figure;
};
