// Which detail tip suits an item.
#include "base/number.h"
#include "config/rows/fashion.h"
#include "config/rows/goods.h"
#include "config/rows/home_decoration.h"
#include "config/rows/reward.h"
#include "game/event/IBianShenUI.h"
#include "game/event/IShengWuUI.h"
#include "game/player/current_player.h"
#include "game/player/items/item_config_data.h"
#include "game/player/items/item_info.h"
#include "game/player/other_player_data.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/goods_func_type.h"
#include "game/tables/home_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "proto/item.h"
#include "ui/item/booty_helper.h"
#include "ui/item/item_tip.h"
#include "ui/window/open_window.h"
#include "ui/window/window_classes.h"

namespace {
constexpr int32_t kBackground = ToInt(ResDef::FashionType::BgFashionType);
constexpr int32_t kThemeBackground = 1;  // among decorations of the home

BootyItemType TypeOf(const ItemInfo& item) {
  switch (item.m_itemType) {
    case net::ItemType::ITEM_EQUIP: return BootyItemType::BOOTY_ITEM_TYPE_EQUIP;
    case net::ItemType::ITEM_FU_WEN: return BootyItemType::BOOTY_ITEM_TYPE_FU_WEN;
    default: return BootyItemType::BOOTY_ITEM_TYPE_GOODS;
  }
}

// The item in the bag that a reward of gear would become; none for other rewards.
Ref<ItemInfo> GearOf(const BootyBaseShowData& info) {
  Ptr<const ItemConfigData> item = ItemConfigDataMgr::GetItemConfig(static_cast<uint32_t>(info.ItemId));
  if (!item || item->ItemType != net::ItemType::ITEM_EQUIP) return nullptr;
  auto gear = MakeRef<ItemInfo>();
  // The reward's own type may be that of goods or of gear with fixed attributes, which are numbered otherwise.
  gear->UpdateData(BootyItemType::BOOTY_ITEM_TYPE_EQUIP, static_cast<uint32_t>(info.ItemId),
                   static_cast<uint32_t>(info.Num), info.AwardItemRunParam);
  gear->SetBootyQuality(info.Quality);
  return gear;
}

std::string_view TipOfFashion(uint32_t fashionId) {
  auto fashion = FashionTables().GetFashionConfig(fashionId);
  if (!fashion) return "";
  return fashion->FashionType == kBackground ? "BgFashionItemTipsUI" : "FashionItemTipsUI";
}

std::string_view TipOfDecoration(int32_t id) {
  auto decoration = HomeTables().GetDecorationConfig(id);
  if (!decoration) return "";
  return decoration->Type == kThemeBackground ? "HomeBgDecorationItemTipsUI" : "HomeDecorationItemTipsUI";
}

std::string_view TipOfKind(net::ItemType itemType) {
  switch (itemType) {
    case net::ItemType::ITEM_EQUIP: return "EquipDetailTipsUI";
    case net::ItemType::ITEM_FU_WEN: return "FuWenDetailTipsUI";
    case net::ItemType::ITEM_GEM: return "GemTipsOutsideBag";
    default: return "ItemTipsUI";
  }
}

// The tip that suits what the goods do when they are used. Empty when no tip opens.
std::string_view TipOfGoods(const ResDef::GoodsConfig& goods, const ItemTipAsk& ask, net::ItemType itemType) {
  switch (goods.Func.FuncValue) {
    case GOODS_FUNCTYPE_CURRENCY: return ask.Goods ? "UseGoodsUI" : TipOfKind(itemType);
    case GOODS_FUNCTYPE_NORMAL_BOX:
    case GOODS_FUNCTYPE_MULTI_CUSTOM_BOX:
    case GOODS_FUNCTYPE_SHOW_BOX:
    case GOODS_FUNCTYPE_MULTI_CUSTOM_BOX_NONE_BAG: return "UseGoodsUI";
    case GOODS_FUNCTYPE_HEAD:
    case GOODS_FUNCTYPE_HEAD_FRAME:
    case GOODS_FUNCTYPE_CHAT_FRAME:
    case GOODS_FUNCTYPE_TITLE: return "StyleTipsUI";
    case GOODS_FUNCTYPE_FASHION: return TipOfFashion(goods.ActiveFashionID);
    case GOODS_FUNCTYPE_PET:
    case GOODS_FUNCTYPE_SHOW_PLANT_CLIP: return "PlantItemTipsUI";
    case GOODS_FUNCTYPE_AOSHU: return "FashionItemTipsUI";
    case GOODS_FUNCTYPE_DECORATION: return TipOfDecoration(goods.Func.ArrFuncParam[0]);
    case GOODS_FUNCTYPE_PLANT_EXC: return "PlantExcItemTipsUI";
    case GOODS_FUNCTYPE_BIANSHEN:
      if (ask.Goods) return TipOfKind(itemType);
      GameEvent::Get<IBianShenUI>().ShowBianShenItemTip(static_cast<uint32_t>(goods.Func.ArrFuncParam[0]), false);
      return "";
    default: return TipOfKind(itemType);
  }
}

void OpenTipOf(const ItemTipAsk& ask, net::ItemType itemType) {
  auto goods = ItemTables().GetGoodsConfig(static_cast<uint32_t>(ask.Info->ItemId));
  std::string_view tip = goods ? TipOfGoods(*goods, ask, itemType) : TipOfKind(itemType);
  if (!tip.empty()) ShowItemTip(tip, ask);
}
}  // namespace

