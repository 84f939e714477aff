#include "features/battle/modes/duel.h"

#include <cmath>

#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/player/player_view.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/duel.h"
#include "features/battle/hud/battle_hud.h"
#include "features/battle/modes/tech_level.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/tables/pvp_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/role.h"

using BattleCore::BattlePlayer;
using ResDef::PvpDuelFuncID;

namespace {

BattlePlayer* PlayerOf(uint64_t roleId) { return ShownBattle().GetPlayerById(roleId); }
float Seconds(PvpDuelFuncID id) { return PvpConfigMgr::Instance().GetPvpParamCfgVal(id); }

void ShowTipOfDuel(int32_t text) {
  GameEvent::Get<IBattleUI>().ShowBattleTipsUI(0, Seconds(PvpDuelFuncID::PVP_FUNC_FRENZY_TIPS_SHOW_TIME),
                                               TextConfigMgr::GetText(text));
}
void ShowFrenzy() { ShowTipOfDuel(21150187); }
void ShowCloseToEnd() { ShowTipOfDuel(21170069); }
void ShowStart() { GameEvent::Get<IPvpUI>().ShowBattlePvpStartUI(); }
// Duels have their own speed, whatever the players have chosen.
void ForceSpeed() {
  BattleSys::Instance().Speed.ManuallyForceAddSpeed(2, true);
  if (BattleHud* hud = BattleHud::Open()) hud->SetSpeedBtnActive(false);
}

}  // namespace

void BattlePvpPlayerItem::Init(const Ref<net::CSRoleBaseShowData>& role) {
  if (!role) return;
  RoleID = role->RoleID;
  m_mostHp = 0;
  m_headItem->SetValue(role);
  m_textName->SetText(role->RoleName);
  m_textLv->SetText(std::to_string(BattleSys::Instance().DataMgr.GetPlayerLevel(RoleID)));
  m_textFight->SetText(TextConfigMgr::Numdispose(role->PvpDuelFightVal));
}

void BattlePvpPlayerItem::OnUpdate() {
  const BattlePlayer* player = PlayerOf(RoleID);
  if (!player) return;
  const BattleCore::SideHp hp = GetPvpHPData(*player);
  m_mostHp = std::max(m_mostHp, hp.maxHp);
  m_imgHp->FillAmount = m_mostHp < 1 ? 0 : static_cast<float>(hp.hp) / static_cast<float>(m_mostHp);
}

void BattlePvpWidget::BindMemberProperty() {
  m_leftItem = CreateWidget<BattlePvpPlayerItem>(m_itemLeft);
  m_rightItem = CreateWidget<BattlePvpPlayerItem>(m_itemRight);
}
void BattlePvpWidget::RegisterEvent() {
  AddUIEvent<&BattlePvpWidget::Refresh>(IBattleLogicEvent_Event::OnGameplayStart);
  AddUIEvent<&BattlePvpWidget::StopTimers>(IBattleLogicEvent_Event::OnBattleFinish);
  AddUIEvent<&BattlePvpWidget::Place>(ICommUI_Event::DesignSceneChange);
}

void BattlePvpWidget::OnCreate() {
  Refresh();
  Place();
  AddTimer(PvpDuelFuncID::PVP_FUNC_START_FIGHT_UI_DELAY_SHOW_TIME, &ShowStart, true);
  AddTimer(PvpDuelFuncID::PVP_FUNC_FRENZY_TIPS_TRIGGER_TIME, &ShowFrenzy);
  AddTimer(PvpDuelFuncID::PVP_FUNC_CLOSE_TO_END_POP_TIP_TIME, &ShowCloseToEnd);
  AddTimer(PvpDuelFuncID::PVP_FUNC_CHGSPEED_TILL_TIME, &ForceSpeed);
}

// A notch lowers the button that ends the duel. Where the screen isn't tall enough for both, but wide, the player
// stands beside it.
void BattlePvpWidget::Place() {
  constexpr float kUsual = 12, kBesideButton = 100, kTallEnough = 1180, kWideEnough = 900;
  const Vec2 screen = m_go->Size();
  const bool isLow = screen.y < kTallEnough && screen.x > kWideEnough;
  m_itemLeft->GetRect()->Anchored.x = isLow ? kBesideButton : kUsual;
}

void BattlePvpWidget::AddTimer(PvpDuelFuncID delay, void (*action)(), bool isRealTime) {
  const float seconds = Seconds(delay);
  if (seconds <= 0) return;  // without a row nothing happens
  m_timers.push_back(isRealTime ? AfterReal("BattlePvpWidget", seconds, action)
                                : After("BattlePvpWidget", seconds, action));
}

// Also when the duel has ended early: nothing is announced over its result, however long the player reads it.
void BattlePvpWidget::StopTimers() {
  for (Handle<GameTimer> timer : m_timers) EndTimer(timer);
  m_timers.clear();
}

void BattlePvpWidget::OnDestroy() {
  StopTimers();
  if (BattleHud* hud = BattleHud::Open()) hud->SetSpeedBtnActive(true);
  BattleSys::Instance().Speed.ManuallyForceAddSpeed(2, false);
}

void BattlePvpWidget::Refresh() {
  const BattleDataMgr& data = BattleSys::Instance().DataMgr;
  Ref<net::CSRoleBaseShowData> left = data.GetMiniRoleBaseShowData(0), right = data.GetMiniRoleBaseShowData(1);
  if (right && CurPlayer() && right->RoleID == CurPlayer()->roleid) std::swap(left, right);
  m_leftItem->Init(left);
  m_rightItem->Init(right);
  ShowTechLevel(PlayerOf(m_leftItem->RoleID), m_btnLeftTech, m_textLeftTech);
  const BattlePlayer* other = PlayerOf(m_rightItem->RoleID);
  ShowTechLevel(other, m_btnRightTech, m_textRightTech);
  const int32_t spells = other ? other->m_playerAoShuMgr->GetAoShuList().Count() : 0;
  AdjustIconNum(m_spells, spells, m_tfAoShuParent);
  for (int32_t i = 0; i < spells; ++i) {
    m_spells[static_cast<size_t>(i)]->Init(m_rightItem->RoleID, other->m_playerAoShuMgr->GetAoShuList()[i]);
  }
}

void BattlePvpWidget::OnClickLeftTechBtn() { ShowTechDetail(PlayerOf(m_leftItem->RoleID)); }
void BattlePvpWidget::OnClickRightTechBtn() { ShowTechDetail(PlayerOf(m_rightItem->RoleID)); }

void BattlePvpWidget::OnUpdate() {
  const BattleCore::BattleLevelLogic* level = ShownBattle().Logic();
  if (!level) return;
  BattleCore::FP left, total;
  level->GetLeftLimitFightTime(left, total);
  const int32_t seconds = static_cast<int32_t>(std::ceil(left.AsFloat()));
  if (std::exchange(m_seconds, seconds) == seconds) return;
  m_textTime->SetText(TimeUtil::GetFormatTime(seconds, FormatTimeType::MinSecType));
}

void BattlePvpStartFightUI::OnCreate() {
  constexpr uint32_t kEffect = 240;
  CreateUIEffect(kEffect, m_tfEffNode);
  AfterReal<&BattlePvpStartFightUI::Close>("PVPStartFightUIShowTimer",
                                           Seconds(PvpDuelFuncID::PVP_FUNC_START_FIGHT_UI_SHOW_TIME));
}
