#include "features/battle/after/look_at_news.h"

#include "client/unlock/unlock_ui_controller.h"
#include "client/walk/walker.h"
#include "ui/window/ui_sys.h"

namespace {
bool KeepPlant(Walker& player) {
  const std::string reel = "KeepBattlePlantUI/m_rectContainer/";
  player.Say("A plant of the battle is kept.");
  return player.Tap(reel + "m_btnStart") && player.Tap(reel + "m_btnClose");
}

// Many may follow each other, each in a window of its own.
bool SeeFunction(Walker& player) {
  const Handle<UIWindow> shown = UISys::Mgr().GetUIWindowByType("FuncOpenUI");
  return player.Tap("FuncOpenUI/m_btnBkg") && player.Until([&] { return !shown; });
}

bool SeeNext(Walker& player) {
  if (Walker::IsOpen("KeepBattlePlantUI")) return KeepPlant(player);
  if (Walker::IsOpen("FuncOpenUI")) return SeeFunction(player);
  if (Walker::IsOpen("WaitingUI")) return player.Until([] { return !Walker::IsOpen("WaitingUI"); });
  for (const char* window : {"UnlockChapterSkilltUI", "LevelUpUI"}) {
    if (!Walker::IsOpen(window)) continue;
    player.Say("{0} is there.", window);
    return player.TapBeside(window) && player.Until([&] { return !Walker::IsOpen(window); });
  }
  const Handle<UIWindow> top = UISys::Mgr().GetWindowInReach();
  player.Say("{0} lies over the main screen.", top ? top->name() : "Nothing");
  return false;
}
}  // namespace

bool SeeWhatBattleBrought(Walker& player) {
  constexpr float kNothingMore = 1.5f;  // news wait for a moment before they show
  const auto isNews = [] { return !UISys::Mgr().IsGameMainInTop(); };
  while (player.Until(isNews, kNothingMore)) {
    if (!SeeNext(player)) return false;
  }
  return !UnlockUIController::Instance().IsInProgress;
}
