/*
 * Sends the requests for practice, breakthrough and awakening, and adds the realm's modules and
 * awakenings to the game. State notices go straight to JingJieSysData, while the answers handled
 * here raise events and change no data.
 */
#include "game/realm/jing_jie_sys_net_mgr.h"

#include "config/rows/function.h"
#include "core/singleton/game_parts.h"
#include "game/event/IJingJieUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/realm/dan_yao_data_mgr.h"
#include "game/realm/dan_yao_net_mgr.h"
#include "game/realm/jing_jie_sys_data_mgr.h"
#include "game/talents/awakening.h"
#include "proto/realm.h"

void JingJieSysNetMgr::Init() {
  RegCmdHandle<&JingJieSysDataMgr::UpdateJingJieData>(&JingJieSysData());
  // The requests below are sent without a handler of their own, so these two registrations are
  // what brings the answers in.
  RegCmdHandle<&JingJieSysNetMgr::OnPractice>(this);
  RegCmdHandle<&JingJieSysNetMgr::OnPoJing>(this);
}

void JingJieSysNetMgr::SendJingJiePracticeReq(uint8_t steps) {
  Request<net::CSJingJiePracticeReq> request;
  request->Num = steps;
  request.Send();
}
void JingJieSysNetMgr::OnPractice(const Ref<net::CSJingJiePracticeRes>&) {
  GameEvent::Get<IJingJieUI>().OnJingJiePracticeSuccess();
}

void JingJieSysNetMgr::SendJingJiePoJingReq() {
  Request<net::CSJingJiePojingReq>().SendOnceFor<net::CSJingJiePojingRes>();
}
void JingJieSysNetMgr::OnPoJing(const Ref<net::CSJingJiePojingRes>& reply) {
  // A failed attempt raises the event as well, with false.
  GameEvent::Get<IJingJieUI>().ThroughCoupleBack(reply->IsSucc == 1);
}

void JingJieSysNetMgr::JingJieAwakeReq() { Request<net::CSJingJieAwakeReq>().Send<net::CSJingJieAwakeRes>(); }

void InGame_game_realm() {
  using enum ResDef::FuncType;
  AddModule<JingJieSysDataMgr, JingJieSysNetMgr, DanYaoDataMgr, DanYaoNetMgr>();
  // The level is read each time the function is called, so it follows later notices.
  AddAwakening(
      {FUNC_TYPE_POTENCY_AWAKE, [] { return DanYaoDataMgr::Instance().AwakeLv; }, &DanYaoNetMgr::DanYaoAwakeReq});
  AddAwakening(
      {FUNC_TYPE_PHYSIQUE_AWAKE, [] { return JingJieSysData().AwakeLv; }, &JingJieSysNetMgr::JingJieAwakeReq});
}
