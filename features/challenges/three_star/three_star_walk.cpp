/*
 * Plays the mode from the main screen on: a tap on a locked chapter, a battle with a choice of
 * skills, the boxes, the filter and the way back. Each step waits for what the one before it
 * brings, and the first that fails ends the walk with false. Commands prepare the player and later
 * add stars, so that the boxes don't depend on how the battle went.
 */
#include "client/challenges/elite_challenge_data_mgr.h"
#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "engine/ui/toggle.h"
#include "features/battle/after/look_at_news.h"
#include "features/battle/main/battle_walk.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/ui_sys.h"

namespace {
using enum ResDef::FuncType;
const std::string kMap = "ThreeStarChallengeUI/m_rectContainer/", kChapter = "ThreeStarChapterDetailUI/Case/";

// The player takes one skill by hand; the clock takes the other one.
bool TakesSkills(Walker& player) {
  const std::string window = "ThreeStarSelectSkillUI";
  return player.Tap(window + "/m_rectContainer/m_tfSkillNode/m_itemSkill[0]") &&
         player.Until([&] { return !Walker::IsOpen(window); });
}

// The player's line-up can't earn all stars; he fights anyway.
bool Fights(Walker& player) {
  constexpr float kLongestBattle = 600;
  // The walk counts on the warning between the chapter and the battle: with a line-up that brings
  // no warning, this tap would find nothing and the walk would fail.
  if (!player.TapText(kMap + "m_scrollChapter", "晨露小径") || !player.Tap(kChapter + "m_btnFight") ||
      !player.Tap("ThreeStarPlanErrorTip/Panel/Buttons/m_btnFight") || !TakesSkills(player)) {
    return false;
  }
  Fight(player, kLongestBattle);
  if (!player.Until([] { return Walker::IsOpen("BattleResultUI"); })) return false;
  player.Say("The battle has earned {0} stars.", EliteChallengeData().TotalStarCnt);
  // Closing the result has to lead back to the map, where the next steps begin.
  return player.Tap("BattleResultUI/m_rectContainer/m_tfBottom/Main/m_btnBGClose") &&
         player.Until([] { return Walker::IsOpen("ThreeStarChallengeUI"); });
}
}  // namespace

// A locked chapter, a battle, stars, the boxes that they open; and what the player has mastered can be hidden.
bool Walk_three_star(Walker& player) {
  for (const char* line : {"level 7", "openfunc 117", "chapter 2", "addmoney 3 200"}) QexUtil::ExcuteGM(line);
  // The commands need time, so the walk goes on only once the mode's entry is open.
  const auto isOpen = [] { return FuncOpenMgr::Instance().CheckFuncOpen(FUNC_TYPE_GAME); };
  if (!player.Until(isOpen) || !SeeWhatBattleBrought(player) || !player.TapMain(FUNC_TYPE_GAME) ||
      !player.TapMain(FUNC_TYPE_THREE_STAR)) {
    return false;
  }
  // This chapter is still locked, so the tap must bring the tip with the chapter to pass first. It
  // has to come before the battle, which may change what is open.
  if (!player.TapText(kMap + "m_scrollChapter", "蛛网仓库") || !player.Read(G::R(21050008, "1-3.花园小径")))
    return false;
  if (!Fights(player)) return false;

  QexUtil::ExcuteGM("stars 2");
  if (!player.Until([] { return EliteChallengeData().TotalStarCnt == 6; })) return false;
  const std::string box = kMap + "Rewards/m_scrollBooty/m_tfBooty/EliteChallengeBootyItem/m_btnCanGet";
  // A single tap must raise the claimed stars to 6, which covers both boxes.
  if (!player.Tap(box) || !player.TapBeside("GetRewardUI") || EliteChallengeData().GetAwardedStars() != 6)
    return false;
  player.Say("Six stars have opened two boxes.");
  // Looked up again at each call, since the filter rebuilds the rows while the walk waits.
  const auto row = [] {
    return UISys::Mgr().GetUIWindowByType("ThreeStarChallengeUI")->m_go->FindBelow("m_itemChapter_2");
  };
  // The second tap turns the filter off again; otherwise the saved setting would stay with this
  // player.
  if (!player.Tap(kMap + "Foot/m_toggleFilterThreeStar") || !player.Until([&] { return row()->ActiveSelf(); }) ||
      !player.Tap(kMap + "Foot/m_toggleFilterThreeStar")) {
    return false;
  }
  return player.Tap(kMap + "m_btnClose") && SeeWhatBattleBrought(player) && player.TapMain(FUNC_TYPE_FIGHT);
}
