/*
 * Plays through the transformations as a player would, up to the first award. GM commands first
 * open the feature and hand out items and money, then Wake, Raise and TakeAward run in that order.
 * After a tap that should change the player's data, Until waits for the new value before the walk
 * goes on.
 */
#include "client/walk/walker.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/transformations/bian_shen_data.h"

namespace {
constexpr uint32_t kBear = 1, kUnicorn = 2;
const std::string kAll = "BianShenUI/m_rectContainer/";
const std::string kOne = "BianShenFosterMainUI/m_rectContainer/";
const std::string kPage = kOne + "Case/m_tfPageNode/BianShenGrowthPage/m_goUpgrade/m_btnUp";

Ref<BianShenInfo> Info(uint32_t type) { return CurPlayer()->BianShenData->GetBianShenInfo(type); }

bool Wake(Walker& player) {
  // The item comes from a GM command, so it may not be in the bag yet when the walk gets here.
  return player.Until([] { return Info(kUnicorn)->ActiveOrLvUpItem().IsThere(); }) &&
         player.TapText("BianShenUI", Info(kUnicorn)->BianShenName()) &&
         player.Until([] { return Info(kUnicorn)->IsActive; });
}
// The bear gets two levels, and a star that is paid with the rarer item.
bool Raise(Walker& player) {
  if (!player.TapText("BianShenUI", Info(kBear)->BianShenName())) return false;
  // Both bounds are fixed at the start: from level 1 the loop waits for level 2, then for level 3.
  for (uint32_t level = Info(kBear)->Level + 1, last = level + 1; level <= last; ++level) {
    if (!player.Tap(kPage) || !player.Until([&] { return Info(kBear)->Level == level; })) return false;
  }
  // Read before the tap, so that the wait is for one star more.
  uint32_t star = Info(kBear)->StarLv;
  // The second tab has its button under the same path, kPage. Closing this window leaves
  // BianShenUI for TakeAward.
  return player.Tap(kOne + "Case/m_tfTabNode/m_itemTab[1]") && player.Tap(kPage) &&
         player.Until([&] { return Info(kBear)->StarLv == star + 1; }) && player.Tap(kOne + "m_btnClose");
}
bool TakeAward(Walker& player) {
  return player.Tap(kAll + "Case/m_tfTabNode/m_itemTab[1]") &&
         player.Tap(kAll +
                    "Case/m_rectPageRoot/BianShenCollectAwardPage/m_itemSteps/m_scrollBoxes/Viewport/m_itemBar/"
                    "m_tfBoxes/m_itemBox[0]") &&
         player.TapBeside("GetRewardUI") &&
         player.Until([] { return CurPlayer()->BianShenData->CheckCollectAwardReceived(1, 1); });
}
}  // namespace

// The unicorn is woken, the bear gets levels and a star, which bring the first award.
bool Walk_transformations(Walker& player) {
  QexUtil::ExcuteGM("openfunc 264 265");
  for (const char* line : {"additem 3552 1", "additem 3554 99", "additem 3555 20", "addmoney 2 5000"}) {
    QexUtil::ExcuteGM(line);
  }
  using enum ResDef::FuncType;
  bool isDone = player.TapRole("化身") && Wake(player) && Raise(player) && TakeAward(player);
  if (!isDone) return false;
  player.Say("The unicorn is awake; the bear has {0} stars.", Info(kBear)->StarLv);
  return player.Tap(kAll + "m_btnClose") && player.TapMain(FUNC_TYPE_FIGHT);
}
