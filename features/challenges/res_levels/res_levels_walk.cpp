#include "client/battle/control/battle_sys.h"
#include "client/challenges/res_level_data_mgr.h"
#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "features/battle/after/look_at_news.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/player_level_data.h"
#include "ui/window/ui_sys.h"

namespace {
using ResDef::FuncType;
const std::string kWindow = "ResLevelUI/m_rectContainer/", kCase = kWindow + "Case/",
                  kList = kCase + "m_scrollRect";

int32_t Left(FuncType page) { return ResLevelDataMgr::Instance().GetAttempts(page).Left(); }

// The player is too weak, fights all the same, and comes back to the same page.
bool FightsAnyway(Walker& player) {
  if (!player.TapText("ResLevelUI", "材料花园") || !player.TapText(kList, "挑战") ||
      !player.TapText("CommonButtonTipUI", "确定") ||
      !player.Tap("ChapterStartUI/m_rectContainer/Buttons/m_btnBattle") ||
      !player.Until([] { return Walker::IsOpen("BattleMainUI"); }))
    return false;
  BattleSys::Instance().BackToHome();
  return player.Until([] { return Walker::IsOpen("ResLevelUI") && !Walker::IsOpen("LoadingUI"); }) &&
         ResLevelDataMgr::Instance().EnterResLevelPage == 1;
}

// The player sweeps with both attempts, and one more for diamonds.
bool Sweeps(Walker& player) {
  constexpr auto kPage = FuncType::FUNC_TYPE_REPLICA_ITEM;
  QexUtil::ExcuteGM("won 3101");
  if (!player.Until([] { return CurPlayer()->LevelData->IsChapterPass(3101); })) return false;
  for (int32_t left : {1, 0}) {
    if (!player.TapText(kList, "扫荡") || !player.TapBeside("GetRewardUI") ||
        !player.Until([&] { return Left(kPage) == left; }))
      return false;
  }
  return player.TapText(kList, "扫荡") && player.Tap("ButtonTipTitleConfirmUI/m_rectBkg/m_hlayBtn/Confirm") &&
         player.Until([] { return Left(kPage) == 1; });
}
}  // namespace

bool Walk_res_levels(Walker& player) {
  for (const char* line : {"level 7", "chapter 1", "addmoney 3 200"}) QexUtil::ExcuteGM(line);
  const auto isOpen = [] { return FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_GAME); };
  if (!player.Until(isOpen) || !SeeWhatBattleBrought(player) || !player.TapMain(FuncType::FUNC_TYPE_GAME) ||
      !player.TapMain(FuncType::FUNC_TYPE_REPLICA) || !FightsAnyway(player) || !Sweeps(player))
    return false;
  player.Say("A resource level was fought, and swept twice.");
  return player.Tap(kCase + "m_btnOneKeySaoDang") && player.Tap("ResSweepTipUI/Panel/m_tfBtnNode/m_btnConfirm") &&
         player.TapBeside("GetRewardUI") &&
         player.Until([] { return Left(FuncType::FUNC_TYPE_REPLICA_ITEM) == 0; }) &&
         player.Tap(kWindow + "m_btnClose") &&
         player.TapMain(FuncType::FUNC_TYPE_REPLICA) &&  // where he was before
         player.Tap(kWindow + "m_btnClose") && player.TapMain(FuncType::FUNC_TYPE_FIGHT);
}
