// Brings a lost connection back without the player's help, a few times, and then leaves it to the player. Before
// each attempt it asks the update server whether this version may still play.
#pragma once

#include "base/delegate.h"

class GameClient;

enum class ClientConnectWatcherStatus : int32_t {
  StatusInit,              // decides what to do next
  StatusReconnectAuto,     // an attempt is under way
  StatusReconnectConfirm,  // the player was asked
  StatusWaitExit
};

class ClientConnectWatcher {
 public:
  explicit ClientConnectWatcher(GameClient& client);

  // A change starts a new series of attempts.
  void SetEnable(bool enable);
  // The player is logged in again, maybe while he was asked: the next loss starts a new series, too.
  void ResetReconnectCnt();
  void Update();
  // The player chose to try again.
  void OnReConnect();

  // Calls back when this version may play. Otherwise the player can only leave or restart. A check that fails is
  // silent, or with `isForceError` asks the player whether to repeat it.
  static void CheckClientVersion(Delegate<void()> callback, bool isForceError);

 private:
  void SetStatus(ClientConnectWatcherStatus status);
  void DecideNext();
  static void OnVersionReply(const std::string& reply, const Delegate<void()>& callback, bool isForceError);
  static void CheckClientVersionNoPass();
  static void CheckClientVersionError(Delegate<void()> callback);

  GameClient& m_client;
  ClientConnectWatcherStatus m_status = ClientConnectWatcherStatus::StatusInit;
  double m_statusTime;
  double m_nextAttempt = 0;  // not before
  int32_t m_reconnetCnt = 0;
  int32_t m_disconnectReason = 0;
  bool m_enable = false;
};
