#include "game/tables/fu_wen_config_mgr.h"

#include "config/rows/rune.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct FuWenConfigMgr::Tables {
  ResDictionary<uint32_t, FuWenBaseConfig> Runes{&FuWenBaseConfig::FuWenID};
};

FuWenConfigMgr::FuWenConfigMgr() : m_tables(std::make_unique<Tables>()) {}
FuWenConfigMgr::~FuWenConfigMgr() = default;

Ptr<const FuWenBaseConfig> FuWenConfigMgr::GetFuWenBaseCfg(uint32_t id) {
  return m_tables->Runes.TryGetValue(id, true);
}
