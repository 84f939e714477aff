#include "client/walk/walker.h"
#include "features/battle/after/look_at_news.h"
#include "features/challenges/team_invites/open_invitations.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/qex_util.h"
#include "game/team/team_sys.h"
#include "game/text/text_config_mgr.h"

namespace {
using ResDef::FuncType;
const std::string kRoom = "TeamworkUI/m_rectContainer/",
                  kFree = kRoom + "m_tfPlayerNode/m_itemPlayer[1]/m_goFree/", kTips = "MainInviteTipUI/";

bool HasPartner() { return Team().IsCurRoomHasOtherPlayers(); }
bool Parts(Walker& player) {
  return player.Tap(kRoom + "m_itemButtons/m_goCaptainBtnGroup/m_btnDisband") &&
         player.TapText("ButtonTipTitleConfirmUI", G::R(texts::kOk)) &&
         player.Until([] { return !HasPartner() && !Walker::IsOpen("TeamworkUI"); });
}

bool RefusesMoss(Walker& player) {
  QexUtil::ExcuteGM("invites 15002");
  if (!OpenInvitations(player) ||
      !player.Tap(kTips + "m_goPanel/m_scrollInvites/Content/MainInvitePlayerItem/m_btnNo"))
    return false;
  player.Say("Moss has invited the player, who has no time.");
  return player.Until([] { return !Walker::IsOpen("MainInviteTipUI"); });
}
bool InvitesSomebody(Walker& player) {
  if (!player.TapMain(FuncType::FUNC_TYPE_TEAM_WORK) || !player.Tap(kFree + "m_btnInvite") ||
      !player.TapText("InviteFriendUI", G::R(20360116)) || !player.TapText("InviteFriendUI", G::R(20360115)) ||
      !player.Until(&HasPartner)) {
    return false;
  }
  player.Say("Somebody from nearby has come.");
  return player.Until([] { return !Walker::IsOpen("InviteFriendUI"); }) && Parts(player);
}
bool IsFound(Walker& player) {
  QexUtil::ExcuteGM("nomatch");
  if (!player.TapMain(FuncType::FUNC_TYPE_TEAM_WORK) || !player.Tap(kFree + "Ways/m_btnMatch") ||
      !player.Tap("TeamMatchUI/Panel/m_goMatchOverTime/m_btnReMatch") ||
      !player.Until([] { return Walker::IsOpen("TeamMatchSuccessUI"); })) {
    return false;
  }
  player.Say("The second search has found a partner.");
  return player.Until([] { return !Walker::IsOpen("TeamMatchSuccessUI"); }) && player.Until(&HasPartner) &&
         Parts(player);
}
}  // namespace

// An invitation is refused, another one accepted, and a partner found at the second try.
bool Walk_team_invites(Walker& player) {
  for (const char* line : {"level 20", "chapter 2"}) QexUtil::ExcuteGM(line);
  const auto isOpen = [] { return FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_TEAM_WORK); };
  return player.Until(isOpen) && SeeWhatBattleBrought(player) && RefusesMoss(player) && InvitesSomebody(player) &&
         IsFound(player);
}
