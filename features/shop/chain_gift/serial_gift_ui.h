// The window of the chain: six of its gifts, of which the player can take the first that isn't taken yet.
#pragma once

#include "features/shop/chain_gift/chain_gift_data.h"
#include "features/shop/chain_gift/chain_gift_ui.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_window.h"
#include "ui/window/ui_window_widget.h"

enum class SerialGiftItemLockState : int32_t { Lock, Unlock, HaveBuy };

struct SerialGiftItem : Bound<SerialGiftItem, SerialGiftItemView, UIWindowWidget> {
  using Gift = SerialGiftDataMgr::Gift;
  // `opens`: the player sees its lock open.
  void Init(const Gift& gift, SerialGiftItemLockState state, bool isNext, bool opens = false);
  void OnClickGetAwardBtn();
  void ShowPrice();

 private:
  Gift m_gift;
  SerialGiftItemLockState m_state{};
  std::vector<Handle<RewardItem>> m_rewards;
};

struct SerialGiftUI : Bound<SerialGiftUI, SerialGiftUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void UpdateItemList();
  void MoveItems();
  void OnNewChain();
  void OnProgress();
  void OnPrices();

  std::vector<Handle<SerialGiftItem>> m_items;  // the last gift waits to slide into its place
  int32_t m_first = 0;                          // the place in the chain of the first gift that is shown
  int32_t m_taken = 0;                          // how many gifts the window shows as taken
  bool m_isNew = false;                         // the chain was told anew: which gifts are taken follows
};
