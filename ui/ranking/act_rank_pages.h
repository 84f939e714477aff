// Pages of windows that are about a ranking: who is in it, and what its places win. The window says which ranking
// it is; the pages follow what the server tells.
//
//   m_pages->BindChildPage<ActRankPage>(kRanks, 21001042);
//   if (auto page = m_pages->GetChildPage<ActRankPage>()) page->RefreshUI(rankId);
#pragma once

#include "ui/ranking/comm_rank_reward_ui.h"
#include "ui/ranking/ranked_places.h"
#include "ui/tabs/child_page_base.h"

struct ActRankPage : Bound<ActRankPage, ActRankPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void RefreshUI(int32_t rankType);

 private:
  void Refresh() { RefreshUI(m_currRankType); }

  int32_t m_currRankType = 0;
  Handle<RankList> m_list;
  Handle<RankRow> m_selfItem;
};

struct ActRankRewardPage : Bound<ActRankRewardPage, ActRankRewardPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void RefreshUI(int32_t rankType);

 private:
  void Refresh() { RefreshUI(m_curRankType); }

  int32_t m_curRankType = 0;
  Handle<UILoopListViewWidget<ComRankRewardItem>> m_list;
  Handle<ComRankRewardItem> m_selfItem;
};
