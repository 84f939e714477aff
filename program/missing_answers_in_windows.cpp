#include <algorithm>
#include <array>
#include <map>
#include <random>
#include <set>

#include "base/number.h"
#include "engine/ui/text.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "program/heard_exceptions.h"
#include "program/heard_tips.h"
#include "program/missing_answers.h"
#include "program/random_taps.h"
#include "program/sample_visits.h"
#include "program/stand_in_world.h"
#include "proto/advert.h"
#include "proto/equip.h"
#include "proto/farm_visit.h"
#include "proto/festival_pass.h"
#include "proto/friend.h"
#include "proto/grow_fund.h"
#include "proto/league_manage.h"
#include "proto/nature_call.h"
#include "proto/recharge.h"
#include "proto/role_data.h"
#include "proto/team_room.h"
#include "ui/window/ui_sys.h"

namespace {
using stand_in::GameServer;
using stand_in::LineTroubles;
constexpr double kLate = 12;       // seconds: after the game has given up the request
constexpr float kUntilSeen = 20;   // until the player sees what a late answer has brought
constexpr float kReaches = 0.3f;   // until a tap has asked the server
constexpr float kNextRequest = 3;  // some buttons make a pause between two requests

// A button and the request that it sends. Without a button the window asks by itself when it opens.
struct Question {
  std::string_view Sample;
  std::string Button;
  uint16_t Command;
};

// How the server treats the question.
struct Treatment {
  double Lateness = 0;
  enum {
    Never,
    AfterAnswer,  // and what should have followed is lost
    AfterAll,     // which the server can't know, so it tells that again
  } Breaks = Never;
};

// What a player sees in the end, and has.
struct Sight {
  std::string Read(const std::string& path) const {
    const auto found = Texts.find(path);
    return found == Texts.end() ? "nothing" : found->second;
  }

  std::map<std::string, std::string> Texts{};  // by the paths of their nodes
  std::map<std::string, int32_t> Shown{};      // how often he reads each tip, and is shown prizes
  std::string Fault{};
  bool IsOpen = false;  // still, the window in which he has asked
  bool IsAsked = false;
  bool IsAskedEachTime = false;  // also when the window opens once more
};

// Their answer only begins something that goes on by itself, and so is elsewhere after a late one: payments with
// real money, adverts, draws in a row, applications that a leader or a friend answers, a walk to a farm that
// offers its gift.
bool OnlyBegins(uint16_t command) {
  constexpr uint16_t kBeginnings[] = {net::CSKJCheckReq::kCommand,     net::CSSetTargetGiftReq::kCommand,
                                      net::CSAdSaveParamReq::kCommand, net::CSNatureCallReq::kCommand,
                                      net::CSLeagueApplyReq::kCommand, net::CSFarmGetFriendDataReq::kCommand,
                                      net::CSFriendApplyReq::kCommand};
  return std::ranges::find(kBeginnings, command) != std::end(kBeginnings);
}

// Their window closes with a timely answer, but what it shows after a late one is true, too: the next levels of a
// pass, new attributes that the player sees until he decides again, the chat in which a team looks for players.
bool MayStayOpen(uint16_t command) {
  constexpr uint16_t kOthers[] = {net::CSFestivalZhanLingBuyLevelReq::kCommand,
                                  net::CSDealXilianResultReq::kCommand, net::CSAcceptTeamCardReq::kCommand};
  return std::ranges::find(kOthers, command) != std::end(kOthers);
}

// Their answer doesn't say what it has brought, so a late one shows no prizes: the free pack of the day, stamina.
bool NamesPrizes(uint16_t command) {
  return command != net::CSAwardDailyTehuiActReq::kCommand && command != net::CSBuyStmaReq::kCommand;
}

// Such a text changes by itself.
bool TellsTime(std::string_view text) {
  return std::ranges::any_of(std::array{":", "小时", "分钟", "秒", "天后", "天前"},
                             [=](const char* unit) { return text.find(unit) != text.npos; });
}

std::map<std::string, std::string> TextsOf(std::string_view window) {
  std::map<std::string, std::string> texts;
  UIWindow* const open = UISys::Mgr().GetUIWindowByType(window);
  if (!open) return texts;
  open->m_go->Visit([&](Node& node) {
    if (!node.ActiveSelf()) return false;
    const Text* const text = node.Get<Text>();
    if (text && !TellsTime(text->GetText())) texts[PathOf(node)] = text->GetText();
    return true;
  });
  return texts;
}

class SilentWindows {
 public:
  SilentWindows(StandInWorld& world, int32_t only)
      : m_server(world.Server()), m_only(only), m_visits(world, kFirstAccount) {
    m_server.OnRequest = [this](uint32_t, uint16_t command) { m_asked.push_back(command); };
  }
  ~SilentWindows() { m_server.OnRequest = nullptr; }

