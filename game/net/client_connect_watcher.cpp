#include "game/net/client_connect_watcher.h"

#include <algorithm>

#include "base/console.h"
#include "core/json/vq_json.h"
#include "core/log/vq_logger.h"
#include "core/package/qex_platform.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/upcalls.h"
#include "core/time/game_time.h"
#include "engine/frame/stand_still.h"
#include "game/event/ICommUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/net/game_client.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "net/http/http_request.h"

using Status = ClientConnectWatcherStatus;

namespace {
constexpr int32_t kCheckClientVerTimeOut = 10;
constexpr uint32_t kVersionWaitId = 1000003;
constexpr double kAttemptEvery = 6;  // seconds on average, so that a server that fails after each login can get up

// When a server goes down, all its players lose it in the same moment. Each of them waits a little, up to a second
// at first and then up to two, so that they don't come back in the same moment, too, again and again.
double PauseBefore(int32_t attempt) {
  return Upcall<IShellUpcalls>().AccountUin() % 1000 / 1000.0 * std::min(attempt, 2);
}

void AskPlayer(int32_t content, Delegate<void()> first, Delegate<void()> second) {
  auto question = MakeQuestion(G::R(content), G::R(texts::kNotice));
  question->HaveCloseBtn = false;
  question->BtnAction = {std::move(first), std::move(second)};
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(question);
}
}  // namespace

ClientConnectWatcher::ClientConnectWatcher(GameClient& client) : m_client(client), m_statusTime(OutsideTime()) {}

void ClientConnectWatcher::SetEnable(bool enable) {
  if (m_enable == enable) return;
  m_enable = enable;
  m_nextAttempt = 0;
  m_reconnetCnt = 0;
  SetStatus(Status::StatusInit);
}

void ClientConnectWatcher::ResetReconnectCnt() {
  m_reconnetCnt = 0;
  SetStatus(Status::StatusInit);
}

void ClientConnectWatcher::SetStatus(Status status) {
  if (m_status == status) return;
  m_status = status;
  m_statusTime = OutsideTime();
}

void ClientConnectWatcher::OnReConnect() {
  if (m_status == Status::StatusReconnectConfirm) SetStatus(Status::StatusReconnectAuto);
}

void ClientConnectWatcher::Update() {
  if (m_client.IsEntered()) m_statusTime = OutsideTime();  // so it tells when the line was lost
  if (!m_enable || m_client.IsEntered()) return;
  if (m_status == Status::StatusInit) return DecideNext();
  float patience = 1.2f * m_client.MsgTimeout();
  if (m_status == Status::StatusReconnectAuto && OutsideTime() > m_statusTime + patience) {
    SetStatus(Status::StatusInit);
  }
}

void ClientConnectWatcher::DecideNext() {
  int32_t mostAttempts = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::GameClientAutoReconnectCount);
  bool askPlayer = m_reconnetCnt > mostAttempts;
  const double next = std::max(m_statusTime + PauseBefore(m_reconnetCnt + 1), m_nextAttempt);
  if (!askPlayer && OutsideTime() < next) return;
  if (m_reconnetCnt == 0) m_disconnectReason = m_client.LastNetErrCode();
  if (GameTime::unscaledDeltaTime > 0) ++m_reconnetCnt;  // while he is away it tries on: nobody could be asked
  if (askPlayer) {
    SetStatus(Status::StatusReconnectConfirm);
    return Upcall<IUiUpcalls>().ShowNetDisconn(m_disconnectReason);
  }
  SetStatus(Status::StatusReconnectAuto);
  // After a while without attempts, two may follow each other at once.
  m_nextAttempt = std::max(m_nextAttempt + kAttemptEvery, OutsideTime());
  // The player may have logged out, or be in the game again, when the answer comes. A connection whose login
  // nobody answers gives way to another one.
  auto reconnect = [this] {
    bool isWanted = m_enable && m_status == Status::StatusReconnectAuto && !m_client.IsEntered();
    if (isWanted) m_client.Reconnect();
  };
  CheckClientVersion(Delegate<void()>::Fn(this, reconnect), false);
}

void ClientConnectWatcher::CheckClientVersion(Delegate<void()> callback, bool isForceError) {
  if (!VqPlatform::IsUseAssetBundle()) return callback();
  // The player waits for it: with each further tap he would be asked once more whether he tries again.
  if (isForceError) GameEvent::Get<ICommUI>().ShowWaitUI(kVersionWaitId);
  auto answer = [callback, isForceError](CSMsgResult result, const std::string& reply) {
    if (isForceError) GameEvent::Get<ICommUI>().FinWaitUI(kVersionWaitId);
    if (result == CSMsgResult::NoError && !reply.empty()) return OnVersionReply(reply, callback, isForceError);
    if (isForceError) CheckClientVersionError(callback);
  };
  VqHttpRequest::Request(VqPlatform::GetCheckVersionUrl(false),
                         VqHttpRequest::CallBack::Fn(&GameClient::Instance(), answer), kCheckClientVerTimeOut,
                         false);
}

void ClientConnectWatcher::OnVersionReply(const std::string& reply, const Delegate<void()>& callback,
                                          bool isForceError) {
  Ref<VqJsonData> json = VqJson::Deserialize(reply);
  int32_t update = 0;
  bool isReadable = json && Guarded("version check", [&] { update = json->GetIntDataByKey("update"); });
  if (!isReadable) {
    VqLogger::Error("Deserialize json [{0}] failed", reply);
    if (isForceError) CheckClientVersionError(callback);
  } else if (update != 0) {
    CheckClientVersionNoPass();
  } else {
    callback();
  }
}

// No further attempt could succeed.
void ClientConnectWatcher::CheckClientVersionNoPass() {
  GameClient::Instance().SetWatchReconnect(false);
  AskPlayer(20020053, Delegate<void()>::Plain<&QexPlatform::QuitGame>(),
            Delegate<void()>::Plain<&VqQexLib::RestartApp>());
}

void ClientConnectWatcher::CheckClientVersionError(Delegate<void()> callback) {
  auto logOut = [] { Upcall<ILoginUpcalls>().OnPlatformLogout(); };
  auto repeat = [callback] { CheckClientVersion(callback, true); };
  GameClient* owner = &GameClient::Instance();
  AskPlayer(20020066, Delegate<void()>::Fn(owner, logOut), Delegate<void()>::Fn(owner, repeat));
}