void ShowItemTip(std::string_view windowName, const ItemTipAsk& ask) {
  if (!ask.Info && !ask.Goods) return;
  auto* tip = OpenWindowWith<ShowsItem>(FindWindowClass(windowName) ? windowName : "ItemTipsUI");
  if (!tip) return;
  ItemTipAsk whole = ask;
  if (!ask.Goods) whole.Goods = GearOf(*ask.Info);
  if (!ask.Info) {
    whole.Info = BootyHelper::GetBaseShowData(ask.Goods->ItemID(), static_cast<int32_t>(ask.Goods->ItemNum()),
                                              TypeOf(*ask.Goods));
  }
  tip->ShowItem(whole);
}

void ShowSkinTip(uint32_t skin) {
  auto row = FashionTables().GetFashionConfig(skin);
  if (!row || !CurPlayer()) return;
  // The first clothes, and the looks of hybrids, come without an item.
  auto info = row->ActiveItemID != 0
                  ? BootyHelper::GetBaseShowData(row->ActiveItemID, 0, BootyItemType::BOOTY_ITEM_TYPE_GOODS)
                  : BootyHelper::GetFashionShowData(skin, CurPlayer()->BodyType);
  ShowItemTip(TipOfFashion(skin), {.Info = info, .Skin = skin});
}

void ShowItemOfOthers(const net::CSItemData& item) {
  auto shown = MakeRef<ItemInfo>();
  shown->UpdateData(item);
  if (!shown->ConfigData()) return;
  // Gear of others shows its own levels and stars. The other tips would offer to use the item, so they get a
  // reward of the same kind.
  if (shown->m_itemType == net::ItemType::ITEM_EQUIP) return ShowItemTip("EquipDetailTipsUI", {.Goods = shown});
  BootyHelper::CommonClickFunc(
      BootyHelper::GetBaseShowData(item.ItemID, static_cast<int32_t>(item.StackCnt), TypeOf(*shown)), 0);
}

void BootyHelper::CommonClickFunc(const Ref<BootyBaseShowData>& info, int32_t yOffset) {
  if (!info) return;
  if (info->type == BootyItemType::BOOTY_ITEM_TYPE_SHENGWU) {
    return GameEvent::Get<IShengWuUI>().ShowShengWuTuJianDescUI(info->ItemId);
  }
  Ptr<const ItemConfigData> item = ItemConfigDataMgr::GetItemConfig(static_cast<uint32_t>(info->ItemId));
  OpenTipOf({.Info = info, .YOffset = yOffset}, item ? item->ItemType : net::ItemType::ITEM_GOODS);
}

void BootyHelper::CommonClickFunc(const Ref<ItemInfo>& goodsInfo, BootyItemType bootyType, int32_t yOffset,
                                  bool isFromBag, bool isCurrency) {
  if (!goodsInfo) return;
  Ref<BootyBaseShowData> info =
      GetBaseShowData(goodsInfo->ItemID(), static_cast<int32_t>(goodsInfo->ItemNum()), bootyType);
  ItemTipAsk ask{info, goodsInfo, yOffset, isFromBag, isCurrency, nullptr};
  net::ItemType itemType = goodsInfo->m_itemType;
  // The tip of runes takes only rewards, so a rune from the bag opens the tip of goods.
  OpenTipOf(ask, itemType == net::ItemType::ITEM_FU_WEN ? net::ItemType::ITEM_GOODS : itemType);
}

void BootyHelper::CommonClickFunc(uint32_t fashionId, const Ref<OtherPlayerData>& otherPd) {
  std::string_view tip = otherPd ? TipOfFashion(fashionId) : "";
  if (tip.empty()) return;
  ShowItemTip(tip,
              {.Info = GetFashionShowData(fashionId, otherPd->BodyType), .Owner = otherPd, .Skin = fashionId});
}

void BootyHelper::ClickItemFunc(Ptr<const ResDef::BootyConfig> bootyCfg,
                                const Ref<net::CSBootyAwardItem>& bootyAward, int32_t yOffset) {
  if (bootyCfg) return CommonClickFunc(GetBaseShowData(*bootyCfg), yOffset);
  if (bootyAward) CommonClickFunc(GetBaseShowData(*bootyAward), yOffset);
}

void BootyHelper::SimpleClickFunc(uint32_t itemId, BootyItemType bType, int32_t yOffset) {
  CommonClickFunc(GetBaseShowData(itemId, 0, bType), yOffset);
}
