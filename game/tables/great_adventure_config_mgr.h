// What the server tells of the great adventure, a game of dice: shops, prizes, tasks. Later messages replace what
// they name and leave the rest. Nothing is forgotten at the logout.
#pragma once

#include "base/dict.h"
#include "base/ref.h"
#include "core/singleton/singleton.h"

namespace net {
struct CSJHActivityGiftCfg;
struct CSJHActivityTaskEntry;
struct CSJHExchangeShopCommodityCfg;
struct CSJHFoolsUnlockEntry;
struct CSJiangHuAdventureParamCfg;
struct CSSendJHActivityGiftCfg;
struct CSSendJHActivityTaskCfg;
struct CSSendJHEachBootyCfg;
struct CSSendJHExchangeShopCfg;
struct CSSendJHExchangeShopUnlockCfg;
struct CSSendJiangHuAdventureParamCfg;
}  // namespace net

class GreatAdventureConfigMgr : public Singleton<GreatAdventureConfigMgr> {
 public:
  void UpdateSendJHExchangeShopCfg(const Ref<net::CSSendJHExchangeShopCfg>& data);
  void UpdateSendJHEachBootyCfg(const Ref<net::CSSendJHEachBootyCfg>& data) { m_csSendJhEachBootyCfg = data; }
  void UpdateSendJHExchangeShopUnlockCfg(const Ref<net::CSSendJHExchangeShopUnlockCfg>& data);
  void UpdateSendJHActivityGiftCfg(const Ref<net::CSSendJHActivityGiftCfg>& data);
  void UpdateSendJHActivityTaskCfg(const Ref<net::CSSendJHActivityTaskCfg>& data);
  void UpdateSendJHParamCfg(const Ref<net::CSSendJiangHuAdventureParamCfg>& data);

  // By floor, then by number.
  Dict<int32_t, Dict<int32_t, Ref<net::CSJHExchangeShopCommodityCfg>>> m_csSendJhExchangeShopCfgTier;
  Ref<net::CSSendJHEachBootyCfg> m_csSendJhEachBootyCfg;
  Dict<int32_t, Ref<net::CSJHFoolsUnlockEntry>> m_CSJHFoolsUnlockEntryTier;  // by floor
  Dict<int32_t, Ref<net::CSJHActivityGiftCfg>> m_JhActivityGiftCfgId;
  Dict<int32_t, Ref<net::CSJHActivityTaskEntry>> m_JhActivityTaskCfgId;
  Dict<int32_t, Ref<net::CSJiangHuAdventureParamCfg>> m_JiuangHuParamConfig;
};
