#include "client/main/game_walk.h"

#include <chrono>
#include <cstdio>
#include <optional>
#include <thread>

#include "base/file.h"
#include "base/format.h"
#include "base/text.h"
#include "client/data/data_center_sys.h"
#include "client/func_open/func_open_mgr.h"
#include "client/main/base_lib_mgr.h"
#include "client/main/game_layouts.h"
#include "client/main/stand_in_world.h"
#include "core/resources/vq_resources.h"
#include "core/service/key_store.h"
#include "core/settings/settings.h"
#include "engine/frame/frame.h"
#include "engine/ui/input.h"
#include "engine/ui/pointer.h"
#include "engine/ui/stage.h"
#include "engine/web/curl_web.h"
#include "engine/window/input_state.h"
#include "net/client/game_client.h"
#include "net/client/qex_util.h"
#include "ui/window/ui_sys.h"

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

void SayTip(const std::string& text) { Say("The player reads: {0}", text); }

// Plays as a player does: looks for buttons, taps them, types.
class Walk {
 public:
  explicit Walk(const std::string& bundles) {
    if (Settings::Has("stand_in")) {
      // Kept as a member because EnterAsSomebodyElse later serves a changed version of the same
      // answers.
      m_answers = OpenedFile(Settings::Get("stand_in")).ReadAll();
      m_standIn.emplace(m_answers);
      Say("The stand-ins of this machine serve.");
    } else {
      Web::Use(MakeCurlWeb());
    }
    Stage::Open();
    // The path of the bundles decides on both the layouts and the scene; without one, the layouts
    // come from the plain folders.
    bundles.empty() ? OpenGameLayouts() : OpenStartupLayouts(bundles);
    BaseLibMgr::InitLib();
    VqKeyStore::RegistImp(nullptr);  // nothing of this run is kept
    VqResources::LoadScene(bundles.empty() ? "SceneMain" : "SceneRelease", false);
  }

  bool Run() {
    bool isThere = Until([] { return IsOpen("MainLoginUI"); });
    UIManager::OpenTip = Delegate<void(const std::string&)>::Plain<&SayTip>();
    if (!isThere || !ReadTheAgreement() || !Enter()) return false;
    // The steps below need m_standIn, as they damage frames and change answers, so with a real
    // server the walk ends here.
    if (!m_standIn) return Leave();
    // The last check of the gold shows that the second player didn't inherit the 999 of the first.
    return ReceiveGold() && ComeBack() && Leave() && EnterAsSomebodyElse() && Gold() != kGift && Leave();
  }

