// How fast the game goes while a battle runs, and what may interrupt it.
#include "battle/core/battle.h"
#include "battle/entity/visual_records.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "client/battle/control/battle_sys.h"
#include "engine/frame/clock.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/player/features.h"
#include "game/save/save_records.h"
#include "game/text/param_config_mgr.h"

using BattleCore::BattleLevelLogicType;
using BattleCore::LevelLogicType;

namespace {
SystemSaveData& Settings() { return ClientSaveData::Instance().GetSaveData<SystemSaveData>(); }
float Param(FuncIdDef id) { return ParamConfigMgr::Instance().GetFloatParam(id); }
}  // namespace

int32_t BattleSys::MaxSpeedLv() const {
  constexpr int32_t kSpeedCard = 1;
  return Features().HasMonthCard(kSpeedCard) ? 3 : 2;
}

void BattleSys::SetGameSpeedLv(int32_t level, bool save) {
  m_reqGameSpeedLv = std::clamp(level, kMinSpeedLv, MaxSpeedLv());
  if (save) {
    auto& record = ClientSaveData::Instance().GetSaveData<ActorSaveData>();
    record.LastGameSpeed = m_reqGameSpeedLv;
    record.Save();
  }
  ReCalcTimeScale();
}

void BattleSys::ManuallyForceAddSpeed(int32_t level, bool force) {
  m_reqGameSpeedLv = force ? level : std::clamp(level, kMinSpeedLv, MaxSpeedLv());
  m_forceAdjustSpeed = force;
  ReCalcTimeScale();
}

// Some modes have a speed of their own, and teams go as fast as the relay server.
float BattleSys::GetFinalTimeScale(int32_t level) const {
  if (m_forceAdjustSpeed) return static_cast<float>(level);
  switch (DataMgr.LevelLogicType()) {
    case LevelLogicType::ThreeStar:
    case LevelLogicType::CrossWorldBossType: return std::max(1.0f, Param(FuncIdDef::ThreeStarFixBattleSpeed));
    case LevelLogicType::TeamworkType:
    case LevelLogicType::TeamHellType:
      return std::max(1.0f, BattleCoreSys::Instance().RelayClientSpeedUp().AsFloat());
    default: break;
  }
  if (level == 2) return Param(FuncIdDef::BattleDoubleSpeed);
  if (level == 3) return Param(FuncIdDef::BattleTripleSpeed);
  return static_cast<float>(level);
}

// While the board of the last stage is put back, time runs as usual.
void BattleSys::ReCalcTimeScale() {
  if (!IsInBattle()) return Clock::SetScale(1);
  const BattleCore::BattleLevelLogic* logic = BattleCoreSys::Instance().Logic();
  if (m_reqPause || m_reqPause4Relive) {
    Clock::SetScale(0);
  } else {
    Clock::SetScale(logic && logic->IsFightStage() ? GetFinalTimeScale(m_reqGameSpeedLv) : 1);
  }
  GameEvent::Get<IBattleLogicEvent>().OnBattleTimeScaleChg();
}

// Nobody can stop a battle of several players. In the hardest one the offer of a revival does.
void BattleSys::PauseGame(bool pause) {
  const BattleCoreSys& core = BattleCoreSys::Instance();
  const BattleLevelLogicType type = core.GetCurBattleLevelLogicType();
  const bool isTeam = type == BattleLevelLogicType::TeamHellType || type == BattleLevelLogicType::TeamworkType;
  if (isTeam && core.IsMultiPlayerBattle()) return;
  m_reqPause = pause;
  ReCalcTimeScale();
}

void BattleSys::PauseGame4Relive(bool pause) {
  const BattleCoreSys& core = BattleCoreSys::Instance();
  if (core.GetCurBattleLevelLogicType() == BattleLevelLogicType::TeamworkType && core.IsMultiPlayerBattle())
    return;
  m_reqPause4Relive = pause;
  ReCalcTimeScale();
}

void BattleSys::ShowReliveUI() {
  if (!IsInBattle()) return;
  if (BattleCoreSys::Instance().IsTraceReadyStatus()) return TryRelive(0);
  GameEvent::Get<IBattleUI>().ShowReliveUI();
}

void BattleSys::TryRelive(int32_t reliveType) {
  BattleCoreSys::Instance().RelivePlayer(reliveType);
  GameEvent::Get<IBattleUI>().CloseReliveUI();
}

void BattleSys::SetPlayerIsCtrlMerge(bool isDragging) {
  if (m_playerIsCtrlMerge && !isDragging) m_lastCtrlEndTime = Clock::Time();
  m_playerIsCtrlMerge = isDragging;
  const BattleCore::BattlePlayer* player = BattleCoreSys::Instance().GetCurBattlePlayer();
  if (player && player->Draging != isDragging && DataMgr.LevelLogicType() != LevelLogicType::ThreeStar) {
    BattleCoreSys::Instance().DragStage(isDragging);
  }
}

bool BattleSys::IsBusy() const {
  return m_playerIsCtrlMerge || IsWishPoolRolling ||
         Clock::Time() < m_lastCtrlEndTime + Param(FuncIdDef::SkillAnimDelayAfterOper);
}

void BattleSys::OnLevelSelectRandomSkill(const BattleCore::RandomBuildNormalData& offer) {
  if (!IsBusy()) GameEvent::Get<IBattleUI>().ShowRandomSkillUI(&offer);
}

void BattleSys::OnGetBoxSkill(const BattleCore::LearnSkillBoxParam& box, bool isSelf) {
  if (Settings().settingParams[SystemSaveData::isSkipSkillBoxUI] > 0) {
    return GameEvent::Get<IBattleLogicEvent>().OnShowGetSkillBoxSkipAnim(&box);
  }
  if (!isSelf || IsBusy()) return;
  PauseGame(true);
  GameEvent::Get<IBattleLogicEvent>().OnDropSkillBox(&box.Data);
}

bool BattleSys::IsAutoSelectSkill() const {
  return Settings().settingParams[SystemSaveData::isAutoLearnSkillInBattle] > 0;
}
void BattleSys::SetAutoSelectSkill(bool isAuto) {
  if (isAuto == IsAutoSelectSkill()) return;
  ClientSaveDataHelper::SetSettingValAndSave(Settings(), SystemSaveData::isAutoLearnSkillInBattle, isAuto);
}
