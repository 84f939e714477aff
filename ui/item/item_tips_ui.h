// The detail tip of a plain item. A stand-in until the bag brings what can be done with it and where to get it.
#pragma once

#include "ui/item/booty_helper.h"
#include "ui/item/item_tip.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_window.h"

struct ItemTipsUI : Bound<ItemTipsUI, ItemTipsUIView, UIWindow>, ShowsItem {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::UndertintHaveClose; }
  void RegisterEvent() override;
  void ShowItem(const ItemTipAsk& ask) override;

 private:
  void ShowOwned();

  uint32_t m_itemId = 0;
  Handle<RewardItem> m_iconItem;
};

void InGame_item();
