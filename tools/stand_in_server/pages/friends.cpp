#include <algorithm>
#include <utility>

#include "config/rows/param.h"
#include "config/tables/res_dictionary.h"
#include "proto/fashion.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/game_server.h"
#include "tools/stand_in_server/gear.h"
#include "tools/stand_in_server/other_players.h"
#include "tools/stand_in_server/packed.h"

namespace stand_in {
namespace {
enum FriendCmd : uint16_t {
  kFriends = 13002,
  kRecommended = 13013,
  kGifts = 13017,
  kApplications = 13020,
  kBlocked = 13038
};

enum class Bond { Stranger, Applies, Friend, Blocked };

struct Acquaintance {
  uint64_t Role;
  uint32_t HoursAway;  // 0: he is there
  Bond Is;
  bool HasGift = false;
  uint16_t GiftsToHim = 0;

  const OtherPlayer& Who() const { return *FindOtherPlayer(Role); }
};

// Whom everybody knows at first.
const std::vector<Acquaintance> kKnown = {
    {15001, 0, Bond::Friend, true}, {15002, 3, Bond::Friend, true}, {15003, 200, Bond::Friend},
    {15004, 0, Bond::Applies},      {15005, 26, Bond::Applies},     {15006, 0, Bond::Stranger},
    {15007, 1, Bond::Stranger},     {15008, 500, Bond::Blocked},
};
const std::vector<Acquaintance> kPlayers = [] {
  std::vector<Acquaintance> all = kKnown;
  for (const OtherPlayer& each : OtherPlayers()) {
    const bool isKnown =
        std::any_of(kKnown.begin(), kKnown.end(), [&](auto& known) { return known.Role == each.Role; });
    if (!isKnown) all.push_back({each.Role, 2, Bond::Stranger});
  }
  return all;
}();

std::string Success() { return Out().U32(0).U8(0).Done(); }

std::string RoleData(const Acquaintance& about, uint32_t now) {
  const OtherPlayer& player = about.Who();
  Out out;
  out.U32(static_cast<uint32_t>(player.Role)).U64(player.Role).U32(1).Text(player.Name).U8(player.Sex);
  out.U32(player.Level).U16(0).U32(0).U32(player.Fight).U32(0);
  out.U16(player.Head).U8(player.Sex).Text("").U32(player.HeadFrame).Zeros(16);  // head; bubble, title, clothes
  out.U32(now - about.HoursAway * 3600).U8(0).U32(1);
  out.U32(0).U32(0).U8(0).U64(0).U32(0);  // plants, farm, league
  return out.Done();
}

std::string FriendData(const Acquaintance& player, uint32_t now) {
  return Out().Raw(RoleData(player, now)).U8(player.HoursAway == 0).U8(0).U16(player.GiftsToHim).Done();
}

class Friends {
 public:
  explicit Friends(GameServer& server) : m_server(server) {}

  // Everybody may give again, and the same friends have.
  void NewDay() {
    m_received.clear();
    for (auto& [uin, players] : m_players) {
      for (Acquaintance& each : players) each.GiftsToHim = 0;
      for (size_t i = 0; i < kKnown.size(); ++i) players[i].HasGift = kKnown[i].HasGift;
    }
  }

  // The whole list of a command: its head, the count in so many bytes, the players.
  void TellFriends() {
    uint16_t given = 0;
    for (const Acquaintance& each : Mine()) given = static_cast<uint16_t>(given + each.GiftsToHim);
    m_server.Tell(kFriends,
                  Out().U8(1).U16(given).U16(m_received[m_server.Asking()]).U16(Count(Bond::Friend)).Done() +
                      All(Bond::Friend));
  }
  void TellApplications() {
    m_server.Tell(kApplications, Out().U8(1).U8(Small(Bond::Applies)).Raw(All(Bond::Applies)).Done());
  }
  void TellRecommended() {
    constexpr uint8_t kMost = 10;
    const uint8_t count = std::min(Small(Bond::Stranger), kMost);
    m_server.Tell(kRecommended, Success() + Out().U8(count).Raw(All(Bond::Stranger, count)).Done());
  }
  void TellBlocked() { m_server.Tell(kBlocked, Out().U32(Count(Bond::Blocked)).Raw(All(Bond::Blocked)).Done()); }
  void TellGifts() {
    std::string gifts;
    uint8_t count = 0;
    for (const Acquaintance& each : Mine()) {
      if (!each.HasGift || each.Is != Bond::Friend) continue;
      gifts += Out().Raw(RoleData(each, m_server.Now())).U8(each.HoursAway == 0).U16(1).Done();
      ++count;
    }
    m_server.Tell(kGifts, Out().U8(1).U8(count).Raw(gifts).Done());
  }

