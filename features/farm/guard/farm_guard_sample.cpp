// A player on both sides: his dog holds thieves, and another one holds him.
#include "features/battle/after/look_at_news.h"
#include "features/farm/guard/guard_windows.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "program/window_samples.h"
#include "proto/farm_notify.h"
#include "proto/farm_visit.h"

namespace {
// These ids stand in the additem lines of Prepare as well, so both must change together.
constexpr uint32_t kCloak = 3331, kBomb = 3332, kBell = 3333;
constexpr uint64_t kStranger = 6002;

bool Prepare(SamplePlayer& player) {
  // Read before the commands, because the two thieves they bring would hide whether any had been
  // caught earlier.
  const bool isNewcomer = HomeData().m_guardData.TotalCatchCnt == 0;
  for (const char* line : {"level 9", "addmoney 20 500", "additem 3331 2", "additem 3332 3", "additem 3333 1",
                           "additem 3335 4", "additem 3336 1", "thief", "thief"}) {
    QexUtil::ExcuteGM(line);
  }
  // SeeWhatBattleBrought runs only if no thief was held at the start. The wait is for the item of
  // the last additem line and for two catches, so that no sample opens its window while these are
  // still on the way.
  return (!isNewcomer || SeeWhatBattleBrought(player)) && player.Until([] {
    return ActorHelper::GetItemCountByItemId(3336) > 0 && HomeData().m_guardData.TotalCatchCnt >= 2;
  });
}
bool Uses(SamplePlayer& player, uint32_t item) {
  HomeNetMgr::Instance().HomeFarmStealItemUseReq(item);
  // An item that is already in use passes at once, although the request is sent again.
  return player.Until([=] { return HomeData().m_guardData.GetStealItemEntry(item) != nullptr; });
}
bool IsFree(SamplePlayer& player) {
  // A free player sends nothing and passes straight away.
  if (HomeData().IsSelfArrested()) HomeNetMgr::Instance().HomeFarmRecoverArrestedReq();
  return player.Until([] { return !HomeData().IsSelfArrested(); });
}
// Each crop can be tried once.
bool IsHeld(SamplePlayer& player, int32_t land) {
  QexUtil::ExcuteGM("steal_ends 3");
  HomeNetMgr::Instance().HomeFarmStealReq(kStranger, land);
  // A player who is already held passes at once. The samples use different lands, 1 for the
  // balloon and 2 for the arrest window, and a new one needs a land of its own.
  return player.Until([] { return HomeData().IsSelfArrested(); });
}
bool Fights(SamplePlayer& player, bool isLost) {
  // The result is made here and no theft is asked for, so the window can be shown won or lost at
  // will.
  auto outcome = MakeRef<net::CSFarmStealVegetableRes>();
  outcome->IsStealFail = isLost;
  // The sample is ready only when the close button has become active, not as soon as the window is
  // there.
  return player.Show<HomePKUI>([&](auto& window) { window.InitUI(*outcome); }) &&
         player.Until([] { return UISys::Mgr().GetWindow<HomePKUI>()->m_btnClose->GetNode()->ActiveSelf(); });
}

// Each function brings the game to the state that its window needs. The steps are chained so that
// the first failure stops the rest and returns false.
const WindowSample kSamples[] = {
    {"HomeStealUseItemUI",
     [](SamplePlayer& player) {
       if (!Prepare(player) || !Uses(player, kCloak) || !Uses(player, kBomb)) return false;
       GameEvent::Get<IHomeUI>().ShowHomeStealUseItemUI();
       return true;
     }},
    {"HomeStealUseItemTipsUI",
     [](SamplePlayer& player) {
       if (!Prepare(player) || !Uses(player, kCloak) || !Uses(player, kBell) || !IsHeld(player, 1)) return false;
       GameEvent::Get<IHomeUI>().ShowHomeDogFosterUI();
       // The tab is found by its label, so this text has to match the title of the food page. Only
       // then does the strip named in the path below exist to be tapped.
       return player.TapText("HomeDogFosterUI", "喂养") &&
              player.Tap(
                  "HomeDogFosterUI/Panel/m_tfPageNode/HomeDogFeedPage/m_tfBuffItem/"
                  "HomeStealUsingItemListWidget/m_tfIcons/HomeStealUsingItem");
     }},
    {"HomePKUI", [](SamplePlayer& player) { return Fights(player, false); }},
    {"HomePKUI/lost", [](SamplePlayer& player) { return Fights(player, true); }},
    {"HomeArrestedUI",
     [](SamplePlayer& player) {
       if (!Prepare(player) || !IsHeld(player, 2)) return false;
       GameEvent::Get<IHomeUI>().ShowHomeArrestedUI();
       return true;
     }},
    {"HomeArrestRewardUI",
     [](SamplePlayer& player) {
       if (!Prepare(player)) return false;
       GameEvent::Get<IHomeUI>().ShowHomeCatchSuccessAwardUI();
       return true;
     }},
    {"HomeDogFosterUI",
     [](SamplePlayer& player) {
       if (!Prepare(player)) return false;
       GameEvent::Get<IHomeUI>().ShowHomeDogFosterUI();
       return true;
     }},
    {"HomeDogFosterUI/food",
     [](SamplePlayer& player) {
       if (!Prepare(player) || !Uses(player, kBell)) return false;
       GameEvent::Get<IHomeUI>().ShowHomeDogFosterUI();
       return player.TapText("HomeDogFosterUI", "喂养");
     }},
    {"HomeDogInfoUI",
     [](SamplePlayer& player) {
       // An earlier sample may have left the player held, so he is freed before he goes to the
       // farm.
       if (!Prepare(player) || !IsFree(player)) return false;
       // The gift window is closed only if there is a gift; without one, the tap is skipped and
       // doesn't count as a failure.
       if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_HOME) ||
           (HomeData().HasInitGift() && !player.Tap("HomeGiftUI/Panel/m_btnClose"))) {
         return false;
       }
       HomeNetMgr::Instance().HomeFarmGetRolePubDataReq(kStranger);
       // ShowInfo draws nothing without the role's public data, so the window is opened only after
       // the answer has arrived.
       if (!player.Until([] { return HomeData().ShownRoleID == kStranger; })) return false;
       GameEvent::Get<IHomeUI>().ShowHomeDogInfoUI(kStranger);
       return true;
     }},
};
}  // namespace
