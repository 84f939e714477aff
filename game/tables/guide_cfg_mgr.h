// The tutorial as its tables tell it: the guides, their steps, and the pages of the handbook.
#pragma once

#include "config/rows/guide.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class GuideCfgMgr : public Singleton<GuideCfgMgr> {
 public:
  GuideCfgMgr();
  // None, with a line in the log, when there is no such row.
  Ptr<const ResDef::ForceGuideConfig> GetGuideConfig(int32_t guideID) {
    return m_dicForceGuideCfg.TryGetValue(guideID);
  }
  Ptr<const ResDef::ForceGuideSequenceCfg> GetSequenceCfg(int32_t guideID, int32_t seqID) {
    return m_dicSequencdCfg.TryGetValue(guideID, seqID);
  }
  // In the order of the table: of two guides that could begin, the first one does.
  const RowList<ResDef::ForceGuideConfig>& GetForceGuideConfigs() { return m_dicForceGuideCfg.RawList(); }
  // Page by page; empty without any.
  const RowList<ResDef::ForceGuideHandbookConfig>& GetHandbookConfigs(uint32_t guideType) {
    return m_dicHandbookTypeCfg.Rows(guideType);
  }

 private:
  ResDictionary<int32_t, ResDef::ForceGuideConfig> m_dicForceGuideCfg;
  ResDictionary2<int32_t, int32_t, ResDef::ForceGuideSequenceCfg> m_dicSequencdCfg;
  ResList<ResDef::ForceGuideHandbookConfig> m_handbookCfg;
  ResDictionaryList<uint32_t, ResDef::ForceGuideHandbookConfig> m_dicHandbookTypeCfg;
};
inline GuideCfgMgr& GuideTables() { return GuideCfgMgr::Instance(); }
