// A captain looks at his room, and turns to a chapter that is closed. Moss comes, is urged, and they win one
// together; back in their room they part. A card in the chat brings somebody else; then Moss leads, and his guest
// follows.
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/walk/walker.h"
#include "features/battle/after/look_at_news.h"
#include "features/battle/main/battle_walk.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/qex_util.h"
#include "game/team/team_sys.h"
#include "game/team/teamwork_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/friend.h"
#include "proto/role.h"
#include "proto/team_room.h"

namespace {
using ResDef::FuncType;
const std::string kRoom = "TeamworkUI/m_rectContainer/", kButtons = kRoom + "m_itemButtons/m_goCaptainBtnGroup/";
const std::string kOther = kRoom + "m_tfPlayerNode/m_itemPlayer[1]/";
constexpr uint64_t kMoss = 15002;

// The player looks around. He can't ask anybody into a chapter that is closed.
bool LooksAround(Walker& player) {
  return player.Tap(kButtons + "m_btnChallenge") && player.Read(G::R(21001272)) &&
         player.Tap(kRoom + "Chapter/m_btnRight") && player.Tap(kOther + "m_goFree/m_btnInvite") &&
         player.Read(G::R(21001282)) && player.Tap(kRoom + "Chapter/m_btnLeft");
}
bool MeetsMoss(Walker& player) {
  auto moss = MakeRef<net::CSInviteFriendEntry>();
  moss->RoleID = kMoss;
  TeamworkNetMgr::Instance().SendInvitePlayerReq(Team().CurSelectCpInfo(), {moss},
                                                 net::InvitePlayerType::FRIEND_TYPE);
  if (!player.Until([] { return Team().IsCurRoomHasOtherPlayers(); })) return false;
  if (!player.Tap(kOther + "m_goThere/m_btnUrge") ||
      !player.Until([] { return Team().GetOther()->IsBattlePrepare == 1; }))
    return false;
  player.Say("Moss has come, and is ready.");
  return player.Tap(kOther + "m_goThere/m_btnClickInfo") &&
         player.Tap(kOther + "m_goThere/m_itemInfoBtnGroup/Buttons/m_btnInfo") &&
         player.Until([] { return Walker::IsOpen("PlayerDetailUI"); }) && player.TapBeside("PlayerDetailUI");
}
// The two fight over the relay, and see the same battle.
bool Wins(Walker& player) {
  constexpr float kLongestBattle = 600;
  if (!player.Tap(kButtons + "m_btnChallenge") ||
      !player.Until([] { return Walker::IsOpen("BattleMainUI"); }, 120))
    return false;
  Fight(player, kLongestBattle);
  if (!player.Until([] { return Walker::IsOpen("BattleResultUI"); })) return false;
  player.Say("The battle for two is over.");
  return player.Tap("BattleResultUI/m_rectContainer/m_tfBottom/More/m_btnGiveLike") &&
         player.Until([] { return Walker::IsOpen("MainGiveLikeTipsUI"); }) &&
         player.Tap("BattleResultUI/m_rectContainer/m_tfBottom/Main/m_btnBGClose") &&
         player.Until([] { return Walker::IsOpen("TeamworkUI") && !Walker::IsOpen("LoadingUI"); });
}
bool Disbands(Walker& player) {
  return player.Tap(kButtons + "m_btnDisband") && player.TapText("ButtonTipTitleConfirmUI", G::R(texts::kOk)) &&
         player.Until([] { return !Team().IsHasRoom() && !Walker::IsOpen("TeamworkUI"); });
}
// A card in the chat brings somebody whom the player didn't know.
bool Recruits(Walker& player) {
  if (!player.TapMain(FuncType::FUNC_TYPE_TEAM_WORK) ||
      !player.Tap(kOther + "m_goFree/Ways/m_btnOneClickInvite") ||
      !player.Until([] { return Team().IsCurRoomHasOtherPlayers(); }))
    return false;
  player.Say("{0} has come for a card.", Team().GetOther()->RoleBaseData->RoleName);
  return Disbands(player);
}
bool FollowsMoss(Walker& player) {
  const std::string buttons = kRoom + "m_itemButtons/m_goTeammaterBtnGroup/";
  QexUtil::ExcuteGM("invites");
  if (!player.Until([] { return !Team().GetAllInvites().Empty(); })) return false;
  TeamworkNetMgr::Instance().SendAcceptInvitedReq(*Team().GetAllInvites().begin()->Value);
  if (!player.Tap(buttons + "m_btnTmPrepare") || !player.Until([] { return Walker::IsOpen("BattleMainUI"); }, 120))
    return false;
  player.Say("Moss has begun the battle.");
  constexpr float kWhile = 20;
  Fight(player, kWhile);  // the player fights on the far side of the field, and sees it as the near one
  const auto& plants = ShownBattle().GetCurBattlePlayer()->m_plantMgr->GetAllPlantEntityList();
  player.Say("The guest has {0} plants.", plants.Count());
  if (plants.Empty()) return false;
  BattleSys::Instance().BackToHome();
  return player.Until([] { return Walker::IsOpen("TeamworkUI") && !Walker::IsOpen("LoadingUI"); }) &&
         player.Tap(buttons + "m_btnTmGetOut") && player.TapText("ButtonTipTitleConfirmUI", G::R(texts::kOk)) &&
         player.Until([] { return !Team().IsHasRoom() && !Walker::IsOpen("TeamworkUI"); });
}
}  // namespace

bool Walk_team_room(Walker& player) {
  for (const char* line : {"level 20", "chapter 2", "addmoney 1 100"}) QexUtil::ExcuteGM(line);
  const auto isOpen = [] { return FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_TEAM_WORK); };
  if (!player.Until(isOpen) || !SeeWhatBattleBrought(player) || !player.TapMain(FuncType::FUNC_TYPE_TEAM_WORK) ||
      !LooksAround(player) || !MeetsMoss(player) || !Wins(player))
    return false;
  const bool hasWon = TeamSys::GetUnlockTeamworkChapterNums().Count() > 1;
  player.Say("They have won: the next chapter is {0}.", hasWon ? "open" : "still closed");
  return hasWon && Disbands(player) && SeeWhatBattleBrought(player) && Recruits(player) && FollowsMoss(player);
}
