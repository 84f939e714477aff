/*
 * Keeps the chain of gifts as the server tells it and sends the requests to take one. The
 * configuration replaces the chain and resets the progress; the data that follow say how many
 * gifts from the start are taken. Both store the new state before they raise their event, because
 * listeners read it back from here.
 */
#include "features/shop/chain_gift/chain_gift_data.h"

#include <algorithm>

#include "game/event/ICommUI.h"
#include "game/event/ISerialGiftUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "proto/chain_gift.h"

void SerialGiftDataMgr::OnRoleLogout() {
  m_gifts.clear();
  m_taken = ActivityType = 0;
}
// A new chain: none of its gifts is taken until the next data say so.
void SerialGiftDataMgr::NotifyChainGiftConfig(const Ref<net::CSNotifyChainGiftConfig>& notify) {
  m_gifts.clear();
  for (size_t i = 0; i < notify->CfgCnt; ++i) m_gifts.push_back(notify->CfgList[i]);
  m_taken = 0;
  ActivityType = notify->ActivityType;
  GameEvent::Get<ISerialGiftUI>().UpdateItemList(false);
}
void SerialGiftDataMgr::NotifyChainGiftData(const Ref<net::CSNotifyChainGiftData>& notify) {
  // Capped at the length of the chain: with three gifts, a count of 5 becomes 3, and before any
  // configuration it becomes 0.
  m_taken = std::min(static_cast<int32_t>(notify->BuyGiftCnt), m_gifts.Count());
  ActivityType = notify->ActivityType;
  GameEvent::Get<ISerialGiftUI>().RefreshRedPoint();
}
bool SerialGiftDataMgr::IsRedPointShow() const {
  constexpr auto kFree = static_cast<uint32_t>(net::ChainGiftBuyType::CHAIN_GIFT_BUY_TYPE_FREE);
  // The length is compared first, since m_taken is one past the last gift once the whole chain is
  // taken.
  return m_taken < m_gifts.Count() && m_gifts[static_cast<size_t>(m_taken)]->GoodType == kFree;
}

void SerialGiftNetMgr::Init() {
  SerialGiftDataMgr* data = &SerialGiftDataMgr::Instance();
  RegCmdHandle<&SerialGiftDataMgr::NotifyChainGiftConfig>(data);
  RegCmdHandle<&SerialGiftDataMgr::NotifyChainGiftData>(data);
  RegCmdHandle<&SerialGiftNetMgr::OnTaken>(this);
}
void SerialGiftNetMgr::BuyChainGiftReq(uint32_t sortId) {
  Request<net::CSChainGiftBuyReq> request;
  request->ActivityType = SerialGiftDataMgr::Instance().ActivityType;
  request->SortID = sortId;
  request.Send<&SerialGiftNetMgr::OnReply>(this);
}
void SerialGiftNetMgr::OnTaken(const Ref<net::CSChainGiftBuyRes>& taken) {
  GameEvent::Get<ICommUI>().ShowGetRewardUI(taken->BootyAwardList);
}
