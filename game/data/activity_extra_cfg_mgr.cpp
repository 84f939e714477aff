#include "game/data/activity_extra_cfg_mgr.h"

ActivityExtraCfgMgr::ActivityExtraCfgMgr()
    : m_dicLoginActRescIds(&ResDef::LoginActResConfig::ActResID),
      m_dicLianXuActRescIds(&ResDef::LianXuKJResConfig::ActResID),
      m_dicLevelUpActRescIds(&ResDef::LevelUpRewardResConfig::ActResID),
      m_dicSaleGiftResIds(&ResDef::SaleGiftResConfig::ActResID),
      m_dicTaskStandardParams(&ResDef::TaskStandardParamConfig::FuncID) {}
