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
  enum class Status { Idle, WaitOtherReady, TraceReady, Offline, AutoConnect, TryReady, Finish };
  static Status DesiredStatus(const BattleCore::BattleClient& client);
  void OnUpdateRelayUI(const BattleCore::BattleClient* client);
  void Enter(Status status);
  void Leave();
  void ShowProgress();
  void ShowFinish();
  void TryAgain();

  Status m_status = Status::Idle;
  uint32_t m_startFrame = 0;  // where catching up began
  double m_nextTry = 0;       // when the client tries again to come back
};
