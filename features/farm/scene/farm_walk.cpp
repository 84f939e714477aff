#include "client/walk/walker.h"
#include "features/battle/after/look_at_news.h"
#include "features/farm/lands/land_tap.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "proto/farm_state.h"

namespace {
constexpr uint32_t kManure = 3321;
constexpr uint64_t kFriend = 15001, kStranger = 6001;
const std::string kPage = "GameMainUI/m_rectContent/m_rectInfo/m_rectPageParent/HomePage/m_goTopUI/m_goDownNode/";
const std::string kQuick = kPage + "m_goQuickBtnNode/", kAway = kPage + "m_goNeighbourHomeNode/";

bool IsIdle() { return HomeLands().Work().Type == HomeFarmRoleNPCAnimType::None; }

bool WorksAtHome(Walker& player) {
  if (!player.Tap(kQuick + "m_btnQuickPlant") ||
      !player.Tap("HomeFarmPlantUI/Panel/m_tfPageRoot/HomeFarmPlantPage/m_btnPlant"))
    return false;
  if (!player.Until([] { return IsIdle() && HomeData().GetAllInInitStateLandList(true).empty(); })) return false;
  player.Say("The farmer has sown {0} lands.", HomeData().GetAllUnlockPlantLandList());
  QexUtil::ExcuteGM("ripen");
  if (!player.Until([] { return !HomeData().GetAllCanCollectLandList().empty(); })) return false;
  if (Walker::IsOpen("HomeFarmPlantUI") && !player.Tap("HomeFarmPlantUI/Panel/m_btnClose")) return false;
  if (!player.Tap(kQuick + "m_btnQuickCollect") || !player.Tap("GetRewardUI/m_rectBg/m_imgBg/m_btnConfirmClose"))
    return false;
  player.Say("He has harvested them all.");
  return player.TapBeside("HomeFarmLevelUpUI") && player.Until(&IsIdle);
}

bool Visits(Walker& player, uint64_t role) {
  HomeNetMgr::Instance().HomeFarmGetRolePubDataReq(role);
  return player.Until([=] { return HomeData().ShownRoleID == role; });
}

bool HelpsAFriend(Walker& player) {
  if (!Visits(player, kFriend) || !player.Tap(kAway + "m_btnQuickAssist") || !player.TapBeside("GetRewardUI"))
    return false;
  player.Say("A friend's crops have got manure.");
  return player.Until(&IsIdle);
}

// The player steals: the first time nobody sees him, then a dog holds him.
bool Steals(Walker& player) {
  QexUtil::ExcuteGM("steal_ends 0");
  if (!Visits(player, kStranger)) return false;
  const int32_t before = HomeData().TodaySelfStealCropCnt;
  for (const auto& land : HomeData().GetRoleHasCropLandEntryList(kStranger)) {
    if (!HomeData().CheckCanStealRoleCrop(kStranger, land, false)) continue;
    TapLand(land->LandID, kStranger);
    if (!player.TapBeside("GetRewardUI") || !player.Until(&IsIdle)) return false;
    player.Say("The thief has {0} crop.", HomeData().TodaySelfStealCropCnt - before);
    return true;
  }
  return false;
}
}  // namespace

// The farmer sows and harvests, the player helps a friend, steals from a stranger, and goes home.
bool Walk_farm(Walker& player) {
  for (const char* gift : {"level 9", "additem 3301 10", "additem 3321 5"}) QexUtil::ExcuteGM(gift);
  if (!player.Until([] { return ActorHelper::GetItemCountByItemId(kManure) >= 5; })) return false;
  if (!SeeWhatBattleBrought(player) || !player.TapMain(ResDef::FuncType::FUNC_TYPE_HOME)) return false;
  if (!player.Tap("HomeGiftUI/Panel/m_btnBuy")) return false;
  return WorksAtHome(player) && HelpsAFriend(player) && Steals(player) && player.Tap(kAway + "m_btnBackHome") &&
         player.Until([] { return HomeData().ShownRoleID == 0; }) &&
         player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT);
}
