#include "program/walk_in.h"

#include "core/settings/settings.h"
#include "engine/ui/input.h"
#include "game/data/data_center_sys.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/game_client.h"
#include "game/player/current_player.h"
#include "ui/window/ui_sys.h"

namespace {
std::string Setting(const char* name, const char* otherwise) {
  return Settings::Has(name) ? Settings::Get(name) : otherwise;
}

bool LogIn(Walker& player, const std::string& account) {
  player.Say("Account {0} logs in.", account);
  return TypeAccount(player, account);
}

// Chooses another server than the login proposes. On real servers the player keeps the one that has his role.
bool ChooseServer(Walker& player) {
  if (!Settings::Has("stand_in")) return true;
  if (!player.Tap("MainLoginUI/m_rectContainer/m_btnSelectSrv")) return false;
  if (!player.Until([] { return Walker::IsOpen("ServerSelectorUI"); })) return false;
  WorldDirMgr& directory = DataCenterSys::Instance().DirMgr();
  int32_t proposed = directory.SelectWorldId();
  Node& selector = *UISys::Mgr().GetUIWindowByType("ServerSelectorUI")->m_go;
  for (Node* row : selector.Find("Panel/AllSvrNode/m_scrollSvr/m_rectSvrList")->Children()) {
    if (!row->Active() || row->Find("m_goSelectNode")->Active()) continue;
    if (!player.Tap(*row) || directory.SelectWorldId() == proposed) return false;
    player.Say("Server {0} is chosen.", directory.SelectWorldId());
    return true;
  }
  return false;
}

bool HasNameForRole() {
  Node& window = *UISys::Mgr().GetUIWindowByType("InputRoleNameUI")->m_go;
  return !window.Find("m_inputName")->Get<Input>()->GetText().empty();
}

bool ChooseRole(Walker& player) {
  player.Say("The account has no role: one is made.");
  return player.Tap("InputRoleNameUI/m_groupBodyType/m_toggleFemale") && player.Until(&HasNameForRole);
}
bool MakeRole(Walker& player) { return ChooseRole(player) && GiveName(player); }

bool IsInGame() {
  return Walker::IsOpen("GameMainUI") && !Walker::IsOpen("LoadingUI") && FuncOpenMgr::Instance().IsInitFunc();
}

bool Begin(Walker& player) { return player.Tap("MainLoginUI/m_rectContainer/m_btnStart"); }

bool Enter(Walker& player) {
  if (!Begin(player)) return false;
  if (!player.Until([] { return Walker::IsOpen("InputRoleNameUI") || Walker::IsOpen("GameMainUI"); }))
    return false;
  bool isNew = Walker::IsOpen("InputRoleNameUI");
  if ((isNew && !MakeRole(player)) || !player.Until(&IsInGame)) return false;
  const PlayerData& role = *CurPlayer();
  if (isNew && role.BodyType != RoleBodyType::ROLE_BODY_FEMALE) return false;
  player.Say("{0} is in the game: role {1}, level {2}, {3} gold.", role.roleName, role.roleid, role.Level(),
             role.GetMoney(ResDef::CurrencyType::CURRENCY_GOLD));
  return true;
}
}  // namespace

bool TypeAccount(Walker& player, const std::string& account) {
  const auto isAsked = [] {
    const UIWindow* login = UISys::Mgr().GetUIWindowByType("MainLoginUI");
    return login && login->m_go->Find("m_rectContainer/SwitchActFrame")->Active();
  };
  // Who has pressed the back key there has closed the frame.
  if (!player.Until(isAsked, 1) && !player.Tap("MainLoginUI/m_rectContainer/m_rectRightBtn/m_btnSwitchAccount"))
    return false;
  return player.Type("MainLoginUI/m_rectContainer/SwitchActFrame/m_inputUser", account) &&
         player.Type("MainLoginUI/m_rectContainer/SwitchActFrame/m_inputPwd", Setting("login_key", "secret")) &&
         player.Tap("MainLoginUI/m_rectContainer/SwitchActFrame/m_btnLogin");
}

bool WalkIn(Walker& player) {
  bool isRead = player.Until([] { return Walker::IsOpen("MainLoginUI"); }) &&
                LogIn(player, Setting("account", "7")) && player.Tap("UserPrivacyUI/m_btnClose") &&
                player.Tap("GameNotifyUI/Panel/m_btnClose") &&
                player.Tap("MainLoginUI/m_rectContainer/userPrivcy/m_toggle");
  if (isRead) player.Say("The agreement and the notices are read.");
  return isRead && ChooseServer(player) && Enter(player);
}

bool WalkInAgain(Walker& player, const std::string& account) {
  return LogIn(player, account) && player.Tap("GameNotifyUI/Panel/m_btnClose") && Enter(player);
}

bool WalkOut(Walker& player) {
  DataCenterSys::Instance().AuthMgr().LogoutToSelectServer();
  const auto isOut = [] {
    return !CurPlayer() && !GameClient::Instance().IsConnected() && Walker::IsOpen("MainLoginUI");
  };
  if (!player.Until(isOut)) return false;
  player.Say("The player has left; the login is there again.");
  return true;
}

static bool IsInBattle() { return Walker::IsOpen("BattleMainUI") && !Walker::IsOpen("GameMainUI"); }

bool GiveName(Walker& player) { return player.Tap("InputRoleNameUI/m_btnCommit"); }
bool WalkToName(Walker& player, const std::string& account) {
  return LogIn(player, account) && player.Tap("GameNotifyUI/Panel/m_btnClose") && Begin(player) &&
         player.Until([] { return Walker::IsOpen("InputRoleNameUI"); }) && ChooseRole(player);
}
bool WalkIntoFirstBattle(Walker& player, const std::string& account) {
  return WalkToName(player, account) && GiveName(player) && player.Until(&IsInBattle);
}
bool WalkIntoBattle(Walker& player, const std::string& account) {
  return LogIn(player, account) && player.Tap("GameNotifyUI/Panel/m_btnClose") && Begin(player) &&
         player.Until(&IsInBattle);
}
