// What developers and testers type: lines that begin with "$" run in the client, and any room can add commands for
// them. Without Developer::IsOn none of them runs.
//
//   ClientGm::Instance().RegGmCmd("gold", [](const ClientGm::Words& words) { ... });
#pragma once

#include <string>
#include <string_view>

#include "base/delegate.h"
#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/service/upcalls.h"
#include "core/singleton/singleton.h"

struct SaveGm;

class ClientGm : public Singleton<ClientGm>, public IGmUpcalls {
 public:
  using Words = List<std::string>;  // what follows the command
  using HandleGM = Delegate<void(const Words&)>;

  // From any room's InGame_...(). The first one of a name stays.
  void RegGmCmd(std::string_view cmd, HandleGM handle);
  void RegGmCmd(std::string_view cmd, void (*handle)(const Words&));
  // The line without its "$". A command's own failure reaches the caller.
  void HandleClientGM(const std::string& line) override;
  // What a command answers; the open console shows it.
  static inline Event<const std::string&> OnText;

  // ShowMonsterHp has changed.
  static inline Event<> OnShowMonsterHp;

  // What was typed, newest first. False behind the oldest entry: then it is the newest one again, or none.
  void AddCommend(const std::string& commend);
  bool GetCommendByIndex(int32_t index, std::string& commend) const;
  // The same for commands that were chosen from the table.
  void AddCommendCfg(const Ref<SaveGm>& commendcfg);
  bool GetCommendCfgByIndex(int32_t index, Ref<SaveGm>& commend) const;

  // Test switches that hold until the process ends.
  bool debugNotchScreen = false;
  bool SaveBattleRecord = true;
  bool ShowMonsterHp = false;
  bool HideBattleDebugUI = false;
  bool HideAllBattleUI = false;
  bool ActiveBattleMainUI = true;
  bool SkipPlayWinAnimtimer = false;
  std::string NeedExpCfgRate = "1";

 private:
  Dict<std::string, HandleGM> m_dictCmd;
  List<std::string> m_commendList;
  List<Ref<SaveGm>> m_commendCfgList;
};
