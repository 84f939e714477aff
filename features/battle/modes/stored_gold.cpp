#include "features/battle/modes/stored_gold.h"

#include <algorithm>

#include "battle/player/battle_player.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/team_hell.h"
#include "engine/frame/clock.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/tables/challenge_config_managers.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"

static bool IsHardTeam() {
  return ShownBattle().GetCurBattleLevelLogicType() == BattleCore::BattleLevelLogicType::TeamHellType;
}

void BattleStorageGoldWidget::RegisterEvent() {
  AddUIEvent<&BattleStorageGoldWidget::RefreshGold>(IBattleLogicEvent_Event::OnGoldChange);
  AddUIEvent<&BattleStorageGoldWidget::RefreshGold>(IBattleLogicEvent_Event::OnGameplayStart);
}

void BattleStorageGoldWidget::OnCreate() {
  constexpr int32_t kEachWave = 21190026, kEachFloor = 21190025;
  m_max = IsHardTeam()
              ? TeamHellConfigMgr::Instance().GetBattleIntParam(ResDef::TeamHellBattleFuncIdDef::MaxGetGoldCnt)
              : ParamConfigMgr::Instance().GetIntParam(ResDef::FuncIdDef::ElementTowerMaxGetGoldCnt);
  const auto level = BattleSys::Instance().DataMgr.LevelBaseCfg;
  m_given = level ? level->BeginAddGoldCnt : 0;
  m_textGoldTip->SetText(TextConfigMgr::GetText(IsHardTeam() ? kEachWave : kEachFloor));
  RefreshGold();
  OnClickClickGoldTipBtn();
}

void BattleStorageGoldWidget::RefreshGold() {
  const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
  if (!player) return m_textGold->SetText("");
  const int32_t left = std::max(m_max - player->GetGoldSum, 0), whole = m_max - m_given;
  m_textGold->SetText(Format("{0}/{1}", left, whole));
  m_imgGoldSlider->FillAmount = whole < 1 ? 0 : static_cast<float>(left) / static_cast<float>(whole);
}

void BattleStorageGoldWidget::OnClickClickGoldTipBtn() {
  m_tipLeft = ParamConfigMgr::Instance().GetFloatParam(ResDef::FuncIdDef::ElementTowerMaxGetGoldCntTipDur);
  m_goGoldTip->SetActive(true);
}

// The tip stays equally long at every speed of the battle, and as long as it is paused.
void BattleStorageGoldWidget::OnUpdate() {
  if (m_tipLeft <= 0 || Clock::Scale() <= 0) return;
  m_tipLeft -= Clock::UnscaledDelta();
  if (m_tipLeft <= 0) m_goGoldTip->SetActive(false);
}
