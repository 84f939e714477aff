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
  std::set<int32_t> All;
};
struct OwnSpells {
  std::map<uint32_t, int32_t> Levels;
};

}  // namespace stand_in
