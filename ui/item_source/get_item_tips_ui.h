// Where an item can be got: a list of ways, each with a button that leads there.
#pragma once

#include "ui/beast_item/sheng_wu_item.h"
#include "ui/item/reward_item.h"
#include "ui/item_source/item_ways.h"
#include "ui/window/tip_layer.h"

struct GetItemTipsUI : Bound<GetItemTipsUI, GetItemTipsUIView, UIWindow> {
  UIWindowType GetWindowType() override { return AboveOthers(*this, UIWindowType::WindowTop); }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;

  // `count` is what the player has. What the shop sells quickly is bought there instead.
  void Initdata(uint32_t itemId, int32_t count, Delegate<void()> closecallback);
  void InitShengWuData(uint32_t shengWuId, int32_t count, Delegate<void()> closecallback);

 private:
  void ShowHead(const std::string& name, int32_t count, const std::string& description);

  Handle<RewardItem> m_rewarditem;
  Handle<ShengWuItem> m_shengWuItem;  // shown in place of m_rewarditem for a divine beast
  Handle<ItemWays> m_ways;
};

void InGame_item_source();
