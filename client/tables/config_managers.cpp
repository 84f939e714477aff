#include "client/tables/config_managers.h"

using ResDef::GetGoodsWayConfig;

namespace {
bool LeadsTo(const GetGoodsWayConfig& way, std::span<const uint32_t> param) {
  size_t i = 0;
  for (uint32_t value : way.ParameterList) {
    if (value != (i < param.size() ? param[i] : 0)) return false;
    ++i;
  }
  return true;
}
}  // namespace

Ptr<const GetGoodsWayConfig> ItemConfigMgr::GetGetGoodsWayConfigByParam(std::span<const uint32_t> param,
                                                                        bool forCheck) {
  if (param.empty()) return nullptr;
  Ptr<const GetGoodsWayConfig> other;
  bool agree = true;
  for (Ptr<const GetGoodsWayConfig> way : m_ways.RawList()) {
    if (way->ParameterList[0] != param[0]) continue;
    if (LeadsTo(*way, param)) return way;
    if (!other || other->FuncID == 0) {
      other = way;
    } else {
      agree &= way->FuncID == other->FuncID;
    }
  }
  return forCheck && agree ? other : nullptr;
}
