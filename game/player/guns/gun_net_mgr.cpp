/*
 * Sends the upgrade requests and, from Init on, hands the server's gun messages to GunData(),
 * which keeps them.
 */
#include "game/player/guns/gun_net_mgr.h"

#include "game/event/IGunUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/guns/gun_data_mgr.h"
#include "proto/gun.h"

void GunNetMgr::Init() { RegCmdHandle<&GunDataMgr::NotifyGunData>(&GunData()); }

void GunNetMgr::GunUpLevelReq() { Request<net::CSGunUpLevelReq>().Send<&GunNetMgr::OnUpLevel>(this); }
// A refused reply doesn't get here; the new level comes separately, through NotifyGunData.
void GunNetMgr::OnUpLevel(const Ref<net::CSGunUpLevelRes>&) { GameEvent::Get<IGunUI>().OnUpGunLevelSucc(); }

void GunNetMgr::GunSkillUpLevelReq(int32_t skillID) {
  Request<net::CSGunSkillUpLevelReq> request;
  request->SkillID = skillID;
  // No handler is given, so success shows only in the next gun message.
  request.Send<net::CSGunSkillUpLevelRes>();
}
