// Offers for a time, which the server makes when the player has reached a goal. New ones wait in a queue: each
// pops up by itself once, after a battle.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"

namespace net {
struct CSNotifyKJSucc;
struct CSNotifyTargetGiftData;
struct CSTargetGiftEntry;
}  // namespace net

class TargetGifts {
 public:
  using Gift = Ref<net::CSTargetGiftEntry>;

  void UpdateTargetGiftData(const Ref<net::CSNotifyTargetGiftData>& notify);
  // What was bought with money is shown as a reward.
  void OnKJSucc(Ref<net::CSNotifyKJSucc> paid);

  Gift GetTargetGiftEntry(uint32_t giftId) const;  // none for an unknown one
  // Whether the gift's goal is reached, it isn't bought, and its time isn't over.
  bool CheckTargetGiftValid(uint32_t giftId) const;
  // Gifts of type 2 stay in the shop when they are bought.
  bool CheckTargetGiftValidForShop(uint32_t giftId) const;

  // Those that can be bought now: new ones first. Some types aren't shown on the main screen.
  List<Gift> GetLastestValidTargetGiftUIEntryList(bool onlyOfMainScreen) const;
  Gift GetLastestValidTargetGiftUIEntry() const;                 // of the main screen, the one that ends first
  List<Gift> GetTargetGiftEntryListByType(uint32_t type) const;  // not bought; also those to come, or over

  // The player has looked at the gift.
  void SetTargetGiftCheck(uint32_t giftId) { m_targetGiftRedPointDic.Add(giftId, true); }
  bool IsTargetGiftNew(uint32_t giftId) const { return !m_targetGiftRedPointDic.Contains(giftId); }
  bool CheckTargetGiftRedPoint() const;

  // Whether gifts wait that pop up by themselves. Of one type only the first does.
  bool HasToBeShowTargetGiftUI() const { return !m_targetGiftUIToBeShow.empty(); }
  Gift TryDequeueToBeShowTargetGiftEntry();

 protected:
  void ForgetTargetGifts();

 private:
  void CheckChangeType(const net::CSNotifyTargetGiftData& news);
  bool IsNewlyReached(const net::CSTargetGiftEntry& gift) const;
  void ClearInvaildTargetGiftData();

  List<Gift> m_targetGifts;
  uint32_t m_maxReachTime = 0;
  List<uint32_t> m_targetGiftUIToBeShow;
  Dict<uint32_t, bool> m_targetGiftAutoShowDic;  // by type
  Dict<uint32_t, bool> m_targetGiftRedPointDic;  // gifts that the player has looked at
};
