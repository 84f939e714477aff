// The farms of others: friends who are helped and liked, strangers who are stolen from, and their dogs.
#include <algorithm>

#include "base/number.h"
#include "config/rows/farm.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "config/rows/param.h"
#include "game/tables/home_config_mgr.h"
#include "proto/farm_visit.h"
#include "proto/role.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/farm.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/other_players.h"

namespace stand_in {
namespace {
using ResDef::HomeConstantType;

struct Neighbour {
  uint64_t Role;
  bool IsKind;  // helps his friends, and asks them for help; nobody steals from him
  int32_t Dog, DogLevel, DogStrength;

  const OtherPlayer& Who() const { return *FindOtherPlayer(Role); }
  int32_t FarmLevel() const { return FarmLevelOf(Who()); }
};
constexpr Neighbour kNeighbours[] = {{15001, true, 1, 2, 80}, {15002, true, 1, 1, 60},  {15003, true, 0, 0, 0},
                                     {6001, false, 1, 1, 5},  {6002, false, 2, 3, 100}, {6003, false, 1, 1, 10},
                                     {6004, false, 1, 1, 70}, {6005, false, 1, 1, 40},  {6006, false, 1, 2, 90}};

constexpr int32_t kTired = 20;   // a dog with less strength finds nobody
constexpr int32_t kBellDog = 2;  // the one that wears a bell
constexpr uint32_t kBell = 3333;

// How a theft ends.
enum class End : uint32_t { Unseen, Won, Fled, Caught, AsItComes };

struct Visited {
  std::map<int32_t, FarmLand> Lands;
  std::vector<int32_t> Helped;              // lands that need no more
  int32_t Likes = 20;                       // for ever
  int32_t TimesHelped = 0, Caught = 0;      // by the day: help, and thefts of the player that the dog has ended
  uint32_t AskedForHelpAt = 0, ToldAt = 0;  // when the owner asked, and which time the player knows of
  uint32_t Day = 0;
};

class Visits {
 public:
  explicit Visits(GameServer& server) : m_server(server) {}

  // Tells the player all farms of friends (role 0), or one farm.
  void TellFarms(uint64_t role) {
    Tell<net::CSFriendFarmDataNotify>(m_server, [&](auto& told) {
      told.IsAll = role == 0;
      if (role != 0) return Fill(*told.FriendDataList[told.FriendCnt++], Of(role));
      for (uint64_t each : Friends()) Fill(*told.FriendDataList[told.FriendCnt++], Of(each));
    });
  }
  // Friends ask for help whenever they have sown.
  void TellRequests() {
    for (uint64_t each : Friends()) {
      if (FarmOf(each).AskedForHelpAt != FarmOf(each).ToldAt) TellFarms(each);
    }
  }
  void ComeTo(uint64_t role) { m_visited[m_server.Asking()] = Of(role).Role; }
  // The player sees crops grow on the farm that he visits.
  void TellGrowth() {
    const auto visited = m_visited.find(m_server.Asking());
    if (visited == m_visited.end()) return;
    const bool hasGrown = std::ranges::any_of(FarmOf(visited->second).Lands, [this](const auto& land) {
      return land.second.StageAt(m_server.Now()) != land.second.ToldStage;
    });
    if (hasGrown) TellFarms(visited->second);
  }
  // Tells the player who has come to steal.
  void TellEnemies() {
    Tell<net::CSFarmStealEnemyDataNotify>(m_server, [&](auto& told) {
      told.IsAll = 1;
      for (uint64_t role : Farm::Of(m_server).Enemies) {
        Fill(*told.EnemyList[static_cast<size_t>(told.EnemyCnt++)], Of(role));
      }
    });
  }

