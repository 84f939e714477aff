// One battle pass (ZhanLing): levels that the player reaches by playing, each with a reward in a free column and
// in two that he can buy. All answers are neutral until the server has told of it.
#pragma once

#include <vector>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"

namespace net {
struct CSBootyAwardList;
struct CSNotifyZhanLingCfg;
struct CSNotifyZhanLingData;
struct CSZhanLingBaseCfgEntry;
struct CSZhanLingLevelCfgEntry;
struct CSZhanLingPrivilegeCfg;
}  // namespace net

enum class ZhanLingType : uint8_t { ZHANLING_TYPE_NORMAL = 1, ZHANLING_TYPE_STAR, ZHANLING_TYPE_SUPER };

class ZhanlingData : public RefCounted {
 public:
  using Level = Ref<net::CSZhanLingLevelCfgEntry>;

  void UpdateZhanLingCfg(const Ref<net::CSNotifyZhanLingCfg>& notify);
  void OnNotifyZhanLingData(const Ref<net::CSNotifyZhanLingData>& notify);
  void Clear();

  const Ref<net::CSNotifyZhanLingCfg>& ZhanLingCfg() const { return m_config; }    // none until it is told
  const Ref<net::CSNotifyZhanLingData>& ZhanLingData() const { return m_record; }  // none until it is told
  const List<Level>& GetLevelCfg() const { return m_levels; }                      // from level 1 on
  Ref<net::CSZhanLingBaseCfgEntry> GetBaseData() const;                            // what is sold, and for what
  // What buying a column brings beside its rewards.
  Ref<net::CSZhanLingPrivilegeCfg> GetPrivilege(ZhanLingType column) const;

  static const Ref<net::CSBootyAwardList>& RewardsOf(const net::CSZhanLingLevelCfgEntry& level,
                                                     ZhanLingType column);

  uint32_t ReachLv() const;
  bool Owns(ZhanLingType column) const;
  bool CheckIsGetAward(uint32_t level, ZhanLingType column) const;  // it is claimed
  bool CanClaim(uint32_t level, ZhanLingType column) const;
  bool HasRed() const;  // something can be claimed
  // Where a list of its levels begins to be of interest: in bought columns also the next one. 0: nowhere.
  uint32_t GetFirstCanGetLv() const;

 private:
  Ref<net::CSNotifyZhanLingCfg> m_config;
  Ref<net::CSNotifyZhanLingData> m_record;
  List<Level> m_levels;
  Dict<uint32_t, uint8_t> m_claimed;  // by level, a bit for each column
};
