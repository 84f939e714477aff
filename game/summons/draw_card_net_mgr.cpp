/*
 * Sends the player's requests for draws, blessings and likes, and routes what the server tells of
 * the boxes. Init has to run before the first message comes: it ties seven handlers to
 * DrawCardDataMgr and the draw reply to this class. A draw goes out through ShopNetMgr, yet its
 * reply comes back here and goes on to the window and then to the SDK report.
 */
#include "game/summons/draw_card_net_mgr.h"

#include "core/package/sdk_event.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/shop/shop_net_mgr.h"
#include "game/summons/draw_card_data_mgr.h"
#include "proto/plant_box.h"
#include "proto/plant_box_config.h"

void DrawCardNetMgr::Init() {
  DrawCardDataMgr* data = &DrawCardData();
  RegCmdHandle<&DrawCardDataMgr::UpdateDrawCardCfg>(data);
  RegCmdHandle<&DrawCardDataMgr::UpdateDrawCardData>(data);
  RegCmdHandle<&DrawCardDataMgr::UpdateDrawCardPoolChance>(data);
  RegCmdHandle<&DrawCardDataMgr::UpdateBuyBoxWishConfig>(data);
  RegCmdHandle<&DrawCardDataMgr::UpdateUpPoolCfg>(data);
  RegCmdHandle<&DrawCardDataMgr::UpdateDrawCardResourceCfg>(data);
  RegCmdHandle<&DrawCardDataMgr::UpdateUpPoolLikeData>(data);
  RegCmdHandle<&DrawCardNetMgr::OnDrawCardRes>(this);
}

void DrawCardNetMgr::BuyShopBoxReq(int32_t boxID, int32_t buyCnt, net::BuyBoxSelectDecompose type) {
  ShopNetMgr::Instance().BuyBoxReq(static_cast<uint32_t>(boxID), static_cast<uint32_t>(buyCnt),
                                   static_cast<int32_t>(type));
}
void DrawCardNetMgr::OnDrawCardRes(CSMsgResult result, const Ref<net::CSBuyPlantBoxRes>& reply) {
  // A reply that gets past this check may still be a refusal: the window hears of it all the same,
  // but no draw is reported.
  if (QexUtil::CheckHaveError<net::CSBuyPlantBoxRes>(result, reply)) return;
  const bool isDrawn = !IsRefused(*reply->Result);
  GameEvent::Get<IDrawCardUI>().OnDrawCardRes(reply);
  // A count of 1 is reported as the single draw and any other count as the ten.
  if (isDrawn)
    ReportToSdk("OtherCustomEvents", reply->BuyBoxPlantCount == 1 ? "yingxiong_draw1jh" : "yingxiong_draw10");
}

void DrawCardNetMgr::SendSelectBlessHreo(int32_t boxId, uint32_t plantId) {
  Request<net::CSBuyBoxBlessPlantReq> request;
  request->BoxID = static_cast<uint32_t>(boxId);
  request->PlantID = plantId;
  request.Send<net::CSBuyBoxBlessPlantRes>();
}
void DrawCardNetMgr::SendAwardBlessHreo(int32_t boxId) {
  Request<net::CSBuyBoxAwardBlessPlantReq> request;
  request->BoxID = static_cast<uint32_t>(boxId);
  request.Claim<net::CSBuyBoxAwardBlessPlantRes>();
}
void DrawCardNetMgr::UpPoolGiveLikeReq(uint32_t activityType, uint32_t plantID) {
  Request<net::CSUpPoolGiveLikeReq> request;
  request->ActivityType = activityType;
  request->PlantID = plantID;
  request.Claim<net::CSUpPoolGiveLikeRes>();
}
