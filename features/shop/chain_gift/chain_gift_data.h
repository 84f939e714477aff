// A chain of gifts that are taken one after another: free, for money or gold, or for an advert.
#pragma once

#include "base/list.h"
#include "base/ref.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSChainGiftBuyRes;
struct CSChainGiftCfgEntry;
struct CSNotifyChainGiftConfig;
struct CSNotifyChainGiftData;
}  // namespace net

class SerialGiftDataMgr : public DataCenterModule<SerialGiftDataMgr> {
 public:
  using Gift = Ref<net::CSChainGiftCfgEntry>;

  void OnRoleLogout() override;
  void NotifyChainGiftConfig(const Ref<net::CSNotifyChainGiftConfig>& notify);
  void NotifyChainGiftData(const Ref<net::CSNotifyChainGiftData>& notify);

  const List<Gift>& ChainGiftConfigEntrys() const { return m_gifts; }
  int32_t Taken() const { return m_taken; }  // how many gifts from the beginning of the chain are taken
  bool IsRedPointShow() const;               // the next gift is free

  int32_t ActivityType = 0;

 private:
  List<Gift> m_gifts;
  int32_t m_taken = 0;
};

class SerialGiftNetMgr : public DataCenterModule<SerialGiftNetMgr> {
 public:
  void Init() override;
  void BuyChainGiftReq(uint32_t sortId);

 private:
  // Comes also without a request, for gifts that were paid with money.
  void OnTaken(const Ref<net::CSChainGiftBuyRes>& taken);
  void OnReply(CSMsgResult, const Ref<net::CSChainGiftBuyRes>&) {}
};
