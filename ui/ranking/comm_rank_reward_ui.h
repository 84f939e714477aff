// What the places of a ranking win.
#pragma once

#include "ui/item/reward_item.h"
#include "ui/ranking/ranking_ui.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/ui_window.h"

namespace net {
struct CSBootyAwardList;
struct CSRankBootyCfgEntry;
}  // namespace net

// One place, or all places of a range.
struct ComRankRewardItem : Bound<ComRankRewardItem, ComRankRewardItemView, UILoopItemWidget<ComRankRewardItem>> {
  // `places`: how several of them are named; empty: from the best to the worst.
  void Refresh(const net::CSRankBootyCfgEntry& cfg, const std::string& places = "");
  // What the player would win now; none: nothing, he stands too low.
  void RefreshOwn(const Ref<net::CSRankBootyCfgEntry>& cfg, int32_t ownRank);

 private:
  void ShowRewards(const net::CSBootyAwardList& rewards);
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
