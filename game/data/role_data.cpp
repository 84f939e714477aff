// The player's data as the server sends it: all of it with the login, changes later.
#include "proto/role_data.h"
#include "game/data/data_center_sys.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IFashionUI.h"
#include "game/event/game_event.h"
#include "game/player/features.h"
#include "game/player/items/equip_data.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/plants/plant_data_mgr.h"
#include "proto/fashion.h"
#include "proto/item.h"
#include "proto/level.h"
#include "proto/login.h"
#include "proto/role.h"
#include "proto/shop.h"

void DataCenterSys::ProcessRoleData(const net::CSRoleData& roleData, bool isDirty) {
  // Listeners may log the player out.
  Ref<PlayerData> player = CurPlayer();
  if (!player) return;
  const IActorLogicEvent& tell = GameEvent::Get<IActorLogicEvent>();
  if (roleData.HaveBaseData) player->UpdateRoleBaseData(*roleData.BaseData, isDirty);
  if (roleData.HaveBagData) {
    player->UpdateBagItemData(*roleData.BagData);
    tell.OnMainPlayerBagDataChange();
  }
  if (roleData.HaveEquipData) {
    player->UpdataEquipData(roleData.EquipData);
    tell.OnMainPlayerEquipChange();
  }
  auto takeAttr = [&](const auto& attrData) {
    player->SetAttrData(attrData);
    tell.OnPlayerAttrChange();
    player->PlantDataMgr->UpdatePlantAttrData();
    PetDataMgr::Instance().UpdatePetAttrData();
  };
  if (roleData.HaveAttrData) takeAttr(roleData.AttrData);
  if (roleData.HaveKvAttrData) takeAttr(roleData.KvAttrData);
  if (roleData.HaveLevelData) player->UpdataLevelData(*roleData.LevelData);
  if (roleData.HaveFashionData) {
    player->UpdateFashionData(roleData.FashionData, isDirty);
    GameEvent::Get<IFashionUI>().UpdateFashionData();
  }
  if (roleData.HaveBattleSimpleRecordData) player->UpdateSimpleBattleRecord(*roleData.BattleSimpleRecordData);
  if (roleData.HaveBuyBoxData) Features().UpdateBuyBoxData(*roleData.BuyBoxData);
  GameEvent::Get<ICommUI>().OnRoleDataUpdate();
}

void DataCenterSys::HandleNotifyRoleDataDirty(const Ref<net::CSNotifyRoleDataDirty>& notify) {
  ProcessRoleData(*notify->RoleData, true);
}

void DataCenterSys::HandleOtherCurrencyData(const Ref<net::CSNotifyCurrencyData>& notify) {
  if (CurPlayer()) CurPlayer()->UpdateRoleOtherCurrencyData(*notify);
}
