/*
 * Finds attribute rows by id and picks out those that can be shown, which are the ones with an
 * icon. GetAttrDataConfigByAttrID logs a missing row, while GetAttrDataCfgByAttrType stays silent.
 */
#include "game/tables/attr_data_config_mgr.h"

AttrDataConfigMgr::AttrDataConfigMgr()
    : m_attrDataConfigDic(&ResDef::AttrDataConfig::AttrID),
      m_commAttrLibDis(&ResDef::CommAttrLibConfig::ID),
      m_specialAttrDataConfigDict(&ResDef::SpecialAttrDataConfig::AttrID) {}

AttrDataConfigMgr::Attr AttrDataConfigMgr::GetAttrDataConfigByAttrID(int32_t attrId) {
  const Attr row = GetAttrDataCfgFromAllCfgsByAttrType(attrId);
  if (!row) VqLogger::Error("get config {0} fail id {1}!", "ResDef.AttrDataConfig", attrId);
  return row;
}

RowList<ResDef::AttrDataConfig> AttrDataConfigMgr::GetShowAttrCfg() {
  RowList<ResDef::AttrDataConfig> shown;
  for (Attr row : GetAllShowAttrCfg()) {
    if (!row->plantAttrIcon.empty()) shown.push_back(row);
  }
  return shown;
}

AttrDataConfigMgr::Attr AttrDataConfigMgr::GetAttrDataCfgByAttrType(int32_t type) {
  const Attr row = GetAttrDataCfgFromAllCfgsByAttrType(type);
  // A row without an icon gives null just like a missing one, so callers can't tell the two apart.
  return row && !row->plantAttrIcon.empty() ? row : nullptr;
}
