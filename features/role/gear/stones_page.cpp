// The holes of a piece and the stones in them.
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "features/role/gear/forge_pages.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/tips.h"
#include "proto/item.h"
#include "ui/attr/attr_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"

namespace {
constexpr int32_t kHighestStone = 9;
constexpr uint32_t kMerged = 2;  // stones of a kind become one of the next level

// Stones are matched by their HoleID, not by their place in the list, since the list may leave
// holes out. 0 means an empty hole, and InitData reads it so.
uint32_t StoneIn(const ItemInfo& piece, uint32_t hole) {
  for (const auto& stone : piece.EquipHoleStone()) {
    if (stone->HoleID == hole) return stone->StoneID;
  }
  return 0;
}
// Decides both the red mark and the click: with 1 such stone in the player's count it is false,
// with 2 it is true.
bool CanRise(uint32_t stone) {
  return CurPlayer() && CurPlayer()->GetItemCountByItemId(stone) >= static_cast<int32_t>(kMerged);
}
// The level of the stone doesn't matter, only its kind. Goods that are no stones have no stone
// config and are passed over.
bool HasStoneOf(int32_t kind) {
  for (const Ref<ItemInfo>& item : CurPlayer()->EquipData->GetItemListByType(net::ItemType::ITEM_GOODS)) {
    const auto stone = item->GetStoneConfig();
    if (stone && stone->Type == kind) return true;
  }
  return false;
}
// The text of a stone: two attributes a line.
std::string TextOf(const ResDef::StoneConfig& stone, size_t line) {
  constexpr size_t kInLine = 2;
  std::string text;
  size_t shown = 0;
  for (const auto& attr : stone.ImpactData) {
    if (attr.Value <= 0 || shown++ / kInLine != line) continue;
    if (const auto info = AttrHelper::GetAttrDisplayInfo(attr))
      text += Format("{0}+{1} ", info->attrName, info->strVal);
  }
  return text;
}
}  // namespace

void EquipGemSettingSlotItem::BindMemberProperty() {
  m_reward = CreateWidget<RewardItem>(m_itemReward);
  m_cost = CreateWidget<CostItem>(m_itemCost);
}

// The ids are kept for the clicks, which come later and send them on. A slot may have shown
// another stone before, so each part is switched on or off again.
void EquipGemSettingSlotItem::InitData(uint32_t piece, uint32_t hole, uint32_t stone, int32_t kind) {
  m_piece = piece;
  m_hole = hole;
  m_stone = stone;
  m_kind = kind;
  m_goStone->SetActive(stone != 0);
  m_btnRemove->SetActive(stone != 0);
  m_btnUpLevel->SetActive(stone != 0);
  // Cleared here because ShowStone, which may switch it on, doesn't run for an empty hole.
  m_imgHighest->SetActive(false);
  m_textKind->SetActive(stone == 0);
  UISpriteHelper::SetSprite(m_imgAdd,
                            stone == 0 ? "glyph_add" : "glyph_refresh");  // another stone may take its place
  m_textKind->SetText(ItemTables().GetStoneNormalName(kind));
  m_tfAddRed->SetActive(stone == 0 && HasStoneOf(kind));
  m_tfUpLevelRed->SetActive(CanRise(stone));
  if (stone != 0) ShowStone();
}
void EquipGemSettingSlotItem::ShowStone() {
  m_reward->InitItem(m_stone, 0, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  const auto goods = ItemTables().GetGoodsConfig(m_stone);
  if (goods) {
    m_textName->SetText(goods->NameTextId);
    UICommonCfg::SetTextQualityColor(m_textName, goods->Quality, false);
  }
  const auto stone = ItemTables().GetStoneConfig(m_stone);
  const bool isHighest = stone && stone->Level >= kHighestStone;
  m_imgHighest->SetActive(isHighest);
  // Overrides what InitData has just set, so ShowStone has to run after it: a stone of level 9
  // keeps its mark and loses the button.
  m_btnUpLevel->SetActive(!isHighest);
  m_cost->Show({.Item = m_stone, .Needed = kMerged});
  const std::string second = stone ? TextOf(*stone, 1) : "";
  m_textAttr->SetText(stone ? TextOf(*stone, 0) : "");
  m_textAttr2->SetText(second);
  m_textAttr2->SetActive(!second.empty());
}

void EquipGemSettingSlotItem::OnClickAddBtn() {
  OpenFullWindow("EquipSelectSettingGemUI", {static_cast<int32_t>(m_piece), static_cast<int32_t>(m_hole), m_kind});
}
void EquipGemSettingSlotItem::OnClickRemoveBtn() { EquipNetMgr::Instance().GemRmvRes(m_piece, m_hole); }
void EquipGemSettingSlotItem::OnClickUpLevelBtn() {
  constexpr int32_t kCantRise = 20010194;
  // Asked again at the click, since the number of stones may have changed after the slot was
  // drawn.
  if (!CanRise(m_stone)) return ShowTip(kCantRise);
  EquipNetMgr::Instance().GemUpLevelReq(m_piece, m_hole);
  Strike("Shengjie");
}

// The holes that the piece's stars have opened. Those for a kind of stone stand first in its row.
void EquipGemSettingUI::ShowPiece() {
  const auto row = Piece()->EquipCfg();
  const int32_t open = EquipData::GetStoneUnLockCnt(row, Piece()->EquipStarLv());
  AdjustIconNum(m_holes, open, m_tfHoles, m_itemHole);
  for (int32_t i = 0; i < open; ++i) {
    // Holes are numbered from 1, while the slots and OpenHoleList count from 0: slot 0 is hole 1
    // and takes its kind from OpenHoleList[0]. The list must have at least as many entries as
    // there are open holes.
    const auto hole = static_cast<uint32_t>(i + 1);
    m_holes[static_cast<size_t>(i)]->InitData(Piece()->ItemGID(), hole, StoneIn(*Piece(), hole),
                                              row->OpenHoleList[i].StoneType);
  }
  m_textNoHole->SetActive(open == 0);
  m_tfComposeRed->SetActive(CurPlayer()->EquipData->CheckGemCanCompose());
}
void EquipGemSettingUI::OnClickComposeBtn() { OpenWindow("GemOneClickComUI"); }
