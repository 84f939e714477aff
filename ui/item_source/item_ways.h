// The ways to get an item, as a part of any window: a heading and a row for each way, most with a button that
// leads there.
//
//   m_itemWays = ItemWays                                  in the layout, below a column
//
//   m_ways = CreateWidget<ItemWays>(m_itemWays);
//   m_ways->ShowWaysTo(itemId, Delegate<void()>::Of<&UIWindow::Close>(this));
#pragma once

#include <span>

#include "ui/item_source/item_source_ui.h"
#include "ui/window/ui_event_item.h"

struct GetitemTipsItem : Bound<GetitemTipsItem, GetitemTipsItemView, UIEventItem<GetitemTipsItem>> {
  // Hidden when there is no such way.
  void InitItem(uint32_t wayId, Delegate<void()> closecallback);
  void OnClickGoBtn();

 private:
  uint32_t m_taskJump = 0;
  Delegate<void()> m_closecallback;
};

struct ItemWays : Bound<ItemWays, ItemWaysView, UIWindowWidget> {
  // Hidden without any way. `onLeave` runs when a button leads the player away: it closes the window.
  void ShowWays(std::span<const uint32_t> wayIds, const Delegate<void()>& onLeave);
  void ShowWaysTo(uint32_t goodsId, const Delegate<void()>& onLeave);

 private:
  std::vector<Handle<GetitemTipsItem>> m_rows;
};
