// One level of a pass: its reward in each column. It may also stand alone, as a look ahead.
//
//   row.OnClaim = Delegate<void(ZhanLingType)>::Fn(&row, [=](ZhanLingType column) { ... });
//   row.Show(RowOf(*pass, *level));
#pragma once

#include "features/shop/passes/passes_ui.h"
#include "game/passes/zhan_ling_data.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_loop_list.h"

namespace net {
struct CSBootyAwardList;
}

// How the number of a level is written.
struct PassNumber {
  Color Top{}, Bottom{};      // of the number's letters; white: as on all such boxes
  Color Outline{0, 0, 0, 0};  // clear: none
};

struct PassRowData {
  struct Cell {
    Ref<net::CSBootyAwardList> Rewards{};  // the first of them is shown
    bool IsOwned = true, IsClaimed = false;
  };
  uint32_t Level = 0;
  bool IsReached = false;
  bool IsFirst = false;  // no line leads to it
  Cell Free{}, Star{}, Super{};
  PassNumber Number{};
};
PassRowData RowOf(const ZhanlingData& pass, const net::CSZhanLingLevelCfgEntry& level);

struct PassCell : Bound<PassCell, PassCellView, UIWindowWidget> {
  using UIWindowBase::Show;
  void BindMemberProperty() override { m_reward = CreateWidget<RewardItem>(m_itemReward); }
  // A tap on the cell claims the reward, or tells what it is.
  void Show(const PassRowData::Cell& cell, bool isReached, const Delegate<void()>& claim);

 private:
  Handle<RewardItem> m_reward;
};

struct PassRow : Bound<PassRow, PassRowView, UILoopItemWidget<PassRow>> {
  using UIWindowBase::Show;
  Delegate<void(ZhanLingType column)> OnClaim;  // set it before Show; without it nothing can be claimed here

  void BindMemberProperty() override;
  void Show(const PassRowData& data);

 private:
  void ShowNumber(const PassRowData& data);
  Handle<PassCell> m_free, m_star, m_super;
};
