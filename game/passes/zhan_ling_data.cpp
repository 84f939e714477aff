/*
 * Joins two messages of the server, the configuration of a pass and the player's record, and
 * answers from them what is reached, owned, claimed and still to be claimed. Each message replaces
 * the one of its kind before it, and they may come in either order. HasRed rests on CanClaim,
 * while GetFirstCanGetLv builds a looser test from the same parts.
 */
#include "game/passes/zhan_ling_data.h"

#include "game/net/entries.h"
#include "proto/battle_pass.h"

namespace {
constexpr ZhanLingType kColumns[] = {ZhanLingType::ZHANLING_TYPE_NORMAL, ZhanLingType::ZHANLING_TYPE_STAR,
                                     ZhanLingType::ZHANLING_TYPE_SUPER};
// The columns 1, 2 and 3 give 2, 4 and 8. A number from 8 on has no bit in a byte and gives 0, so
// it marks nothing as claimed.
constexpr uint8_t BitOf(uint32_t column) { return column < 8 ? static_cast<uint8_t>(1u << column) : 0; }
}  // namespace

void ZhanlingData::UpdateZhanLingCfg(const Ref<net::CSNotifyZhanLingCfg>& notify) {
  m_config = notify;
  m_levels = Entries(notify->LevelCfgList, notify->LevelCfgCnt);
}
void ZhanlingData::OnNotifyZhanLingData(const Ref<net::CSNotifyZhanLingData>& notify) {
  m_record = notify;
  // The list counts as complete: a claim that the new message doesn't name is forgotten.
  m_claimed.Clear();
  for (const auto& claimed : Entries(notify->AwardList, notify->AwardCnt)) {
    // Each entry is one column of one level, so the bits are gathered. Level 5 claimed in columns
    // 1 and 3 comes to 2 | 8 = 10, and the test for column 2 then gives 10 & 4 = 0.
    m_claimed[claimed->Level] |= BitOf(claimed->AwardType);
  }
}
void ZhanlingData::Clear() {
  m_config = nullptr;
  m_record = nullptr;
  m_levels.clear();
  m_claimed.Clear();
}

Ref<net::CSZhanLingBaseCfgEntry> ZhanlingData::GetBaseData() const {
  if (!m_config || m_config->BaseCfgCnt == 0) return nullptr;
  return m_config->BaseCfgList[0];
}
Ref<net::CSZhanLingPrivilegeCfg> ZhanlingData::GetPrivilege(ZhanLingType column) const {
  if (!m_config) return nullptr;
  for (const auto& privilege : Entries(m_config->PrivilegeCfgList, m_config->PrivilegeCfgCnt)) {
    // The column alone isn't enough: an entry counts only if it is also of this pass's activity.
    if (static_cast<int32_t>(privilege->ActivityType) == m_config->ActivityType &&
        privilege->ZhanLingType == static_cast<uint32_t>(column))
      return privilege;
  }
  return nullptr;
}

// The result refers into `level`, so it can be used only as long as that entry lives.
const Ref<net::CSBootyAwardList>& ZhanlingData::RewardsOf(const net::CSZhanLingLevelCfgEntry& level,
                                                          ZhanLingType column) {
  switch (column) {
    case ZhanLingType::ZHANLING_TYPE_STAR: return level.StarBootyList;
    case ZhanLingType::ZHANLING_TYPE_SUPER: return level.SuperBootyList;
    default: return level.NormalBootyList;
  }
}

uint32_t ZhanlingData::ReachLv() const { return m_record ? m_record->Level : 0; }
bool ZhanlingData::Owns(ZhanLingType column) const {
  // Without a record even the free column isn't owned. This keeps CanClaim false for level 0,
  // which ReachLv() alone would let through.
  if (!m_record) return false;
  switch (column) {
    case ZhanLingType::ZHANLING_TYPE_STAR: return m_record->BuyStar != 0;
    case ZhanLingType::ZHANLING_TYPE_SUPER: return m_record->BuySuper != 0;
    default: return true;
  }
}
bool ZhanlingData::CheckIsGetAward(uint32_t level, ZhanLingType column) const {
  const uint8_t* claimed = m_claimed.Find(level);
  return claimed && (*claimed & BitOf(static_cast<uint32_t>(column))) != 0;
}
bool ZhanlingData::CanClaim(uint32_t level, ZhanLingType column) const {
  return ReachLv() >= level && Owns(column) && !CheckIsGetAward(level, column);
}
bool ZhanlingData::HasRed() const {
  for (const Level& level : m_levels) {
    for (ZhanLingType column : kColumns) {
      if (CanClaim(level->Level, column)) return true;
    }
  }
  return false;
}
uint32_t ZhanlingData::GetFirstCanGetLv() const {
  for (const Level& level : m_levels) {
    for (ZhanLingType column : kColumns) {
      // Only the free column has to be reached here. With levels 1 to 3 reached and claimed
      // everywhere and the star column bought, the answer is 4 if there is such a level, although
      // HasRed is false.
      const bool isOpen = column != ZhanLingType::ZHANLING_TYPE_NORMAL || ReachLv() >= level->Level;
      if (isOpen && Owns(column) && !CheckIsGetAward(level->Level, column)) return level->Level;
    }
  }
  return 0;
}