  // What everybody may see of a player. The clothes of others go with their heads.
  std::string Card(uint64_t role) {
    if (role == m_server.AskingRole()) return m_server.OwnCard();
    const OtherPlayer* found = FindOtherPlayer(role);
    const OtherPlayer& player = found ? *found : Mine().front().Who();
    return Packed<net::CSRoleDetailRes>([&](net::CSRoleDetailRes& reply) {
      net::CSRoleBaseData& base = *reply.RoleData->BaseData;
      base.RoleID = player.Role;
      base.RoleNO = base.WorldID = 1;
      base.Uin = static_cast<uint32_t>(player.Role);
      base.RoleName = player.Name;
      base.Sex = base.HeadSex = player.Sex;
      base.Level = static_cast<uint16_t>(player.Level);
      base.FightVal = player.Fight;
      base.Head = player.Head;
      base.HeadFrame = static_cast<int32_t>(player.HeadFrame);
      Dress(*reply.RoleData->EquipData, player.Level);
      ShowPlants(*reply.RoleData->ShowPlantData, player);
      int32_t clothes = player.Head > 1001 ? player.Head - 1000 : 1;
      reply.RoleData->FashionData->FashionCount = 2;
      for (auto [at, skin] : {std::pair{0, clothes}, {1, clothes == 3 ? 22 : 21}}) {
        net::CSFashionEntry& entry = *reply.RoleData->FashionData->FashionList[static_cast<size_t>(at)];
        entry.FashionID = skin;
        entry.IsWear = entry.StarLevel = 1;
      }
    });
  }
  std::string Give(uint64_t role) {
    int32_t given = 0;
    for (Acquaintance& each : Mine()) {
      bool isMeant = each.Is == Bond::Friend && (role == 0 || each.Role == role);
      if (!isMeant || each.GiftsToHim != 0) continue;
      ++each.GiftsToHim;
      ++given;
    }
    TellFriends();
    if (given > 0)
      for (const auto& hear : m_server.AfterGifts) hear(given);
    return Success();
  }
  std::string Receive(uint64_t role) {
    const auto portion = Limits().TryGetValue(static_cast<int32_t>(ResDef::FriendFuncIdDef::SendTiLiVal), true);
    for (Acquaintance& each : Mine()) {
      bool isMeant = role == 0 || each.Role == role;
      if (!isMeant || !std::exchange(each.HasGift, false)) continue;
      ++m_received[m_server.Asking()];
      if (portion) GiveMoney(m_server, kStamina, static_cast<int32_t>(portion->FuncVal));
    }
    TellFriends();  // with how many were received today
    return Out().Raw(Success()).U64(role).Done();
  }
  std::string Search(const std::string& name) {
    for (const Acquaintance& each : Mine()) {
      if (each.Who().Name == name) return Success() + FriendData(each, m_server.Now());
    }
    constexpr uint32_t kUnknownName = 20160040;
    return Out().U32(kUnknownName).U8(0).Raw(FriendData(Mine().front(), m_server.Now())).Done();
  }
  // He agrees when he has seen it.
  std::string Apply(uint64_t role) {
    constexpr double kSeconds = 10;
    Require(role != 0, "nobody is asked");
    m_server.Later(kSeconds, [this, role] { Change(role, Bond::Stranger, Bond::Friend); });
    return Success();
  }
  // 1 and 3 refuse, 2 and 4 accept; the role 0 means all.
  std::string AnswerApplication(uint8_t how, uint64_t role) {
    Change(role, Bond::Applies, how % 2 == 0 ? Bond::Friend : Bond::Stranger);
    return Out().Raw(Success()).U8(how).U64(role).Done();
  }
  std::string Delete(In request) {
    uint32_t count = request.U32();
    Out out;
    out.Raw(Success()).U8(0).U32(count);
    for (uint32_t i = 0; i < count; ++i) {
      uint64_t role = request.U64();
      Change(role, Bond::Friend, Bond::Stranger);
      out.U64(role);
    }
    Require(count > 0 && request.Rest().empty(), "a wrong count of friends");
    return out.Done();
  }
  std::string Block(uint64_t role, bool isBlocked) {
    for (Acquaintance& each : Mine()) {
      if (each.Role == role) each.Is = isBlocked ? Bond::Blocked : Bond::Stranger;
    }
    TellFriends();
    TellApplications();
    TellBlocked();
    return Success();
  }

