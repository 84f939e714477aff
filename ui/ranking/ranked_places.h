// What the places of a ranking look like as rows: each ranking counts something of its own, such as chapters or
// damage.
//
//   m_list = CreateWidget<RankList>(m_scrollRanks->GetNode());
//   ShowPlaces(*m_list, rankId);                     whoever is in it, and some free places while it isn't full
//   ShowOwnPlace(*m_self, rankId);                   the player himself, below the list
#pragma once

#include "ui/ranking/rank_row.h"

using RankList = UILoopListViewWidget<RankRow>;

void ShowPlaces(RankList& list, int32_t rankId);
// The row is hidden until the server has sent the ranking.
void ShowOwnPlace(RankRow& row, int32_t rankId);

// What the ranking counts, as the head of a list says it.
std::string ValueName(int32_t rankId);
// The part of a row that tells what somebody has reached.
RankRowData RankedValue(int32_t rankId, const net::CSPlayerRankData& row, bool isOwn = false);
