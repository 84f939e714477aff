// A player's own farm on the stand-in server, and what its pages share. It is always about the player whose
// request is being answered, who enters, or whose time passes.
#pragma once

#include <map>
#include <set>
#include <vector>

#include "config/tables/row_list.h"
#include "proto/farm_notify.h"
#include "proto/farm_state.h"
#include "tools/stand_in_server/game_server.h"

namespace ResDef {
struct HomePrivilegeConfig;
enum class HomeConstantType : int32_t;
}  // namespace ResDef

namespace stand_in {

constexpr uint32_t kFarmCoins = 20, kFarmExp = 19;  // CurrencyType
int32_t FarmLimit(ResDef::HomeConstantType type);
bool HasFarms();                        // whether the server has the tables of farms
constexpr uint32_t kNotNow = 21007025;  // the work doesn't suit the land

struct FarmLand {
  int32_t Level = 1;
  uint32_t RisesUntil = 0;
  int32_t Seed = 0, Crop = 0;
  uint32_t SownAt = 0, RipeAt = 0;  // 0: ripe, when there is a crop
  uint32_t RipeSince = 0;           // of a ripe one
  int32_t Manured = 0;
  uint8_t ToldStage = 0;  // what the player knows of
  std::vector<uint64_t> Thieves{};

  bool IsGrowing() const { return Crop != 0 && RipeAt != 0; }
  bool IsRipe() const { return Crop != 0 && RipeAt == 0; }
  void Sow(int32_t seed, uint32_t now, float saved = 0);  // `saved`: a part of the crop's time
  void Hurry(uint32_t seconds, uint32_t now);
  uint8_t StageAt(uint32_t now) const;  // FarmCropLifeCycleType
  // Fills a CSFarmLandEntry or a CSFarmLandPubEntry.
  template <class Entry>
  void Fill(Entry& entry, int32_t id, uint32_t now) const {
    entry.LandID = id;
    entry.LandLevel = Level;
    entry.LevelUpEndTime = RisesUntil;
    entry.SeedID = Seed;
    entry.CropID = Crop;
    entry.Status = StageAt(now);
    entry.StatusEndTime = entry.RipeTime = RipeAt;
    entry.SeedTime = SownAt;
    entry.StealCnt = static_cast<int32_t>(Thieves.size());
  }
};

enum class FarmDeed : int32_t { Sow = 1, Harvest, Manure, Help, Like, Steal };  // HomeTaskConfig.Behavior.Type

// What the farm's prosperity and its pass allow (HomePrivilegeConfig.PrivilegeType).
enum class FarmPrivilege : int32_t { GrowsSooner = 1, MoreCoins };

struct FarmPass {
  std::set<int32_t> Privileges;  // groups of privileges, which a player's pass gives him as long as it lasts
};

// One reward of each kind: its BootyItemType and number, and how many.
using FarmRewards = std::map<std::pair<uint32_t, uint32_t>, uint32_t>;

class Farm {
 public:
  static Farm& Of(GameServer& server);
  explicit Farm(GameServer& server);

  void Enter();
  void PassTime();  // lets everything happen that is due, and tells the player of it

  // --- News
  void TellLands(const std::vector<int32_t>& ids);
  void TellDecorations();
  void TellDog();
  void HearVisit(net::FarmInfoType kind, uint64_t role, const std::string& name, int32_t crop = 0);
  void TellOwn();  // everything about the player himself
  void TellSteals();
  void TellWorkshop();

  int32_t Level() const;
  int32_t Prosperity() const;
  RowList<ResDef::HomePrivilegeConfig> Privileges() const;
  float WorthOf(FarmPrivilege privilege) const;  // all that the player has of this privilege; 0: none
  float TimeSaved(int32_t land) const;           // the part of their time that crops on this land don't need
  void Count(FarmDeed deed, int32_t times = 1);  // counts the deed for the tasks
  void Own(int32_t decoration);
  void Show(int32_t decoration);  // in place of the one of its type
  void TakeDecorationsFromBag();
  bool PutAwayItems();  // those in use that help no more; whether there were any
  void Harvest(FarmLand& land, int32_t id, FarmRewards& rewards);

  std::map<int32_t, FarmLand> Lands;
  std::vector<int32_t> Shown;  // the decorations that stand on the farm
  std::vector<int32_t> Owned;
  std::map<int32_t, int32_t> ManureOfToday;
  std::map<int32_t, int32_t> Tasks;
  std::vector<int32_t> TakenTasks;
  bool IsProgressTaken = false, IsGiftTaken = false;
  std::vector<int32_t> Visitors = {1};
  uint32_t VisitedAt = 0;        // when the last visitor came
  uint32_t VisitorsOfToday = 0;  // those who have had their answer
  int32_t ActiveProsperity = 0, Statue = 1;
  std::vector<uint64_t> Liked;
  std::map<uint64_t, int32_t> Helped;
  uint32_t AskedForHelpAt = 0;
  bool AwaitsHelp = false;   // friends come soon
  int32_t HelpsOfToday = 0;  // how often friends have helped here
  int32_t Refreshes = 0;

  int32_t DogLevel = 1, DogStrength = 15, Caught = 0;  // the dog waits for its first bone
  uint32_t DogRestedAt = 0;
  uint32_t TemptedOn = 0;  // the last day on which the player's crops have tempted a thief
  // Sums of the chances that the dog finds a thief, that it beats him, and that he flees all the same, without the
  // whole ones. It holds the first.
  float ThievesFound = 0.8f, ThievesHeld = 0.6f, ThievesFled = 0.5f;
  std::vector<Ref<net::CSRoleBaseShowData>> Prisoners;
  std::vector<Ref<net::CSFarmStealLogEntry>> Thefts;       // the newest first
  std::set<uint64_t> Enemies;                              // players who have ever come to steal
  std::map<int32_t, std::pair<uint32_t, uint32_t>> Items;  // in use: until when, or how often

  std::vector<Ref<net::CSFarmStealCropEntry>> Steals;
  uint32_t FreeAt = 0;
  std::string CaughtBy;

  int32_t Points = 0;
  std::vector<int32_t> Seeds = {1}, Handbook;  // the seeds ever obtained, and those claimed in the handbook
  int32_t SeedsMade = 0;                       // by the workshop

 private:
  void BeginDay();
  void AwaitVisitors();
  void KnowSeedsInBag();
  void TellVisits(size_t from);
  float CoinsByPets() const;
  float MoreCoins(int32_t land) const;  // the part that a harvest there brings beside the usual coins
  void AddFinds(FarmRewards& rewards, int32_t land) const;

  GameServer& m_server;
  uint32_t m_day = 0;
  int32_t m_toldLevel = 0;
  std::vector<Ref<net::CSFarmSelfLogEntry>> m_log;
  std::vector<Ref<net::CSFarmOperInfoEntry>> m_visits;  // the newest last
  int32_t m_likes = 11;
  uint32_t m_likedOn = 0;  // the last day on which a friend liked the farm
};

void AddBooty(FarmRewards& rewards, int32_t bootyId);
void Give(GameServer& server, const FarmRewards& rewards, net::CSBootyAwardList& list);

}  // namespace stand_in
