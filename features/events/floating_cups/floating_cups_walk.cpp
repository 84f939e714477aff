#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/floating_cups.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

// The player looks at the stream before the server tells what floats on it.
static bool ComesEarly(Walker& player) {
  WelfareData().HandleQsBigCellCfg(MakeRef<net::CSNotifyQuShuiBigCellCfg>());
  WelfareData().HandleQsSmallCellCfg(MakeRef<net::CSNotifyQuShuiSmallCellCfg>());
  const Handle<UIWindow> window = OpenFullWindow("QuShuiLiuShangUI");
  const Node& water = *window->m_go->FindBelow("m_rectWater");
  const size_t before = water.Children().size();
  QexUtil::ExcuteGM("openact 171");
  if (!player.Until([&] { return water.Children().size() == before + 9; })) return false;
  window->Close();
  QexUtil::ExcuteGM("closeact 171");
  return true;
}

// The stream has ended while the player looked at it: nobody sells him diamonds for a ticket.
static bool ComesTooLate(Walker& player) {
  QexUtil::ExcuteGM("openact 171");
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_QU_SHUI_LIU_SHANG)) return false;
  QexUtil::ExcuteGM("closeact 171");
  player.Wait(0.5f);
  if (!player.Tap("QuShuiLiuShangUI/m_rectBg/m_btnDraw")) return false;
  player.Wait(0.5f);
  if (Walker::IsOpen("QuickBuyUI")) return false;
  UISys::Mgr().CloseWindow("QuShuiLiuShangUI");
  return true;
}

// A cup rises, and the player gets its prize; he doesn't wait for the second one.
bool Walk_floating_cups(Walker& player) {
  QexUtil::ExcuteGM("openfunc 724");
  constexpr uint32_t kTicket = 3823;
  QexUtil::ExcuteGM("race 0");
  if (!ComesEarly(player) || !ComesTooLate(player)) return false;
  for (const char* line : {"openact 171", "additem 3823 3", "cup 1"}) QexUtil::ExcuteGM(line);
  if (!player.Until([] { return ActorHelper::GetItemCountByItemId(kTicket) >= 3; }) ||
      !player.TapMain(ResDef::FuncType::FUNC_TYPE_QU_SHUI_LIU_SHANG) ||
      !player.Tap("QuShuiLiuShangUI/m_rectBg/m_btnDraw") || !player.TapBeside("GetRewardUI"))
    return false;
  player.Say("A cup has risen out of the stream.");
  if (!WelfareData().HaveDrawnThisPrize(1)) return false;

  QexUtil::ExcuteGM("additem 3823 20");
  if (!player.Until([] { return ActorHelper::GetItemCountByItemId(kTicket) >= 20; })) return false;
  const int32_t tickets = ActorHelper::GetItemCountByItemId(kTicket);
  if (!player.Tap("QuShuiLiuShangUI/m_rectBg/m_btnDraw") ||
      !player.Until([=] { return ActorHelper::GetItemCountByItemId(kTicket) < tickets; }))
    return false;
  player.Wait(0.3f);
  UISys::Mgr().CloseWindow("QuShuiLiuShangUI");
  if (!player.TapBeside("GetRewardUI")) return false;
  // Other activities end, as the server can tell the game of 64 at most.
  for (const char* line : {"closeact 171", "race 302"}) QexUtil::ExcuteGM(line);
  return true;
}
