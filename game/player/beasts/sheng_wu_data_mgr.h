// The player's divine beasts. He owns one as soon as the server has told a level of it; that he has greeted it
// (IsSvrActive) is another step. Other players whom he looks at bring an object of their own.
//
//   ShengWuDataMgr::Instance().GetShengWuData(id)
#pragma once

#include "base/dict.h"
#include "config/tables/row_list.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
struct ShengWuBaseConfig;
struct ShengWuRefineConfig;
struct ShengWuUpLevelConfig;
struct ShengWuUpLevelLimitConfig;
struct ShengWuUpStarConfig;
struct ShengWuUpTuJianConfig;
struct StarQualityConfig;
}  // namespace ResDef
namespace net {
struct CSNotifyShengWuData;
struct CSNotyfyBuyBoxProgressConfig;
struct CSNotyfyBuyBoxProgressData;
struct CSShengWuEntry;
struct CSShengWuSmeltAttrData;
struct CSShowShengwuData;
}  // namespace net

// The rows for the present state of a beast. None where there is none.
struct ShengWuConfigData {
  Ptr<const ResDef::ShengWuBaseConfig> BaseConfig;
  Ptr<const ResDef::ShengWuUpStarConfig> CurStarConfig, NextStarConfig;
  Ptr<const ResDef::ShengWuUpLevelConfig> CurLevelConfig, NextLevelConfig;
  Ptr<const ResDef::ShengWuRefineConfig> CurRefineConfig, NextRefineConfig;
  Ptr<const ResDef::ShengWuUpLevelLimitConfig> LimitConfig;
  Ptr<const ResDef::StarQualityConfig> ShowStarConfig;
  Ptr<const ResDef::ShengWuUpTuJianConfig> TuJianConfig;
};

struct ShengWuData : RefCounted {
  ShengWuData();
  ~ShengWuData() override;
  void Update(const net::CSShengWuEntry& entry);
  // As the handbook shows one that he doesn't own.
  void Update(const ResDef::ShengWuBaseConfig& row);

  // What the player could do with it now. Whether a refine breakthrough is due is known since the last notice.
  bool CanUpStar() const;
  bool CanUpLevel() const;
  bool CanActive() const { return IsActive && !IsSvrActive; }
  bool CanRefineUpLv() const;
  bool CanRefineTuPo() const { return m_canRefineTuPo; }
  bool HasRedPoint() const;
  bool HasTuJianRedPoint() const;  // its reward in the handbook waits

  bool IsMaxLevel() const;
  bool IsMaxStar() const;
  int32_t GetLimitLevel() const;  // with its present stars; 0: unknown
  int32_t GetLimitRefineLevel() const;
  // An attribute that is refined, with what it had before; 0 before the first refining.
  float GetAttrValue(int32_t attr, float baseValue) const;
  bool IsFullyRefined() const;  // at this refine level

  int32_t ShengWuID = 0;
  int32_t Level = 0;
  int32_t StarLv = 0;
  int32_t RefineLv = 0;
  int32_t ChipNum = 0;
  bool IsActive = false;
  bool IsSvrActive = false;
  uint32_t Fight = 0;
  uint32_t ViewStarCnt = 0;  // those that are drawn
  ShengWuConfigData ConfigData;

 private:
  void UpdateRows();
  Ref<net::CSShengWuSmeltAttrData> m_refined;
  bool m_canRefineTuPo = false;
};

struct ShengWuDataMgr : RefCounted, DataCenterModule<ShengWuDataMgr> {
  using Beast = Ref<ShengWuData>;
  using Beasts = List<Beast>;

  void OnRoleLogout() override;

  // --- What the server tells. ShengWuNetMgr hears it.
  void UpdateShengWuData(const Ref<net::CSNotifyShengWuData>& data);
  void UpdateShengWuData(const Ref<net::CSShowShengwuData>& data);  // of another player

  // --- Beasts, in the order in which they were told
  Beast GetShengWuData(int32_t id) const { return m_shengWuDataDict.Get(id); }  // none when he hasn't got it
  Beasts GetAllShengWuData() const;
  Beasts GetAllShengWuDataByQuilityRange(int32_t quality) const;  // from that quality on
  // Also those that he doesn't own, as far as he may know of them.
  Beasts GetAllShengWuDataContainNoActive();
  Beast GetShengWuDataContainNoActive(int32_t id);

  int32_t GetCollectCount() const;  // that he owns
  int32_t GetTotalCount() const;    // that he could own
  int32_t GetTotalLvVal() const;
  int32_t GetRefineTotalLv() const;
  int32_t GetResonanceLv() const { return m_resonanceLv; }
  uint64_t GetTotalFight() const;

  // --- Red points
  bool CanResonan() const;
  bool HasRedPoint() const;  // of the whole feature, if its function is open
  bool HasShengWuMainRedPoint() const;
  bool HasTuJianRedPoint() const;

  // The boxes that fill with each draw of beasts; none until the server tells them.
  Ref<net::CSNotyfyBuyBoxProgressConfig> DrawCardProgressCfg;
  Ref<net::CSNotyfyBuyBoxProgressData> DrawCardProgressData;

  // What his beasts give to all normal plants. Once, when the game starts.
  static void AddPlantAttrSources();

 private:
  template <class F>
  bool Any(F isIt) const {
    for (const auto& [id, beast] : m_shengWuDataDict) {
      if (isIt(*beast)) return true;
    }
    return false;
  }

  Dict<int32_t, Beast> m_shengWuDataDict;
  Dict<int32_t, Beast> m_unowned;  // made when the handbook asks
  int32_t m_resonanceLv = 0;
};
