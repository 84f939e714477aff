#include "client/walk/walker.h"
#include "config/rows/activity.h"
#include "game/charge_ladder/lucky_lei_chong_data_mgr.h"
#include "game/net/qex_util.h"
#include "ui/window/ui_sys.h"

namespace {
// The player has charged enough for two steps, claims the first, and goes to the shop for more.
bool ClaimsOne(Walker& player) {
  constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_INDEPENDENT_LEICHONG;
  const auto& ladder = LuckyLeiChongData();
  QexUtil::ExcuteGM("charge 40");
  if (!player.Until([&] { return ladder.IsShowRedPoint(kActivity); }) ||
      !player.TapMain(ResDef::FuncType::FUNC_TYPE_INDEPENDENT_LEICHONG))
    return false;
  if (!player.TapText("LuckyLeiChongUI", "领取") || !player.TapBeside("GetRewardUI") ||
      !player.Until([&] { return ladder.GetGiftIsRwardByDangwei(kActivity, 6); }))
    return false;
  player.Say("The first reward for charging is his.");
  return player.TapText("LuckyLeiChongUI", "前往") &&
         player.Until([] { return !Walker::IsOpen("LuckyLeiChongUI") && Walker::IsOpen("QuickBuyUI"); }) &&
         player.TapBeside("QuickBuyUI");
}
}  // namespace

// Another activity makes way: the server can't tell the game of more.
bool Walk_charge_ladder(Walker& player) {
  QexUtil::ExcuteGM("openfunc 656");
  QexUtil::ExcuteGM("openact 187 7");
  player.Wait(0.5f);  // the activity's button comes into the list
  const bool isDone = ClaimsOne(player);
  QexUtil::ExcuteGM("closeact 187");
  return isDone;
}
