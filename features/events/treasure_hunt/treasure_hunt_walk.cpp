#include <algorithm>

#include "client/walk/walker.h"
#include "features/events/treasure_hunt/catacombs_treasure_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/grotto.h"
#include "ui/window/ui_sys.h"

namespace {
const std::string kWindow = "CatacombsMainUI/m_rectContent/";
const std::string kPage = kWindow + "m_tfActivityNodeContent/CatacombsTreasurePage/";
const std::string kTabs = kWindow + "m_rectTabContent";
constexpr uint32_t kShovel = 3822;
constexpr auto kFloor = CatacombsTreasureDataMgr::Pool::Floor;
bool CloseRewards(Walker& player) { return player.TapBeside("GetRewardUI"); }
Node& Below(std::string_view window, std::string_view node) {
  return *UISys::Mgr().GetUIWindowByType(window)->m_go->FindBelow(node);
}

// Chooses a prize of the tab that is shown.
bool Choose(Walker& player, size_t prize) {
  return player.Until([] { return Walker::IsOpen("TreasureSelectPopUI"); }) &&
         player.Tap(*Below("TreasureSelectPopUI", "m_tfOptions").Children()[prize]->FindBelow("m_itemReward")) &&
         player.Tap("TreasureSelectPopUI/m_rectContent/m_btnSure");
}
bool Dig(Walker& player, size_t brick) {
  return player.Tap(*Below("CatacombsMainUI", "m_tfGridRoot").Children()[brick]->FindBelow("m_btnBrick"));
}
// Tools that he lacks cost diamonds. Who wants no more questions for his own taps is asked before it digs by
// itself.
bool PaysForHisTapsOnly(Walker& player) {
  const std::string question = "ButtonTipTitleConfirmUI/m_rectBkg/";
  return Dig(player, 1) && player.Tap(question + "m_goSkipNode/m_toggleSkipTip") &&
         player.Tap(question + "m_hlayBtn/Confirm") && CloseRewards(player) && Dig(player, 2) &&
         CloseRewards(player) && player.Tap(kPage + "m_btnAuto") && player.Tap(question + "m_hlayBtn/Cancel") &&
         !Hunt().IsAuto();
}
// While the player thinks about another prize, nothing is dug by itself.
bool ThinksAgain(Walker& player) {
  if (!CloseRewards(player) || !player.Tap(kPage + "m_btnSetReward")) return false;
  const auto draws = [] { return Hunt().GrottoActData->CumuLotteryCnt; };
  player.Wait(1);  // one may be under way
  const uint32_t before = draws();
  player.Wait(4);
  return draws() == before && player.TapBeside("TreasureSelectPopUI") &&
         player.Until([&] { return draws() > before; });
}
// The player leaves the page: prizes that he hasn't seen yet are shown at once.
bool Leaves(Walker& player) {
  UISys::Mgr().CloseWindow("CatacombsMainUI");
  return CloseRewards(player) && player.TapMain(ResDef::FuncType::FUNC_TYPE_GROTTO_ACT);
}
bool SeesDoor() {
  return std::ranges::any_of(Below("CatacombsMainUI", "m_tfGridRoot").Children(),
                             [](const Node* brick) { return brick->FindBelow("m_goNextText")->ActiveSelf(); });
}
// Where nothing is left to dig, the automatic digging ends by itself.
bool DigsNoMore(Walker& player) {
  return player.Tap(kPage + "m_btnAuto") && Hunt().IsAuto() && player.Until([] { return !Hunt().IsAuto(); });
}
// The player gets the prize of the floor and all that was left there, and goes on to the next floor.
bool GoThroughDoor(Walker& player, bool leaves = false) {
  const uint32_t floor = Hunt().GrottoActData->CurrFloor;
  if (leaves) {
    if (!player.Until([] { return Walker::IsOpen("GetRewardUI"); }) || !Leaves(player)) return false;
  } else if (!CloseRewards(player) || !player.Until([] { return !Walker::IsOpen("GetRewardUI"); }) ||
             !CloseRewards(player) || !player.Until([] { return !Walker::IsOpen("GetRewardUI"); }) ||
             !DigsNoMore(player)) {
    return false;
  }
  if (Hunt().GrottoActData->CurrFloor > floor) return player.TapBeside("TreasureSelectPopUI");  // dug on by itself
  for (const Node* brick : Below("CatacombsMainUI", "m_tfGridRoot").Children()) {
    if (brick->FindBelow("m_goNextText")->ActiveSelf())
      return player.Tap(*brick->FindBelow("m_btnBrick")) &&
             player.Until([floor] { return Hunt().GrottoActData->CurrFloor == floor + 1; });
  }
  return false;
}

// While the player looks at the prize of the first floor, the next hunt begins: there is no door yet.
bool BeginsAnew(Walker& player) {
  for (const char* line : {"closeact 167", "openact 167 5", "additem 3822 2"}) QexUtil::ExcuteGM(line);
  if (!player.Until([] { return Hunt().GrottoActData->CurrFloor == 1 && Hunt().ChosenOf(kFloor) == 0; }) ||
      !player.Tap(kPage + "m_btnSetReward") || !Choose(player, 1) || !Choose(player, 1) ||
      !player.Until([] { return Hunt().AreBothChosen(); })) {
    return false;
  }
  QexUtil::ExcuteGM("brick 1");
  if (!Dig(player, 4) || !player.Until([] { return Walker::IsOpen("GetRewardUI"); })) return false;
  for (const char* line : {"closeact 167", "openact 167 5"}) QexUtil::ExcuteGM(line);
  if (!player.Until([] { return Hunt().GetMapDataList().empty(); }) || !CloseRewards(player) ||
      !player.Until([] { return !Walker::IsOpen("GetRewardUI"); }) || !CloseRewards(player)) {
    return false;
  }
  player.Wait(1);
  player.Say("The next hunt has begun behind the prizes.");
  return !SeesDoor();
}

// The player takes a free gift, and sees how many others dig.
bool LooksAround(Walker& player) {
  constexpr int32_t kRanking = 503;
  const int32_t shovels = ActorHelper::GetItemCountByItemId(kShovel);
  return player.TapText(kTabs, "礼包") &&
         player.Tap(*Below("CatacombsMainUI", "m_scrollRect")
                         .FindBelow("m_tfContent")
                         ->Children()[1]
                         ->FindBelow("m_btnBuy")) &&
         CloseRewards(player) && ActorHelper::GetItemCountByItemId(kShovel) == shovels + 2 &&
         player.TapText(kTabs, "排行") && player.Until([] { return GetRanking(kRanking) != nullptr; });
}
}  // namespace

