// What new players get for coming back on each of their first days. On top stands the plant that waits at the end.
#pragma once

#include "features/events/sign_in/sign_in_ui.h"
#include "ui/claim/claim_row.h"
#include "ui/window/ui_window.h"

struct PlantData;
struct UIActorWidget;
namespace net {
struct CSLoginActCfgEntry;
}

struct NewPlayerLoginUI : Bound<NewPlayerLoginUI, NewPlayerLoginUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickRewardTipsBtn();

 private:
  void Refresh();
  void ShowPlant();
  static void ShowDay(ClaimRow& card, const net::CSLoginActCfgEntry& day, bool isLast);

  std::vector<Handle<ClaimRow>> m_days;
  Ref<PlantData> m_plant;  // as the player has it
  Handle<UIActorWidget> m_figure;
};
