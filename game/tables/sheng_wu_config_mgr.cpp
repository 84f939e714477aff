#include "game/tables/sheng_wu_config_mgr.h"

#include "config/rows/divine_beast.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct ShengWuConfigMgr::Tables {
  ResDictionary<uint32_t, ShengWuBaseConfig> Beasts{&ShengWuBaseConfig::ItemID};
};

ShengWuConfigMgr::ShengWuConfigMgr() : m_tables(std::make_unique<Tables>()) {}
ShengWuConfigMgr::~ShengWuConfigMgr() = default;

Ptr<const ShengWuBaseConfig> ShengWuConfigMgr::GetBaseConfig(uint32_t id) {
  return m_tables->Beasts.TryGetValue(id, true);
}