 private:
  static ResDictionary<int32_t, ResDef::FriendParamConfig>& Limits() {
    static ResDictionary<int32_t, ResDef::FriendParamConfig> limits{&ResDef::FriendParamConfig::FuncID};
    return limits;
  }
  // Who begins knows nobody, but two want to know him.
  std::vector<Acquaintance>& Mine() {
    const auto [mine, isNew] = m_players.try_emplace(m_server.Asking(), kPlayers);
    if (isNew && m_server.AskingPlayer().IsNewcomer) {
      for (Acquaintance& each : mine->second) {
        if (each.Is != Bond::Applies)
          each = {.Role = each.Role, .HoursAway = each.HoursAway, .Is = Bond::Stranger};
      }
    }
    return mine->second;
  }
  uint16_t Count(Bond bond) {
    return static_cast<uint16_t>(
        std::count_if(Mine().begin(), Mine().end(), [&](const Acquaintance& each) { return each.Is == bond; }));
  }
  uint8_t Small(Bond bond) { return static_cast<uint8_t>(Count(bond)); }
  std::string All(Bond bond, size_t most = SIZE_MAX) {
    std::string all;
    for (const Acquaintance& each : Mine()) {
      if (each.Is != bond || most == 0) continue;
      all += FriendData(each, m_server.Now());
      --most;
    }
    return all;
  }
  void Change(uint64_t role, Bond from, Bond to) {
    for (Acquaintance& each : Mine()) {
      if (each.Is == from && (role == 0 || each.Role == role)) each.Is = to;
    }
    TellFriends();
    TellApplications();
  }

  GameServer& m_server;
  std::map<uint32_t, std::vector<Acquaintance>> m_players;  // by account
  std::map<uint32_t, uint16_t> m_received;                  // gifts
};
}  // namespace

void Page_friends(GameServer& server) {
  auto all = std::make_shared<Friends>(server);
  auto role = [](const Packet& asked) { return In(asked.Body).U64(); };
  auto giftRole = [](const Packet& asked) {
    In in(asked.Body);
    in.U8();  // from or to all, with the role 0
    return in.U64();
  };
  server.OnNewDay([=] { all->NewDay(); });
  server.EachDay([=] {
    all->TellFriends();
    all->TellGifts();
  });
  server.Hear(13001, [=](const Packet&) { all->TellFriends(); });
  server.Hear(13012, [=](const Packet&) { all->TellRecommended(); });
  server.Hear(13016, [=](const Packet&) { all->TellGifts(); });
  server.Hear(13019, [=](const Packet&) { all->TellApplications(); });
  server.Hear(13037, [=](const Packet&) { all->TellBlocked(); });
  server.Answer(2029, 2030, [=](const Packet& asked) { return all->Card(role(asked)); });
  server.Answer(13003, 13004, [=](const Packet& asked) { return all->Give(giftRole(asked)); });
  server.Answer(13005, 13006, [=](const Packet& asked) { return all->Delete(In(asked.Body)); });
  server.Answer(13007, 13008, [=](const Packet& asked) { return all->Search(In(asked.Body).Text()); });
  server.Answer(13009, 13010, [=](const Packet& asked) { return all->Apply(role(asked)); });
  server.Answer(13014, 13015, [=](const Packet& asked) { return all->Receive(giftRole(asked)); });
  server.Answer(13021, 13022, [=](const Packet& asked) {
    In in(asked.Body);
    uint8_t how = in.U8();
    return all->AnswerApplication(how, in.U64());
  });
  server.Answer(13039, 13040, [=](const Packet& asked) { return all->Block(role(asked), true); });
  server.Answer(13041, 13042, [=](const Packet& asked) { return all->Block(role(asked), false); });
}

}  // namespace stand_in
