/*
 * Sends the requests for waking and raising weapons and for the collection, and takes in the
 * server's notice about them. Init must run first, or the notice has no handler. The replies only
 * raise UI events or open windows; the weapon data itself is written when the notice arrives.
 */
#include "game/player/plant_weapons/plant_exc_weapon_net_mgr.h"

#include "core/service/upcalls.h"
#include "game/event/IPlantExcWeapon.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/player/plant_weapons/plant_exc_weapon_data_mgr.h"
#include "game/player/plants/plant_data_mgr.h"
#include "proto/nature_call.h"

void PlantExcWeaponNetMgr::Init() { RegCmdHandle<&PlantExcWeaponNetMgr::OnWeapons>(this); }

void PlantExcWeaponNetMgr::OnWeapons(const Ref<net::CSNotifyPlantExclusiveData>& notify) {
  if (CurPlayer()) {
    CurPlayer()->PlantExcWeaponDataMgr->UpdateData(*notify);
    // The weapons must be updated before this, because the plants' attribute sources read them.
    // The other way round, the plants would be worked out with the old weapons.
    CurPlayer()->PlantDataMgr->UpdatePlantAttrData();
    CurPlayer()->PlantDataMgr->UpdatePlantExtraGlobalAttrData();
  }
  // Sent even without a player, so listeners can't take it as a sign that there is one.
  GameEvent::Get<IPlantExcWeapon>().UpdatePlantExcPage();
}

void PlantExcWeaponNetMgr::HandlePlantExclusiveActiveReq(uint32_t plantId) {
  Request<net::CSPlantExclusiveActiveReq> request;
  request->PlantID = plantId;
  request.Send<&PlantExcWeaponNetMgr::OnActive>(this);
}
void PlantExcWeaponNetMgr::HandPlantExclusiveUpLevReq(uint32_t plantId, uint32_t levels) {
  Request<net::CSPlantExclusiveUpLevReq> request;
  request->PlantID = plantId;
  // One request can ask for several levels at once.
  request->UpCnt = levels;
  request.Send<&PlantExcWeaponNetMgr::OnUpLevel>(this);
}
void PlantExcWeaponNetMgr::HandPlantExclusiveUpStarReq(uint32_t plantId) {
  Request<net::CSPlantExclusiveUpStarReq> request;
  request->PlantID = plantId;
  request.Send<&PlantExcWeaponNetMgr::OnUpStar>(this);
}
void PlantExcWeaponNetMgr::HandlePlantExcCollectionLevelActiveReq() {
  // The request names no step and its reply has no handler here. The step moves when a notice
  // brings a new total to UpdateData.
  Request<net::CSPlantExclusiveTotalLevelReq>().Send<net::CSPlantExclusiveTotalLevelRes>();
}
void PlantExcWeaponNetMgr::HandlePlantExcCollectionStarActiveReq() {
  Request<net::CSPlantExclusiveTotalStarReq>().Send<net::CSPlantExclusiveTotalStarRes>();
}

void PlantExcWeaponNetMgr::OnActive(const Ref<net::CSPlantExclusiveActiveRes>& reply) {
  GameEvent::Get<IPlantExcWeapon>().ActivePlantExcWeapon();
  // The window gets the ID from the reply, not the plant ID that was sent.
  Upcall<IUiUpcalls>().ShowWindow("PlantExcActiveSucceedUI", false, {reply->ExclusiveID});
}
void PlantExcWeaponNetMgr::OnUpLevel(const Ref<net::CSPlantExclusiveUpLevRes>&) {
  GameEvent::Get<IPlantExcWeapon>().UpLevelExcWeapon();
}
void PlantExcWeaponNetMgr::OnUpStar(const Ref<net::CSPlantExclusiveUpStarRes>&) {
  // A new star has no event of its own, so it shares the one that the notice raises.
  GameEvent::Get<IPlantExcWeapon>().UpdatePlantExcPage();
  Upcall<IUiUpcalls>().ShowWindow("PlantExcWeaponUpStarSuccessUI", false, {});
}
