/*
 * Walks a player through the farm visits in the running game, tapping real buttons and waiting for
 * the farm data to follow. Each step returns false as soon as a tap or a wait fails, which ends
 * the whole walk. The steps rely on their order: a visit ends back at the player's own farm, where
 * the next one begins, and AsksFriends leaves its window open for MeetsStrangers.
 */
#include "client/walk/walker.h"
#include "core/service/sdk_callback.h"
#include "features/battle/after/look_at_news.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/net/qex_util.h"
#include "game/text/text_config_mgr.h"
#include "proto/farm_state.h"

namespace {
constexpr uint64_t kFriend = 15001;
constexpr const char* kVisit = "拜访";
// The player's own buttons and the button that leads back home sit under different nodes of the
// same page, hence the two paths.
const std::string kPage = "GameMainUI/m_rectContent/m_rectInfo/m_rectPageParent/HomePage/m_goTopUI/m_goDownNode/",
                  kButtons = kPage + "m_goSelfHomeNode/Buttons/";

// Waits instead of looking once, since the shown farm changes some time after the tap. Role 0
// means the player's own farm.
bool IsAt(Walker& player, uint64_t role) {
  return player.Until([=] { return HomeData().ShownRoleID == role; });
}
bool GoesHome(Walker& player) {
  return player.Tap(kPage + "m_goNeighbourHomeNode/m_btnBackHome") && IsAt(player, 0);
}

// Any friend will do here, so the step waits for a role other than 0 and not for a certain one.
bool AnswersAFriend(Walker& player) {
  if (!player.Tap(kButtons + "m_btnAssistInvitation") || !player.TapText("HomeFriendHelpInvitationUI", kVisit) ||
      !player.Until([] { return HomeData().ShownRoleID != 0; })) {
    return false;
  }
  player.Say("A friend has asked for help; the player is there.");
  return GoesHome(player);
}
bool ThanksForALike(Walker& player) {
  // The tab is found by its text from the text table, so the walk follows a change of wording
  // there.
  constexpr int32_t kHelpLog = 21150155;
  if (!player.Tap(kButtons + "m_btnLog") || !player.TapText("HomeLogUI", G::R(kHelpLog)) ||
      !player.TapText("HomeLogUI", kVisit) || !IsAt(player, kFriend)) {
    return false;
  }
  player.Say("The log leads to who has liked the farm.");
  return GoesHome(player);
}
bool AsksFriends(Walker& player) {
  constexpr int32_t kAsked = 21150010;
  // The help request must show its message before the refresh is tapped. A running cooldown then
  // proves that the refresh was accepted.
  const std::string page = "HomeNeighboursUI/Panel/m_tfPageNode/HomeFriendPage/m_goBtnNode/";
  return player.Tap(kButtons + "m_btnNeighbour") && player.Tap(page + "m_btnOneKeyAssistReq") &&
         player.Read(G::R(kAsked)) && player.Tap(page + "m_btnRefresh") &&
         player.Until([] { return HomeData().GetRefreshFriendDataCDTime() > 0; });
}
// From the friends' page the player goes on to the strangers: he asks for others for nothing, and visits the first
// of them.
bool MeetsStrangers(Walker& player) {
  constexpr int32_t kStrangers = 21170058;
  if (!player.TapText("HomeNeighboursUI", G::R(kStrangers)) ||
      !player.Until([] { return !HomeData().GoodNeighboursList().empty(); })) {
    return false;
  }
  // Remembered so that new neighbours can be told from old ones: the free refresh has worked once
  // another role stands first.
  const uint64_t first = HomeData().GoodNeighboursList().front()->RoleID;
  if (!player.Tap("HomeNeighboursUI/Panel/m_tfPageNode/HomeNeighboursPage/m_btnFree") ||
      !player.Until([=] { return HomeData().GoodNeighboursList().front()->RoleID != first; })) {
    return false;
  }
  // Read before the tap, as the visit must lead to exactly this neighbour.
  const uint64_t next = HomeData().GoodNeighboursList().front()->RoleID;
  if (!player.TapText("HomeNeighboursUI", kVisit) || !IsAt(player, next)) return false;
  player.Say("Other neighbours have come, and the player stands at the fence of the first one.");
  return GoesHome(player);
}
// The player follows a card in the chat, from the fight tab.
bool FollowsACard(Walker& player) {
  const std::string row =
      "FriendUI/Panel/m_tfActivityNode/FriendListPage/m_scrollFriendList/Content/FriendListItem/";
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT) || !player.TapMain(ResDef::FuncType::FUNC_TYPE_FRIEND) ||
      !player.Tap(row + "m_itemHead") ||
      !player.Tap("PlayerDetailUI/m_rectContainer/ImgBg/BottomBtn/m_btnGoHomeFarm") ||
      !player.Until([] { return HomeData().ShownRoleID != 0; })) {
    return false;
  }
  player.Say("A friend's card leads to his farm, too.");
  return GoesHome(player);
}
// The player visits a friend who wasn't there yet when the server told the farms. The back key leads home, too.
bool VisitsANewFriend(Walker& player) {
  // Asks for this one farm by its role, with the same request that the refresh button sends with
  // role 0.
  constexpr uint64_t kNew = 15021;
  HomeNetMgr::Instance().HomeFarmGetRolePubDataReq(kNew);
  if (!IsAt(player, kNew)) return false;
  SDKCallback::BackBtnClickAction();
  return IsAt(player, 0);
}
}  // namespace

// The player visits a friend who asks for help, one who likes his farm, and a stranger.
bool Walk_farm_visits(Walker& player) {
  // The level comes first, and the wait makes sure that the friend's farm is known as unlocked
  // before the home page opens. The gift window must be closed to reach the buttons beneath it.
  QexUtil::ExcuteGM("level 9");
  if (!player.Until([] { return HomeData().IsFriendFarmUnlock(kFriend); }) || !SeeWhatBattleBrought(player) ||
      !player.TapMain(ResDef::FuncType::FUNC_TYPE_HOME) || !player.Tap("HomeGiftUI/Panel/m_btnClose")) {
    return false;
  }
  return AnswersAFriend(player) && ThanksForALike(player) && AsksFriends(player) && MeetsStrangers(player) &&
         FollowsACard(player) && VisitsANewFriend(player) && player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT);
}
