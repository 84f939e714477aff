// What opens when: the level from which on a player has each function, and what he reads while one is still
// closed. What isn't here is closed until somebody asks for it, by the line "openfunc 616": surveys, and what only
// a host app offers.
#include "base/format.h"
#include "proto/chapter_box.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
struct Opening {
  uint32_t FromLevel;
  std::vector<uint32_t> Functions;
};
// Each victory brings something new, and the beginner's tasks (missions.cpp) need no more than is open by then.
const Opening kOpenings[] = {
    {1, {1, 2, 4, 208, 918, 920}},        // shop, plants, battles, the beginner's task, merging at once, hands
    {1, {250, 251, 252}},                 // summons
    {1, {226, 227, 228}},                 // heads, titles and backgrounds
    {2, {3, 201, 202, 217, 205}},         // gear and the forge, more buttons, mail
    {3, {214, 262}},                      // tours
    {3, {621, 609, 629}},                 // sign-ins
    {4, {203, 207}},                      // friends, and missions, as some of these ask for friends
    {4, {603}},                           // the carnival
    {5, {204, 602, 630}},                 // rankings, battle passes
    {5, {614, 604, 605, 606, 632, 636}},  // offers
    {5, {910}},                           // help, for whoever buys something
    {5, {618, 635, 658, 700, 702, 703, 704, 706, 715, 716, 717, 721}},  // activities, one at a time (calendar.cpp)
    {5, {701}},  // the limited draws, as activities bring their tickets
    {5, {641, 640, 710, 711, 712, 713, 714, 719, 720, 727, 728, 729, 730, 731, 732, 738}},  // festivals
    {6, {5, 268, 722}},                                                                     // the farm
    {7, {6, 106, 104, 108, 109}},                                   // challenges, with the resource levels
    {8, {110, 213, 260, 707}},                                      // rooms for two, and their pass
    {9, {8, 301, 302, 303, 304, 305, 306, 307, 308, 309}},          // the league
    {10, {126, 726}},                                               // duels
    {11, {206}},                                                    // the handbook
    {12, {118, 119, 120, 121, 122, 123, 128, 737}},                 // element towers
    {12, {631, 637, 638, 639, 651, 652, 653, 654, 655, 657, 724}},  // the second activity
    {13, {212}},                                                    // pets
    {14, {229, 633, 611, 623, 634}},                                // the player's style; cards and funds
    {15, {107, 261}},                                               // the world's boss, hatching
    {16, {210, 221, 222, 223}},                                     // gems and stars of gear
    {17, {117, 642, 643, 644, 645, 646, 647}},                      // three stars, races
    {18, {218, 219, 709}},                                          // talents and the realm, a chain of gifts
    {19, {257, 258, 259, 648, 708}},                                // beasts, and the race for their strength
    {20, {130, 256, 129}},                                          // the mode without an end, small games
    {21, {211, 263, 607, 608, 613}},                                // clothes, rewards for charging
    {22, {255, 620}},                                               // spells, the first days of new players
    {23, {209, 267, 656}},                                          // guns
    {24, {124, 718}},                                               // the boss of all servers, spending
    {25, {254, 622}},                                               // runes, gifts for a goal
    {26, {230, 911, 914}},                                          // the plants' own weapons, discounts
    {27, {220, 272, 273, 274}},                                     // pills, awakenings
    {28, {253, 901, 902}},                                          // engravings, reviews, shares
    {29, {264, 265}},                                               // transformations
    {30, {601}},                                                    // the first charge, which comes up by itself
};
}  // namespace

void Page_functions(GameServer& server) {
  for (const Opening& opening : kOpenings) {
    for (uint32_t function : opening.Functions) server.OpenFunction(function, opening.FromLevel);
  }
  server.Gm("openfunc", [&server](const GmWords& words) {
    for (size_t i = 0; i < words.size(); ++i) server.OpenFunction(NumberIn(words, i), 1);
  });
  // The functions take several notices: one can't name all of them.
  server.OnEnter([&server] {
    auto next = server.Functions().begin();
    const auto end = server.Functions().end();
    for (bool isFirst = true; next != end; isFirst = false) {
      Tell<net::CSNotifySysOpenCfg>(server, [&](auto& notify) {
        notify.IsAll = isFirst ? 1 : 0;
        for (; next != end && notify.CfgCnt < notify.CfgList.Max(); ++next) {
          net::CSNotifySysOpenCfgEntry& entry = *notify.CfgList[static_cast<size_t>(notify.CfgCnt++)];
          entry.FuncID = next->first;
          entry.OpenLevel = next->second;
          entry.NotOpenTipsDesc = Format("{0}级开放", next->second);
        }
      });
    }
  });
}

}  // namespace stand_in
