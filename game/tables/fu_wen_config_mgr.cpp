/*
 * Looks up runes and what belongs to them: pages, slots, rerolls, resonance and composing. Lookups
 * of a single row are silent and give null on a miss, so callers have to check. Lists of whole
 * tables are returned by reference, while the filtered list of runes is built anew for each call.
 * In both list methods that take a magicType, 0 stands for all of them.
 */
#include "game/tables/fu_wen_config_mgr.h"

#include "config/rows/rune.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct FuWenConfigMgr::Tables {
  ResDictionary<uint32_t, FuWenBaseConfig> Runes{&FuWenBaseConfig::FuWenID};
  ResDictionary<uint32_t, FuWenPageShowConfig> Pages{&FuWenPageShowConfig::MagicType};
  ResDictionary<int32_t, FuWenSlotConfig> Slots{&FuWenSlotConfig::SlotID};
  // A second index over the rows of Slots, so it has to be declared after that dictionary.
  ResDictionaryList<uint32_t, FuWenSlotConfig> SlotsOfPage{Slots, &FuWenSlotConfig::MagicType};
  ResDictionary2<uint32_t, uint32_t, FuWenXiLianConfig> Rerolls{&FuWenXiLianConfig::FuWenType,
                                                                &FuWenXiLianConfig::Quality};
  ResDictionary<uint32_t, FuWenResonanceConfig> Resonance{&FuWenResonanceConfig::ResonanceLevel};
  // Three columns make one text key. GetComposeShowCfg must join the same values in the same
  // order, or it finds nothing.
  ResDictionary<std::string, FuWenComposeShowConfig> Composed{
      [](auto& row) { return ResBinUtil::MakeStringKey(row.MagicType, row.FuWenType, row.Quality); }};
};

FuWenConfigMgr::FuWenConfigMgr() : m_tables(std::make_unique<Tables>()) {}
FuWenConfigMgr::~FuWenConfigMgr() = default;

Ptr<const FuWenBaseConfig> FuWenConfigMgr::GetFuWenBaseCfg(uint32_t id) {
  return m_tables->Runes.TryGetValue(id, true);
}
Ptr<const FuWenPageShowConfig> FuWenConfigMgr::GetFuWenPageShowCfg(uint32_t magicType) {
  return m_tables->Pages.TryGetValue(magicType, true);
}
Ptr<const FuWenSlotConfig> FuWenConfigMgr::GetSlotConfig(int32_t slotId) {
  return m_tables->Slots.TryGetValue(slotId, true);
}
Ptr<const FuWenXiLianConfig> FuWenConfigMgr::GetXiLianCfg(uint8_t fuWenType, uint32_t quality) {
  // A row is found by type and quality together; either one alone is not enough.
  return m_tables->Rerolls.TryGetValue(fuWenType, quality, true);
}
Ptr<const FuWenResonanceConfig> FuWenConfigMgr::GetResonanceCfg(uint32_t level) {
  return m_tables->Resonance.TryGetValue(level, true);
}
Ptr<const FuWenComposeShowConfig> FuWenConfigMgr::GetComposeShowCfg(uint32_t magicType, uint8_t fuWenType,
                                                                    uint8_t quality) {
  return m_tables->Composed.TryGetValue(ResBinUtil::MakeStringKey(magicType, fuWenType, quality), true);
}

const RowList<FuWenPageShowConfig>& FuWenConfigMgr::GetPageShowConfigList() { return m_tables->Pages.RawList(); }
const RowList<FuWenXiLianConfig>& FuWenConfigMgr::GetXiLianConfigList() { return m_tables->Rerolls.RawList(); }

RowList<FuWenBaseConfig> FuWenConfigMgr::GetTargetMagicFuWenCfgList(uint32_t magicType, uint32_t quality,
                                                                    bool isShowTuJian) {
  RowList<FuWenBaseConfig> found;
  for (Ptr<const FuWenBaseConfig> rune : m_tables->Runes.RawList()) {
    // 0 switches a filter off. (0, 3, false) gives the runes of quality 3 from all pages, and (0,
    // 0, false) gives the whole table.
    if (magicType != 0 && rune->MagicType != magicType) continue;
    if (quality != 0 && rune->Quality != quality) continue;
    // isShowTuJian narrows the result to rows marked with 1. When it is false, marked and unmarked
    // rows are both taken.
    if (!isShowTuJian || rune->IsShowTuJian == 1) found.push_back(rune);
  }
  return found;
}
const RowList<FuWenSlotConfig>& FuWenConfigMgr::GetSlotConfigList(uint32_t magicType) {
  // Both branches return lists that the tables own, so nothing is copied. An unknown page gives an
  // empty list.
  return magicType == 0 ? m_tables->Slots.RawList() : m_tables->SlotsOfPage.Rows(magicType);
}
