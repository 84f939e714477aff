// What players own that two pages ask about, each kept in GameServer::Role::Of:
//
//   server.AskingPlayer().Of<OwnSpells>().Levels
#pragma once

#include "tools/stand_in_server/game_server.h"

namespace stand_in {

struct OwnSkins {
  struct Skin {
    uint8_t Star = 1;
    bool IsWorn = false;
  };
  std::map<uint32_t, Skin> All{{2, {2, true}}};
  std::map<int32_t, int32_t> OfPlants;  // those that his plants wear
};
struct OwnBeasts {
  struct Beast {
    int32_t Level = 1;
    int32_t Star = 0;
    int32_t Refine = 0;
    int32_t Chips = 0;
    bool IsGreeted = false;
    std::map<int32_t, float> Refined{};  // by attribute, at this refine level
  };
  std::map<int32_t, Beast> All{{501, {4, 1, 0, 24, true}}, {503, {1, 0, 0, 12, false}}};
};
struct OwnSpells {
  std::map<uint32_t, int32_t> Levels{{1, 2}};
  std::map<uint8_t, uint32_t> Slots{{1, 1}, {2, 0}};  // 0: empty
};

}  // namespace stand_in
