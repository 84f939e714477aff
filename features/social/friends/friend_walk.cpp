#include "client/walk/walker.h"
#include "game/friends/friend_mgr.h"
#include "game/text/text_config_mgr.h"

namespace {
bool LooksAtAFriend(Walker& player) {
  return player.Tap(
             "FriendUI/Panel/m_tfActivityNode/FriendListPage/m_scrollFriendList/Content/FriendListItem/"
             "m_itemHead") &&
         player.Tap("PlayerDetailUI/m_rectContainer/ImgBg/m_btnClose");
}

bool ExchangeStamina(Walker& player) {
  constexpr int32_t kGiven = 20160029, kReceived = 20160028;
  return player.Tap("FriendUI/Panel/m_tfActivityNode/FriendListPage/m_btnOneKeyGive") &&
         player.Read(G::R(kGiven)) &&
         player.Tap("FriendUI/Panel/m_tfActivityNode/FriendListPage/m_btnReceiveTiLi") &&
         player.Tap("FriendTiLiPage/Panel/m_btnOneKeyReceive") && player.Read(G::R(kReceived)) &&
         player.Tap("FriendTiLiPage/Panel/m_btnClose");
}
}  // namespace

// The player looks at a friend, gives and receives stamina, answers an application, and finds a new friend.
bool Walk_friend(Walker& player) {
  const FriendMgr& friends = FriendMgr::Instance();
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_FRIEND) || !LooksAtAFriend(player) || !ExchangeStamina(player)) {
    return false;
  }
  int32_t before = friends.GetFriendListData().Count();
  bool isAsked = player.Tap("FriendUI/Panel/m_tfTabNode/m_itemTab[1]") &&
                 player.Tap("FriendUI/Panel/m_tfActivityNode/FriendApplyPage/m_btnAcceptAll");
  if (!isAsked || !player.Until([&] { return friends.GetFriendListData().Count() > before; })) return false;
  player.Say("Stamina is exchanged; the player has {0} friends now.", friends.GetFriendListData().Count());
  return player.Tap("FriendUI/Panel/m_btnClose");
}
