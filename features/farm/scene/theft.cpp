/*
 * Runs one theft at a time on the farm that is shown, as a chain of events and timers. OnStart
 * sends the thief, OnArrived starts two timers, and Ask sends the request. OnReply and OnWaited
 * then meet to show the booty or, when he is caught, OnReply leads on to Fight and OnFightEnd.
 * m_land tells whether a theft is running, and End clears it. A theft whose farm was left lives on
 * in m_awaited or m_fight, so that its outcome can still be shown.
 */
#include "features/farm/scene/theft.h"

#include <algorithm>
#include <cmath>
#include <random>
#include <utility>

#include "core/time/game_timer.h"
#include "features/farm/scene/land_widget.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/text/tips.h"
#include "proto/farm_visit.h"
#include "proto/result.h"

namespace {
GameTimerMgr& Timers() { return GameTimerMgr::Instance(); }
}  // namespace

Theft::Theft(HomeDecorationLandWidget& lands) : m_lands(lands) {
  GameEvent::AddListener<&Theft::OnStart>(IHomeUI_Event::OnStealCropStart, this);
  GameEvent::AddListener<&Theft::OnArrived>(IHomeUI_Event::OnRoleMoveToLandPos, this);
  GameEvent::AddListener<&Theft::OnCancel>(IHomeUI_Event::OnPlayerCancelStealCrop, this);
  GameEvent::AddListener<&Theft::OnReply>(IHomeUI_Event::OnFarmStealCropRes, this);
  GameEvent::AddListener<&Theft::OnFightEnd>(IHomeUI_Event::OnHomePKUIClose, this);
}
Theft::~Theft() { StopTimers(); }

void Theft::StopTimers() {
  // Emptying the handles matters as much as stopping the timers: OnCancel takes an empty
  // m_askTimer to mean that the thief can't be called back.
  for (Handle<GameTimer>* timer : {&m_askTimer, &m_waitTimer, &m_foundTimer})
    Timers().DestroyTimer(std::exchange(*timer, {}));
}

void Theft::Forget(uint64_t newOwner) {
  if (newOwner == m_role) return;
  m_role = newOwner;
  if (m_land == 0) return;
  // End clears m_reply, so it is kept here. A theft not yet asked for is dropped, and one without
  // an answer waits in m_awaited. One that was answered shows its end now, unless its fight is
  // open already, which OnFightEnd will finish.
  const Reply reply = m_reply;
  if (m_isAsked && !reply) m_awaited = m_land;
  End();
  if (reply && reply != m_fight) ShowEnd(reply);
}
void Theft::ShowEnd(const Reply& reply) {
  if (reply->IsCatch != 1) return ShowFarmRewards(reply->BootyList);
  // Set before the window opens, because OnFightEnd ignores a closing for which there is no
  // outcome here.
  m_fight = reply;
  GameEvent::Get<IHomeUI>().ShowHomePKUI(reply);
}

void Theft::OnStart(uint64_t role, int32_t landID) {
  const Handle<HomeFarmLandItem> land = m_lands.GetFarmLandItem(landID);
  if (role != m_role || role == 0 || !land || m_land != 0) return;
  m_land = landID;
  m_isAsked = m_hasWaited = false;
  m_reply = nullptr;
  HomeFarmLandMgr& works = HomeLands();
  works.BeginWork({.Type = HomeFarmRoleNPCAnimType::Steal, .Farm = role, .Lands = {landID}});
  works.PlayWork();
  GameEvent::Get<IHomeUI>().PlayRoleNPCAnim(HomeFarmRoleNPCAnimType::Steal, landID,
                                            land->NPCPos()->WorldPosition());
}

