/*
 * Shows the level, the experience bar and the number of waiting skill offers of the own battle
 * player. Events only set a target, a speed and a pending level-up; OnUpdate then moves the bar
 * frame by frame. ShowFill is the one place that writes m_fill, so the bar, its light and the next
 * speed start from the same value. At the highest level nothing moves any more: the bar is full
 * and a text replaces the number.
 */
#include "features/battle/main/exp_bar.h"

#include <algorithm>

#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/random_build_ctrl.h"
#include "client/battle/core/battle_core_sys.h"
#include "engine/frame/clock.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/tables/common_effect_id.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"

static bool IsAtTop(const BattleCore::BattlePlayer& player) {
  return player.Level >= ShownBattle().Logic()->GetMaxPlayerLv();
}

void BattleExpWidget::RegisterEvent() {
  AddUIEvent<&BattleExpWidget::OnGameplayStart>(IBattleLogicEvent_Event::OnGameplayStart);
  AddUIEvent<&BattleExpWidget::RefreshExp>(IBattleLogicEvent_Event::OnExpChange);
  AddUIEvent<&BattleExpWidget::RefreshBuildCnt>(IBattleLogicEvent_Event::OnSelectRandomBuild);
  AddUIEvent<&BattleExpWidget::RefreshBuildCnt>(IBattleLogicEvent_Event::OnLearnNewBuild);
}

void BattleExpWidget::OnCreate() {
  m_flashSeconds = ParamConfigMgr::Instance().GetFloatParam(ResDef::FuncIdDef::SelectLevelSkillDelayTime);
  OnGameplayStart();
}

// Also runs from OnCreate, so a window opened in the middle of a battle takes over level and fill
// without a flash. Stop() drops what a former stage had left unfinished.
void BattleExpWidget::OnGameplayStart() {
  const BattleCore::BattlePlayer* player = OwnBattlePlayer();
  Stop();
  m_level = player ? player->Level : 1;
  m_textLv->SetText(std::to_string(m_level));
  ShowFill(player ? player->CurExpRate.AsFloat() : 0);
  RefreshBuildCnt();
  // RefreshExp puts the text and the full bar of the highest level over the number and fill just
  // written.
  if (player && IsAtTop(*player)) RefreshExp();
}

void BattleExpWidget::Stop() {
  m_isMoving = m_isLevelUp = false;
  m_flashLeft = 0;
  m_tfFlash->SetActive(false);
}

void BattleExpWidget::RefreshBuildCnt() {
  const BattleCore::BattlePlayer* player = OwnBattlePlayer();
  const int32_t count = player ? player->m_randomBuildCtrl->GetCacheBuildCnt() : 0;
  m_tfBuildCntNode->SetActive(count > 0);
  m_textBuildCnt->SetText(std::to_string(count));
}

void BattleExpWidget::RefreshExp() {
  constexpr int32_t kFull = 21006002;
  constexpr float kSeconds = 0.33f;
  const BattleCore::BattlePlayer* player = OwnBattlePlayer();
  if (!player) return;
  if (IsAtTop(*player)) {
    Stop();
    m_textLv->SetText(TextConfigMgr::GetText(kFull));
    m_tfSliderTail->SetActive(false);
    return ShowFill(1);
  }
  m_target = player->CurExpRate.AsFloat();
  // The way is covered in 0.33 seconds, however long it is: from 0.2 to 0.53 the speed is 0.33 /
  // 0.33 = 1 bar a second.
  m_speed = (m_target - m_fill) / kSeconds;
  // Kept with |= because experience may change again before the next frame; a plain assignment
  // would then lose the flash. The new number is written only in BeginFlash.
  m_isLevelUp |= player->Level != m_level;
  m_level = player->Level;
  m_isMoving = true;
}

// A new level flashes first; then the bar begins anew. All of it stands still with the battle.
void BattleExpWidget::OnUpdate() {
  const float seconds = Clock::Delta();
  if (!m_isMoving || seconds <= 0) return;
  if (std::exchange(m_isLevelUp, false)) BeginFlash();
  if (m_flashLeft > 0) {
    m_flashLeft -= seconds;
    if (m_flashLeft <= 0) m_tfFlash->SetActive(false);
    // The bar waits at 0 until the flash is over, and m_isMoving stays true for the frames after
    // it.
    return;
  }
  const float fill = m_fill + m_speed * seconds;
  // A speed that isn't clearly above 0 ends the movement at once, and the bar jumps to its target.
  // That also covers a target below the present fill.
  m_isMoving = fill < m_target && m_speed > 0.001f;
  ShowFill(m_isMoving ? fill : m_target);
}

void BattleExpWidget::BeginFlash() {
  m_textLv->SetText(std::to_string(m_level));
  m_flashLeft = m_flashSeconds;
  ShowFill(0);
  m_tfFlash->SetActive(true);
  Replay(m_reset, EffectExpReset, m_tfFlash);
  Replay(m_boomUp, EffectExpSliderBoomUp, m_tfFlash);
  Replay(m_boomDown, EffectExpSliderBoomDowm, m_tfFlash);
}

// A light rides on the end of the bar.
void BattleExpWidget::ShowFill(float fill) {
  m_fill = fill;
  m_imgSlider->FillAmount = fill;
  const bool hasHead = fill > 0 && fill < 1;
  m_tfSliderTail->SetActive(hasHead);
  if (!hasHead) return;
  if (!m_head) m_head = UIEffectHelper::CreateUIEffectGoById(EffectExpSliderHead, m_tfSliderTail);
  // On a bar 400 wide, a fill of 0.25 puts the light at x = 100.
  m_tfSliderTail->GetRect()->Anchored.x = m_imgSlider->GetNode()->Size().x * fill;
}
