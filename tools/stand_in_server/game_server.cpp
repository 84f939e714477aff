#include "tools/stand_in_server/game_server.h"

#include <ctime>

#include "base/console.h"
#include "base/error.h"
#include "base/text.h"
#include "tools/stand_in_server/chat.h"
#include "tools/stand_in_server/friends.h"
#include "tools/stand_in_server/mailbox.h"

namespace stand_in {
namespace {
constexpr int64_t kDelayUpdates = 60;

enum Cmd : uint16_t {
  kAccountLogin = 2001,
  kRoleCreate = 2003,
  kRoleLogin = 2005,
  kLogout = 2007,
  kHeartbeat = 2009,
  kGm = 2012,
  kRandomName = 2014,
  kRoleData = 2021,
  kServerTime = 2028,
  kOpenFunctions = 3013,
};

uint32_t Now() { return static_cast<uint32_t>(std::time(nullptr)); }
constexpr uint32_t kOpenSince = 1700000000;
constexpr uint32_t kSimpleKey = 0x1F2E3D4C;
constexpr int32_t kServerId = 1;
constexpr uint32_t kFirstGold = 250;
constexpr uint32_t kFunctions = 8;  // the main screen's tabs

std::string AccountAndRole(uint32_t uin, uint64_t role) {
  return Out().U32(uin).U64(role).U32(kServerId).U32(0).Done();
}
std::string Result(uint32_t code) { return Out().U32(code).U8(0).Done(); }

std::string BaseData(uint32_t uin, uint64_t role, const std::string& name, uint8_t sex, uint32_t gold) {
  Out out;
  out.U64(role).U32(1001).U32(uin).Text(name);
  out.U32(1).U8(sex).U16(5).U16(0).U32(120);        // head, sex, level, VIP level, experience
  out.U32(900).U32(900).U32(30).U32(gold).U32(60);  // two fight values, diamonds, gold, stamina
  out.U32(Now()).U32(kOpenSince).U8(1);             // last login, creation, guide finished
  out.Text("").U8(sex).Text("").U32(0).U32(0);      // signature, head
  out.U8(0).U32(0).U32(Now()).U16(kServerId);       // month card, stamina, world
  out.U32(0).U32(0).U32(0).U64(0).Text("");         // payments, title, likes, league
  return out.Done();
}
}  // namespace

GameServer::GameServer(GameServerSettings settings)
    : m_settings(std::move(settings)), m_listener(m_settings.Port) {
  AddUsualAnswers();
  AddMailbox(*this);
  AddFriends(*this);
  AddChat(*this);
}

void GameServer::AddUsualAnswers() {
  Answer(kHeartbeat, 2010, [](const Packet& request) { return request.Body; });
  Answer(kRandomName, 2015, [](const Packet&) { return Out().Raw(Result(0)).Text("Fern").Done(); });
  Answer(kLogout, 2008, [this](const Packet&) {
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
    m_roles[m_asking->Uin] = {name, sex};
    return Out().Raw(Result(0)).U64(RoleOf(m_asking->Uin)).U32(Now()).Text(name).Done();
  });
  Answer(kOpenFunctions, 3014, [](const Packet&) {
    Out out;
    out.U32(kFunctions);
    for (uint32_t function = 1; function <= kFunctions; ++function) out.U32(function);
    return out.Done();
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
    for (const auto& action : m_onEnter) action();
    return out.Raw(RoleData(uin)).Done();
  });
  OnEnter([this] { Tell(kServerTime, Out().U32(Now()).U32(28800).U32(0).Done()); });
}

uint32_t GameServer::GoldOf(uint32_t uin) const {
  auto gold = m_gold.find(uin);
  return gold == m_gold.end() ? kFirstGold : gold->second;
}

void GameServer::GiveGold(uint32_t gold) {
  m_gold[Asking()] = GoldOf(Asking()) + gold;
  Tell(kRoleData, RoleData(Asking()));
}

std::string GameServer::RoleData(uint32_t uin) const {
  const Role& role = m_roles.at(uin);
  std::string base = BaseData(uin, RoleOf(uin), role.Name, role.Sex, GoldOf(uin));
  return Out().U8(1).Raw(base).Zeros(8).Done();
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

void GameServer::Update() {
  ++m_updates;
  for (Line line = m_listener.Accept(); line.IsOpen(); line = m_listener.Accept()) {
    m_sessions.push_back(std::make_unique<Session>(std::move(line), m_settings.PacketKey));
  }
  for (auto& session : m_sessions) Serve(*session);
  std::erase_if(m_sessions, [](auto& session) { return !session->Wire.IsOpen(); });
}

void GameServer::Serve(Session& session) {
  bool stays = session.Wire.Read(session.Arrived);
  stays &= Guarded("stand-in server", [&] {
    while (auto request = session.Coding.TakeFrom(session.Arrived)) Handle(session, *request);
  });
  if (!stays) return session.Wire.Close();
  Flush(session);
}

void GameServer::Handle(Session& session, const Packet& request) {
  m_requests.push_back(request);
  if (request.Cmd == kAccountLogin) return LogAccountIn(session, request);
  if (!session.IsLoggedIn) throw GameError(std::to_string(request.Cmd) + " before the login");
  auto answer = m_answers.find(request.Cmd);
  if (answer == m_answers.end()) return;
  m_asking = &session;
  std::string body = answer->second.Body(request);
  if (answer->second.Cmd != 0) Send(session, {answer->second.Cmd, request.Echo, std::move(body)});
  for (const Packet& told : std::exchange(m_told, {})) Send(session, told);
}

void GameServer::LogAccountIn(Session& session, const Packet& request) {
  In in(request.Body);
  uint32_t uin = in.U32();
  in.U32();  // server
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
  bool resumed = returns && m_playing.contains(uin);
  Out out;
  out.Raw(AccountAndRole(uin, hasRole ? RoleOf(uin) : 0)).Raw(Result(welcome ? 0 : 1));
  out.U32(Now()).U8(resumed).U8(0).U32(kSimpleKey).U8(hasRole).U32(kOpenSince).U8(0);
  Send(session, {2002, request.Echo, out.Done()});
  if (!welcome) return;
  session.Uin = uin;
  session.IsLoggedIn = true;
  session.Coding.UseSimpleKey(kSimpleKey);
}

void GameServer::Push(uint16_t cmd, const std::string& body, bool isShort) {
  for (auto& session : m_sessions) {
    if (session->IsLoggedIn) Send(*session, {cmd, 0, body, isShort});
  }
}

void GameServer::Send(Session& session, const Packet& packet) {
  Mischief mischief = m_mischiefFrames > 0 ? m_mischief : Mischief::None;
  if (m_mischiefFrames > 0) --m_mischiefFrames;

  std::string frame = session.Coding.Wrap(packet);
  if (mischief == Mischief::Drop) return;
  if (mischief == Mischief::Damage) frame[frame.size() / 2] ^= 0x10;
  int64_t notBefore = mischief == Mischief::Delay ? m_updates + kDelayUpdates : 0;
  session.Leaving.push_back({frame, notBefore, mischief == Mischief::Split});
  if (mischief == Mischief::Duplicate) session.Leaving.push_back({frame, 0, false});
}

void GameServer::Flush(Session& session) {
  while (!session.Leaving.empty()) {
    Session::Waiting& next = session.Leaving.front();
    if (next.NotBefore > m_updates) return;
    if (next.ByteByByte) {
      std::string byte = next.Bytes.substr(0, 1);
      session.Wire.Write(byte);
      if (byte.empty()) next.Bytes.erase(0, 1);
    } else {
      session.Wire.Write(next.Bytes);
    }
    if (!next.Bytes.empty()) return;
    session.Leaving.pop_front();
  }
}

void GameServer::Misbehave(Mischief what, int32_t frames) {
  m_mischief = what;
  m_mischiefFrames = frames;
}

void GameServer::CloseAll() {
  for (auto& session : m_sessions) session->Wire.Close();
}

std::string GameServer::Command(const std::string& line) {
  static const std::map<std::string_view, Mischief> kMischiefs = {{"drop", Mischief::Drop},
                                                                  {"delay", Mischief::Delay},
                                                                  {"duplicate", Mischief::Duplicate},
                                                                  {"damage", Mischief::Damage},
                                                                  {"split", Mischief::Split}};
  std::vector<std::string_view> words = Split(line, ' ');
  int32_t count = 1;
  if (words.size() > 1 && !ParseNumber(words[1], count)) return "no number: " + std::string(words[1]);
  if (auto mischief = kMischiefs.find(words[0]); mischief != kMischiefs.end()) {
    Misbehave(mischief->second, count + 1);  // the answer to this line is the first one
  } else if (words[0] == "flood") {
    for (int32_t i = 0; i < count; ++i) Push(kServerTime, Out().U32(Now()).U32(28800).U32(0).Done());
  } else if (words[0] == "gold") {
    m_gold[m_asking->Uin] = static_cast<uint32_t>(count);
    Send(*m_asking, {kRoleData, 0, RoleData(m_asking->Uin)});
  } else if (words[0] == "close") {
    CloseAll();
  } else {
    return "unknown: " + line;
  }
  return "done: " + line;
}

size_t GameServer::Players() const {
  size_t count = 0;
  for (auto& session : m_sessions) count += session->IsLoggedIn;
  return count;
}

}  // namespace stand_in
