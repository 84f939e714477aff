// A stand-in for the game server: it lets accounts and roles in, answers heartbeats and whatever it has been told
// to answer, and misbehaves on request. For tests and for trying the client on one machine; it keeps nothing.
//
// What it knows of a feature is a page, pages/mailbox.cpp with void Page_mailbox(GameServer& server). The build
// finds them by the names of their files.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <typeindex>
#include <vector>

#include "base/found.h"
#include "tools/stand_in_server/listener.h"
#include "tools/stand_in_server/player_line.h"
#include "tools/stand_in_server/server_bytes.h"

namespace net {
struct CSBootyAwardList;
struct CSShowPetData;
struct CSShowShengwuData;
}  // namespace net

namespace stand_in {

// What the data of a role has beside its base, in the order in which it travels.
enum class RolePart { Levels, Battles, Bag, Attributes, MoreAttributes, Skins, Equip, BoxPurchases, Count };

constexpr uint16_t kHeartbeat = 2009;  // the request that clients send all the time
constexpr uint32_t kDay = 86400;       // seconds
constexpr uint32_t kBehind = 60;       // seconds that the clock of a slow game may be behind

struct GameServerSettings {
  int32_t Port = 0;  // 0: any free one
  std::string PacketKey{};
  std::string LoginKey{};     // empty: every key is let in
  bool HasRole = true;        // accounts come with a role
  int32_t BattleVersion = 0;  // 0: every version is let in
  // Time goes by this clock: seconds since any moment. Without it by that of this machine.
  std::function<double()> Seconds{};
};

class GameServer;
std::span<const Found<void(GameServer&)>> Pages();

// What follows the first word of a GM line.
using GmWords = std::vector<std::string>;
// Raises when the word is no number; `otherwise` when there is none.
uint32_t NumberIn(const GmWords& words, size_t at, uint32_t otherwise = 1);

// One value of each type that is asked for: a feature keeps its own without naming it here.
class Kept {
 public:
  template <class T>
  T& Of() {
    std::shared_ptr<void>& kept = m_all[typeid(T)];
    if (!kept) kept = std::make_shared<T>();
    return *static_cast<T*>(kept.get());
  }
  template <class T>
  const T& Of() const {
    static const T none{};
    const auto kept = m_all.find(typeid(T));
    return kept == m_all.end() ? none : *static_cast<const T*>(kept->second.get());
  }

 private:
  std::map<std::type_index, std::shared_ptr<void>> m_all;
};

class GameServer {
 public:
  explicit GameServer(GameServerSettings settings);

  struct Role {
    std::string Name;
    uint8_t Sex = 1;
    uint32_t Head = 1;
    uint32_t HeadFrame = 0;
    uint32_t ChatFrame = 0;
    uint32_t Title = 0;
    uint32_t Clothes = 1, Weapon = 0;  // the skins that the player wears
    uint16_t Level = 5;
    uint32_t StaminaBought = 0;  // times today
    uint32_t StaminaSince = 0;   // when it last grew
    uint32_t StaminaLost = 0;    // seconds in which it would have grown, had there been room
    std::map<uint32_t, uint32_t> Money = {{1, 60}, {2, 250}, {3, 30}, {4, 120}, {5, 500}};  // by CurrencyType
    bool IsFinGuide = true;   // false: the player begins with the first battle
    bool IsNewcomer = false;  // the player owns next to nothing
    uint32_t CameAt = 0;
    bool IsLearning = false;  // guides show the player the game
    // What features keep of a player besides: player.Of<OwnSkins>().All (owned.h).
    Kept OfFeatures{};
    template <class T>
    T& Of() {
      return OfFeatures.Of<T>();
    }
    template <class T>
    const T& Of() const {
      return OfFeatures.Of<T>();
    }
  };

  // --- Requests
  using Answerer = std::function<std::string(const Packet& request)>;
  // The body of the reply `resCmd` to each request `cmd`; takes the place of an earlier answer. Without one a
  // request stays unanswered.
  void Answer(uint16_t cmd, uint16_t resCmd, Answerer body);
  // For requests without a reply of their own: the action tells what they cause.
  void Hear(uint16_t cmd, std::function<void(const Packet& request)> action);
  void Ignore(uint16_t cmd) { m_answers.erase(cmd); }
  bool Answers(uint16_t cmd) const { return m_answers.contains(cmd); }
  // Runs after others have granted a request, such as for a mission that counts it. May tell the player, too.
  void After(uint16_t cmd, std::function<void()> action) {
    After(cmd, [action = std::move(action)](const Packet&) { action(); });
  }
  void After(uint16_t cmd, std::function<void(const Packet& request)> action) {
    m_after.emplace(cmd, std::move(action));
  }
  void Refuse() { m_isRefused = true; }  // inside an answer: nothing has been done that counts

