#include "game/festival/festival_pass.h"

#include "config/rows/activity.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IHolidayActUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/proto_util.h"
#include "game/player/items/item_config_data.h"
#include "proto/festival_pass.h"
#include "proto/item.h"
#include "proto/result.h"

using enum net::FestivalZhanLingLevelAwardType;

void FestivalPass::NotifyFestivalZlLevelConfig(const Ref<net::CSFestivalZLLevelConfig>& notify) {
  FestivalZlLevelCfg = notify;
  m_festivalZlLevelConfigs = Entries(notify->CfgList, notify->CfgCnt);
  for (const Level& level : m_festivalZlLevelConfigs) m_maxLevel = std::max(m_maxLevel, level->Level);
  GameEvent::Get<IHolidayActUI>().OnFestActCfgChange();
}
void FestivalPass::NotifyFestivalZlData(const Ref<net::CSFestivalZhanLingData>& notify) {
  m_festivalZlData = notify;
  GameEvent::Get<IHolidayActUI>().OnFestivalZlDataChange();
}
void FestivalPass::ForgetPass() {
  FestivalZlLevelCfg = nullptr;
  m_festivalZlLevelConfigs.clear();
  m_festivalZlData = nullptr;
}

int32_t FestivalPass::GetFestivalZlLevel() const { return m_festivalZlData ? m_festivalZlData->Level : 1; }
uint32_t FestivalPass::GetFestivalZlExp() const { return m_festivalZlData ? m_festivalZlData->Exp : 0; }
int32_t FestivalPass::GetFestivalZlNeedExp() const {
  for (const Level& entry : m_festivalZlLevelConfigs) {
    if (entry->Level == GetFestivalZlLevel()) return entry->NeedExp;
  }
  return 0;
}
bool FestivalPass::IsCheckMaxLevel() const { return m_festivalZlData && m_festivalZlData->Level == m_maxLevel; }
bool FestivalPass::IsOnSale() const {
  const ActivityDataMgr& activities = ActivityDataMgr::Instance();
  return activities.IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_FESTIVAL_ZHANLING) ||
         activities.IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_CO_BRAND_ZHANLING);
}
bool FestivalPass::HaveBuyFestivalZl() const { return m_festivalZlData && m_festivalZlData->BuyZhanlingTime != 0; }

bool FestivalPass::CheckHadGetAward(int32_t level, AwardType type) const {
  if (!m_festivalZlData) return false;
  const net::CSFestivalZhanLingAwardData& claims = *m_festivalZlData->FestivalZhanLingAwardData;
  for (const auto& claim : Entries(claims.AwardList, claims.AwardCnt)) {
    if (claim->Level == level) return (type == FZLLAT_EXTRA ? claim->IsGetExtraAward : claim->IsGetFreeAward) == 1;
  }
  return false;
}
bool FestivalPass::CanGetAward(int32_t level, AwardType type) const {
  return m_festivalZlData && level <= m_festivalZlData->Level && (type == FZLLAT_FREE || HaveBuyFestivalZl()) &&
         !CheckHadGetAward(level, type);
}
int32_t FestivalPass::GetFirstCanGetIndex() const {
  const auto& levels = m_festivalZlLevelConfigs;
  const auto found = std::find_if(levels.begin(), levels.end(), [this](const Level& level) {
    return CanGetAward(level->Level, FZLLAT_FREE) || CanGetAward(level->Level, FZLLAT_EXTRA);
  });
  return found == levels.end() ? -1 : static_cast<int32_t>(found - levels.begin());
}
int32_t FestivalPass::GetCanRecIndex() const {
  const auto& levels = m_festivalZlLevelConfigs;
  if (!m_festivalZlData || levels.empty()) return 0;
  const auto found = std::find_if(levels.begin(), levels.end(), [this](const Level& level) {
    return !CheckHadGetAward(level->Level, FZLLAT_FREE) ||
           (HaveBuyFestivalZl() && !CheckHadGetAward(level->Level, FZLLAT_EXTRA));
  });
  return found == levels.end() ? levels.back()->Level : static_cast<int32_t>(found - levels.begin());
}

static int32_t QualityOf(const net::CSBootyAwardItem& item) {
  const auto config = ItemConfigDataMgr::GetItemConfig(static_cast<uint32_t>(item.AwardItemID));
  return config ? config->Quality() : 0;
}
FestivalPass::Rewards FestivalPass::GetBootyList(int32_t from, int32_t to,
                                                 std::initializer_list<AwardType> types) const {
  std::map<std::tuple<int32_t, int32_t, int32_t>, Ref<net::CSBootyAwardItem>> sums;  // in their order
  for (AwardType type : types) {
    for (const Level& level : m_festivalZlLevelConfigs) {
      if (level->Level < from || level->Level > to) continue;
      const net::CSBootyAwardList& list = type == FZLLAT_FREE ? *level->FreeBootyList : *level->ExtraBootyList;
      for (const auto& item : Entries(list.AwardItem, list.AwardItemCnt)) {
        if (item->AwardItemCnt < 1) break;
        Ref<net::CSBootyAwardItem>& sum = sums[{-QualityOf(*item), item->AwardItemID, item->AwardItemType}];
        if (sum) {
          sum->AwardItemCnt += item->AwardItemCnt;
        } else {
          ProtoUtil::Copy(item, sum);
        }
      }
    }
  }
  Rewards rewards;
  for (const auto& [key, sum] : sums) rewards.push_back(sum);
  return rewards;
}
