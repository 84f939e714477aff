#include "features/battle/after/look_at_news.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "program/window_samples.h"

namespace {
constexpr int32_t kLastGift = 3322;

void Sow(int32_t seed, const List<int32_t>& lands) {
  HomeNetMgr::Instance().HomeFarmPlantReq(seed, lands, true);
  HomeLands().ForgetWork();
}

bool SeeFarm(SamplePlayer& player) {
  for (const char* line : {"level 20", "farmlevel 3", "additem 3301 12", "additem 3302 3", "additem 3304 3",
                           "additem 3331 1", "additem 3332 1", "additem 3322 8"}) {
    QexUtil::ExcuteGM(line);
  }
  if (!player.Until([] { return ActorHelper::GetItemCountByItemId(kLastGift) > 0; }) ||
      !SeeWhatBattleBrought(player))
    return false;
  Sow(1, {1, 2});
  QexUtil::ExcuteGM("ripen");
  Sow(2, {3});
  QexUtil::ExcuteGM("visitor 2");
  return player.TapMain(ResDef::FuncType::FUNC_TYPE_HOME) &&
         (!HomeData().HasInitGift() || player.Tap("HomeGiftUI/Panel/m_btnClose"));
}
bool Visit(SamplePlayer& player, uint64_t role) {
  constexpr uint32_t kCloak = 3331, kBomb = 3332;
  if (!SeeFarm(player)) return false;
  for (uint32_t item : {kCloak, kBomb}) HomeNetMgr::Instance().HomeFarmStealItemUseReq(item);
  HomeNetMgr::Instance().HomeFarmGetRolePubDataReq(role);
  return player.Until([=] { return HomeData().ShownRoleID == role; });
}
// The player's dog holds two thieves.
bool SeeThieves(SamplePlayer& player) {
  if (!SeeFarm(player)) return false;
  for (int32_t i = 0; i < 2; ++i) QexUtil::ExcuteGM("thief");
  return player.Until([] { return HomeData().m_guardData.TotalCatchCnt == 2; });
}
// A stranger's dog holds the player.
bool IsHeld(SamplePlayer& player) {
  constexpr uint64_t kStranger = 6001;
  if (!Visit(player, kStranger)) return false;
  QexUtil::ExcuteGM("steal_ends 3");
  GameEvent::Get<IHomeUI>().OnStealCropStart(kStranger, 1);
  return player.Tap("HomePKUI/m_btnClose") && player.Tap("HomeArrestedUI/Panel/m_btnClose");
}

const WindowSample kSamples[] = {
    {"GameMainUI/farm", &SeeFarm},
    {"GameMainUI/friends_farm", [](SamplePlayer& player) { return Visit(player, 15001); }},
    {"GameMainUI/thieves", &SeeThieves},
    {"GameMainUI/held", &IsHeld},
    {"GameMainUI/strangers_farm", [](SamplePlayer& player) { return Visit(player, 6002); }},
};
}  // namespace
