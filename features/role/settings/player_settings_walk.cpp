/*
 * Plays through the settings window from the head on the main screen, and checks the results in
 * the player's data, the shown texts and the saved settings. Each helper begins at the open
 * settings window and closes the small window it used, or leaves that to the game, so the next
 * helper finds its buttons. A step that fails ends the whole walk with false.
 */
#include "base/format.h"
#include "client/walk/walker.h"
#include "game/data/data_center_sys.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "game/text/text_config_mgr.h"

namespace {
const std::string kHead =
    "GameMainUI/m_rectContent/m_rectInfo/m_rectPageParent/MainLevelPage/m_itemRoleNode/m_tfHeadIcon/"
    "PlayerHeadItem/"
    "m_btnClickIcon";
const std::string kSettings = "PersonSettingUI/m_rectContainer/";
const std::string kName = "ChangePlayerInfoUI/bkg/";
constexpr int32_t kTaken = 20170026, kNotToday = 20170025, kThanks = 20170006;

// True means only that the name was confirmed, not that it was accepted; the callers check the
// answer themselves.
bool Ask(Walker& player, const std::string& name) {
  return player.Tap(kSettings + "Card/m_btnChangeName") &&
         player.Type(kName + "m_goChangeName/m_inputNode", name) && player.Tap(kName + "m_btnChangeInfo");
}
// One name is taken; the next name comes with another body. A third change has to wait for tomorrow.
bool BecomesSomebodyElse(Walker& player) {
  const RoleBodyType before = CurPlayer()->BodyType;
  if (!Ask(player, "Moss") || !player.Read(G::R(kTaken))) return false;
  // Opened anew for the second name, because the window closes after a refused attempt too.
  if (!player.Tap(kSettings + "Card/m_btnChangeName")) return false;
  if (!player.Tap(kName + (before == RoleBodyType::ROLE_BODY_MALE ? "ChangeSex/m_toggleFemale"
                                                                  : "ChangeSex/m_toggleMale")))
    return false;
  if (!player.Type(kName + "m_goChangeName/m_inputNode", "Clover") || !player.Tap(kName + "m_btnChangeInfo"))
    return false;
  // Name and body must both have arrived before the third attempt, which is meant to meet the
  // daily limit.
  if (!player.Until([=] { return CurPlayer()->roleName == "Clover" && CurPlayer()->BodyType != before; }))
    return false;
  player.Say("The player is called Clover from now on.");
  return Ask(player, "Daisy") && player.Read(G::R(kNotToday));
}
bool GetsAGift(Walker& player) {
  const std::string window = "ExChangeGiftUI/bkg/";
  // Read before the code is used, so that the gift can be checked as exactly 200 more. The code is
  // typed with a space, which the input field drops.
  const uint32_t gold = CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_GOLD);
  return player.Tap(kSettings + "m_tfBtnNode/m_btnExchange") &&
         player.Type(window + "m_goChangeName/m_inputNode", "GAR DEN") && player.Tap(window + "m_btnExchange") &&
         player.TapBeside("GetRewardUI") &&
         player.Until([=] { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_GOLD) == gold + 200; }) &&
         player.Tap(window + "m_btnClose");
}
bool TellsTheMakers(Walker& player) {
  const std::string window = "FeedBackUI/bkg/";
  return player.Tap(kSettings + "m_tfBtnNode/m_btnFeedback") &&
         player.Type(window + "m_inputField", "More flowers!") && player.Tap(window + "m_btnSend") &&
         player.Read(G::R(kThanks)) && player.Tap(window + "m_btnClose");
}
// The list of servers says how far he has come, also since he logged in.
bool FindsHisServer(Walker& player) {
  constexpr int32_t kLevel = 7;
  QexUtil::ExcuteGM(Format("level {0}", kLevel));
  // Looks up the entry of the world he is logged in to; it may be absent, which counts as not yet
  // listed.
  const auto isListed = [] {
    const auto role = WorldDir().GetAccoundSvrLoginInfo(WorldDir().LoginWorldId());
    return role && role->m_playerLevel == kLevel;
  };
  // The new level has to reach the player first. Opening the server list then loads the directory
  // again, and the second wait is for the level 7 in it.
  return player.Until([] { return CurPlayer()->Level() == kLevel; }) &&
         player.Tap(kSettings + "m_tfBtnNode/m_btnSelectServ") && player.Until(isListed) &&
         player.Tap("ServerSelectorUI/Panel/m_btnClose");
}
}  // namespace

// The player changes his name, uses a gift code, writes to the makers, finds his server, and refuses invitations
// from strangers.
bool Walk_player_settings(Walker& player) {
  if (!player.Tap(kHead)) return false;
  if (!BecomesSomebodyElse(player) || !GetsAGift(player) || !TellsTheMakers(player) || !FindsHisServer(player))
    return false;
  if (!player.TapText("PersonSettingUI", G::R(20170013))) return false;
  // This row asks the server, so the saved value is waited for instead of being read right after
  // the tap.
  if (!player.Until([] { return SavedSetting(SystemSaveData::teamInvite) == 1; })) return false;
  player.Say("Strangers can't invite him any more.");
  return player.Tap(kSettings + "m_btnClose");
}
