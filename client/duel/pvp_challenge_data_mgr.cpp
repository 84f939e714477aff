/*
 * Keeps what the server last told about duels: the season, the proposed opponents and the fight
 * reports. The Update methods replace one of these as a whole and then send an IPvpUI event, so
 * windows read the new state through the getters. Attempts, reward boxes and the red point aren't
 * stored but worked out from the season and the tables at each call. The player's line-up lives in
 * FightPlanData, which saves it through DuelMode. OnRoleLogout() empties all of it for the next
 * player.
 */
#include "client/duel/pvp_challenge_data_mgr.h"

#include "battle/level/battle_level_logic.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/duel/pvp_challenge_net_mgr.h"
#include "config/rows/activity.h"
#include "config/rows/challenge.h"
#include "config/rows/duel.h"
#include "config/rows/function.h"
#include "core/singleton/game_parts.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IBattleUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/red_point/red_points.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/pvp_config_mgr.h"
#include "game/text/tips.h"
#include "proto/duel.h"
#include "proto/plant.h"

using ResDef::PvpDuelFuncID;

// One key for the attempts, the challenge's row and the red point, so that they speak of the same
// function.
static constexpr auto kFunction = ResDef::FuncType::FUNC_TYPE_PVP_DUEL;

static int32_t Param(PvpDuelFuncID id) {
  return static_cast<int32_t>(PvpConfigMgr::Instance().GetPvpParamCfgVal(id));
}

namespace {
// What is special to duels about a line-up: the map it is placed on and the request that saves it.
struct DuelMode final : GridPlanMode {
  uint32_t MapId() const override {
    return static_cast<uint32_t>(Param(PvpDuelFuncID::PVP_FUNC_EMBATTLE_CHAPTER_ID));
  }
  // The message has room for a limited number of plants: the rest can't be sent.
  void SavePlants(const BattleFightPlanData& plan) override {
    constexpr uint8_t kPlant = 1;
    Request<net::CSPvpDuelFightHeroReq> request;
    request->PlanID = 1;
    for (const auto& [id, cell] : plan.InPvpPlanPlantId) {
      if (request->PlantCnt == request->PlantList.Max()) break;
      // PlantCnt is both the index of the next free entry and, after the loop, the number of
      // entries sent.
      net::CSPvpDuelGridPlantData& plant = *request->PlantList[static_cast<size_t>(request->PlantCnt++)];
      plant.ItemType = kPlant;
      plant.ItemID = id;
      plant.GridIdx = cell;
    }
    request.Send<net::CSPvpDuelFightHeroRes>(this, [](const auto&) { ShowDone(21150015); });
  }
};
}  // namespace

PvpChallengeDataMgr::PvpChallengeDataMgr()
    : FightPlanData(MakeRef<BattleFightPlanData>(BattleFightPlanType::PVP, std::make_unique<DuelMode>())) {}

bool PvpChallengeDataMgr::OnInit() {
  FightPlanData->OnInit();
  return true;
}
// FightPlanData itself stays, since it is made once with the manager; it clears its own content.
void PvpChallengeDataMgr::OnRoleLogout() {
  FightPlanData->OnRoleLogout();
  m_season = nullptr;
  m_opponents.clear();
  m_reports.clear();
}

// Keeps the message itself as the season, so its fields are read directly later on.
void PvpChallengeDataMgr::UpdatePvpDuelData(const Ref<net::CSNotifyPvpDuelData>& data) {
  m_season = data;
  GameEvent::Get<IPvpUI>().UpdatePvpDuelData();
}
void PvpChallengeDataMgr::UpdatePvpDuelNotifyMatchData(const Ref<net::CSPvpDuelNotifyMatchData>& data) {
  m_opponents = Entries(data->MatchList, data->MatchCnt);
  GameEvent::Get<IPvpUI>().UpdatePvpDuelNotifyMatchData();
}
void PvpChallengeDataMgr::UpdatePvpDuelBattleRecordData(const Ref<net::CSPVPDuelNotifyBattleRecordData>& data) {
  m_reports = Entries(data->BattleRecordList, data->BattleRecordCnt);
  // Newest first; reports with the same time keep the server's order.
  std::ranges::stable_sort(m_reports, std::greater(), [](const Report& report) { return report->Time; });
  GameEvent::Get<IPvpUI>().UpdatePvpDuelBattleRecordData();
}

// Fights kept from earlier days count as free ones. With 3 free, 1 bought, 4 fought and 2 kept,
// Free becomes 5 and 2 fights are left.
Attempts PvpChallengeDataMgr::GetAttempts() const {
  if (!m_season) return FightsOf(kFunction, 0, 0);
  Attempts attempts = FightsOf(kFunction, m_season->DailyBuyChallengeCnt, m_season->DailyChallengeCnt);
  attempts.Free += m_season->LastLeftBattleCount;  // fights left from the days before
  return attempts;
}
int32_t PvpChallengeDataMgr::SeasonStartTime() const { return m_season ? m_season->StartTime : 0; }
// A start of 1000 and a length of 100 give 1100.
int32_t PvpChallengeDataMgr::SeasonEndTime() const {
  return m_season ? m_season->StartTime + Param(PvpDuelFuncID::PVP_FUNC_SEASON_CONTINUE_TIME) : 0;
}
int32_t PvpChallengeDataMgr::TotalChallengeCnt() const { return m_season ? m_season->TotalChallengeCnt : 0; }
Ptr<const ResDef::ChallengeConfig> PvpChallengeDataMgr::PvpChallengeCfg() {
  return ChallengeConfigMgr::Instance().GetChallengeCfgBySysOpenID(kFunction);
}

// The server lists taken boxes by their number of duels, not by BootyID: an entry 3 means the box
// for 3 duels.
bool PvpChallengeDataMgr::CheckHasGetBoxAward(int32_t challengeCnt) const {
  return m_season && Entries(m_season->RecvBoxAwardList, m_season->RecvBoxAwardCnt).Contains(challengeCnt);
}
// With 3 duels fought, the box at 3 can be had until it is listed as taken, and the box at 8
// can't. Without a season the total is 0, which reaches no box above 0.
bool PvpChallengeDataMgr::CheckCanGetBoxAward(int32_t challengeCnt) const {
  return TotalChallengeCnt() >= challengeCnt && !CheckHasGetBoxAward(challengeCnt);
}
bool PvpChallengeDataMgr::CheckHasCanGetBoxAward() const {
  return std::ranges::any_of(PvpConfigMgr::Instance().GetPvpDuelProgressCfgs(), [this](const auto& box) {
    return CheckCanGetBoxAward(static_cast<int32_t>(box->Progress));
  });
}

// Judges by whole units: 1 still counts as time left, 0 or less as time up.
bool PvpChallengeDataMgr::IsPvpBattleTimeOut() {
  BattleCore::FP left, total;
  if (const auto* level = ShownBattle().Logic()) level->GetLeftLimitFightTime(left, total);
  return left.AsInt() < 1;
}

void InGame_client_duel() {
  AddSystem<PvpChallengeDataMgr>();
  AddModule<PvpChallengeNetMgr>();
  AddRedPoint(
      kFunction,
      [] {
        // Shown when the function is offered and there is a box to take or a fight left. The
        // events named below belong to the season's data and to the challenge data, which both
        // feed that answer.
        return IsOffered(kFunction, ResDef::ActivityType::ACTIVITY_TYPE_PVP_DUEL) &&
               PvpChallengeData().CheckPvpRedPoint();
      },
      IPvpUI_Event::UpdatePvpDuelData, IBattleUI_Event::OnPlayerChallengeDataUpdate);
}
