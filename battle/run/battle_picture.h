// A battle as text, for people who have no display of it:
//   frame 300  3 monsters
//   . . m . .        a way that monsters take, and a common one; e elite, B boss, 2 to 9 and + for several
//     A2 _ #         a plant (A is number 1) of merge level 2, a free cell and a locked one
//       @            a hero; P a pet; * a bullet
//   player 1: 100 hp, 40 gold, level 2; on the board 8:A2; waiting 3:A1 4:B1; offer 7: 101 102
// The numbers are those that commands name: actors, items, offers with their builds.
#pragma once

#include <string>

namespace BattleCore {

class Battle;

std::string BattlePicture(const Battle& battle);

}  // namespace BattleCore
