#include "battle/relay/battle_client.h"

#include <algorithm>

#include "base/codec/pb_buf.h"
#include "battle/command/frame_cmds.h"
#include "battle/relay/relay_frame_data_set.h"
#include "core/log/b_logger.h"

namespace BattleCore {
namespace {

constexpr uint8_t kMagic = 66;
constexpr int32_t kHeadSize = 4, kLengthPlace = 2, kMostBytes = 2048, kMostCmds = 8;
constexpr int32_t kOtherRoom = 20040018;  // text of the error

constexpr int32_t kUsualFps = 30, kSlowFps = 15;  // of the battle
constexpr float kSendReadyIntervalTime = 0.2f;
constexpr float kOfflineTimeout = 2;  // seconds without a frame of the server
constexpr float kReReadyTimeout = 2;
constexpr int32_t kConnectRetryCount = 3;
constexpr uint64_t kEnterWaitReadyStatusFrameCount = 50;  // frames of the server that this client may be behind
constexpr uint32_t kRecoveryReadyStatusFrameCount = 20;   // frames of the client

enum Cmd : uint8_t {
  kLoginRoomReq = 1,
  kLoginRoomRes = 2,
  kSyncFrameDataReq = 3,
  kBroadcastFrameData = 4,
  kReadyBattleReq = 6,
  kReadyBattleRes = 7,
  kNotifyNeedReReady = 9,
  kCloseReq = 10,
  kSetSpeedUpReq = 13,
};

Ref<CSRelayPkg> CreateRelayPkg(uint8_t cmd) {
  auto pkg = MakeRef<CSRelayPkg>();
  pkg->Magic = kMagic;
  pkg->Cmd = cmd;
  pkg->create();
  return pkg;
}

}  // namespace

BattleClient::BattleClient(BattleStep::Clock clock) : m_clock(std::move(clock)) {}
BattleClient::~BattleClient() { Close(CSRelayClientCloseReason::CS_RELAY_CLOSE_CLIENT); }

void BattleClient::SetStatus(Status status) {
  if (status == m_status) return;
  if (m_status == Status::StatusBattle) ClearUploads();
  m_status = status;
  m_statusTime = m_clock();
  BLogger::Warning("battle client status: {0}, time:{1}", static_cast<int32_t>(status), m_statusTime);
}

void BattleClient::ClearUploads() {
  m_waitingCmds.clear();
  m_newFrames.clear();
}

void BattleClient::Finish(BattleClientFinishReason reason) {
  BLogger::Warning("battle client finished: {0}", static_cast<int32_t>(reason));
  SetStatus(Status::StatusFinish);
}

bool BattleClient::Connect(const Room& room, RelayFrameDataSet& frameDataSet) {
  BLogger::Warning("start battle connect: {0}:{1}, sync durTime:{2}", room.server, room.port, room.syncMinDurTime);
  Close(CSRelayClientCloseReason::CS_RELAY_CLOSE_CLIENT);
  if (room.server.empty()) {
    BLogger::EditorFatal("invalid server address");
    return false;
  }
  m_frameDataSet = &frameDataSet;
  m_room = room;
  m_roomInfo->RoomID = room.roomId;
  m_roomInfo->RoomSeq = room.roomSeq;
  m_connectRetryCount = 0;
  m_sendStat.Reset();
  m_recvStat.Reset();
  m_ping = {};
  m_socket = BattleSockectFactory::CreateBattleSocket();
  m_socket->SetHandleRead(IBattleSocket::OnHandleRead::Of<&BattleClient::OnDatagram>(this));
  SetStatus(Status::StatusConnecting);
  Reconnect(&BattleClient::SendLogin);  // without a network it tries again later
  return true;
}

bool BattleClient::Reconnect(bool (BattleClient::*onConnected)()) {
  const auto call = IBattleSocket::BattleSocketOnConnect::Fn(this, [=, this] { return (this->*onConnected)(); });
  if (m_socket->Create(m_room.server, m_room.port, call)) return true;
  BLogger::Warning("socket create error");
  return false;
}

void BattleClient::Close(CSRelayClientCloseReason reason) {
  const bool isConnected = m_status >= Status::StatusConnected && m_status <= Status::StatusBattle;
  if (HasRoom() && isConnected && reason == CSRelayClientCloseReason::CS_RELAY_CLOSE_BATTLE_FIN) {
    const Ref<CSRelayPkg> pkg = CreateRelayPkg(kCloseReq);
    pkg->Body->RelayCloseReq->RoomInfo = m_roomInfo;
    pkg->Body->RelayCloseReq->PlayerId = m_playerId;
    pkg->Body->RelayCloseReq->Reason = static_cast<int32_t>(reason);
    Send(*pkg);
  }
  if (m_socket) m_socket->Close();
  m_socket.reset();
  m_roomInfo->RoomID = 0;
  m_playerId = 0;
  SetStatus(Status::StatusInit);
  ClearUploads();
  m_frameDataSet = nullptr;
  m_lastUploadTime = m_lastSendReadyBattleTime = 0;
  m_onceReadyed = m_waitOtherReady = m_slowMode = false;
  SpeedUp = 1;
}

bool BattleClient::Send(CSRelayPkg& pkg) {
  uint8_t bytes[kMostBytes];
  ProtoBase::PbWriteBuf buf(bytes, sizeof bytes);
  if (pkg.pack(buf) != 0) return false;
  buf.writeUInt16(static_cast<uint16_t>(buf.getUsedSize()), kLengthPlace);
  if (m_socket->SendTo(std::span(bytes, static_cast<size_t>(buf.getUsedSize())))) {
    m_sendStat.ReportSize(buf.getUsedSize(), m_clock());
    return true;
  }
  BLogger::Warning("m_socket.SendTo failed, CmdID[{0}]", pkg.Cmd);
  return false;
}

bool BattleClient::SendLogin() {
  const Ref<CSRelayPkg> pkg = CreateRelayPkg(kLoginRoomReq);
  pkg->Body->RelayLoginRoomReq->RoomInfo = m_roomInfo;
  pkg->Body->RelayLoginRoomReq->RoleID = m_room.roleId;
  return Send(*pkg);
}

bool BattleClient::SendReadyAgain() { return SendReadyBattleData(m_frameDataSet->RecvedRunSvrFrameId()); }

bool BattleClient::SendReadyBattleData(uint32_t frameId) {
  if (!HasRoom() || m_status < Status::StatusConnected || m_status > Status::StatusOffline) return false;
  SetStatus(Status::StatusWaitBattle);
  m_lastSendReadyBattleTime = m_clock();
  const Ref<CSRelayPkg> pkg = CreateRelayPkg(kReadyBattleReq);
  pkg->Body->ReadyBattleReq->RoomInfo = m_roomInfo;
  pkg->Body->ReadyBattleReq->RoomPlayerID = m_playerId;
  pkg->Body->ReadyBattleReq->ClientFrameId = frameId;
  return Send(*pkg);
}

void BattleClient::TryReReadyFromOffline() {
  if (m_status != Status::StatusOffline) return;
  SetStatus(Status::StatusWaitBattle);
  Reconnect(&BattleClient::SendReadyAgain);
}

void BattleClient::SendRelaySetSpeedUpReq(int32_t speedUp) {
  if (!HasRoom()) return;
  const Ref<CSRelayPkg> pkg = CreateRelayPkg(kSetSpeedUpReq);
  pkg->Body->RelaySetSpeedUpReq->RoomInfo = m_roomInfo;
  pkg->Body->RelaySetSpeedUpReq->SpeedUp = speedUp;
  Send(*pkg);
}

bool BattleClient::SendFrameCmdData(const BattleFrameCmd& cmdData) {
  if (!HasRoom() || m_status != Status::StatusBattle) return false;
  Ref<BattleFrameCmd> copy;
  cmdData.CopyTo(copy);
  const FrameCmdType type = cmdData.Type;
  const auto same = std::find_if(m_waitingCmds.begin(), m_waitingCmds.end(),
                                 [type](const Ref<BattleFrameCmd>& each) { return each->Type == type; });
  if (same != m_waitingCmds.end() && type == FrameCmdType::FRAME_CMD_MOVE) {
    *same = copy;
    return true;
  }
  if (same != m_waitingCmds.end() || m_waitingCmds.size() >= kMostCmds) Upload();
  m_waitingCmds.push_back(copy);
  return true;
}

// A broken datagram, or one for somebody else, changes nothing.
void BattleClient::OnDatagram(std::span<const uint8_t> data) {
  const auto size = static_cast<int32_t>(data.size());
  m_recvStat.ReportSize(size, m_clock());
  if (size < kHeadSize || data[0] != kMagic) {
    return BLogger::Warning("unpack udp magic failed: {0}", data.empty() ? 0 : data[0]);
  }
  ProtoBase::PbReadBuf buf(data.data(), size);
  auto pkg = MakeRef<CSRelayPkg>();
  const int32_t error = pkg->unpack(buf);
  if (error != 0 || pkg->PkgLen > size) {
    return BLogger::Warning("unpack udp data failed: {0}, cmd: {1}", error, data[1]);
  }
  switch (pkg->Cmd) {
    case kLoginRoomRes: return OnLoginRes(*pkg->Body->RelayLoginRoomRes);
    case kBroadcastFrameData: return OnBroadcast(*pkg->Body->RelayBroadcastFrameData);
    case kReadyBattleRes: return OnReadyRes(*pkg->Body->ReadyBattleRes);
    case kNotifyNeedReReady: return OnNeedReReady(*pkg->Body->RelayNotifyNeedReReady);
    default: break;
  }
}

bool BattleClient::IsOwnRoom(const CSRelayRoomInfo& roomInfo) const {
  if (roomInfo.RoomID == m_roomInfo->RoomID && roomInfo.RoomSeq == m_roomInfo->RoomSeq) return true;
  BLogger::Warning("CompareRoomInfo failed, roomId:[{0}][{1}] SeqID:[{2}][{3}]", m_roomInfo->RoomID,
                   roomInfo.RoomID, m_roomInfo->RoomSeq, roomInfo.RoomSeq);
  return false;
}

void BattleClient::OnLoginRes(const CSRelayLoginRoomRes& res) {
  if (m_status != Status::StatusConnecting) return;
  if (res.Ret != 0) {
    BLogger::Warning("connect relay result failed: {0}", res.Ret);
    return m_eventHandle(BattleClientEvent::EventConnectFail, static_cast<int32_t>(res.Ret));
  }
  if (!IsOwnRoom(*res.RoomInfo)) return m_eventHandle(BattleClientEvent::EventConnectFail, kOtherRoom);
  m_slowMode = res.SlowMode != 0;
  SpeedUp = FP(res.SpeedUp) / 10;
  for (int32_t i = 0; i < res.AllPlayerInfo->PlayerCount; ++i) {
    const Ref<CSRelayRoomPlayerInfo> player = res.AllPlayerInfo->PlayerInfo[i];
    if (player->RoleID == m_room.roleId) m_playerId = player->PlayId;
  }
  m_frameDataSet->Init(m_slowMode ? kSlowFps : kUsualFps, res.Fps, *res.AllPlayerInfo);
  SetStatus(Status::StatusConnected);
  m_eventHandle(BattleClientEvent::EventConnected, 0);
}

bool BattleClient::CheckNeedFinishBattle(int32_t svrRoomStatus) {
  if (svrRoomStatus >= 2 && svrRoomStatus <= 5) return false;
  Finish(BattleClientFinishReason::SvrRoomStatusFinish);
  return true;
}

// A client that is far behind the server catches up before the player can act.
void BattleClient::OnReadyRes(const CSRelayReadyBattleRes& res) {
  if (m_status != Status::StatusWaitBattle) return;
  if (res.Ret != 0) return Finish(BattleClientFinishReason::SvrRoomReadyError);
  if (!IsOwnRoom(*res.RoomInfo) || CheckNeedFinishBattle(res.Status)) return;
  if (res.Status == 2) m_waitOtherReady = true;
  if (res.Status != 3 && res.Status != 5) return;
  const uint32_t received = m_frameDataSet->RecvedRunSvrFrameId();
  if (received < res.ClientFrameId) {
    return BLogger::Warning("invalid ready res clientId[{0}], latest client[{1}]", res.ClientFrameId, received);
  }
  const bool isNear = res.ClientFrameId + kEnterWaitReadyStatusFrameCount >= res.ServerFrameId;
  SetStatus(isNear ? Status::StatusBattle : Status::StatusWaitTraceReady);
  m_onceReadyed = true;
  m_lastRecvFrameTime = m_clock();
}

void BattleClient::OnBroadcast(const CSRelayBroadcastFrameData& data) {
  if (!HasRoom() || (m_status != Status::StatusBattle && m_status != Status::StatusWaitTraceReady)) return;
  if (!IsOwnRoom(*data.RoomInfo)) return BLogger::EditorFatal("invlaid broadcast room info");
  m_lastRecvFrameTime = m_clock();
  const auto perFrame = static_cast<uint32_t>(m_frameDataSet->ClientFrameBuffCount());
  const uint32_t svrFrame = perFrame * data.SvrFrameId, played = m_frameDataSet->ClientRunFrameId();
  if (svrFrame < played + kRecoveryReadyStatusFrameCount) SetStatus(Status::StatusBattle);
  // This machine has slept. No clock shows that, and the frames that came meanwhile have waited in the socket.
  if (svrFrame > played + perFrame * kEnterWaitReadyStatusFrameCount) SetStatus(Status::StatusWaitTraceReady);
  for (int32_t i = 0; i < data.FrameCount; ++i) {
    m_newFrames.insert(data.FrameList[i]->FrameID);
    m_frameDataSet->ProcessFrameData(*data.FrameList[i]);
  }
  m_frameDataSet->SvrFrameId = data.SvrFrameId;
}

void BattleClient::OnNeedReReady(const CSRelayNotifyNeedReReady& notify) {
  if (!IsOwnRoom(*notify.RoomInfo) || CheckNeedFinishBattle(notify.Status)) return;
  if (m_status == Status::StatusBattle) PrepareReReady();
}

void BattleClient::PrepareReReady() {
  SetStatus(Status::StatusWaitBattle);
  m_newFrames.clear();
  m_lastSendReadyBattleTime = 0;
  m_waitOtherReady = false;
}

uint32_t BattleClient::ClientRunFrameId() const { return m_frameDataSet ? m_frameDataSet->ClientRunFrameId() : 0; }
uint32_t BattleClient::SvrRunFrameId() const { return m_frameDataSet ? m_frameDataSet->SvrFrameId : 0; }

void BattleClient::Update() {
  PollSocket();
  switch (m_status) {
    case Status::StatusConnecting: return UpdateConnecting();
    case Status::StatusWaitBattle: return UpdateWaitBattle();
    case Status::StatusWaitTraceReady:
    case Status::StatusBattle: return UpdateBattle();
    default: break;
  }
}

// A datagram may close the client, so the socket is kept alive until it has handed over all.
void BattleClient::PollSocket() {
  if (const std::shared_ptr<IBattleSocket> socket = m_socket) socket->Update();
}

void BattleClient::UpdateConnecting() {
  // The system itself gives up a look-up, after it has asked all name servers.
  if (m_socket->IsLookingUp()) return RefreshStatusTime();
  const double waited = m_clock() - m_statusTime;
  if (waited <= m_room.timeout) return;
  BLogger::Warning("connect to client timeout: {0}, max timeout:{1}", waited, m_room.timeout);
  if (m_connectRetryCount < kConnectRetryCount) {
    BLogger::Warning("resend connect request: {0}", m_connectRetryCount);
    RefreshStatusTime();
    ++m_connectRetryCount;
    Reconnect(&BattleClient::SendLogin);
    return;
  }
  Close(CSRelayClientCloseReason::CS_RELAY_CLOSE_CLIENT);
  m_eventHandle(BattleClientEvent::EventConnectTimeout, 0);
}

void BattleClient::UpdateWaitBattle() {
  const double now = m_clock();
  if (m_onceReadyed && now - m_statusTime > kReReadyTimeout) return SetStatus(Status::StatusOffline);
  if (now - m_lastSendReadyBattleTime > kSendReadyIntervalTime) SendReadyAgain();
}

void BattleClient::UpdateBattle() {
  const bool hasNews = !m_waitingCmds.empty() || !m_newFrames.empty();
  if (hasNews && m_clock() - m_lastUploadTime >= m_room.syncMinDurTime) Upload();
  if (m_clock() - m_lastRecvFrameTime > kOfflineTimeout) PrepareReReady();
}

// Sends the waiting commands, and the number of the last frame of the server that has come without a gap.
void BattleClient::Upload() {
  m_lastUploadTime = m_clock();
  const Ref<CSRelayPkg> pkg = CreateRelayPkg(kSyncFrameDataReq);
  CSRelaySyncFrameDataReq& req = *pkg->Body->RelaySyncFrameDataReq;
  req.RoomInfo = m_roomInfo;
  req.RoomPlayerID = m_playerId;
  req.RevClientFrameID = m_frameDataSet->RecvedRunSvrFrameId();
  req.FrameData->FrameCmdCount = static_cast<uint8_t>(m_waitingCmds.size());
  for (size_t i = 0; i < m_waitingCmds.size(); ++i) req.FrameData->FrameCmdData.Set(i, m_waitingCmds[i]);
  Send(*pkg);
  ClearUploads();
}

}  // namespace BattleCore
