#include "client/main/connection_walk.h"

#include <chrono>
#include <cstdio>
#include <optional>
#include <thread>

#include "base/format.h"
#include "base/text.h"
#include "core/package/base_config_info.h"
#include "core/service/upcalls.h"
#include "core/settings/settings.h"
#include "core/strings/string_utility.h"
#include "core/time/game_time.h"
#include "engine/frame/frame.h"
#include "engine/platform/platform.h"
#include "net/client/game_client.h"
#include "net/client/game_client_factory.h"
#include "net/client/proto_util.h"
#include "net/client/qex_util.h"
#include "proto/command.h"
#include "proto/login.h"
#include "proto/result.h"
#include "proto/role.h"
#include "tools/stand_in_server/game_server.h"

namespace {
constexpr float kFrame = 1.0f / 60;
constexpr float kPatience = 30;

template <class... A>
void Say(std::string_view format, const A&... values) {
  std::puts(Format(format, values...).c_str());
  // Shows each line at once, even when the output goes to a pipe or the program breaks off later.
  std::fflush(stdout);
}

uint32_t NumberSetting(const char* name, uint32_t otherwise) {
  uint32_t number = otherwise;
  // A missing setting gives the default, but one that can't be read as a number is an error.
  if (Settings::Has(name) && !ParseNumber(Settings::Get(name), number)) {
    throw GameError(Format("the setting {0} is no number", name));
  }
  return number;
}

class Walk : public IShellUpcalls, public IUiUpcalls {
 public:
  // The registries and handlers get `this` and are never told to drop it, so a Walk must outlive
  // its Run.
  Walk() {
    VqGameClientFactory::RegistImp(GameClientFactoryImp::Instance().Get());
    BaseClsTemplate<IShellUpcalls>::RegistImp(this);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    m_client = &GameClient::Instance();
    m_client->RegCmdHandle(2002, CSMsgDelegate::Of<&Walk::OnAccount>(this));
    m_client->RegCmdHandle(2006, CSMsgDelegate::Of<&Walk::OnRole>(this));
    m_client->RegCmdHandle(2010, CSMsgDelegate::Of<&Walk::OnHeartbeat>(this));
  }
  bool Run() {
    const std::string& key = Settings::Get("packet_key");
    m_client->SetEncryptKey(key);
    std::string host = "127.0.0.1";
    if (Settings::Has("game_server")) {
      host = Settings::Get("game_server");
      m_port = static_cast<int32_t>(NumberSetting("game_port", 0));
    } else {
      m_standIn.emplace(stand_in::GameServerSettings{.PacketKey = key});
      m_port = m_standIn->Port();
      Say("The stand-in server of this machine serves.");
    }
    Say("Connecting to {0}, port {1}.", host, m_port);
    m_client->Connect(host, m_port, false);
    // A refusal also ends the wait with success, so m_failed is asked once more.
    if (!Until([&] { return m_roles > 0 || m_failed; }) || m_failed) return false;
    // A missing heartbeat is only reported; once the role is in, the result is true.
    if (!Until([&] { return m_heartbeats > 0; })) Say("No heartbeat was answered.");
    if (m_standIn) ShowReturn();
    return true;
  }

  // Runs for the first connection and for each return; the flag is passed on in the login request.
  void OnServerConnected(bool isReconnect) override {
    Say(isReconnect ? "Connected again." : "Connected.");
    DeviceFacts device = Platform::Get().Device();
    Ref<net::CSPkg> req = ProtoUtil::BuildCSMsg(2001);
    net::CSActLoginReq& login = *req->Body->ActLoginReq;
    login.Uin = AccountUin();
    login.SvrID = 1;
    login.LoginKey = Settings::Has("login_key") ? Settings::Get("login_key") : "";
    login.Reconnect = isReconnect;
    login.NetworkType = GameClient::GetNetworkType();
    login.PhoneModel = StringUtility::CutForField(device.Model, 128);
    login.PhoneOS = StringUtility::CutForField(device.System, 128);
    login.Device = StringUtility::CutForField(device.Id, 128);
    login.AbVersion = BaseConfigInfo::Version();
    m_client->SendCSMsg(req);
  }
  uint32_t AccountUin() override { return NumberSetting("account", 7); }
  void ShowTipMsg(const std::string& text) override { Say("The player sees a tip: {0}", text); }

