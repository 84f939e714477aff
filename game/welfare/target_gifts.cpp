/*
 * Holds the gifts that the player can buy for reaching goals and answers which are valid, new or
 * due to pop up. A notice is first compared with the list held so far, which fills the queue of
 * gifts to pop up, and then replaces that list. The queue holds only ids, so a gift is looked up
 * again when it is its turn and may have been bought or be over by then. Time left is worked out
 * from the server's clock at each call.
 */
#include "game/welfare/target_gifts.h"

#include "config/rows/shop.h"
#include "game/event/ICommUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/shop/shop_net_mgr.h"
#include "game/tables/shop_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/recharge.h"

namespace {
constexpr int64_t kForEver = std::numeric_limits<int64_t>::max();

int64_t SecondsLeft(const net::CSTargetGiftEntry& gift) {
  if (gift.DelayTime <= 0) return kForEver;
  // Added in 64 bits, so that a late ReachTime plus a long delay can't overflow. A gift reached at
  // 1000 with a delay of 60 has 1 second left at 1059 and none at 1060, when it is over.
  return int64_t{gift.ReachTime} + gift.DelayTime - TimeUtil::GetServerSeconds();
}
bool IsValid(const net::CSTargetGiftEntry& gift) {
  return gift.ReachTime != 0 && gift.BuyTime == 0 && SecondsLeft(gift) > 0;
}
bool IsOnMainScreen(const net::CSTargetGiftEntry& gift) {
  const auto row = ShopConfigMgr::Instance().GetTargetGiftShowLogicConfig(gift.Type);
  return row && row->IsDisplayedInMain != 0;
}
}  // namespace

void TargetGifts::UpdateTargetGiftData(const Ref<net::CSNotifyTargetGiftData>& notify) {
  // Must run before the list is replaced: IsNewlyReached looks ids up in the old list, and in the
  // new one it would find them all.
  CheckChangeType(*notify);
  m_targetGifts = Entries(notify->TargetGiftList, notify->TypeCnt);
  GameEvent::Get<IWelfareUI>().TargetGiftDataChange();
}

// Gifts that the player has reached since the login pop up by themselves.
void TargetGifts::CheckChangeType(const net::CSNotifyTargetGiftData& news) {
  const bool isLogin = news.IsLogIn != 0;
  // The mark is raised in a local and stored after the loop, so that gifts of one notice don't
  // shut each other out. With a mark of 50, gifts reached at 90 and then 70 both count.
  uint32_t newest = m_maxReachTime;
  for (const Gift& gift : Entries(news.TargetGiftList, news.TypeCnt)) {
    if (!isLogin && !IsNewlyReached(*gift)) continue;
    newest = std::max(newest, gift->ReachTime);
    // A login notice only moves the mark; what was reached before it doesn't pop up.
    if (isLogin || m_targetGiftUIToBeShow.Contains(gift->GiftID)) continue;
    m_targetGiftUIToBeShow.push_back(gift->GiftID);
    m_targetGiftAutoShowDic[gift->Type] = true;
  }
  m_maxReachTime = newest;
}
bool TargetGifts::IsNewlyReached(const net::CSTargetGiftEntry& gift) const {
  // Equal times count too, since two goals can be reached in the same second. The lookup then
  // keeps out a gift that is known already.
  return gift.ReachTime != 0 && gift.ReachTime >= m_maxReachTime && gift.BuyTime == 0 &&
         !GetTargetGiftEntry(gift.GiftID);
}

// Several gifts may be the same goods. Then it is the one that he has chosen last, or one that he hasn't had yet:
// since he has paid, he may have chosen others or logged in again.
void TargetGifts::OnKJSucc(Ref<net::CSNotifyKJSucc> paid) {
  if (paid->GoodID == 0) return;  // gifts for the game's own currencies have no goods either
  // Tuples compare from the left: the right goods outweigh the last choice, and that outweighs not
  // being bought yet.
  const auto rank = [&](const Gift& gift) {
    return std::tuple(gift->GoodID == paid->GoodID, gift->GiftID == ShopNetMgr::Instance().LastMoneyBuyGiftID,
                      gift->BuyTime == 0);
  };
  const auto bought = std::ranges::max_element(m_targetGifts, {}, rank);
  // If even the best match has other goods, no gift has the paid ones, and the purchase was
  // something else.
  if (bought == m_targetGifts.end() || (*bought)->GoodID != paid->GoodID) return;
  GameEvent::Get<ICommUI>().ShowGetRewardUI((*bought)->BootyList);
}

