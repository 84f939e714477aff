/*
 * Holds the player's own lands as the server reports them, notices when a level-up ends by the
 * clock, and works out what can be done on the farm. Notifies fill the dictionaries of lands and
 * manure uses, and a loop timer compares the end times of level-ups with the current time.
 * LookAround derives all lists and flags for the UI in one pass per frame, and most queries at the
 * end only read from it. Whatever changes the stored data, or lets a level-up end, has to call
 * LookAgain as well.
 */
#include "game/farm/farm_lands.h"

#include "base/number.h"
#include "config/rows/farm.h"
#include "core/time/game_timer.h"
#include "engine/frame/clock.h"
#include "game/benefit/benefits.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/farm_rules.h"
#include "game/farm/home_data_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/home_config_mgr.h"
#include "proto/farm_notify.h"
#include "proto/farm_state.h"

using Stage = net::FarmCropLifeCycleType;

namespace {
// The watch looks back over late frames. After a longer gap the game stood still.
constexpr uint32_t kLongestFrame = 5;

// At the end time itself the land is no longer rising, which agrees with CheckLandLevelUpEnd. An
// end time of 0 means that nothing is under way.
bool IsRising(const net::CSFarmLandEntry& land) { return Now() < land.LevelUpEndTime; }
// Strictly between the first stage and the ripe one, so neither empty nor ripe lands count.
bool IsGrowing(const net::CSFarmLandEntry& land) {
  return land.Status > ToInt(Stage::CROP_LIFE_CYCLE_TYPE_INIT) &&
         land.Status < ToInt(Stage::CROP_LIFE_CYCLE_TYPE_RIPE);
}

// All four conditions must hold. A needed value below 1 means that there is no such condition, and
// without a current player the level counts as 1.
bool IsUnlockedBy(const ResDef::FarmLandConfig& land) {
  using enum ResDef::LevelDifficultType;
  using enum ResDef::ChapterType;
  const Ref<PlayerData>& player = CurPlayer();
  const int32_t level = player ? static_cast<int32_t>(player->Level()) : 1;
  const auto reaches = [](int32_t needed, int32_t has) { return needed < 1 || has >= needed; };
  return reaches(land.UnlockFarmLv, HomeData().FarmLevel) &&
         reaches(land.UnlockChapterID,
                 ActorHelper::GetCurUnlockChapterID(DifficultNormal, CHAPTER_TYPE_NORMAL, 0)) &&
         reaches(land.UnlockLevel, level) &&
         reaches(land.UnlockVIPLv, static_cast<int32_t>(VIPDataMgr::Instance().VipLevel));
}
}  // namespace

// --- From the server

void FarmLands::UpdateLands(const net::CSFarmDataNotify& notify) {
  LookAgain();
  const bool isTotal = notify.IsTotal == 1;
  // A total notify clears the manure uses too, even if it brings no lands. UpdateManureUse only
  // merges, so this is where old uses disappear.
  if (isTotal) {
    m_homeFarmLandDataDict.Clear();
    m_manureUseDic.Clear();
  }
  if (notify.HaveLandData != 1) return;
  CurByAssistCnt = notify.LandData->RecvHelpManureCnt;
  const Lands lands = Entries(notify.LandData->LandList, notify.LandData->LandNum);
  for (const Land& land : lands) {
    // Read before the entry is replaced, to tell a new land from a changed one. After a total
    // notify no land has an old entry, so each one is announced as unlocked and none as changed.
    const Land old = GetHomeFarmLandDataById(land->LandID);
    // Sent before the land is stored: a listener has to use the land it is given, as a lookup by
    // ID finds nothing yet.
    if (!old) GameEvent::Get<IHomeUI>().OnHomeFarmLandUnlockStateChange(land);
    m_homeFarmLandDataDict[land->LandID] = land;
    if (old && old->Status != land->Status) {
      GameEvent::Get<IHomeUI>().OnHomeFarmLandPlantStateChange(land->LandID, old->Status, land->Status);
    }
    // Only ever set here: a later notify without seeds doesn't take it back, but ForgetLands does.
    if (land->SeedID > 0) HasSeed = true;
  }
  // The listeners called in the loop may have asked for the possible actions, and that answer
  // would rest on lands only half updated.
  LookAgain();
  if (!isTotal) GameEvent::Get<IHomeUI>().OnHomeFarmLandDataChange(lands.Count(), MakeRef<Boxed<Lands>>(lands));
  StartLevelUpTickTimer();
}

