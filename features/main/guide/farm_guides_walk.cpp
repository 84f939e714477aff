// A farmer is called away whenever he is taught: by a friend's farm, a team's battle, a window, a ripe crop and a
// lost connection. Each time he goes on where that makes sense.
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/guide/force_guide_sys.h"
#include "client/walk/walker.h"
#include "features/battle/after/look_at_news.h"
#include "features/battle/main/battle_walk.h"
#include "features/main/guide/follow_guide.h"
#include "features/main/guide/force_guide_ctrl.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/game_client.h"
#include "game/net/qex_util.h"
#include "game/player/features.h"
#include "game/team/team_sys.h"
#include "game/team/teamwork_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/ui_sys.h"

namespace {
using ResDef::FuncType;
constexpr float kMoment = 2;
const std::string kPage = "GameMainUI/m_rectContent/m_rectInfo/m_rectPageParent/HomePage/m_goTopUI/m_goDownNode/";
const std::string kRoom = "TeamworkUI/m_rectContainer/m_itemButtons/m_goTeammaterBtnGroup/";

bool IsPassed(int32_t group) { return ForceGuideSys::Instance().CheckGuidePassByGroupID(group); }
bool IsShown(int32_t guide) { return ForceGuide().CurStep() && ForceGuide().CurStep()->GuideID == guide; }
bool Begins(Walker& player, int32_t guide) {
  const bool begins = player.Until([=] { return IsShown(guide); });
  if (!begins) player.Say("Guide {0} doesn't begin.", guide);
  return begins;
}
bool IsLeftAlone(Walker& player) {
  return !player.Until([] { return ForceGuide().IsInForceGuide(); }, kMoment);
}

// The game knows no farm, as if the player had just logged in.
bool KnowsNoFarm(Walker& player) {
  for (const char* line : {"level 20", "chapter 2"}) QexUtil::ExcuteGM(line);
  const auto isOpen = [] { return FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_TEAM_WORK); };
  if (!player.Until(isOpen) || !SeeWhatBattleBrought(player)) return false;
  ForceGuideSys::Instance().OnRoleLogout();
  QexUtil::ExcuteGM("unlearn 201 202 203");
  return player.Until([] { return IsPassed(1) && !IsPassed(201); });
}

// On a friend's farm nothing is explained.
bool VisitsAFriend(Walker& player) {
  constexpr uint64_t kFriend = 15001;
  Features().AskForFarm(kFriend);
  if (!player.Tap("HomeGiftUI/Panel/m_btnBuy") || HomeData().ShownRoleID != kFriend || !IsLeftAlone(player))
    return false;
  player.Say("A friend's farm comes first.");
  return player.Tap(kPage + "m_goNeighbourHomeNode/m_btnBackHome");
}

bool FightsBesideMoss(Walker& player) {
  QexUtil::ExcuteGM("invites");
  if (!player.Until([] { return !Team().GetAllInvites().Empty(); })) return false;
  TeamworkNetMgr::Instance().SendAcceptInvitedReq(*Team().GetAllInvites().begin()->Value);
  if (!player.Until([] { return Team().IsHasRoom(); })) return false;
  TeamworkNetMgr::Instance().SendPrepareToStartReq(true);
  if (!player.Until([] { return Walker::IsOpen("BattleMainUI") && !Walker::IsOpen("LoadingUI"); }, 120))
    return false;
  player.Say("Moss has begun a battle.");
  constexpr float kWhile = 20;
  Fight(player, kWhile);
  const auto& plants = ShownBattle().GetCurBattlePlayer()->m_plantMgr->GetAllPlantEntityList();
  if (ForceGuide().IsInForceGuide() || plants.Empty()) return false;
  BattleSys::Instance().BackToHome();
  return player.Tap(kRoom + "m_btnTmGetOut") && player.TapText("ButtonTipTitleConfirmUI", G::R(texts::kOk)) &&
         player.Until([] { return !Team().IsHasRoom() && !Walker::IsOpen("TeamworkUI"); }) &&
         SeeWhatBattleBrought(player);  // he is back on his farm
}

// The next guide waits until the player has closed the log.
bool LooksAtTheLog(Walker& player) {
  GameEvent::Get<IHomeUI>().ShowHomeLogUI();
  if (!player.Until([] { return IsPassed(201); }) || !IsLeftAlone(player)) return false;
  player.Say("A window lies over the farm.");
  UISys::Mgr().CloseWindow("HomeLogUI");
  return true;
}

// No land wants manure, so the tap harvests.
bool HasARipeCrop(Walker& player) {
  QexUtil::ExcuteGM("ripen");
  if (!player.Until([] { return IsPassed(202); })) return false;
  player.Say("The crop is ripe.");
  return true;
}

bool SkipsWithoutALine(Walker& player) {
  QexUtil::ExcuteGM("close");
  if (!player.Until([] { return !GameClient::Instance().IsEntered(); }) || !SkipGuide(player)) return false;
  player.Say("He knows the rest already; the server hears of it later.");
  return player.Until([] { return IsPassed(203); });
}
}  // namespace

bool Walk_farm_guides(Walker& player) {
  return KnowsNoFarm(player) && VisitsAFriend(player) && Begins(player, 201) && FightsBesideMoss(player) &&
         Begins(player, 201) && FollowGuide(player) && LooksAtTheLog(player) && Begins(player, 202) &&
         HasARipeCrop(player) && Begins(player, 203) && SkipsWithoutALine(player) &&
         player.TapMain(FuncType::FUNC_TYPE_FIGHT);
}
