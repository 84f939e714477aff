#include "client/walk/walker.h"
#include "engine/scene/node.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr uint32_t kCracker = 3825;
const std::string kWindow = "NianBeastUI/m_rectContent/";
bool IsSeen(const char* node) {
  const auto window = UISys::Mgr().GetUIWindowByType("NianBeastUI");
  return window && window->m_go->FindBelow(node)->Active();
}
// Waits before it taps, as the button takes no second tap at once.
bool Launches(Walker& player) {
  player.Wait(0.7f);
  return player.Tap(kWindow + "m_goOpenState/m_btnLaunch");
}
bool Shoots(Walker& player) { return Launches(player) && player.TapBeside("GetRewardUI"); }

// The player has three crackers for ten shots: diamonds pay for the others.
bool ShootsTenTimes(Walker& player) {
  QexUtil::ExcuteGM("addmoney 3 200");
  QexUtil::ExcuteGM("additem 3825 3");
  return player.Until([] { return ActorHelper::GetItemCountByItemId(kCracker) == 3; }) &&
         player.Tap(kWindow + "m_goOpenState/Shots/m_btnTenCost") && Launches(player) &&
         player.TapText("ButtonTipTitleConfirmUI", G::R(texts::kOk)) && player.TapBeside("GetRewardUI") &&
         ActorHelper::GetItemCountByItemId(kCracker) == 0;
}
}  // namespace

bool Walk_nian_beast(Walker& player) {
  constexpr int32_t kRanking = 502;
  for (const char* line : {"celebrate 1", "additem 3825 2"}) QexUtil::ExcuteGM(line);
  if (!player.Until([] { return ActorHelper::GetItemCountByItemId(kCracker) == 2; })) return false;
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_CELE_MAIN) || !player.TapText("CelebrationMainUI", "驱赶年兽"))
    return false;
  // Time runs faster in a walk than by the server's clock: a command lets the beast come.
  QexUtil::ExcuteGM("beast comes 9000");
  if (!player.Until([] { return IsSeen("m_goPreTips"); })) return false;
  QexUtil::ExcuteGM("beast comes 0");
  if (!player.Until([] { return IsSeen("m_btnLaunch"); })) return false;
  player.Say("The beast has come.");
  if (!Shoots(player) || !player.Tap(kWindow + "m_goOpenState/m_toggleSkipAnim") || !Shoots(player)) return false;
  if (!ShootsTenTimes(player)) return false;
  if (!player.Tap(kWindow + "m_btnRank")) return false;
  if (!player.Until([] { return GetRanking(kRanking) && GetRanking(kRanking)->SelfRanking > 0; })) return false;
  player.Say("Twelve shots at it bring place {0}.", GetRanking(kRanking)->SelfRanking);
  QexUtil::ExcuteGM("closeact 161");
  const bool isBack = player.TapText("NianBeastRankUI", G::R(21108015)) &&
                      player.Tap("NianBeastRankUI/m_rectContainer/Case/m_btnClose") &&
                      player.Until([] { return !Walker::IsOpen("NianBeastUI"); }) &&
                      player.Tap("CelebrationMainUI/m_rectContainer/m_btnClose");
  QexUtil::ExcuteGM("celebrate 0");
  return isBack;
}
