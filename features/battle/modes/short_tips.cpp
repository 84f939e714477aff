/*
 * Shows brief notices during a battle, plus a value for developers. The tips for a hidden wave and
 * for a cell work alike: an event stores the state and a start or end time, and OnUpdate counts
 * until the tip goes away. The first counts in seconds of the battle, the second in frame time.
 * The debug widget recalculates its sum on events alone, and the cut between stages needs just one
 * timer.
 */
#include "features/battle/modes/short_tips.h"

#include "battle/actor/plant_entity.h"
#include "battle/board/map_grid_entity.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/chapter.h"
#include "config/rows/level.h"
#include "engine/effects/clips.h"
#include "engine/frame/clock.h"
#include "engine/ui/camera.h"
#include "features/battle/hud/debug_info.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/tables/battle_config_managers.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "ui/button/ui_button.h"
#include "ui/reward/box_windows.h"
#include "ui/window/ui_sys.h"

void BattleMainHideWaveTip::RegisterEvent() {
  AddUIEvent<&BattleMainHideWaveTip::OnShowOpenHideWaveTip>(IBattleLogicEvent_Event::OnShowOpenHideWaveTip);
  AddUIEvent<&BattleMainHideWaveTip::OnStartHideWave>(IBattleLogicEvent_Event::OnStartHideWave);
  // A new start of play clears a tip that is still up.
  AddUIEvent<&BattleMainHideWaveTip::OnGameplayStart>(IBattleLogicEvent_Event::OnGameplayStart);
}

// All changes of phase go through here, so nothing of the previous one is left over, such as the
// gray image that OnUpdate sets when an opening has run out. None hides the whole container.
void BattleMainHideWaveTip::Begin(Phase phase, int32_t endTime) {
  constexpr int32_t kOpens = 20090022, kRuns = 20090024;
  m_phase = phase;
  m_endTime = endTime;
  // OnUpdate never computes a value below 0, so -1 makes its next pass write the time even if the
  // number of seconds is the same as before.
  m_left = -1;
  m_goContainer->SetActive(phase != Phase::None);
  m_imgOpenTip->SetGray(false);
  m_imgOpenTip->SetActive(phase == Phase::Opening);
  m_btnBox->SetActive(phase == Phase::Running);
  m_textHideWaveTip->SetText(TextConfigMgr::GetText(phase == Phase::Running ? kRuns : kOpens));
}

void BattleMainHideWaveTip::OnUpdate() {
  constexpr int32_t kTooLate = 20090023, kStays = 3;
  const BattleCore::BattleLevelLogic* level = ShownBattle().Logic();
  if (m_phase == Phase::None || !level) return;
  const int32_t now = level->Context().time.AsInt();
  const bool isBeaten = m_phase == Phase::Running && level->IsFinishHideWave();
  // With an end time of 60, the tip shows 3 at 57, stays at 0 from 60 on and disappears at 63. A
  // wave that is beaten while it runs takes the tip away at once.
  if (isBeaten || now >= m_endTime + kStays) return Begin(Phase::None, 0);
  const int32_t left = std::max(m_endTime - now, 0);
  // Past this line only when the shown second changes. That spares setting the text in each frame,
  // and lets the switch to the "too late" text below happen once, although 0 stays for three
  // seconds.
  if (std::exchange(m_left, left) == left) return;
  m_textLastTime->SetText(TimeUtil::GetFormatTime(left, FormatTimeType::MinSecType, " : "));
  if (left > 0 || m_phase != Phase::Opening) return;
  m_textHideWaveTip->SetText(TextConfigMgr::GetText(kTooLate));
  m_imgOpenTip->SetGray(true);
}

void BattleMainHideWaveTip::OnClickBoxBtn() {
  const auto chapter = BattleSys::Instance().DataMgr.ShownChapter();
  if (!chapter) return;
  UISys::Mgr().ShowWindowAsync<CommonBoxInfoUI>([&](Handle<CommonBoxInfoUI> window) {
    const Vec3 box = m_btnBox->GetNode()->WorldPosition();
    window->SetValue(static_cast<uint32_t>(chapter->HideWaveBootyID), -100,
                     UISys::Mgr().GetCamera()->WorldToScreen(box));
  });
}

void BattleMechanicsTipsWidget::RegisterEvent() {
  AddUIEvent<&BattleMechanicsTipsWidget::OnGridStateShowTips>(IBattleLogicEvent_Event::OnGridStateShowTips);
}

void BattleMechanicsTipsWidget::OnGridStateShowTips(BattleCore::MapGridState state) {
  constexpr int32_t kText = 21210012;
  const auto row = LevelTables().GetMapGridStateConfig(static_cast<uint32_t>(state));
  // A state without a row leaves a tip that is already running as it is.
  if (!row) return;
  m_textDes->SetText(G::R(kText, row->GridStateName));
  m_imgBuff->SetSprite(row->SmallIcon);
  // Hidden and counted from 0 again, so a new state restarts the tip with its own text and effect
  // instead of using up the time of the one before.
  m_goAnim->SetActive(false);
  m_time = 0;
}

// A negative m_time means idle. From 0 the tip waits half a second, appears at 0.5 and goes at
// 5.5, when m_time returns to -1.
void BattleMechanicsTipsWidget::OnUpdate() {
  constexpr float kUntilShown = 0.5f, kStays = 5;
  if (m_time < 0) return;
  m_time += Clock::Delta();
  // The check for the active node makes the effect start once, not in each frame of the five
  // seconds.
  if (m_time >= kUntilShown && !m_goAnim->ActiveSelf()) {
    m_goAnim->SetActive(true);
    Replay(m_effectTips, EffectMapGridUITipsEff, m_tfEffNode);
  }
  if (m_time < kUntilShown + kStays) return;
  m_goAnim->SetActive(false);
  m_time = -1;
}

void BattleMainDebugWidget::RegisterEvent() {
  AddUIEvent<&BattleMainDebugWidget::OnShowChanged>(IBattleLogicEvent_Event::OnChangeShowDebugInfoShow);
  AddUIEvent<&BattleMainDebugWidget::OnPlantEntityCntChg>(IBattleLogicEvent_Event::OnPlantEntityCntChg);
}

void BattleMainDebugWidget::OnShowChanged() {
  m_textPlantValue->SetActive(IsShowDebugInfo);
  // While the value is hidden, changes of the plants are skipped, so it has to be worked out again
  // when it is switched on.
  OnPlantEntityCntChg();
}

void BattleMainDebugWidget::OnPlantEntityCntChg() {
  constexpr int32_t kText = 21001048;
  const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
  if (!IsShowDebugInfo || !player) return;
  float value = 0;
  for (const BattleCore::PlantEntity* plant : player->m_plantMgr->GetAllPlantEntityList()) {
    // The row depends on the plant and its merge level together. A pair without a row adds nothing
    // to the sum.
    const auto row = BattlePlantCfgMgr::Instance().GetBattleItemMergeCfg(plant->PlantID(), plant->MergeLv());
    if (row) value += row->PlantValue;
  }
  m_textPlantValue->SetText(G::R(kText, value));
}

void CutLevelUI::OnCreate() {
  constexpr float kSeconds = 1;
  constexpr int32_t kSound = 1011;
  UIButton::PlaySound(kSound);
  After<&CutLevelUI::GoOn>("m_selfCutAnimtimer", kSeconds);
}
void CutLevelUI::GoOn() {
  Close();
  // Without a chapter the window just closes and no stage is opened.
  if (BattleSys::Instance().DataMgr.ChapterCfg) BattleSys::Instance().OpenNextStage();
}
