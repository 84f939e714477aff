// Merges without dragging: beside a plant that has a partner an arrow bounces, and a tap on it shows a button that
// lets the merge board choose one. Only one of these buttons is seen at a time.
#pragma once

#include "engine/ui/just_seen.h"
#include "features/battle/hud/battle_hud_ui.h"
#include "ui/window/ui_window_widget.h"

// Whether that thing (by its uid, or the actor id of a plant on the field) has a partner now. The merge board
// hands it out, and takes it back when it goes.
using CanQuickMerge = Delegate<bool(uint32_t uid, uint32_t actorId)>;

struct BattleQuickMergeWidget : Bound<BattleQuickMergeWidget, BattleQuickMergeWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnUpdate() override { m_isNew.Update(); }
  void OnDestroy() override;
  void OnClickQuickMergeBtn();

  // An empty `check` keeps the old one.
  void SetCurPlantIsCanQuickMerge(bool isCanQuickMerge, uint32_t uid, uint32_t actorId, bool isNeedArrowAnim,
                                  const CanQuickMerge& check);
  void OnQuickMergeBtnTweenAnim(bool isShowBtn);
  void OnArrowTweenAnim(bool isOn);

  bool IsCurShowing = false;

 private:
  void MakeRoomForLongWord();
  void OnCheckValid(uint32_t uid, uint32_t actorId);
  void OnInactive();
  void ResetOrder();
  void LiftAboveTip();

  CanQuickMerge m_check;
  uint32_t m_uid = 0, m_actorId = 0;
  bool m_isCanQuickMerge = false;
  JustSeen m_isNew;  // the button
  int32_t m_originOrder = 0;
  Vec3 m_arrowPlace;
};