 private:
  // Frame after frame, until it holds or took too long. Time runs as fast as the stand-in can follow.
  template <class F>
  bool Until(F holds) {
    for (float waited = 0; !holds(); waited += kFrame) {
      // A closed connection is a failure only before the first role. Later the loop goes on,
      // because ShowReturn waits for the client to come back.
      if (waited > kPatience || m_client->Status() == GameClientStatus::StatusClose) m_failed = m_roles == 0;
      if (waited > kPatience || m_failed) return false;
      Frame::Run(kFrame);
      GameTime::StartFrame();
      m_client->OnUpdate();
      if (m_standIn) {
        m_standIn->Update();
      } else {
        std::this_thread::sleep_for(std::chrono::duration<float>(kFrame));
      }
    }
    return true;
  }

  void ShowReturn() {
    Say("The server sends a damaged frame.");
    // Set before the push, so that it is in force when the frame goes out.
    m_standIn->Misbehave(stand_in::Mischief::Damage);
    m_standIn->Push(2028, stand_in::Out().U32(0).U32(0).U32(0).Done());
    Until([&] { return !m_client->IsEntered(); });
    Say("The client has left the connection.");
    Until([&] { return m_client->IsEntered(); });
  }

  void OnAccount(CSMsgResult result, Ref<net::CSPkg> msg) {
    if (QexUtil::CheckHaveError<net::CSActLoginRes>(result, msg)) return;
    net::CSActLoginRes& reply = *msg->Body->ActLoginRes;
    if (!Accepted(*reply.Result, "login")) return;
    m_client->SetStatus(GameClientStatus::StatusEnter);
    m_client->SetWatchReconnect(true);
    m_client->ResetReconnectCnt();
    // The key from the reply is in place before the role request is sent.
    m_client->SetSimpleEncKey(reply.SimpleEncKey);
    Say("Account {0} is logged in.", reply.UinInfo->Uin);
    // After a return the server may still hold the role. Then no role login follows and m_roles
    // doesn't grow, which is why ShowReturn waits for IsEntered instead.
    if (reply.Reconnect != 0) return Say("Its role is still in play.");
    Ref<net::CSPkg> req = ProtoUtil::BuildCSMsg(2005);
    req->Body->RoleLoginReq->RoleID = reply.UinInfo->RoleID;
    m_client->SendCSMsg(req);
  }

  void OnRole(CSMsgResult result, Ref<net::CSPkg> msg) {
    if (QexUtil::CheckHaveError<net::CSRoleLoginRes>(result, msg)) return;
    net::CSRoleLoginRes& reply = *msg->Body->RoleLoginRes;
    if (!Accepted(*reply.Result, "role")) return;
    ++m_roles;
    const net::CSRoleBaseData& role = *reply.RoleData->BaseData;
    Say("Role {0}: {1}, level {2}, {3} gold.", reply.UinInfo->RoleID, role.RoleName, role.Level, role.Gold);
  }

  void OnHeartbeat(CSMsgResult result, Ref<net::CSPkg> msg) {
    if (result != CSMsgResult::NoError) return;
    // The server sends back the client's own time, so both values are from one clock: sent at
    // 12.00 and back at 12.05 gives 50 ms.
    float since = GameTime::unscaledTime - msg->Body->HeatBeatRes->HeatEchoTime;
    if (++m_heartbeats == 1) Say("A heartbeat came back after {0:0} ms.", since * 1000);
  }

  // Zero means success. Any other result sets m_failed, which makes Until give up without using
  // its whole patience.
  bool Accepted(const net::ProtoResult& result, const char* what) {
    if (result.Ret == 0) return true;
    Say("The server refuses the {0}: {1}.", what, result.Ret);
    m_failed = true;
    return false;
  }

  Ptr<GameClient> m_client;
  std::optional<stand_in::GameServer> m_standIn;
  int32_t m_port = 0;
  int32_t m_roles = 0;
  int32_t m_heartbeats = 0;
  bool m_failed = false;
};
}  // namespace

bool WalkConnection() {
  // The game client may call it as long as the program runs.
  static Walk& walk = *new Walk;
  bool good = walk.Run();
  // Done after a failed walk too, so that no connection stays open.
  GameClient::Instance().Shutdown();
  Say(good ? "The connection works." : "The login did not work.");
  return good;
}
