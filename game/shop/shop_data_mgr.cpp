#include "game/shop/shop_data_mgr.h"

#include "base/format.h"
#include "core/language/localization_manager.h"
#include "core/package/mini_game_lib.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/text/text_config_mgr.h"
#include "proto/recharge.h"

void ShopDataMgr::OnRoleLogout() {
  m_svrGoodsInfo.Clear();
  m_srvKJData = nullptr;
  m_KJReturn = false;
}

void ShopDataMgr::UpdateGoodsInfo(const Ref<net::CSQueryGoodsInfoRes>& goods) {
  if (goods->IsAll == 1) m_svrGoodsInfo.Clear();
  for (uint32_t i = 0; i < goods->GoodsCount; ++i) {
    m_svrGoodsInfo[goods->GoodsList[i]->GoodsID] = goods->GoodsList[i];
  }
  GameEvent::Get<IShopLogicEvent>().OnShopDataChange();
}
void ShopDataMgr::UpdateChargeData(const Ref<net::CSKJDataRes>& data) {
  m_srvKJData = data;
  GameEvent::Get<IShopLogicEvent>().OnChargeDataChange();
}

Ref<net::CSKJDataEntry> ShopDataMgr::GetChargeDataEntry(uint32_t goodId) const {
  for (int32_t i = 0; m_srvKJData && i < m_srvKJData->DataNum; ++i) {
    const Ref<net::CSKJDataEntry>& entry = m_srvKJData->KJData[static_cast<size_t>(i)];
    if (static_cast<uint32_t>(entry->GoodID) == goodId) return entry;
  }
  return nullptr;
}
bool ShopDataMgr::IsFirstBuy(uint32_t goodId) const {
  const Ref<net::CSKJDataEntry> entry = GetChargeDataEntry(goodId);
  return !entry || entry->BuyNum == 0;
}
bool ShopDataMgr::CheckIsYHaveCharge() const { return m_srvKJData && m_srvKJData->Rmb > 0; }

std::string ShopDataMgr::GetCurrencyPriceCnt(int32_t price, const std::string& showPrice1,
                                             const std::string& showPrice2) {
  constexpr int32_t kCoinsEach = 10;
  if (MiniGameLib::IsDouZuanPay()) return Format("[{0}]{1}", "icon_hb_douzuan", price * kCoinsEach);
  std::string text = G::R(20190007, price);
  LocalizationManager::GetMoneyShowText(text, showPrice1, showPrice2);
  return text;
}
