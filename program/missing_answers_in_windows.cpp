#include <algorithm>
#include <map>
#include <random>
#include <set>

#include "engine/ui/text.h"
#include "game/player/current_player.h"
#include "program/heard_exceptions.h"
#include "program/missing_answers.h"
#include "program/random_taps.h"
#include "program/sample_visits.h"
#include "program/stand_in_world.h"
#include "ui/window/ui_sys.h"

namespace {
using stand_in::GameServer;
constexpr double kLateness = 12;  // after the game has given up the request
constexpr float kUntilSeen = 25;  // until the player sees what a late answer has brought, with all that moves
constexpr float kReaches = 0.3f;  // until a tap has asked the server

// A button and the request that it sends. Without a button the window asks by itself when it opens.
struct Question {
  std::string_view Sample;
  std::string Button;
  uint16_t Command;
};

// What a player sees in the end, and has.
struct Sight {
  std::map<std::string, std::string> Texts;  // by the paths of their nodes
  bool HasPrize = false;
  std::vector<uint32_t> Money{};
  std::string Fault{};
};

std::map<std::string, std::string> TextsOf(std::string_view window) {
  std::map<std::string, std::string> texts;
  UIWindow* const open = UISys::Mgr().GetUIWindowByType(window);
  if (!open) return texts;
  open->m_go->Visit([&](Node& node) {
    if (!node.ActiveSelf()) return false;
    if (const Text* text = node.Get<Text>()) texts[PathOf(node)] = text->GetText();
    return true;
  });
  return texts;
}

class SilentWindows {
 public:
  SilentWindows(StandInWorld& world, uint16_t only)
      : m_server(world.Server()), m_only(only), m_visits(world, kFirstAccount) {
    m_server.OnRequest = [this](uint32_t, uint16_t command) { m_asked.push_back(command); };
  }
  ~SilentWindows() { m_server.OnRequest = nullptr; }

  bool Visit(std::string_view sample) {
    if (!IsOfGame(sample) || !HasWayHome(sample)) return true;
    bool isGood = true;
    for (const Question& question : QuestionsOf(sample)) isGood &= Try(question);
    return isGood;
  }
  size_t Tried() const { return m_tried.size(); }

 private:
  static constexpr uint32_t kFirstAccount = 20'000;

  // What the window asks that no window before it has asked.
  std::vector<Question> QuestionsOf(std::string_view sample) {
    std::vector<Question> all;
    const auto note = [&](const std::string& button) {
      constexpr uint16_t kGm = 2012;
      for (const uint16_t command : std::exchange(m_asked, {})) {
        if (m_only != 0 && command != m_only) continue;
        const bool isQuestion = command != stand_in::kHeartbeat && command != kGm && m_server.Answers(command);
        if (isQuestion && m_tried.insert(command).second) all.push_back({sample, button, command});
      }
    };
    m_visits.Enter();
    m_visits.Wait(kReaches);
    m_asked.clear();
    if (!m_visits.OpenAgain(sample)) return {};
    note("");
    m_window = WindowInReach()->ClassName();
    std::vector<std::string> buttons = ButtonsInReach();
    while (!buttons.empty() && (m_visits.BringToReach(m_window) || m_visits.Open(sample))) {
      m_asked.clear();
      if (TryTap(buttons.back())) m_visits.Wait(kReaches);
      note(buttons.back());
      buttons.pop_back();
    }
    return all;
  }

  Sight Ask(const Question& question, double lateness) {
    m_visits.Enter();
    m_visits.Wait(kReaches);
    if (question.Button.empty()) m_server.ReadLate(question.Command, lateness);
    m_visits.OpenAgain(question.Sample);
    m_exceptions.Take();
    m_server.ReadLate(question.Command, lateness);
    if (!question.Button.empty()) TryTap(question.Button);
    StandInWorld::PassTime(kUntilSeen);
    m_server.ReadLate(question.Command, 0);
    Sight seen{.Texts = TextsOf(m_window), .HasPrize = Walker::IsOpen("GetRewardUI")};
    for (int32_t i = 1; CurPlayer() && i < ToInt(ResDef::CurrencyType::CURRENCY_MAX); ++i) {
      seen.Money.push_back(CurPlayer()->GetMoney(ResDef::CurrencyType(i)));
    }
    for (const char* window : {"WaitingUI", "AsyncWaitingUI", "LoadingUI"}) {
      if (Walker::IsOpen(window)) seen.Fault += Format("{0} stays open. ", window);
    }
    seen.Fault += m_exceptions.Take();
    return seen;
  }

  bool Try(const Question& question) {
    const Sight one = Ask(question, 0), other = Ask(question, 0);
    std::string faults;
    const Sight late = Ask(question, kLateness);
    if (one.Fault.empty()) faults += late.Fault;
    if (one.HasPrize && other.HasPrize && !late.HasPrize) faults += "A late prize isn't shown. ";
    if (one.Money == other.Money && late.Money != one.Money)
      faults += "With a late answer he pays something else. ";
    for (const auto& [path, text] : one.Texts) {
      const auto again = other.Texts.find(path), then = late.Texts.find(path);
      if (again == other.Texts.end() || again->second != text) continue;
      const std::string now = then == late.Texts.end() ? "nothing" : then->second;
      if (now != text) faults += Format("\n    {0} reads {1}, not {2}", path, now, text);
    }
    if (!faults.empty()) Tell(question, "is answered after 12 s", faults);
    const Sight never = Ask(question, GameServer::kNever);
    std::string lost = one.Fault.empty() ? never.Fault : "";
    if (!AsksAgain(question)) lost += "It isn't asked again. ";
    if (!lost.empty()) Tell(question, "gets no answer", lost);
    return faults.empty() && lost.empty();
  }
  bool AsksAgain(const Question& question) {
    m_asked.clear();
    if (!question.Button.empty() && m_visits.BringToReach(m_window)) TryTap(question.Button);
    const auto asks = [&] { return std::ranges::find(m_asked, question.Command) != m_asked.end(); };
    if (m_visits.Player.Until(asks, kReaches)) return true;
    m_visits.OpenAgain(question.Sample);
    if (!question.Button.empty()) TryTap(question.Button);
    return m_visits.Player.Until(asks, 1);
  }
  static void Tell(const Question& question, const char* how, const std::string& faults) {
    Walker::Say("FAULT {0} | {1} | {2} {3} | {4}", question.Sample, question.Button, RequestName(question.Command),
                how, faults);
  }

  GameServer& m_server;
  const uint16_t m_only;
  SampleVisits m_visits;
  HeardExceptions m_exceptions;
  std::string m_window;
  std::set<uint16_t> m_tried;     // kinds of requests
  std::vector<uint16_t> m_asked;  // since somebody has looked
};
}  // namespace

bool MissAnswersInWindows(StandInWorld& world, size_t windows, uint16_t only) {
  world.Server().BeginRoles({.Level = kLevelOfSamples});
  std::vector<std::string_view> samples = WindowSampleNames();
  std::ranges::shuffle(samples, std::mt19937());
  if (windows < samples.size()) samples.resize(windows);
  SilentWindows silent(world, only);
  bool isGood = true;
  for (std::string_view sample : samples) isGood &= silent.Visit(sample);
  Walker::Say("{0} kinds of requests were tried.", silent.Tried());
  world.Server().BeginRoles({});
  return isGood;
}
