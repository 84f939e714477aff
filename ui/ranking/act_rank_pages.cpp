#include "ui/ranking/act_rank_pages.h"

#include <algorithm>
#include <utility>

#include "game/event/IPlayerRankUI.h"
#include "game/event/IWorldBossUI.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "proto/rank.h"

void ActRankPage::BindMemberProperty() {
  m_list = CreateWidget<RankList>(m_scrollRanks->GetNode());
  m_selfItem = CreateWidget<RankRow>(m_itemSelf);
}
void ActRankPage::RegisterEvent() { AddUIEvent<&ActRankPage::Refresh>(IPlayerRankUI_Event::OnPlayerRankChanged); }

// Another ranking begins with its first place, however far the player has scrolled the one before.
void ActRankPage::RefreshUI(int32_t rankType) {
  const bool isOther = std::exchange(m_currRankType, rankType) != rankType;
  m_textScoreValue->SetText(ValueName(rankType));
  ShowPlaces(*m_list, rankType);
  if (isOther) m_list->LoopRectView->ResetListView();
  ShowOwnPlace(*m_selfItem, rankType);
}

void ActRankRewardPage::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<ComRankRewardItem>>(m_scrollRewards->GetNode());
  m_selfItem = CreateWidget<ComRankRewardItem>(m_itemSelf);
}
void ActRankRewardPage::RegisterEvent() {
  AddUIEvent<&ActRankRewardPage::Refresh>(IPlayerRankUI_Event::OnPlayerRankChanged);
  AddUIEvent<&ActRankRewardPage::Refresh>(IWorldBossUI_Event::OnWorldBossRankCfgUpdate);
}

void ActRankRewardPage::RefreshUI(int32_t rankType) {
  m_curRankType = rankType;
  const PlayerRankDataMgr& data = PlayerRankData();
  auto tiers = data.GetRankBootyCfgs(rankType);
  std::stable_sort(tiers.begin(), tiers.end(),
                   [](const auto& a, const auto& b) { return a->MinRank < b->MinRank; });
  m_list->ShowAll(tiers, [](ComRankRewardItem& row, const auto& tier) { row.Refresh(*tier); });
  const auto ranking = GetRanking(rankType);
  const int32_t ownRank = ranking ? ranking->SelfRanking : 0;
  m_selfItem->RefreshOwn(data.GetRankBootyCfg(rankType, ownRank), ownRank);
}
