/*
 * Takes in two kinds of server notice about farms and spreads each over the topic bases of the
 * manager, which keep the data until logout. Both paths finish with OnHomeFarmDataChange, after
 * the new state is stored, while narrower events are raised on the way. A notice that can change
 * what the farm gives to plants also has them counted again, and that count comes back here
 * through GiveOfFarm. The start-up function at the end hooks all this into the game: modules, the
 * land operation, the plant source and the red points.
 */
#include "game/farm/home_data_mgr.h"

#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "core/singleton/game_parts.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/plants/plant_attr_sources.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/tables/home_config_mgr.h"
#include "proto/farm_notify.h"
#include "proto/farm_state.h"
#include "proto/result.h"

// What the farm has strengthens the player's plants: after a change they are counted again.
static void RefreshPlants() {
  // Without a current player there is nothing to count, so the call does nothing.
  if (CurPlayer()) CurPlayer()->PlantDataMgr->UpdatePlantAttrData();
}

void HomeDataMgr::Init() {
  using E = IActorLogicEvent_Event;
  using Type = ResDef::CurrencyType;
  ReadLimits();
  // The three events carry different arguments; the generic lambda drops them, so one handler fits
  // all three delegates.
  const auto lookAgain = [this](auto...) { LookAgain(); };
  GameEvent::AddListener(E::OnMainPlayerBagDataChange, Delegate<void()>::Fn(this, lookAgain));
  GameEvent::AddListener(E::OnPlayerOtherCurrencyChange, Delegate<void(Type, uint32_t)>::Fn(this, lookAgain));
  GameEvent::AddListener(E::OnMainPlayerCurrencyChange,
                         Delegate<void(Type, uint32_t, uint32_t)>::Fn(this, lookAgain));
}

// The manager outlives the login, so whatever belongs to the old role must be emptied here by
// hand. A new field needs its reset here too, or the next role starts with it.
void HomeDataMgr::OnRoleLogout() {
  ForgetLands();
  ForgetLogs();
  ForgetSteals();
  ForgetFriends();
  ForgetDecorations();
  ForgetGrowth();
  HomeLands().ForgetWork();
  m_hasHomeData = m_isPlayerDataInited = false;
  m_InitGift = nullptr;
  m_randomEvents.clear();
  m_sendLikesList.clear();
  LikesCnt = RecvLikesCnt = 0;
}

void HomeDataMgr::UpdateHomeFarmData(const Ref<net::CSFarmDataNotify>& notify) {
  m_hasHomeData = true;
  // After a login or a lost connection: what was asked for before won't be answered.
  if (notify->IsTotal == 1) HomeLands().ForgetWork();
  // BaseData is read only under its flag; a notice without it leaves the received likes as they
  // were.
  if (notify->HaveBaseData == 1) RecvLikesCnt = notify->BaseData->RecvLikesCnt;
  UpdateLands(*notify);
  UpdateDecorations(*notify);
  UpdateOperRecords(*notify);
  if (notify->HaveGuardData == 1) {
    m_guardData.UpdateData(*notify->GuardData);
    // The dog's AlertLevel is one of the sources in GiveOfFarm, so the new guard data must be
    // stored before the plants are counted.
    RefreshPlants();
    GameEvent::Get<IHomeUI>().OnHomeDogDataChg();
  }
  GameEvent::Get<IHomeUI>().OnHomeFarmDataChange();
}

void HomeDataMgr::UpdatePlayerFarmData(const Ref<net::CSPlayerFarmDataNotify>& notify) {
  // Must be read before the flag is set below: growth and decorations are told whether this is the
  // first notice since the login.
  const bool isFirst = !m_isPlayerDataInited;
  UpdateGrowth(*notify, isFirst);
  UpdateLikes(*notify);
  UpdateManureUse(*notify);
  UpdateOwnedDecorations(*notify, isFirst);
  m_isPlayerDataInited = true;
  // Replaced by each notice, so one that brings no gift list also ends HasInitGift().
  m_InitGift = notify->InitGiftBootyList;
  UpdateTasks(*notify);
  m_randomEvents = Entries(notify->RandEventList, notify->RandEventCnt);
  ClearRandomEvents();
  UpdateHelp(*notify);
  UpdateSteals(*notify);
  TodayRefreshGoodNeighbourCnt = notify->RefreshStealListCnt;
  GameEvent::Get<IHomeUI>().OnTodayRefreshGoodNeighbourCntChange();
  UpdateArrestData(notify->CatchFreeTime, notify->CatchRoleName);
  RefreshPlants();
  GameEvent::Get<IHomeUI>().OnHomeFarmDataChange();
}

