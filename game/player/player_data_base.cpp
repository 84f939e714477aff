/*
 * Gives each player empty equipment and fashion parts at construction and feeds equipment messages
 * to the first.
 */
#include "game/player/player_data_base.h"

#include "game/net/proto_util.h"
#include "game/player/items/equip_data.h"
#include "game/player/skins/player_fashion_data.h"
#include "proto/item.h"

PlayerDataBase::PlayerDataBase() : EquipData(MakeRef<::EquipData>()), FashionData(MakeRef<PlayerFashionData>()) {}
PlayerDataBase::~PlayerDataBase() = default;

void PlayerDataBase::UpdataEquipData(const Ref<net::CSEquipData>& equipData) {
  Ref<net::CSEquipData> copy;
  // When the copy fails, both updates are skipped and the equipment stays as it was.
  if (!ProtoUtil::Copy(equipData, copy)) return;
  EquipData->UpdateEquipData(copy, true);
  EquipData->UpdateEquipGemInlayData(copy);
}
