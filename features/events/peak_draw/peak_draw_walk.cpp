#include "client/walk/walker.h"
#include "config/rows/player_level.h"
#include "features/events/peak_draw/yong_pan_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"
#include "proto/peak_draw.h"
#include "ui/window/ui_sys.h"

namespace {
const std::string kWindow = "YongPanCenterUI/m_rectContent/";
const std::string kPage = kWindow + "m_tfActivityNodeContent/YongPanUI/";
uint32_t Points() { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_PEAKACT); }
bool CloseRewards(Walker& player) { return player.TapBeside("GetRewardUI"); }

bool ChoosesAnotherPrize(Walker& player) {
  const auto before = YongPanData().CurSelect;
  const std::string choice = "YongPanDiySelectUI/Case/";
  if (!player.Tap(kPage + "m_btnChangeAward")) return false;
  const Node* options = UISys::Mgr().GetUIWindowByType("YongPanDiySelectUI")->m_go->FindBelow("m_tfOptions");
  return player.Tap(*options->Children()[2]->FindBelow("m_itemReward")) && player.Tap(choice + "m_btnSelectBtn") &&
         player.Until([&] { return YongPanData().CurSelect != before; });
}
bool LeavesWhileItTurns(Walker& player) {
  QexUtil::ExcuteGM("addmoney 11 10");
  if (!player.Until([] { return Points() == 10; }) || !player.Tap(kPage + "m_itemOne") ||
      !player.Until([] { return YongPanData().YongPanData->Rounds == 12; }))
    return false;
  UISys::Mgr().CloseWindow("YongPanCenterUI");
  return CloseRewards(player) && player.TapMain(ResDef::FuncType::FUNC_TYPE_PEAK_ACT);
}
bool TakesAGift(Walker& player) {
  const uint32_t before = Points();
  if (!player.TapText("YongPanCenterUI", G::R(21001314))) return false;
  const Node* gifts = UISys::Mgr().GetUIWindowByType("YongPanCenterUI")->m_go->FindBelow("m_scrollReward");
  return player.Tap(*gifts->FindBelow("m_tfContent")->Children()[2]->FindBelow("m_btnBuy")) &&
         player.Until([&] { return Points() == before + 10; }) && CloseRewards(player);
}
}  // namespace

// A free draw leads the player up a floor; ten more earn a box; then he chooses another big prize, and takes a
// gift for an advert.
bool Walk_peak_draw(Walker& player) {
  for (const char* line : {"turn 1", "openfunc 631"}) QexUtil::ExcuteGM(line);
  QexUtil::ExcuteGM("peak 4");
  QexUtil::ExcuteGM("addmoney 11 100");
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_PEAK_ACT)) return false;
  if (!player.Tap(kPage + "m_itemOne") || !CloseRewards(player)) return false;
  if (YongPanData().IsFree() || YongPanData().YongPanData->FloorCnt != 2 || Points() != 100) return false;
  player.Say("The light has led me to the second floor.");

  // The first press ends the run.
  if (!player.Tap(kPage + "m_itemTen") || !player.Until([] { return YongPanData().YongPanData->Rounds == 11; }) ||
      !player.Tap(kWindow + "m_btnClose") || !CloseRewards(player) || Points() != 0)
    return false;
  if (!player.Tap(kPage + "Rounds/m_itemBoxes/m_tfBoxes/m_itemBox") || !CloseRewards(player) ||
      !player.Until([] { return YongPanData().CheckRoundsAwardIsTaken(5); }))
    return false;
  player.Say("Ten draws more, and a box for all of them.");
  return ChoosesAnotherPrize(player) && LeavesWhileItTurns(player) && TakesAGift(player) &&
         player.Tap(kWindow + "m_btnClose");
}
