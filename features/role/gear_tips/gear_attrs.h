// What a piece of gear gives, in sections: by itself, by chance, by its stones, and as part of a suit.
//
//   m_attrPage = CreateWidget<EquipTipsNormalAttrPage>(m_itemAttrPage);
//   m_attrPage->UpdatePage(piece);
#pragma once

#include "features/role/gear_tips/gear_tips_ui.h"
#include "game/player/items/item_info.h"
#include "game/player/player_data_base.h"
#include "ui/attr/attr_items.h"

namespace ResDef {
struct SuitActiveConfig;
}

enum class GearTold {
  Piece,  // what the piece is, whoever has it; its levels have rows of their own
  Whole,  // all that is known of the piece: levels and stars are counted in, and the stones are there
  Worn,   // like Whole without the stones, beside another piece
  InBag,  // a piece of the bag, beside the one that is worn
};

struct EquipTipsGemItemGroup : Bound<EquipTipsGemItemGroup, EquipTipsGemItemGroupView, UIWindowWidget> {
  void Init(uint32_t gemID);  // 0: an empty hole
};

struct EquipTipsSuitItem : Bound<EquipTipsSuitItem, EquipTipsSuitItemView, UIWindowWidget> {
  void Init(const ResDef::SuitActiveConfig& step, Color color);
};

struct EquipTipsNormalAttrPage : Bound<EquipTipsNormalAttrPage, EquipTipsNormalAttrPageView, UIWindowWidget> {
  // `owner`: the player who has worn the piece, or others of its suit; none: the player himself.
  void UpdatePage(const Ref<ItemInfo>& piece, GearTold told = GearTold::Piece,
                  const Ref<PlayerDataBase>& owner = nullptr);

 private:
  void ShowBase(const ItemInfo& piece, GearTold told);
  void ShowLevels(const ItemInfo& piece);
  void ShowExtra(const ItemInfo& piece, GearTold told);
  void ShowStones(const ItemInfo& piece);
  void ShowSuit(const Ref<ItemInfo>& piece, GearTold told, const Ref<EquipData>& wardrobe);

  std::vector<Handle<UITipsAttrsItem>> m_baseAttrsList;
  std::vector<Handle<UITipsAttrsItem>> m_lvAttrList;
  std::vector<Handle<UITipsAttrsItem>> m_extraAttrsList;
  std::vector<Handle<EquipTipsGemItemGroup>> m_gemItemList;
  std::vector<Handle<EquipTipsSuitItem>> m_suitItemList;
};
