#include "game/net/game_client.h"

#include "base/codec/pb_print.h"
#include "base/console.h"
#include "base/format.h"
#include "base/number.h"
#include "core/log/vq_logger.h"
#include "core/package/qex_platform.h"
#include "core/service/upcalls.h"
#include "core/service/vq_event_log_report.h"
#include "core/time/game_time.h"
#include "engine/frame/stand_still.h"
#include "engine/platform/platform.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/game_client_factory.h"
#include "game/net/owed_answers.h"
#include "game/net/proto_util.h"
#include "game/net/request_count.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "net/packet/cs_pkg_print.h"
#include "proto/command.h"
#include "proto/login.h"

namespace {
constexpr int32_t kSendBuffSize = 307200;
constexpr int32_t kRecvBuffSize = 512000;
constexpr uint32_t kConnectWaitId = 1000002;
constexpr int32_t kAccountLogin = 2001;
constexpr int32_t kAccountLoginRes = 2002;
constexpr int32_t kHeartBeatReq = 2009;
constexpr int32_t kHeartBeatRes = 2010;
constexpr int32_t kGoodsInfo = 4308;
constexpr float kLogPause = 5;
constexpr float kLoginTimeout = 15;

uint32_t requestCount = 0;

// A parameter that is missing or makes no sense would close the connection at once.
template <class N>
N AtLeastOne(N value, N otherwise) {
  return value < 1 ? otherwise : value;
}

void LogReceived(int32_t cmdId, const net::CSPkgBody& body) {
  if (GameClient::IsIgnorLog(cmdId)) return;
  ProtoBase::PbPrintBuf text;
  // The answer to the login holds the key of the line.
  if (cmdId != kAccountLoginRes) net::PrintBody(text, body, cmdId);
  BLogger::Debug("received {0} {1}", cmdId, text.getVisualBuf());
}

void ShowException(ConsoleKind kind, const std::string& message, const std::string& stackTrace) {
  if (kind != ConsoleKind::Exception) return;
  Upcall<IUiUpcalls>().ShowLogUI(
      Format("客户端报错，请截图发群 \n#内容#：---{0} \n#位置#：---{1}", message, stackTrace));
}
}  // namespace

uint32_t RequestCount() { return requestCount; }

GameClient::GameClient() : m_sendBuff(kSendBuffSize), m_connectWatcher(*this) {
  ParamConfigMgr& params = ParamConfigMgr::Instance();
  m_heartBeatDurTime = AtLeastOne(params.GetFloatParam(FuncIdDef::GameClientHeatBeatDurTime), 5.0f);
  m_heatBeatTimeoutMaxCount = AtLeastOne(params.GetIntParam(FuncIdDef::GameClientHeatBeatRetryCount), 2);
  m_msgTimeout = AtLeastOne(params.GetFloatParam(FuncIdDef::GameClientMsgTimeout), 5.0f);
  m_dispatcher.SetTimeout(m_msgTimeout);
  VqLogger::Warning("GameClient timeout: {0}", m_msgTimeout);

  m_connect =
      VqGameClientFactory::CreateTcpClient({.m_sendBuffSize = kSendBuffSize, .m_recvBuffSize = kRecvBuffSize});
  m_connect->RegEventConnected(Delegate<void()>::Of<&GameClient::OnEventConnected>(this));
  m_connect->RegEventConnectFail(IGameClient::Failure::Of<&GameClient::OnEventConnectFail>(this));
  m_connect->RegEventClosed(IGameClient::Failure::Of<&GameClient::OnEventClosed>(this));
  m_connect->RegEventRecvData(Delegate<bool(ProtoBase::PbReadBuf&)>::Of<&GameClient::OnRecvData>(this));
  if (QexPlatform::IsPcOrEditorPlatform()) {
    console::OnMessage.Add(decltype(console::OnMessage)::Listener::Plain<&ShowException>());
  }
}

bool GameClient::Connect(const std::string& host, int32_t port, bool reconnect) {
  m_lastLogDisconnectErrTime = 0;
  m_lastNetErrCode = 0;
  m_lastHbTime = 0;
  m_heatBeatTimeoutNum = 0;
  if (reconnect) {
    GameEvent::Get<ICommUI>().ShowWaitUITip(kConnectWaitId, TextConfigMgr::GetText(20020052), {});
  } else {
    m_connectWatcher.SetEnable(false);
    GameEvent::Get<ICommUI>().ShowWaitUI(kConnectWaitId);
  }
  m_lastHost = host;
  m_lastPort = port;
  m_status = reconnect ? GameClientStatus::StatusReconnect : GameClientStatus::StatusInit;
  return m_connect->Connect(host, port);
}

