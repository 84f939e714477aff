// The player's talents (config/rows/talent.h): normal ones, three for each level, and special ones in between.
#pragma once

#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct NormalTalentConfig;
struct SpecialTalentConfig;
}  // namespace ResDef

class TalentConfigMgr : public Singleton<TalentConfigMgr> {
 public:
  using Normal = ResDef::NormalTalentConfig;
  using Special = ResDef::SpecialTalentConfig;

  TalentConfigMgr();

  // None, silently, when there is no such row.
  Ptr<const Normal> GetCommonTalentConfigByID(uint32_t id) { return m_commonTalentDic.TryGetValue(id, true); }
  Ptr<const Special> GetSpecialTalentConfigByID(uint32_t id) { return m_specialTalentDic.TryGetValue(id, true); }
  Ptr<const Special> GetSpecialTalentConfigByLevel(uint32_t level) {
    return m_specialLevelTalentDic.TryGetValue(level, true);
  }
  const RowList<Normal>& GetCommonTalentConfigsByLevel(uint32_t level) { return m_commonTalentLst.Rows(level); }
  // The special one of that level or the nearest below.
  Ptr<const Special> GetPreTalentConfigByLevel(uint32_t level);
  const RowList<Normal>& CommonTalents() { return m_commonTalentDic.RawList(); }
  const RowList<Special>& SpecialTalents() { return m_specialTalentDic.RawList(); }
  int32_t GetTalentCount() { return m_commonTalentDic.RawList().Count() / 3; }  // levels

 private:
  ResDictionary<uint32_t, Normal> m_commonTalentDic;
  ResDictionaryList<uint32_t, Normal> m_commonTalentLst;
  ResDictionary<uint32_t, Special> m_specialTalentDic;
  ResDictionary<uint32_t, Special> m_specialLevelTalentDic;
};
inline TalentConfigMgr& TalentTables() { return TalentConfigMgr::Instance(); }