  void Help(const net::CSFarmHelpManureReq& asked, net::CSBootyAwardList& list) {
    Visited& farm = FarmOf(asked.HelpRoleID);
    Farm& own = Farm::Of(m_server);
    int32_t today = asked.LandCnt;
    for (auto [role, count] : own.Helped) today += count;
    const int32_t forHim = own.Helped[asked.HelpRoleID] + asked.LandCnt;
    RefuseUnless(today <= FarmLimit(HomeConstantType::FARM_PARAM_TYPE_DAY_CAN_ASSIST_MAX_CNT) &&
                     forHim <= FarmLimit(HomeConstantType::FARM_PARAM_TYPE_DAILY_HELP_SINGLE_CNT),
                 kNotNow);
    for (int32_t i = 0; i < asked.LandCnt; ++i) {
      const int32_t id = asked.LandList[static_cast<size_t>(i)];
      RefuseUnless(CanHelp(farm, id), kNotNow);
    }
    for (int32_t i = 0; i < asked.LandCnt; ++i) {
      const int32_t id = asked.LandList[static_cast<size_t>(i)];
      farm.Helped.push_back(id);
      farm.Lands.at(id).Hurry(
          static_cast<uint32_t>(FarmLimit(HomeConstantType::FARM_PARAM_TYPE_ASSIST_REDUCE_TIME)), m_server.Now());
    }
    farm.TimesHelped += asked.LandCnt;
    own.Helped[asked.HelpRoleID] = forHim;
    own.Count(FarmDeed::Help, asked.LandCnt);
    FarmRewards rewards;
    for (int32_t i = 0; i < asked.LandCnt; ++i)
      AddBooty(rewards, FarmLimit(HomeConstantType::FARM_PARAM_TYPE_ASSIST_BOOTYID));
    Give(m_server, rewards, list);
    TellFarms(asked.HelpRoleID);
    own.TellOwn();
  }

  void Like(uint64_t role, net::CSBootyAwardList& list) {
    Farm& own = Farm::Of(m_server);
    const auto most = static_cast<size_t>(FarmLimit(HomeConstantType::FARM_PARAM_TYPE_DAILY_SEND_LIKES_CNT));
    RefuseUnless(std::ranges::count(own.Liked, role) == 0, kTakenAlready);
    RefuseUnless(own.Liked.size() < most, kNoneToday);
    ++FarmOf(role).Likes;
    own.Liked.push_back(role);
    own.Count(FarmDeed::Like);
    if (own.Liked.size() <=
        static_cast<size_t>(FarmLimit(HomeConstantType::FARM_PARAM_TYPE_DAILY_LIKES_AWARD_CNT))) {
      FarmRewards rewards;
      AddBooty(rewards, FarmLimit(HomeConstantType::FARM_PARAM_TYPE_DAILY_LIKES_BOOTY_ID));
      Give(m_server, rewards, list);
    }
    TellFarms(role);
    own.TellOwn();
  }

  void Steal(const net::CSFarmStealVegetableReq& asked, net::CSFarmStealVegetableRes& reply) {
    Farm& own = Farm::Of(m_server);
    const Neighbour& owner = Of(asked.StealRoleID);
    Visited& farm = FarmOf(asked.StealRoleID);
    Require(!owner.IsKind && farm.Lands.contains(asked.LandID), "nobody steals there");
    FarmLand& land = farm.Lands.at(asked.LandID);
    const auto crop = HomeTables().GetHomeFarmCropConfigById(land.Crop);
    const bool isTried = std::any_of(own.Steals.begin(), own.Steals.end(), [&](const auto& each) {
      return each->StealRoleID == owner.Role && each->LandID == asked.LandID && each->CropSeedTime == land.SownAt;
    });
    const int32_t fromHim = static_cast<int32_t>(std::count_if(
        own.Steals.begin(), own.Steals.end(), [&](const auto& each) { return each->StealRoleID == owner.Role; }));
    RefuseUnless(own.FreeAt <= m_server.Now() && !isTried && land.IsRipe(), kNotNow);
    RefuseUnless(static_cast<int32_t>(land.Thieves.size()) < crop->TotalStealCnt, kNotNow);
    RefuseUnless(fromHim < FarmLimit(HomeConstantType::FARM_PARAM_TYPE_DAILY_CAN_STEAL_SINGLE_PLAYER_CNT),
                 kNotNow);
    const End end = Next(owner);
    reply.IsCatch = end != End::Unseen;
    reply.IsStealFail = end == End::Fled || end == End::Caught;
    reply.IsRunAway = end == End::Fled;
    const bool hasIt = reply.IsStealFail == 0;
    Ref<net::CSFarmStealCropEntry> entry = MakeRef<net::CSFarmStealCropEntry>();
    entry->StealRoleID = owner.Role;
    entry->LandID = asked.LandID;
    entry->CropID = land.Crop;
    entry->CropSeedTime = land.SownAt;
    entry->IsStealSucc = hasIt;
    own.Steals.push_back(entry);
    if (hasIt) {
      land.Thieves.push_back(m_server.AskingRole());
      own.Count(FarmDeed::Steal);
      FarmRewards rewards;
      AddBooty(rewards, crop->StealBootyID1);
      Give(m_server, rewards, *reply.BootyList);
    }
    if (end == End::Caught) {
      own.FreeAt =
          m_server.Now() + static_cast<uint32_t>(FarmLimit(HomeConstantType::FARM_PARAM_TYPE_ARRESTED_TIME));
      own.CaughtBy = owner.Who().Name;
      ++farm.Caught;
    }
    TellFarms(owner.Role);
    own.TellOwn();
  }