TargetGifts::Gift TargetGifts::GetTargetGiftEntry(uint32_t giftId) const {
  for (const Gift& gift : m_targetGifts) {
    if (gift->GiftID == giftId) return gift;
  }
  return nullptr;
}
bool TargetGifts::CheckTargetGiftValid(uint32_t giftId) const {
  const Gift gift = GetTargetGiftEntry(giftId);
  return gift && IsValid(*gift);
}
bool TargetGifts::CheckTargetGiftValidForShop(uint32_t giftId) const {
  const Gift gift = GetTargetGiftEntry(giftId);
  constexpr auto kStays = static_cast<uint32_t>(net::TargetGiftType::TARGET_GIFT_TYPE_CHAPTER);
  return gift && gift->ReachTime != 0 && SecondsLeft(*gift) > 0 && (gift->BuyTime == 0 || gift->Type == kStays);
}

List<TargetGifts::Gift> TargetGifts::GetLastestValidTargetGiftUIEntryList(bool onlyOfMainScreen) const {
  List<Gift> gifts;
  for (const Gift& gift : m_targetGifts) {
    if (IsValid(*gift) && (!onlyOfMainScreen || IsOnMainScreen(*gift))) gifts.push_back(gift);
  }
  // Sorted downwards, so new gifts come first, then those reached later. The id settles equal
  // times and makes the order definite.
  std::sort(gifts.begin(), gifts.end(), [this](const Gift& a, const Gift& b) {
    const auto rank = [this](const Gift& gift) {
      return std::tuple(IsTargetGiftNew(gift->GiftID), gift->ReachTime, gift->GiftID);
    };
    return rank(a) > rank(b);
  });
  return gifts;
}
TargetGifts::Gift TargetGifts::GetLastestValidTargetGiftUIEntry() const {
  const List<Gift> gifts = GetLastestValidTargetGiftUIEntryList(true);
  // Gifts without an end count as kForEver and are chosen only if none has a time limit.
  const auto first = std::min_element(
      gifts.begin(), gifts.end(), [](const Gift& a, const Gift& b) { return SecondsLeft(*a) < SecondsLeft(*b); });
  return first == gifts.end() ? nullptr : *first;
}
List<TargetGifts::Gift> TargetGifts::GetTargetGiftEntryListByType(uint32_t type) const {
  List<Gift> gifts;
  for (const Gift& gift : m_targetGifts) {
    if (gift->Type == type && gift->BuyTime == 0) gifts.push_back(gift);
  }
  return gifts;
}
bool TargetGifts::CheckTargetGiftRedPoint() const {
  // New ones come first.
  const List<Gift> gifts = GetLastestValidTargetGiftUIEntryList(true);
  return !gifts.empty() && IsTargetGiftNew(gifts.front()->GiftID);
}

void TargetGifts::ClearInvaildTargetGiftData() {
  std::erase_if(m_targetGiftUIToBeShow, [this](uint32_t giftId) { return !CheckTargetGiftValid(giftId); });
}
// The type that was reached first comes first, and with its first gift all others of it are done.
TargetGifts::Gift TargetGifts::TryDequeueToBeShowTargetGiftEntry() {
  // Drops gifts that were bought or ran out while they waited. It also makes sure that each id
  // left has an entry, which the lookups below use without a check.
  ClearInvaildTargetGiftData();
  if (m_targetGiftUIToBeShow.empty()) return nullptr;
  for (auto& [type, isDue] : m_targetGiftAutoShowDic) {
    if (!isDue) continue;
    isDue = false;
    const Gift gift = GetTargetGiftEntry(m_targetGiftUIToBeShow.front());
    m_targetGiftUIToBeShow.RemoveAt(0);
    std::erase_if(m_targetGiftUIToBeShow,
                  [&, type = type](uint32_t giftId) { return GetTargetGiftEntry(giftId)->Type == type; });
    return gift;
  }
  return nullptr;
}

// The looked-at marks go too, so gifts count as new again after the next login.
void TargetGifts::ForgetTargetGifts() {
  m_targetGifts.clear();
  m_maxReachTime = 0;
  m_targetGiftUIToBeShow.clear();
  m_targetGiftAutoShowDic.Clear();
  m_targetGiftRedPointDic.Clear();
}
