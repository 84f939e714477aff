#include "base/number.h"
#include "client/walk/walker.h"
#include "core/service/sdk_callback.h"
#include "game/func_open/func_open_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/features.h"
#include "ui/window/ui_sys.h"

namespace {
using enum ResDef::FuncType;

bool IsOnPage(std::string_view page) {
  const Node* pages =
      UISys::Mgr().GetUIWindowByType("GameMainUI")->m_go->Find("m_rectContent/m_rectInfo/m_rectPageParent");
  const Node* found = pages->Find(page);
  return found && found->Active();
}

bool GoesBack(Walker& player) {
  // A tip that is still there would be what the key closes.
  if (!player.Until([] { return UISys::Mgr().IsGameMainInTop(); })) return false;
  SDKCallback::BackBtnClickAction();
  return player.Until([] { return IsOnPage("MainLevelPage"); });
}
}  // namespace

// A new player goes through the tabs. One is closed until he has come further; so this comes before the walks that
// lift him up.
bool Walk_first_look(Walker& player) {
  std::string why = FuncOpenDataMgr::Instance().GetNotOpenTipsDesc(ToInt(FUNC_TYPE_GAME));
  if (!player.TapMain(FUNC_TYPE_GAME) || !player.Read(why) || !IsOnPage("MainLevelPage")) return false;
  if (!player.TapMain(FUNC_TYPE_SHOP) || IsOnPage("MainLevelPage") || !GoesBack(player)) return false;
  player.Say("The shop was seen; the back key leads to the garden.");
  QexUtil::ExcuteGM("level 7");
  return player.Until([] { return Walker::IsOpen("FuncOpenUI"); }) && player.Tap("FuncOpenUI/m_btnBkg") &&
         player.TapMain(FUNC_TYPE_GAME) && !IsOnPage("MainLevelPage") && player.TapMain(FUNC_TYPE_FIGHT);
}
