// What could be done with gear and gems. Until they have their windows, nothing can.
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"

float EquipData::GetFightByGoodsInfo(const Item&, uint32_t) const { return 0; }

bool EquipData::CheckCanLevelUpByData(const Item&) const { return false; }
bool EquipData::CheckCanLv() const { return false; }
bool EquipData::CheckCanAwakenByData(const Item&) const { return false; }
bool EquipData::CheckCanAwaken() const { return false; }
bool EquipData::CheckCanUpQualityByData(const Item&) const { return false; }
bool EquipData::CheckCanUpQuality() const { return false; }
bool EquipData::CheckCanChangeEquippingEquip(const Item&) const { return false; }
bool EquipData::CheckCanChangeEquip() const { return false; }
bool EquipData::CheckMaterialRed() const { return false; }

void EquipData::GetAllEquipGemAttr(int32_t, List<std::string>& attrs, List<std::string>& buffs) const {
  attrs.clear();
  buffs.clear();
}
bool EquipData::CheckGemCanCompose() const { return false; }
bool EquipData::CheckNewGemCanWear(const Item&) const { return false; }
bool EquipData::CheckGemCanChange(const Item&) const { return false; }
bool EquipData::CheckGemCantWear(const Item&) const { return false; }
bool EquipData::CheckGemCanXq() const { return false; }
bool EquipData::EquipHaveGemCanUpLevel(const Item&) const { return false; }
bool EquipData::CheckSettedGemCanUpLevel() const { return false; }
bool EquipData::EquipHaveGemCanSetting(const Item&) const { return false; }
bool EquipData::CheckEquipHaveGemCanSetting() const { return false; }
