// What the wheels of the stand-in server have in common: prizes that are drawn by their odds, the big one surely
// after some turns, and boxes for many turns.
#pragma once

#include <algorithm>
#include <set>
#include <span>
#include <vector>

#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/odds.h"
#include "tools/stand_in_server/runs.h"
#include "tools/stand_in_server/steps.h"
#include "tools/stand_in_server/winners.h"

namespace stand_in {

// The turns after which the wheels of festivals and fashion surely bring their big prize. The game also takes them
// for the kind of a shop (ShopType) whose free goods light the tab of the wheel's own shop.
constexpr uint32_t kFestivalLuck = 60, kFashionLuck = 80;
constexpr uint32_t kSquareGoods = 9;  // the same kind for the square wheel, whose rules name it

constexpr uint32_t kMany = 10;  // turns at once

class Wheel {
 public:
  struct Prize {
    uint32_t Type, Id, Count;
    float Rate;  // in percent
  };
  struct Player {
    uint32_t Turns = 0;
    uint32_t Towards = 0;  // counts towards the big prize
    uint32_t LastFree = 0;
    std::set<uint32_t> Boxes{};  // those that the player has taken
  };

  // `name`: for the letter with the boxes that a player has reached and not opened when the wheel goes.
  Wheel(GameServer& server, uint32_t activity, const char* name, std::span<const Prize> prizes,
        std::span<const DiamondBox> boxes, uint32_t sure)
      : Won(server, activity, name, {{"小雨", prizes[0].Id}, {"Moss", prizes[0].Id}, {"阿木", prizes[0].Id}}),
        m_server(server),
        m_prizes(prizes),
        m_boxes(boxes),
        m_sure(sure),
        m_players(server, activity,
                  {name, [this](Player& last, auto& left) { TakeReached(m_boxes, last.Turns, last.Boxes, left); },
                   [this] { Tell(); }}) {}
  std::function<void()> Tell;  // sends the player's turns and boxes
  double SecondsEach = 0;      // of several turns, when the game shows one after another
  Winners Won;

  Player& Mine() {
    Player& mine = m_players.Mine();
    if (mine.LastFree == 0 && m_server.IsFirstDay()) mine.LastFree = m_server.Now();
    return mine;
  }
  bool IsFree(uint32_t turns) { return turns == 1 && m_server.HasCome(Mine().LastFree + kDay); }
  // Pays for turns: a free one, or so many of the item; diamonds take the place of missing ones.
  void PayFor(uint32_t turns, uint32_t item) {
    if (IsFree(turns)) {
      Mine().LastFree = m_server.Now();
      return;
    }
    PayWithDiamonds(m_server, item, turns, kDiamondsEach);
  }
  // The number of each prize that is won; the first one is 1, and surely comes after so many turns.
  std::vector<uint32_t> Turn(uint32_t turns, net::CSBootyAwardList& rewards) {
    std::vector<uint32_t> hits;
    for (uint32_t i = 0; i < turns; ++i) {
      Player& mine = Mine();
      const bool isSure = ++mine.Towards == m_sure;
      const uint32_t hit = isSure ? 1 : m_next != 0 ? std::exchange(m_next, 0) : Drawn();
      ++mine.Turns;
      if (hit == 1) {
        mine.Towards = 0;
        Won.Add(m_prizes[0].Id, SecondsEach * (turns - 1));
      }
      AddReward(rewards, m_prizes[hit - 1]);
      hits.push_back(hit);
    }
    return hits;
  }
  void TakeBox(uint32_t turns, net::CSBootyAwardList& rewards) {
    ClaimStep(m_boxes, turns, Mine().Turns, Mine().Boxes, rewards);
    GiveRewards(m_server, rewards);
  }
  void StopAt(uint32_t cell) { m_next = cell; }

  // For the messages of the square wheel and of those of festivals, which have the same fields.
  void TellMine(auto& told) {
    const Player& mine = Mine();
    told.TotalTurnCnt = mine.Turns;
    told.XianYunValue = mine.Towards;
    told.LastFreeTime = mine.LastFree;
    for (uint32_t box : mine.Boxes) told.AwardCumuBootyList[told.AwardCumuBootyCnt++] = box;
  }
  void TellRules(auto& told, std::initializer_list<std::pair<uint32_t, uint32_t>> own) const {
    for (const Prize& prize : m_prizes) {
      auto& cell = *told.XianJunActCfgList[told.XianJunActCfgCnt++];
      cell.CellID = told.XianJunActCfgCnt;
      cell.CellType = cell.CellID == 1;
      cell.ShowRate = RateText(prize.Rate);
      AddReward(*cell.BootyList, prize);
    }
    for (const DiamondBox& each : m_boxes) {
      auto& box = *told.CumuBootyCfgList[told.CumuBootyCfgCnt++];
      box.CumuCnt = each.Needed;
      AddReward(*box.BootyList, kDiamonds, 0, each.Diamonds);
    }
    const auto tell = [&told](uint32_t id, uint32_t value) {
      auto& param = *told.XianJunActParamCfgList[told.XianJunActParamCfgCnt++];
      param.FuncID = id;
      param.FuncValue = value;
    };
    constexpr uint32_t kOnce = 1;
    tell(101, kOnce);
    tell(102, kMany);
    tell(103, kDay);
    tell(108, m_sure);
    tell(109, kDiamondsEach);
    for (const auto& [id, value] : own) tell(id, value);
  }

 private:
  static constexpr uint32_t kDiamondsEach = 30;
  uint32_t Drawn() const { return static_cast<uint32_t>(DrawByOdds(m_prizes, &Prize::Rate)) + 1; }

  GameServer& m_server;
  std::span<const Prize> m_prizes;
  std::span<const DiamondBox> m_boxes;
  uint32_t m_sure;
  uint32_t m_next = 0;  // the next prize; 0: chance decides
  OfRun<Player> m_players;
};

}  // namespace stand_in
