// Leagues on the stand-in server. Their records are messages to the players, which the pages of leagues change:
// pages/league_boss.cpp for the windows of features/league/boss, and so on.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "proto/game_play_notify.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "proto/league_manage.h"
#include "proto/league_member.h"
#include "proto/role.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace ResDef {
struct LeagueBuildConfig;
}

namespace stand_in {

struct League {
  Ref<net::CSNotifyLeagueData> Data;
  Ref<net::CSNotifyLeagueDiscountStoreData> Discounts;

  net::LeagueBaseData& Base() { return *Data->LeagueBaseData; }
  net::LeagueMemberData& Members() { return *Data->LeagueMemberData; }
  void Log(net::LEAGUE_LOG_TYPE type, uint32_t now, std::initializer_list<std::string> words);
  void TakeDonation(const ResDef::LeagueBuildConfig& gift, const std::string& who, uint32_t now);
  void TakeDonationsOfMembers(const GameServer& server);  // as each day begins, without players
  void LogBossFight(const std::string& who, uint32_t now, int32_t stage, uint32_t score);
  // Fights with the boss, in place of all earlier ones.
  void LogFightsOfMembers(const GameServer& server);
  void CountFight();              // of all members
  void ChooseGift(uint32_t now);  // for today; the greater one comes every third day, to higher leagues
  // The gift of the discount store gets cheaper. Some members have done so each day before a player comes.
  void LowerPrice(uint64_t role, const std::string& name, uint32_t now);
  void LowerPriceByMembers(const GameServer& server);  // as each day begins, without players
  void Show(net::LeagueShowData& shown);               // what lists and rankings tell of it
  // In the ranking with the boss, or in that of strength.
  uint64_t Worth(bool isWithBoss) { return isWithBoss ? Data->LeagueBossData->TotalScore : Base().Fight; }
};

constexpr uint32_t kNoRight = 21210158;  // the player's position doesn't allow it
constexpr uint32_t kHasNoLeague = 21150174, kHasLeague = 21210161;
constexpr uint32_t kIsGone = 21210163;      // the league has ended
constexpr uint32_t kIsNoMember = 21210164;  // he has left the league

class Leagues {
 public:
  using Role = net::CSNotifyRoleLeagueData;
  enum Pos : int32_t { kLeader = 1, kDeputy, kElder, kMember };
  // What members do each day (LeagueTaskConfig).
  enum Task : int32_t {
    kLogIn = 1,
    kEndWaves,
    kGiveStamina,
    kRaisePlants,
    kDonate,
    kLowerPrice,
    kFightBoss,
    kChat
  };

  static Leagues& Of(GameServer& server);
  explicit Leagues(GameServer& server);

  // The league data of the player who asks.
  Role& Mine();
  League* Own();                       // the player's league; null: he has none, or was sent away
  League& Find(uint64_t id);           // refuses without one: the player may still see it in his list
  League& Need();                      // the player's league; refuses without one, as he may just have been kicked
  net::LeagueMemberEntry& OwnEntry();  // in the league of who is asking
  net::LeagueMemberEntry& Member(League& league, uint64_t role);
  void Require(Pos atLeast);                    // refuses a player of a lower position
  std::string NameOfLeagueWith(uint64_t role);  // empty: the player is in none
  net::CSNotifyLeagueBossData& Boss();
  uint32_t BossComesAt();  // today; he stays until midnight

  League& Found(const std::string& name);
  void Join(League& league, Pos pos);
  void Leave() { Leave(Need()); }  // a league ends with its last member
  void Dissolve();
  void Remove(League& league, uint64_t role, net::LEAGUE_LOG_TYPE how);
  void Finish(Task task, int32_t steps = 1);
  // Adds what his finished tasks bring: this one, or all of them (0). Returns how active they were.
  static int32_t TakeTasks(Role& role, int32_t id, net::CSBootyAwardList& rewards);
  // Adds what all boxes hold that his tasks have earned.
  static void OpenTaskBoxes(Role& role, net::CSBootyAwardList& rewards);
  void NewDay();                                 // of all leagues
  std::vector<League*> Sorted(bool isWithBoss);  // by League::Worth, the best first
  int32_t PlaceWithBoss(const League& league);
  uint32_t ContributedBefore(uint64_t role);  // what a member has given to earlier leagues
  // What the places of members who have fought the boss add to their contribution.
  struct MemberBand {
    int32_t Best, Worst;
    uint32_t Contribution;
  };
  static constexpr MemberBand kMemberBands[] = {{1, 1, 100}, {2, 3, 60}, {4, 10, 30}, {11, 50, 10}};

  void TellAll();                             // whoever is in a league hears all about it
  std::function<void()> TellBoss, TellWages;  // parts of that, which their pages tell
  void TellRole() { Send(Mine()); }
  void TellChanges();  // what he or other members have changed, or that he isn't among them any more
  template <class T>
  void Send(const T& message) {
    m_server.Tell(T::kCommand, Packed(message));
  }

  std::vector<std::unique_ptr<League>>& All() { return m_leagues; }

 private:
  void BeginDay(Role& role, uint32_t lastVisit);
  void Leave(League& league);
  void UpdateSelf();
  void BeginBoss();
  void PayPlaces();  // of players who have fought the boss
  void KeepBoxes();  // which they have left shut
  void KeepBoxes(const League& league, uint64_t role, const net::CSNotifyLeagueBossData& boss);

  GameServer& m_server;
  uint32_t m_week;
  uint32_t m_dayOfBoss = 0;
  bool m_isBossPaid = false;  // for the places with him
  std::vector<std::unique_ptr<League>> m_leagues;
  std::map<uint32_t, Ref<Role>> m_roles;                          // by account
  std::map<uint64_t, Ref<net::CSNotifyLeagueBossData>> m_bosses;  // by role
  std::map<uint64_t, net::CSBootyAwardList> m_boxesLeft;          // by role, until he is there to get them by mail
  std::map<uint32_t, uint32_t> m_visits;                          // when each player was last there
  std::map<uint32_t, std::map<uint16_t, std::string>> m_told;  // how each player knows his league, as it was sent
  std::map<uint64_t, int32_t> m_places;                        // PlacesOfLeagues::WithBoss, by role
  uint64_t m_lastId = 100;
  std::map<uint64_t, uint32_t> m_contributed;  // by players, to leagues that they have left
};

}  // namespace stand_in
