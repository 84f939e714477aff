// Lines that make trouble, so that players can see what comes of it: "drop 3" loses the next three frames, "late
// 3013 12" reads such requests 12 seconds later.
#include "tools/stand_in_server/game_server.h"

namespace stand_in {

void Page_troubles(GameServer& server) {
  constexpr std::pair<const char*, Mischief> kMischiefs[] = {{"drop", Mischief::Drop},
                                                             {"delay", Mischief::Delay},
                                                             {"duplicate", Mischief::Duplicate},
                                                             {"damage", Mischief::Damage},
                                                             {"split", Mischief::Split}};
  for (auto [word, mischief] : kMischiefs) {
    server.Gm(word, [&server, mischief = mischief](const GmWords& words) {
      const uint32_t frames = NumberIn(words, 0) + 1;  // the answer is the first
      server.Troubles.Misbehave(mischief, static_cast<int32_t>(frames));
    });
  }
  server.Gm("late", [&server](const GmWords& words) {  // without seconds the request gets no answer
    server.Troubles.ReadLate(static_cast<uint16_t>(NumberIn(words, 0)),
                             words.size() < 2 ? LineTroubles::kNever : NumberIn(words, 1));
  });
  server.Gm("order", [&server](const GmWords&) {
    bool& tellsFirst = server.Troubles.TellsFirst;
    tellsFirst = !tellsFirst;
    return tellsFirst ? "notifies come before replies" : "replies come before notifies";
  });
  server.Gm("flood", [&server](const GmWords& words) {
    for (uint32_t i = NumberIn(words, 0); i > 0; --i) server.SetTime(server.Now());  // each is told
  });
  server.Gm("close", [&server](const GmWords&) { server.CloseAll(); });
  server.Gm("restart", [&server](const GmWords&) { server.Restart(); });
}

}  // namespace stand_in