  void Refresh(bool isNew, net::CSFarmRefreshStealListRes& reply) {
    Farm& own = Farm::Of(m_server);
    if (isNew) {
      const int32_t ladder = FarmLimit(HomeConstantType::FAME_PARAM_TYPE_REFRESH_STEAL_PRICE_ID);
      Pay(m_server, LadderPrice(ladder, own.Refreshes + 1));
      ++own.Refreshes;
      own.TellOwn();
    }
    constexpr uint64_t kStrangers[] = {6002, 6005, 6006, 6003};  // without those who come to steal
    constexpr size_t kShown = 3;
    for (size_t i = 0; i < kShown; ++i) {
      const uint64_t role =
          kStrangers[(i + static_cast<size_t>(std::max(own.Refreshes - 1, 0))) % std::size(kStrangers)];
      Fill(*reply.StealList[static_cast<size_t>(reply.StealListCnt++)], Of(role));
    }
    TellEnemies();  // whose crops have grown, too
  }

  // Each friend who has a farm helps with one of the player's crops, also when he has left meanwhile.
  void HelpHim() {
    Farm& own = Farm::Of(m_server);
    if (!std::exchange(own.AwaitsHelp, false)) return;
    std::vector<uint64_t> helpers = Friends();
    std::erase_if(helpers, [](uint64_t role) { return Of(role).FarmLevel() == 0; });
    auto helper = helpers.begin();
    for (auto& [id, land] : own.Lands) {
      if (!land.IsGrowing()) continue;
      const bool isFull =
          own.HelpsOfToday >= FarmLimit(HomeConstantType::FARM_PARAM_TYPE_DAY_ACCEPT_ASSIST_MAX_CNT);
      if (isFull || helper == helpers.end()) return;
      ++own.HelpsOfToday;
      own.HearVisit(net::FarmInfoType::FARM_INFO_TYPE_HELP_MANURE, *helper, Of(*helper).Who().Name, land.Crop);
      land.Hurry(static_cast<uint32_t>(FarmLimit(HomeConstantType::FARM_PARAM_TYPE_ASSIST_REDUCE_TIME)),
                 m_server.Now());
      own.TellLands({id});
      ++helper;
    }
  }
  // Somebody wants to steal from the player. If the dog doesn't hold him, he takes something of a ripe crop.
  void SendThief(End end = End::Caught) {
    Farm& own = Farm::Of(m_server);
    constexpr size_t kKept = 20;
    constexpr int32_t kAnyCrop = 101;
    const Neighbour& thief = NextThief();
    const auto land = std::ranges::find_if(own.Lands, [](const auto& each) { return CanSteal(each.second); });
    own.Enemies.insert(thief.Role);
    const auto theft = MakeRef<net::CSFarmStealLogEntry>();
    theft->EventTime = m_server.Now();
    theft->RoleID = thief.Role;
    theft->RoleName = thief.Who().Name;
    theft->CropID = land == own.Lands.end() ? kAnyCrop : land->second.Crop;
    theft->IsCatch = end != End::Unseen;
    theft->IsStealFail = end == End::Caught || end == End::Fled;
    theft->IsRunAway = end == End::Fled;
    own.Thefts.insert(own.Thefts.begin(), theft);
    if (own.Thefts.size() > kKept) own.Thefts.pop_back();
    if (end == End::Caught) {
      Hold(thief);
    } else if (end != End::Fled && land != own.Lands.end()) {
      land->second.Thieves.push_back(thief.Role);
      own.TellLands({land->first});
    }
    own.TellDog();
    own.TellSteals();
    TellEnemies();
  }
  // Ripe crops that nobody gathers for a while tempt somebody once a day.
  void TemptThieves() {
    constexpr uint32_t kUnwatched = 600;
    Farm& own = Farm::Of(m_server);
    const uint32_t now = m_server.Now(), today = m_server.Today();
    const auto isTempting = [now](const auto& land) {
      return CanSteal(land.second) && land.second.RipeSince + kUnwatched <= now;
    };
    if (own.TemptedOn == today || std::ranges::none_of(own.Lands, isTempting)) return;
    own.TemptedOn = today;
    SendThief(EndAtHome());
  }
  void EndNextWith(End end) { m_end = end; }

