/*
 * Names the key members of the guide tables and groups the handbook from a list ordered by SortID,
 * which must be declared before the groups.
 */
#include "game/tables/guide_cfg_mgr.h"

using namespace ResDef;

GuideCfgMgr::GuideCfgMgr()
    : m_dicForceGuideCfg(&ForceGuideConfig::GuideID),
      m_dicSequencdCfg(&ForceGuideSequenceCfg::GuideID, &ForceGuideSequenceCfg::SeqID),
      m_handbookCfg([](const auto& a, const auto& b) { return a.SortID < b.SortID; }),
      m_dicHandbookTypeCfg(m_handbookCfg, &ForceGuideHandbookConfig::GuideType) {}
