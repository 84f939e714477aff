#include "tools/stand_in_server/game_server.h"

namespace stand_in {
namespace {
constexpr uint16_t kSpoken = 18003;
constexpr uint8_t kPrivate = 3, kLocalWorld = 4;

struct Speaker {
  uint64_t Role;
  const char* Name;
  uint8_t Sex;
  uint32_t Level;
};

struct Message {
  uint8_t Channel;
  bool IsOwn;
  Speaker Partner;  // who has spoken, or in private the other one
  std::string Text;
};

uint64_t lastId = 0;

std::string Bytes(const Message& message, uint32_t now) {
  const Speaker& from = message.Partner;
  Out out;
  out.U64(++lastId).U8(message.Channel).U32(now).U32(1).U8(message.IsOwn);
  out.U32(static_cast<uint32_t>(from.Role)).U64(from.Role).U32(1).Text(from.Name).U8(from.Sex).U32(from.Level);
  out.U16(0).Zeros(12).U16(1).U8(from.Sex).Text("").Zeros(25).U32(1).Zeros(21);  // strength, head, world, farm
  out.U32(1).Text(message.Text).Text("").Text("").U32(0).U8(0).U8(0);
  return out.Zeros(64).Done();  // no team card
}

void Tell(GameServer& server, const Message& message) {
  server.Tell(kSpoken, Out().U32(0).U8(0).U8(1).U8(1).Raw(Bytes(message, server.Now())).Done());
}
}  // namespace

void Page_chat(GameServer& server) {
  server.OnEnter([&server] {
    Tell(server,
         {kLocalWorld, false, {15006, "Clover the gardener", 2, 9}, "Who has a spare sunflower? [向日葵]"});
    Tell(server, {kLocalWorld,
                  false,
                  {15007, "蘑菇汤", 1, 15},
                  "第三关怎么过？怪物太多了，我的仙人掌都挡不住，有没有人可以教教我？"});
    Tell(server, {kPrivate, false, {15002, "Moss", 1, 18}, "Thank you for the stamina [爱心]"});
  });
  server.Answer(18001, 18002, [&server](const Packet& asked) {
    In in(asked.Body);
    uint8_t channel = in.U8();
    uint64_t role = in.U64();
    in.U64();  // his world and account
    in.U16();  // paid, kind of text
    std::string text = in.Text();
    constexpr size_t kLongest = 255;
    bool isPrivate = channel == kPrivate;
    Require(!text.empty() && text.size() <= kLongest, "nothing or too much is said");
    Require(isPrivate == (role != 0), "a channel and a partner");
    Speaker partner = isPrivate ? Speaker{role, "Moss", 1, 18} : Speaker{server.Asking() * 100ull + 1, "", 1, 5};
    Tell(server, {channel, true, partner, text});
    if (isPrivate) Tell(server, {channel, false, partner, "[星星] " + text});
    return Out().U32(0).U8(0).U32(50).U32(50).U32(0).U32(0).Done();
  });
  server.Answer(18011, 18012, [](const Packet&) { return Out().U32(0).U8(0).Done(); });
  server.Answer(18013, 18014, [](const Packet&) { return Out().U32(0).U8(0).Done(); });
}

}  // namespace stand_in
