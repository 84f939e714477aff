#include "program/missing_answers.h"

#include <algorithm>
#include <array>
#include <set>
#include <span>
#include <vector>

#include "client/battle/core/battle_native_step_debugger.h"
#include "core/service/sdk_callback.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/game_client.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "program/battle_moments.h"
#include "program/heard_exceptions.h"
#include "program/sample_visits.h"
#include "program/stand_in_world.h"
#include "program/walk_in.h"
#include "proto/chapter_run.h"
#include "proto/command.h"
#include "proto/friend.h"
#include "proto/guide.h"
#include "proto/login.h"
#include "ui/window/ui_sys.h"

namespace {
using stand_in::GameServer;
using stand_in::LineTroubles;

// How the server treats one kind of request, and what the player does meanwhile.
struct Silence {
  const char* Name;
  double Lateness;      // in seconds
  bool Leaves = false;  // the player logs out before there is an answer
  bool Breaks = false;  // the line breaks after the answer, and what should have followed is lost
};
constexpr Silence kSilences[] = {{"gets no answer", LineTroubles::kNever},
                                 {"gets no answer, and he leaves", LineTroubles::kNever, true},
                                 {"is answered after 12 s", 12},
                                 {"is answered before the line breaks", 0, false, true}};
constexpr float kExpected = 20;  // seconds until a player expects that the game goes on

// --- What a player taps, by the window that he sees

struct Way {
  std::string_view Window;
  const char* Button;
};
constexpr Way kWaysOn[] = {{"Tip_NetDisconn", "m_rectBg/Buttons/m_btnReconnect"},
                           {"GameNotifyUI", "Panel/m_btnClose"},
                           {"CommonButtonTipUI", "BG/m_tfBtnNode/Button1"},
                           {"InputRoleNameUI", "m_btnCommit"},
                           {"MainLoginUI", "m_rectContainer/SwitchActFrame/m_btnLogin"},
                           {"MainLoginUI", "m_rectContainer/m_btnStart"}};
constexpr Way kWaysOut[] = {
    {"Tip_NetDisconn", "m_rectBg/Buttons/m_btnRelogin"},
    {"CommonButtonTipUI", "BG/m_tfBtnNode/Button0"},
    {"ButtonTipTitleConfirmUI", "m_rectBkg/m_hlayBtn/Confirm"},
    {"BattleResultUI", "m_rectContainer/m_tfBottom/Main/m_btnBGClose"},
    {"BattleReliveUI", "m_rectContainer/m_btnClose"},
    {"BattleChapterRandomSkillUI", "m_rectContainer/m_btnStart"},
    {"BattleLvUpRandomSkillUI", "m_rectContainer/m_rectItemGrid/m_itemSkill[1]"},
    {"ForceGuideUI", "m_rectCtrl/m_btnSkip"},
    {"BattlePauseUI", "m_rectContainer/m_rectBtnNode/m_btnEnd"},
    {"BattleMainUI", "m_rectContainer/m_goLeftTopInfo/Top/m_btnPause"},
    {"PersonSettingUI", "m_rectContainer/m_tfBtnNode/m_btnLogout"},
    {"GameMainUI",
     "m_rectContent/m_rectInfo/m_rectPageParent/MainLevelPage/m_itemRoleNode/m_tfHeadIcon/PlayerHeadItem/"
     "m_btnClickIcon"}};

// False when the window has no such way, or it is covered.
bool TapOne(std::span<const Way> ways) {
  return std::ranges::any_of(ways,
                             [](const Way& way) { return TryTap(Format("{0}/{1}", way.Window, way.Button)); });
}

std::string Seen() {
  std::string all;
  for (const Handle<UIWindow>& window : UISys::Mgr().GetSortWindowList()) {
    if (window->Visible()) all += window->ClassName() + " ";
  }
  return all;
}

uint32_t OwnDiamonds() { return CurPlayer() ? CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_DIAMOND) : 0; }

// --- Logins

bool SeesHome() {
  return Walker::IsOpen("GameMainUI") && !Walker::IsOpen("LoadingUI") && FuncOpenMgr::Instance().IsInitFunc();
}
bool GetsHome(Walker& player) {
  constexpr int32_t kTaps = 30;
  for (int32_t taps = 0; taps < kTaps && !player.Until(&SeesHome, 2); ++taps) TapOne(kWaysOn);
  return SeesHome();
}
bool ComesToStart(Walker& player, const std::string& account) {
  return WalkInAgain(player, account) && WalkOut(player) && TypeAccount(player, account) &&
         player.Tap("GameNotifyUI/Panel/m_btnClose");
}
bool TapsOn(Walker& player) {
  return player.Until([] { return TapOne(kWaysOn); }, 2);
}
const Moment kLogins[] = {{"Who has a role logs in", &ComesToStart, &TapsOn, 0, 0, &GetsHome},
                          {"A newcomer makes his role", &WalkToName, &TapsOn, 0, 0, &GetsHome}};

