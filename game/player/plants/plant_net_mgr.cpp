/*
 * Sends the player's wishes for his plants to the server and hands the server's notices to the
 * PlantDataMgr of the current player. Replies change no plant data here: they only raise events
 * for the UI, play a sound or call back, while the data itself comes by the notices that Init
 * registers for. So Init has to run before the first notice arrives. Nothing is checked against
 * the player's means before sending; the server decides.
 */
#include "game/player/plants/plant_net_mgr.h"

#include "core/log/vq_logger.h"
#include "core/service/upcalls.h"
#include "game/event/IPlantUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/text/tips.h"
#include "proto/chapter_box.h"
#include "proto/hero.h"
#include "proto/plant.h"

// --- what the server tells. Notices that come without a player are ignored.

void PlantNetMgr::Init() {
  // Only the method is named, so its parameter type is what ties it to a message. Changing that
  // type changes which notice it gets.
  RegCmdHandle<&PlantNetMgr::HandlePlayerPlantData>(this);
  RegCmdHandle<&PlantNetMgr::HandleFightPlantData>(this);
  RegCmdHandle<&PlantNetMgr::NotifySyncFightPlanData>(this);
  RegCmdHandle<&PlantNetMgr::NotifyFirstPassPlanData>(this);
}
// The player is looked up anew for each notice, so after SetCurPlayer the next one goes to the new
// player's data.
void PlantNetMgr::HandlePlayerPlantData(const Ref<net::CSNotifyPlayerPlantData>& notify) {
  if (CurPlayer()) CurPlayer()->PlantDataMgr->UpdatePlantData(notify);
}
void PlantNetMgr::HandleFightPlantData(const Ref<net::CSNotifyFightPlanData>& notify) {
  if (CurPlayer()) CurPlayer()->PlantDataMgr->UpdateFightPlanData(notify);
}
void PlantNetMgr::NotifySyncFightPlanData(const Ref<net::CSNotifySyncFightPlanData>& notify) {
  if (CurPlayer()) CurPlayer()->PlantDataMgr->UpdateSyncFightPlanData(notify);
}
void PlantNetMgr::NotifyFirstPassPlanData(const Ref<net::CSGSFirstPassPlan>& notify) {
  if (CurPlayer()) CurPlayer()->PlantDataMgr->UpdateFirstPassPlanData(notify);
}

// --- growing

void PlantNetMgr::SendLvUpPlantReq(int32_t plantID, uint32_t plantType, int32_t cnt) {
  Request<net::CSPlantUpLevelReq> request;
  request->UpCnt = cnt;
  request->PlantID = plantID;
  request->PlantType = static_cast<uint8_t>(plantType);
  request.Send<&PlantNetMgr::HandLvUpPlantRes>(this);
}
// Runs only for an accepted request: a refusal ends in a tip, without this call. The false says
// that a level was gained and not a star.
void PlantNetMgr::HandLvUpPlantRes(const Ref<net::CSPlantUpLevelRes>&) {
  GameEvent::Get<IPlantUI>().RefreshPlantUpLvData();
  GameEvent::Get<IPlantUI>().PlantUpLvSucceed(false);
}
void PlantNetMgr::SendStarUpPlantReq(int32_t plantID) {
  Request<net::CSPlantUpStarLevelReq> request;
  request->PlantID = plantID;
  request.Send<&PlantNetMgr::HandStarUpPlantRes>(this);
}
// The views refresh before success is told, as for a level, so whoever reacts to the success finds
// them up to date. True stands for a star.
void PlantNetMgr::HandStarUpPlantRes(const Ref<net::CSPlantUpStarLevelRes>&) {
  constexpr int32_t kSysSoundPStarUp = 235;
  Upcall<IUiUpcalls>().PlaySound(kSysSoundPStarUp);
  GameEvent::Get<IPlantUI>().RefreshPlantUpStarData();
  GameEvent::Get<IPlantUI>().PlantUpLvSucceed(true);
}

// --- who fights

