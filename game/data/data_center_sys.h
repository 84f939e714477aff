// Owns what the client knows of the account and the player: it logs both in, keeps the player's data true while
// the server changes it, and forgets everything at the logout.
//
// Who only needs the player asks CurPlayer() (game/player/current_player.h).
#pragma once

#include <optional>

#include "core/service/upcalls.h"
#include "core/singleton/game_parts.h"
#include "game/data/account_auth_mgr.h"
#include "game/data/world_dir_mgr.h"
#include "game/player/current_player.h"

namespace net {
struct CSActLoginRes;
struct CSActLogoutRes;
struct CSBroadcastNotifyRes;
struct CSNotifyClientEventTracking;
struct CSNotifyCreateRole;
struct CSNotifyCurrencyData;
struct CSNotifyRoleDataDirty;
struct CSNotifySvrTime;
struct CSNotifyTeamWorkLikData;
struct CSRoleData;
struct CSRoleLoginRes;
}  // namespace net

class DataCenterSys : public BaseLogicSys<DataCenterSys>, public IShellUpcalls {
 public:
  // The game's data modules in their order; set before the system starts.
  static inline std::vector<GameParts<IDataCenterModule>::Entry> Modules;

  bool OnInit() override;
  void OnUpdate() override;

  AccountAuthMgr& AuthMgr() { return m_authMgr; }
  WorldDirMgr& DirMgr() { return m_dirMgr; }
  const Ref<PlayerData>& CurPlayerData() const { return CurPlayer(); }
  uint64_t CurRoleId() const { return CurPlayer() ? CurPlayer()->roleid : 0; }

  // Connects to the selected server; everything else follows from the answers.
  void StartLoginGame();
  void RequestRoleLogin(uint64_t roleID);
  bool HasRole() const { return CurPlayer() || m_roleAskedAt; }  // logged in, or about to be
  // Drops all that belongs to the player and shows the login again. Through AccountAuthMgr.OnLogoutSuccess.
  void CleanClientData();

  void OnServerConnected(bool isReconnect) override;
  uint32_t AccountUin() override { return m_authMgr.Uin(); }
  int32_t RoleCreateDay() override { return CurPlayer() ? CurPlayer()->CreateDay() : 0; }

  AccountData CurrAccount;
  uint32_t SvrOpenTime = 0;  // since when the server is open
  bool IsNeedAutoLogin = true;
  bool IsLogout = false;
  std::string m_haveAd_str;

 private:
  void HearServer();
  void InitModule(IDataCenterModule& module);

  // The way in: role_login.cpp.
  void Connect(int32_t worldId);
  bool IsLoggingIn() const;  // or in the game
  void OnServerChosen();
  void HandleActLoginRes(const Ref<net::CSActLoginRes>& reply);
  void OnAccountReturned();
  void HandleRoleLoginRes(CSMsgResult result, const Ref<net::CSRoleLoginRes>& reply);
  void EnterGame();
  void ShowFirstScreen();

  // What the server changes: role_data.cpp.
  void ProcessRoleData(const net::CSRoleData& roleData, bool isDirty);
  void HandleNotifyRoleDataDirty(const Ref<net::CSNotifyRoleDataDirty>& notify);
  void HandleOtherCurrencyData(const Ref<net::CSNotifyCurrencyData>& notify);

  // The way out: role_logout.cpp.
  void HandleActLoginOutRes(const Ref<net::CSActLogoutRes>& reply);
  void DropRole();

  void HandleNotifySvrTime(const Ref<net::CSNotifySvrTime>& notify);
  void HandleNotifyWorldTip(const Ref<net::CSBroadcastNotifyRes>& notify);
  void HandleCreateRoleDataToReport(const Ref<net::CSNotifyCreateRole>& notify);
  void HandleNotifyEventTracking(const Ref<net::CSNotifyClientEventTracking>& notify);
  void NotifyTeamWorkLikData(const Ref<net::CSNotifyTeamWorkLikData>& notify);

  AccountAuthMgr m_authMgr;
  WorldDirMgr m_dirMgr;
  std::vector<IDataCenterModule*> m_listModule;
  std::optional<double> m_roleAskedAt;  // since when the role's login is under way
};

// The directory of servers.
inline WorldDirMgr& WorldDir() { return DataCenterSys::Instance().DirMgr(); }
