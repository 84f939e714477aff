#include "client/walk/walker.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "ui/window/open_window.h"

namespace {
bool Open(Walker& player, const char* window) {
  return OpenWindow(window) && player.Until([&] { return Walker::IsOpen(window); });
}

// The player does what a window rewards, then gets the reward, which comes only once.
bool Earns(Walker& player, ResDef::FuncType button, const std::string& window) {
  uint32_t before = CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_DIAMOND);
  const std::string panel = window + "/Panel/";
  return player.TapMain(button) && player.Tap(panel + "Buttons/m_btnGo") &&
         player.Tap(panel + "Buttons/m_btnGet") && player.TapBeside("GetRewardUI") && player.Until([&] {
           return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_DIAMOND) == before + 50;
         }) &&
         player.Tap(panel + "m_btnClose");
}
}  // namespace

// The player gets rewards for a shortcut, for the sidebar and for a review, asks for help, and answers a survey.
bool Walk_platform_windows(Walker& player) {
  QexUtil::ExcuteGM("openfunc 616 905 906 910");
  using enum ResDef::FuncType;
  for (const char* line : {"race 0", "openact 16", "openact 97", "charge 1"}) QexUtil::ExcuteGM(line);
  player.Wait(0.5f);  // the activity's button comes into the list
  bool isPaid = Earns(player, FUNC_TYPE_DOUYIN_SIDEBAR, "DySideBarUI") &&
                Earns(player, FUNC_TYPE_DOUYIN_ADD_DESKTOP, "DyCreateShortcutUI");
  if (!isPaid) return false;
  player.Say("The platform's rewards are taken.");
  if (!Open(player, "PingLunActUI") || !player.Tap("PingLunActUI/Panel/Buttons/m_btnGo") ||
      !player.TapBeside("GetRewardUI"))
    return false;
  if (!player.Until([] { return !Walker::IsOpen("PingLunActUI"); }) || !player.TapMain(FUNC_TYPE_VIP_SERVICE) ||
      !player.TapBeside("CustomerServiceUI"))
    return false;
  player.Say("A review was rewarded; somebody would help, and has questions.");
  if (!player.TapMain(FUNC_TYPE_QUESTIONNAIRE) || !player.Tap("QuestionnaireUI/Bg/m_btnClose")) return false;
  for (const char* line : {"closeact 16", "closeact 97", "race 302"}) QexUtil::ExcuteGM(line);
  return true;
}
