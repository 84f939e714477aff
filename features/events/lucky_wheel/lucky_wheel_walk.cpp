#include "client/walk/walker.h"
#include "config/rows/player_level.h"
#include "features/events/lucky_wheel/luck_wheel_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/ui_sys.h"

namespace {
const std::string kWindow = "LuckWheelUI/m_rectContainer/";
uint32_t Diamonds() { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_DIAMOND); }
bool CloseRewards(Walker& player) { return player.TapBeside("GetRewardUI"); }
bool LeavesWhileItTurns(Walker& player) {
  if (!player.Tap(kWindow + "m_itemButtons/m_itemOne") ||
      !player.Until([] { return LuckWheelData().CurLotteryCnt == 12; }))
    return false;
  UISys::Mgr().CloseWindow("LuckWheelUI");
  return CloseRewards(player);
}
}  // namespace

// One turn for nothing, ten for diamonds, which the player doesn't want to watch; then a box.
bool Walk_lucky_wheel(Walker& player) {
  QexUtil::ExcuteGM("turn 1");
  constexpr uint32_t kTenTurns = 450;
  constexpr int32_t kEgg = 3907;
  QexUtil::ExcuteGM("addmoney 3 1000");
  QexUtil::ExcuteGM("wheel 1");
  const int32_t eggs = ActorHelper::GetItemCountByItemId(kEgg);
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_EAST_HAN_TREASURY)) return false;
  if (!player.Tap(kWindow + "m_itemButtons/m_itemOne") || !CloseRewards(player)) return false;
  if (LuckWheelData().IsFreeOnce() || ActorHelper::GetItemCountByItemId(kEgg) != eggs + 1) return false;
  player.Say("The wheel has stopped at the big prize.");

  const uint32_t before = Diamonds();
  if (!player.Tap(kWindow + "m_itemButtons/m_itemMany") ||
      !player.Until([&] { return LuckWheelData().CurLotteryCnt == 11; }) || !player.Tap(kWindow + "m_btnClose") ||
      !CloseRewards(player))
    return false;
  if (Diamonds() > before - kTenTurns + 200) return false;
  player.Say("Ten turns more; who is in a hurry sees the prizes at once.");

  return player.Until([] { return LuckWheelData().GetBoxRed(); }) &&
         player.Tap(kWindow + "Progress/m_itemBoxes/m_tfBoxes/m_itemBox") && CloseRewards(player) &&
         player.Until([] { return LuckWheelData().IsClaimedBox(5); }) && LeavesWhileItTurns(player);
}
