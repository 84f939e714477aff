// How the line to the other players of a battle stands: what the player waits for, and what ends it.
#pragma once

#include "ui/window/ui_sys.h"

namespace BattleCore {
class BattleClient;
}

class RelayBattleUIController : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  enum class Status { Idle, WaitOthers, TraceReady, Offline, AutoConnect, TryReady, Finish };
  static Status DesiredStatus(const BattleCore::BattleClient& client);
  void OnUpdateRelayUI(const BattleCore::BattleClient* client);
  void Enter(Status status);
  void Leave();
  void ShowProgress();
  void ShowFinish();
  void TryAgain();
  void ShowOthers();
  static void HideOthers();

  Status m_status = Status::Idle;
  uint32_t m_startFrame = 0;  // where catching up began
  double m_pauseEnd = 0;      // before that the player is neither brought back nor told for whom he waits
};
