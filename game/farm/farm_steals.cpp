#include "game/farm/farm_steals.h"

#include "base/number.h"
#include "config/rows/farm.h"
#include "config/rows/function.h"
#include "config/rows/home_farm.h"
#include "core/time/game_timer.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/farm_rules.h"
#include "game/farm/home_data_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/farm_notify.h"
#include "proto/farm_state.h"
#include "proto/farm_visit.h"

using Stage = net::FarmCropLifeCycleType;
using Limits = FarmLimits;

namespace {
List<FarmSteals::FarmLand> LandsOf(const FarmSteals::Farm& farm) {
  if (!farm || farm->IsUnlock != 1) return {};
  const auto& lands = *farm->FarmData->LandData;
  return Entries(lands.LandList, lands.LandNum);
}
bool IsGrowing(const net::CSFarmLandPubEntry& land) {
  return land.Status > ToInt(Stage::CROP_LIFE_CYCLE_TYPE_INIT) &&
         land.Status < ToInt(Stage::CROP_LIFE_CYCLE_TYPE_RIPE);
}
// `ifUnknown`: whether a crop without its row may be taken.
bool IsSomethingLeft(const net::CSFarmLandPubEntry& land, bool ifUnknown) {
  const auto crop = HomeTables().GetHomeFarmCropConfigById(land.CropID);
  return crop ? land.StealCnt < crop->TotalStealCnt : ifUnknown;
}
}  // namespace

// --- How often

void FarmSteals::UpdateSteals(const net::CSPlayerFarmDataNotify& notify) {
  TodaySelfStealCropCnt = notify.StealCropCnt;
  m_todayStealCropDic.Clear();
  for (const Steal& steal : Entries(notify.StealCropList, notify.StealCropCnt)) {
    m_todayStealCropDic[steal->StealRoleID].push_back(steal);
  }
  GameEvent::Get<IHomeUI>().OnSelfStealCropDataChange();
}

int32_t FarmSteals::GetTodayStealOtherPlayerCnt(uint64_t roleId) const {
  return m_todayStealCropDic.Get(roleId).Count();
}
int32_t FarmSteals::GetTodayLeftCanStealCnt() const {
  return std::max(Limits::CanStealCropMaxCnt - TodaySelfStealCropCnt, 0);
}
int32_t FarmSteals::GetTodayLeftCanStealOtherPlayerCnt(uint64_t roleId) const {
  return std::max(Limits::CanStealPlayerCropMaxCnt - GetTodayStealOtherPlayerCnt(roleId), 0);
}
bool FarmSteals::CheckLeftStealCntRed() const {
  return !IsStealLeftCntRedViewed && GetTodayLeftCanStealCnt() > 0 &&
         FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_HOME_VEGETEAL);
}

// --- What

// Tries at what grows there now: a new seed is a new chance.
List<FarmSteals::Steal> FarmSteals::StealsOf(uint64_t roleId, const net::CSFarmLandPubEntry& land) const {
  List<Steal> ofLand;
  for (const Steal& steal : m_todayStealCropDic.Get(roleId)) {
    if (steal->LandID == land.LandID && steal->CropID == land.CropID && steal->CropSeedTime == land.SeedTime) {
      ofLand.push_back(steal);
    }
  }
  return ofLand;
}

bool FarmSteals::CheckTodaySelfStealCntIsLimit(uint64_t roleId, bool showTip) const {
  if (GetTodayLeftCanStealCnt() == 0) return Because(showTip, 21180001);
  if (GetTodayLeftCanStealOtherPlayerCnt(roleId) == 0) return Because(showTip, 21180002);
  return false;
}

bool FarmSteals::CheckCanStealRoleCrop(uint64_t roleId, const FarmLand& land, bool showTip) const {
  if (CheckTodaySelfStealCntIsLimit(roleId, showTip) || !land) return false;
  const List<Steal> tries = StealsOf(roleId, *land);
  if (!tries.empty()) return !Because(showTip, tries.front()->IsStealSucc == 1 ? 21210002 : 21210003);
  if (IsGrowing(*land)) return !Because(showTip, 21210005);
  if (land->Status != ToInt(Stage::CROP_LIFE_CYCLE_TYPE_RIPE)) return false;
  return IsSomethingLeft(*land, true) || !Because(showTip, 21210004);
}

bool FarmSteals::CheckCanOneKeyStealRoleCrop(const Farm& farm) const {
  if (!farm || CheckTodaySelfStealCntIsLimit(farm->RoleID, false)) return false;
  return std::ranges::any_of(LandsOf(farm), [&](const FarmLand& land) {
    return land->Status == ToInt(Stage::CROP_LIFE_CYCLE_TYPE_RIPE) && IsSomethingLeft(*land, false) &&
           StealsOf(farm->RoleID, *land).Count() < Limits::CanStealSingleCropMaxCnt;
  });
}
bool FarmSteals::CheckRoleHasCrop(const Farm& farm) const {
  return std::ranges::any_of(LandsOf(farm), [](const FarmLand& land) { return land->CropID != 0; });
}
uint32_t FarmSteals::GetRoleCropRecentlyRipeTime(const Farm& farm) const {
  uint32_t next = 0;
  for (const FarmLand& land : LandsOf(farm)) {
    if (land->CropID == 0 || !IsGrowing(*land) || land->RipeTime <= Now()) continue;
    next = next == 0 ? land->RipeTime : std::min(next, land->RipeTime);
  }
  return next;
}

// --- The danger

