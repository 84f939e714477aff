// Things that are exchanged for others, and friends who are invited into the game.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"

namespace net {
struct CSItemExchangeCfgEntry;
struct CSItemExchangeConsumeEntry;
struct CSKZPInviteDailyTaskCfgEntry;
struct CSKZPInviteDailyTaskDataEntry;
struct CSKZPInviteProgressCfgEntry;
struct CSNotifyItemExchangeCfg;
struct CSNotifyItemExchangeData;
struct CSNotifyKZPInviteCfg;
struct CSNotifyKZPInviteData;
}  // namespace net

// How much of it the player has to give away: gear that he wears doesn't count.
uint32_t CountOf(const net::CSItemExchangeConsumeEntry& cost);
// How often he can make that exchange now, by its limit and by what he has.
uint32_t ExchangesLeft(const net::CSItemExchangeCfgEntry& row);

class Exchange {
 public:
  void HandleExchangeCfg(const Ref<net::CSNotifyItemExchangeCfg>& notify);
  void HandleExchangeData(const Ref<net::CSNotifyItemExchangeData>& notify);
  List<Ref<net::CSItemExchangeCfgEntry>> ExchangeCfgList;
  uint32_t GetGiftExchangeCountByDangwei(uint32_t tier) const { return m_exchangeDataDic.Get(tier); }
  // Whether the exchange calls the player by a red point: he can make it, and it costs something.
  bool CheckCurEntryCanExchange(const net::CSItemExchangeCfgEntry& row) const;
  bool CheckCanGetExchange() const;

 private:
  Dict<uint32_t, uint32_t> m_exchangeDataDic;
};

class Invites {
 public:
  void SetWechatInviteCfg(const Ref<net::CSNotifyKZPInviteCfg>& notify);
  void SetWechatInviteData(const Ref<net::CSNotifyKZPInviteData>& notify);
  List<Ref<net::CSKZPInviteDailyTaskCfgEntry>> WechatInviteDailyTaskCfgList;
  List<Ref<net::CSKZPInviteProgressCfgEntry>> WechatInviteProgressCfgList;
  // None for an unknown task.
  Ref<net::CSKZPInviteDailyTaskDataEntry> GetWXInviteDailyTaskDataByTaskId(int32_t taskId) const;
  bool GetProgressAwardIsReceived(int32_t progress) const { return m_inviteProgressReceived.Contains(progress); }
  bool IsShowRedNode() const;
  int32_t Progress = 0;     // friends who came
  bool isShareMax = false;  // more don't count

 protected:
  void ForgetInvites();

 private:
  List<Ref<net::CSKZPInviteDailyTaskDataEntry>> m_inviteTasks;
  List<int32_t> m_inviteProgressReceived;
};