  // A player who has become a friend since has a farm, too, once he is strong enough for one.
  static const Neighbour& Of(uint64_t role) {
    const auto found = std::find_if(std::begin(kNeighbours), std::end(kNeighbours),
                                    [&](const Neighbour& each) { return each.Role == role; });
    if (found != std::end(kNeighbours)) return *found;
    static std::map<uint64_t, Neighbour> friends;
    Known(FindOtherPlayer(role), "nobody lives there");
    return friends.try_emplace(role, Neighbour{role, true, 1, 1, 60}).first->second;
  }

 private:
  static bool CanSteal(const FarmLand& land) {
    return land.IsRipe() && static_cast<int32_t>(land.Thieves.size()) <
                                HomeTables().GetHomeFarmCropConfigById(land.Crop)->TotalStealCnt;
  }
  // Two of them take turns.
  const Neighbour& NextThief() {
    const auto& before = Farm::Of(m_server).Thefts;
    return Of(before.empty() || before.front()->RoleID != 6001 ? 6001 : 6004);
  }
  void Hold(const Neighbour& thief) {
    Farm& own = Farm::Of(m_server);
    constexpr size_t kHeld = 3;
    ++own.Caught;
    if (own.Prisoners.size() < kHeld) {
      FillRole(*own.Prisoners.emplace_back(MakeRef<net::CSRoleBaseShowData>()), thief);
      own.Prisoners.back()->LastLogoutTime = m_server.Now();
    }
  }
  // What the player's own dog does about a thief, who is as strong as the player.
  End EndAtHome() {
    using enum ResDef::FARM_ATTR_TYPE;
    constexpr float kAmongEquals = 0.5f;
    Farm& own = Farm::Of(m_server);
    if (own.DogStrength < kTired) return End::Unseen;
    const auto dog = HomeTables().GetDogCfg(1);
    const auto level = HomeTables().GetDogLevelCfg(own.DogLevel);
    own.DogStrength -= dog->UseTiLi;
    const float found = dog->FindRatio + level->AddFindRatio + WorthOf(FARM_ATTR_TYPE_CATCH_RATE);
    if (!Happens(own.ThievesFound, found)) return End::Unseen;
    const float held = kAmongEquals + level->AddLimitRatio + WorthOf(FARM_ATTR_TYPE_CATCH_WIN_RATE);
    UseUp(FARM_ATTR_TYPE_CATCH_WIN_RATE);
    if (!Happens(own.ThievesHeld, held)) return End::Won;
    const float fled = FarmConstant(HomeConstantType::FAME_PARAM_TYPE_BASE_RUN_AWAY_RATE);
    return Happens(own.ThievesFled, fled) ? End::Fled : End::Caught;
  }
  Visited& FarmOf(uint64_t role) {
    const Neighbour& owner = Of(role);
    Visited& farm = m_farms[m_server.Asking()][role];
    const uint32_t now = m_server.Now(), today = GameServer::DayOf(now);
    if (std::exchange(farm.Day, today) != today) farm.TimesHelped = farm.Caught = 0;
    if (farm.Lands.empty() && owner.FarmLevel() != 0) Plant(farm, owner);
    for (auto& [id, land] : farm.Lands) {
      // Thieves ask for a crop as soon as it is ripe. Friends harvest theirs at that moment.
      const bool isDue = owner.IsKind ? land.RipeAt <= now : m_server.HasCome(land.RipeAt);
      if (land.IsGrowing() && isDue) land.RipeAt = 0;
      if (land.IsRipe()) Tend(farm, owner, id);
    }
    return farm;
  }
  // Lets time pass on another player's land. Friends harvest and sow as soon as their crops should be ripe,
  // strangers take their time. Also while nobody looks.
  void Tend(Visited& farm, const Neighbour& owner, int32_t id) {
    constexpr uint32_t kForThieves = 3600;
    FarmLand& land = farm.Lands.at(id);
    const uint32_t now = m_server.Now();
    const uint32_t round = HomeTables().GetCropGrowCycleTime(land.Crop) + (owner.IsKind ? 0 : kForThieves);
    if (round == 0 || now < land.SownAt + round) return;  // 0: the tables don't know the crop
    land.Sow(land.Seed, now - (now - land.SownAt) % round);
    if (land.RipeAt <= now) land.RipeAt = 0;
    std::erase(farm.Helped, id);
    if (owner.IsKind) farm.AskedForHelpAt = std::max(farm.AskedForHelpAt, land.SownAt);
  }
  // Friends wait for their crops. Strangers have some that are ripe, but one of them waits for another 20 minutes.
  void Plant(Visited& farm, const Neighbour& owner) {
    constexpr int32_t kLands = 6;
    constexpr uint64_t kPatient = 6006;
    constexpr uint32_t kSince = 2400;
    const uint32_t now = m_server.Now();
    const bool isPatient = owner.Role == kPatient, waits = owner.IsKind || isPatient;
    for (int32_t id = 1; id <= kLands; ++id) {
      FarmLand& land = farm.Lands[id];
      land.Level = 1 + id % 3;
      land.Sow(waits ? 3 + id % 3 : 1 + id % 2, isPatient ? now - kSince : now);
      if (!waits && id <= 4) land.RipeAt = 0;
    }
    if (owner.IsKind) farm.AskedForHelpAt = now;
  }
  bool CanHelp(const Visited& farm, int32_t id) const {
    return Known(farm.Lands, id, "there is no such land").IsGrowing() &&
           std::count(farm.Helped.begin(), farm.Helped.end(), id) == 0;
  }
  End Next(const Neighbour& owner) {
    using enum ResDef::FARM_ATTR_TYPE;
    const End end = std::exchange(m_end, End::AsItComes);
    if (end != End::AsItComes) return end;
    const auto dog = HomeTables().GetDogCfg(owner.Dog);
    const auto level = HomeTables().GetDogLevelCfg(owner.DogLevel);
    if (!dog || !level || owner.DogStrength < kTired) return End::Unseen;
    const float bell = owner.Dog == kBellDog ? HomeTables().GetStealItemConfig(kBell)->AttrVal : 0;
    const float found = dog->FindRatio + level->AddFindRatio + bell - WorthOf(FARM_ATTR_TYPE_BE_CATCH_RATE);
    if (!Happens(m_found, found)) return End::Unseen;
    const float lost = ChanceOfStrength(owner.Who().Fight, m_server.Strength()) + level->AddLimitRatio -
                       WorthOf(FARM_ATTR_TYPE_BE_CATCH_WIN_RATE);
    if (!Happens(m_lost, lost)) return End::Won;
    const float fled =
        FarmConstant(HomeConstantType::FAME_PARAM_TYPE_BASE_RUN_AWAY_RATE) + WorthOf(FARM_ATTR_TYPE_RUN_AWAY_RATE);
    UseUp(FARM_ATTR_TYPE_RUN_AWAY_RATE);
    return Happens(m_fled, fled) ? End::Fled : End::Caught;
  }
  // Happens as often as it is likely, evenly spread: so a tester soon sees both ends.
  static bool Happens(float& sum, float chance) {
    sum += std::clamp(chance, 0.0f, 1.0f);
    if (sum < 1) return false;
    sum -= 1;
    return true;
  }
  // The chance that the owner's side wins: half for equals.
  static float ChanceOfStrength(uint32_t owner, uint32_t thief) {
    const auto [weak, strong] = std::minmax(owner, thief);
    const float lead = static_cast<float>(strong) / static_cast<float>(std::max(weak, 1u)) - 1;
    const float ofStronger = std::min(0.5f + lead / FarmConstant(HomeConstantType::FAME_PARAM_TYPE_STEAL_K_VAL),
                                      FarmConstant(HomeConstantType::FAME_PARAM_TYPE_STEAL_GUARD_MAX_RATE));
    return owner > thief ? ofStronger : 1 - ofStronger;
  }

