// A stand-in for the game server: it lets accounts and roles in, answers heartbeats and whatever it has been told
// to answer, and misbehaves on request. For tests and for trying the client on one machine; it keeps nothing.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <vector>

#include "tools/stand_in_server/listener.h"
#include "tools/stand_in_server/server_bytes.h"

namespace stand_in {

// What happens to a frame on its way out.
enum class Mischief { None, Drop, Delay, Duplicate, Damage, Split };

constexpr int32_t kBattleVersion = 1;  // of the battle's rules, as the sample tables have it

struct GameServerSettings {
  int32_t Port = 0;  // 0: any free one
  std::string PacketKey{};
  std::string LoginKey{};     // empty: every key is let in
  bool HasRole = true;        // accounts come with a role
  int32_t BattleVersion = 0;  // 0: every version is let in
};

class GameServer {
 public:
  explicit GameServer(GameServerSettings settings);

  int32_t Port() const { return m_listener.Port(); }
  // Serves everybody once; never waits.
  void Update();

  using Answerer = std::function<std::string(const Packet& request)>;
  // The body of the reply `resCmd` to each request `cmd`; takes the place of an earlier answer. Without one a
  // request stays unanswered.
  void Answer(uint16_t cmd, uint16_t resCmd, Answerer body);
  // For requests without a reply of their own: what they cause is told.
  void Hear(uint16_t cmd, std::function<void(const Packet& request)> action);
  void Ignore(uint16_t cmd) { m_answers.erase(cmd); }
  // Inside an answer or when a player enters: who it is, and what he is told after the answer.
  uint32_t Asking() const { return m_asking->Uin; }
  void Tell(uint16_t cmd, std::string body) { m_told.push_back({cmd, 0, std::move(body)}); }
  void OnEnter(std::function<void()> action) { m_onEnter.push_back(std::move(action)); }
  void GiveGold(uint32_t gold);

  // To everybody who is logged in.
  void Push(uint16_t cmd, const std::string& body, bool isShort = false);

  // For the next `frames` frames.
  void Misbehave(Mischief what, int32_t frames = 1);
  void CloseAll();
  // What a player's GM line asks for: "drop 3", "delay", "duplicate", "damage", "split", "flood 10000", "gold
  // 500", "close".
  std::string Command(const std::string& line);

  const std::vector<Packet>& Requests() const { return m_requests; }
  size_t Players() const;

 private:
  struct Session {
    Session(Line line, std::string_view key) : Wire(std::move(line)), Coding(key) {}
    Line Wire;
    Frames Coding;
    std::string Arrived{};
    struct Waiting {
      std::string Bytes;
      int64_t NotBefore;
      bool ByteByByte;
    };
    std::deque<Waiting> Leaving{};
    uint32_t Uin = 0;  // 0 until the account is in
    bool IsLoggedIn = false;
  };

  void Serve(Session& session);
  void Handle(Session& session, const Packet& request);
  void LogAccountIn(Session& session, const Packet& request);
  void Send(Session& session, const Packet& packet);
  void Flush(Session& session);
  void AddUsualAnswers();
  std::string RoleData(uint32_t uin) const;
  uint32_t GoldOf(uint32_t uin) const;
  uint64_t RoleOf(uint32_t uin) const { return uin * 100ull + 1; }

  GameServerSettings m_settings;
  Listener m_listener;
  std::vector<std::unique_ptr<Session>> m_sessions;
  Session* m_asking = nullptr;  // whose request is being answered
  std::vector<Packet> m_told;   // to him, after the answer
  std::vector<std::function<void()>> m_onEnter;
  struct Reply {
    uint16_t Cmd;
    Answerer Body;
  };
  std::map<uint16_t, Reply> m_answers;
  struct Role {
    std::string Name;
    uint8_t Sex = 1;
  };
  std::map<uint32_t, Role> m_roles;     // by account
  std::map<uint32_t, uint32_t> m_gold;  // by account, when it isn't the usual
  std::set<uint32_t> m_playing;         // accounts whose role was in play when the line broke, or still is
  std::vector<Packet> m_requests;
  Mischief m_mischief = Mischief::None;
  int32_t m_mischiefFrames = 0;
  int64_t m_updates = 0;
};

}  // namespace stand_in
