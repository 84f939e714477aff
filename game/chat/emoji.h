// The emoji that the player owns and wears, and those that players send each other in a battle.
#pragma once

#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSBattleZoneNotifyGif;
struct CSBattleZoneNotifyGifData;
struct CSBattleZoneSendGifRes;
struct CSNotifyEmojiData;
struct CSNotifyUsingEmojiData;
}  // namespace net

class EmojiNetMgr : public DataCenterModule<EmojiNetMgr> {
 public:
  void Init() override;

 private:
  void NotifyEmojiData(const Ref<net::CSNotifyEmojiData>& notify);
  void NotifyUsingEmojiData(const Ref<net::CSNotifyUsingEmojiData>& notify);
};

class BattleEmojiDataMgr : public BaseLogicSys<BattleEmojiDataMgr> {
 public:
  void OnRoleLogout() override { m_unlockEmjioList.clear(); }
  void UpdataUnlockEmjioList(const Ref<net::CSBattleZoneNotifyGifData>& data);
  bool IsUnlocked(uint32_t gifId) const { return m_unlockEmjioList.Contains(gifId); }

 private:
  List<uint32_t> m_unlockEmjioList;
};

class BattleEmojiNetMgr : public DataCenterModule<BattleEmojiNetMgr> {
 public:
  void Init() override;
  void SendBattleEmojiGifReq(int32_t gifID);

 private:
  void HandBattleEmojiGifRes(const Ref<net::CSBattleZoneSendGifRes>& reply);
  void NotifyBattleEmojiTriggerRes(const Ref<net::CSBattleZoneNotifyGif>& notify);

  int32_t m_sentGif = 0;
};