float FarmSteals::GetLimitRateByFightVal(uint32_t beStealFight, uint32_t stealFight) {
  const auto [weak, strong] = std::minmax(beStealFight, stealFight);
  float ofStronger = 0.5f;
  // Without any strength, or without a row for K, the lead has no end: the limit holds.
  if (weak != strong)
    ofStronger += (static_cast<float>(strong) / static_cast<float>(weak) - 1) / Limits::StealKVal;
  ofStronger = std::min(ofStronger, Limits::StealGuardMaxRatio);
  return beStealFight > stealFight ? ofStronger : 1 - ofStronger;
}

FarmSteals::DogDanger FarmSteals::GetDogDanger(uint64_t roleId) const {
  using enum ResDef::FARM_ATTR_TYPE;
  const Farm farm = HomeData().GetRoleHomePubData(roleId);
  if (!farm || farm->IsUnlock != 1 || !CurPlayer()) return {};
  const net::CSFarmGuardPubData& guard = *farm->FarmData->GuardData;
  const auto dog = HomeTables().GetDogCfg(guard.PetID);
  if (!dog) return {};
  const auto items = [&](ResDef::FARM_ATTR_TYPE ofOwner, ResDef::FARM_ATTR_TYPE ofThief) {
    return GetStealItemAttrVal(guard, ofOwner) - m_guardData.GetStealItemAttrVal(ofThief);
  };
  DogDanger danger;
  danger.Find = dog->FindRatio + items(FARM_ATTR_TYPE_CATCH_RATE, FARM_ATTR_TYPE_BE_CATCH_RATE);
  danger.Win = GetLimitRateByFightVal(farm->FightVal, CurPlayer()->FightVal) +
               items(FARM_ATTR_TYPE_CATCH_WIN_RATE, FARM_ATTR_TYPE_BE_CATCH_WIN_RATE);
  if (const auto level = HomeTables().GetDogLevelCfg(guard.AlertLevel)) {
    danger.Find += level->AddFindRatio;
    danger.Win += level->AddLimitRatio;
  }
  return danger;
}
bool FarmSteals::IsDogDangerous(uint64_t roleId) const {
  const DogDanger danger = GetDogDanger(roleId);
  return danger.Find * danger.Win >=
         FarmConstant(ResDef::HomeConstantType::FARM_PARAM_TYPE_SHOW_PET_DANGEROUS_RATIO);
}

// --- The arrest

void FarmSteals::CacheStealCropRes(const Ref<net::CSFarmStealVegetableRes>& reply, int32_t landId,
                                   uint64_t roleId) {
  const bool isHeld = reply && reply->IsCatch == 1 && reply->IsStealFail == 1;
  if (isHeld || !reply) m_selfArrestedByRoleID = isHeld ? roleId : 0;
  GameEvent::Get<IHomeUI>().OnFarmStealCropRes(reply, landId);
}

bool FarmSteals::IsSelfArrested() const { return Now() < m_catchFreeTime; }
// Who escaped isn't held, though the dog had found him.
bool FarmSteals::IsSelfArrestedInRoleFarm(uint64_t roleId) const {
  return IsSelfArrested() && roleId == m_selfArrestedByRoleID;
}

void FarmSteals::UpdateArrestData(uint32_t freeTime, const std::string& roleName) {
  m_catchFreeTime = freeTime;
  CatchRoleName = roleName;
  GameEvent::Get<IHomeUI>().OnSelfArrestedDataChange();
  GameTimerMgr::Instance().DestroyTimer(std::exchange(m_selfFreeTimer, {}));
  if (!IsSelfArrested()) {
    m_selfArrestedByRoleID = 0;
    return;
  }
  GameTimerMgr::Instance().CreateLoopTimer(m_selfFreeTimer, "HomeDataMgrCatchFreeTimer", 1,
                                           GameTimerAction::Of<&FarmSteals::OnTickFreeTimer>(this));
}
void FarmSteals::OnTickFreeTimer() {
  if (IsSelfArrested()) return;
  EndArrest();
  GameEvent::Get<IHomeUI>().OnSelfArrestedDataChange();
}
void FarmSteals::EndArrest() {
  GameTimerMgr::Instance().DestroyTimer(std::exchange(m_selfFreeTimer, {}));
  m_selfArrestedByRoleID = 0;
  m_catchFreeTime = 0;
}

// --- The dog

static int32_t ByStamina(int32_t tili, int32_t good, int32_t usual, int32_t hungry) {
  return tili >= Limits::DogStateGoodTiLiValue ? good : tili >= Limits::DogStateNormalTiLiValue ? usual : hungry;
}
std::string FarmSteals::GetDogStateStr(int32_t tili) {
  return G::R(ByStamina(tili, 21009006, 21009007, 21009008));
}
std::string FarmSteals::GetDogStateStrDesc(int32_t tili) {
  return G::R(ByStamina(tili, 21009026, 21009027, 21009028));
}
std::string FarmSteals::GetDogStateDescStr(int32_t tili) {
  return G::R(ByStamina(tili, 21009009, 21009009, 21009010));
}
std::string FarmSteals::GetDogStateSliderColorStr(int32_t tili) {
  return G::R(ByStamina(tili, 21009011, 21009012, 21009013));
}

void FarmSteals::ForgetSteals() {
  EndArrest();
  CatchRoleName.clear();
  TodaySelfStealCropCnt = 0;
  m_todayStealCropDic.Clear();
  IsStealLeftCntRedViewed = false;
  m_guardData = {};
}
