// One thing of the bag, with all that its icon tells.
#include "base/format.h"
#include "base/number.h"
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "features/role/bag/bag.h"
#include "game/player/current_player.h"
#include "game/player/items/item_info.h"
#include "game/tables/goods_func_type.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/item.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"

void EquipPageBagNodeItem::Init(const Ref<ItemInfo>& item) {
  m_item = item;
  m_comItem->RefreshData(item);
  m_comItem->ShowType(EquipItemShowType::ShowNum, true);
  // A slot is filled again with other things, so the marks of the last one go off before the
  // branches below light theirs.
  for (Handle<Node> mark : {m_goChange, m_goMask, m_goGemLock, m_goSelect, m_goNew}) mark->SetActive(false);
  m_tfRedRoot->SetActive(false);
  m_imgStar->SetActive(false);
  m_imgEquipType->SetActive(false);
  ShowSeed();
  // Gems leave before CheckIsNew, as ShowGem has to ask its own questions first.
  if (item->ItemType() == net::ItemType::ITEM_GEM) return ShowGem();
  // Kept in a variable, as the mark comes just once. A new thing shows it in place of the red
  // point.
  bool isNew = item->CheckIsNew();
  m_goNew->SetActive(isNew);
  if (item->ItemType() == net::ItemType::ITEM_EQUIP) return ShowGear();
  m_tfRedRoot->SetActive(!isNew && item->CheckCanComposeOrUse());
}

void EquipPageBagNodeItem::ShowSeed() {
  auto goods = m_item->ConfigData() ? m_item->ConfigData()->GoodsConfig() : nullptr;
  bool isSeed = goods && goods->Func.FuncValue == GOODS_FUNCTYPE_FARM_SEED && goods->Func.ArrFuncParam[0] != 0;
  // The icon is made for the first seed in this slot and then kept: hidden for other things, given
  // a new id for the next seed.
  if (m_seedIcon) m_seedIcon->SetVisible(isSeed);
  if (!isSeed) return;
  if (!m_seedIcon) m_seedIcon = CreateWidgetByType<IconFarmSeedIconComponent>(m_comItem->GetComTrans());
  m_seedIcon->m_itemID = static_cast<int32_t>(m_item->ItemID());
  m_seedIcon->Refresh();
}

// A gem that can't be set, as one of its type is there already, is dark.
void EquipPageBagNodeItem::ShowGem() {
  const EquipData& bag = *CurPlayer()->EquipData;
  auto place = ItemTables().GetEquipTypeConfig(m_item->GemBindType());
  m_imgEquipType->SetActive(place != nullptr);
  if (place) UISpriteHelper::SetSprite(m_imgEquipType, place->BagShowIcon);
  // Both questions take the mark of a new gem away, so the one that can light the red point comes first.
  bool isRed = bag.CheckGemCanChange(m_item) || bag.CheckNewGemCanWear(m_item);
  m_tfRedRoot->SetActive(isRed);
  // CheckIsNew is asked just when the red point is off, so a gem doesn't show both marks.
  m_goNew->SetActive(!isRed && m_item->CheckIsNew());
  bool isUseless = bag.CheckGemCantWear(m_item);
  m_goMask->SetActive(isUseless);
  m_comItem->SetTextNumState(!isUseless);
  m_textGemNum->SetText(Format("{0}", m_item->ItemNum()));
  m_comItem->SetLockActive(false);
  m_goGemLock->SetActive(m_item->IsLock);
  m_imgStar->SetActive(m_item->EquipOtherPage());
}

void EquipPageBagNodeItem::ShowGear() {
  bool isBetter = CurPlayer()->EquipData->CheckCanChangeEquippingEquip(m_item);
  m_goChange->SetActive(isBetter);
  // Init has already lit the mark of what is new, so this must run after it; the arrow takes its
  // place.
  if (isBetter) m_goNew->SetActive(false);
}

void EquipPageBagNodeItem::SetSelectState(bool isShown) {
  // Without an item nothing changes. Gear and goods can be the selected thing of the bag, too, but
  // their slots don't show it.
  if (m_item && m_item->ItemType() == net::ItemType::ITEM_GEM) m_goSelect->SetActive(isShown);
}

// --- the filter

void EquipPageBagNodeDDItem::InitItem(ResDef::EquipPosDefine pos) {
  constexpr int32_t kAll = 20210006;
  CurPos = pos;
  auto& tables = ItemTables();
  // EquipNone is the entry for all places; it gets a text and a sprite of its own, and the tables
  // are asked about the other places alone.
  bool isAll = pos == ResDef::EquipPosDefine::EquipNone;
  m_textTitle->SetText(isAll ? G::R(kAll) : tables.GetRoleEquipPosTypeName(ToInt(pos)));
  UISpriteHelper::SetSprite(m_imgTitle, isAll ? "role_zbicon_s_0" : tables.GetEquipTypeTypeIcon(ToInt(pos)));
}
void EquipPageBagNodeDDItem::UpdateSelectState(bool isSelect) {
  Color color = isSelect ? "ffed61"_rgb : "f9efdb"_rgb;
  m_textTitle->Tint = color;
  m_imgTitle->Tint = color;
}
