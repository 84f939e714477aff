// Which kinds of battles share the plants of one plan: the player ticks them. Opened by its name, with the plan.
#pragma once

#include "features/plants/line_up/line_up_ui.h"
#include "ui/window/ui_window.h"
#include "ui/window/ui_window_widget.h"

namespace ResDef {
struct PlantFightPlanConfig;
}

struct SaveAllEmBattleItem : Bound<SaveAllEmBattleItem, SaveAllEmBattleItemView, UIWindowWidget> {
  // `isEdited`: the plan from which the player comes; it is ticked in any case.
  void Init(const ResDef::PlantFightPlanConfig& plan, bool isShared, bool isEdited);
  bool IsOn() const { return m_toggleShared->IsOn(); }
  int32_t FightPlanID = 0;

  void OnToggleSharedChange(bool isOn);
  void OnClickShowTipBtn();
};

struct SaveAllEmBattleUI : Bound<SaveAllEmBattleUI, SaveAllEmBattleUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnAsked(const std::vector<int32_t>& numbers) override;
  void Init(uint32_t plan);
  void OnClickConfirmBtn();
  void OnClickCancelBtn() { Close(); }

 private:
  std::vector<Handle<SaveAllEmBattleItem>> m_items;
};
