// What the places of a ranking win.
#pragma once

#include "ui/item/reward_item.h"
#include "ui/ranking/ranking_ui.h"
#include "ui/window/ui_window.h"

namespace net {
struct CSRankBootyCfgEntry;
}

// One place, or all places of a range.
struct ComRankRewardItem : Bound<ComRankRewardItem, ComRankRewardItemView, UIWindowWidget> {
  void Refresh(const net::CSRankBootyCfgEntry& cfg);

 private:
  std::vector<Handle<RewardItem>> m_rewardItems;
};

struct CommRankRewardUI : Bound<CommRankRewardUI, CommRankRewardUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void Init(int32_t rankType);  // CSRankIDCommonList

 private:
  void RefreshRewards();

  int32_t m_curRankType = 0;
  std::vector<Handle<ComRankRewardItem>> m_rankRewardItems;
};

void InGame_ranking();