// The player chooses his prizes, digs, finds the prize of the floor, lets bricks be broken by themselves, and
// finds the last prize.
bool Walk_treasure_hunt(Walker& player) {
  for (const char* line : {"turn 5", "openfunc 651 652 653 654 655"}) QexUtil::ExcuteGM(line);
  constexpr uint32_t kEgg = 3907;
  QexUtil::ExcuteGM("addmoney 3 60");
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_GROTTO_ACT)) return false;
  // Without a final prize the choice stays open.
  if (!Choose(player, 1) || !Choose(player, 1) || !player.Until([] { return Hunt().AreBothChosen(); }) ||
      !PaysForHisTapsOnly(player)) {
    return false;
  }
  QexUtil::ExcuteGM("additem 3822 12");
  if (!Dig(player, 6) || !CloseRewards(player) || ActorHelper::GetItemCountByItemId(kShovel) != 11) return false;
  player.Say("A brick has hidden something.");

  QexUtil::ExcuteGM("brick 1");
  if (!Dig(player, 7) || !GoThroughDoor(player)) return false;
  player.Say("The prize of the floor, and a door behind it.");

  if (!player.Tap(kPage + "m_btnSetReward") || !Choose(player, 2) ||
      !player.Until([] { return Hunt().AreBothChosen(); }) || !player.Tap(kPage + "m_btnAuto") ||
      !player.Until([] { return Hunt().GrottoActData->CumuLotteryCnt == 6; }) || !ThinksAgain(player))
    return false;
  QexUtil::ExcuteGM("brick 1");
  if (!player.Until([] { return !Hunt().IsAuto(); }) || !GoThroughDoor(player, true)) return false;
  player.Say("It digs by itself until it finds the prize.");

  // The player doesn't wait for the next brick. It hides the prize of the last floor, where no door follows.
  if (!player.Tap(kPage + "m_btnSetReward") || !Choose(player, 2) ||
      !player.Until([] { return Hunt().AreBothChosen(); })) {
    return false;
  }
  QexUtil::ExcuteGM("brick 1");
  if (!Dig(player, 3) || !player.Until([] { return Hunt().IsRevealed(kFloor); })) return false;
  if (!Leaves(player) || SeesDoor()) return false;

  const int32_t eggs = ActorHelper::GetItemCountByItemId(kEgg);
  QexUtil::ExcuteGM("brick 2");
  return Dig(player, 20) && CloseRewards(player) && ActorHelper::GetItemCountByItemId(kEgg) == eggs + 1 &&
         BeginsAnew(player) && LooksAround(player) && player.Tap(kWindow + "m_btnClose");
}
