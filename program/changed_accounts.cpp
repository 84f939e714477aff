#include "program/changed_accounts.h"

#include <algorithm>
#include <array>
#include <random>
#include <string>
#include <vector>

#include "battle/actor/actor_data.h"
#include "battle/actor/player_entity.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_view.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_native_step_debugger.h"
#include "core/service/sdk_callback.h"
#include "engine/ui/input.h"
#include "engine/ui/pointer.h"
#include "engine/ui/text.h"
#include "game/data/data_center_sys.h"
#include "game/net/game_client.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/text/text_config_mgr.h"
#include "program/heard_exceptions.h"
#include "program/missing_answers.h"
#include "program/sample_visits.h"
#include "program/stand_in_world.h"
#include "program/walk_in.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kFirstChapter = 1, kResultIsLost = 21006001;

bool IsAtHome() {
  return !Features().IsRunningBattle() && UISys::Mgr().IsGameMainInTop() && GameClient::Instance().IsEntered();
}
bool IsInStage() {
  return Walker::IsOpen("BattleMainUI") && !Walker::IsOpen("LoadingUI") &&
         BattleSys::Instance().CurBattleState() == ClientBattleState::InBattle;
}
bool IsFighting() { return IsInStage() && ShownBattle().Logic() && OwnBattlePlayer(); }

class Session {
 public:
  Session(StandInWorld& world, int32_t seed, uint32_t firstAccount)
      : m_world(world), m_random(static_cast<uint32_t>(seed)), m_accounts{firstAccount, firstAccount + 1} {
    m_world.Server().OnRequest = [this](uint32_t, uint16_t command) {
      const bool isKnown = std::ranges::find(m_kinds, command) != m_kinds.end();
      if (!isKnown && command != stand_in::kHeartbeat) m_kinds.push_back(command);
    };
  }
  ~Session() { m_world.Server().OnRequest = nullptr; }

  bool Play() {
    constexpr size_t kFewestTurns = 15, kMoreTurns = 15;
    for (size_t turns = kFewestTurns + Below(kMoreTurns); turns > 0; --turns) {
      const bool isAtLogin = Walker::IsOpen("MainLoginUI") && !Walker::IsOpen("InputRoleNameUI");
      if (isAtLogin ? Below(10) == 0 : Below(3) == 0) MakeTrouble();
      if (isAtLogin && Below(3) == 0) m_world.Rest(0);
      if (Below(6) == 0) ChangeInPlatformsMenu();
      TakeTurn();
      if (!IsGood()) return Fail("He loses the line, or worse.");
      if (!IsHisOwnRole()) return Fail("He plays with somebody else's role.");
    }
    Note("The server is itself again.");
    m_world.Rest(0);
    m_world.Server().Troubles.ReadAllAtOnce();
    m_isCalm = true;
    if (!ComesHome()) return false;
    for (const uint32_t account : m_accounts) {
      if (!LeaveFor(account)) return Fail("He doesn't get to the login.");
      if (!ComesHome() || !GetsIntoBattle()) return false;
    }
    return LeaveFor(0) || Fail("He doesn't get to the login.");
  }

 private:
  size_t Below(size_t end) { return m_random() % end; }
  template <class... A>
  void Note(std::string_view format, const A&... values) {
    m_diary.push_back(Format(format, values...));
  }
  // The game has survived all exceptions, but each costs somebody his line, or what he has done.
  bool IsGood() {
    m_faults += m_exceptions.Take();
    return m_faults.empty();
  }
  bool Fail(std::string_view why) {
    IsGood();
    for (const std::string& line : m_diary) m_player.Say("  {0}", line);
    const Handle<UIWindow> top = UISys::Mgr().GetWindowInReach();
    m_player.Say("{0} {1} is open. {2}", why, top ? top->name() : "Nothing", m_faults);
    return false;
  }

  void MakeTrouble() {
    if (!m_kinds.empty() && Below(3) == 0) return LeaveOut();
    constexpr float kRests[] = {1, 3, 8, 30};
    const size_t kind = Below(std::size(kRests) + 2);
    if (kind < std::size(kRests)) {
      Note("The server rests for {0} seconds.", kRests[kind]);
      return m_world.Rest(kRests[kind]);
    }
    const char* command = kind == std::size(kRests) ? "close" : "restart";
    Note("The server: {0}", command);
    m_world.Server().Command(command);
  }

