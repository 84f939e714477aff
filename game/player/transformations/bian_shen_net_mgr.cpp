/*
 * Carries the player's wishes about his transformations to the server and what the server tells
 * back to CurPlayer()->BianShenData. Init must have run before the three notifications can arrive.
 * The Req methods only fill a request and send it; nothing is changed ahead of the answer. New
 * state comes in by OnData, OnPlans and OnCollected, which store first and then raise an
 * IBianShenUI event, so that listeners read the new values.
 */
#include "game/player/transformations/bian_shen_net_mgr.h"

#include "game/event/IBianShenUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/player/transformations/bian_shen_data.h"
#include "proto/transformation.h"

void BianShenNetMgr::Init() {
  RegCmdHandle<&BianShenNetMgr::OnData>(this);
  RegCmdHandle<&BianShenNetMgr::OnPlans>(this);
  RegCmdHandle<&BianShenNetMgr::OnCollected>(this);
}

void BianShenNetMgr::OnData(const Ref<net::CSNotifyBianShenData>& notify) {
  if (CurPlayer()) CurPlayer()->BianShenData->UpdateBianShenData(notify);
  GameEvent::Get<IBianShenUI>().UpdateBianShenData();
}
void BianShenNetMgr::OnPlans(const Ref<net::CSNotifyBianShenFightData>& notify) {
  if (CurPlayer()) CurPlayer()->BianShenData->UpdateBianShenFightData(notify);
  GameEvent::Get<IBianShenUI>().UpdateBianShenFightData();
}
// Without a player this one stays silent, whereas OnData and OnPlans raise their event even then.
void BianShenNetMgr::OnCollected(const Ref<net::CSNotifyBianShenCollectData>& notify) {
  if (!CurPlayer()) return;
  CurPlayer()->BianShenData->UpdateBianCollectData(notify);
  GameEvent::Get<IBianShenUI>().UpdateBianShenData();
}

void BianShenNetMgr::ActivateBianShenReq(uint32_t type) {
  Request<net::CSActivateBianShenReq> request;
  request->BianShenType = static_cast<int32_t>(type);
  request.Send<&BianShenNetMgr::OnActivate>(this);
}
void BianShenNetMgr::BianShenUpLvReq(uint32_t type) {
  Request<net::CSBianShenUpLvReq> request;
  request->BianShenType = static_cast<int32_t>(type);
  request.Send<&BianShenNetMgr::OnUpLevel>(this);
}
void BianShenNetMgr::BianShenUpStarLvReq(uint32_t type, uint32_t useItemId) {
  Request<net::CSBianShenUpStarLvReq> request;
  request->BianShenType = static_cast<int32_t>(type);
  request->UseItemID = useItemId;
  request.Send<&BianShenNetMgr::OnUpStar>(this);
}
void BianShenNetMgr::BianShenCollectAwardReq(uint32_t collectType, int32_t sortID) {
  Request<net::CSBianShenCollectAwardReq> request;
  request->CollectType = collectType;
  request->SortID = sortID;
  // No handler of this class takes the reply: which steps were taken is learnt through
  // OnCollected.
  request.Claim<net::CSBianShenCollectAwardRes>();
}

// The reply's content is not read, here or in the two handlers below. They only make the windows
// read BianShenData again, so levels and stars must come with a notification.
void BianShenNetMgr::OnActivate(const Ref<net::CSActivateBianShenRes>&) {
  GameEvent::Get<IBianShenUI>().UpdateBianShenData();
}
void BianShenNetMgr::OnUpLevel(const Ref<net::CSBianShenUpLvRes>&) {
  GameEvent::Get<IBianShenUI>().UpdateBianShenData();
}
void BianShenNetMgr::OnUpStar(const Ref<net::CSBianShenUpStarLvRes>&) {
  GameEvent::Get<IBianShenUI>().UpdateBianShenData();
}
