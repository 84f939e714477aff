#include "client/battle/control/battle_sys.h"
#include "client/walk/walker.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "ui/window/ui_sys.h"

// A climb in a tower begins with skills. The player pays for others until he likes them. A badge tells which ones
// belong together.
bool Walk_tower(Walker& player) {
  constexpr int32_t kTower = 6201;
  const std::string window = "BattleChapterRandomSkillUI", buttons = window + "/m_rectContainer/";
  for (const char* line : {"level 12", "addmoney 3 100"}) QexUtil::ExcuteGM(line);  // towers open at that level
  Features().StartChapter(kTower);
  const auto diamonds = [] { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_DIAMOND); };
  if (!player.Until([&] { return Walker::IsOpen(window); })) return false;
  const auto before = diamonds();
  if (!player.Tap(buttons + "m_btnRandom") || !player.Until([&] { return diamonds() < before; })) return false;
  player.Say("Other skills for {0} diamonds.", before - diamonds());
  if (!player.Tap(buttons + "m_btnStart") || !player.Until([&] { return !Walker::IsOpen(window); })) return false;
  const Node& badge = *UISys::Mgr().GetUIWindowByType("BattleMainUI")->m_go->FindBelow("BattleBuildFetterWidget");
  if (!player.Tap(*badge.FindBelow("m_btnShowDetail")) || !player.Tap(*badge.FindBelow("m_btnCloseDetail"))) {
    return false;
  }
  BattleSys::Instance().BackToHome();
  return player.Tap("ElementTowerMainUI/m_rectContainer/m_btnClose") &&
         player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT);
}
