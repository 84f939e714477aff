/*
 * Sends the player's pet requests and passes on what the server sends back. Init must run first,
 * since it registers the handlers for the two notices. Those notices write to PetDataMgr and then
 * raise a UI event, while a reply to a request only raises UI events and stores nothing. So a
 * screen that needs new pet values gets them through the notices.
 */
#include "game/player/pets/pet_net_mgr.h"

#include "core/log/vq_logger.h"
#include "game/event/ICommUI.h"
#include "game/event/IPetUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/text/tips.h"
#include "proto/pet.h"

void PetNetMgr::Init() {
  RegCmdHandle<&PetNetMgr::OnPetData>(this);
  RegCmdHandle<&PetNetMgr::OnLineUp>(this);
}

// After the logout the notice is ignored: the next player would inherit these pets.
void PetNetMgr::OnPetData(const Ref<net::CSNotifyPetData>& notify) {
  if (!CurPlayer()) return;
  // The data is stored before the event, so a screen that reads PetDataMgr when it hears the event
  // finds the new state.
  PetDataMgr::Instance().UpdateAllPetData(notify);
  GameEvent::Get<IPetUI>().UpdatePetData();
}
void PetNetMgr::OnLineUp(const Ref<net::CSNotifyPetBattleData>& notify) {
  if (!CurPlayer()) return;
  PetDataMgr::Instance().UpdateFightPetData(notify);
  GameEvent::Get<IPetUI>().UpdatePetData();
}

void PetNetMgr::PetActiveReq(uint32_t petId) {
  Request<net::CSPetActiveReq> request;
  request->PetID = petId;
  request.Send<&PetNetMgr::OnActive>(this);
}
void PetNetMgr::PetUpStarReq(uint32_t petId) {
  Request<net::CSPetUpStarReq> request;
  request->PetID = petId;
  // The star is read before sending and captured by value, because the callback runs after this
  // method has returned. A pet that isn't found counts as star 0.
  const Ref<PetData> pet = PetDataMgr::Instance().GetPetData(petId);
  const uint32_t oldStar = pet ? pet->PetStar : 0;  // the server may tell the new one before it answers
  request.Send<net::CSPetUpStarRes>(this, [oldStar](const Ref<net::CSPetUpStarRes>& reply) {
    GameEvent::Get<IPetUI>().PetUpStarSucceed(reply->PetID, oldStar);
  });
}
void PetNetMgr::PetUpLevelReq(uint32_t petId) {
  Request<net::CSPetUpLevelReq> request;
  request->PetID = petId;
  request.Send<&PetNetMgr::OnUpLevel>(this);
}
void PetNetMgr::PetResetReq(uint32_t petId) {
  Request<net::CSPetResetReq> request;
  request->PetID = petId;
  request.Send<&PetNetMgr::OnReset>(this);
}
void PetNetMgr::PetFightReq(uint32_t plan, const List<Ref<net::CSPetBattleEntry>>& entries, bool tellsSuccess,
                            const Delegate<void()>& then) {
  Request<net::CSPetBattleReq> request;
  request->Plan = static_cast<uint8_t>(plan);
  int32_t most = request->PetList.Max();
  if (entries.Count() > most) VqLogger::EditorFatal("PetList 数组超过最大值");
  // The count is cut to what the message can hold, so the loop can't write past its list. With
  // room for 2 and 3 entries given, the first 2 are sent.
  request->PetCnt = static_cast<uint32_t>(std::min(entries.Count(), most));
  for (uint32_t i = 0; i < request->PetCnt; ++i) request->PetList.Set(i, entries[i]);
  request.Send<net::CSPetBattleRes>(this, [tellsSuccess, then](const Ref<net::CSPetBattleRes>&) {
    if (tellsSuccess) ShowDone(21001020);
    then();
  });
}

void PetNetMgr::OnActive(const Ref<net::CSPetActiveRes>& reply) {
  GameEvent::Get<IPetUI>().PetActive(reply->PetID);
}
void PetNetMgr::OnUpLevel(const Ref<net::CSPetUpLevelRes>& reply) {
  GameEvent::Get<IPetUI>().PetLvUpSucceed(reply->PetID);
}
void PetNetMgr::OnReset(const Ref<net::CSPetResetRes>& reply) {
  // The rewards come from the reply itself, so they can be shown without waiting for a notice.
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyList);
  GameEvent::Get<IPetUI>().ResetPetLevelSucceed();
}
