/*
 * Decides which rankings a client lists and how many places each shows, from one table keyed by
 * RankID. The list and the check of a single ranking share IsShown, so they can't disagree about a
 * row's flag.
 */
#include "game/tables/rank_config_mgr.h"

namespace {
bool IsShown(const ResDef::RankConfig& row, bool isWechat) { return (isWechat ? row.KZPIsShow : row.IsShow) != 0; }
}  // namespace

RankConfigMgr::RankConfigMgr() : m_rankConfigs(&ResDef::RankConfig::RankID) {}

int32_t RankConfigMgr::ShownPlaces(int32_t rankID) {
  constexpr int32_t kWithoutRow = 100;
  // Ranking 0 finds no row here, so it shows 100 places as well.
  auto row = GetRankCfgById(static_cast<uint32_t>(rankID));
  return row ? row->MaxShow : kWithoutRow;
}

List<Ptr<const ResDef::RankConfig>> RankConfigMgr::GetNormalShowRankCfgList(bool isWechat) {
  constexpr uint32_t kOfTheWindow = 1;
  List<Ptr<const ResDef::RankConfig>> shown;
  for (const auto& [id, row] : m_rankConfigs.Data()) {
    if (row->RankType == kOfTheWindow && IsShown(*row, isWechat)) shown.push_back(row);
  }
  return shown;
}

bool RankConfigMgr::CheckRankIsOpen(int32_t rankID, bool isWechat) {
  const auto row = m_rankConfigs.Data().Get(static_cast<uint32_t>(rankID));
  return row && IsShown(*row, isWechat);
}