void GameClient::Reconnect() {
  if (m_lastHost.empty() || m_lastPort <= 0) {
    return ShowTip("Invalid reconnect param");
  }
  m_connectWatcher.OnReConnect();
  Connect(m_lastHost, m_lastPort, true);
}

void GameClient::Shutdown() {
  m_connect->Close();
  m_status = GameClientStatus::StatusInit;
}

// The connection is closed first: handlers that hear that their request has failed can't send another one.
void GameClient::EndSession() {
  Shutdown();
  OwedAnswers::Instance().BeginRole(0);
  const NobodyReadsTips silence;
  m_dispatcher.GiveUpAll();
}

void GameClient::OnEventConnected() {
  GameEvent::Get<ICommUI>().FinWaitUI(kConnectWaitId);
  bool isReconnect = m_status == GameClientStatus::StatusReconnect;
  m_status = GameClientStatus::StatusLogin;
  m_silentSince = GameTime::unscaledTime;
  IShellUpcalls& shell = Upcall<IShellUpcalls>();
  VqEventLogReport::StartEnterServer(shell.AccountUin());
  shell.OnServerConnected(isReconnect);
}

void GameClient::OnEventConnectFail(int32_t errCode, const std::string& err) {
  ShowTip(20020019);
  GameEvent::Get<ICommUI>().FinWaitUI(kConnectWaitId);
  VqLogger::Error("Client connect failed: {0},{1}", errCode, err);
  m_status = GameClientStatus::StatusClose;
  m_lastNetErrCode = errCode;
}

void GameClient::OnEventClosed(int32_t errCode, const std::string& err) {
  ShowTip(20020020);
  GameEvent::Get<ICommUI>().FinWaitUI(0);
  VqLogger::Error("Client closed: {0}, err:{1}", errCode, err);
  m_status = GameClientStatus::StatusClose;
  m_lastNetErrCode = errCode;
}

bool GameClient::IsStatusCanSendMsg(int32_t cmdId) {
  if (IsEntered() || (m_status == GameClientStatus::StatusLogin && cmdId == kAccountLogin)) return true;
  if (GameTime::unscaledTime > m_lastLogDisconnectErrTime + kLogPause) {
    VqLogger::Error("GameClient not connected, send msg failed, CmdId[{0}]", cmdId);
    m_lastLogDisconnectErrTime = GameTime::unscaledTime;
  }
  ShowTip(20020051);
  return false;
}

bool GameClient::SendCSMsg(const Ref<net::CSPkg>& reqPkg, int32_t resCmd, CSMsgDelegate resHandler,
                           bool needShowWaitUI) {
  if (!IsStatusCanSendMsg(reqPkg->Head->Cmd)) return false;
  if (!DoSendData(reqPkg)) {
    resHandler(CSMsgResult::InternalError, nullptr);
    m_dispatcher.NotifyCmdHandle(resCmd, CSMsgResult::InternalError, nullptr);
    return false;
  }
  if (!resHandler) return true;
  uint32_t echo = reqPkg->Head->Echo;
  m_dispatcher.RegSeqHandle(echo, resCmd, std::move(resHandler));
  if (resCmd != kHeartBeatRes && echo != 0 && needShowWaitUI) GameEvent::Get<ICommUI>().ShowWaitUI(echo);
  return true;
}

bool GameClient::SendCSMsg(const Ref<net::CSPkg>& reqPkg) {
  return IsStatusCanSendMsg(reqPkg->Head->Cmd) && DoSendData(reqPkg);
}

bool GameClient::DoSendData(const Ref<net::CSPkg>& reqPkg) {
  if (reqPkg->Head->Cmd != kHeartBeatReq) ++requestCount;
  m_sendBuff.clearUsedData();
  if (int32_t result = reqPkg->pack(m_sendBuff)) {
    // The request's handler is told by the caller.
    VqLogger::ReportFatal("pkg encode failed, CmdId[{0}] Err[{1}] Stack[{2}]", reqPkg->Head->Cmd,
                          ProtoBase::PbError::getErrorString(result), "");
    return false;
  }
  return m_connect->SendCsMsg(m_sendBuff, false);
}