  // What the player's items in use add to this attribute; 0: none does that.
  float WorthOf(ResDef::FARM_ATTR_TYPE what) {
    float worth = 0;
    for (const auto& [item, left] : Farm::Of(m_server).Items) {
      const auto row = HomeTables().GetStealItemConfig(static_cast<uint32_t>(item));
      const bool isInUse = left.second > 0 || left.first > m_server.Now();
      if (isInUse && row->AttrType == ToInt(what)) worth += row->AttrVal;
    }
    return worth;
  }
  void UseUp(ResDef::FARM_ATTR_TYPE what) {
    Farm& own = Farm::Of(m_server);
    for (auto& [item, left] : own.Items) {
      const auto row = HomeTables().GetStealItemConfig(static_cast<uint32_t>(item));
      if (row->AttrType == ToInt(what) && left.second > 0) --left.second;
    }
    own.PutAwayItems();
    own.TellDog();
  }

  std::vector<uint64_t> Friends() { return m_server.Of<Friendships>().Friends(); }
  bool IsFriend(const Neighbour& owner) { return owner.IsKind && m_server.Of<Friendships>().Has(owner.Role); }

  static void FillRole(net::CSRoleBaseShowData& role, const Neighbour& player) {
    ShowPlayer(role, player.Who());
    role.IsFarmOpen = player.FarmLevel() != 0;
    role.FarmLevel = player.FarmLevel();
  }
  void Fill(net::CSFarmFriendPubData& told, const Neighbour& owner) {
    told.RoleID = owner.Role;
    told.RoleName = owner.Who().Name;
    told.Sex = owner.Who().Sex;
    told.ClothID = ClothesOf(owner.Who());
    told.FightVal = owner.Who().Fight;
    told.IsUnlock = owner.FarmLevel() != 0;
    FillRole(*told.RoleBaseShowData, owner);
    if (told.IsUnlock == 0) return;
    Visited& farm = FarmOf(owner.Role);
    farm.ToldAt = IsFriend(owner) ? farm.AskedForHelpAt : 0;
    told.FarmData->ProsperousVal = FarmProsperityOf(owner.Who());
    told.FarmData->BaseData->RecvLikesCnt = farm.Likes;
    told.FarmData->BaseData->FarmLevel = owner.FarmLevel();
    told.FarmData->BaseData->LastHelpReqTime = farm.AskedForHelpAt;
    net::CSFarmLandPubData& lands = *told.FarmData->LandData;
    lands.RecvHelpManureCnt = farm.TimesHelped;
    for (auto& [id, land] : farm.Lands) {
      auto& entry = *lands.LandList[static_cast<size_t>(lands.LandNum++)];
      land.Fill(entry, id, m_server.Now());
      land.ToldStage = entry.Status;
      for (size_t i = 0; i < land.Thieves.size(); ++i) entry.StealRoleIDList[i] = land.Thieves[i];
      entry.IsCanHelpManure = IsFriend(owner) && CanHelp(farm, id);
    }
    FillDecorations(*told.FarmData->DecorationData, owner);
    net::CSFarmGuardPubData& dog = *told.FarmData->GuardData;
    dog.PetID = owner.Dog;
    dog.AlertLevel = owner.DogLevel;
    dog.PetTiLi = owner.DogStrength;
    dog.TotalCatchCnt = farm.Caught + (owner.Dog == kBellDog ? 3 : 0);
    if (owner.Dog != kBellDog) return;
    dog.ItemUseCnt = 1;
    dog.ItemUseList[0]->ItemID = static_cast<int32_t>(kBell);
    dog.ItemUseList[0]->ItemEndTime = m_server.Now() + 1800;
  }
  static void FillDecorations(net::CSFarmDecorationPubData& told, const Neighbour& owner) {
    const bool isNight = owner.Role % 2 == 0;
    const auto look = static_cast<int32_t>(ClothesOf(owner.Who()));  // looks have the numbers of their clothes
    const int32_t byDay[] = {look, 11, 22, 31, 51, 61, 71, 81, 91};
    const int32_t byNight[] = {look, 12, 23, 32, 52, 62, 72, 81, 91};
    for (int32_t id : isNight ? byNight : byDay) {
      auto& entry = *told.TypeUseList[static_cast<size_t>(told.TypeNum++)];
      entry.DecorationID = id;
      entry.DecorationType = HomeTables().GetDecorationConfig(id)->Type;
    }
  }