// The message holds only the plants, not the empty slots between them: the plants close up, and none gets lost.
void PlantNetMgr::PlantPlanEnterReq(uint32_t planType, const List<uint32_t>& plantList, bool tellsSuccess,
                                    const Delegate<void()>& then) {
  Request<net::CSFightPlanEnterReq> request;
  request->Plan = static_cast<uint8_t>(planType);
  // The smaller of both sizes keeps first() within the given list and PlantCnt within the message.
  // Slots beyond the message's size aren't read, even if earlier ones were empty.
  int32_t slots = std::min(plantList.Count(), request->PlantList.Max());
  for (uint32_t plant : std::span(plantList).first(static_cast<size_t>(slots))) {
    // PlantCnt is both the next free index and the final count: 7, 0, 9, 3 is sent as 7, 9, 3 with
    // a count of 3.
    if (plant != 0) request->PlantList[request->PlantCnt++] = plant;
  }
  // Both values are captured by copy, since the reply comes after this method has returned and a
  // reference to `then` could be dangling by that time.
  request.Send<net::CSFightPlanEnterRes>(this, [tellsSuccess, then](const Ref<net::CSFightPlanEnterRes>&) {
    if (tellsSuccess) ShowDone(21001020);
    then();
  });
}
void PlantNetMgr::OneKeyFightPlanEnterReq(int32_t plan) {
  Request<net::CSPlantOneKeyFightPlanEnterReq> request;
  request->Plan = static_cast<uint8_t>(plan);
  request.Send<&PlantNetMgr::OneKeyFightPlanEnterRes>(this);
}
void PlantNetMgr::SyncFightPlanReq(std::span<const int32_t> syncFightPlanList) {
  Request<net::CSPlantSyncFightPlanReq> request;
  auto most = static_cast<size_t>(request->SyncFightPlanList.Max());
  // A list that is too long is reported, then cut to what the message holds.
  if (syncFightPlanList.size() > most) VqLogger::EditorFatal("SyncFightPlanList 数组超过最大值");
  for (int32_t plan : syncFightPlanList.first(std::min(syncFightPlanList.size(), most))) {
    request->SyncFightPlanList[static_cast<size_t>(request->SyncFightPlanNum++)] = plan;
  }
  request.Send<&PlantNetMgr::SyncFightPlanRes>(this);
}

// More plants than the board takes can't be sent.
void PlantNetMgr::GridFightEnterReq(uint32_t plan, const Dict<int32_t, int32_t>& plantDict) {
  constexpr uint8_t kPlant = 1;
  Request<net::CSGridFightEnterReq> request;
  request->Plan = static_cast<uint8_t>(plan);
  request->PlantCnt = static_cast<int16_t>(plantDict.Count());
  for (int32_t i = 0; i < std::min(plantDict.Count(), request->PlantList.Max()); ++i) {
    // At takes a position, not a plant: the key is the plant's id, the value its cell.
    const auto& [id, cell] = plantDict.At(static_cast<size_t>(i));
    net::CSPvpDuelGridPlantData& plant = *request->PlantList[static_cast<size_t>(i)];
    plant.ItemType = kPlant;
    plant.ItemID = id;
    plant.GridIdx = cell;
  }
  request.Send<&PlantNetMgr::GridFightEnterRes>(this);
}
// Takes the result too, so that it also hears of refusals and of a lost connection. The UI has to
// learn of these to drop the line-up it shows.
void PlantNetMgr::GridFightEnterRes(CSMsgResult result, const Ref<net::CSGridFightEnterRes>& reply) {
  bool hasAnswer = !QexUtil::CheckHaveError<net::CSGridFightEnterRes>(result, reply);
  if (hasAnswer && reply->Result->Ret == 0) return GameEvent::Get<IPlantUI>().OnRefreshGridFightPlanSucc();
  // The failure is told first, then IsRefused shows the tip for the server's reason. Without an
  // answer there is no Result to read, so that step is skipped.
  GameEvent::Get<IPlantUI>().OnRefreshGridFightPlanFail();
  if (hasAnswer) IsRefused(*reply->Result);
}
