// Runes, which the tables call FuWen (config/rows/rune.h): the runes themselves, their slots by page (one page for
// each element), rerolls, resonance and what composing yields. All lists have the order of the tables.
//
//   for (Ptr<const ResDef::FuWenSlotConfig> slot : FuWenTables().GetSlotConfigList(magicType)) ...
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct FuWenBaseConfig;
struct FuWenComposeShowConfig;
struct FuWenPageShowConfig;
struct FuWenResonanceConfig;
struct FuWenSlotConfig;
struct FuWenXiLianConfig;
}  // namespace ResDef

class FuWenConfigMgr : public Singleton<FuWenConfigMgr> {
 public:
  FuWenConfigMgr();
  ~FuWenConfigMgr();

  // None when there is no such row.
  Ptr<const ResDef::FuWenBaseConfig> GetFuWenBaseCfg(uint32_t id);
  Ptr<const ResDef::FuWenPageShowConfig> GetFuWenPageShowCfg(uint32_t magicType);
  Ptr<const ResDef::FuWenSlotConfig> GetSlotConfig(int32_t slotId);
  // Whether and for what such runes can be rerolled.
  Ptr<const ResDef::FuWenXiLianConfig> GetXiLianCfg(uint8_t fuWenType, uint32_t quality);
  // The row of a level has the price of the next one, and what the level itself needs and gives.
  Ptr<const ResDef::FuWenResonanceConfig> GetResonanceCfg(uint32_t level);
  // The rune that composing yields.
  Ptr<const ResDef::FuWenComposeShowConfig> GetComposeShowCfg(uint32_t magicType, uint8_t fuWenType,
                                                              uint8_t quality);

  const RowList<ResDef::FuWenPageShowConfig>& GetPageShowConfigList();
  const RowList<ResDef::FuWenXiLianConfig>& GetXiLianConfigList();
  // 0: all elements, all qualities. `isShowTuJian`: only those that the collection shows.
  RowList<ResDef::FuWenBaseConfig> GetTargetMagicFuWenCfgList(uint32_t magicType, uint32_t quality,
                                                              bool isShowTuJian);
  const RowList<ResDef::FuWenSlotConfig>& GetSlotConfigList(uint32_t magicType);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline FuWenConfigMgr& FuWenTables() { return FuWenConfigMgr::Instance(); }