  bool Visit(std::string_view sample) {
    constexpr std::string_view kLostLine = "Tip_NetDisconn";
    if (!IsOfGame(sample) || !HasWayHome(sample) || sample == kLostLine) return true;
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
        const bool isWanted = (m_only == 0 || m_only == command) && !OnlyBegins(command);
        const bool isQuestion = command != stand_in::kHeartbeat && command != kGm && m_server.Answers(command);
        if (isWanted && isQuestion && m_tried.insert(command).second) all.push_back({sample, button, command});
      }
    };
    m_visits.Enter();
    m_visits.Player.Wait(kReaches);
    m_exceptions.Take();
    m_asked.clear();
    if (!m_visits.OpenAgain(sample) || !m_exceptions.Take().empty()) return {};
    note("");
    m_window = UISys::Mgr().GetWindowInReach()->ClassName();
    std::vector<std::string> buttons = ButtonsInReach();
    while (!buttons.empty() && (m_visits.BringToReach(m_window) || m_visits.Open(sample))) {
      m_asked.clear();
      if (TryTap(buttons.back())) m_visits.Player.Wait(kReaches);
      note(buttons.back());
      buttons.pop_back();
    }
    return all;
  }

  // Asks it as a new player, waits, and opens the window once more.
  Sight Ask(const Question& question, const Treatment& treatment) {
    const auto treat = [&] {
      m_server.Troubles.ReadLate(question.Command, treatment.Lateness);
      if (treatment.Breaks == Treatment::AfterAnswer) m_server.Troubles.BreakAfter(question.Command);
      m_tips.Forget();
    };
    m_server.Troubles.BreakAfter(0);
    m_visits.Enter();
    m_visits.Player.Wait(kReaches);
    m_asked.clear();
    if (question.Button.empty()) treat();
    m_visits.OpenAgain(question.Sample);
    m_exceptions.Take();
    if (!question.Button.empty()) {
      treat();
      TryTap(question.Button);
    }
    if (treatment.Breaks == Treatment::AfterAll) {
      m_visits.Player.Wait(kReaches);
      m_server.CloseAll();
    }
    StandInWorld::PassTime(kUntilSeen);
    m_server.Troubles.ReadLate(question.Command, 0);
    Sight seen;
    for (const std::string& tip : m_tips.All()) ++seen.Shown[tip];
    for (const char* window : {"WaitingUI", "AsyncWaitingUI", "LoadingUI"}) {
      if (Walker::IsOpen(window)) seen.Fault += Format("{0} stays open. ", window);
    }
    seen.IsAsked = IsAsked(question);
    seen.IsOpen = Walker::IsOpen(m_window);
    seen.Shown["prizes"] = CountPrizes();
    if (treatment.Lateness == LineTroubles::kNever) return seen;
    m_asked.clear();
    m_visits.OpenAgain(question.Sample);
    seen.IsAskedEachTime = IsAsked(question);
    seen.Texts = TextsOf(m_window);
    for (int32_t i = 1; CurPlayer() && i < ToInt(ResDef::CurrencyType::CURRENCY_MAX); ++i) {
      seen.Texts[Format("Currency {0}", i)] = std::to_string(CurPlayer()->GetMoney(ResDef::CurrencyType(i)));
    }
    seen.Fault += m_exceptions.Take();
    return seen;
  }
  // Closes one list of prizes after the other.
  static int32_t CountPrizes() {
    int32_t lists = 0;
    for (; lists < 5 && Walker::IsOpen("GetRewardUI"); ++lists) {
      UISys::Mgr().CloseWindow("GetRewardUI");
      StandInWorld::PassTime(2);
    }
    return lists;
  }
  bool IsAsked(const Question& question) const {
    return std::ranges::find(m_asked, question.Command) != m_asked.end();
  }

  bool Try(const Question& question) {
    const Sight patient = Ask(question, {});
    // The sample shows things that the server doesn't know, or more taps lead to the request.
    if (!patient.Fault.empty() || !patient.IsAsked) return true;
    const bool isFollowed = m_server.Troubles.Followed.contains(question.Command);
    bool isGood = Tell(question, "is answered after 12 s", WhatChanges(question, patient, {kLate}));
    if (isFollowed) {
      const std::string fault = WhatChanges(question, patient, {.Breaks = Treatment::AfterAnswer});
      isGood &= Tell(question, "is answered before the line breaks",
                     fault.empty() ? fault : Format("{0}\n    lost: {1}", fault, LostWith(m_server)));
      isGood &= Tell(question, "is answered, and the line breaks later", WhatComesTwice(question, patient));
    }
    const Sight never = Ask(question, {LineTroubles::kNever});
    const bool isRepeated = !question.Button.empty() || patient.IsAskedEachTime;
    return Tell(question, "gets no answer", never.Fault + (isRepeated ? WhyNotAgain(question) : "")) && isGood;
  }

  // What the player sees otherwise than a patient one does. Chance and the hour change texts, too: only what
  // differs each time counts.
  std::string WhatChanges(const Question& question, const Sight& patient, const Treatment& treatment) {
    constexpr int32_t kTries = 3;
    const Sight seen = Ask(question, treatment);
    std::vector<std::string> paths;
    for (const auto& [path, text] : patient.Texts) {
      if (seen.Read(path) != text) paths.push_back(path);
    }
    for (int32_t i = 1; i < kTries && !paths.empty(); ++i) {
      const Sight nextPatient = Ask(question, {}), next = Ask(question, treatment);
      std::erase_if(paths, [&](const std::string& path) {
        return nextPatient.Read(path) != patient.Read(path) || next.Read(path) != seen.Read(path);
      });
    }
    std::string fault = seen.Fault;
    const bool isLate = treatment.Lateness != 0 && !MayStayOpen(question.Command);
    const int32_t prizes = seen.Shown.at("prizes"), ofPatient = patient.Shown.at("prizes");
    if (treatment.Lateness != 0 && NamesPrizes(question.Command) && prizes != ofPatient)
      fault += Format("Prizes: {0}, not {1}. ", prizes, ofPatient);
    if (isLate && seen.IsOpen && !patient.IsOpen) fault += Format("{0} still offers what he has. ", m_window);
    for (const std::string& path : paths) {
      fault += Format("\n    {0} reads {1}, not {2}", path, seen.Read(path), patient.Read(path));
    }
    return fault;
  }

  std::string WhatComesTwice(const Question& question, const Sight& patient) {
    const Sight seen = Ask(question, {.Breaks = Treatment::AfterAll});
    std::string fault = seen.Fault;
    for (const auto& [what, times] : patient.Shown) {
      const auto found = seen.Shown.find(what);
      if (found == seen.Shown.end() || found->second <= times) continue;
      fault += Format("\n    {0}: {1} times, not {2}", what, found->second, times);
    }
    return fault;
  }

  // After a request without an answer: empty when the player can ask again.
  std::string WhyNotAgain(const Question& question) {
    if (Features().IsRunningBattle()) return "";  // he has what he tapped for
    m_asked.clear();
    const auto asks = [&] { return IsAsked(question); };
    for (const bool opensAgain : {false, true}) {
      if (opensAgain ? !m_visits.OpenAgain(question.Sample) : !m_visits.BringToReach(m_window)) continue;
      m_visits.Player.Wait(kNextRequest);
      if (!question.Button.empty()) TryTap(question.Button);
      if (m_visits.Player.Until(asks, kReaches)) return "";
    }
    const Handle<UIWindow> window = UISys::Mgr().GetWindowInReach();
    return Format("It isn't asked again; he sees {0}.", window ? window->ClassName() : "nothing");
  }

  static bool Tell(const Question& question, const char* how, const std::string& fault) {
    if (fault.empty()) return true;
    Walker::Say("FAULT {0} | {1} | {2} {3} | {4}", question.Sample, question.Button, RequestName(question.Command),
                how, fault);
    return false;
  }

  GameServer& m_server;
  const int32_t m_only;
  SampleVisits m_visits;
  HeardExceptions m_exceptions;
  HeardTips m_tips;
  std::string m_window;
  std::set<uint16_t> m_tried;     // kinds of requests
  std::vector<uint16_t> m_asked;  // since somebody has looked
};
}  // namespace

bool MissAnswersInWindows(StandInWorld& world, int32_t seed, int32_t only) {
  world.Server().BeginRoles({.Level = kLevelOfSamples});
  std::vector<std::string_view> samples = WindowSampleNames();
  std::ranges::shuffle(samples, std::mt19937(static_cast<uint32_t>(seed)));
  SilentWindows silent(world, only);
  bool isGood = true;
  for (std::string_view sample : samples) isGood &= silent.Visit(sample);
  Walker::Say("{0} kinds of requests were tried.", silent.Tried());
  world.Server().BeginRoles({});
  return isGood;
}