  GameServer& m_server;
  std::map<uint32_t, std::map<uint64_t, Visited>> m_farms;  // by account, as each player has left them
  std::map<uint32_t, uint64_t> m_visited;                   // by account: the farm where each player was last
  End m_end = End::AsItComes;
  float m_found = 0.5f, m_lost = 0.5f, m_fled = 0.5f;  // see Happens
};

void BuyFreedom(GameServer& server) {
  Farm& own = Farm::Of(server);
  RefuseUnless(own.FreeAt > server.Now(), kNothingDue);
  const Cost cost{
      static_cast<uint32_t>(FarmLimit(HomeConstantType::FARM_PARAM_TYPE_CATCH_FREE_COST_CURRENCY_TYPE)),
      static_cast<uint32_t>(FarmLimit(HomeConstantType::FARM_PARAM_TYPE_CATCH_FREE_COST_CURRENCY_CNT))};
  Pay(server, cost);
  own.FreeAt = 0;
  own.TellOwn();
}

void TakeForThieves(GameServer& server, net::CSBootyAwardList& list) {
  Farm& own = Farm::Of(server);
  RefuseUnless(own.Caught != 0, kNothingDue);
  FarmRewards rewards;
  for (int32_t i = 0; i < own.Caught; ++i)
    AddBooty(rewards, FarmLimit(HomeConstantType::FARM_PARAM_TYPE_CATCH_BOOTY_ID));
  Give(server, rewards, list);
  own.Caught = 0;
  own.Prisoners.clear();
  own.TellDog();
  own.TellOwn();
}
}  // namespace

void Page_farm_visits(GameServer& server) {
  auto visits = std::make_shared<Visits>(server);
  server.OnEnter([=] {
    if (!HasFarms()) return;
    visits->TellFarms(0);
    visits->TellEnemies();
    visits->HelpHim();
  });
  server.OnSecond([=] {
    if (!HasFarms()) return;
    visits->TellRequests();
    visits->TellGrowth();
    visits->TemptThieves();
  });
  Answer<net::CSFarmGetFriendDataReq, net::CSFarmGetFriendDataRes>(server, [=](const auto& asked, auto& reply) {
    reply.IsAll = asked.IsAll;
    if (asked.IsAll == 0) visits->ComeTo(asked.RoleID);
    visits->TellFarms(asked.IsAll != 0 ? 0 : asked.RoleID);
  });
  Answer<net::CSFarmHelpManureReq, net::CSFarmHelpManureRes>(
      server, [=](const auto& asked, auto& reply) { visits->Help(asked, *reply.BootyList); });
  Answer<net::CSFarmLikesReq, net::CSFarmLikesRes>(
      server, [=](const auto& asked, auto& reply) { visits->Like(asked.RoleID, *reply.BootyList); });
  Answer<net::CSFarmStealVegetableReq, net::CSFarmStealVegetableRes>(
      server, [=](const auto& asked, auto& reply) { visits->Steal(asked, reply); });
  Answer<net::CSFarmRefreshStealListReq, net::CSFarmRefreshStealListRes>(
      server, [=](const auto& asked, auto& reply) { visits->Refresh(asked.IsRefreshRole != 0, reply); });
  Answer<net::CSFarmNeedHelpReq, net::CSFarmNeedHelpRes>(server, [=, &server](const auto&, auto&) {
    constexpr double kSeconds = 10;
    Farm::Of(server).AskedForHelpAt = server.Now();
    Farm::Of(server).AwaitsHelp = true;
    Farm::Of(server).TellOwn();
    server.Later(kSeconds, [visits] { visits->HelpHim(); });
  });
  Answer<net::CSFarmCatchAwardReq, net::CSFarmCatchAwardRes>(
      server, [&](const auto&, auto& reply) { TakeForThieves(server, *reply.BootyList); });
  Answer<net::CSFarmCatchFreeReq, net::CSFarmCatchFreeRes>(server,
                                                           [&](const auto&, auto&) { BuyFreedom(server); });
  server.Gm("thief", [=](const GmWords&) { visits->SendThief(); });
  // The line "steal_ends 3" decides the next theft: 0 nobody sees it, 1 the thief wins, 2 he escapes, 3 he is
  // caught.
  server.Gm("steal_ends", [=](const GmWords& words) {
    Require(NumberIn(words, 0) <= static_cast<uint32_t>(End::Caught), "a theft ends in four ways: 0 to 3");
    visits->EndNextWith(static_cast<End>(NumberIn(words, 0)));
  });
}

}  // namespace stand_in
