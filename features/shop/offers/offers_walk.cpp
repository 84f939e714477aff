#include "client/walk/walker.h"
#include "features/battle/after/look_at_news.h"
#include "features/battle/main/battle_walk.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/qex_util.h"
#include "game/welfare/first_charge.h"
#include "game/welfare/welfare_data_mgr.h"

namespace {
// Before the first gift for a goal, the first charge pops up by itself, once: the player pays, gets the first
// day's reward, and has to wait for the next.
bool ChargesForTheFirstTime(Walker& player) {
  QexUtil::ExcuteGM("level 30");
  const auto isOpen = [] { return FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_FIRST_KJ); };
  if (!player.Until(isOpen)) return false;
  QexUtil::ExcuteGM("addmoney 3 200");
  QexUtil::ExcuteGM("reach 1");
  constexpr float kAllFunctions = 90;  // one after another says that it is new
  if (!player.Until([] { return Walker::IsOpen("FirstChargeUI"); }, kAllFunctions)) return false;
  const auto tier = [] { return FirstChargeOffer().GetChargeData(1); };
  if (!player.Tap("FirstChargeUI/m_rectContainer/m_itemCharge/m_btnPay")) return false;
  if (!player.Until([&] { return tier()->IsActivate(); })) return false;
  if (!player.Tap("FirstChargeUI/m_rectContainer/m_itemCharge/m_btnClaim") ||
      !player.Tap("DrawPlantDisplayPlantUI/m_btnNext") || !player.TapBeside("GetRewardUI")) {
    return false;
  }
  player.Say("He has paid for the first time, and has the first of three rewards.");
  return player.Until([&] { return !tier()->IsCanGet(); }) &&
         player.Tap("FirstChargeUI/m_rectContainer/m_btnClose");
}

// Gifts pop up one after another; those that the player doesn't buy stay behind their button.
bool BuysAGift(Walker& player) {
  const auto& gifts = WelfareData();
  QexUtil::ExcuteGM("reach 2");
  if (!player.Tap("TargetGiftUI/Content/Panel/m_btnBuy") || !player.TapBeside("GetRewardUI")) return false;
  if (!player.Until([&] { return !gifts.CheckTargetGiftValid(1) && gifts.CheckTargetGiftValid(2); })) return false;
  player.Say("One gift is bought, the next one follows in its place.");
  return player.Tap("TargetGiftUI/m_btnEmptyClose") &&
         player.Until([] { return !Walker::IsOpen("TargetGiftUI"); });
}

// The player loses a chapter, and gets another offer.
bool IsConsoled(Walker& player) {
  QexUtil::ExcuteGM("chapter 3");
  return SeeWhatBattleBrought(player) && BeginBattle(player) && Lose(player) &&
         player.Tap("TargetFailureGiftUI/Content/Panel/m_btnBuy") && player.TapBeside("GetRewardUI") &&
         SeeWhatBattleBrought(player);
}
}  // namespace

bool Walk_offers(Walker& player) {
  return ChargesForTheFirstTime(player) && BuysAGift(player) && IsConsoled(player);
}
