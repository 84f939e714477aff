#include "tools/stand_in_server/farm.h"

#include <algorithm>
#include <cmath>

#include "base/number.h"
#include "config/rows/build.h"
#include "config/rows/farm.h"
#include "config/rows/goods.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "config/rows/pet.h"
#include "config/rows/reward.h"
#include "config/tables/res_dictionary.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/goods_func_type.h"
#include "game/tables/home_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "proto/role.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/odds.h"
#include "tools/stand_in_server/rankings.h"

namespace stand_in {
namespace {
using ResDef::HomeConstantType;
constexpr uint32_t kGift = 3350;
constexpr uint8_t kStages = 3;                        // stages of a crop until it is ripe
constexpr int32_t kFarmersLook = 1, kGuardsLook = 2;  // of the clothes that every player has
constexpr int32_t kCow = 74, kCowLevel = 4;           // the level of the farm at which the cow comes
// The statue's levels, each with what it allows from then on (HomeGodStatueEffectDescConfig).
constexpr int32_t kMorningDew = 1, kWind = 2, kWarmSun = 3, kGoodYear = 4;
constexpr uint32_t kFirstFarmThings[][2] = {{3301, 12}, {3302, 3}, {3321, 6}, {3331, 1}, {3335, 3}, {3351, 10}};

template <class T, class V>
bool Has(const T& list, const V& value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}
}  // namespace

int32_t FarmLimit(HomeConstantType type) { return static_cast<int32_t>(FarmConstant(type)); }

void FarmLand::Sow(int32_t seed, uint32_t now, float saved) {
  const auto row = std::find_if(HomeTables().GetSeedList().begin(), HomeTables().GetSeedList().end(),
                                [&](const auto& each) { return each->ID == seed; });
  Require(row != HomeTables().GetSeedList().end(), "there is no such seed");
  Seed = seed;
  Crop = (*row)->CropGroup;
  SownAt = now;
  RipeAt = now + static_cast<uint32_t>(static_cast<float>(HomeTables().GetCropGrowCycleTime(Crop)) * (1 - saved));
  Manured = 0;
  Thieves.clear();
}
void FarmLand::Hurry(uint32_t seconds, uint32_t now) {
  const bool isRipe = RipeAt <= now + seconds;
  if (isRipe) RipeSince = now;
  RipeAt = isRipe ? 0 : RipeAt - seconds;
}

// What saves time shortens the first stages.
uint8_t FarmLand::StageAt(uint32_t now) const {
  using Stage = ResDef::FarmCropLifeCycleConfig;
  static ResDictionary2<int32_t, int32_t, Stage> all{&Stage::LifeCycleID, &Stage::LifeCycleType};
  if (Crop == 0) return 0;
  if (RipeAt == 0) return kStages + 1;
  const int32_t kind = HomeTables().GetHomeFarmCropConfigById(Crop)->LifeCycleID;
  uint8_t stage = kStages;
  for (uint32_t begins = RipeAt; stage > 1; --stage) {
    begins -= Known(all.TryGetValue(kind, stage), "this stage has no time")->CostTime;
    if (begins <= now) break;
  }
  return stage;
}

void AddBooty(FarmRewards& rewards, int32_t bootyId) {
  net::CSBootyAwardList list;
  AddRewards(list, static_cast<uint32_t>(bootyId));
  for (int32_t i = 0; i < list.AwardItemCnt; ++i) {
    const auto& item = *list.AwardItem[static_cast<size_t>(i)];
    rewards[{item.AwardItemType, item.AwardItemID}] += static_cast<uint32_t>(item.AwardItemCnt);
  }
}
void Give(GameServer& server, const FarmRewards& rewards, net::CSBootyAwardList& list) {
  for (auto [kind, count] : rewards) AddReward(list, kind.first, kind.second, count);
  GiveRewards(server, list);
}

Farm& Farm::Of(GameServer& server) {
  std::shared_ptr<Farm>& farm = server.AskingPlayer().Of<std::shared_ptr<Farm>>();
  if (!farm) farm = std::make_shared<Farm>(server);
  const uint32_t today = server.Today();
  if (std::exchange(farm->m_day, today) != today) farm->BeginDay();
  return *farm;
}

Farm::Farm(GameServer& server) : VisitedAt(server.Now()), DogRestedAt(server.Now()), m_server(server) {
  for (const auto& land : HomeTables().GetAllFarmLandCfgList()) {
    if (land->IsInitUnlock != 0) Lands[land->LandID];
  }
  for (const auto& decoration : HomeTables().GetAllDecorationCfgLis()) {
    if (decoration->IsInit == 0) continue;
    Owned.push_back(decoration->ID);
    Shown.push_back(decoration->ID);
  }
  Owned.push_back(kGuardsLook);
  if (!server.AskingPlayer().IsNewcomer)
    std::ranges::replace(Shown, kFarmersLook, kGuardsLook);  // as he is dressed
  for (auto [item, count] : kFirstFarmThings) GiveItems(server, item, static_cast<int32_t>(count));
  GiveMoney(server, kFarmCoins, 300);
}

bool HasFarms() { return !HomeTables().GetAllFarmLandCfgList().empty(); }

// The farm's level is in its experience, which counts as money.
int32_t Farm::Level() const {
  uint32_t left = MoneyOf(m_server, kFarmExp);
  int32_t level = 1;
  for (auto row = HomeTables().GetHomeLevelConfig(1);
       row && row->NeedExp > 0 && left >= static_cast<uint32_t>(row->NeedExp);
       row = HomeTables().GetHomeLevelConfig(level)) {
    left -= static_cast<uint32_t>(row->NeedExp);
    ++level;
  }
  return level;
}

int32_t Farm::Prosperity() const {
  int32_t value = 0;
  for (int32_t level = 1; level <= Level(); ++level)
    value += HomeTables().GetHomeLevelConfig(level)->ProsperousVal;
  for (int32_t id : Owned) value += HomeTables().GetDecorationConfig(id)->BoomDegree;
  value += HomeTables().GetHomeGodStatueUpLevelCfg(Statue)->Prosperity;
  return value + HomeTables().GetDogLevelCfg(DogLevel)->BoomDegree;
}

RowList<ResDef::HomePrivilegeConfig> Farm::Privileges() const {
  const auto level = HomeTables().GetProsperousLevelCfg(ActiveProsperity);
  std::set<int32_t> groups = m_server.AskingPlayer().Of<FarmPass>().Privileges;
  if (level) groups.insert(level->PrivilegeGroupID);
  RowList<ResDef::HomePrivilegeConfig> all;
  for (int32_t id : groups) {
    const auto group = HomeTables().GetHomePrivilegeGroupConfig(id);
    if (!group) continue;
    for (int32_t privilege : group->Privilege) {
      if (privilege != 0) all.push_back(HomeTables().GetHomePrivilegeConfig(privilege));
    }
  }
  return all;
}
float Farm::WorthOf(FarmPrivilege privilege) const {
  float worth = 0;
  for (const auto& row : Privileges()) {
    if (row->PrivilegeType == ToInt(privilege)) worth += row->Param[0];
  }
  return worth;
}

float Farm::TimeSaved(int32_t land) const {
  constexpr float kByWind = 0.02f;
  const auto level = HomeTables().GetFarmLandLvCfgByLevel(land, Lands.at(land).Level);
  return WorthOf(FarmPrivilege::GrowsSooner) + (level ? level->CropGrowTimeSubRate : 0) +
         (Statue >= kWind ? kByWind : 0);
}
// Skills of pets that work on the farm.
float Farm::CoinsByPets() const {
  constexpr uint8_t kOnFarm = 1;
  float worth = 0;
  for (const auto& [id, pet] : m_server.AskingPlayer().Of<Fighters>().Pets) {
    for (const auto& skill : PetTables().GetPetSkillUnlockCfgs(id)) {
      if (skill->skillType != kOnFarm || pet.Star < skill->UnlockStar) continue;
      worth += SkillConfigMgr::Instance().GetBuildConfig(static_cast<uint32_t>(skill->BuildID))->DescVal / 100;
    }
  }
  return worth;
}
float Farm::MoreCoins(int32_t land) const {
  constexpr float kByDew = 0.1f, kByYear = 0.1f;
  const auto level = HomeTables().GetFarmLandLvCfgByLevel(land, Lands.at(land).Level);
  const auto harvested = Tasks.find(ToInt(FarmDeed::Harvest));
  const bool isFirstToday = harvested == Tasks.end() || harvested->second == 0;
  return WorthOf(FarmPrivilege::MoreCoins) + (level ? level->FarmCoinAddRate : 0) +
         (Statue >= kMorningDew && isFirstToday ? kByDew : 0) + (Statue >= kGoodYear ? kByYear : 0) +
         CoinsByPets();
}
// Each find comes by its own chance.
void Farm::AddFinds(FarmRewards& rewards, int32_t land) const {
  constexpr uint32_t kAlways = 10000;
  constexpr float kBySun = 1.5f;
  const auto level = HomeTables().GetFarmLandLvCfgByLevel(land, Lands.at(land).Level);
  if (!level) return;
  for (auto row :
       BootyConfigMgr::Instance().GetBootyConfigByBootyID(static_cast<uint32_t>(level->LandRandBootyID))) {
    const bool isSeed = HomeTables().GetSeedConfgiByItemID(row->ItemID) != nullptr;
    const float chance = static_cast<float>(row->RandParam) * (isSeed && Statue >= kWarmSun ? kBySun : 1);
    if (static_cast<float>(Random(kAlways)) >= chance) continue;
    rewards[{static_cast<uint32_t>(row->ItemType), static_cast<uint32_t>(row->ItemID)}] +=
        static_cast<uint32_t>(row->ItemCnt);
  }
}

// Once a day a friend of everybody comes by and likes what he sees.
void Farm::Enter() {
  const uint32_t today = m_server.Today();
  const bool isLiked = std::exchange(m_likedOn, today) != today;
  if (isLiked) ++m_likes;
  Tell<net::CSFarmDataNotify>(m_server, [&](auto& told) {
    told.IsTotal = told.HaveBaseData = 1;
    told.BaseData->RecvLikesCnt = m_likes;
  });
  std::vector<int32_t> all;
  for (const auto& [id, land] : Lands) all.push_back(id);
  TellLands(all);
  TellDecorations();
  TellDog();
  TellVisits(0);
  if (isLiked) HearVisit(net::FarmInfoType::FARM_INFO_TYPE_LIKE, 15001, "向日葵妈妈");
  TellOwn();
  TellWorkshop();
  TellSteals();
}

void Farm::PassTime() {
  const uint32_t now = m_server.Now();
  std::vector<int32_t> changed;
  for (auto& [id, land] : Lands) {
    if (land.RisesUntil <= now) land.RisesUntil = 0;
    if (land.IsGrowing() && land.RipeAt <= now) land.RipeSince = std::exchange(land.RipeAt, 0);
    if (land.StageAt(now) != land.ToldStage) changed.push_back(id);
  }
  if (!changed.empty()) TellLands(changed);
  AwaitVisitors();
  TakeDecorationsFromBag();
  KnowSeedsInBag();
  const auto dog = HomeTables().GetDogCfg(1);
  const auto rest = static_cast<uint32_t>(dog->RecoveryTiLi);
  const int32_t before = DogStrength;
  for (; DogStrength < dog->BaseTiLi && DogRestedAt + rest <= now; DogRestedAt += rest) ++DogStrength;
  if (DogStrength >= dog->BaseTiLi) DogRestedAt = now;  // it needs no rest yet
  if (PutAwayItems() || DogStrength != before) TellDog();
}

bool Farm::PutAwayItems() {
  const uint32_t now = m_server.Now();
  return std::erase_if(
             Items, [now](const auto& item) { return item.second.second == 0 && item.second.first <= now; }) > 0;
}

// A visitor comes by now and then, as long as not too many wait for an answer.
void Farm::AwaitVisitors() {
  const auto limit = [](HomeConstantType type) { return static_cast<uint32_t>(FarmConstant(type)); };
  const bool isFull = Visitors.size() >= limit(HomeConstantType::FARM_PARAM_TYPE_RAND_EVENT_HAVE_CNT) ||
                      VisitorsOfToday >= limit(HomeConstantType::FARM_PARAM_TYPE_RAND_EVENT_FINISH_CNT);
  if (isFull || m_server.Now() < VisitedAt + limit(HomeConstantType::FARM_PARAM_TYPE_RAND_EVENT_TIME)) return;
  VisitedAt = m_server.Now();
  RowList<ResDef::HomeRandEventConfig> away;
  for (const auto& visitor : HomeTables().GetRandEventConfigList()) {
    if (!Has(Visitors, visitor->EventID)) away.push_back(visitor);
  }
  if (away.empty()) return;
  Visitors.push_back(away[DrawByOdds(away, &ResDef::HomeRandEventConfig::Weight)]->EventID);
  TellOwn();
}

void Farm::BeginDay() {
  net::CSBootyAwardList left;
  for (const auto& task : HomeTables().GetTaskConfigList()) {
    if (Tasks[task->Behavior.Type] < task->MaxProgress || Has(TakenTasks, task->TaskID)) continue;
    TakenTasks.push_back(task->TaskID);
    AddUpRewards(left, static_cast<uint32_t>(task->BootyID));
  }
  if (!IsProgressTaken && std::ssize(TakenTasks) >= FarmLimit(HomeConstantType::FARM_PARAM_TYPE_TASK_PROGRESS_CNT))
    AddUpRewards(left, static_cast<uint32_t>(FarmLimit(HomeConstantType::FARM_PARAM_TYPE_TASK_PROGRESS_BOOTYID)));
  MailLeft(m_server, "农场任务", left);
  for (auto& [manure, count] : ManureOfToday) count = 0;  // the client keeps counts that it isn't told
  Tasks.clear();
  TakenTasks.clear();
  Liked.clear();
  Helped.clear();
  Steals.clear();
  IsProgressTaken = false;
  Refreshes = HelpsOfToday = 0;
  VisitorsOfToday = 0;
}

void Farm::TellLands(const std::vector<int32_t>& ids) {
  Tell<net::CSFarmDataNotify>(m_server, [&](auto& told) {
    told.HaveLandData = 1;
    told.LandData->RecvHelpManureCnt = HelpsOfToday;
    for (int32_t id : ids) {
      FarmLand& land = Lands.at(id);
      net::CSFarmLandEntry& entry = *told.LandData->LandList[static_cast<size_t>(told.LandData->LandNum++)];
      land.Fill(entry, id, m_server.Now());
      entry.ManUreUseCnt = land.Manured;
      land.ToldStage = entry.Status;
    }
  });
}

void Farm::TellDecorations() {
  Tell<net::CSFarmDataNotify>(m_server, [&](auto& told) {
    told.HaveDecorationData = 1;
    for (int32_t id : Shown) {
      auto& entry = *told.DecorationData->TypeUseList[static_cast<size_t>(told.DecorationData->TypeNum++)];
      entry.DecorationID = id;
      entry.DecorationType = HomeTables().GetDecorationConfig(id)->Type;
    }
  });
}

void Farm::TellDog() {
  Tell<net::CSFarmDataNotify>(m_server, [&](auto& told) {
    told.HaveGuardData = 1;
    net::CSFarmGuardData& dog = *told.GuardData;
    dog.AlertLevel = DogLevel;
    dog.PetID = 1;
    dog.PetTiLi = DogStrength;
    dog.LastAddTiLiTime = DogRestedAt;
    dog.TotalCatchCnt = Caught;
    for (const auto& [item, left] : Items) {
      auto& entry = *dog.ItemUseList[static_cast<size_t>(dog.ItemUseCnt++)];
      entry.ItemID = item;
      entry.ItemEndTime = left.first;
      entry.ItemEndCnt = left.second;
    }
    for (const auto& prisoner : Prisoners) dog.PrisonerList.Set(static_cast<size_t>(dog.PrisonerCnt++), prisoner);
  });
}

// What a friend does here stays in the player's log.
void Farm::HearVisit(net::FarmInfoType kind, uint64_t role, const std::string& name, int32_t crop) {
  constexpr size_t kMost = 20;
  const auto entry = MakeRef<net::CSFarmOperInfoEntry>();
  entry->EventTime = m_server.Now();
  entry->InfoType = static_cast<uint8_t>(ToInt(kind));
  if (kind == net::FarmInfoType::FARM_INFO_TYPE_LIKE) {
    auto like = entry->InfoDetail->LikeDetail = MakeRef<net::CSFarmInfoLike>();
    like->RoleID = role;
    like->RoleName = name;
  } else {
    constexpr int32_t kSeconds = 600;
    auto help = entry->InfoDetail->HelpManureDetail = MakeRef<net::CSFarmInfoHelpManure>();
    help->RoleID = role;
    help->RoleName = name;
    help->CropID = crop;
    help->ReduceTime = kSeconds;
  }
  if (m_visits.size() == kMost) m_visits.erase(m_visits.begin());
  m_visits.push_back(entry);
  TellVisits(m_visits.size() - 1);
}
void Farm::TellVisits(size_t from) {
  Tell<net::CSFarmDataNotify>(m_server, [&](auto& told) {
    told.HaveOperRecordData = 1;
    net::CSFarmLandOperRecordData& log = *told.OperRecordData;
    for (size_t i = from; i < m_visits.size(); ++i)
      log.OperRecordList.Set(static_cast<size_t>(log.OperRecordCnt++), m_visits[i]);
  });
}

void Farm::TellOwn() {
  if (Level() >= kCowLevel) Own(kCow);
  m_server.AskingPlayer().Of<Ranked>().Scores[RANKID_FARM_PROSPEROUSVAL] = static_cast<uint64_t>(Prosperity());
  Tell<net::CSPlayerFarmDataNotify>(m_server, [&](auto& told) {
    told.FarmLevel = Level();
    told.FarmExp = static_cast<int32_t>(MoneyOf(m_server, kFarmExp));
    for (int32_t level = 1; level < told.FarmLevel; ++level)
      told.FarmExp -= HomeTables().GetHomeLevelConfig(level)->NeedExp;
    told.ProsperousVal = Prosperity();
    told.ProsperousLevel = ActiveProsperity;
    for (auto [role, count] : Helped) {
      told.HelpManureCnt += count;
      told.HelpFriendList[static_cast<size_t>(told.HelpFriendCnt)]->HelpRoleID = role;
      told.HelpFriendList[static_cast<size_t>(told.HelpFriendCnt++)]->HelpCnt = count;
    }
    for (uint64_t role : Liked) told.SendLikesList[static_cast<size_t>(told.SendLikesCnt++)] = role;
    for (auto [manure, count] : ManureOfToday) {
      told.ManureList[static_cast<size_t>(told.ManureNum)]->ManureID = manure;
      told.ManureList[static_cast<size_t>(told.ManureNum++)]->UseCnt = static_cast<int16_t>(count);
    }
    for (int32_t id : Owned) told.DecorationList[static_cast<size_t>(told.DecorationNum++)] = id;
    if (!IsGiftTaken) AddRewards(*told.InitGiftBootyList, kGift);
    for (const auto& task : HomeTables().GetTaskConfigList()) {
      if (told.DailyTaskCnt == told.DailyTaskList.Max()) break;
      auto& entry = *told.DailyTaskList[static_cast<size_t>(told.DailyTaskCnt++)];
      entry.TaskID = task->TaskID;
      entry.Progress = std::min(Tasks[task->Behavior.Type], task->MaxProgress);
      entry.TaskIsFinish = entry.Progress >= task->MaxProgress;
      entry.TaskIsAward = Has(TakenTasks, task->TaskID);
    }
    told.IsTaskProgressAward = IsProgressTaken;
    for (int32_t id : Visitors) told.RandEventList[static_cast<size_t>(told.RandEventCnt++)] = id;
    told.GodStatueLevel = Statue;
    told.LastHelpReqTime = AskedForHelpAt;
    for (const auto& steal : Steals) told.StealCropList.Set(static_cast<size_t>(told.StealCropCnt++), steal);
    told.CatchFreeTime = FreeAt;
    told.CatchRoleName = CaughtBy;
    told.RefreshStealListCnt = Refreshes;
  });
  Tell<net::CSFarmPrivilegeDataNotify>(m_server, [&](auto& told) {
    for (const auto& row : Privileges()) {
      told.PrivilegeList[static_cast<size_t>(told.PrivilegeNum)]->PrivilegeID = row->PrivilegeID;
      told.PrivilegeList[static_cast<size_t>(told.PrivilegeNum++)]->PrivilegeType = row->PrivilegeType;
    }
  });
  if (std::exchange(m_toldLevel, Level()) != Level()) {
    for (const auto& hear : m_server.Of<Deeds>().AfterFarmLevel) hear();
  }
}

void Farm::TellSteals() {
  Tell<net::CSFarmSelfLogNotify>(m_server, [&](auto& told) {
    for (const auto& entry : m_log) told.LogList.Set(static_cast<size_t>(told.LogCnt++), entry);
  });
  Tell<net::CSFarmStealLogNotify>(m_server, [&](auto& told) {
    for (const auto& theft : Thefts) told.LogList.Set(static_cast<size_t>(told.LogCnt++), theft);
  });
}

void Farm::TellWorkshop() {
  Tell<net::CSFarmFactoryDataNotify>(m_server, [&](auto& told) {
    told.FactoryScore = Points;
    for (int32_t id : Seeds) told.GetSeedList[static_cast<size_t>(told.GetSeedNum++)] = id;
    for (int32_t id : Handbook) told.SeedTuJianList[static_cast<size_t>(told.SeedTuJianNum++)] = id;
  });
}

void Farm::Count(FarmDeed deed, int32_t times) { Tasks[ToInt(deed)] += times; }

void Farm::Own(int32_t decoration) {
  if (!Has(Owned, decoration)) Owned.push_back(decoration);
}
void Farm::Show(int32_t decoration) {
  const auto typeOf = [](int32_t id) { return HomeTables().GetDecorationConfig(id)->Type; };
  Own(decoration);
  std::ranges::replace_if(
      Shown, [&](int32_t id) { return typeOf(id) == typeOf(decoration); }, decoration);
  TellOwn();
  TellDecorations();
}

// A decoration that lies in the bag belongs to the farm at once. Nobody needs it twice: for another one he gets
// what it is worth.
void Farm::TakeDecorationsFromBag() {
  bool isNew = false;
  net::CSBootyAwardList worth;
  for (const auto& decoration : HomeTables().GetAllDecorationCfgLis()) {
    const auto item = static_cast<uint32_t>(decoration->CostItemID);
    const uint32_t count = item == 0 ? 0 : ItemsOf(m_server, item);
    if (count == 0) continue;
    const uint32_t doubles = Has(Owned, decoration->ID) ? count : count - 1;
    const auto goods = ItemTables().GetGoodsConfig(item);
    if (const auto money = ItemTables().GetCurrencyTypeCfg(static_cast<uint32_t>(goods->DecomposeMoneyType)))
      AddUpReward(worth, money->BootyType, 0, doubles * static_cast<uint32_t>(goods->DecomposeMoneyCnt));
    GiveItems(m_server, item, -static_cast<int32_t>(count));
    Own(decoration->ID);
    isNew = true;
  }
  if (worth.AwardItemCnt > 0) GiveAndShow(m_server, worth);
  if (isNew) TellOwn();
}

// The handbook has each seed that the player has ever owned, wherever it came from.
void Farm::KnowSeedsInBag() {
  const size_t known = Seeds.size();
  for (const auto& seed : HomeTables().GetSeedList()) {
    if (ItemsOf(m_server, static_cast<uint32_t>(seed->ItemID)) > 0 && !Has(Seeds, seed->ID))
      Seeds.push_back(seed->ID);
  }
  if (Seeds.size() != known) TellWorkshop();
}

void Farm::Harvest(FarmLand& land, int32_t id, FarmRewards& rewards) {
  const auto crop = Known(HomeTables().GetHomeFarmCropConfigById(land.Crop), "there is no such crop");
  const auto level = HomeTables().GetFarmLandLvCfgByLevel(id, land.Level);
  const size_t stolen = land.Thieves.size();
  FarmRewards grown;
  AddBooty(grown, stolen == 0 ? crop->HarvestBootyID : crop->AfterStealBootyID[stolen - 1]);
  for (auto [kind, count] : grown) {
    const bool isCoins = kind.first == static_cast<uint32_t>(ResDef::BootyItemType::BOOTY_ITEM_TYPE_FARM_COIN);
    const float more = isCoins ? MoreCoins(id) : 0;
    rewards[kind] += static_cast<uint32_t>(std::lround(static_cast<float>(count) * (1 + more)));
  }
  if (level && level->LandMustBootyID != 0) AddBooty(rewards, level->LandMustBootyID);
  FarmRewards finds;
  AddFinds(finds, id);
  for (auto [kind, count] : finds) rewards[kind] += count;
  Ref<net::CSFarmSelfLogEntry> entry = MakeRef<net::CSFarmSelfLogEntry>();
  entry->LogID = ToInt(net::FarmInfoType::FARM_INFO_TYPE_HARVEST);
  entry->EventTime = m_server.Now();
  entry->ParamCnt = 3;
  entry->Param[0] = land.Crop;
  if (!finds.empty()) {  // the log has room for one of them
    entry->Param[1] = static_cast<int32_t>(finds.begin()->first.second);
    entry->Param[2] = static_cast<int32_t>(finds.begin()->second);
  }
  m_log.insert(m_log.begin(), entry);
  if (m_log.size() > 30) m_log.pop_back();
  land.Seed = land.Crop = 0;
  land.SownAt = land.RipeAt = 0;
  land.Thieves.clear();
}

}  // namespace stand_in
