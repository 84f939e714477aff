#include "client/battle/control/battle_sys.h"
#include "client/challenges/element_tower_data_mgr.h"
#include "client/walk/walker.h"
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/level.h"
#include "features/battle/after/look_at_news.h"
#include "features/battle/main/battle_walk.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/qex_util.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "ui/window/ui_sys.h"

namespace {
using ResDef::FuncType;
constexpr int32_t kTower = 401, kFirstFloor = 6001;
const std::string kHub = "ElementTowerMainUI/m_rectContainer/";

const ElementTowerDataMgr& Mine() { return ElementTowerDataMgr::Instance(); }
bool IsFighting(int32_t chapter) {
  const BattleSys& battle = BattleSys::Instance();
  return battle.IsRunningBattle() && battle.DataMgr.LevelBaseCfg->ChapterID == chapter &&
         Walker::IsOpen("BattleMainUI");
}

// The player climbs: one floor leads to the next, without a window between them.
bool Climb(Walker& player) {
  if (!player.TapText("ElementTowerMainUI", "物理之塔") || !player.TapText("ElementTowerUI", "挑战") ||
      !player.TapText("ElementTowerEmbattleUI", "一键上阵") || !player.TapText("ElementTowerEmbattleUI", "保存") ||
      !player.Tap("ElementTowerEmbattleUI/m_rectContainer/Case/m_btnBattle") ||
      !player.Until([] { return IsFighting(kFirstFloor); }))
    return false;
  constexpr int32_t kLongest = 300;
  for (int32_t second = 0; second < kLongest && !IsFighting(kFirstFloor + 1); ++second) {
    if (Walker::IsOpen("BattleResultUI")) return false;
    Fight(player, 1);
  }
  if (!IsFighting(kFirstFloor + 1) || Mine().GetUnlockTowerCnt(kTower) != 1) return false;
  player.Say("The first floor is won, the second one has begun.");
  BattleSys::Instance().BackToHome();
  return player.Until([] { return Walker::IsOpen("ElementTowerMainUI") && !Walker::IsOpen("LoadingUI"); });
}

bool ClaimsForHeight(Walker& player) {
  QexUtil::ExcuteGM("won 6003");
  const auto isDue = [] { return Mine().CheckHasRewardCanGet(); };
  return player.Until(isDue) && player.Tap(kHub + "m_tfBottomFuncBtn/m_btnAchieve") &&
         player.TapText("ElementTowerAchieveUI", "领取") && player.TapBeside("GetRewardUI") &&
         player.Until([&] { return !isDue(); }) && player.Tap("ElementTowerAchieveUI/m_rectContainer/m_btnClose");
}

// The player sweeps the towers for free, then for diamonds.
bool Sweeps(Walker& player) {
  return player.TapText("ElementTowerMainUI", "扫荡") && player.TapText("ElementTowerMainUI", "免费扫荡") &&
         player.TapBeside("GetRewardUI") && player.Until([] { return Mine().GetSweeps().Left() == 0; }) &&
         player.TapText(kHub + "m_goSaoDangNode", "扫荡") &&
         player.Tap("ButtonTipTitleConfirmUI/m_rectBkg/m_hlayBtn/Confirm") && player.TapBeside("GetRewardUI") &&
         player.Until([] { return Mine().GetSweeps().LeftToBuy() == 1; });
}

// The pass tells its rules and what it brings on the boards of the towers.
bool BuysThePass(Walker& player) {
  const std::string page = "TeamElementZhanLingMainUI/Panel/m_tfPages/ElementTowerZhanLingMainUI/";
  const auto hasMorePlants = [] {
    constexpr auto kPass = ResDef::ActivityType::ACTIVITY_TYPE_ELEMENT_TOWER_ZHAN_LING;
    return TiLiZhanLingDataMgr::Instance().GetZhanLingData(kPass)->Owns(ZhanLingType::ZHANLING_TYPE_STAR);
  };
  return player.Tap(kHub + "m_tfBottomFuncBtn/m_btnZhanLing") && player.Tap(page + "m_btnRule") &&
         player.Tap("CommonActivityRuleUI/BG/m_btnClose") &&
         player.Tap(page + "m_itemPage/m_tfFoot/m_btnUnlock") &&
         player.Tap("TeamZhanLingBuyUI/Panel/m_itemHigh/m_btnBuy") && player.TapBeside("GetRewardUI") &&
         player.Until(hasMorePlants) && player.Tap("TeamZhanLingBuyUI/Panel/m_btnClose") &&
         player.Tap("TeamElementZhanLingMainUI/Panel/m_btnClose");
}
}  // namespace

bool Walk_element_tower(Walker& player) {
  for (const char* line : {"level 12", "addmoney 3 200"}) QexUtil::ExcuteGM(line);
  const auto isOpen = [] { return FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_GAME); };
  return player.Until(isOpen) && SeeWhatBattleBrought(player) && player.TapMain(FuncType::FUNC_TYPE_GAME) &&
         player.TapMain(FuncType::FUNC_TYPE_ELEMENT_TOWER) && Climb(player) && ClaimsForHeight(player) &&
         BuysThePass(player) && Sweeps(player) && player.Tap(kHub + "m_btnClose") &&
         SeeWhatBattleBrought(player) && player.TapMain(FuncType::FUNC_TYPE_FIGHT);
}
