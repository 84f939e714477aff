#include "client/battle/control/battle_offers.h"

#include "battle/entity/visual_records.h"
#include "battle/player/battle_player.h"
#include "client/battle/control/battle_sys.h"
#include "engine/frame/clock.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/save/save_records.h"
#include "game/text/param_config_mgr.h"
#include "ui/window/ui_sys.h"

static constexpr double kAnswerSeconds = 1;  // in which the relay sends a command back
static constexpr int32_t kRevive = 1;

static SystemSaveData& Settings() { return ClientSaveData::Instance().GetSaveData<SystemSaveData>(); }

void BattleOffers::ShowReliveUI() {
  if (!BattleSys::Instance().IsInBattle()) return;
  if (BattleCoreSys::Instance().IsTraceReadyStatus()) return TryRelive(0);
  GameEvent::Get<IBattleUI>().ShowReliveUI();
}

void BattleOffers::TryRelive(int32_t reliveType) {
  BattleCoreSys& core = BattleCoreSys::Instance();
  const BattleCore::BattlePlayer* player = core.GetCurBattlePlayer();
  const bool mayGetLost = reliveType != 0 && player && core.IsInRelayBattle();
  m_reviveAgainAt = mayGetLost ? Clock::UnscaledTime() + kAnswerSeconds : 0;
  m_revivalsBefore = player ? player->ReliveNum : 0;
  core.RelivePlayer(reliveType);
  GameEvent::Get<IBattleUI>().CloseReliveUI();
}

// The relay loses commands, and takes none while the line is down. This one is paid for.
void BattleOffers::OnUpdate() {
  if (m_reviveAgainAt == 0 || Clock::UnscaledTime() < m_reviveAgainAt) return;
  const BattleCore::BattlePlayer* player = BattleCoreSys::Instance().GetCurBattlePlayer();
  const bool isDue = player && player->IsDied() && player->ReliveNum == m_revivalsBefore;
  m_reviveAgainAt = isDue ? Clock::UnscaledTime() + kAnswerSeconds : 0;
  if (isDue) BattleCoreSys::Instance().RelivePlayer(kRevive);
}

void BattleOffers::SetPlayerIsCtrlMerge(bool isDragging) {
  if (m_playerIsCtrlMerge && !isDragging) m_lastCtrlEndTime = Clock::Time();
  m_playerIsCtrlMerge = isDragging;
  const BattleCore::BattlePlayer* player = BattleCoreSys::Instance().GetCurBattlePlayer();
  if (player && player->Draging != isDragging &&
      BattleSys::Instance().DataMgr.LevelLogicType() != BattleCore::LevelLogicType::ThreeStar) {
    BattleCoreSys::Instance().DragStage(isDragging);
  }
}

void BattleOffers::ForgetDrag() {
  m_playerIsCtrlMerge = false;
  m_lastCtrlEndTime = 0;
}

// The windows lie above this room.
static bool IsOpen(std::string_view window) {
  const UIWindow* found = UISys::Mgr().GetUIWindowByType(window);
  return found && found->m_go && found->m_go->Active();
}
static bool IsBoxOpen() { return IsOpen("BattleGetBoxSkillUI"); }

bool BattleOffers::IsBusy() const {
  return m_playerIsCtrlMerge || IsWishPoolRolling ||
         Clock::Time() <
             m_lastCtrlEndTime + ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::SkillAnimDelayAfterOper);
}

void BattleOffers::OnLevelSelectRandomSkill(const BattleCore::RandomBuildNormalData& offer) {
  if (!IsBusy() && !IsBoxOpen()) GameEvent::Get<IBattleUI>().ShowRandomSkillUI(&offer);
}

// What is refused here comes again.
void BattleOffers::OnGetBoxSkill(const BattleCore::LearnSkillBoxParam& box, bool isSelf) {
  if (Settings().settingParams[SystemSaveData::isSkipSkillBoxUI] > 0) {
    return GameEvent::Get<IBattleLogicEvent>().OnShowGetSkillBoxSkipAnim(&box);
  }
  if (!isSelf || IsBusy() || IsBoxOpen() || IsOpen("BattleLvUpRandomSkillUI")) return;
  GameEvent::Get<IBattleLogicEvent>().OnDropSkillBox(&box.Data);
}

bool BattleOffers::IsAutoSelectSkill() const {
  return Settings().settingParams[SystemSaveData::isAutoLearnSkillInBattle] > 0;
}
void BattleOffers::SetAutoSelectSkill(bool isAuto) {
  if (isAuto == IsAutoSelectSkill()) return;
  ClientSaveDataHelper::SetSettingValAndSave(Settings(), SystemSaveData::isAutoLearnSkillInBattle, isAuto);
}
