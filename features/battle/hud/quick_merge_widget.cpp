#include "features/battle/hud/quick_merge_widget.h"

#include "core/package/base_config_info.h"
#include "engine/motion/tween.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "ui/window/ui_sys.h"

void BattleQuickMergeWidget::BindMemberProperty() {
  m_originOrder = m_canvasRoot->SortingOrder;
  m_btnQuickMerge->GetNode()->Scale = {0, 0, 1};
  m_arrowPlace = m_goQucikArrow->Position();
  if (BaseConfigInfo::LocalAreaType == LocalAreaType::US) MakeRoomForLongWord();
  OnArrowTweenAnim(false);
}

void BattleQuickMergeWidget::MakeRoomForLongWord() {
  constexpr float kLeft = -8, kSmall = 16;
  m_rectContainer->SetPosition({kLeft, 0, 0});
  m_btnQuickMerge->GetNode()->Get<Image>()->SetSprite("fight_btn_he_us");
  m_textTip->Size = kSmall;
}

void BattleQuickMergeWidget::RegisterEvent() {
  AddUIEvent<&BattleQuickMergeWidget::OnCheckValid>(IBattleUI_Event::OnCheckCurQuickMergeItemBtnValid);
  AddUIEvent<&BattleQuickMergeWidget::ResetOrder>(IBattleUI_Event::OnResetQuickMergeItemCanvasOrder);
  AddUIEvent<&BattleQuickMergeWidget::OnInactive>(IBattleUI_Event::OnInactiveCurQuickMergeBtn);
}

void BattleQuickMergeWidget::OnDestroy() {
  Tween::Cancel(m_goQucikArrow.Get());
  Tween::Cancel(m_btnQuickMerge->GetNode());
}

void BattleQuickMergeWidget::SetCurPlantIsCanQuickMerge(bool isCanQuickMerge, uint32_t uid, uint32_t actorId,
                                                        bool isNeedArrowAnim, const CanQuickMerge& check) {
  m_isCanQuickMerge = isCanQuickMerge;
  m_uid = uid;
  m_actorId = actorId;
  if (check) m_check = check;
  OnArrowTweenAnim(isCanQuickMerge && isNeedArrowAnim);
}

void BattleQuickMergeWidget::OnArrowTweenAnim(bool isOn) {
  constexpr float kHeight = 44, kSeconds = 0.5f;
  Tween::Cancel(m_goQucikArrow.Get());
  m_goQucikArrow->SetPosition(m_arrowPlace);
  m_goQucikArrow->SetActive(isOn);
  if (isOn) Tween::MoveLocalY(m_goQucikArrow.Get(), kHeight, kSeconds).Curve(Ease::OutBack).PingPong().Start();
}

// The button moves also while the battle is paused.
void BattleQuickMergeWidget::OnQuickMergeBtnTweenAnim(bool isShowBtn) {
  constexpr float kSeconds = 0.2f;
  Node* button = m_btnQuickMerge->GetNode();
  if (!m_check || !m_check(m_uid, m_actorId)) {
    IsCurShowing = false;
    Tween::Cancel(button);
    button->Scale = {0, 0, 1};
    return;
  }
  if (!m_isCanQuickMerge) return;
  IsCurShowing = isShowBtn;
  if (isShowBtn) m_isNew.Restart();
  Tween::Cancel(button);
  const float from = isShowBtn ? 0 : 1, to = 1 - from;
  button->Scale = {from, from, 1};
  auto motion = Tween::Scale(button, {to, to, 1}, kSeconds);
  motion.Curve(Ease::OutBack).Unscaled();
  if (isShowBtn) motion.Done(Delegate<void()>::Of<&BattleQuickMergeWidget::LiftAboveTip>(this));
  motion.Start();
  if (isShowBtn) GameEvent::Get<IBattleUI>().OnCheckCurQuickMergeItemBtnValid(m_uid, m_actorId);
}

void BattleQuickMergeWidget::LiftAboveTip() {
  const UIWindow* tip = UISys::Mgr().GetUIWindowByType("BattlePlantTipUI");
  if (!tip) return;
  m_canvasRoot->OverrideSorting = true;
  m_canvasRoot->SortingOrder = tip->SortingOrder() + 1;
}
void BattleQuickMergeWidget::ResetOrder() {
  m_canvasRoot->OverrideSorting = false;
  m_canvasRoot->SortingOrder = m_originOrder;
}

void BattleQuickMergeWidget::OnCheckValid(uint32_t uid, uint32_t actorId) {
  const bool isSame = (m_uid == 0 || m_uid == uid) && (m_actorId == 0 || m_actorId == actorId);
  if (!isSame) OnInactive();
}
void BattleQuickMergeWidget::OnInactive() {
  if (IsCurShowing) OnQuickMergeBtnTweenAnim(false);
}

// On a plant that waits the button appears under the finger: the second of two quick taps isn't meant for it.
void BattleQuickMergeWidget::OnClickQuickMergeBtn() {
  if (m_isNew) return;
  OnQuickMergeBtnTweenAnim(false);
  GameEvent::Get<IBattleUI>().OnItemClickQuickMerge(m_uid, m_actorId);
}
