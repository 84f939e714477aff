/*
 * Sorts the entries of server messages into dictionaries, so that readers find them by key. Each
 * method walks its array only up to the message's own count and stores the Ref of the entry, not
 * its separate fields. When two entries of one message share a key, the later one wins.
 */
#include "game/tables/great_adventure_config_mgr.h"

#include "proto/dice.h"

void GreatAdventureConfigMgr::UpdateSendJHExchangeShopCfg(const Ref<net::CSSendJHExchangeShopCfg>& data) {
  for (int32_t i = 0; i < data->CommodityCnt; ++i) {
    const Ref<net::CSJHExchangeShopCommodityCfg>& goods = data->CommodityData[i];
    // The floor is the outer key, so ExchangeID 7 on floor 1 and 7 on floor 2 are two entries.
    m_csSendJhExchangeShopCfgTier[goods->floos][goods->ExchangeID] = goods;
  }
}
void GreatAdventureConfigMgr::UpdateSendJHExchangeShopUnlockCfg(
    const Ref<net::CSSendJHExchangeShopUnlockCfg>& data) {
  for (int32_t i = 0; i < data->FoolsCnt; ++i) {
    m_CSJHFoolsUnlockEntryTier[data->FoolsUnlockData[i]->floos] = data->FoolsUnlockData[i];
  }
}
void GreatAdventureConfigMgr::UpdateSendJHActivityGiftCfg(const Ref<net::CSSendJHActivityGiftCfg>& data) {
  for (int32_t i = 0; i < data->GiftCnt; ++i) {
    m_JhActivityGiftCfgId[data->GiftData[i]->GiftID] = data->GiftData[i];
  }
}
void GreatAdventureConfigMgr::UpdateSendJHActivityTaskCfg(const Ref<net::CSSendJHActivityTaskCfg>& data) {
  for (int32_t i = 0; i < data->TaskCnt; ++i) {
    m_JhActivityTaskCfgId[data->TaskData[i]->TaskID] = data->TaskData[i];
  }
}
void GreatAdventureConfigMgr::UpdateSendJHParamCfg(const Ref<net::CSSendJiangHuAdventureParamCfg>& data) {
  for (int32_t i = 0; i < data->ParamCnt; ++i) {
    m_JiuangHuParamConfig[data->ParamData[i]->FuncVal] = data->ParamData[i];
  }
}
