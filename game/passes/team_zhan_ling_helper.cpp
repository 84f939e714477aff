#include "game/passes/team_zhan_ling_helper.h"

#include "config/rows/activity.h"
#include "engine/text/colored.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "proto/battle_pass.h"
#include "proto/item.h"
#include "proto/result.h"

using ResDef::ActivityType;

uint32_t TeamZhanLingHelper::GetCurExp(const Pass& pass) {
  return pass && pass->ZhanLingData() ? pass->ZhanLingData()->Score : 0;
}
uint32_t TeamZhanLingHelper::GetCurLevelExcLimit(const Pass& pass, uint32_t level) {
  if (!pass) return 0;
  for (const auto& row : pass->GetLevelCfg()) {
    if (row->Level == level) return row->UpNeedScore;
  }
  return 0;
}
uint32_t TeamZhanLingHelper::GetZhanLingMaxLevel(const Pass& pass) {
  uint32_t level = 0;
  if (!pass) return level;
  for (const auto& row : pass->GetLevelCfg()) level = std::max(level, row->Level);
  return level;
}
uint32_t TeamZhanLingHelper::GetNeedTotalExp(const Pass& pass, uint32_t level, uint32_t newLevel) {
  if (!pass || !pass->ZhanLingData() || level >= newLevel) return 0;
  uint32_t score = 0;
  for (const auto& row : pass->GetLevelCfg()) {
    if (row->Level >= level && row->Level < newLevel) score += row->UpNeedScore;
  }
  // The score that the player has already counts for his present level alone.
  return score - std::min(GetCurExp(pass), GetCurLevelExcLimit(pass, level));
}
TeamZhanLingHelper::ItemCounts TeamZhanLingHelper::GetRewardItemList(const Pass& pass, ZhanLingType column,
                                                                     uint32_t from, uint32_t to) {
  ItemCounts counts;
  if (!pass) return counts;
  for (const auto& row : pass->GetLevelCfg()) {
    if (row->Level <= from || row->Level > to) continue;
    const Ref<net::CSBootyAwardList>& rewards = ZhanlingData::RewardsOf(*row, column);
    if (rewards->AwardItemCnt == 0) continue;
    const net::CSBootyAwardItem& first = *rewards->AwardItem[0];  // the only one that levels show
    counts[static_cast<uint32_t>(first.AwardItemID)] += first.AwardItemCnt;
  }
  return counts;
}
ZhanlingData::Level TeamZhanLingHelper::GetRecommendCfg(const List<ZhanlingData::Level>& levels, uint32_t level) {
  for (const auto& row : levels) {
    if (row->Level > level && row->IsRecommend != 0) return row;
  }
  return nullptr;
}

TeamZhanLingHelper::Look TeamZhanLingHelper::GetLook(const Pass& pass) {
  if (pass && pass->Owns(ZhanLingType::ZHANLING_TYPE_SUPER)) return {"zdzl_zl_3", "fffb82"_rgb, "c73414"_rgb};
  if (pass && pass->Owns(ZhanLingType::ZHANLING_TYPE_STAR)) return {"zdzl_zl_2", "f1d7ff"_rgb, "6331b4"_rgb};
  return {"zdzl_zl_1", "bbffd6"_rgb, "1d7949"_rgb};
}

bool TeamZhanLingHelper::HasRedPoint() { return PassRed(ActivityType::ACTIVITY_TYPE_TEAM_WORK_ZHAN_LING_ACT); }
bool TeamZhanLingHelper::HasTaskRedPoint() {
  return UpPoolData().CheckIsHaveTaskStandardCanGet(ActivityType::ACTIVITY_TYPE_TEAM_WORK_TASK_ACT);
}
