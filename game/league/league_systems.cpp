#include "game/league/league_systems.h"

#include <vector>

#include "config/rows/function.h"
#include "config/rows/league.h"
#include "config/rows/plant.h"
#include "core/service/upcalls.h"
#include "core/singleton/game_parts.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ILeagueUI.h"
#include "game/event/IPlantUI.h"
#include "game/event/IUpPoolUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/player/features.h"
#include "game/player/plants/plant_attr_sources.h"
#include "game/player/plants/plant_data.h"
#include "game/red_point/red_points.h"
#include "game/tables/league_config_mgr.h"
#include "game/text/tips.h"
#include "proto/league.h"

using ResDef::FuncType;
using enum ResDef::FuncType;

namespace {
struct LeagueSystem {
  LeagueTitleType Building;
  FuncType Function;
  const char* Window;  // none: there is nothing behind it yet
  bool IsFull;
  std::vector<int32_t> Page;
};
const LeagueSystem kSystems[] = {
    {LeagueTitleType::Lobby, FUNC_TYPE_LEAGUE_DATING, "LeagueLobbyUI", false, {1}},
    {LeagueTitleType::Manager, FUNC_TYPE_LEAGUE_DATING, "LeagueLobbyUI", false, {1}},
    {LeagueTitleType::Build, FUNC_TYPE_LEAGUE_DONATE, "LeagueLobbyUI", false, {2}},
    {LeagueTitleType::Shop, FUNC_TYPE_LEAGUE_SHOP, "LeagueShop", false, {}},
    {LeagueTitleType::KanYiDao, FUNC_TYPE_LEAGUE_KANYIDAO, "LeagueDiscountStoreUI", false, {}},
    {LeagueTitleType::Mission, FUNC_TYPE_LEAGUE_MISSION, "LeagueMissionUI", false, {}},
    {LeagueTitleType::KeJi, FUNC_TYPE_LEAGUE_KeJi, "LeagueTechTreeUI", true, {0}},
    {LeagueTitleType::Activity, FUNC_TYPE_LEAGUE_ACTION, nullptr, false, {}},
    {LeagueTitleType::Saray, FUNC_TYPE_LEAGUE_DONATE, "LeagueLobbyUI", false, {8}},
    {LeagueTitleType::Boss, FUNC_TYPE_LEAGUE_BOSS, "LeagueBossUI", true, {}},
};
}  // namespace

bool IsLeagueSystemOpen(FuncType function, bool showsTip) {
  if (!FuncOpenMgr::Instance().CheckFuncOpen(function, showsTip)) return false;
  const auto& league = LeagueData().LeagueBaseData();
  if (!LeagueData().HaveOwnLeagueData() || !league) return false;
  const auto row = LeagueTables().GetLeagueSystemConfig(static_cast<int32_t>(function));
  if (row && league->Level >= row->OpenLevel) return true;
  if (row && showsTip && !row->OpenTip.empty()) ShowTip(row->OpenTip);
  return false;
}

void OpenLeagueSystem(LeagueTitleType building) {
  for (const LeagueSystem& system : kSystems) {
    if (system.Building != building || !IsLeagueSystemOpen(system.Function, true)) continue;
    constexpr int32_t kComesLater = 21210079;
    if (!system.Window) return ShowTip(kComesLater);
    Upcall<IUiUpcalls>().ShowWindow(system.Window, system.IsFull, system.Page);
  }
}

// --- what the league adds to the game

static void StrengthenPlant(const PlantData& plant, ActorAttrImpactMgr& impacts) {
  for (const auto& skill : LeagueData().GetLeagueSkillPlantGlobalAttr()) {
    if (skill->ElementType == plant.PlantCfg->MagicType) impacts.AddAttrImpact(skill->Attr);
  }
}

