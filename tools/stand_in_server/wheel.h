// What the wheels of the stand-in server have in common: prizes that are won by turns, one of them surely after
// some time, and boxes for many turns.
#pragma once

#include <algorithm>
#include <map>
#include <set>
#include <span>
#include <vector>

#include "tools/stand_in_server/bag.h"

namespace stand_in {

// The turns after which the wheels of festivals and fashion surely bring their big prize. The game also takes them
// for the kind of a shop (ShopType) whose free goods light the tab of the wheel's own shop.
constexpr uint32_t kFestivalLuck = 60, kFashionLuck = 80;

class Wheel {
 public:
  struct Prize {
    uint32_t Type, Id, Count;
    const char* Rate;
  };
  struct Mark {
    uint32_t Turns, Diamonds;
  };
  struct Player {
    uint32_t Turns = 0;
    uint32_t Towards = 0;  // the big prize
    uint32_t LastFree = 0;
    std::set<uint32_t> Boxes{};  // taken
  };

  Wheel(GameServer& server, std::span<const Prize> prizes, std::span<const Mark> boxes, uint32_t sure)
      : m_server(server), m_prizes(prizes), m_boxes(boxes), m_sure(sure) {}

  Player& Mine() { return m_players[m_server.Asking()]; }
  bool IsFree(uint32_t turns) {
    constexpr uint32_t kDay = 86400;
    return turns == 1 && m_server.Now() > Mine().LastFree + kDay;
  }
  // The number of each prize that is won; the first one is 1, and surely comes after so many turns.
  std::vector<uint32_t> Turn(uint32_t turns, net::CSBootyAwardList& rewards) {
    std::vector<uint32_t> hits;
    const auto others = static_cast<uint32_t>(m_prizes.size()) - 1;
    for (uint32_t i = 0; i < turns; ++i) {
      Player& mine = Mine();
      const bool isSure = ++mine.Towards == m_sure;
      const uint32_t hit = isSure ? 1 : m_next != 0 ? std::exchange(m_next, 0) : 2 + mine.Turns * 5 % others;
      ++mine.Turns;
      if (hit == 1) mine.Towards = 0;
      Fill(rewards, m_prizes[hit - 1]);
      hits.push_back(hit);
    }
    return hits;
  }
  uint32_t TakeBox(uint32_t turns, net::CSBootyAwardList& rewards) {
    const auto box = std::ranges::find(m_boxes, turns, &Mark::Turns);
    Require(box != m_boxes.end(), "there is no such box");
    if (Mine().Turns < turns) return kNothingDue;
    if (!Mine().Boxes.insert(turns).second) return kTakenAlready;
    constexpr uint32_t kDiamonds = 3;
    AddReward(rewards, kDiamonds, 0, box->Diamonds);
    GiveRewards(m_server, rewards);
    return 0;
  }
  void StopAt(uint32_t cell) { m_next = cell; }
  static void Fill(net::CSBootyAwardList& rewards, const Prize& prize) {
    AddReward(rewards, prize.Type, prize.Id, prize.Count);
  }

 private:
  GameServer& m_server;
  std::span<const Prize> m_prizes;
  std::span<const Mark> m_boxes;
  uint32_t m_sure;
  uint32_t m_next = 0;                   // 0: it decides itself
  std::map<uint32_t, Player> m_players;  // by account
};

}  // namespace stand_in