bool HomeDataMgr::HasInitGift() const { return m_InitGift && m_InitGift->AwardItemCnt > 0; }

void HomeDataMgr::UpdateLikes(const net::CSPlayerFarmDataNotify& notify) {
  // Compares with the old LikesCnt, so it has to stand before the assignment. With 2 stored, a
  // notice of 3 raises HomeLikesRes(3); another 3, or a fall to 0, raises nothing.
  const bool hasLiked = notify.SendLikesCnt != 0 && notify.SendLikesCnt != LikesCnt;
  if (hasLiked) GameEvent::Get<IHomeUI>().HomeLikesRes(notify.SendLikesCnt);
  LikesCnt = notify.SendLikesCnt;
  m_sendLikesList.clear();
  for (uint64_t role : Entries(notify.SendLikesList, notify.SendLikesCnt)) {
    // Keeps each role once, so the list can be shorter than LikesCnt: roles 5, 5, 8 give a count
    // of 3 and a list of two.
    if (!m_sendLikesList.Contains(role)) m_sendLikesList.push_back(role);
  }
  GameEvent::Get<IHomeUI>().RefreshLikesData();
}

// --- What others ask

namespace {
// Registered as Features().OperateFarmLand; the number is cast straight to the state. Any value
// but Plant and Manure falls through to the lands that can be levelled up.
void OperateLands(int32_t operState) {
  // The player may be looking at a friend's farm.
  GameEvent::Get<IHomeUI>().OnHomeFarmEnterFriendFarm(0, true);
  HomeDataMgr& farm = HomeData();
  const auto state = static_cast<HomeFarmLandOperState>(operState);
  const auto& lands = state == HomeFarmLandOperState::Plant    ? farm.GetAllInInitStateLandList(true)
                      : state == HomeFarmLandOperState::Manure ? farm.GetAllCanManureLandList(false)
                                                               : farm.GetAllCanLvUpLandList();
  // With no fitting land no panel opens, though the event for the player's own farm has already
  // been raised.
  if (lands.empty()) return;
  // The first land of the list stands for the choice, so the panel opens for that single land and
  // not for all of them.
  const auto land = HomeTables().GetHomeFarmLandConfigById(lands.front()->LandID);
  if (land) HomeLands().ChangeLandOperState(state, land);
}

// What decorations, prosperity, the statue and the dog give to plants.
void GiveOfFarm(const PlantDataMgr&, const PlantAttrSources::Give& give) {
  const HomeDataMgr& farm = HomeData();
  HomeConfigMgr& tables = HomeTables();
  // A missing config row gives nothing, so the lookups below need no checks of their own.
  const auto share = [&give](const auto& row) {
    if (row) give({row->ExtraAttrTarget, 0, 0, row->ExtraAttr});
  };
  for (int32_t id : farm.GetAllUnlockDecorationList()) share(tables.GetDecorationConfig(id));
  share(tables.GetProsperousLevelCfg(farm.ProsperousLevel));
  // A statue at level 0 gives nothing, and its row isn't looked up.
  if (farm.GodStatueLevel > 0) share(tables.GetHomeGodStatueUpLevelCfg(farm.GodStatueLevel));
  share(tables.GetDogLevelCfg(farm.m_guardData.AlertLevel));
}
}  // namespace

void InGame_game_farm() {
  using E = IHomeUI_Event;
  using A = IActorLogicEvent_Event;
  AddModule<HomeNetMgr, HomeDataMgr>();
  Features().OperateFarmLand = &OperateLands;
  PlantAttrSources::Add(PlantAttrSource::Farm, &GiveOfFarm);

  // isRed is a plain function pointer, so the lambdas passed in can't capture anything. The farm
  // is fetched anew at each check.
  const auto home = [](bool (*isRed)(const HomeDataMgr&), auto... events) {
    AddRedPoint(
        ResDef::FuncType::FUNC_TYPE_HOME, [isRed] { return isRed(HomeData()); }, events...);
  };
  home([](const HomeDataMgr& farm) { return farm.CheckHasAnyCanOperLandInSelfFarm(); }, E::OnHomeFarmDataChange,
       A::OnMainPlayerBagDataChange, A::OnPlayerOtherCurrencyChange, A::OnMainPlayerCurrencyChange,
       A::OnMainPlayerLevelChange, A::OnMainPlayerLevelDataChange);
  home([](const HomeDataMgr& farm) { return farm.CheckHasCanActiveBoomDegreeLevel(); }, E::OnBoomDegreeDataChange);
}
