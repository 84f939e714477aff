#include "features/battle/pause/revive_window.h"

#include <algorithm>
#include <cmath>

#include "battle/core/battle.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/level_monster_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "client/audio/audio_sys.h"
#include "client/battle/control/battle_net_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/activity.h"
#include "engine/effects/clips.h"
#include "engine/frame/clock.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/IActorLogicEvent.h"
#include "game/net/game_client.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/ladder_price_cfg_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/item/cost_item.h"
#include "ui/window/ui_sys.h"

using ResDef::AdType;
using ResDef::FuncIdDef;

namespace {

enum ReliveType { STOP_TYPE, PVE_NORMAL_TYPE };
constexpr int32_t kCountDownSound = 238, kReviveSound = 237;
constexpr float kExit = 0.15f;

int32_t Param(FuncIdDef id) { return ParamConfigMgr::Instance().GetIntParam(id); }

// Alone the player wins the stage; its text may name the gold with which stages begin. In a team he fights on,
// with some gold.
std::string WhatItBrings() {
  constexpr int32_t kInTeams = 20100031, kAlone = 20100026;
  if (ShownBattle().IsTeamBattle()) {
    return G::R(kInTeams, ShownBattle().CurrentBattle()->GlobalCfg().BattleTeamModeReviveAddSunCnt);
  }
  const auto row = BattleSys::Instance().DataMgr.LevelBaseCfg;
  return G::R(kAlone, row ? row->BeginAddGoldCnt : 0);
}

// A team's battle goes on behind the window, also while something above it keeps the player from paying. Once
// nobody stands, it ends with the time for revivals, and before that he has to pay and to rise.
float LimitToBattle(float seconds) {
  constexpr float kUntilHeStands = 4;
  if (!ShownBattle().IsTeamBattle()) return seconds;
  const BattleCore::BattleContext& battle = ShownBattle().CurrentBattle()->Context();
  BattleCore::FP end;
  for (const BattleCore::BattlePlayer* player : battle.playerMgr->Players()) {
    if (!player->IsDied()) return seconds;
    if (player->IsWaitingRevive()) end = std::max(end, player->MaxWaitReviveEndTime);
  }
  const float speed = BattleSys::Instance().Speed.GetFinalTimeScale(1);
  return std::min(seconds, (end - battle.time).AsFloat() / speed - kUntilHeStands);
}

// The battle goes on for a moment.
bool HasTeamWon() {
  const BattleCore::BattleLevelLogic* level = ShownBattle().IsTeamBattle() ? ShownBattle().Logic() : nullptr;
  return level && level->GetCurLevelMonsterMgr() && level->GetCurLevelMonsterMgr()->CheckAllWaveEnd();
}

}  // namespace

void BattleReliveUI::RegisterEvent() {
  AddMoneyEvent<&BattleReliveUI::SetCostItemType>();
  AddUIEvent<&BattleReliveUI::SetCostItemType>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddUIEvent<&BattleReliveUI::OnAdWatchNotify>(IADLogic_Event::AdWatchNotify);
  AddUIEvent<&BattleReliveUI::OnAdPlayFail>(IADLogic_Event::AdPlayFail);
}

void BattleReliveUI::OnCreate() {
  m_pause.Hold();
  BattleSys::Instance().Speed.PauseGame4Relive(true);
  m_time = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::ReliveMaxCdTime);
  const BattleCore::BattleLevelLogic* level = ShownBattle().Logic();
  m_btnAd->SetActive(level && level->IsSupportAd() && AdData().IsCanWatchAD(AdType::AD_TYPE_RELIVE));
  m_textTips->SetText(WhatItBrings());
  SetCostItemType();
  // They come above the board, and who gives up pays with the chapter.
  for (const auto& button : {m_btnComfirm, m_btnClose}) UISys::Mgr().SetNewlyPaid(button->GetNode());
  ShowDigit();
  m_audioGID1 = AudioSys::GameMgr().PlayAudioEffect(kCountDownSound);
}

void BattleReliveUI::OnDestroy() {
  BattleSys::Instance().Speed.PauseGame4Relive(false);
  AudioSys::GameMgr().StopAudioClip(m_audioGID1);
}

// An item pays before diamonds do. Each revival in this battle makes the next one dearer; the first two cost the
// same.
void BattleReliveUI::SetCostItemType() {
  const auto item = static_cast<uint32_t>(Param(FuncIdDef::ReliveItemID));
  const auto button = m_imgCosticon->GetNode()->Get<Button>();
  if (item != 0 && ActorHelper::CheckItemEnoughByQuickBuy(item, 1, false)) {
    return CostItem::Show(button, m_imgCosticon, m_textNum,
                          {.Item = item, .Needed = Param(FuncIdDef::ReliveItemCnt)});
  }
  const BattleCore::BattlePlayer* player = OwnBattlePlayer();
  const int32_t step = std::max(player ? player->ReliveNum : 0, 1);
  m_pricecfg = LadderPriceCfgMgr::Instance().GetLadderPriceCfg(Param(FuncIdDef::ReliveLadderPrice), step);
  if (!m_pricecfg) return;
  CostItem::Show(button, m_imgCosticon, m_textNum,
                 {.Currency = static_cast<ResDef::CurrencyType>(m_pricecfg->CurrencyType),
                  .Needed = m_pricecfg->CurrencyNum,
                  .Alone = true});
}

