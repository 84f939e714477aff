/*
 * Plays one exchange through the real windows: it gives the player the items to pay with, raises
 * the number of times and confirms. Each step must succeed before the next, and the first that
 * fails ends the walk with false.
 */
#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/welfare/welfare_data_mgr.h"

// The player makes an exchange three times at once, until the row is used up and moves to the end.
bool Walk_exchange(Walker& player) {
  QexUtil::ExcuteGM("turn 4");
  constexpr uint32_t kStamp = 3912, kTicket = 3003, kRow = 1, kTimes = 3;
  QexUtil::ExcuteGM("additem 3912 30");
  if (!player.Until([] { return ActorHelper::GetItemCountByItemId(kStamp) >= 30; })) return false;
  // Read beforehand, as the player may own some already: with 7 before, 10 are expected after
  // three times.
  const int32_t before = ActorHelper::GetItemCountByItemId(kTicket);
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_EXCHANGE_ACT) || !player.TapText("ExchangeUI", "兑换"))
    return false;
  const std::string ask = "ShopBuyGoodsUI";
  if (!player.TapText(ask, "+3") || !player.Tap(ask + "/m_rectContainer/m_goBtn/m_btnConfirm") ||
      !player.TapBeside("GetRewardUI"))
    return false;
  if (!player.Until([] { return WelfareData().GetGiftExchangeCountByDangwei(kRow) == kTimes; })) {
    return false;
  }
  // This does not wait, so the tickets must be there once the count of the row has reached 3.
  if (ActorHelper::GetItemCountByItemId(kTicket) != before + static_cast<int32_t>(kTimes)) return false;
  player.Say("Three exchanges at once use up their row.");
  return player.Tap("ExchangeUI/m_rectContent/m_btnClose");
}