  // The line works, but one kind of request gets no answer, or a late one.
  void LeaveOut() {
    constexpr double kLate = 12;
    const uint16_t kind = m_kinds[Below(m_kinds.size())];
    const bool isLate = Below(2) == 0;
    Note("{0} {1}.", RequestName(kind), isLate ? "is answered late from now on" : "gets no answer any more");
    m_world.Server().Troubles.ReadLate(kind, isLate ? kLate : stand_in::LineTroubles::kNever);
  }

  // The game tries to come back for so long, and asks the player then.
  void StayAway() {
    constexpr float kMinute = 60;
    Note("The server is away for a minute.");
    m_world.Server().CloseAll();
    m_world.Rest(kMinute);
    m_player.Wait(kMinute);
  }

  // That menu is there at any time, also in a battle or while he logs out.
  void ChangeInPlatformsMenu() {
    m_account = m_accounts[Below(m_accounts.size())];
    Note("In the platform's menu he chooses account {0}.", m_account);
    SDKCallback::LoginSuccessAction(Format(R"({{"uuid":"{0}"}})", m_account));
  }
  static bool IsHisOwnRole() {
    constexpr uint64_t kRolesOfAccount = 100;
    return !CurPlayer() || CurPlayer()->roleid / kRolesOfAccount == DataCenterSys::Instance().AuthMgr().Uin();
  }

  // --- What the player does about the window that he sees

  void TakeTurn() {
    constexpr float kWaits[] = {0.05f, 0.3f, 1, 4};
    struct Sight {
      std::string_view Window;
      void (Session::*Act)();
    };
    static constexpr Sight kSights[] = {
        {"Tip_NetDisconn", &Session::Reconnect}, {"CommonButtonTipUI", &Session::Answer},
        {"GameNotifyUI", &Session::Close},       {"InputRoleNameUI", &Session::NameRole},
        {"MainLoginUI", &Session::LogIn},        {"BattleReliveUI", &Session::Revive},
        {"BattleResultUI", &Session::SeeResult}, {"BattleChapterRandomSkillUI", &Session::Start},
        {"BattleMainUI", &Session::Fight},       {"GameMainUI", &Session::ActAtHome}};
    const Handle<UIWindow> top = UISys::Mgr().GetWindowInReach();
    const auto sight = std::ranges::find(kSights, top ? top->ClassName() : "", &Sight::Window);
    if (sight != std::end(kSights)) {
      (this->*sight->Act)();
    } else if (top && !top->IsFixedUI()) {
      Close();
    }
    m_player.Wait(kWaits[Below(std::size(kWaits))]);
  }
  bool Tap(const std::string& button) {
    const bool isTapped = TryTap(button);
    Note("{0} {1}", isTapped ? "He taps" : "He can't tap", button);
    return isTapped;
  }
  void Close() {
    const Handle<UIWindow> top = UISys::Mgr().GetWindowInReach();
    Note("He closes {0}.", top->ClassName());
    Below(3) == 0 ? Pointer::Tap(Vec2{30, 30}) : SDKCallback::BackBtnClickAction();
  }
  void Reconnect() {
    Tap(Below(4) == 0 ? "Tip_NetDisconn/m_rectBg/Buttons/m_btnRelogin"
                      : "Tip_NetDisconn/m_rectBg/Buttons/m_btnReconnect");
  }
  void Answer() {
    const Node& window = *UISys::Mgr().GetUIWindowByType("CommonButtonTipUI")->m_go;
    const std::string& question = window.Find("BG/m_textContent")->Get<Text>()->GetText();
    Note("He is asked: {0}", question);
    if (question == G::R(kResultIsLost)) m_faults += question;
    const size_t choice = Below(2);
    Tap(Format("CommonButtonTipUI/BG/m_tfBtnNode/Button{0}", choice)) ||
        Tap(Format("CommonButtonTipUI/BG/m_tfBtnNode/Button{0}", 1 - choice));
  }
  void LogIn() {
    if (!UISys::Mgr().GetUIWindowByType("MainLoginUI")->m_go->Find("m_rectContainer/SwitchActFrame")->Active()) {
      Tap("MainLoginUI/m_rectContainer/m_btnStart");
      return;
    }
    if (!m_isCalm) m_account = m_accounts[Below(m_accounts.size())];
    Note("Account {0} logs in.", m_account);
    TypeAccount(m_player, std::to_string(m_account));
  }
  void NameRole() {
    Below(2) == 0 ? m_world.Server().TeachNewRoles() : m_world.Server().BeginRoles({});
    m_player.Type("InputRoleNameUI/m_inputName", Format("Gardener{0}", m_account));
    if (!Tap("InputRoleNameUI/m_btnCommit")) return;
    if (m_isCalm || Below(3) != 0) {
      constexpr float kPatience = 2;  // before he taps it again
      m_player.Until([] { return !Walker::IsOpen("InputRoleNameUI"); }, kPatience);
      return;
    }
    // By then the server has made the role, and loads or begins its battle.
    m_player.Wait(0.1f + static_cast<float>(Below(10)) / 50);
    StayAway();
  }
  void Revive() {
    Tap(Below(3) == 0 ? "BattleReliveUI/m_rectContainer/m_btnClose"
                      : "BattleReliveUI/m_rectContainer/Choices/m_btnComfirm");
  }
  void SeeResult() { Tap("BattleResultUI/m_rectContainer/m_tfBottom/Main/m_btnBGClose"); }
  void Start() { Tap("BattleChapterRandomSkillUI/m_rectContainer/m_btnStart"); }

