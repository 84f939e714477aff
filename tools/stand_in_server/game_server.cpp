#include "tools/stand_in_server/game_server.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <iterator>
#include <sstream>

#include "base/console.h"
#include "base/error.h"
#include "base/text.h"
#include "proto/guide.h"
#include "proto/hero.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "tools/stand_in_server/odds.h"
#include "tools/stand_in_server/other_players.h"
#include "tools/stand_in_server/packed.h"

namespace stand_in {
namespace {
enum Cmd : uint16_t {
  kAccountLogin = 2001,
  kRoleCreate = 2003,
  kRoleLogin = 2005,
  kLogout = 2007,
  kLoggedOut = 2008,
  kGm = 2012,
  kRandomName = 2014,
  kRoleData = 2021,
  kServerTime = 2028,
  kOpenFunctions = 3013,
  kOpenedFunctions = 3014,
  kOpenedActivities = 4702,
};

constexpr uint32_t kOpenSince = 1700000000;
constexpr uint32_t kForEver = 0x7FFFFFFF;
constexpr uint32_t kSimpleKey = 0x1F2E3D4C;
constexpr int32_t kServerId = 1;
constexpr uint32_t kWeek = 7, kBeforeFirst = 3;  // days; day 0 was a Thursday
// The server's clock follows the time zone of this machine: so many seconds does its day begin before that of
// Greenwich, west of it after.
int32_t Zone() {
  static const auto zone = [] {
    const std::time_t now = std::time(nullptr);
    std::tm here{};
    localtime_r(&now, &here);
    return static_cast<int32_t>(here.tm_gmtoff);
  }();
  return zone;
}

double SecondsOfMachine() {
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

std::string AccountAndRole(uint32_t uin, uint64_t role) {
  return Out().U32(uin).U64(role).U32(kServerId).U32(0).Done();
}
// Each name is an account of its own, and a number is that account. They are the same after a restart, for the
// device keeps settings for each role. Small letters and capitals are one: some keyboards begin with a capital.
uint32_t AccountNamed(const std::string& name) {
  if (uint32_t account = 0; ParseNumber(name, account) && account != 0) return account;
  constexpr uint32_t kFirst = 100'000, kMost = 900'000;
  uint32_t sum = 0;
  for (const char each : ToLower(name)) sum = sum * 31 + static_cast<unsigned char>(each);
  return kFirst + sum % kMost;
}

std::string Result(uint32_t code) { return Out().U32(code).U8(0).Done(); }

std::string BaseData(uint32_t uin, uint64_t id, const GameServer::Role& role, uint32_t strength, uint32_t now,
                     const std::string& league = "") {
  auto money = [&](uint32_t type) { return role.Money.at(type); };
  Out out;
  out.U64(id).U32(1001).U32(uin).Text(role.Name);
  out.U32(role.Head).U8(role.Sex).U16(role.Level).U16(0).U32(money(4));  // head, sex, level, VIP level, experience
  out.U32(strength).U32(strength);                                       // in chapters, in duels
  out.U32(money(3)).U32(money(2)).U32(money(1));                         // diamonds, gold, stamina
  out.U32(now).U32(kOpenSince).U8(role.IsFinGuide);                      // last login, creation, guide finished
  out.Text("").U8(role.Sex).Text("").U32(role.HeadFrame).U32(role.ChatFrame);  // signature, head
  out.U8(0).U32(role.StaminaBought).U32(role.StaminaSince).U16(kServerId);     // month card, stamina, world
  const auto likes = static_cast<uint32_t>(role.Of<Likes>().Received);
  out.U32(0).U32(role.Title).U32(likes).U64(0).Text(league);  // payments, title, likes, league
  return out.Done();
}

// With tables of others a page may miss a row that it counts on. Then that page is silent, and the player still
// gets into the game.
bool Do(const std::function<void()>& action) { return Guarded("stand-in server", action); }
void DoAll(const std::vector<std::function<void()>>& actions) {
  for (const auto& action : actions) Do(action);
}
}  // namespace

uint32_t NumberIn(const GmWords& words, size_t at, uint32_t otherwise) {
  if (at >= words.size()) return otherwise;
  uint32_t number = 0;
  if (!ParseNumber(words[at], number)) throw GameError("no number: " + words[at]);
  return number;
}

GameServer::GameServer(GameServerSettings settings)
    : m_settings(std::move(settings)), m_listener(m_settings.Port) {
  if (!m_settings.Seconds) m_settings.Seconds = &SecondsOfMachine;
  m_clockAhead = std::time(nullptr) - static_cast<int64_t>(Seconds());
  BeginDay();
  AddUsualAnswers();
  for (const auto& page : Pages()) page.Call(*this);
}

void GameServer::AddUsualAnswers() {
  AnswerWeb("https://account.example/auth", [](const WebQuery& asked) {
    const auto name = asked.find("uuid");
    return Replace(
        R"({"ret":0,"info":"","uin":@,"authtime":1700000000,"channeltype":1,"loginkey":"sample","channelname":"sample","accountname":"@"})",
        "@", std::to_string(AccountNamed(name == asked.end() ? "" : name->second)));
  });
  AnswerWeb("https://directory.example/roles", [this](const WebQuery& asked) {
    const auto account = asked.find("uin");
    const uint32_t uin = account == asked.end() ? 0 : NumberIn({account->second}, 0);
    std::string roles;
    if (!m_roles.contains(uin)) return roles;
    for (const uint32_t server : m_visited[uin]) {
      roles += (roles.empty() ? R"({"world_id":")" : R"(,{"world_id":")") + std::to_string(server) +
               R"(","level":")" + std::to_string(m_roles[uin].Level) + R"("})";
    }
    return roles;
  });
  Answer(kHeartbeat, 2010, [](const Packet& request) { return request.Body; });
  Answer(kRandomName, 2015, [next = size_t{0}](const Packet&) mutable {
    constexpr const char* kNames[] = {"小麦田", "小雨滴",   "青柠檬", "豆芽菜",
                                      "松果",   "晨光园丁", "薄荷叶", "蒲公英"};
    return Out().Raw(Result(0)).Text(kNames[next++ % std::size(kNames)]).Done();
  });
  Answer(kLogout, kLoggedOut, [this](const Packet&) {
    m_playing.erase(m_asking->Uin);
    return Out().U32(6).Text("").Done();
  });
  Answer(kGm, 2013, [this](const Packet& request) {
    return Out().Text(Command(In(request.Body).Text())).U32(0).U64(0).Done();
  });
  Answer(kRoleCreate, 2004, [this](const Packet& request) {
    In in(request.Body);
    in.U32();  // head
    uint8_t sex = in.U8();
    in.U8();  // body
    std::string name = in.Text();
    Require(!name.empty() && (sex == 1 || sex == 2), "a role without a name or a body");
    Role made{name, sex};
    made.Level = m_beginning.Level;
    made.IsNewcomer = m_beginning.IsNewcomer;
    made.CameAt = Now();
    made.IsLearning = m_beginning.IsLearning;
    made.IsFinGuide = !made.IsLearning;
    if (made.IsNewcomer) made.Money[4] = 0;  // newcomers begin without experience
    m_roles[m_asking->Uin] = made;
    return Out().Raw(Result(0)).U64(RoleOf(m_asking->Uin)).U32(Now()).Text(name).Done();
  });
  Answer(kOpenFunctions, kOpenedFunctions, [this](const Packet&) {
    m_asking->Level = AskingPlayer().Level;
    return OpenFunctions(*m_asking);
  });
  Answer(kRoleLogin, 2006, [this](const Packet& request) {
    uint32_t uin = m_asking->Uin;
    uint64_t role = In(request.Body).U64();
    auto name = m_roles.find(uin);
    bool known = name != m_roles.end() && role == RoleOf(uin);
    if (known) m_playing.insert(uin);
    Out out;
    out.Raw(AccountAndRole(uin, role)).Raw(Result(known ? 0 : 1)).U32(Now());
    if (!known) return out.Zeros(9).Done();
    DoAll(m_onEnter);
    for (Packet& told : m_told) {
      if (told.Cmd == kOpenedActivities) told.Body = OpenActivities();  // his coming may have opened others
    }
    out.Raw(RoleBase()).Raw(RoleParts(true));
    TakeRoleChanges();  // the player has heard of his changes with this reply
    return out.Done();
  });
  OnEnter([this] {
    Tell(kServerTime, ServerTime());
    Tell(kOpenedActivities, OpenActivities());
  });
  EachDay([this] { TellRole(); });  // stamina can be bought again
}

std::string GameServer::ServerTime() const {
  return Out().U32(Now()).U32(static_cast<uint32_t>(Zone())).U32(0).Done();
}

uint32_t GameServer::Now() const { return static_cast<uint32_t>(static_cast<int64_t>(Seconds()) + m_clockAhead); }

void GameServer::SetTime(uint32_t now) {
  m_clockAhead = int64_t{now} - static_cast<int64_t>(Seconds());
  Push(kServerTime, ServerTime());
}

// The time 0, which means never, is the first day in every time zone.
uint32_t GameServer::DayOf(uint32_t time) {
  return static_cast<uint32_t>(std::max<int64_t>(0, int64_t{time} + Zone()) / kDay);
}
uint32_t GameServer::Midnight(uint32_t days) const {
  return (Today() + days) * kDay - static_cast<uint32_t>(Zone());
}
uint32_t GameServer::WeekOf(uint32_t time) { return (DayOf(time) + kBeforeFirst) / kWeek; }
uint32_t GameServer::Monday() const { return Midnight(kWeek - (Today() + kBeforeFirst) % kWeek); }

void GameServer::BeginDay() {
  const uint32_t today = Today();
  if (std::exchange(m_day, today) == today) return;
  for (auto& [uin, role] : m_roles) role.StaminaBought = 0;
  for (const auto& [activity, days] : m_keptOpen) {
    const bool isAhead = RunOf(activity).Since > Now();  // true when the clock was set back
    if (!IsOpen(activity) || isAhead) OpenActivity(activity, days());
  }
  DoAll(m_onNewDay);
  m_told.clear();  // made while nobody has asked: each player is told below
  ServeAll(m_eachDay);
}

void GameServer::BeginSecond() {
  if (std::exchange(m_second, Now()) == m_second) return;
  const auto isGone = [this](const auto& each) {
    return !IsOpen(each.first) && each.second.End + SeenAfterEnd(each.first) <= Now();
  };
  if (std::erase_if(m_activities, isGone) > 0) {
    Push(kOpenedActivities, OpenActivities());
  }
  ServeAll(m_onSecond);
}

void GameServer::BeginRuns() {
  const std::set<uint32_t> begun = std::exchange(m_begun, {});
  std::vector<std::function<void()>> due;
  for (const auto& [activity, action] : m_onRun) {
    if (begun.contains(activity)) due.push_back(action);
  }
  if (!due.empty()) ServeAll(due);
}

void GameServer::ServeAll(const std::vector<std::function<void()>>& actions) {
  for (uint32_t uin : m_playing) ServeAs(uin, [&] { DoAll(actions); });
}

void GameServer::DoWhatWasLeft() {
  const auto due = std::partition(m_later.begin(), m_later.end(),
                                  [now = Seconds()](const LeftForLater& each) { return each.When > now; });
  const std::vector<LeftForLater> ripe(std::make_move_iterator(due), std::make_move_iterator(m_later.end()));
  m_later.erase(due, m_later.end());
  for (const LeftForLater& each : ripe) ServeAs(each.Uin, [&] { Do(each.Action); });
}

std::string GameServer::OpenFunctions(const Session& session) const {
  auto role = m_roles.find(session.Uin);
  std::vector<uint32_t> open;
  for (auto [function, fromLevel] : m_functions) {
    if (role != m_roles.end() && role->second.Level >= fromLevel) open.push_back(function);
  }
  Out out;
  out.U32(static_cast<uint32_t>(open.size()));
  for (uint32_t function : open) out.U32(function);
  return out.Done();
}

void GameServer::OpenFunction(uint32_t function, uint32_t fromLevel) {
  m_functions[function] = fromLevel;
  for (auto& session : m_sessions) {
    if (session->IsLoggedIn) session->Wire.Send({kOpenedFunctions, 0, OpenFunctions(*session)});
  }
}

std::string GameServer::OpenActivities() const {
  Out out;
  out.U32(static_cast<uint32_t>(m_activities.size()));
  for (const auto& [type, days] : m_activities)
    out.U32(type).U32(type).U32(days.Begin).U32(days.End).U32(SeenAfterEnd(type));
  return out.Done();
}

void GameServer::OpenActivity(uint32_t type, uint32_t days, uint32_t over) {
  constexpr size_t kMost = 64;  // activities that the game can be told of
  Require(m_activities.contains(type) || m_activities.size() < kMost, "64 activities are open: close one first");
  const uint32_t since = Now() - kBehind;
  m_activities[type] = days == 0 ? Days{kOpenSince, kForEver} : Days{since, Midnight(days)};
  m_runs[type] = {.Number = RunOf(type).Number + 1, .Since = Now() - over * kDay, .End = EndOf(type)};
  m_begun.insert(type);
  Push(kOpenedActivities, OpenActivities());
}

void GameServer::KeepOpen(uint32_t type, std::function<uint32_t()> days) {
  OpenActivity(type, days());
  m_keptOpen[type] = std::move(days);
}

void GameServer::CloseActivity(uint32_t type) {
  m_keptOpen.erase(type);
  m_activities.erase(type);
  Push(kOpenedActivities, OpenActivities());
}

uint32_t GameServer::SeenAfterEnd(uint32_t activity) const { return m_seenLonger.contains(activity) ? kDay : 0; }

uint32_t GameServer::EndOf(uint32_t activity) const {
  const auto found = m_activities.find(activity);
  return found != m_activities.end() ? found->second.End : 0;
}

GameServer::Run GameServer::RunOf(uint32_t activity) const {
  const auto found = m_runs.find(activity);
  return found != m_runs.end() ? found->second : Run{};
}

std::string GameServer::RoleBase() const {
  return Out().U8(1).Raw(BaseData(Asking(), AskingRole(), AskingPlayer(), Strength(), Now())).Done();
}
uint32_t GameServer::Strength() const {
  uint32_t strength = 100;  // the player's own, without any gear
  for (const auto& source : m_strengths) Do([&] { strength += source(); });
  return strength;
}
std::string GameServer::RoleParts(bool isWhole) const {
  Out out;
  for (int32_t i = 0; i < static_cast<int32_t>(RolePart::Count); ++i) {
    auto part = m_roleParts.find(static_cast<RolePart>(i));
    const bool isDue = part != m_roleParts.end() && (isWhole || m_changedParts.contains(part->first));
    std::string bytes;
    const bool isThere = isDue && Do([&] { bytes = part->second(isWhole); });
    out.U8(isThere).Raw(bytes);
  }
  return out.Done();
}
std::string GameServer::OwnCard(const std::string& league) const {
  auto part = [this](RolePart which) { return m_roleParts.at(which)(true); };
  auto none = [](auto&) {};
  Out out;
  out.Raw(Result(0))
      .Raw(BaseData(Asking(), AskingRole(), AskingPlayer(), Strength(), Now(), league))
      .Raw(part(RolePart::Equip));
  out.Raw(Packed<net::CSHeroData>(none)).Raw(Packed<net::CSNotifyEmojiData>(none)).Raw(part(RolePart::Levels));
  out.Raw(part(RolePart::Skins)).Raw(Packed<net::CSShowFaBaoBattleData>(none));
  out.Raw(Packed<net::CSShowPlantData>([this](auto& plants) { ShowPlants(plants, AskingPlayer()); }));
  out.Raw(Packed<net::CSShowShengwuData>(ShowBeasts)).Raw(Packed<net::CSShowPetData>(ShowPets));
  return out.U32(static_cast<uint32_t>(AskingPlayer().Of<Likes>().Received)).Done();
}
std::string GameServer::TakeRoleChanges() {
  if (!m_playing.contains(Asking())) return "";
  const uint32_t strength = Strength();
  if (std::exchange(m_asking->Strength, strength) != strength) {
    m_isRoleChanged = true;
    TellRolePart(RolePart::MoreAttributes);
  }
  if (!m_isRoleChanged && m_changedParts.empty()) return "";
  Out out;
  if (m_isRoleChanged && std::exchange(m_asking->Level, AskingPlayer().Level) != AskingPlayer().Level) {
    TellRolePart(RolePart::MoreAttributes);  // the player's own attributes grow with his level
    Tell(kOpenedFunctions, OpenFunctions(*m_asking));
    DoAll(m_onLevel);
  }
  if (m_isRoleChanged) DoAll(m_onRole);
  out.Raw(m_isRoleChanged ? RoleBase() : Out().U8(0).Done()).Raw(RoleParts(false));
  m_isRoleChanged = false;
  m_changedParts.clear();
  return out.Done();
}

void GameServer::Answer(uint16_t cmd, uint16_t resCmd, Answerer body) {
  m_answers[cmd] = {resCmd, std::move(body)};
}

void GameServer::Hear(uint16_t cmd, std::function<void(const Packet& request)> action) {
  Answer(cmd, 0, [=](const Packet& request) {
    action(request);
    return std::string();
  });
}

void GameServer::LetIn(Line line) {
  PlayerLine wire(std::move(line), m_settings.PacketKey, Troubles, m_settings.Seconds);
  m_sessions.push_back(std::make_unique<Session>(std::move(wire)));
}

void GameServer::Update() {
  BeginDay();
  BeginSecond();
  DoWhatWasLeft();
  BeginRuns();
  DoAll(m_onUpdate);
  for (Line line = m_listener.Accept(); line.IsOpen(); line = m_listener.Accept()) LetIn(std::move(line));
  for (auto& session : m_sessions) {
    if (session->Wire.IsOpen()) Serve(*session);
  }
  std::erase_if(m_sessions, [this](auto& session) {
    const bool mayReturn =
        session->IsLoggedIn && m_playing.contains(session->Uin) && !session->Wire.HasMissedTooMuch();
    return !session->Wire.IsOpen() && !mayReturn;
  });
}

void GameServer::Serve(Session& session) {
  bool stays = session.Wire.Read();
  stays &= Do([&] {
    while (auto request = session.Wire.Next()) Take(session, *request);
    while (!session.Unread.empty() && session.Unread.begin()->first <= Seconds()) {
      Handle(session, session.Unread.extract(session.Unread.begin()).mapped());
    }
  });
  stays ? session.Wire.Flush() : session.Wire.Close();
}

void GameServer::Take(Session& session, const Packet& request) {
  if (OnRequest) OnRequest(session.Uin, request.Cmd);
  const double lateness = Troubles.LatenessOf(request.Cmd);
  if (lateness == 0) return Handle(session, request);
  Troubles.HasReadLate = true;
  session.Unread.emplace(Seconds() + lateness, request);
}

void GameServer::Handle(Session& session, const Packet& request) {
  if (request.Cmd == kAccountLogin) return LogAccountIn(session, request);
  if (!session.IsLoggedIn) throw GameError(std::to_string(request.Cmd) + " before the login");
  auto answer = m_answers.find(request.Cmd);
  if (answer == m_answers.end()) return;
  m_asking = &session;
  m_isRefused = false;
  session.Wire.TellMissed();
  if (request.Cmd != kRoleLogin) ++m_heard[session.Uin];
  if (LuckOfRequests) Luck().seed(*LuckOfRequests);
  Packet reply{answer->second.Cmd, request.Echo, answer->second.Body(request)};
  auto [first, last] = m_after.equal_range(request.Cmd);
  for (; first != last && !m_isRefused; ++first) first->second(request);
  if (!m_told.empty()) Troubles.Followed.insert(request.Cmd);
  if (Troubles.BreaksAfter(request.Cmd) && reply.Cmd != 0) return AnswerAndBreak(session, reply);
  if (reply.Cmd != 0) m_told.insert(Troubles.TellsFirst ? m_told.end() : m_told.begin(), std::move(reply));
  SendTold(session);
}

void GameServer::AnswerAndBreak(Session& session, const Packet& reply) {
  constexpr int32_t kAll = 1'000'000;
  const std::vector<Packet> following = std::exchange(m_told, {reply});
  SendTold(session);
  session.Wire.Flush();
  Troubles.BreakAfter(0);
  Troubles.Misbehave(Mischief::Drop, kAll);
  for (const Packet& each : following) {
    session.Wire.Send(each);
    Troubles.Lost.push_back(each.Cmd);
  }
  Troubles.Misbehave(Mischief::None);
  session.Wire.Close();
}

// The player's changed data come first.
void GameServer::SendTold(Session& session) {
  if (std::string changes = TakeRoleChanges(); !changes.empty())
    session.Wire.Send({kRoleData, 0, std::move(changes)});
  for (const Packet& told : std::exchange(m_told, {})) session.Wire.Send(told);
}

const GameServer::Role* GameServer::PlayerWith(uint64_t role) const {
  auto found =
      std::find_if(m_roles.begin(), m_roles.end(), [&](auto& each) { return RoleOf(each.first) == role; });
  return found == m_roles.end() ? nullptr : &found->second;
}

bool GameServer::ServeAs(uint32_t uin, const std::function<void()>& action) {
  auto found = std::find_if(m_sessions.begin(), m_sessions.end(), [&](auto& session) {
    return session->IsLoggedIn && session->Uin == uin && m_playing.contains(uin);
  });
  if (found == m_sessions.end()) return false;
  m_asking = found->get();
  action();
  SendTold(**found);
  return true;
}

std::optional<std::string> GameServer::AskByWeb(const std::string& address) {
  const size_t end = std::min(address.find('?'), address.size());
  auto answer = m_webAnswers.find(address.substr(0, end));
  if (answer == m_webAnswers.end()) return {};
  WebQuery query;
  std::istringstream fields(address.substr(std::min(end + 1, address.size())));
  for (std::string field; std::getline(fields, field, '&');) {
    const size_t sign = std::min(field.find('='), field.size());
    query[field.substr(0, sign)] = field.substr(std::min(sign + 1, field.size()));
  }
  return answer->second(query);
}

void GameServer::LogAccountIn(Session& session, const Packet& request) {
  In in(request.Body);
  uint32_t uin = in.U32();
  const uint32_t server = in.U32();
  in.U32();  // time of authentication
  in.Text();
  std::string key = in.Text();
  bool returns = in.U8() != 0;
  if (m_settings.BattleVersion != 0) {
    in.U8();  // network
    Require(in.U32() == static_cast<uint32_t>(m_settings.BattleVersion), "another version of the battle");
  }

  bool welcome = uin != 0 && (m_settings.LoginKey.empty() || key == m_settings.LoginKey);
  if (welcome && m_settings.HasRole) m_roles.emplace(uin, Role{"Gardener " + std::to_string(uin)});
  bool hasRole = welcome && m_roles.contains(uin);
  if (welcome && returns && IsElsewhere(session, uin)) return SendAway(session);
  Session* const before = welcome ? EndLoginBefore(session, uin) : nullptr;
  bool resumed = returns && before;
  const PlayerLine::Unheard unheard = before ? before->Wire.TakeUnheard() : PlayerLine::Unheard{};
  Out out;
  out.Raw(AccountAndRole(uin, hasRole ? RoleOf(uin) : 0)).Raw(Result(welcome ? 0 : 1));
  out.U32(Now()).U8(resumed).U8(0).U32(kSimpleKey).U8(hasRole).U32(kOpenSince).U8(0);
  session.Wire.Send({2002, request.Echo, out.Done()});
  if (!welcome) return;
  session.Uin = uin;
  session.IsLoggedIn = true;
  m_visited[uin].insert(server);
  session.Wire.UseSimpleKey(kSimpleKey);
  if (!resumed) return;
  for (const Packet& missed : unheard.Missed) session.Wire.Keep(missed);
  m_asking = &session;
  DoAll(m_onReturn);
  SendTold(session);
  if (unheard.Unsure.empty()) return;
  // He hears again what the last answers have changed, such as attempts that are used up.
  session.Wire.KeepFirst(unheard.Unsure);
  DoAll(m_eachDay);
  SendTold(session);
}

// Whether this player's line was taken over by a login on another device. His own old one is closed by then.
bool GameServer::IsElsewhere(const Session& now, uint32_t uin) const {
  return std::ranges::any_of(m_sessions, [&](const auto& session) {
    return session.get() != &now && session->IsLoggedIn && session->Uin == uin && session->Wire.IsOpen();
  });
}

// Tells the player that he plays on another device now. Otherwise his game would take the line back.
void GameServer::SendAway(Session& session) {
  constexpr uint32_t kOnOtherDevice = 2;
  const std::string reason = Out().U32(kOnOtherDevice).Text("").Done();
  session.Wire.CloseWith({kLoggedOut, 0, reason});
}

// For a player who comes back, mostly on another line: ends his session before. Null when his role isn't in play.
GameServer::Session* GameServer::EndLoginBefore(const Session& now, uint32_t uin) {
  const auto line = std::ranges::find_if(
      m_sessions, [uin](const auto& session) { return session->IsLoggedIn && session->Uin == uin; });
  if (line == m_sessions.end()) return nullptr;
  if (line->get() != &now) SendAway(**line);
  (*line)->IsLoggedIn = false;
  return m_playing.contains(uin) ? line->get() : nullptr;
}

void GameServer::Push(uint16_t cmd, const std::string& body, bool isShort) {
  for (auto& session : m_sessions) {
    if (session->IsLoggedIn) session->Wire.Send({cmd, 0, body, isShort});
  }
}

void GameServer::CloseAll() {
  for (auto& session : m_sessions) session->Wire.Close();
}

void GameServer::Restart() {
  m_playing.clear();
  CloseAll();
}

std::string GameServer::Command(const std::string& line) {
  std::istringstream text(line);
  GmWords words{std::istream_iterator<std::string>(text), {}};
  auto found = words.empty() ? m_lines.end() : m_lines.find(words.front());
  if (found == m_lines.end()) return "unknown: " + line;
  words.erase(words.begin());
  try {
    std::string answer = found->second(words);
    return answer.empty() ? "done: " + line : answer;
  } catch (const GameError& error) {
    return error.what();
  }
}

size_t GameServer::Players() const {
  size_t count = 0;
  for (auto& session : m_sessions) count += session->IsLoggedIn && session->Wire.IsOpen();
  return count;
}

}  // namespace stand_in