// What a player can think of himself, such as his name, or what the server also tells when it changes.
bool ComesByItself(uint16_t command) {
  constexpr uint16_t kAll[] = {net::CSQueryRandNameReq::kCommand, net::CSGuideFuncOpenedReq::kCommand,
                               net::CSFriendDataReq::kCommand, net::CSFriendTiLiListReq::kCommand};
  return std::ranges::find(kAll, command) != std::end(kAll);
}

class MissingAnswers {
 public:
  MissingAnswers(StandInWorld& world, int32_t only) : m_server(world.Server()), m_only(only) {
    m_server.OnRequest = [this](uint32_t, uint16_t command) { m_asked.push_back(command); };
  }
  ~MissingAnswers() { m_server.OnRequest = nullptr; }

  // Requests that were tried at the logins aren't tried again in battles, which begin with a login, too.
  bool TryLogin(const Moment& moment) {
    m_isLogin = true;
    const bool isGood = Try(moment);
    m_isLogin = false;
    m_ofLogins.insert(m_kinds.begin(), m_kinds.end());
    return isGood;
  }
  bool Try(const Moment& moment) {
    m_server.BeginRoles({});
    if (moment.IsLearning) m_server.TeachNewRoles();
    bool isGood = true;
    m_kinds = AskedIn(moment);
    for (const uint16_t command : m_kinds) {
      for (const Silence& silence : kSilences) {
        if (silence.Breaks && !m_server.Troubles.Followed.contains(command)) continue;
        std::string fault = FaultIn(moment, command, silence);
        isGood &= fault.empty();
        if (fault.empty()) continue;
        if (silence.Breaks) fault += " | lost: " + LostWith(m_server);
        m_player.Say("FAULT {0} | {1} {2} | {3}", moment.Name, RequestName(command), silence.Name, fault);
      }
    }
    return isGood;
  }

 private:
  void GetReady(const Moment& moment) {
    m_server.Troubles.BreakAfter(0);
    if (!WalkOut(m_player) || !moment.GetReady(m_player, std::to_string(++m_account))) {
      throw GameError(Format("{0}: he doesn't get so far", moment.Name));
    }
  }

  // The kinds of requests that the game sends in that moment, when all are answered.
  std::vector<uint16_t> AskedIn(const Moment& moment) {
    constexpr uint16_t kGm = 2012;
    GetReady(moment);
    m_asked.clear();
    if (!moment.Begin(m_player) || !moment.Succeeds(m_player)) throw GameError(moment.Name);
    std::vector<uint16_t> kinds;
    for (const uint16_t command : m_asked) {
      const bool isNew = std::ranges::find(kinds, command) == kinds.end();
      const bool isWanted = !m_ofLogins.contains(command) && (m_only == 0 || m_only == command);
      if (isNew && isWanted && command != stand_in::kHeartbeat && command != kGm) kinds.push_back(command);
    }
    return kinds;
  }

  std::string FaultIn(const Moment& moment, uint16_t command, const Silence& silence) {
    GetReady(moment);
    const std::string place = Features().IsRunningBattle() ? "" : UISys::Mgr().GetWindowInReach()->ClassName();
    if (silence.Leaves && place == "CommonButtonTipUI") return "";  // he can leave only if he says no
    const uint32_t owned = OwnDiamonds();
    m_exceptions.Take();
    m_server.Troubles.ReadLate(command, silence.Lateness);
    if (silence.Breaks) m_server.Troubles.BreakAfter(command);
    moment.Begin(m_player);
    silence.Breaks ? SeeLineBreak() : StandInWorld::PassTime(kExpected);
    const bool canTap = CanTap();
    const std::string seen = Seen();
    const bool isOut = !canTap || !silence.Leaves || Leaves();
    m_server.Troubles.ReadLate(command, 0);
    m_asked.clear();
    if (!canTap) return "he can only wait: " + seen;
    if (!isOut) return "he can't leave: " + Seen();
    if (silence.Leaves) ComeBack();
    if (silence.Breaks ? UISys::Mgr().IsInReach(place) : IsBackIn(place)) moment.Begin(m_player);
    const bool succeeds = moment.Succeeds(m_player);
    if (!succeeds && moment.IsBuying && OwnDiamonds() == owned) return m_exceptions.Take();
    const bool hasLeftBefore = silence.Leaves && command == net::CSStartChapterReq::kCommand;
    if (!succeeds && hasLeftBefore && Walker::IsOpen("GameMainUI")) return m_exceptions.Take();
    if (!succeeds) return (moment.IsBuying ? "he has paid in vain: " : "he doesn't get it in the end: ") + Seen();
    const auto isAsked = [&] { return std::ranges::find(m_asked, command) != m_asked.end(); };
    if (m_isLogin && !ComesByItself(command) && silence.Lateness == LineTroubles::kNever &&
        !m_player.Until(isAsked, kExpected)) {
      return "it isn't asked again";
    }
    return m_exceptions.Take();
  }