  void Fight() {
    if (Walker::IsOpen("ForceGuideUI") && Tap("ForceGuideUI/m_rectCtrl/m_btnSkip")) return;
    // Many leave while the server owes them something.
    if (!m_isCalm && Below(IsFighting() ? 8 : 2) == 0) return Leave();
    if (!IsFighting()) return;
    switch (Below(4)) {
      case 0: Note("He gives up."); return BattleSys::Instance().StopBattle(true);
      case 1: Note("He dies."); return OwnBattlePlayer()->MainPlayerEntity()->Data->SetHP(0, false);
      default:
        Note("He wins stage {0}.", BattleSys::Instance().DataMgr.GetCurStage());
        ShownBattle().Logic()->BattleFinish(true);
        if (Below(3) == 0) return GiveUpSoon();
        m_player.Until([] { return !IsInStage(); });
    }
  }
  // The battle goes on behind the question whether to give up.
  void GiveUpSoon() {
    constexpr float kFrame = 1.0f / 60;
    m_player.Wait(kFrame * static_cast<float>(Below(12)));
    if (BattleSys::Instance().IsOver()) return;
    Note("He gives up meanwhile, in phase {0}.", static_cast<int32_t>(BattleSys::Instance().CurBattleState()));
    BattleSys::Instance().StopBattle(true);
  }
  void ActAtHome() {
    if (m_isCalm) return;
    if (Below(4) == 0) return Leave();
    Note("He asks for a battle.");
    Features().StartChapter(kFirstChapter);
  }
  void Leave() {
    Note("He logs out.");
    DataCenterSys::Instance().AuthMgr().LogoutToSelectServer();
    m_player.Until([] { return Walker::IsOpen("MainLoginUI"); });
  }

  // --- When all is well again

  bool LeaveFor(uint32_t account) {
    m_account = account;
    return WalkOut(m_player);
  }
  bool ComesHome() {
    constexpr int32_t kPatience = 100;
    constexpr float kNothingMore = 1;
    for (int32_t turns = 0; turns < kPatience; ++turns) {
      TakeTurn();
      if (!IsGood()) return Fail("He loses the line, or worse.");
      if (IsAtHome() && !m_player.Until([] { return !IsAtHome(); }, kNothingMore)) return true;
    }
    return Fail("He doesn't come home.");
  }
  bool GetsIntoBattle() {
    Features().StartChapter(kFirstChapter);
    const bool isThere = m_player.Until(&IsInStage);
    return (IsGood() && isThere) || Fail("He doesn't get into a battle.");
  }

  StandInWorld& m_world;
  Walker m_player;
  HeardExceptions m_exceptions;
  std::mt19937 m_random;
  std::array<uint32_t, 2> m_accounts;
  uint32_t m_account = m_accounts[0];  // who plays, or is about to
  std::vector<uint16_t> m_kinds;       // of the requests that the server has got
  bool m_isCalm = false;
  std::vector<std::string> m_diary;
  std::string m_faults;
};
}  // namespace

bool ChangeAccounts(StandInWorld& world, int32_t seed, int32_t sessions) {
  constexpr uint32_t kFirstAccount = 7000;
  Walker::Say("Players follow each other while the server is away, with the seed {0}.", seed);
  BattleNativeStepDebugger::IsOn = false;  // battles end without commands here, which it would report
  bool isGood = true;
  for (int32_t i = 0; i < sessions && isGood; ++i) {
    const int32_t own = seed + i;
    isGood = Session(world, own, kFirstAccount + 2 * static_cast<uint32_t>(own)).Play();
    if (!isGood) Walker::Say("To see it again: --walk accounts --seed {0}", own);
  }
  if (isGood) Walker::Say("All come home.");
  BattleNativeStepDebugger::IsOn = true;
  world.Server().BeginRoles({});
  return isGood;
}