// The server is asked at some moment of the waiting time, so that the player can't know when it is too late to
// call the thief back.
void Theft::OnArrived(HomeFarmRoleNPCAnimType kind) {
  if (kind != HomeFarmRoleNPCAnimType::Steal || m_land == 0) return;
  static std::minstd_rand random{std::random_device()()};
  const float wait = HomeDataMgr::StealCropWaitTime;
  // With a wait of 5 seconds this gives 0 to 4, and with the part of up to 0.5 the request goes
  // out after 4.5 seconds at the latest, before OnWaited.
  const int32_t seconds = std::uniform_int_distribution(0, std::max(static_cast<int32_t>(wait) - 1, 0))(random);
  const float part = std::uniform_real_distribution(0.0f, 0.5f)(random);
  m_askTimer = Timers().CreateOnceTimer("HomeLandStealPrepareTimer", part + static_cast<float>(seconds),
                                        GameTimerAction::Of<&Theft::Ask>(this));
  m_waitTimer =
      Timers().CreateOnceTimer("HomeLandStealDurationTimer", wait, GameTimerAction::Of<&Theft::OnWaited>(this));
  m_lands.GetFarmLandItem(m_land)->ShowStealCropDurationCD();
}
void Theft::Ask() {
  m_askTimer = nullptr;
  m_isAsked = true;
  HomeNetMgr::Instance().HomeFarmStealReq(m_role, m_land);
}

void Theft::OnCancel() {
  constexpr int32_t kCancelled = 21210097;
  if (!m_askTimer || m_land == 0) return;
  ShowNote(kCancelled);
  End();
}

void Theft::OnReply(Reply reply, int32_t landID) {
  constexpr float kUntilFight = 2;
  const bool isGood = reply && reply->Result->Ret == 0;
  if (m_awaited != 0 && landID == m_awaited) {
    m_awaited = 0;
    if (isGood) ShowEnd(reply);
    return;
  }
  if (m_land == 0 || landID != m_land) return;
  if (!isGood) return End();
  m_reply = std::move(reply);
  // A catch cuts the wait short. Otherwise the booty is shown by whichever comes second, the
  // answer or the end of the wait.
  if (m_reply->IsCatch == 1) {
    StopTimers();
    m_lands.GetFarmLandItem(m_land)->StopStealCropDurationTimer();
    GameEvent::Get<IHomeUI>().OnStealCropBeCatched();
    m_foundTimer =
        Timers().CreateOnceTimer("HomeLandStealCatchTimer", kUntilFight, GameTimerAction::Of<&Theft::Fight>(this));
  } else if (m_hasWaited) {
    ShowBooty();
  }
}

// The waiting time is over. An answer that comes later is still shown.
void Theft::OnWaited() {
  m_waitTimer = nullptr;
  m_hasWaited = true;
  m_lands.GetFarmLandItem(m_land)->StopStealCropDurationTimer();
  if (m_reply) ShowBooty();
}

void Theft::Fight() {
  m_foundTimer = nullptr;
  GameEvent::Get<IHomeUI>().OnStealCropEnterPKStage();
  ShowEnd(m_reply);
}

void Theft::OnFightEnd() {
  constexpr int32_t kEscaped = 21170052;
  const Reply reply = std::exchange(m_fight, {});
  if (!reply) return;
  // They differ when the player had left and Forget has ended this theft already; another one that
  // runs by now must go on.
  if (reply == m_reply) End();
  const bool hasFailed = reply->IsStealFail != 0, hasEscaped = reply->IsRunAway == 1;
  if (hasFailed && !hasEscaped) return GameEvent::Get<IHomeUI>().ShowHomeArrestedUI();
  if (hasFailed) ShowDone(kEscaped);
  ShowFarmRewards(reply->BootyList);
}

void Theft::ShowBooty() {
  const Reply reply = m_reply;
  End();
  ShowFarmRewards(reply->BootyList);
}

void Theft::End() {
  StopTimers();
  if (const Handle<HomeFarmLandItem> land = m_lands.GetFarmLandItem(m_land)) land->StopStealCropDurationTimer();
  m_land = 0;
  m_reply = nullptr;
  // State and work are cleared before OnStealCropEnd goes out, since FarmScene refreshes its
  // people on that event.
  HomeLands().ForgetWork();
  GameEvent::Get<IHomeUI>().OnStealCropEnd();
  GameEvent::Get<IHomeUI>().ForceRoleBackToIdle();
}
