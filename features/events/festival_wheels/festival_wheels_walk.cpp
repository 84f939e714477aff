#include "client/walk/walker.h"
#include "config/rows/activity.h"
#include "game/festival_wheels/celebration_turn_table_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/text/text_config_mgr.h"
#include "proto/celebration_config.h"
#include "ui/window/ui_sys.h"

namespace {
using ResDef::ActivityType;
constexpr auto kFestival = ActivityType::ACTIVITY_TYPE_FEST_TURNTABLE;
constexpr auto kFashion = ActivityType::ACTIVITY_TYPE_INDEPENDENT_TURNTABLE;
constexpr uint32_t kPiece = 3840, kBadge = 3841;

std::string PageOf(const std::string& window, const std::string& page) {
  return window + "/m_rectContent/m_tfActivityNodeContent/" + page + "/";
}
uint32_t TurnsOf(ActivityType wheel) { return CelebrationTurnTableDataMgr::Instance().Data(wheel)->TotalTurnCnt; }
int32_t Badges() { return ActorHelper::GetItemCountByItemId(kBadge); }
bool CloseRewards(Walker& player) { return player.TapBeside("GetRewardUI"); }

// Three pieces are missing for ten turns: the player doesn't want to pay for them, then does. The window's first
// "back" only ends the run.
bool TurnsTenTimes(Walker& player) {
  const std::string page = PageOf("NewYearTurnTableUI", "NewYearTurnTablePage");
  QexUtil::ExcuteGM("addmoney 3 1000");
  QexUtil::ExcuteGM("additem 3840 7");
  if (!player.Until([] { return ActorHelper::GetItemCountByItemId(kPiece) == 7; })) return false;
  for (int32_t answer : {texts::kCancel, texts::kOk}) {
    if (!player.Tap(page + "m_itemButtons/m_itemMany") || TurnsOf(kFestival) != 1 ||
        !player.TapText("ButtonTipTitleConfirmUI", G::R(answer)))
      return false;
    player.Wait(0.7f);  // the button takes no second tap at once
  }
  return player.Until([] { return TurnsOf(kFestival) == 11; }) &&
         player.Tap("NewYearTurnTableUI/m_rectContent/m_btnClose") && CloseRewards(player) &&
         player.Until([] { return Badges() == 11; });
}
bool TurnsTheFestivals(Walker& player) {
  const auto& wheels = CelebrationTurnTableDataMgr::Instance();
  const std::string page = PageOf("NewYearTurnTableUI", "NewYearTurnTablePage");
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_CELE_MAIN) || !player.TapText("CelebrationMainUI", "福气转盘") ||
      !player.Tap(page + "m_itemButtons/m_itemOne") || !CloseRewards(player) || !TurnsTenTimes(player))
    return false;
  player.Say("Eleven turns have brought badges for the wheel's shop.");
  return player.TapText("NewYearTurnTableUI", "兑换商店") && wheels.IsHaveCashRedPoint(kFestival) &&
         player.TapText("NewYearTurnTableUI", "免费") && CloseRewards(player) &&
         player.Until([&] { return !wheels.IsHaveCashRedPoint(kFestival); }) &&
         player.Tap("NewYearTurnTableUI/m_rectContent/m_btnClose") &&
         player.Tap("CelebrationMainUI/m_rectContainer/m_btnClose");
}
// The player leaves while the wheel turns.
bool TurnsTheOtherAgain(Walker& player) {
  QexUtil::ExcuteGM("additem 3840 1");
  if (!player.Until([] { return ActorHelper::GetItemCountByItemId(kPiece) == 1; }) ||
      !player.Tap(PageOf("FashionTurntableUI", "FashionTurnTablePage") + "m_itemButtons/m_itemOne") ||
      !player.Until([] { return TurnsOf(kFashion) == 2; }))
    return false;
  UISys::Mgr().CloseWindow("FashionTurntableUI");
  return CloseRewards(player);
}
// The other wheel has turns and boxes of its own.
bool TurnsTheOther(Walker& player) {
  const std::string page = PageOf("FashionTurntableUI", "FashionTurnTablePage");
  return TurnsOf(kFashion) == 0 && player.TapMain(ResDef::FuncType::FUNC_TYPE_FASHION_TURNTABLE) &&
         player.Tap(page + "m_itemButtons/m_itemOne") && CloseRewards(player) && TurnsOf(kFashion) == 1 &&
         TurnsOf(kFestival) == 11 && TurnsTheOtherAgain(player);
}
}  // namespace

bool Walk_festival_wheels(Walker& player) {
  QexUtil::ExcuteGM("openfunc 657");
  QexUtil::ExcuteGM("celebrate 1");
  QexUtil::ExcuteGM("openact 188 7");
  player.Wait(0.7f);
  const bool hasTurned = TurnsTheFestivals(player) && TurnsTheOther(player);
  QexUtil::ExcuteGM("closeact 188");
  QexUtil::ExcuteGM("celebrate 0");
  player.Wait(0.7f);
  return hasTurned;
}
