#include "base/number.h"
#include "client/walk/walker.h"
#include "core/service/sdk_callback.h"
#include "game/func_open/func_open_data_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/features.h"
#include "game/red_point/red_points.h"
#include "ui/window/ui_sys.h"

namespace {
using enum ResDef::FuncType;

bool IsOnPage(std::string_view page) {
  const Node* pages =
      UISys::Mgr().GetUIWindowByType("GameMainUI")->m_go->Find("m_rectContent/m_rectInfo/m_rectPageParent");
  const Node* found = pages->Find(page);
  return found && found->Active();
}

// The server opens a function while the player looks at the main screen.
bool GetsAButton(Walker& player, ResDef::FuncType function) {
  auto isThere = [&] {
    const Handle<Node> button = FuncOpenMgr::Instance().GetTransform(static_cast<uint32_t>(function));
    return button && button->ActiveSelf();
  };
  if (isThere()) return false;
  QexUtil::ExcuteGM(Format("openfunc {0}", ToInt(function)));
  return player.Until([&] { return isThere() && IsRed(function); });
}

// Presses the back key, also while a tip or the hand of a guide lies above.
bool GoesBack(Walker& player) {
  SDKCallback::BackBtnClickAction();
  return player.Until([] { return IsOnPage("MainLevelPage"); });
}
bool ClosesTheMenu(Walker& player) {
  if (!player.TapMain(FUNC_TYPE_MORE) || !Features().IsMainMenuOpen()) return false;
  return GoesBack(player) && !Features().IsMainMenuOpen() && !Walker::IsOpen("NotEnoughConfirmUI");
}
}  // namespace

// A new player goes through the tabs. One tab is closed until he has come further; so this comes before the walks
// that lift him up.
bool Walk_first_look(Walker& player) {
  std::string why = FuncOpenDataMgr::Instance().GetNotOpenTipsDesc(ToInt(FUNC_TYPE_GAME));
  if (!player.TapMain(FUNC_TYPE_GAME) || !player.Read(why) || !IsOnPage("MainLevelPage")) return false;
  if (!player.TapMain(FUNC_TYPE_SHOP) || IsOnPage("MainLevelPage") || !GoesBack(player)) return false;
  player.Say("The shop was seen; the back key leads to the garden.");
  if (!ClosesTheMenu(player)) return false;
  if (!GetsAButton(player, FUNC_TYPE_DESKTOP_HUAWEI)) return false;
  player.Say("The server opens a function: its button is there, with a red point.");
  QexUtil::ExcuteGM("level 7");
  return player.Until([] { return Walker::IsOpen("FuncOpenUI"); }) && player.Tap("FuncOpenUI/m_btnBkg") &&
         player.TapMain(FUNC_TYPE_GAME) && !IsOnPage("MainLevelPage") && player.TapMain(FUNC_TYPE_FIGHT);
}
