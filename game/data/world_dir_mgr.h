// The game servers that a player can choose, from the directory service, and the one that he has chosen.
#pragma once

#include "core/service/msg_result.h"
#include "game/data/server_directory.h"

// One group of the server selector.
struct ServerAreaData {
  int32_t m_areaIdx = 0;
  List<WorldInfo> m_listServer;  // in the order of the directory

  bool IsWorldInArea(int32_t worldId) const;
};

class WorldDirMgr {
 public:
  enum class DirState : int32_t { INIT, LOADING, LOADED, FAILED };

  // Asks the directory again. The result comes as ILoginUI events; when it fails the player is asked whether to
  // try again. `refreshSelect`: chooses a server too.
  void LoadDir(bool refreshSelect);
  // False, and everything stays, when the text is no directory.
  bool ParseDirJson(const std::string& text);
  DirState CurDirState() const { return m_eDirState; }
  void ResetDirState() { m_eDirState = DirState::INIT; }

  // --- Servers

  const List<WorldInfo>& worldList() const { return m_directory.Worlds; }
  // None when the directory doesn't list it.
  Ptr<const WorldInfo> GetWorldInfo(int32_t worldId) const;
  Ptr<const WorldInfo> GetLastOpenWorldInfo() const;
  List<WorldInfo> GetAllHaveRoleDataSvrInfo() const;
  List<WorldInfo> GetAllRecommendSvrInfo() const;
  List<ServerAreaData> GetServerAreaList() const;
  Ptr<const ServerAreaData> GetSvrAreaData(int32_t areaIdx) const;
  Ptr<const AccoundLoginInfo> GetAccoundSvrLoginInfo(int32_t worldID) const;
  int32_t GetDicLoginInfoCount() const { return m_directory.Roles.Count(); }

  // --- The player's choice

  int32_t SelectWorldId() const { return m_selectWorldID; }
  // A server that isn't listed changes nothing.
  void SetSelectWorldId(int32_t value);
  // Whether the player may get in without pressing the start button. Not before the list knows who he is.
  bool CanAutoLogin() const { return m_canAutoLogin && !m_needRefreshSelect; }
  int32_t LoginWorldId() const { return m_loginWorld; }
  void SetLoginWorldId(int32_t worldId);
  // False on servers for those who review the game, where the phone's rules forbid it.
  bool CanShowShop() const;

  // --- A version for some servers

  // None when the server doesn't get that version.
  Ref<AssetVerInfo> CheckNeedGrayUpdate(int32_t worldId) const;
  bool IsForbidEnterOtherWorld() const { return m_directory.GrayBansOthers; }
  Ref<AssetVerInfo> GetCurrGrayDownVerInfo() const;

  // --- Switches

  bool IsWhiteFlag() const { return m_isWhiteFlag; }
  bool IsOpenSubscribe() const { return m_directory.IsOpenSubscribe; }
  bool IsOpenHeadfunc() const { return m_directory.IsOpenHeadfunc; }
  // Whether the agreement counts as signed.
  bool GetPrivacyState() const;

  std::string m_dirFullPath;  // the last request, for developers

 private:
  void StartLoadDir();
  void OnDirLoad(CSMsgResult result, const std::string& text);
  void AskToRetry();
  void SelectFirst();
  int32_t GetLastVisitWorldId() const;
  int32_t GetValidMaxLvRoleWorldId() const;
  int32_t GetFirstNewWorldId() const;
  bool CheckCanAutoLogin(int32_t lastLogin) const;
  void InitAreaData();

  DirState m_eDirState = DirState::INIT;
  ServerDirectory m_directory;
  Dict<int32_t, ServerAreaData> m_dicSvrArea;
  bool m_isWhiteFlag = false;
  int32_t m_selectWorldID = 0;
  int32_t m_loginWorld = 0;
  bool m_needRefreshSelect = true;
  bool m_canAutoLogin = false;
};
