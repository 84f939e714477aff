/*
 * Sends the player's wishes about skins, skill plans and bonds to the server and turns the replies
 * into IFashionUI events. Each request fills in a message and names the handler for its reply,
 * which runs later and only if the server didn't refuse. The replies store no skin data; the one
 * thing they change in the player's data is the list of newly unlocked skins. Bond data come as a
 * notice of their own, which is stored first and then announced.
 */
#include "game/player/skins/fashion_net_mgr.h"

#include "base/number.h"
#include "game/event/IFashionUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "proto/fashion.h"

// Bond notices reach the handler only once this has run.
void FashionNetMgr::Init() { RegCmdHandle<&FashionNetMgr::HandleFashionYuanFenData>(this); }

void FashionNetMgr::HandleFashionYuanFenData(const Ref<net::CSFashionYuanfenData>& notify) {
  if (!CurPlayer()) return;
  // The data must be stored before the event goes out, because windows that hear it read the
  // levels from the player.
  CurPlayer()->FashionData->UpdateFashionYuanFen(notify);
  GameEvent::Get<IFashionUI>().UpdateFashionYuanFenData();
}

void FashionNetMgr::ActiveFashionReq(uint32_t FashionID) {
  Request<net::CSActiveFashionReq> request;
  request->FashionID = static_cast<int32_t>(FashionID);
  request.Send<&FashionNetMgr::ActiveFashionRes>(this);
}
void FashionNetMgr::WearFashionReq(uint32_t FashionID) {
  Request<net::CSWearFashionReq> request;
  request->FashionID = static_cast<int32_t>(FashionID);
  request.Send<&FashionNetMgr::WearFashionRes>(this);
}
void FashionNetMgr::UnWearFashionReq(uint32_t FashionID) {
  Request<net::CSUnWearFashionReq> request;
  request->FashionID = static_cast<int32_t>(FashionID);
  request.Send<&FashionNetMgr::UnWearFashionRes>(this);
}
void FashionNetMgr::UpStarFashionReq(uint32_t FashionID, uint32_t curStar) {
  Request<net::CSUpFashionStarReq> request;
  request->FashionID = static_cast<int32_t>(FashionID);
  // `curStar` is copied into the handler, since the reply arrives after this call has returned.
  // The windows thus get the star that was asked from: a request at star 3 is announced with 3,
  // not 4.
  request.Send<net::CSUpFashionStarRes>(this, [curStar](const Ref<net::CSUpFashionStarRes>& reply) {
    GameEvent::Get<IFashionUI>().OnFashionStarUpSuccess(static_cast<uint32_t>(reply->FashionID), curStar);
  });
}

void FashionNetMgr::EquipFashionBuildReq(int32_t slotID, ResDef::FashionType fashionType, uint32_t fashionID,
                                         uint32_t planID) {
  Request<net::CSEquipFashionBuildReq> request;
  request->PlanID = planID;
  request->SlotID = slotID;
  request->FashionType = ToInt(fashionType);
  request->FashionID = static_cast<int32_t>(fashionID);
  // Everything is captured by value because the arguments are gone when the reply comes.
  request.Send<net::CSEquipFashionBuildRes>(this, [=](const Ref<net::CSEquipFashionBuildRes>&) {
    GameEvent::Get<IFashionUI>().OnEquipFashionSkillSuccess(fashionID, slotID);
    // A skin stops being new once its skill sits in a slot, so a refused request leaves it in the
    // list. The player is looked up again here because he may have logged out while the reply was
    // on its way.
    if (CurPlayer()) std::erase(CurPlayer()->FashionData->NewUnlockFashionIdList, fashionID);
  });
}
void FashionNetMgr::RemoveFashionBuildReq(int32_t slotID, ResDef::FashionType fashionType, uint32_t fashionID,
                                          uint32_t planID) {
  Request<net::CSEquipFashionReBuildReq> request;
  request->PlanID = planID;
  request->SlotID = slotID;
  request->FashionType = ToInt(fashionType);
  request->FashionID = static_cast<int32_t>(fashionID);
  // The handler for this reply is empty: taking a skill out raises no event here and doesn't touch
  // the list of new skins.
  request.Send<&FashionNetMgr::RemoveFashionBuildRes>(this);
}
void FashionNetMgr::ChangeFashionSkillPlanReq(uint32_t planID, ResDef::FashionType fashionType) {
  Request<net::CSChangeFashionSkillPlanReq> request;
  request->PlanID = planID;
  request->FashionType = ToInt(fashionType);
  request.Send<&FashionNetMgr::ChangeFashionSkillPlanRes>(this);
}
void FashionNetMgr::UpFashionYuanfenLevelReq(uint32_t YuanFenID) {
  Request<net::CSUpFashionYuanfenLevelReq> request;
  request->YuanfenID = static_cast<int32_t>(YuanFenID);
  // The reply itself changes nothing. A new level is stored when a CSFashionYuanfenData notice
  // comes to HandleFashionYuanFenData.
  request.Send<&FashionNetMgr::UpFashionYuanfenLevelRes>(this);
}

void FashionNetMgr::ActiveFashionRes(const Ref<net::CSActiveFashionRes>& reply) {
  GameEvent::Get<IFashionUI>().ActiveFashionSuccessResult(static_cast<uint32_t>(reply->FashionID));
  // An unlocked skin can bring a skill that isn't in a slot yet, so the marks for new skills are
  // told to refresh as well.
  GameEvent::Get<IFashionUI>().OnFashionNewSkillRedStateChange();
}
void FashionNetMgr::WearFashionRes(const Ref<net::CSWearFashionRes>& reply) {
  GameEvent::Get<IFashionUI>().WearFashionSuccessResult(static_cast<uint32_t>(reply->FashionID));
}
void FashionNetMgr::UnWearFashionRes(const Ref<net::CSUnWearFashionRes>& reply) {
  GameEvent::Get<IFashionUI>().UnWearFashionSuccessResult(static_cast<uint32_t>(reply->FashionID));
}
void FashionNetMgr::ChangeFashionSkillPlanRes(const Ref<net::CSChangeFashionSkillPlanRes>& reply) {
  GameEvent::Get<IFashionUI>().ChangeFashionSkillPlanSuccessResult(
      static_cast<ResDef::FashionType>(reply->FashionType), reply->PlanID);
}
