#include "features/battle/modes/wave_modes.h"

#include "battle/entity/visual_records.h"
#include "battle/level/battle_level_logic.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/team_hell.h"
#include "features/battle/modes/element_buff.h"
#include "features/battle/modes/stored_gold.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/common_effect_id.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"

using ResDef::FuncIdDef;

namespace {
ParamConfigMgr& Params() { return ParamConfigMgr::Instance(); }
constexpr const char* kBanner[] = {"UI/BattleWarnWidget", "UI/BattleChallengeSuccWidget",
                                   "UI/BattleChallengeCompleteWidget"};
}  // namespace

void BattleReplicaWidget::BindMemberProperty() {
  m_timeWave = CreateWidget<BattleTimeWaveWidget>(m_itemTimeWave);
  m_clock.Open(m_timeWave, CreateWidget<BattleLimitTimeClock>(m_itemLimitTimeClock, false));
}

void BattleReplicaWidget::RegisterEvent() {
  AddUIEvent<&BattleReplicaWidget::OnVisualWaveChg>(IBattleLogicEvent_Event::OnVisualWaveChg);
  AddUIEvent<&BattleReplicaWidget::OnStartSpawnMonster>(IBattleLogicEvent_Event::OnStartSpawnMonster);
  AddUIEvent<&BattleReplicaWidget::OnMonsterNumChg>(IBattleLogicEvent_Event::OnMosnterNumChg);
  AddUIEvent<&BattleReplicaWidget::OnGameplayStart>(IBattleLogicEvent_Event::OnGameplayStart);
}

void BattleReplicaWidget::OnGameplayStart() {
  const BattleCore::BattleLevelLogic* level = ShownBattle().Logic();
  m_clock.ShowWave(level && level->IsStartSpawnMonster);
  OnMonsterNumChg();
}
void BattleReplicaWidget::OnStartSpawnMonster() {
  m_tip.End();
  m_clock.ShowWave(true);
}
void BattleReplicaWidget::OnVisualWaveChg(const BattleCore::ReplicaVisualWaveChgParam* wave) {
  constexpr int32_t kWave = 21001049;
  m_timeWave->SetWaveText(G::R(kWave, wave->CurVisualWaveID, wave->MaxVisualWaveID));
}
void BattleReplicaWidget::OnMonsterNumChg() {
  m_itemMonsterNumTip->SetActive(AreTooManyMonsters(Params().GetIntParam(FuncIdDef::ReplicaMonsterWarnNum)));
}
void BattleReplicaWidget::OnUpdate() {
  m_goStartUpTip->SetActive(!m_tip.IsOver());
  m_clock.Update();
}

void BattleTeamHellWidget::BindMemberProperty() {
  m_timeWave = CreateWidget<BattleTimeWaveWidget>(m_itemTimeWave);
  m_clock.Open(m_timeWave, CreateWidget<BattleLimitTimeClock>(m_itemLimitTimeClock, false), true);
  CreateWidget<BattleStorageGoldWidget>(m_itemStorageGold);
  m_warning = CreateWidgetByResPath<BattleBanner>(kBanner[0], m_tfBanner);
  m_warning->SetSpeed(Params().GetFloatParam(FuncIdDef::BattleWarnTipAnimSpeed));
  m_warning->CreateUIEffect(EffTeamHellWarn, m_warning->m_tfEffBottom);
  m_passed = CreateWidgetByResPath<BattleBanner>(kBanner[1], m_tfBanner);
  m_passed->SetSpeed(Params().GetFloatParam(FuncIdDef::BattleChallengeSuccAnimSpeed));
  CreateWidget<BattleElementBuffWidget>(m_itemElementBuff);
}

void BattleTeamHellWidget::RegisterEvent() {
  using Self = BattleTeamHellWidget;
  AddUIEvent<&Self::OnVisualWaveChg>(IBattleLogicEvent_Event::OnVisualWaveChg);
  AddUIEvent<&Self::OnStartSpawnMonster>(IBattleLogicEvent_Event::OnStartSpawnMonster);
  AddUIEvent<&Self::OnGameplayStart>(IBattleLogicEvent_Event::OnGameplayStart);
  AddUIEvent<&Self::OnMonsterNumChg>(IBattleLogicEvent_Event::OnMosnterNumChg);
  AddUIEvent<&Self::OnVerifyWaveFailed>(IBattleUI_Event::OnVerifyWaveFailed);
  AddUIEvent<&Self::OnVerifyWaveStart>(IBattleUI_Event::OnVerifyWaveStart);
  AddUIEvent<&Self::OnVerifyWaveSuccess>(IBattleUI_Event::OnVerifyWaveSuccess);
  AddUIEvent<&Self::ShowBattleChallengeSucc>(IBattleUI_Event::ShowBattleChallengeSucc);
}

void BattleTeamHellWidget::OnGameplayStart() {
  constexpr int32_t kPreparation = 21170004;
  m_timeWave->SetWaveText(TextConfigMgr::GetText(kPreparation));
  OnMonsterNumChg();
}
void BattleTeamHellWidget::OnVisualWaveChg(const BattleCore::ReplicaVisualWaveChgParam* wave) {
  constexpr int32_t kWave = 21001127;
  m_timeWave->SetWaveText(G::R(kWave, wave->CurVisualWaveID));
}
void BattleTeamHellWidget::OnMonsterNumChg() {
  m_itemMonsterNumTip->SetActive(AreTooManyMonsters(Params().GetIntParam(FuncIdDef::TeamHellMonsterWarnNum)));
}
void BattleTeamHellWidget::OnUpdate() {
  m_goStartUpTip->SetActive(!m_tip.IsOver());
  m_clock.Update();
}

void BattleTeamHellWidget::OnVerifyWaveFailed() {
  constexpr int32_t kFailed = 21180004;
  m_warning->Tell(TextConfigMgr::GetText(kFailed), Params().GetFloatParam(FuncIdDef::TeamHellVerifyFailedAnimDur));
}
void BattleTeamHellWidget::OnVerifyWaveStart(const BattleCore::LevelVerifyWaveStartParam* check) {
  constexpr int32_t kHurry = 21180005;
  m_warning->Tell(G::R(kHurry, check->LimitTime, check->ToVisualWave),
                  Params().GetFloatParam(FuncIdDef::TeamHellVerifyStartAnimDur));
}
void BattleTeamHellWidget::OnVerifyWaveSuccess(int32_t wave) {
  constexpr int32_t kPassed = 21180006;
  m_passed->Tell(G::R(kPassed, wave), Params().GetFloatParam(FuncIdDef::TeamHellVerifySuccAnimDur));
}
void BattleTeamHellWidget::ShowBattleChallengeSucc() {
  constexpr int32_t kComplete = 21210013;
  if (!m_complete) m_complete = CreateWidgetByResPath<BattleBanner>(kBanner[2], m_tfBanner);
  m_complete->Tell(TextConfigMgr::GetText(kComplete),
                   Params().GetFloatParam(FuncIdDef::TeamHellVerifyFailedAnimDur));
}
