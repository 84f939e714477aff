#include "client/battle/control/relay_battle_mgr.h"

#include "battle/relay/battle_client.h"
#include "battle/relay/relay_frame_data_set.h"
#include "client/battle/control/battle_sys.h"
#include "core/log/vq_logger.h"
#include "engine/frame/clock.h"
#include "game/event/ICommUI.h"
#include "game/event/IRelayBattleUI.h"
#include "game/event/game_event.h"
#include "game/event/patient_wait.h"
#include "game/player/current_player.h"

using BattleCore::BattleClient;
using BattleCore::BattleClientEvent;

bool RelayBattleMgr::StartRelayLevel(const Room& room) {
  Reset();
  m_room = room;
  m_client = std::make_shared<BattleClient>(BattleCore::BattleStep::Clock::Plain<&Clock::UnscaledTime>());
  m_client->RegEventHandle(BattleClient::EventHandler::Of<&RelayBattleMgr::OnClientEventHandle>(this));
  m_relaySource = std::make_shared<BattleCore::RelayFrameDataSet>();
  const uint64_t role = CurPlayer() ? CurPlayer()->roleid : 0;
  if (!m_client->Connect(
          {.server = room.host, .port = room.port, .roomId = room.roomId, .roomSeq = room.roomSeq, .roleId = role},
          *m_relaySource)) {
    VqLogger::Error("connect relay server failed: {0}:{1}, RoomId:{2}, RoomSeq:{3}, role:{4}", room.host,
                    room.port, room.roomId, room.roomSeq, role);
    return false;
  }
  GameEvent::Get<ICommUI>().ShowWaitUI(kPatientWait);
  m_status = Status::Logining;
  return true;
}

void RelayBattleMgr::Update() {
  if (!IsInRelayBattle()) return;
  const auto client = m_client;  // kept alive: its news may reset this manager
  client->Update();
  if (m_client) GameEvent::Get<IRelayBattleUI>().UpdateRelayUI(m_client.get());
}

void RelayBattleMgr::Reset() {
  if (m_client) {
    m_client->RegEventHandle({});
    m_client->Close(BattleCore::CSRelayClientCloseReason::CS_RELAY_CLOSE_CLIENT);
  }
  m_client.reset();
  m_relaySource.reset();
  if (m_status == Status::Logining) GameEvent::Get<ICommUI>().FinWaitUI(kPatientWait);
  m_status = Status::Init;
  m_room = {};
  GameEvent::Get<IRelayBattleUI>().Reset();
}

void RelayBattleMgr::Restart() {
  if (m_client && m_client->IsOfflined()) m_client->TryReReadyFromOffline();
}

bool RelayBattleMgr::IsWaitReady() const {
  return m_client && (m_client->IsFirstTryReady() || m_client->IsWaitOtherReady() || m_client->IsTraceReady());
}

void RelayBattleMgr::OnClientEventHandle(BattleClientEvent event, int32_t errorCode) {
  constexpr int32_t kTimeout = 20090001;
  if (event == BattleClientEvent::EventConnected) return OnClientConnected();
  OnClientConnectFailed(event == BattleClientEvent::EventConnectTimeout ? kTimeout : errorCode);
}

void RelayBattleMgr::OnClientConnected() {
  GameEvent::Get<ICommUI>().FinWaitUI(kPatientWait);
  if (m_status != Status::Logining) return;
  m_status = Status::Logined;
  BattleSys::Instance().EnterLevelFromRelay(
      m_room.battleSeq,
      {.m_client = m_client, .m_relaySource = m_relaySource, .m_slowMode = m_client->IsSlowMode()});
}

void RelayBattleMgr::OnClientConnectFailed(int32_t errorCode) {
  m_status = Status::LoadingErr;
  GameEvent::Get<ICommUI>().FinWaitUI(kPatientWait);
  BattleSys::Instance().TellAndLeave(errorCode, Delegate<void()>::Of<&RelayBattleMgr::CancelRelayBattle>(this));
}

// Leaves also when no battle has begun yet: the player would be stuck behind the dialog.
void RelayBattleMgr::CancelRelayBattle() { BattleSys::Instance().LeaveBattle({.jumpToMain = true}); }
