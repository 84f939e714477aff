/*
 * Finds who did the most damage for a player and puts that figure on the result. FindMvp compares
 * the hero with the best plant in the battle's damage data, while FindSweptMvp takes a plant from
 * the saved line-up, as a sweep has no such data. Both return a ResultMvp, which ShowMvp turns
 * into a model with its place and size.
 */
#include "features/battle/result/result_mvp.h"

#include <algorithm>

#include "client/battle/control/battle_result_data_mgr.h"
#include "config/rows/model.h"
#include "config/rows/plant.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "proto/chapter_result.h"
#include "proto/pet.h"
#include "proto/role.h"

uint64_t OwnRole() { return CurPlayer() ? CurPlayer()->roleid : 0; }

Ref<net::CSFinChapterData> FindPlayer(const net::CSNotifyFinChapter& result, uint64_t roleId) {
  for (int32_t i = 0; i < result.PlayerCount; ++i) {
    if (result.PlayerStatDataList[i]->PlayerShowData->RoleID == roleId) return result.PlayerStatDataList[i];
  }
  return nullptr;
}

ResultMvp FindMvp(const net::CSNotifyFinChapter& result, uint64_t roleId) {
  const BattleResultDataMgr& damages = BattleResultDataMgr::Instance();
  const BattleResultDataMgr::MvpPlant best = damages.GetSpecPlayerMvpPlant(roleId);
  const int64_t hero = damages.GetPlayerInsideActorDmg(roleId);
  // With hero and plant both at 500 the hero is shown. If the tables don't know the plant, both
  // pointers are null but the damage stays, so ShowMvp draws nobody.
  if (hero < best.damage) return {PlantTables().GetPlantConfig(best.plantId), nullptr, best.damage};
  const Ref<net::CSFinChapterData> player = FindPlayer(result, roleId);
  return {nullptr, player ? player->PlayerShowData : nullptr, hero};
}

ResultMvp FindSweptMvp(bool isOfAllServers, int64_t damage) {
  using enum net::FIGHT_PLAN_TYPE;
  const int32_t plan = ToInt(isOfAllServers ? FIGHT_PLAN_TYPE_CROSS_WORLD_BOSS : FIGHT_PLAN_TYPE_WORLD_BOSS);
  const Ref<PlantDataMgr> plants = CurPlayer() ? CurPlayer()->PlantDataMgr : nullptr;
  const Ref<PlantFightPlanData> team = plants ? plants->GetFightPlanData(static_cast<uint32_t>(plan)) : nullptr;
  if (!team) return {};
  // Empty places in the line-up hold 0: for 0, 0, 1203 the plant 1203 is taken.
  const auto leader = std::ranges::find_if(team->PlantIDList, [](int32_t id) { return id != 0; });
  if (leader == team->PlantIDList.end()) return {};
  return {PlantTables().GetPlantConfig(*leader), nullptr, damage};
}

void ShowMvp(UIActorWidget& figure, const ResultMvp& mvp, float plantX, float heroX) {
  if (!mvp.plant && !mvp.hero) return;
  // The parent is moved and scaled, not the figure itself, so each figure needs a parent of its
  // own.
  Node& place = *figure.m_go->Parent();
  place.GetRect()->Anchored.x = mvp.plant ? plantX : heroX;
  const float scale =
      mvp.plant ? mvp.plant->Scale : ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::MvpPlayerModelScale);
  place.Scale = {scale, scale, scale};
  if (mvp.plant) return figure.UpdateModel(mvp.plant->ModelID);
  // A hero with Sex 0 gets body 1; other values are used as they are.
  const uint8_t body = mvp.hero->Sex == 0 ? 1 : mvp.hero->Sex;
  figure.UpdatePlayerModel(static_cast<ResDef::RoleBodyType>(body), mvp.hero->ClothID, mvp.hero->GunID);
}

void CommResultMvpNode::Init(const net::CSNotifyFinChapter& result, bool isShowOtherMvpModel) {
  constexpr float kPlantX = 70, kHeroX = 95, kOtherX = -55;
  const uint64_t own = OwnRole();
  if (!m_mvpSelfActorWidget) m_mvpSelfActorWidget = CreateWidgetByType<UIActorWidget>(m_tfSelfModelNode);
  ShowMvp(*m_mvpSelfActorWidget, FindMvp(result, own), kPlantX, kHeroX);
  // One's own figure is already up at this point; with a single player there is no other to look
  // for.
  if (!isShowOtherMvpModel || result.PlayerCount < 2) return;
  m_goOtherModel->SetActive(true);
  if (!m_mvpOtherActorWidget) m_mvpOtherActorWidget = CreateWidgetByType<UIActorWidget>(m_tfOtherModelNode);
  for (int32_t i = 0; i < result.PlayerCount; ++i) {
    const uint64_t role = result.PlayerStatDataList[i]->PlayerShowData->RoleID;
    // Stops at the first player who isn't the own role, so of several others only one is shown.
    if (role != own) return ShowMvp(*m_mvpOtherActorWidget, FindMvp(result, role), kOtherX, kOtherX);
  }
}