 private:
  static constexpr uint32_t kGift = 999;
  static DataCenterSys& Center() { return DataCenterSys::Instance(); }
  // Needs a current player, so it may be asked only between Enter and Leave.
  static uint32_t Gold() { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_GOLD); }
  static bool IsOpen(std::string_view window) { return UISys::Mgr().GetUIWindowByType(window); }

  bool LogIn(const std::string& account) {
    Say("Account {0} logs in.", account);
    return Type("MainLoginUI/m_rectContainer/SwitchActFrame/m_inputUser", account) &&
           Type("MainLoginUI/m_rectContainer/SwitchActFrame/m_inputPwd", Setting("login_key", "secret")) &&
           Tap("MainLoginUI/m_rectContainer/SwitchActFrame/m_btnLogin");
  }

  // The order is the game's: closing the agreement for the first time loads the notices, and they
  // have to be closed before the toggle is tapped.
  bool ReadTheAgreement() {
    bool isRead = LogIn(Setting("account", "7")) && Tap("UserPrivacyUI/m_btnClose") &&
                  Tap("GameNotifyUI/Panel/m_btnClose") && Tap("MainLoginUI/m_rectContainer/userPrivcy/m_toggle");
    if (isRead) Say("The agreement and the notices are read.");
    return isRead;
  }

  bool Enter() {
    if (!Tap("MainLoginUI/m_rectContainer/m_btnStart")) return false;
    // An account with a role goes straight to the main window; one without stops at the choice of
    // a name.
    if (!Until([] { return IsOpen("InputRoleNameUI") || IsOpen("GameMainUI"); })) return false;
    if (IsOpen("InputRoleNameUI") && !MakeRole()) return false;
    // The main window alone isn't enough: the loading window must be gone and the functions set up
    // before the player counts as in the game.
    if (!Until(
            [] { return IsOpen("GameMainUI") && !IsOpen("LoadingUI") && FuncOpenMgr::Instance().IsInitFunc(); })) {
      return false;
    }
    const PlayerData& player = *CurPlayer();
    Say("{0} is in the game: role {1}, level {2}, {3} gold.", player.roleName, player.roleid, player.Level(),
        Gold());
    return true;
  }

  bool MakeRole() {
    Say("The account has no role: one is made.");
    // No name is typed here; the walk waits until the game has put one into the field, and only
    // then commits.
    return Tap("InputRoleNameUI/m_groupBodyType/m_toggleFemale") && Until([] {
             Input* name =
                 UISys::Mgr().GetUIWindowByType("InputRoleNameUI")->m_go->Find("m_inputName")->Get<Input>();
             return !name->GetText().empty();
           }) &&
           Tap("InputRoleNameUI/m_btnCommit");
  }

  bool ReceiveGold() {
    QexUtil::ExcuteGM(Format("gold {0}", kGift));
    bool isThere = Until([] { return Gold() == kGift; });
    if (isThere) Say("{0} gold arrive.", kGift);
    return isThere;
  }

  bool ComeBack() {
    Say("The server sends a damaged frame.");
    m_standIn->Server().Misbehave(stand_in::Mischief::Damage);
    m_standIn->Server().Push(2028, stand_in::Out().U32(0).U32(0).U32(0).Done());
    GameClient& client = GameClient::Instance();
    // Both halves must be seen, first out and then in. Waiting for the return alone would succeed
    // at once, while the client is still entered.
    if (!Until([&] { return !client.IsEntered(); })) return false;
    Say("The client has left the connection.");
    return Until([&] { return client.IsEntered(); });
  }

  bool Leave() {
    Center().AuthMgr().LogoutToSelectServer();
    // Leaving is complete only when the player's data, the connection and the game's windows have
    // all given way to the login.
    bool isOut =
        Until([] { return !CurPlayer() && !GameClient::Instance().IsConnected() && IsOpen("MainLoginUI"); });
    if (isOut) Say("The player has left; the login is there again.");
    return isOut;
  }

  bool EnterAsSomebodyElse() {
    // The account number comes from the web answers, so they are changed from 7 to 8 before the
    // login. The agreement isn't expected a second time, just the notices.
    m_standIn->SetWebAnswers(Replace(m_answers, "\"uin\":7", "\"uin\":8"));
    return LogIn("8") && Tap("GameNotifyUI/Panel/m_btnClose") && Enter();
  }

  // As soon as the player can.
  bool Tap(std::string_view path) {
    std::string why;
    auto tap = [&] {
      try {
        Pointer::Tap(path);
        // The tap throws as long as the button can't be reached, and is tried again in the next
        // frame. The last reason is kept for the message.
        return true;
      } catch (const GameError& error) {
        why = error.what();
        return false;
      }
    };
    bool isTapped = Until(tap);
    if (!isTapped) Say("The player can't tap it: {0}", why);
    return isTapped;
  }

  bool Type(std::string_view path, const std::string& text) {
    if (!Tap(path)) return false;
    // The tap has made this field the edited one. It is emptied first, so that text from an
    // earlier login doesn't mix with the new.
    Input::Edited()->SetText("");
    InputState typed;
    typed.Typed = text;
    Input::Read(typed);
    return true;
  }

  // Frame after frame, until it holds or took too long. Time runs as fast as the stand-ins can follow.
  template <class F>
  bool Until(F holds) {
    // The condition is asked before the first frame, so one that already holds costs no time.
    // Patience ends after about 1800 frames.
    for (float waited = 0; !holds(); waited += kFrame) {
      if (waited > kPatience) return false;
      Frame::Run(kFrame);
      // A real server needs real time to answer, so each frame then lasts at least its sixtieth of
      // a second.
      if (!m_standIn) std::this_thread::sleep_for(std::chrono::duration<float>(kFrame));
    }
    return true;
  }

  std::string m_answers;
  std::optional<StandInWorld> m_standIn;
};
}  // namespace

bool WalkGame(const std::string& bundles) {
  // The game may call it as long as the program runs.
  static Walk& walk = *new Walk(bundles);
  bool isGood = walk.Run();
  GameClient::Instance().Shutdown();
  Say(isGood ? "The game works." : "The player didn't get through.");
  return isGood;
}
