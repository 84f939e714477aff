#include "program/late_answers.h"

#include <algorithm>
#include <array>
#include <random>

#include "config/rows/player_level.h"
#include "core/service/sdk_callback.h"
#include "engine/ui/button.h"
#include "engine/ui/pointer.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "program/heard_exceptions.h"
#include "program/random_taps.h"
#include "program/sample_visits.h"
#include "program/stand_in_world.h"
#include "tools/stand_in_server/battles.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr float kAnswer = 1.5f;  // seconds until the server's answer arrives
constexpr float kLook = 0.3f;    // from one tap to the next
constexpr uint32_t kLongestEvent = 8 * stand_in::kDay;

struct Haste {
  Walker& Player;
  StandInWorld& World;
  uint32_t Account;
  const std::string& Button;  // the one that he has tapped
  const std::vector<std::string>&ChosenTabs, &OtherTabs;
};

// The tabs of the topmost window that have a node `look`: SelectNode is the open tab, NoSelectNode all others.
std::vector<std::string> Tabs(std::string_view look) {
  std::vector<std::string> tabs;
  UISys::Mgr().GetWindowInReach()->m_go->Visit([&](Node& node) {
    if (node.ActiveSelf() && node.Name == look) tabs.push_back(PathOf(*node.Parent()));
    return node.ActiveSelf();
  });
  return tabs;
}

// What becomes of the request that the player has sent.
enum class Reply { Late, Lost, Refused };

// What the player does between his tap and the answer to it, or what happens meanwhile.
struct Turn {
  std::string_view Name;
  void (*Take)(const Haste& haste);
  std::string_view Window{};  // the window that opens then; empty: he can go home
  Reply Comes = Reply::Late;
};
constexpr Turn kTurns[] = {
    {"the back key", [](const Haste&) { SDKCallback::BackBtnClickAction(); }},
    {"the shop",
     [](const Haste&) {
       constexpr auto kGold = static_cast<ShopSubPageType>(4);
       GameEvent::Get<IShopLogicEvent>().JumpMainShop(kGold, 0);
     }},
    {"the same again", [](const Haste& haste) { TryTap(haste.Button); }},
    {"a lost line", [](const Haste& haste) { haste.World.Server().CloseAll(); }, "", Reply::Lost},
    {"the end of all events",
     [](const Haste& haste) {
       stand_in::GameServer& server = haste.World.Server();
       server.SetTime(server.Now() + kLongestEvent);
     },
     "", Reply::Refused},
    {"a team's battle",
     [](const Haste& haste) {
       stand_in::GameServer& server = haste.World.Server();
       server.ServeAs(haste.Account, [&] { stand_in::StartBattle(server, 1); });
     },
     "BattleMainUI"},
};
// Opens another tab as soon as that is possible, and goes back: most windows take no taps before the answer.
constexpr Turn kAnotherTab{"another tab", [](const Haste& haste) {
                             const auto tapOne = [&] { return std::ranges::any_of(haste.OtherTabs, &TryTap); };
                             if (haste.Player.Until(tapOne, kAnswer))
                               std::ranges::for_each(haste.ChosenTabs, &TryTap);
                           }};

using Purse = std::array<uint32_t, static_cast<size_t>(ResDef::CurrencyType::CURRENCY_MAX)>;
Purse Owned() {
  Purse purse{};
  if (!CurPlayer()) return purse;  // he has logged out
  for (size_t i = 1; i < purse.size(); ++i) purse[i] = CurPlayer()->GetMoney(static_cast<ResDef::CurrencyType>(i));
  return purse;
}
Purse PaidSince(const Purse& before) {
  Purse paid = Owned();
  for (size_t i = 0; i < paid.size(); ++i) paid[i] = before[i] > paid[i] ? before[i] - paid[i] : 0;
  return paid;
}

// Buttons that players tap many times in a row: each tap is a request of its own, and may cost something.
bool TakesManyTaps(std::string_view button) { return button.find("/m_btnInfuse") != button.npos; }

class LateAnswers {
 public:
  LateAnswers(StandInWorld& world, int32_t seed)
      : m_world(world), m_visits(world, 1000), m_random(static_cast<uint32_t>(seed)) {}

  bool Run(int32_t buttons) {
    while (buttons > 0) {
      const WindowSample& sample = *WindowSamples()[Below(WindowSamples().size())];
      if (!HasWayHome(sample.Name) || !Open(sample) || !FindRequest()) continue;
      const Patience patience{SeesPrize(), PaidSince(m_before)};
      if (!m_exceptions.Take().empty()) continue;  // the sample shows things that the server doesn't know
      --buttons;
      if (!TurnAway(sample, patience)) return false;
    }
    return true;
  }

 private:
  // What a button brings and costs if the player waits for the answer.
  struct Patience {
    bool SeesPrize;
    Purse Pays;
  };

