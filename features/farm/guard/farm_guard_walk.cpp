#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "features/battle/after/look_at_news.h"
#include "features/farm/guard/buffs.h"
#include "features/farm/guard/dog_pages.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/text/text_config_mgr.h"

namespace {
constexpr uint32_t kCloak = 3331, kBone = 3335;
constexpr uint64_t kStranger = 6001;

bool CaresForTheDog(Walker& player) {
  const std::string window = "HomeDogFosterUI/Panel/", pages = window + "m_tfPageNode/";
  QexUtil::ExcuteGM("hungry");
  if (!player.Until([] { return Dog().PetTiLi < HomeDataMgr::DogStateNormalTiLiValue; })) return false;
  GameEvent::Get<IHomeUI>().ShowHomeDogFosterUI();
  if (!player.Read("小卫士饿了，快喂它吧") || !player.TapText("HomeDogFosterUI", G::R(21009018)) ||
      !player.Tap(pages + "HomeDogFeedPage/m_btnFeed") || !player.Until([] { return Dog().PetTiLi == 25; })) {
    return false;
  }
  player.Say("The dog has eaten a bone.");
  const int32_t level = Dog().AlertLevel;
  if (!player.TapText("HomeDogFosterUI", G::R(21009017)) ||
      !player.Tap(pages + "HomeDogUpLvPage/m_goCost/m_btnUpLv") ||
      !player.Until([&] { return Dog().AlertLevel == level + 1; })) {
    return false;
  }
  player.Say("It watches at level {0} now.", Dog().AlertLevel);
  return player.Tap(window + "m_btnClose");
}

bool IsPaidForThieves(Walker& player) {
  for (int32_t i = 0; i < 2; ++i) QexUtil::ExcuteGM("thief");
  if (!player.Until([] { return Dog().TotalCatchCnt == 2; })) return false;
  if (!player.Tap("HomeRoleArrestedNPCWidget/m_goArrestNode/m_uibtnClick") ||
      !player.Tap("HomeArrestRewardUI/Panel/m_btnGetReward") || !player.TapBeside("GetRewardUI")) {
    return false;
  }
  player.Say("Two thieves have paid.");
  return player.Until([] { return Dog().TotalCatchCnt == 0; });
}

// The player has used a cloak: a small picture over the farm explains it while it works.
bool ReadsAboutIt(Walker& player) {
  return player.Tap(
             "GameMainUI/m_rectContent/m_rectInfo/m_rectPageParent/HomePage/m_goTopUI/m_tfBuffs/"
             "HomeStealUsingItemListWidget/m_tfIcons/HomeStealUsingItem") &&
         player.TapBeside("HomeStealUseItemTipsUI");
}

// The cloak doesn't help this time: the player loses against the dog, and buys himself free.
bool IsCaught(Walker& player) {
  GameEvent::Get<IHomeUI>().ShowHomeStealUseItemUI();
  if (!player.Tap("HomeStealUseItemUI/Panel/m_scrollItems/Content/HomeStealItemUIItem/m_btnUse") ||
      !player.Until([] { return Dog().GetStealItemEntry(kCloak) != nullptr; }) ||
      !player.Tap("HomeStealUseItemUI/Panel/m_btnClose") || !ReadsAboutIt(player)) {
    return false;
  }
  QexUtil::ExcuteGM("steal_ends 3");
  HomeNetMgr::Instance().HomeFarmGetRolePubDataReq(kStranger);
  if (!player.Until([] { return HomeData().ShownRoleID == kStranger; })) return false;
  GameEvent::Get<IHomeUI>().OnStealCropStart(kStranger, 1);
  if (!player.Tap("HomePKUI/m_btnClose") || !player.Tap("HomeArrestedUI/Panel/m_goHeld/m_btnRecover"))
    return false;
  player.Say("{0} has held the player.", HomeData().CatchRoleName);
  return player.Until([] { return !HomeData().IsSelfArrested() && !Walker::IsOpen("HomeArrestedUI"); });
}
}  // namespace

bool Walk_farm_guard(Walker& player) {
  for (const char* gift : {"level 9", "addmoney 20 500", "additem 3331 1", "additem 3335 3"})
    QexUtil::ExcuteGM(gift);
  if (!player.Until([] { return ActorHelper::GetItemCountByItemId(kBone) >= 3; }) ||
      !SeeWhatBattleBrought(player) || !player.TapMain(ResDef::FuncType::FUNC_TYPE_HOME) ||
      !player.Tap("HomeGiftUI/Panel/m_btnBuy")) {
    return false;
  }
  return CaresForTheDog(player) && IsPaidForThieves(player) && IsCaught(player) &&
         player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT);
}