  // --- The player who asks, enters, or whose time passes
  uint32_t Asking() const { return m_asking->Uin; }  // the account
  uint64_t AskingRole() const { return RoleOf(m_asking->Uin); }
  const Role& AskingPlayer() const { return m_roles.at(m_asking->Uin); }
  Role& AskingPlayer() { return m_roles.at(m_asking->Uin); }
  void TellRole() { m_isRoleChanged = true; }  // after a change of AskingPlayer()
  // He hears this after the answer.
  void Tell(uint16_t cmd, std::string body) {
    if (m_asking) m_told.push_back({cmd, 0, std::move(body)});  // before anybody has come there is nobody to tell
  }
  // A letter to him. Only items and money can travel.
  std::function<void(const std::string& title, const net::CSBootyAwardList& rewards)> SendMail;
  // A newcomer finds little to claim: what is free each day begins tomorrow.
  bool IsFirstDay() const { return AskingPlayer().IsNewcomer && DayOf(AskingPlayer().CameAt) == Today(); }
  // How many requests he has sent since he entered, heartbeats too.
  size_t Heard() { return m_heard[m_asking->Uin]; }
  void OnEnter(std::function<void()> action) { m_onEnter.push_back(std::move(action)); }
  // Runs when his line is back and his role is still in play.
  void OnReturn(std::function<void()> action) { m_onReturn.push_back(std::move(action)); }
  // Runs when he has reached another level.
  void OnLevel(std::function<void()> action) { m_onLevel.push_back(std::move(action)); }
  // Runs when he hears of a change of his role, such as his name, level, strength or money.
  void OnRole(std::function<void()> action) { m_onRole.push_back(std::move(action)); }

  // --- What his role has besides
  // `body` is asked for the whole when a player enters, and again after TellRolePart: then the changes will do.
  // The player hears of all changes in one message, before the answer.
  using RolePartBody = std::function<std::string(bool isWhole)>;
  void AddRolePart(RolePart part, RolePartBody body) { m_roleParts[part] = std::move(body); }
  void TellRolePart(RolePart part) { m_changedParts.insert(part); }
  // What makes a player strong; his strength is the sum. Pages add what they know.
  void AddStrength(std::function<uint32_t()> source) { m_strengths.push_back(std::move(source)); }
  // The attributes that a player has beside his gear, by ActorAttrDataType. They count for his strength, too.
  using Attributes = std::map<int32_t, float>;
  void AddAttributes(std::function<void(Attributes&)> source) { m_attributes.push_back(std::move(source)); }
  void CountAttributes(Attributes& all) const {
    for (const auto& source : m_attributes) source(all);
  }
  uint32_t Strength() const;
  std::string OwnCard(const std::string& league) const;  // what others see of him, CSRoleDetailRes
  // Fill in what it tells of his beasts and pets.
  std::function<void(net::CSShowShengwuData&)> ShowBeasts;
  std::function<void(net::CSShowPetData&)> ShowPets;

  // --- All players
  // The player with that role; null: there is none.
  const Role* PlayerWith(uint64_t role) const;
  // Sends a message to everybody who is logged in.
  void Push(uint16_t cmd, const std::string& body, bool isShort = false);
  // Runs the action as if that player had just asked for something. False when that player isn't there.
  bool ServeAs(uint32_t uin, const std::function<void()>& action);
  // What pages share, whoever is playing: server.Of<Deeds>().AfterTour (deeds.h).
  template <class T>
  T& Of() {
    return m_ofFeatures.Of<T>();
  }

  // --- Time
  uint32_t Now() const;
  // Also by the player's clock, which may be a second ahead.
  bool HasCome(uint32_t time) const { return time <= Now() + 1; }
  static uint32_t DayOf(uint32_t time);
  uint32_t Today() const { return DayOf(Now()); }
  // The time at which the day begins that is so many days from today.
  uint32_t Midnight(uint32_t days = 1) const;
  // Weeks begin on Mondays. Monday() is the time when the next one does.
  static uint32_t WeekOf(uint32_t time);
  uint32_t Monday() const;
  void SetTime(uint32_t now);
  double Seconds() const { return m_settings.Seconds(); }
  // Runs once when a day begins, before EachDay tells of it.
  void OnNewDay(std::function<void()> action) { m_onNewDay.push_back(std::move(action)); }
  // Runs when a player enters, and when a day begins while a player is there.
  void EachDay(std::function<void()> action) {
    m_onEnter.push_back(action);
    m_eachDay.push_back(std::move(action));
  }
  // Runs each second for each player who is there, as if that player had asked for something.
  void OnSecond(std::function<void()> action) { m_onSecond.push_back(std::move(action)); }
  // Runs so many seconds from now, as if the player who is asking had asked again. Not when that player has left.
  void Later(double seconds, std::function<void()> action) {
    m_later.push_back({Seconds() + seconds, Asking(), std::move(action)});
  }
  // Runs whenever the server serves everybody.
  void OnUpdate(std::function<void()> action) { m_onUpdate.push_back(std::move(action)); }

