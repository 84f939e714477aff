// What the directory service says about the game servers, read as a whole: a broken answer changes nothing.
#pragma once

#include <optional>
#include <string>

#include "base/dict.h"
#include "base/list.h"
#include "game/update/asset_ver_info.h"

// One game server; the directory calls it a world.
struct WorldInfo {
  enum State : int32_t { kOpen = 2, kRunning = 4, kNew = 8, kHot = 16 };

  int32_t world_id = 0;
  std::string name;
  std::string host;
  int32_t port = 0;
  int32_t state = 0;             // kOpen, kRunning...
  uint32_t uin_open_time = 0;    // after that time only accounts with a role there are let in; 0: no such limit
  std::string enter_svr_notice;  // what the other players read then
  uint32_t ispingshen = 0;       // 1: for those who review the game

  bool IsRunning() const { return (state & kRunning) != 0; }
  bool IsNew() const { return (state & kNew) != 0; }
  bool IsWebGLPingShen() const;
  bool IsNotCanShowShop() const;
  // The picture of the server's state. The start button doesn't ask it: only the selected server decides on that.
  std::string StateIconName() const;
  bool IsGray() const { return (state & (kOpen | kRunning)) == 0; }
  // `tipsText` says why not.
  bool CanEnter(std::string& tipsText) const;
};

// A server on which the account has a role.
struct AccoundLoginInfo {
  int32_t m_worldID = 0;
  int32_t m_playerLevel = 0;
};

struct ServerDirectory {
  List<WorldInfo> Worlds;  // running ones first, then new ones, then by their number
  Dict<int32_t, AccoundLoginInfo> Roles;
  List<int32_t> LastVisited;  // the latest first
  bool HasRoles = false;      // false: the players' earlier servers count

  // A version that only players of some servers get.
  List<int32_t> GrayWorlds;
  Ref<AssetVerInfo> GrayVersion = MakeRef<AssetVerInfo>();
  bool GrayBansOthers = false;  // players with that version may not enter other servers

  std::optional<bool> IsTester;
  bool IsOpenSubscribe = true;
  bool IsOpenHeadfunc = true;
  // Whether the agreement counts as signed: for everybody, and in mini games for accounts without and with roles.
  bool IsAutoSignPrivacy = false;
  bool IsNewUserAutoSign = false;
  bool IsOldUserAutoSign = false;

  // Nothing, after telling the log, when it makes no sense.
  static std::optional<ServerDirectory> Parse(const std::string& text);
};
