#include "program/late_answers.h"

#include <random>

#include "core/service/sdk_callback.h"
#include "engine/ui/button.h"
#include "engine/ui/pointer.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "program/heard_exceptions.h"
#include "program/random_taps.h"
#include "program/stand_in_world.h"
#include "program/walk_in.h"
#include "program/window_samples.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr float kAnswer = 1.5f;  // seconds until it comes

// What he does meanwhile.
struct Turn {
  std::string_view Name;
  void (*Take)(StandInWorld& world, uint32_t account);
  std::string_view Window;  // that opens then; none: he can go home
  bool IsHeard = true;      // the server gets his request
};
constexpr Turn kTurns[] = {
    {"the back key", [](StandInWorld&, uint32_t) { SDKCallback::BackBtnClickAction(); }, ""},
    {"the shop",
     [](StandInWorld&, uint32_t) {
       constexpr auto kGold = static_cast<ShopSubPageType>(4);
       GameEvent::Get<IShopLogicEvent>().JumpMainShop(kGold, 0);
     },
     ""},
    {"a lost line", [](StandInWorld& world, uint32_t) { world.Server().CloseAll(); }, "", false},
    {"a team's battle",
     [](StandInWorld& world, uint32_t account) {
       world.Server().ServeAs(account, [&] { world.Server().StartBattle(1); });
     },
     "BattleMainUI"},
};

// Battles have no way home, and samples change them behind their back.
bool LeadsIntoBattle(const WindowSample& sample) {
  return sample.Name.starts_with("Battle") || sample.Name.starts_with("ForceGuideUI");
}

class LateAnswers {
 public:
  LateAnswers(StandInWorld& world, int32_t seed)
      : m_world(world), m_player(&world.Server()), m_random(static_cast<uint32_t>(seed)) {}

  bool Run(int32_t buttons) {
    while (buttons > 0) {
      const WindowSample& sample = *WindowSamples()[Below(WindowSamples().size())];
      const std::string button = !LeadsIntoBattle(sample) && Open(sample) ? FindRequest() : "";
      if (button.empty()) continue;
      const bool isPrizeDue = SeesPrize();
      if (!m_exceptions.Take().empty()) continue;  // the sample has shown him what the server doesn't know
      --buttons;
      if (!TurnAway(sample, button, kTurns[Below(std::size(kTurns))], isPrizeDue)) return false;
    }
    return true;
  }

 private:
  size_t Below(size_t end) { return m_random() % end; }
  void Wait(float seconds) {
    m_player.Until([] { return false; }, seconds);
  }

  // For a new player: the one before has used up what it needs.
  bool Open(const WindowSample& sample) {
    Pointer::Cancel();
    QexUtil::ExcuteGM("kicked");  // so that there is room for him in the league
    QexUtil::ExcuteGM("turn 1");
    ++m_account;
    if (!WalkOut(m_player) || !WalkInAgain(m_player, m_world.LetIn(std::to_string(m_account)))) {
      throw GameError("no new player gets into the game");
    }
    m_exceptions.Take();
    const bool isOpen = sample.Show(m_player);
    Wait(1);
    return isOpen && Walker::IsOpen("GameMainUI") && !UISys::Mgr().IsGameMainInTop();
  }
  static bool Tap(const std::string& button) {
    try {
      Pointer::Tap(button);
      return true;
    } catch (const GameError&) {  // it is covered
      return false;
    }
  }
  // How many he has sent. A heartbeat may be among them, which costs a try in vain.
  size_t Requests() {
    size_t count = 0;
    m_world.Server().ServeAs(m_account, [&] { count = m_world.Server().Heard(); });
    return count;
  }
  // A button of the topmost window that sends one. Others that he taps before it may have led him away.
  std::string FindRequest() {
    constexpr int32_t kTries = 5;
    const UIWindow* const window = UISys::Mgr().GetTopWindowBelowGuides().Get();
    for (int32_t tries = 0; tries < kTries && UISys::Mgr().GetTopWindowBelowGuides().Get() == window; ++tries) {
      const std::vector<Button*> all = window->m_go->GetAll<Button>(false);
      if (all.empty()) break;
      const std::string button = PathOf(*all[Below(all.size())]->GetNode());
      const size_t before = Requests();
      if (Tap(button) && m_player.Until([&] { return Requests() > before; }, 0.3f)) return button;
    }
    return "";
  }
  bool SeesPrize() {
    constexpr float kLongestShow = 8;  // of wheels and the like
    return m_player.Until([] { return Walker::IsOpen("GetRewardUI"); }, kLongestShow);
  }

  bool TurnAway(const WindowSample& sample, const std::string& button, const Turn& turn, bool isPrizeDue) {
    m_player.Say("{0}, then {1}{2}", button, turn.Name, isPrizeDue ? ": a prize is due" : "");
    if (!Open(sample)) return true;  // its time is over
    m_world.Rest(turn.IsHeard ? kAnswer : 0);
    if (!Tap(button)) return true;
    Wait(0.1f + static_cast<float>(Below(10)) / 10);
    turn.Take(m_world, m_account);
    const bool isShown = !isPrizeDue || !turn.IsHeard || !turn.Window.empty() || SeesPrize();
    const bool isThere =
        turn.Window.empty() ? ComesHome() : m_player.Until([&] { return Walker::IsOpen(turn.Window); });
    const std::string faults = m_exceptions.Take();
    if (!isShown) m_player.Say("The prize is never shown.");
    if (!isThere) m_player.Say("He doesn't get {0}.", turn.Window.empty() ? "home" : turn.Window);
    if (!faults.empty()) m_player.Say("{0}", faults);
    return isShown && isThere && faults.empty();
  }
  // Or into the battle that he has asked for.
  bool ComesHome() {
    constexpr int32_t kPatience = 60;
    constexpr float kTip = 1;  // that long may one lie above it
    for (int32_t tries = 0; tries < kPatience; ++tries) {
      const auto isThere = [] { return UISys::Mgr().IsGameMainInTop() || Walker::IsOpen("BattleMainUI"); };
      if (m_player.Until(isThere, kTip)) return true;
      // Some close on a tap beside them only.
      tries % 3 == 2 ? Pointer::Tap(Vec2{30, 30}) : SDKCallback::BackBtnClickAction();
    }
    return false;
  }

  StandInWorld& m_world;
  SamplePlayer m_player;
  std::mt19937 m_random;
  HeardExceptions m_exceptions;
  uint32_t m_account = 1000;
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
