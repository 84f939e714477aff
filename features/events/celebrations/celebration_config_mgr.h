// Where the entries of celebrations and co-branded events stand, and how they look.
#pragma once

#include "config/rows/activity.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class CelebrationConfigMgr : public Singleton<CelebrationConfigMgr> {
 public:
  CelebrationConfigMgr();
  // None for an unknown one.
  Ptr<const ResDef::QingDianActConfig> GetQingDianActConfig(uint32_t activityId) {
    return m_entries.TryGetValue(activityId);
  }
  // The first of that activity in that kind of celebration.
  Ptr<const ResDef::QingDianActConfig> GetQingDianActConfig(uint32_t activityType, uint32_t kind);

 private:
  ResDictionary<uint32_t, ResDef::QingDianActConfig> m_entries;
};

class CobrandConfigMgr : public Singleton<CobrandConfigMgr> {
 public:
  CobrandConfigMgr();
  Ptr<const ResDef::CobrandActIconConfig> GetCobrandActConfig(uint32_t activityId) {
    return m_entries.TryGetValue(activityId);
  }

 private:
  ResDictionary<uint32_t, ResDef::CobrandActIconConfig> m_entries;
};
