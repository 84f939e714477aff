/*
 * Plays the farm through the real windows against a server: sow, manure, harvest one land, then
 * raise it. A step starts when the data shows that the one before has arrived, and the first step
 * that fails ends the walk with false. The steps build on each other, as only an empty land can
 * show that it rises.
 */
#include "client/walk/walker.h"
#include "features/battle/after/look_at_news.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/home_config_mgr.h"
#include "proto/farm_state.h"

namespace {
constexpr uint32_t kCarrotSeed = 3301, kManure = 3321;
FarmLands::Land OwnLand(int32_t id) { return HomeData().GetHomeFarmLandDataById(id); }
uint32_t Coins() { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_FARM_COIN); }
// The figures at work hold up taps on lands, so the walk waits for them as well as for the data.
bool IsIdle() { return !HomeLands().IsRoleAnimPlaying(); }

}  // namespace

// All lands are sown at once and get manure; then one land rises by a level.
bool Walk_farm_lands(Walker& player) {
  for (const char* gift : {"level 9", "additem 3301 10", "additem 3321 5", "addmoney 20 500"}) {
    QexUtil::ExcuteGM(gift);
  }
  // Both the bag and the lands must have arrived: OwnLand(1) is read without a check from here on.
  if (!player.Until([] { return ActorHelper::GetItemCountByItemId(kManure) >= 5 && OwnLand(1); })) return false;
  if (!SeeWhatBattleBrought(player) || !player.TapMain(ResDef::FuncType::FUNC_TYPE_HOME)) return false;
  if (!player.Tap("HomeGiftUI/Panel/m_btnClose")) return false;

  HomeFarmLandMgr& lands = HomeLands();
  // No land is named, which means all that are empty.
  lands.ChangeLandOperState(HomeFarmLandOperState::Plant, nullptr);
  if (!player.Tap("HomeFarmPlantUI/Panel/m_tfPageRoot/HomeFarmPlantPage/m_btnPlant")) return false;
  if (!player.Until([] { return OwnLand(1)->SeedID == 1 && IsIdle(); })) return false;
  player.Say("Carrots are sown on {0} lands, {1} seeds are left.", HomeData().GetAllUnlockPlantLandList(),
             ActorHelper::GetItemCountByItemId(kCarrotSeed));

  lands.ChangeLandOperState(HomeFarmLandOperState::Manure, nullptr);
  if (!player.Tap("HomeFarmOneKeyManureUI/Panel/m_itemManures/m_btnManure")) return false;
  // One ripe land is enough to go on; the harvest below takes land 1.
  if (!player.Until([] { return !HomeData().GetAllCanCollectLandList().empty() && IsIdle(); })) return false;
  constexpr uint32_t kCarrots = 20, kByStatue = 2;  // the first harvest of a day is richer
  // Has to be read before the request, since the harvest adds to it. The coins must then be up by
  // exactly 20 + 2 = 22.
  const uint32_t before = Coins();
  HomeNetMgr::Instance().HomeFarmCollectReq({1}, false);
  // Seed 0 means that the land is empty again. The coins are compared at that moment, without a
  // further wait.
  if (!player.Until([] { return OwnLand(1)->SeedID == 0; }) || Coins() != before + kCarrots + kByStatue)
    return false;
  if (!player.Tap("GetRewardUI/m_rectBg/m_imgBg/m_btnConfirmClose")) return false;

  QexUtil::ExcuteGM("farmlevel 2");
  if (!player.Until([] { return HomeData().FarmLevel == 2; })) return false;
  // Land 1 was emptied above, and the farm's new level must be known before its panel for levels
  // is opened.
  lands.ChangeLandOperState(HomeFarmLandOperState::LevelUp, HomeTables().GetHomeFarmLandConfigById(1));
  if (!player.Tap("HomeFarmPlantUI/Panel/m_tfPageRoot/HomeFarmLandLvUpPage/m_goCanLvUp/m_btnLvUp")) return false;
  if (!player.Until([] { return HomeData().CheckLandIsLevelUpdating(1); })) return false;
  player.Say("Manure made them ripe at once; one is harvested, and its land rises.");
  // Closes the panel and goes back to the fights, so that the walk ends outside the farm.
  return player.Tap("HomeFarmPlantUI/Panel/m_btnClose") && player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT);
}
