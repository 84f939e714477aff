#include "client/walk/walker.h"
#include "features/social/mail/mail_data_mgr.h"
#include "game/net/game_client.h"
#include "game/net/qex_util.h"
#include "game/text/text_config_mgr.h"

namespace {
constexpr const char* kFirstMail = "MailUI/m_rectContainer/m_goMailList/Mails/m_tfMailRoot/MailItem";
constexpr const char* kTake = "MailContentUI/Panel/m_goReward/m_btnReceive";

// The connection breaks as the player taps: he reads why nothing happens, and can tap again.
bool LosesTheConnection(Walker& player) {
  constexpr int32_t kConnectionLost = 20020020;
  QexUtil::ExcuteGM("close");
  return player.Read(G::R(kConnectionLost)) && player.Until([] { return GameClient::Instance().IsEntered(); });
}
}  // namespace

// A mail is read and its reward taken, though the connection breaks; then all others.
bool Walk_mail(Walker& player) {
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_MAIL) || !player.Tap(kFirstMail)) return false;
  if (!player.Until([] { return Walker::IsOpen("MailContentUI"); })) return false;
  player.Say("A mail is open; the connection breaks.");
  if (!LosesTheConnection(player) || !player.Tap(kTake) || !player.TapBeside("GetRewardUI")) return false;
  player.Say("Its reward is taken.");
  if (!player.Tap("MailUI/m_rectContainer/m_goMailList/m_btnReceiveAll") || !player.TapBeside("GetRewardUI"))
    return false;
  int32_t before = MailDataMgr::Instance().GetMailList().Count();
  if (!player.Tap("MailUI/m_rectContainer/m_goMailList/m_btnDeleteAll")) return false;
  player.Say("All rewards are taken, {0} mails removed.", before - MailDataMgr::Instance().GetMailList().Count());
  return player.Tap("MailUI/m_rectContainer/m_btnBack");
}
