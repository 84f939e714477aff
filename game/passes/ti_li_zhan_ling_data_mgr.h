// All battle passes that the server tells of, by their activity; claims, and levels that are bought. What changes
// is told by IWelfareUI.UpdateTiLiZhanLingData.
#pragma once

#include "core/singleton/logic_sys.h"
#include "game/passes/zhan_ling_data.h"

namespace ResDef {
enum class ActivityType : int32_t;
}
namespace net {
struct CSZhanLingForceUpLvRes;
}  // namespace net

class TiLiZhanLingDataMgr : public DataCenterModule<TiLiZhanLingDataMgr> {
 public:
  void OnRoleLogout() override;

  // None until the server has told of it. It stays the same object until the logout.
  Ref<ZhanlingData> GetZhanLingData(ResDef::ActivityType activity) const;

  void OnNotifyTiLiZhanLingCfg(const Ref<net::CSNotifyZhanLingCfg>& notify);
  void OnNotifyTiLiZhanLingData(const Ref<net::CSNotifyZhanLingData>& notify);

 private:
  Ref<ZhanlingData> PassOf(int32_t activity);
  Dict<int32_t, Ref<ZhanlingData>> m_zhanLingDataDic;
};

// The red point of a pass: a level that is reached has a reward that isn't claimed, in a column that the player
// owns.
bool PassRed(ResDef::ActivityType activity);

class TiLiZhanLingNetMgr : public DataCenterModule<TiLiZhanLingNetMgr> {
 public:
  void Init() override;

  void ClaimReward(ResDef::ActivityType activity, uint32_t level, ZhanLingType column) {
    Claim(activity, false, level, column);
  }
  // Everything that can be claimed.
  void ClaimAll(ResDef::ActivityType activity, uint32_t reachedLevel = 0) {
    Claim(activity, true, reachedLevel, ZhanLingType::ZHANLING_TYPE_NORMAL);
  }
  void ZhanLingForceUpLvReq(ResDef::ActivityType activity, uint32_t level);  // buys all levels up to this one

 private:
  void Claim(ResDef::ActivityType activity, bool isAll, uint32_t level, ZhanLingType column);
  void OnLevelsBought(const Ref<net::CSZhanLingForceUpLvRes>& reply);
};