  size_t Below(size_t end) { return m_random() % end; }
  bool Open(const WindowSample& sample) {
    m_exceptions.Take();
    return m_visits.Open(sample.Name);
  }
  // How many requests the server has got from the player. Heartbeats count, too: then a try is in vain.
  size_t Requests() {
    size_t count = 0;
    m_world.Server().ServeAs(m_visits.Account(), [&] { count = m_world.Server().Heard(); });
    return count;
  }
  // Taps buttons of the topmost window until one of them sends a request. Other buttons may lead away before.
  bool FindRequest() {
    constexpr int32_t kTries = 5;
    m_taps.clear();
    const UIWindow* const window = UISys::Mgr().GetWindowInReach().Get();
    for (int32_t tries = 0; tries < kTries && UISys::Mgr().GetWindowInReach().Get() == window; ++tries) {
      const std::vector<Button*> all = window->m_go->GetAll<Button>(false);
      if (all.empty()) break;
      m_taps.push_back(PathOf(*all[Below(all.size())]->GetNode()));
      const size_t before = Requests();
      m_before = Owned();
      if (TryTap(m_taps.back()) && m_player.Until([&] { return Requests() > before; }, kLook)) return true;
    }
    return false;
  }
  bool SeesPrize() {
    constexpr float kLongestShow = 8;  // how long wheels and the like turn
    return m_player.Until([] { return Walker::IsOpen("GetRewardUI"); }, kLongestShow);
  }

  bool TurnAway(const WindowSample& sample, const Patience& patience) {
    if (!Open(sample)) return true;  // the event of this window is over
    const std::string button = m_taps.back();
    m_taps.pop_back();
    for (const std::string& each : m_taps) {
      TryTap(each);
      m_player.Wait(kLook);
    }
    const std::vector<std::string> chosenTabs = Tabs("SelectNode"), otherTabs = Tabs("NoSelectNode");
    const Turn& turn = !otherTabs.empty() && Below(2) == 0 ? kAnotherTab : kTurns[Below(std::size(kTurns))];
    m_player.Say("{0}, then {1}{2}", button, turn.Name, patience.SeesPrize ? ": a prize is due" : "");
    m_world.Rest(turn.Comes == Reply::Lost ? 0 : kAnswer);
    m_before = Owned();
    if (!TryTap(button)) return true;
    m_player.Wait(0.1f + static_cast<float>(Below(10)) / 10);
    turn.Take({m_player, m_world, m_visits.Account(), button, chosenTabs, otherTabs});
    const bool isShown = !patience.SeesPrize || turn.Comes != Reply::Late || !turn.Window.empty() || SeesPrize();
    m_player.Wait(kAnswer);
    const bool isThere =
        turn.Window.empty() ? ComesHome() : m_player.Until([&] { return Walker::IsOpen(turn.Window); });
    const bool isFair = !isThere || !turn.Window.empty() || TakesManyTaps(button) || PaysNoMoreThan(patience.Pays);
    const std::string faults = m_exceptions.Take();
    if (!isShown) m_player.Say("The prize is never shown.");
    if (!isThere) m_player.Say("He doesn't get {0}.", turn.Window.empty() ? "home" : turn.Window);
    if (!isFair) m_player.Say("He pays more than who waits.");
    if (!faults.empty()) m_player.Say("{0}", faults);
    return isShown && isThere && isFair && faults.empty();
  }
  bool PaysNoMoreThan(const Purse& patient) const {
    const Purse paid = PaidSince(m_before);
    for (size_t i = 0; i < paid.size(); ++i) {
      if (paid[i] > patient[i]) return false;
    }
    return true;
  }
  // Closes windows until the player is on the main screen, or in the battle that he has asked for.
  bool ComesHome() {
    constexpr int32_t kPatience = 60;
    constexpr float kSeen = 1;  // until then the back key doesn't close what has opened
    const std::string kSave = "ButtonTipTitleConfirmUI/m_rectBkg/m_hlayBtn/Third";
    for (int32_t tries = 0; tries < kPatience; ++tries) {
      const auto isThere = [] { return UISys::Mgr().IsGameMainInTop() || Walker::IsOpen("BattleMainUI"); };
      if (m_player.Until(isThere, kSeen)) return true;
      // A changed line-up asks whether it is to be saved: the back key would lead to it again. Some windows close
      // only by a tap beside them.
      if (TryTap(kSave)) continue;
      tries % 3 == 2 ? Pointer::Tap(Vec2{30, 30}) : SDKCallback::BackBtnClickAction();
    }
    return false;
  }

  StandInWorld& m_world;
  SampleVisits m_visits;
  SamplePlayer& m_player = m_visits.Player;
  std::mt19937 m_random;
  HeardExceptions m_exceptions;
  std::vector<std::string> m_taps;  // the buttons that led to the request
  Purse m_before{};                 // before the last tap
};
}  // namespace

bool TryLateAnswers(StandInWorld& world, int32_t seed, int32_t buttons) {
  Walker::Say("The player doesn't wait for answers, with the seed {0}.", seed);
  world.Server().BeginRoles({.Level = kLevelOfSamples});
  const bool isGood = LateAnswers(world, seed).Run(buttons);
  world.Server().BeginRoles({});
  Walker::Say(isGood ? "Nothing is lost." : "To see it again: --walk late --seed {0}", seed);
  return isGood;
}