  void SeeLineBreak() {
    for (const bool isThere : {false, true}) {
      m_player.Until([=] { return GameClient::Instance().IsEntered() == isThere; }, kExpected);
    }
  }
  // Whether the player sees again what he has tapped first. What has opened above it he closes.
  bool IsBackIn(const std::string& place) {
    constexpr int32_t kMost = 5;
    constexpr float kLook = 1;
    const auto isThere = [&] { return UISys::Mgr().IsInReach(place); };
    for (int32_t looks = 0; looks < kMost && !place.empty() && !m_player.Until(isThere, kLook); ++looks) {
      if (Walker::IsOpen(place)) SDKCallback::BackBtnClickAction();
    }
    return isThere();
  }
  void ComeBack() {
    constexpr int32_t kTaps = 10;
    const auto isIn = [] { return !Walker::IsOpen("MainLoginUI"); };
    for (int32_t taps = 0; taps < kTaps && !m_player.Until(isIn, 2); ++taps) TapOne(kWaysOn);
  }

  // A new line, or a repeated request, may show that it waits, but leaves him time to tap.
  bool CanTap() {
    constexpr float kTime = 1, kLongest = 15;
    const auto waits = [] {
      return !UISys::Mgr().IsInReach("Tip_NetDisconn") &&
             std::ranges::any_of(std::array{"WaitingUI", "AsyncWaitingUI", "LoadingUI"}, &Walker::IsOpen);
    };
    for (float waited = 0; waited < kLongest; waited += kTime) {
      if (!m_player.Until(waits, kTime)) return true;
      m_player.Wait(kTime);
    }
    return false;
  }
  // Taps the way to the login.
  bool Leaves() {
    constexpr int32_t kTaps = 40;
    const auto isOut = [] { return Walker::IsOpen("MainLoginUI"); };
    for (int32_t taps = 0; taps < kTaps && !m_player.Until(isOut, 1); ++taps) {
      if (!TapOne(kWaysOut)) SDKCallback::BackBtnClickAction();
    }
    return isOut();
  }

  GameServer& m_server;
  const int32_t m_only;
  Walker m_player;
  HeardExceptions m_exceptions;
  std::vector<uint16_t> m_asked;  // since somebody has looked
  std::vector<uint16_t> m_kinds;  // of the last moment
  std::set<uint16_t> m_ofLogins;
  bool m_isLogin = false;
  int32_t m_account = 9000;
};
}  // namespace

std::string RequestName(uint16_t command) {
  const int32_t index = net::tables::CSPkgBody.Pick(command);
  return Format("{0} {1}", index < 0 ? "?" : net::tables::CSPkgBody.Fields[index].Name, command);
}

std::string LostWith(const stand_in::GameServer& server) {
  std::string names;
  for (const uint16_t command : server.Troubles.Lost) names += (names.empty() ? "" : ", ") + RequestName(command);
  return names;
}

bool MissAnswers(StandInWorld& world, int32_t only) {
  // He changes battles without commands, which this debugger would report.
  BattleNativeStepDebugger::IsOn = false;
  MissingAnswers missing(world, only);
  bool isGood = true;
  for (const Moment& each : kLogins) isGood &= missing.TryLogin(each);
  for (const Moment& each : BattleMoments()) isGood &= missing.Try(each);
  BattleNativeStepDebugger::IsOn = true;
  world.Server().BeginRoles({});
  Walker player;
  return WalkOut(player) && isGood;
}
