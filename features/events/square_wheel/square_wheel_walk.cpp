/*
 * Plays the wheel as a player would: looks at it too early, takes the free turn, buys ten more,
 * lets one run out behind the shop, and spends a stone. Each step returns false at the first thing
 * that fails, which ends the walk. The steps must keep their order, since they build on each
 * other's counts: 1, 11 and 12 turns in all, and 12 stones before the purchase.
 */
#include "client/walk/walker.h"
#include "config/rows/player_level.h"
#include "features/events/square_wheel/square_turn_table_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"
#include "proto/square_turntable.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

namespace {
const std::string kWindow = "SquareTurnTableUI/m_rectContent/";
const std::string kPage = kWindow + "m_tfActivityNodeContent/SquareTurnTablePage/";
uint32_t Stones() { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_SQUARE_SHIXIN); }
constexpr uint32_t kTicket = 3821;
bool CloseRewards(Walker& player) { return player.TapBeside("GetRewardUI"); }

// The player looks at the wheel before the server tells what is on it.
bool ComesEarly(Walker& player) {
  // With nothing stored the window can't build its pages. The command below brings the data while
  // the window is open, and the page must then appear by itself.
  Wheel().Forget();
  const Handle<UIWindow> window = OpenWindow("SquareTurnTableUI");
  const auto hasPage = [&] { return window->m_go->FindBelow("SquareTurnTablePage") != nullptr; };
  if (hasPage()) return false;
  QexUtil::ExcuteGM("openact 126");
  return player.Until(hasPage) && player.Tap(kWindow + "m_btnClose");
}

// Seven tickets are missing: the player doesn't want to pay diamonds for them, then does.
bool TurnsTenTimes(Walker& player) {
  QexUtil::ExcuteGM("addmoney 3 1000");
  QexUtil::ExcuteGM("additem 3821 3");
  if (!player.Until([] { return ActorHelper::GetItemCountByItemId(kTicket) == 3; })) return false;
  for (int32_t answer : {texts::kCancel, texts::kOk}) {
    // The count must still be 1, from the free turn: the question about diamonds comes before
    // anything is turned. After the refusal the second round must find the same state.
    if (!player.Tap(kPage + "m_itemButtons/m_itemMany") || Wheel().Data->TotalTurnCnt != 1 ||
        !player.TapText("ButtonTipTitleConfirmUI", G::R(answer)))
      return false;
    player.Wait(0.7f);  // the button takes no second tap at once
  }
  // The first press ends the run.
  return player.Until([] { return Wheel().Data->TotalTurnCnt == 11; }) && player.Tap(kWindow + "m_btnClose") &&
         CloseRewards(player) && player.Until([] { return Stones() == 11; });
}
// The player looks at the shop until the wheel has stopped.
bool TurnsUnseen(Walker& player) {
  QexUtil::ExcuteGM("additem 3821 1");
  // Waits for the ticket to arrive, or the press would ask for diamonds again.
  return player.Until([] { return ActorHelper::GetItemCountByItemId(kTicket) == 1; }) &&
         player.Tap(kPage + "m_itemButtons/m_itemOne") &&
         player.Until([] { return Wheel().Data->TotalTurnCnt == 12; }) &&
         player.TapText("SquareTurnTableUI", "石心商店") && CloseRewards(player) && Stones() == 12;
}
bool Buys(Walker& player) {
  const Node* goods = UISys::Mgr()
                          .GetUIWindowByType("SquareTurnTableUI")
                          ->m_go->FindBelow("m_scrollReward")
                          ->FindBelow("m_tfContent");
  // Taps the eighth entry, which costs one stone: 12 before, 11 after.
  return player.Tap(*goods->Children()[7]->FindBelow("m_btnBuy")) &&
         player.TapText("ButtonTipTitleConfirmUI", G::R(texts::kOk)) && CloseRewards(player) &&
         player.Until([] { return Stones() == 11; });
}
}  // namespace

bool Walk_square_wheel(Walker& player) {
  QexUtil::ExcuteGM("turn 5");
  if (!ComesEarly(player)) return false;
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_XIANJUNBAOKU)) return false;
  if (!player.Tap(kPage + "m_itemButtons/m_itemOne") || !CloseRewards(player)) return false;
  player.Say("The free turn has won something.");
  if (!TurnsTenTimes(player)) return false;
  player.Say("Ten turns more, with diamonds for the missing tickets.");
  return TurnsUnseen(player) && Buys(player) && player.Tap(kWindow + "m_btnClose");
}
