/*
 * Passes calls from the shell on to the managers of the features that can answer them. It keeps no
 * state: managers and the current player are looked up at the moment of the call. Most methods are
 * a single step; those for login and logout go through several managers in a fixed order.
 */
#include "program/game_features.h"

#include "client/battle/control/battle_net_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "features/mail/mail_data_mgr.h"
#include "game/chat/chat_sys.h"
#include "game/friends/friend_mgr.h"
#include "game/friends/friend_net_msg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/later/later_features.h"
#include "game/player/current_player.h"
#include "game/player/player_parts.h"
#include "ui/item_source/get_item_tips_ui.h"
#include "ui/window/ui_sys.h"

bool GameFeatures::IsInBattle() { return BattleSys::Instance().IsRunningBattle(); }
void GameFeatures::LeaveBattle() { BattleSys::Instance().LeaveBattle({}); }
void GameFeatures::StartChapter(int32_t chapterId) { BattleNetMgr::Instance().StartChapterReq({.id = chapterId}); }
// Outside a battle this does nothing, and the jump is dropped with it. LeaveBattle above has no
// such check and leaves with the default options.
void GameFeatures::LeaveBattleResult(uint32_t jumpId) {
  if (!IsInBattle()) return;
  BattleSys::Instance().LeaveBattle(
      {.jumpToMain = true, .canResetRelay = false, .jumpId = static_cast<int32_t>(jumpId)});
}

// None of these five stands in the lists of GameSystems() or GameModules(), so they get their Init
// from here and not by being listed.
void GameFeatures::InitOther() {
  BattleNetMgr::Instance().Init();
  AdDataMgr::Instance().Init();
  ShareDataMgr::Instance().Init();
  BindPhoneDataMgr::Instance().Init();
  ActorAttrDataMgr::Instance().Init();
}

void GameFeatures::OnLoginData() {
  HeadDataMgr::Instance().OnLoginData();
  FuncOpenMgr::Instance().ReqFuncOpenData();
  FriendMgr::Instance().OnLoginData();
  ShopDataMgr::Instance().OnLoginData();
  SaveDiscountsDataMgr::Instance().OnLoginData();
}

// Some of these have had their turn among the modules: what the others did meanwhile may have filled them again.
void GameFeatures::OnRoleLogout() {
  // ShopDataMgr, MailDataMgr and ImmortalCelebrationDataMgr are modules as well, and
  // PlayerRankDataMgr is a system, so their OnRoleLogout has to bear being called when there is
  // nothing left to forget.
  ShopDataMgr::Instance().OnRoleLogout();
  MailDataMgr::Instance().OnRoleLogout();
  PlayerRankDataMgr::Instance().OnRoleLogout();
  ImageLoaderMgr::Instance().ClearData();
  AdDataMgr::Instance().OnRoleLogout();
  BindPhoneDataMgr::Instance().OnRoleLogout();
  ImmortalCelebrationDataMgr::Instance().OnRoleLogout();
  NewItemSaveDataMgr::Instance().ClearTempList();
  UIJumpMgr::Instance().CancelTimer();
}

void GameFeatures::OnPlayerAttrChange() {
  // Without a player there are no plants to update. The pets have a manager of their own and are
  // updated either way.
  if (CurPlayer()) CurPlayer()->PlantDataMgr->UpdatePlantAttrData();
  PetDataMgr::Instance().UpdatePetAttrData();
}

void GameFeatures::UpdateBuyBoxData(const Ref<net::CSBuyBoxData>& data) {
  ShopDataMgr::Instance().UpdateBuyBoxData(data);
}

void GameFeatures::ResendWatchedAdvert() { AdDataMgr::Instance().DoResendFinWatchAD(); }

void GameFeatures::SelectChapter(int32_t chapterId) {
  SelectChapterDataMgr::Instance().ChangeSelectChpater(chapterId, true);
}

void GameFeatures::EnterTeamRoom(int32_t playType) {
  TeamSys::Instance().TryEnterTeamRoomByTeamPlayType(playType);
}

void GameFeatures::SetTeamUnprepared() { TeamSys::Instance().SetTeamMatePlayerUnPrepare(); }
bool GameFeatures::HasMonthCard(int32_t type) { return MonthlyCardDataMgr::Instance().HaveBuyYueKa(type); }

bool GameFeatures::HasLeague() { return LeagueDataMgr::Instance().HaveOwnLeagueData(); }

void GameFeatures::MarkStyleViewed() { HeadDataMgr::Instance().IsStyleBtnRedViewedOnce = true; }

void GameFeatures::ShowItemSources(uint32_t itemId, int32_t count, Delegate<void()> onClose) {
  UISys::Mgr().ShowWindowAsync<GetItemTipsUI>(
      [&](Handle<GetItemTipsUI> window) { window->Initdata(itemId, count, onClose); });
}
void GameFeatures::ShowShengWuSources(uint32_t shengWuId, int32_t chips, Delegate<void()> onClose) {
  UISys::Mgr().ShowWindowAsync<GetItemTipsUI>(
      [&](Handle<GetItemTipsUI> window) { window->InitShengWuData(shengWuId, chips, onClose); });
}

bool GameFeatures::HasUnreadChat(uint64_t roleId) { return ChatSys::Instance().HasUnReadPrivateChatData(roleId); }
bool GameFeatures::IsFriend(uint64_t roleId) { return FriendMgr::Instance().IsFriend(roleId); }
// Changes go out through FriendNetMsgMgr while IsFriend reads from FriendMgr, and nothing here
// brings the two into line after a request.
void GameFeatures::AddFriend(uint64_t roleId) { FriendNetMsgMgr::Instance().FriendAddReq(roleId); }
void GameFeatures::DeleteFriend(uint64_t roleId) { FriendNetMsgMgr::Instance().SendDeleteFriendReq({roleId}); }
void GameFeatures::BlockPlayer(uint64_t roleId) { FriendNetMsgMgr::Instance().SetFriendBlackReq(roleId); }
