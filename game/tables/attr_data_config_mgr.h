// How attributes are named, drawn and rated, and libraries of attribute changes that many features grant by
// number.
#pragma once

#include "base/number.h"
#include "config/rows/attribute.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class AttrDataConfigMgr : public Singleton<AttrDataConfigMgr> {
 public:
  AttrDataConfigMgr();
  using Attr = Ptr<const ResDef::AttrDataConfig>;

  Attr GetAttrDataConfigByAttrID(ResDef::ActorAttrDataType attrDataType) {
    return GetAttrDataConfigByAttrID(ToInt(attrDataType));
  }
  // None, with a line in the log, when there is no such attribute.
  Attr GetAttrDataConfigByAttrID(int32_t attrId);

  // The attributes with an icon for the attribute pages, which show only these.
  RowList<ResDef::AttrDataConfig> GetShowAttrCfg();
  const RowList<ResDef::AttrDataConfig>& GetAllShowAttrCfg() { return m_attrDataConfigDic.RawList(); }
  // These two are silent when there is none.
  Attr GetAttrDataCfgByAttrType(int32_t type);
  Attr GetAttrDataCfgFromAllCfgsByAttrType(int32_t type) { return m_attrDataConfigDic.TryGetValue(type, true); }

  // What one point of it adds to the fighting strength; 1 for an unknown one.
  float FightValWeight(int32_t type) {
    const Attr row = GetAttrDataCfgFromAllCfgsByAttrType(type);
    return row ? row->FightValWeight : 1;
  }

  // Every change of every row counts. Empty when there is no such library.
  const RowList<ResDef::CommAttrLibConfig>& GetCommAttrLibCfg(uint32_t id) { return m_commAttrLibDis.Rows(id); }
  // Attributes that belong to no actor.
  Ptr<const ResDef::SpecialAttrDataConfig> GetSpeicalAttrDataConfig(int32_t id) {
    return m_specialAttrDataConfigDict.TryGetValue(id);
  }

 private:
  ResDictionary<int32_t, ResDef::AttrDataConfig> m_attrDataConfigDic;
  ResDictionaryList<uint32_t, ResDef::CommAttrLibConfig> m_commAttrLibDis;
  ResDictionary<int32_t, ResDef::SpecialAttrDataConfig> m_specialAttrDataConfigDict;
};