// Entries replace those with the same ManureID, and manures that aren't mentioned keep their
// count.
void FarmLands::UpdateManureUse(const net::CSPlayerFarmDataNotify& notify) {
  LookAgain();
  for (const auto& use : Entries(notify.ManureList, notify.ManureNum)) {
    m_manureUseDic[use->ManureID] = use;
    GameEvent::Get<IHomeUI>().OnHomeFarmManreUseCntChange(use->ManureID);
  }
}

void FarmLands::ForgetLands() {
  LookAgain();
  m_homeFarmLandDataDict.Clear();
  m_manureUseDic.Clear();
  m_newLevelEndLandList.clear();
  // The handle is emptied in the same step, so that the member never refers to a destroyed timer.
  GameTimerMgr::Instance().DestroyTimer(std::exchange(m_levelUpGameTimer, {}));
  // With 0 the watch begins afresh at the next StartLevelUpTickTimer, instead of looking back to
  // the time before.
  m_levelUpsSeenUntil = 0;
  HasSeed = false;
  CurByAssistCnt = 0;
}

// --- Levels

int32_t FarmLands::GetFarmLandLevel(int32_t landId) const {
  const Land land = GetHomeFarmLandDataById(landId);
  // LandLevel already counts the level that is being built, so one is taken off until the end
  // time: a land at 4 that is still rising acts as level 3. An unknown land has level 0.
  return land ? land->LandLevel - (IsRising(*land) ? 1 : 0) : 0;
}
uint32_t FarmLands::GetSelfLandLevelUpEndTime(int32_t landId) const {
  const Land land = GetHomeFarmLandDataById(landId);
  return land ? land->LevelUpEndTime : 0;
}
bool FarmLands::CheckLandIsLevelUpdating(int32_t landId) const {
  const Land land = GetHomeFarmLandDataById(landId);
  return land && IsRising(*land);
}

// The highest level is recognised by the lack of a row for the one after it, not by a stored
// maximum.
bool FarmLands::CheckFarmLandIsMaxLv(int32_t landId, bool showTip) const {
  const int32_t next = GetFarmLandLevel(landId) + 1;
  return !HomeTables().GetFarmLandLvCfgByLevel(landId, next) && Because(showTip, 21190005);
}
// The row of the current level names the farm level needed to go beyond it. Without a row there is
// no such limit.
bool FarmLands::CheckFarmLandNeedFarmLvLimit(int32_t landId, bool showTip) const {
  const auto level = HomeTables().GetFarmLandLvCfgByLevel(landId, GetFarmLandLevel(landId));
  return level && HomeData().FarmLevel < level->NeedFarmLevel && Because(showTip, 21190006, level->NeedFarmLevel);
}

// The tests run from the state of the land to cost and free places, and the first that fails gives
// the tip. The two flags let a caller leave out the cost, or the limit on lands rising at the same
// time.
bool FarmLands::CheckFarmLandCanLvUpWithCost(int32_t landId, bool checkCost, bool checkCntLimit,
                                             bool showTip) const {
  const Land land = GetHomeFarmLandDataById(landId);
  if (!land) return false;
  if (IsRising(*land)) return !Because(showTip, 21190007);
  // LandLevel can be used directly, as a land that isn't rising has just that level.
  const auto level = HomeTables().GetFarmLandLvCfgByLevel(landId, land->LandLevel);
  if (!level || CheckFarmLandIsMaxLv(landId, showTip) || CheckFarmLandNeedFarmLvLimit(landId, showTip))
    return false;
  if (checkCost) {
    const auto coins = static_cast<uint32_t>(level->CostMoneyCnt);
    if (!ActorHelper::CheckCurrencyEnough(ResDef::CurrencyType::CURRENCY_FARM_COIN, coins, showTip)) return false;
    if (!ActorHelper::HasItems(level->CostItemID, level->CostItemCnt)) return !Because(showTip, 20010151);
  }
  return !checkCntLimit || FreeLevelUps() > 0 || !Because(showTip, 21190008, HomeDataMgr::MaxLevelUpdatingLandCnt);
}

// Places left for level-ups at the same time: with a maximum of 2 and one empty land rising, 1 is
// left. A rising land that isn't in the first stage takes no place.
int32_t FarmLands::FreeLevelUps() const {
  const auto rising = std::ranges::count_if(m_homeFarmLandDataDict, [](const auto& each) {
    return each.Value->Status == ToInt(Stage::CROP_LIFE_CYCLE_TYPE_INIT) && IsRising(*each.Value);
  });
  return HomeDataMgr::MaxLevelUpdatingLandCnt - static_cast<int32_t>(rising);
}