bool GameClient::OnRecvData(ProtoBase::PbReadBuf& data) {
  int32_t start = data.getUsedSize();
  m_csMiniPkgHead.unpack(data);
  data.setUsedSize(start);
  m_heatBeatTimeoutNum = 0;
  m_silentSince = -1;
  int32_t cmdId = m_csMiniPkgHead.Cmd;
  constexpr uint16_t kFullPacket = 12867;
  constexpr uint16_t kShortPacket = 12868;
  // An error in a handler skips the last lines of this function, so that its report names the command.
  if (m_csMiniPkgHead.Magic == kFullPacket) {
    if (Ref<net::CSPkg> msg = ProtoUtil::UnpackCSMsg(data)) {
      LogReceived(cmdId, *msg->Body);
      VqEventLogReport::SetLastRecvCMDId(cmdId);
      OwedAnswers::Instance().OnAnswer(cmdId, msg->Head->Echo);
      m_dispatcher.NotifyMsg(msg);
    }
  } else if (m_csMiniPkgHead.Magic == kShortPacket) {
    if (Ref<net::CSMiniPkg> msg = ProtoUtil::UnpackCSMiniMsg(data)) {
      LogReceived(cmdId, *msg->Body);
      VqEventLogReport::SetLastRecvCMDId(cmdId);
      m_dispatcher.NotifyMiniMsg(msg, OwedAnswers::Instance().OnAnswer(cmdId, std::nullopt));
    }
  } else {
    VqLogger::Fatal("unpack proto failed, invalid magic {0}", m_csMiniPkgHead.Magic);
    return false;
  }
  VqEventLogReport::SetLastRecvCMDId(0);
  return true;
}

void GameClient::OnUpdate() {
  m_dispatcher.Update();
  OwedAnswers::Instance().OnUpdate();
  CheckLoginTimeout();
  TickHeartBeat();
  CheckHeatBeatTimeout();
  m_connectWatcher.Update();
}

// No heartbeat runs before the login: without this a silent server would hold the player for ever.
void GameClient::CheckLoginTimeout() {
  if (!AwaitsLogin() || GameTime::unscaledTime <= m_silentSince + kLoginTimeout) return;
  Shutdown();
  OnEventClosed(ToInt(GameClientDisconnReason::ReasonOther), "no answer to the login");
}

// Also while the game stands still: the server takes nobody for gone who is only away. Then nobody waits for the
// answers: all would be late in the same moment, and end the next connection, too. But a line on which nothing
// comes is lost.
void GameClient::TickHeartBeat() {
  const double now = OutsideTime();
  if (!IsEntered() || now <= m_lastHbTime + m_heartBeatDurTime) return;
  m_lastHbTime = now;
  Ref<net::CSPkg> req = ProtoUtil::BuildCSMsg(kHeartBeatReq);
  req->Body->HeatBeatReq->HeatEchoTime = static_cast<float>(now);
  if (GameTime::unscaledDeltaTime == 0) {
    if (std::exchange(m_silentSince, GameTime::unscaledTime) >= 0) ++m_heatBeatTimeoutNum;
    return void(SendCSMsg(req));
  }
  SendCSMsg(req, kHeartBeatRes, CSMsgDelegate::Of<&GameClient::HandleHeatBeatRes>(this));
}

void GameClient::HandleHeatBeatRes(CSMsgResult result, Ref<net::CSPkg>) {
  if (result == CSMsgResult::NoError) m_heatBeatTimeoutNum = 0;
  if (result != CSMsgResult::MsgTimeOut) return;
  ++m_heatBeatTimeoutNum;
  VqLogger::Warning("heat beat timeout: {0}", m_heatBeatTimeoutNum);
}

void GameClient::CheckHeatBeatTimeout() {
  if (m_heatBeatTimeoutNum < m_heatBeatTimeoutMaxCount) return;
  Shutdown();
  m_heatBeatTimeoutNum = 0;
  m_status = GameClientStatus::StatusClose;
  VqLogger::Error("heat beat detect timeout");
}

uint8_t GameClient::GetNetworkType() {
  switch (Platform::Get().Network()) {
    case NetworkKind::Local: return 1;
    case NetworkKind::Mobile: return 2;
    default: return 0;
  }
}

bool GameClient::IsIgnorLog(int32_t cmdId) {
  if (!VqLogger::IsSetLevel(ToInt(VqLogLevel::DEBUG))) return true;
  return cmdId == kHeartBeatReq || cmdId == kHeartBeatRes || cmdId == kGoodsInfo;
}
