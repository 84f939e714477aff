#include "client/main/game_walk.h"

#include <chrono>
#include <cstdio>
#include <optional>
#include <thread>

#include "base/format.h"
#include "client/data/data_center_sys.h"
#include "client/event/IActorLogicEvent.h"
#include "client/event/ICommUI.h"
#include "client/event/ILoginUI.h"
#include "client/event/game_event.h"
#include "client/event/not_enough_confirm_param.h"
#include "client/func_open/func_open_mgr.h"
#include "client/login/login_sys.h"
#include "client/main/game_layouts.h"
#include "client/main/game_logic.h"
#include "core/settings/settings.h"
#include "engine/frame/frame.h"
#include "net/client/game_client.h"
#include "net/client/qex_util.h"
#include "tools/stand_in_server/game_server.h"

namespace {
constexpr float kFrame = 1.0f / 60;
constexpr float kPatience = 30;

template <class... A>
void Say(std::string_view format, const A&... values) {
  std::puts(Format(format, values...).c_str());
  std::fflush(stdout);
}

std::string Setting(const char* name, const char* otherwise) {
  return Settings::Has(name) ? Settings::Get(name) : otherwise;
}

// Stands in for the player and his windows: reads the tips, presses the buttons.
class Walk : public IUiUpcalls {
 public:
  Walk() {
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    GameEvent::AddListener<&Walk::OnCreateRole>(ILoginUI_Event::ShowCreateRoleUI, this);
    GameEvent::AddListener<&Walk::OnLoading>(ICommUI_Event::ShowLoadingUI, this);
    GameEvent::AddListener<&Walk::OnMainUI>(ICommUI_Event::ShowGameMainUI, this);
    GameEvent::AddListener<&Walk::OnQuestion>(ICommUI_Event::ShowNotEnoughConfirmUI, this);
    GameEvent::AddListener<&Walk::OnGold>(IActorLogicEvent_Event::OnMainPlayerGoldChange, this);
    if (!Settings::Has("game_server")) {
      m_standIn.emplace(stand_in::GameServerSettings{.PacketKey = Settings::Get("packet_key"), .HasRole = false});
      Say("The stand-in server of this machine serves.");
    }
    OpenGameLayouts();
    GameLogicMain::Init();
  }

  bool Run() {
    std::string account = Setting("account", "7");
    if (!Enter(account)) return false;
    if (!m_standIn) return Leave();
    return ReceiveGold() && ComeBack() && Leave() && Enter("8") && Gold() != kGift && Leave();
  }

  void ShowTipMsg(const std::string& text) override { Say("The player sees a tip: {0}", text); }
  bool HasWindow(std::string_view name) override { return m_hasMainUI && name == "GameMainUI"; }
  void CloseAllWindow(bool) override { m_hasMainUI = false; }

 private:
  static constexpr uint32_t kGift = 999;
  static DataCenterSys& Center() { return DataCenterSys::Instance(); }
  static uint32_t Gold() { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_GOLD); }

  bool Enter(const std::string& account) {
    Say("Account {0} logs in.", account);
    Center().AuthMgr().RequestAuth(account, Setting("login_key", ""));
    if (m_standIn) Center().DirMgr().m_listWorld[0].port = m_standIn->Port();
    Center().StartLoginGame();
    auto isIn = [this] { return m_hasMainUI && FuncOpenMgr::Instance().IsInitFunc(); };
    if (!Until(isIn)) return false;
    const PlayerData& player = *CurPlayer();
    Say("{0} is in the game: role {1}, level {2}, {3} gold.", player.roleName, player.roleid, player.Level(),
        Gold());
    return true;
  }

  bool ReceiveGold() {
    QexUtil::ExcuteGM(Format("gold {0}", kGift));
    return Until([] { return Gold() == kGift; });
  }

  bool ComeBack() {
    Say("The server sends a damaged frame.");
    m_standIn->Misbehave(stand_in::Mischief::Damage);
    m_standIn->Push(2028, stand_in::Out().U32(0).U32(0).U32(0).Done());
    GameClient& client = GameClient::Instance();
    if (!Until([&] { return !client.IsEntered(); })) return false;
    Say("The client has left the connection.");
    return Until([&] { return client.IsEntered(); });
  }

  bool Leave() {
    Center().AuthMgr().LogoutToSelectServer();
    bool isOut = Until([] { return !CurPlayer() && !GameClient::Instance().IsConnected(); });
    if (isOut) Say("The player has left; the login is there again.");
    return isOut;
  }

  // Frame after frame, until it holds or took too long. Time runs as fast as the stand-in can follow.
  template <class F>
  bool Until(F holds) {
    for (float waited = 0; !holds(); waited += kFrame) {
      bool isLost = !CurPlayer() && GameClient::Instance().Status() == GameClientStatus::StatusClose;
      if (waited > kPatience || isLost) return false;
      Frame::Run(kFrame);
      if (m_standIn) {
        m_standIn->Update();
      } else {
        std::this_thread::sleep_for(std::chrono::duration<float>(kFrame));
      }
    }
    return true;
  }

  void OnCreateRole() {
    Say("The account has no role: one is made.");
    constexpr uint8_t kWoman = 2;
    LoginSys::Instance().ReqRoleCreate("Fern", kWoman);
  }
  void OnLoading(Delegate<void()> onLoaded) { onLoaded(); }
  void OnMainUI(Delegate<void()> onLoaded) {
    m_hasMainUI = true;
    onLoaded();
    GameEvent::Get<ICommUI>().MainUIShowed();
  }
  void OnQuestion(Ref<NotEnoughConfirmParam> question) { Say("The player is asked: {0}", question->m_content); }
  void OnGold(uint32_t oldVal, uint32_t newVal) {
    if (m_hasMainUI) Say("Gold: {0}, before {1}.", newVal, oldVal);
  }

  std::optional<stand_in::GameServer> m_standIn;
  bool m_hasMainUI = false;
};
}  // namespace

bool WalkGame() {
  // The game may call it as long as the program runs.
  static Walk& walk = *new Walk;
  bool isGood = walk.Run();
  GameClient::Instance().Shutdown();
  Say(isGood ? "The game works." : "The player didn't get through.");
  return isGood;
}