// The battle stands still until it is certain whether the player has paid: nobody pays and loses all the same.
void BattleReliveUI::OnClickComfirmBtn() {
  constexpr float kMaxWait = 5;
  if (m_phase != Phase::Counting || m_isSendRelive) return;
  const auto item = static_cast<uint32_t>(Param(FuncIdDef::ReliveItemID));
  const auto count = static_cast<uint32_t>(Param(FuncIdDef::ReliveItemCnt));
  BattleNetMgr::Purse purse;
  if (item != 0 && ActorHelper::CheckItemEnoughByQuickBuy(item, count, false)) {
    purse = {[item] { return static_cast<uint32_t>(ActorHelper::GetItemCountByItemId(item)); }, count};
  } else if (m_pricecfg) {
    const auto money = static_cast<ResDef::CurrencyType>(m_pricecfg->CurrencyType);
    const auto price = static_cast<uint32_t>(m_pricecfg->CurrencyNum);
    if (!ActorHelper::CheckCurrencyEnough(money, price, true)) return;
    purse = {[money] { return CurPlayer()->GetMoney(money); }, price};
  } else {
    return;
  }
  m_isSendRelive = true;
  m_canCloseTime = Clock::Time() + kMaxWait;
  const BattleDataMgr& data = BattleSys::Instance().DataMgr;
  BattleNetMgr::Instance().ReliveReq(
      data.GetCurStage(), data.LevelMapCfg ? static_cast<int32_t>(data.LevelMapCfg->MapID) : 0, false, purse,
      Delegate<void(bool)>::Fn(this, [this](bool) { m_isSendRelive = false; }));
}

void BattleReliveUI::OnClickAdBtn() {
  if (m_phase != Phase::Counting || m_isSendRelive) return;
  m_isWatching = true;
  AdData().ShowAd(AdType::AD_TYPE_RELIVE, this);
}
void BattleReliveUI::OnAdWatchNotify(AdType type) {
  if (type == AdType::AD_TYPE_RELIVE) Revive();
}
void BattleReliveUI::OnAdPlayFail(AdType type) {
  if (type == AdType::AD_TYPE_RELIVE) m_isWatching = false;
}

void BattleReliveUI::OnClickCloseBtn() {
  if (m_phase != Phase::Counting || (m_isSendRelive && Clock::Time() < m_canCloseTime)) return;
  GoOn(STOP_TYPE);
}

void BattleReliveUI::Revive() {
  if (m_phase != Phase::Counting) return;
  m_phase = Phase::Revived;
  m_time = 0;
  m_textCDTime->SetActive(false);
  m_goShaLou->Get<Clips>()->Play("Turn");
  AudioSys::GameMgr().StopAudioClip(m_audioGID1);
  AudioSys::GameMgr().PlayAudioEffect(kReviveSound);
}

// The player's team may win or lose without him: then there is nothing left to pay for.
void BattleReliveUI::OnUpdate() {
  if (!BattleSys::Instance().IsInBattle() || (m_phase == Phase::Counting && HasTeamWon())) return Close();
  const float frame = Clock::UnscaledDelta();
  if (BattleSys::Instance().Offers.IsDue(BattleOffers::Paid::Revival)) Revive();
  if (m_phase == Phase::Counting) {
    constexpr float kHitch = 0.1f, kFrame = 0.033f;  // a hitch takes nobody's time to choose
    const bool canPay =
        !m_isSendRelive && UISys::Mgr().IsInReach(ClassName()) && GameClient::Instance().IsEntered();
    if (!m_isWatching && canPay) CountDown(frame > kHitch ? kFrame : frame);
    return;
  }
  const float before = std::exchange(m_time, m_time + frame);
  if (m_phase == Phase::Revived) return PlaySuccess(before);
  if (m_time >= kExit) GoOn(STOP_TYPE);
}

void BattleReliveUI::CountDown(float seconds) {
  m_time = LimitToBattle(m_time - seconds);
  if (m_time > 0) return ShowDigit();
  m_phase = Phase::Leaving;
  m_time = 0;
  Leave();
}

void BattleReliveUI::ShowDigit() {
  constexpr int32_t kLast = 3;
  const int32_t digit = static_cast<int32_t>(m_time);
  if (std::exchange(m_digit, digit) == digit) return;
  m_textCDTime->SetText(std::to_string(digit));
  m_textCDTime->GetNode()->Get<Clips>()->Play("Beat");
  if (digit > kLast) return;
  m_goTimeTextBoom->SetActive(false);
  m_goTimeTextBoom->SetActive(true);
}

// The hourglass turns, gathers light and bursts; then the hero stands up.
void BattleReliveUI::PlaySuccess(float before) {
  constexpr float kGather = 0.1f, kBurst = kGather + 0.33f, kEnd = kBurst + 1;
  const auto isNow = [&](float time) { return before < time && m_time >= time; };
  if (isNow(kGather)) m_goSuccXuLi->SetActive(true);
  if (isNow(kBurst)) m_goSuccBoom->SetActive(true);
  if (isNow(kEnd)) Leave();
  if (m_time >= kEnd + kExit) GoOn(PVE_NORMAL_TYPE);
}

void BattleReliveUI::Leave() {
  m_textCDTime->SetActive(false);
  m_rectContainer->Get<Clips>()->Play("Exit");
}

// The battle runs again before it hears the choice, as its answer closes this window.
void BattleReliveUI::GoOn(int32_t reliveType) {
  m_pause.LetGo();
  BattleSys::Instance().Speed.PauseGame4Relive(false);
  BattleSys::Instance().Offers.TryRelive(reliveType);
}
