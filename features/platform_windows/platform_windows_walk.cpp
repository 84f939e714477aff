/*
 * Opens the platform's windows one after another, takes what they offer and closes them. Open asks
 * for a window by name and waits until it is there; Earns builds on it and also compares the
 * diamonds before and after. A step that fails ends the walk with false.
 */
#include "client/walk/walker.h"
#include "core/service/upcalls.h"
#include "features/platform_windows/platform_data.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"

namespace {
bool Open(Walker& player, const char* window) {
  return Upcall<IUiUpcalls>().ShowWindow(window, false, {}) &&
         player.Until([&] { return Walker::IsOpen(window); });
}

// The deed, then its reward, which comes only once.
bool Earns(Walker& player, const std::string& window) {
  // Read before the window opens, so that the wait below measures this reward alone.
  uint32_t before = CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_DIAMOND);
  const std::string panel = window + "/Panel/";
  return Open(player, window.c_str()) && player.Tap(panel + "Buttons/m_btnGo") &&
         player.Tap(panel + "Buttons/m_btnGet") && player.TapBeside("GetRewardUI") && player.Until([&] {
           // The sum must match exactly: from 200 diamonds only 250 ends the wait, neither 200 nor
           // 300.
           return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_DIAMOND) == before + 50;
         }) &&
         player.Tap(panel + "m_btnClose");
}
}  // namespace

// Rewards for a shortcut and the sidebar, a review, help, and a survey.
bool Walk_platform_windows(Walker& player) {
  for (const char* window : {"DySideBarUI", "DyCreateShortcutUI"}) {
    if (!Earns(player, window)) return false;
  }
  player.Say("The platform's rewards are taken.");
  if (!Open(player, "PingLunActUI") || !player.Tap("PingLunActUI/Panel/Buttons/m_btnGo") ||
      !player.TapBeside("GetRewardUI"))
    return false;
  // Nothing is tapped to close the review window; it has to go by itself before the next one is
  // opened.
  if (!player.Until([] { return !Walker::IsOpen("PingLunActUI"); }) || !Open(player, "CustomerServiceUI") ||
      !player.TapBeside("CustomerServiceUI"))
    return false;
  GameEvent::Get<IWelfareUI>().ShowQuestionUI();
  player.Say("A review was rewarded; somebody would help, and has questions.");
  return player.Tap("QuestionnaireUI/Bg/m_btnClose");
}
