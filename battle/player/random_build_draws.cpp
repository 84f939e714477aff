// How an offer gets its builds: a box is drawn, its filters name libraries, and of what the player may get one
// build of each group stays. Then some are picked, first for each of the player's plants when the box wants that.
#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/player_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/config/build_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/param_config_mgr.h"
#include "battle/frame/random_util.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/random_build_ctrl.h"

namespace BattleCore {
namespace {

constexpr uint32_t kPicksForPlants = 8;  // a box with fewer picks has none for each plant

int32_t Count(const List<uint32_t>& ids) { return static_cast<int32_t>(ids.size()); }

}  // namespace

void RandomBuildCtrl::RandomNormalBuildList(uint32_t boxLibId, List<uint32_t>& ids) {
  BattleContext& context = m_owner.Context();
  ids.clear();
  if (context.cfg->GamePlaySkill.GetBoxLibCfgList(boxLibId).Empty()) {
    if (context.reporter) {
      context.reporter->ReportException("RandomNormalBuildList", Format("找不到词条箱子库配置:{0}", boxLibId));
    }
    return TopUp(boxLibId, ids);
  }
  const GamePlayBoxLibCfg* box = DrawBox(boxLibId);
  if (!box) return;
  Draw draw;
  for (const BuildLibFilterData& filter : box->SkillLibFilterData) {
    if (!GatherBuilds(filter, draw.candidates)) continue;
    RandomBuild(filter, draw.candidates, {box->IsCondition == 1, box->IsRemoveCondition == 1});
    ExclusionGroupId(draw.candidates);
    if (filter.Minimum != 0 && filter.RandomTime >= kPicksForPlants * filter.Minimum) {
      DrawForPlants(filter.Minimum, draw, ids);
      const int32_t left = static_cast<int32_t>(filter.RandomTime) - Count(ids);
      if (box->IsEngrave == 1 || left == 0) return;
      PickBuilds(left, true, draw);
    } else if (box->IsEngrave != 1) {
      PickBuilds(filter.RandomTime, false, draw);
    }
  }
  // The builds picked for plants are in `ids` already and come once more.
  for (const BuildConfig* build : draw.picks) ids.push_back(build->BuildID);
  if (box->Minimum == 1) TopUp(boxLibId, ids);
}

// A short offer is filled up from a box that is always there.
void RandomBuildCtrl::TopUp(uint32_t boxLibId, List<uint32_t>& ids) {
  const ParamConfigMgr& params = m_owner.Context().cfg->Param;
  const uint32_t minimumBox = params.GetIntParam(FuncIdDef::MinimumBuildBoxId);
  const int32_t wanted = params.GetIntParam(FuncIdDef::RandomBuildCnt);
  if (boxLibId == minimumBox || Count(ids) >= wanted) return;
  List<uint32_t> more;
  RandomNormalBuildList(minimumBox, more);
  for (uint32_t id : more) {
    if (Count(ids) < wanted) ids.push_back(id);
  }
}

void RandomBuildCtrl::RandomThreeStarBuildList(uint32_t boxLibId, List<uint32_t>& ids) {
  ids.clear();
  const GamePlayBoxLibCfg* box = DrawBox(boxLibId);
  if (!box) return;
  Draw draw;
  for (const BuildLibFilterData& filter : box->SkillLibFilterData) {
    if (!GatherBuilds(filter, draw.candidates)) continue;
    RandomBuild(filter, draw.candidates, {.isCondition = true});
    PickBuilds(filter.RandomTime, false, draw);
  }
  for (const BuildConfig* build : draw.picks) ids.push_back(build->BuildID);
}

const GamePlayBoxLibCfg* RandomBuildCtrl::DrawBox(uint32_t boxLibId) const {
  BattleContext& context = m_owner.Context();
  const auto& boxes = context.cfg->GamePlaySkill.GetBoxLibCfgList(boxLibId);
  OrderedList<const GamePlayBoxLibCfg*> drawn;
  if (boxes.Empty()) return nullptr;
  RandomUtil::RandomItem(
      context, boxes, 1, [](const GamePlayBoxLibCfg* box) { return box->Weight; },
      [](const GamePlayBoxLibCfg*) { return false; }, drawn, true);
  return drawn.Empty() ? nullptr : drawn[0];
}

// False when the filter asks for nothing.
bool RandomBuildCtrl::GatherBuilds(const BuildLibFilterData& filter, Builds& candidates) const {
  const BuildConfigMgr& cfg = m_owner.Context().cfg->Build;
  const auto& library = cfg.GetBuildLibraryCfgList(filter.LibID);
  if (filter.RandomTime == 0 || filter.LibID == 0 || library.Empty()) return false;
  for (const BuildLibraryConfig* row : library) {
    const auto& builds = cfg.GetBuildGroupCfgList(row->GroupID);
    if (builds.Empty()) {
      m_owner.Context().Report(ReportLevel::Fatal, Format("找不到词条组配置表，词条组ID：{0}", row->GroupID));
    }
    for (const BuildConfig* build : builds) {
      if (!candidates.Contains(build)) candidates.Add(build);
    }
  }
  return true;
}

void RandomBuildCtrl::RandomBuild(const BuildLibFilterData& filter, Builds& candidates,
                                  Conditions conditions) const {
  for (int32_t i = candidates.Count() - 1; i >= 0; --i) {
    const bool isWanted = filter.Quality == 0 || filter.Quality == candidates[i]->Quality;
    if (!CheckCondition(*candidates[i], conditions) || !isWanted) candidates.RemoveAt(i);
  }
}

// Keeps the best build of each group; the player's own random numbers decide between equals.
void RandomBuildCtrl::ExclusionGroupId(Builds& candidates) {
  Builds chosen;
  IdSet done;
  for (const BuildConfig* first : candidates) {
    if (!done.Add(first->GroupID)) continue;
    Builds best;
    for (const BuildConfig* build : candidates) {
      if (build->GroupID != first->GroupID) continue;
      if (!best.Empty() && build->Quality > best[0]->Quality) best.Clear();
      if (best.Empty() || build->Quality == best[0]->Quality) best.Add(build);
    }
    chosen.Add(best.Count() > 1 ? best[m_random.Next(0, best.Count())] : best[0]);
  }
  candidates = std::move(chosen);
}

void RandomBuildCtrl::DrawForPlants(uint32_t minimum, Draw& draw, List<uint32_t>& ids) {
  // A picked build counts at once; it may come again while the player can take more of it.
  const auto isPutBack = [&](const BuildConfig* build) {
    draw.picks.Add(build);
    return GetLearnAndTmeBuildCnt(build->BuildID, draw) < static_cast<int32_t>(build->MaxSelectCount);
  };
  for (const BattleBasePlantData& plant : m_owner.m_plantMgr->GetAllPickPlantBaseData()) {
    Builds own, picked;
    for (const BuildConfig* build : draw.candidates) {
      if (build->RelevanceID == static_cast<uint32_t>(plant.PlantId)) own.Add(build);
    }
    RandomUtil::RandomItem(
        m_owner.Context(), own, minimum, [&](const BuildConfig* build) { return GetBuildWeight(*build); },
        isPutBack, picked, true);
    for (const BuildConfig* build : picked) {
      if (GetLearnAndTmeBuildCnt(build->BuildID, draw) > static_cast<int32_t>(build->MaxSelectCount)) {
        draw.candidates.Remove(build);
        draw.picks.Remove(build);
      } else {
        ids.push_back(build->BuildID);
      }
    }
  }
}

void RandomBuildCtrl::PickBuilds(int32_t count, bool putBack, Draw& draw) {
  for (int32_t i = 0; i < count; ++i) {
    const BuildConfig* build = RandomUtil::RandomOneItem(
        m_random, draw.candidates, [&](const BuildConfig* each) { return GetBuildWeight(*each); });
    if (!build) continue;
    if (!putBack) draw.candidates.Remove(build);
    draw.picks.Add(build);
  }
}

int32_t RandomBuildCtrl::GetLearnAndTmeBuildCnt(uint32_t buildID, const Draw& draw) const {
  int32_t count = m_owner.m_affixDataMgr->GetAffixSelectTimes(buildID);
  for (const BuildConfig* build : draw.picks) count += build->BuildID == buildID;
  return count;
}

uint32_t RandomBuildCtrl::GetBuildWeight(const BuildConfig& build) const {
  int32_t weight = build.Weight + m_owner.Context().logic->GetCurProgress() * build.AddWeightByDay +
                   GetSelectedSkillCnt(build.BuildID) * build.AddWeightByNum;
  if (build.MaxWeight != 0) weight = std::min(weight, build.MaxWeight);
  return std::max(weight, 0);
}

bool RandomBuildCtrl::CheckCondition(const BuildConfig& build, Conditions conditions) const {
  const AffixDataMgr& affixes = *m_owner.m_affixDataMgr;
  if (affixes.GetReplaceBuild(build.BuildID) != build.BuildID) return false;
  if (m_owner.m_plantMgr->CheckBuildUnlock(build.RelevanceID, build.BuildID)) return false;
  if (!affixes.CheckReplaceBuildUnLock(build.BuildID, true)) return false;
  const bool isForGun = build.ActorType == static_cast<int32_t>(ActorEntityType::eGamePlayer);
  if (isForGun && build.GunFashionID != 0 && build.GunFashionID != m_owner.GetMainGunFashionId()) return false;
  if (conditions.isCondition && !IsOffered(build)) return false;
  for (const BuildConditionData& each : build.DependCondition) {
    if (Applies(each, build, conditions) && !Holds(each, build)) return false;
  }
  for (const BuildConditionData& each : build.ConflictCondition) {
    if (Applies(each, build, conditions) && Holds(each, build)) return false;
  }
  return true;
}

bool RandomBuildCtrl::IsOffered(const BuildConfig& build) const {
  const bool isForPlant = build.ActorType == static_cast<int32_t>(ActorEntityType::ePlant);
  if (build.Weight == 0) return false;
  if (build.RelevanceID != 0 && isForPlant && !m_owner.m_plantMgr->CheckGoIntoBattlePlant(build.RelevanceID)) {
    return false;
  }
  const int32_t taken = m_owner.m_affixDataMgr->GetAffixSelectTimes(build.BuildID);
  return taken < static_cast<int32_t>(build.MaxSelectCount) && !IsTooExpensive(build);
}

bool RandomBuildCtrl::IsTooExpensive(const BuildConfig& build) const {
  if (build.Price <= 0) return false;
  int32_t price = build.Price;
  for (uint32_t taken : m_selectedBuildIdList) {
    const BuildConfig* row = m_owner.Context().cfg->Build.GetBuildConfig(taken);
    if (row && row->GroupID == build.GroupID) price += row->Price;
  }
  return price > m_owner.Context().cfg->GamePlaySkill.GetBuildGroupMaxPriceCfg(build.GroupID);
}

bool RandomBuildCtrl::Applies(const BuildConditionData& condition, const BuildConfig& build,
                              Conditions conditions) {
  if (condition.Type == 0) return false;
  for (uint32_t removed : build.RemoveConditionType) {
    if (conditions.isRemoveCondition && removed == condition.Type) return false;
  }
  return conditions.isCondition || build.ForceConditionType == condition.Type;
}

bool RandomBuildCtrl::Holds(const BuildConditionData& condition, const BuildConfig& build) const {
  const int32_t param1 = condition.Param1, param2 = condition.Param2;
  const BattlePlantMgr& plants = *m_owner.m_plantMgr;
  const int32_t progress = m_owner.Context().logic->GetCurProgress();
  switch (condition.Type) {
    case 1: return m_owner.m_affixDataMgr->GetAffixSelectTimes(condition.Param1) >= param2;
    case 2: return plants.GetPlantMergeLv(param1) >= param2;
    case 3: return m_owner.CreateParam().mainGunSkillLevel >= condition.Param1;
    case 4: return m_owner.MaxNormalChapterId >= param1;
    case 5: return progress >= param1;
    case 6: return progress <= param1;
    case 7: {  // the plant fights, or the player has enough builds of plants
      const bool isFighting = plants.GetFightPlantCount(build.RelevanceID) > 0;
      if (param2 == 0) return param1 != 0 && isFighting;
      const int32_t taken = GetSelectedPlantBuildCnt();
      return taken > param2 || (taken < param2 && isFighting);
    }
    case 8: return param1 == 0 || m_owner.m_mapGridMgr->LockNum() < 1;
    case 10: return param1 != 0 && plants.GetLowMergeLvInAllPlant() > param1;
    case 11: {
      const PlayerEntity* hero = m_owner.MainPlayerEntity();
      if (!hero) return false;
      const bool isWeak = hero->Data->HpPercent() <= param2 * FP::EN4;
      return param1 == 1 ? isWeak : param1 == 0 && !isWeak;
    }
    default: return true;
  }
}

int32_t RandomBuildCtrl::GetSelectedPlantBuildCnt() const {
  int32_t count = 0;
  for (uint32_t taken : m_selectedBuildIdList) {
    const BuildConfig* row = m_owner.Context().cfg->Build.GetBuildConfig(taken);
    count += row && row->RelevanceID != 0;
  }
  return count;
}

}  // namespace BattleCore
