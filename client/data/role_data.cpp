// The player's data as the server sends it: all of it with the login, changes later.
#include "proto/role_data.h"
#include "client/data/data_center_sys.h"
#include "client/event/IActorLogicEvent.h"
#include "client/event/ICommUI.h"
#include "client/event/IFashionUI.h"
#include "client/event/game_event.h"
#include "client/player/features.h"
#include "net/client/proto_util.h"
#include "net/client/qex_util.h"
#include "proto/attribute.h"
#include "proto/command.h"
#include "proto/fashion.h"
#include "proto/item.h"
#include "proto/level.h"
#include "proto/login.h"
#include "proto/role.h"
#include "proto/shop.h"

// Takes over the parts whose Have flag is set and leaves the others as they were. A part is stored
// in the player before its event goes out, so that listeners read the new values. `isDirty` is
// true for a later change and matters to the base and fashion data. The local reference keeps the
// player's object alive to the end, even if a listener replaces CurPlayer().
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
  // Attributes come in two message types, hence the generic parameter. If both are present,
  // KvAttrData is applied second and listeners are told twice.
  auto takeAttr = [&](const auto& attrData) {
    player->SetAttrData(attrData);
    tell.OnPlayerAttrChange();
    Features().OnPlayerAttrChange();
  };
  if (roleData.HaveAttrData) takeAttr(roleData.AttrData);
  if (roleData.HaveKvAttrData) takeAttr(roleData.KvAttrData);
  if (roleData.HaveLevelData) player->UpdataLevelData(*roleData.LevelData);
  if (roleData.HaveFashionData) {
    player->UpdateFashionData(roleData.FashionData, isDirty);
    GameEvent::Get<IFashionUI>().UpdateFashionData();
  }
  if (roleData.HaveBattleSimpleRecordData) player->UpdateSimpleBattleRecord(*roleData.BattleSimpleRecordData);
  if (roleData.HaveBuyBoxData) Features().UpdateBuyBoxData(roleData.BuyBoxData);
  // Told once after all parts, whichever of them came.
  GameEvent::Get<ICommUI>().OnRoleDataUpdate();
}

void DataCenterSys::HandleNotifyRoleDataDirty(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSNotifyRoleDataDirty>(result, msg)) return;
  Ref<net::CSNotifyRoleDataDirty> copy;
  // The events in ProcessRoleData() may bring further packets, so it works on a copy. If copying
  // fails, the player's data stays unchanged.
  if (ProtoUtil::Copy(msg->Body->NotifyRoleDataDirty, copy)) ProcessRoleData(*copy->RoleData, true);
}

void DataCenterSys::HandleOtherCurrencyData(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSNotifyCurrencyData>(result, msg)) return;
  Ref<net::CSNotifyCurrencyData> copy;
  // Without a player there is nothing to update, and the message is dropped.
  if (!CurPlayer() || !msg->Body->NotifyCurrencyData) return;
  if (ProtoUtil::Copy(msg->Body->NotifyCurrencyData, copy)) CurPlayer()->UpdateRoleOtherCurrencyData(*copy);
}
