// The tips of gear. Others open them with ShowItemTip (ui/item/item_tip.h):
//
//   EquipTipsUI         a piece of a player, with all that it has become, and what he can do with it
//   EquipCompareTipsUI  a piece of the bag beside the one that is worn in its place
//   EquipDetailTipsUI   a piece that is only shown, such as a reward
#pragma once

#include "features/role/gear_tips/gear_attrs.h"
#include "ui/equip_slot/slot_equip_item.h"
#include "ui/item/gm_grant.h"
#include "ui/item/item_tip.h"
#include "ui/item/tip_frame.h"
#include "ui/plant_item/star_item.h"
#include "ui/popup/fight_info.h"
#include "ui/window/tip_layer.h"

struct GearHead : Bound<GearHead, GearHeadView, UIWindowWidget> {
  void BindMemberProperty() override;
  // `lastText`: stands beside the piece's grade.
  void ShowPiece(const Ref<ItemInfo>& piece, std::string_view lastText);
  void TakeNoTaps() { m_equipItem->ClearClickEvent(); }

 private:
  Handle<TipFrame> m_frame;
  Handle<SlotEquipItem> m_equipItem;
};

struct EquipTipsUI : Bound<EquipTipsUI, EquipTipsUIView, UIWindow>, ShowsItem {
  UIWindowType GetWindowType() override { return AboveOthers(*this, UIWindowType::WindowTop); }
  ModalType GetModalType() override { return ModalType::UndertintHaveClose; }
  void BindMemberProperty() override;
  void ShowItem(const ItemTipAsk& ask) override;

  void OnClickEquipBtn();
  void OnClickDevelopmentBtn();

 private:
  Ref<ItemInfo> m_itemInfo;
  Handle<GearHead> m_head;
  Handle<CommonFightInfoWidget> m_comFightWidget;
  Handle<EquipTipsNormalAttrPage> m_attrPage;
  Handle<GmGrant> m_grant;
  std::vector<Handle<StarItem>> m_starList;
};

struct EquipCompareTipsWidget : Bound<EquipCompareTipsWidget, EquipCompareTipsWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void Init(const Ref<ItemInfo>& info);

  void OnClickBreakDownBtn();
  void OnClickEquipBtn();
  void OnClickDevelopmentBtn();

 private:
  Ref<ItemInfo> m_curInfo;
  Handle<GearHead> m_head;
  Handle<EquipTipsNormalAttrPage> m_attrPage;
};

struct EquipCompareTipsUI : Bound<EquipCompareTipsUI, EquipCompareTipsUIView, UIWindow>, ShowsItem {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void ShowItem(const ItemTipAsk& ask) override;

 private:
  Handle<EquipCompareTipsWidget> m_curEquipTips;
  Handle<EquipCompareTipsWidget> m_clickEquipTips;
};

struct EquipDetailTipsUI : Bound<EquipDetailTipsUI, EquipDetailTipsUIView, UIWindow>, ShowsItem {
  UIWindowType GetWindowType() override { return AboveOthers(*this, UIWindowType::WindowTop); }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void ShowItem(const ItemTipAsk& ask) override;

 private:
  Handle<GearHead> m_head;
  Handle<EquipTipsNormalAttrPage> m_attrPage;
};