static void AddRedPoints() {
  using L = ILeagueUI_Event;
  using A = IActorLogicEvent_Event;
  // Nobody can go into a building that waits for a higher level of the league.
  const auto add = [](FuncType place, auto isRed, auto... events) {
    AddRedPoint(
        place, [=] { return IsLeagueSystemOpen(place, false) && isRed(LeagueData()); }, L::NotifyLeagueData,
        L::OnLeagueRoleDataUpdate, L::OnLeagueBaseDataUpdate, events...);
  };
  add(
      FUNC_TYPE_LEAGUE_DATING, [](LeagueDataMgr& league) { return league.HaveManageRed(); }, L::NotifyApplyData,
      L::OnLeagueMemberDataUpdate);
  add(
      FUNC_TYPE_LEAGUE_DONATE, [](LeagueDataMgr& league) { return league.HaveLeagueBuildRed(); },
      A::OnMainPlayerBagDataChange, A::OnMainPlayerCurrencyChange, A::OnPlayerOtherCurrencyChange);
  add(FUNC_TYPE_LEAGUE_MISSION, [](LeagueDataMgr& league) { return league.HaveLeagueTaskRed(); });
  add(
      FUNC_TYPE_LEAGUE_KeJi,
      [](LeagueDataMgr& league) {
        return league.CheckSkillsCanLvUpByType(1) || league.CheckSkillsCanLvUpByType(2);
      },
      L::LeagueUpdateSkill, L::OnLeagueMemberDataUpdate, L::LeagueMoneyChange, A::OnMainPlayerBagDataChange,
      A::OnMainPlayerCurrencyChange, A::OnPlayerOtherCurrencyChange);
  add(
      FUNC_TYPE_LEAGUE_BOSS,
      [](LeagueDataMgr& league) {
        const bool isThere = league.CheckLeagueBossWaitOpenTime() == 0;
        return league.CheckBossTaskRed() || league.CheckBossBoxRed() || (isThere && league.CanStartBattle());
      },
      L::LeagueBossDataChange, L::LeagueLeagueGlobaBossChange, IUpPoolUI_Event::UpdateUpToParTaskData,
      IPlantUI_Event::RefreshGridFightPlan);
  add(
      FUNC_TYPE_LEAGUE_KANYIDAO, [](LeagueDataMgr& league) { return league.IsCanPassPrice(); },
      L::OnLeagueDiscountStoreData);
  AddRedPoint(
      FuncType::FUNC_TYPE_LEAGUE,
      [] {
        if (!LeagueData().HaveOwnLeagueData()) return false;
        return IsRed(FUNC_TYPE_LEAGUE_DATING) || IsRed(FUNC_TYPE_LEAGUE_DONATE) ||
               IsRed(FUNC_TYPE_LEAGUE_MISSION) || IsRed(FUNC_TYPE_LEAGUE_KeJi) || IsRed(FUNC_TYPE_LEAGUE_BOSS);
      },
      L::OnLeagueRoleDataUpdate, L::OnLeagueBaseDataUpdate);
}

static std::vector<std::string_view>& MembersWindows() {
  static auto* windows = new std::vector<std::string_view>;
  return *windows;
}
void CloseWithoutLeague(std::string_view window) { MembersWindows().push_back(window); }

static void OnMembership() {
  if (LeagueData().HaveOwnLeagueData()) return;
  for (std::string_view window : MembersWindows()) Upcall<IUiUpcalls>().CloseWindow(window);
}

void InGame_game_league() {
  AddSystem<LeagueDataMgr>();
  AddModule<LeagueNetMgr>();
  Features().HasLeague = [] { return LeagueData().HaveOwnLeagueData(); };
  Features().ShowLeagueBossPlan = [] {
    GameEvent::Get<ILeagueUI>().ShowLeagueBossEmbattleUI(LeagueData().FightPlanData);
  };
  GameEvent::AddListener(ILeagueUI_Event::ClickSceneItem,
                         Delegate<void(LeagueTitleType)>::Fn(&LeagueData(), &OpenLeagueSystem));
  GameEvent::AddListener(ILeagueUI_Event::OnLeagueRoleDataUpdate,
                         Delegate<void()>::Fn(&LeagueData(), &OnMembership));
  PlantAttrSources::Add(PlantAttrSource::LeagueSkills, &StrengthenPlant);
  AddRedPoints();
}
