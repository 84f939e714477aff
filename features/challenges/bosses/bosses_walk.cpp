/*
 * Drives a player through the boss windows by tapping buttons, sending GM commands and waiting for
 * the game's data or windows to follow. Walk_bosses prepares the account, then passes each boss
 * through Fights and Sweeps. It ends in the window of the cross-world boss, where it checks the
 * preview and the closing of the activity. Each step waits for the one before it, and the first
 * wait or tap that fails ends the walk with false.
 */
#include "client/battle/control/battle_sys.h"
#include "client/challenges/world_boss_data_mgr.h"
#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "engine/frame/clock.h"
#include "engine/ui/text.h"
#include "features/battle/after/look_at_news.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/qex_util.h"
#include "ui/window/ui_sys.h"

namespace {
using enum ResDef::FuncType;
const std::string kYes = "ButtonTipTitleConfirmUI/m_rectBkg/m_hlayBtn/Confirm";

// The player fights, gives up, and sees what that has brought. While he gets ready, the boss of all servers makes
// room for the next one.
bool Fights(Walker& player, const std::string& window, const BossDataMgr& boss) {
  // Read before anything is tapped, so that a change made by the command below can be told from
  // the old chapter.
  const int32_t before = boss.ChapterID();
  if (!player.Tap(window + "/m_rectContainer/m_goButtonGroup/m_btnChallenge") ||
      !player.Until([] { return Walker::IsOpen("ChapterStartUI"); })) {
    return false;
  }
  QexUtil::ExcuteGM("nextboss");
  // The command changes the chapter only for the other boss; for this one the wait would never end
  // well, so it passes at once.
  const bool isSame = boss.Function == FUNC_TYPE_WORLD_BOSS;
  // The battle must start after the new chapter is known, since the last condition compares the
  // chapter of the running level with it.
  if (!player.Until([&] { return isSame || boss.ChapterID() != before; }) ||
      !player.Tap("ChapterStartUI/m_rectContainer/Buttons/m_btnBattle") ||
      !player.Until([] { return Walker::IsOpen("BattleMainUI"); }) ||
      BattleSys::Instance().DataMgr.LevelBaseCfg->ChapterID != boss.ChapterID()) {
    return false;
  }
  BattleSys::Instance().BackToHome();
  if (!player.Until([&] { return Walker::IsOpen(window) && !Walker::IsOpen("LoadingUI"); })) return false;
  // Below the window the tab of challenges comes a little later; a result that is open then would close.
  constexpr double kTabComes = 0.3;
  // The end of the wait is worked out once, when the lambda is made, and not on each check.
  return player.Until([at = Clock::Time() + kTabComes] { return Clock::Time() > at; });
}

// All attempts of the day, then one more for diamonds.
bool Sweeps(Walker& player, const std::string& window, const BossDataMgr& boss) {
  const std::string sweep = window + "/m_rectContainer/m_goButtonGroup/m_btnSaoDang";
  // With 2 attempts left the passes expect 1, 0 and 0. The pass at -1 buys an attempt and uses it
  // at once, so max keeps the expected number at 0.
  for (int32_t left = boss.GetAttempts().Left() - 1; left >= -1; --left) {
    if (!player.Tap(sweep) || !player.Tap(kYes) ||
        !player.Tap("BattleResultUI/m_rectContainer/m_tfBottom/Main/m_btnBGClose") ||
        !player.Until([&] { return boss.GetAttempts().Left() == std::max(left, 0); })) {
      return false;
    }
  }
  return boss.GetAttempts().Bought == 1;
}
}  // namespace

// Both bosses: a fight, sweeps, an attempt that is bought. Then another one comes, and the first one leaves.
bool Walk_bosses(Walker& player) {
  for (const char* line : {"level 7", "openfunc 107 124", "addmoney 3 500"}) QexUtil::ExcuteGM(line);
  // The commands take effect later, so the walk goes on only when the function is reported open.
  const auto isOpen = [] { return FuncOpenMgr::Instance().CheckFuncOpen(FUNC_TYPE_GAME); };
  if (!player.Until(isOpen) || !SeeWhatBattleBrought(player)) return false;
  for (auto [function, window, boss] :
       {std::tuple<ResDef::FuncType, std::string, const BossDataMgr*>{FUNC_TYPE_WORLD_BOSS, "WorldBossUI",
                                                                      &WorldBossDataMgr::Instance()},
        {FUNC_TYPE_CROSS_WORLD_BOSS, "CrossWorldBossUI", &CrossWorldBossDataMgr::Instance()}}) {
    if (!player.TapMain(FUNC_TYPE_GAME) || !player.TapMain(function) || !Fights(player, window, *boss))
      return false;
    QexUtil::ExcuteGM("bossdamage 250000");
    const BossDataMgr& data = *boss;
    // Sweeping waits for a damage above 0, which the command before has to bring into the data.
    if (!player.Until([&data] { return data.GetSaoDangDamage() > 0; }) || !Sweeps(player, window, *boss))
      return false;
    // The second window stays open, because the preview is reached from it.
    if (function == FUNC_TYPE_WORLD_BOSS && !player.Tap(window + "/m_rectContainer/m_btnBack")) return false;
  }
  player.Say("Both bosses were fought and swept.");

  const int32_t before = CrossWorldBossDataMgr::Instance().ChapterID();
  const std::string window = "CrossWorldBossUI/m_rectContainer/";
  // Reads the title from the open preview, so it may be called only between the tap that opens it
  // and the one that closes it.
  const auto next = [] {
    return UISys::Mgr().GetUIWindowByType("PreviewBossUI")->m_go->FindBelow("m_textTitle")->Get<Text>()->GetText();
  };
  if (!player.Tap(window + "Left/m_btnPreview")) return false;
  const std::string comes = next();
  QexUtil::ExcuteGM("nextboss");
  // First the data must change, then the title. The preview is closed last, as the title is read
  // from it.
  if (!player.Until([&] { return CrossWorldBossDataMgr::Instance().ChapterID() != before; }) ||
      !player.Until([&] { return next() != comes; }) || !player.TapBeside("PreviewBossUI"))
    return false;
  QexUtil::ExcuteGM("closeact 157");
  const auto isClosed = [&] {
    return !UISys::Mgr().GetUIWindowByType("CrossWorldBossUI")->m_go->FindBelow("m_goButtonGroup")->ActiveSelf();
  };
  return player.Until(isClosed) && player.Tap(window + "m_btnBack") && player.TapMain(FUNC_TYPE_FIGHT);
}