void FarmLands::StartLevelUpTickTimer() {
  // Only at the first start. Level-ups that ended before this moment are old news and must not be
  // announced.
  if (m_levelUpsSeenUntil == 0) m_levelUpsSeenUntil = Now() - 1;
  // Runs before the timer is replaced, so that a level-up which ended since the last look doesn't
  // wait for the next tick.
  CheckLandLevelUpEnd();
  // Each notify with lands comes through here, so the former timer must go or several would run
  // side by side.
  GameTimerMgr::Instance().DestroyTimer(std::exchange(m_levelUpGameTimer, {}));
  if (m_homeFarmLandDataDict.Empty()) return;
  GameTimerMgr::Instance().CreateLoopTimer(m_levelUpGameTimer, "HomeDataMgrTickLandLevelUpTimer", 1,
                                           GameTimerAction::Of<&FarmLands::CheckLandLevelUpEnd>(this));
}

// Looks at the time after the last look, up to and including now. Each look starts where the
// former stopped, so an end time falls into one of them only. Seen until 100 and now 102, ends at
// 101 and 102 count, 100 is past and 103 has to wait.
void FarmLands::CheckLandLevelUpEnd() {
  const uint32_t now = Now(), seenUntil = std::exchange(m_levelUpsSeenUntil, now);
  // With the last look at 100, 105 is still a late frame and 106 is a pause.
  const bool hasPaused = now > seenUntil + kLongestFrame;
  int32_t ended = 0;
  for (const auto& [id, land] : m_homeFarmLandDataDict) {
    if (land->LevelUpEndTime <= seenUntil || land->LevelUpEndTime > now) continue;
    ++ended;
    if (!hasPaused) m_newLevelEndLandList.push_back(land);
  }
  if (ended == 0) return;
  // The end of a level-up changes what is possible without any news from the server, so the cached
  // view must go before listeners ask.
  LookAgain();
  // After a pause one general event refreshes the page, and the lands aren't listed as newly
  // risen. Otherwise one event per land follows, sent after the loop so that listeners can't
  // disturb the walk through the dictionary.
  if (hasPaused) return GameEvent::Get<IHomeUI>().OnHomeFarmDataChange();
  for (int32_t i = 0; i < ended; ++i) GameEvent::Get<IHomeUI>().OnLandLevelUpEnd();
}

// --- New lands

bool FarmLands::CheckFarmLandCanUnlock(int32_t landId) const {
  // Lands open one after another by ID: land 5 can only follow once land 4 is open.
  if (CheckLandIsUnlock(landId) || !CheckLandIsUnlock(landId - 1)) return false;
  const auto land = HomeTables().GetHomeFarmLandConfigById(landId);
  return land && IsUnlockedBy(*land);
}
bool FarmLands::CheckFarmLandCanUnlockWithCost(int32_t landId, bool showTip) const {
  if (!CheckFarmLandCanUnlock(landId)) return false;
  const auto land = HomeTables().GetHomeFarmLandConfigById(landId);
  // The row needs no test here, since CheckFarmLandCanUnlock is only true when it exists.
  return ActorHelper::CheckCurrencyEnough(static_cast<ResDef::CurrencyType>(land->CostCurrencyType),
                                          static_cast<uint32_t>(land->CostCurrencyNum), showTip);
}

// --- What can be done

static bool IsSowable(const ResDef::FarmSeedConfig& seed) {
  return HomeData().CheckSeedIsUnlock(seed, false) &&
         ActorHelper::GetItemCountByItemId(static_cast<uint32_t>(seed.ItemID)) > 0;
}