  // --- What is open
  // A FuncType, from now on, for everybody who has reached that level: pages/functions.cpp has all of them.
  void OpenFunction(uint32_t function, uint32_t fromLevel);
  const std::map<uint32_t, uint32_t>& Functions() const { return m_functions; }  // with the levels that open them
  bool HasOpened(uint32_t function) const { return AskingPlayer().Level >= m_functions.at(function); }
  // Opens an activity (ActivityType) for everybody: for so many days with today, or for ever. At most 64 can be
  // open. `over`: how many of its days have passed already.
  void OpenActivity(uint32_t type, uint32_t days = 0, uint32_t over = 0);
  // Opens it now, and again each time it ends: `days` tells for how many, with the day on which it opens.
  void KeepOpen(uint32_t type, std::function<uint32_t()> days);
  void CloseActivity(uint32_t type);
  // Whenever it ends by itself, players see for another day how it has ended.
  void SeeLonger(uint32_t activity) { m_seenLonger.insert(activity); }
  bool IsOpen(uint32_t activity) const { return EndOf(activity) > Now(); }
  uint32_t EndOf(uint32_t activity) const;  // 0 or past: the activity is closed
  // Each time an activity opens is a run of its own: what players do there begins anew (runs.h).
  struct Run {
    uint32_t Number = 0;  // 0: the activity was never open
    uint32_t Since = 0, End = 0;
    uint32_t Days() const { return DayOf(End) - DayOf(Since); }
  };
  Run RunOf(uint32_t activity) const;  // the present run; of a closed activity the last one
  uint32_t TodayIn(uint32_t activity) const { return Today() - DayOf(RunOf(activity).Since) + 1; }
  // Runs for each player who is there when a run begins; EachRun also when a player enters.
  void OnRun(uint32_t activity, std::function<void()> action) {
    m_onRun.emplace_back(activity, std::move(action));
  }
  void EachRun(uint32_t activity, std::function<void()> action) {
    m_onEnter.push_back(action);
    OnRun(activity, std::move(action));
  }

  // --- Web services that share the players with the server, such as payment
  // Each answers one address, by what follows "?" there: names with their values.
  using WebQuery = std::map<std::string, std::string>;
  void AnswerWeb(std::string address, std::function<std::string(const WebQuery&)> answer) {
    m_webAnswers[std::move(address)] = std::move(answer);
  }
  std::optional<std::string> AskByWeb(const std::string& address);  // nothing: no service has this address

  // --- Testers' lines
  // What happens for a player's line that begins with this word. It may return a text for him; else he reads
  // "done: " and his line.
  template <class Run>
  void Gm(std::string word, Run run) {
    m_lines[std::move(word)] = [run = std::move(run)](const GmWords& words) -> std::string {
      if constexpr (std::is_void_v<decltype(run(words))>) {
        run(words);
        return "";
      } else {
        return run(words);
      }
    };
  }
  std::string Command(const std::string& line);

  // --- For the program that runs it, tests and walks
  int32_t Port() const { return m_listener.Port(); }
  // Takes a connection that needs no port.
  void LetIn(Line line);
  // Serves everybody once; never waits.
  void Update();
  size_t Players() const;
  // How roles begin that are made from now on.
  struct Beginning {
    uint16_t Level = 5;
    bool IsNewcomer = false, IsLearning = false;
  };
  void BeginRoles(Beginning how) { m_beginning = how; }
  // New roles begin at level 1, with the tutorial.
  void TeachNewRoles() { BeginRoles({.Level = 1, .IsNewcomer = true, .IsLearning = true}); }
  // Hears of each request when it comes: who asks, and for what. The account is 0 before the login.
  std::function<void(uint32_t account, uint16_t command)> OnRequest;
  // If set, chance begins anew at this seed with each request: whoever asks the same draws the same.
  std::optional<uint32_t> LuckOfRequests;
  LineTroubles Troubles;
  void CloseAll();
  void Restart();  // also forgets who was playing: players who come back log in anew