// The result is rebuilt at the first question in a new frame, so a change in the player's items
// shows one frame later at most. A rebuild destroys the former object: references to it or its
// lists mustn't be kept beyond the frame.
const FarmLands::Possible& FarmLands::LookAround() const {
  const int32_t frame = Clock::FrameCount();
  if (m_possible && m_possible->Frame == frame) return *m_possible;
  m_possible = std::make_unique<Possible>();
  Possible& now = *m_possible;
  // From here on the unfinished object passes for this frame's answer. The helpers called below
  // must therefore read the dictionaries and tables, and never ask LookAround themselves.
  now.Frame = frame;

  HomeConfigMgr& tables = HomeTables();
  now.HasSeed = std::ranges::any_of(HomeData().GetAllHomeFarmSeedConfig(),
                                    [](const auto& seed) { return IsSowable(*seed); });
  // The player must own the manure and still be below its limit for the day; both must hold for
  // the same manure.
  now.HasManure = std::ranges::any_of(tables.GetAllHomeFarmManureConfig(), [this](const auto& manure) {
    return ActorHelper::GetItemCountByItemId(static_cast<uint32_t>(manure->ItemID)) > 0 &&
           GetTodayManureUseCnt(manure->ManureID) < manure->DayUseCntLimit;
  });
  now.CanUnlock = std::ranges::any_of(tables.GetAllFarmLandCfgList(), [this](const auto& land) {
    return CheckFarmLandCanUnlockWithCost(land->LandID, false);
  });

  // Counted once before the loop, which is why the check below is told to leave out the limit.
  const int32_t free = FreeLevelUps();
  for (const auto& [id, land] : m_homeFarmLandDataDict) {
    if (land->Status == ToInt(Stage::CROP_LIFE_CYCLE_TYPE_RIPE)) now.Ripe.push_back(land);
    // Growing holds all lands between sowing and ripeness, CanManure only those that can still
    // take some today or later under the limit per land.
    if (IsGrowing(*land)) {
      now.Growing.push_back(land);
      if (land->ManUreUseCnt < HomeDataMgr::PerLandCanAccecpManureCnt) now.CanManure.push_back(land);
    }
    const bool canRise = free > 0 && CheckFarmLandCanLvUpWithCost(id, true, false, false);
    // Counts a land with a crop as well, unlike the CanLvUp list below.
    now.CanLvUpAny |= canRise;
    if (land->Status != ToInt(Stage::CROP_LIFE_CYCLE_TYPE_INIT)) continue;
    now.Empty.push_back(land);
    if (!IsRising(*land)) now.Resting.push_back(land);
    // Holds no more lands than there are free places: with 2 free and 3 suitable lands, the first
    // two are taken. The cost is tested for each land by itself, not for the list as a whole.
    if (canRise && land->CropID == 0 && now.CanLvUp.Count() < free) now.CanLvUp.push_back(land);
  }
  return now;
}

// With true, lands that are still rising are left out, as nothing can be planted there yet.
const FarmLands::Lands& FarmLands::GetAllInInitStateLandList(bool checkLvUpdaing) const {
  return checkLvUpdaing ? LookAround().Resting : LookAround().Empty;
}
const FarmLands::Lands& FarmLands::GetAllCanLvUpLandList() const { return LookAround().CanLvUp; }
const FarmLands::Lands& FarmLands::GetAllCanManureLandList(bool checkLandManureLimit) const {
  return checkLandManureLimit ? LookAround().CanManure : LookAround().Growing;
}
const FarmLands::Lands& FarmLands::GetAllCanCollectLandList() const { return LookAround().Ripe; }

// The first land from the given ID on, or else the first of the list. Of the lands 2, 5 and 7,
// asking for 6 gives 7 and asking for 8 goes round to 2. This expects the list in ascending order
// of ID.
static FarmLands::Land FirstFrom(const FarmLands::Lands& lands, int32_t landId) {
  const auto next = std::ranges::find_if(lands, [landId](const auto& land) { return land->LandID >= landId; });
  if (next != lands.end()) return *next;
  return lands.empty() ? nullptr : lands.front();
}
// Starts one past the selected land, and comes back to it only when no other is left.
FarmLands::Land FarmLands::GetNextCanPlantLandEntry(int32_t curSelectLandId) const {
  return CheckHasAnySeed() ? FirstFrom(GetAllInInitStateLandList(true), curSelectLandId + 1) : nullptr;
}
// Starts at the selected land itself, as one land can take several manures. The choice moves on
// once that land has reached its limit.
FarmLands::Land FarmLands::GetNextCanManureLandEntry(int32_t curSelectLandId) const {
  return CheckHasAnyManure() ? FirstFrom(GetAllCanManureLandList(true), curSelectLandId) : nullptr;
}

// Tells of unlocked seeds that the player owns, whereas the member HasSeed tells that some land
// has held one.
bool FarmLands::CheckHasAnySeed() const { return LookAround().HasSeed; }
bool FarmLands::CheckHasAnyManure() const { return LookAround().HasManure; }
int32_t FarmLands::GetTodayManureUseCnt(int32_t manureId) const {
  const auto use = m_manureUseDic.Get(manureId);
  return use ? use->UseCnt : 0;
}
bool FarmLands::CheckHasCanOneKeyPlantLand() const {
  return CheckHasAnySeed() && !GetAllInInitStateLandList(true).empty();
}
bool FarmLands::CheckHasCanOneKeyManureLand() const {
  return CheckHasAnyManure() && !GetAllCanManureLandList(true).empty();
}
bool FarmLands::CheckHasAnyCanOperLandInSelfFarm() const {
  const Possible& now = LookAround();
  // The two checks before read the same cached view within this frame, so `now` is still valid
  // here. Level-ups count through CanLvUpAny, so a land with a crop that can rise is enough.
  return CheckHasCanOneKeyPlantLand() || CheckHasCanOneKeyManureLand() || !now.Ripe.empty() || now.CanUnlock ||
         now.CanLvUpAny;
}