 private:
  struct Session {
    explicit Session(PlayerLine line) : Wire(std::move(line)) {}
    PlayerLine Wire;
    std::multimap<double, Packet> Unread{};  // requests that are read late, by the time for that
    uint32_t Uin = 0;                        // 0 until the account is in
    bool IsLoggedIn = false;
    uint32_t Level = 0;     // the level for which the client was told the open functions
    uint32_t Strength = 0;  // the strength that the client was told
  };

  void Serve(Session& session);
  void Take(Session& session, const Packet& request);
  void Handle(Session& session, const Packet& request);
  void SendTold(Session& session);
  void AnswerAndBreak(Session& session, const Packet& reply);
  bool IsElsewhere(const Session& now, uint32_t uin) const;
  void SendAway(Session& session);
  Session* EndLoginBefore(const Session& now, uint32_t uin);
  void LogAccountIn(Session& session, const Packet& request);
  void AddUsualAnswers();
  void BeginDay();                                                   // when another day has begun
  void BeginSecond();                                                // when another second has begun
  void BeginRuns();                                                  // of activities that have opened
  void ServeAll(const std::vector<std::function<void()>>& actions);  // for each player there
  void DoWhatWasLeft();
  std::string ServerTime() const;
  std::string OpenFunctions(const Session& session) const;
  std::string OpenActivities() const;
  uint32_t SeenAfterEnd(uint32_t activity) const;  // for how many seconds
  std::string RoleBase() const;
  std::string RoleParts(bool isWhole) const;
  std::string TakeRoleChanges();  // empty when there are none
  uint64_t RoleOf(uint32_t uin) const { return uin * 100ull + 1; }

  GameServerSettings m_settings;
  Kept m_ofFeatures;
  Listener m_listener;
  std::vector<std::unique_ptr<Session>> m_sessions;
  Session* m_asking = nullptr;  // the session whose request is being answered
  std::vector<Packet> m_told;   // what that player is told after the answer
  std::vector<std::function<void()>> m_onEnter;
  std::vector<std::function<void()>> m_onReturn;
  std::vector<std::function<void()>> m_onNewDay;
  std::vector<std::function<void()>> m_eachDay;
  std::vector<std::function<void()>> m_onLevel;
  std::vector<std::function<void()>> m_onRole;
  std::vector<std::function<void()>> m_onSecond;
  std::vector<std::function<void()>> m_onUpdate;
  struct LeftForLater {
    double When;
    uint32_t Uin;
    std::function<void()> Action;
  };
  std::vector<LeftForLater> m_later;
  uint32_t m_second = 0;
  std::map<std::string, std::function<std::string(const GmWords&)>, std::less<>> m_lines;
  std::map<std::string, std::function<std::string(const WebQuery&)>> m_webAnswers;
  struct Reply {
    uint16_t Cmd;
    Answerer Body;
  };
  std::map<uint16_t, Reply> m_answers;
  std::multimap<uint16_t, std::function<void(const Packet& request)>> m_after;
  std::map<uint32_t, Role> m_roles;                  // by account
  std::map<uint32_t, std::set<uint32_t>> m_visited;  // by account: the servers of the list, which share its role
  std::set<uint32_t> m_playing;        // accounts whose role was in play when the line broke, or still is
  std::map<uint32_t, size_t> m_heard;  // how many requests, by account
  std::map<uint32_t, uint32_t> m_functions;
  struct Days {
    uint32_t Begin, End;
  };
  std::map<uint32_t, Days> m_activities;                     // by ActivityType
  std::map<uint32_t, std::function<uint32_t()>> m_keptOpen;  // by ActivityType
  std::set<uint32_t> m_seenLonger;                           // by ActivityType
  std::map<uint32_t, Run> m_runs;                            // by ActivityType; also of those that are closed
  std::set<uint32_t> m_begun;                                // activities whose new run nobody has heard of
  std::vector<std::pair<uint32_t, std::function<void()>>> m_onRun;
  std::map<RolePart, RolePartBody> m_roleParts;
  std::vector<std::function<uint32_t()>> m_strengths;
  std::vector<std::function<void(Attributes&)>> m_attributes;
  std::set<RolePart> m_changedParts;  // of the player who is asking
  bool m_isRoleChanged = false;
  bool m_isRefused = false;
  Beginning m_beginning;
  int64_t m_clockAhead = 0;  // of Seconds
  uint32_t m_day = 0;
};

}  // namespace stand_in
