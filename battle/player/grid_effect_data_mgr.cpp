/*
 * Keeps track of which plants on a player's board give effects to which others. Area effects are
 * linked three ways, by source, by target and by cell, and these maps have to change together;
 * OnPutItem adds links for a new plant, and the kill and destroy events of the actor manager take
 * them away. Full effects work without cells: plants of one magic type get attribute stacks
 * according to how many giver plants are in the fight.
 */
#include "battle/player/grid_effect_data_mgr.h"

#include "base/format.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/config/battle_config_mgr.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/perk/perk_attributes.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"

namespace BattleCore {
namespace {

constexpr int32_t kWholeBoard = -1;
constexpr uint32_t kPlantsAround = 1, kThePlantItself = 2;  // BattleGridEffectCfg::TargetType

template <class Link>
void DropLinksOf(uint32_t sourceId, OrderedList<Link>& links) {
  // Backwards, so that RemoveAt doesn't move entries still to be visited.
  for (int32_t i = links.Count() - 1; i >= 0; --i) {
    if (links[i].SourceActorId == sourceId) links.RemoveAt(i);
  }
}

}  // namespace

bool MeetsTrigger(const BattleGridEffectCfg& effect, const PlantEntity& plant) {
  // For types 1 to 3 a parameter of 0 matches no plant, not even one whose own value is 0.
  const auto wanted = static_cast<uint32_t>(effect.TriggerParam[0]);
  switch (effect.TriggerType) {
    case 0: return true;
    case 1: return wanted != 0 && plant.GetPlantMagicType() == wanted;
    case 2: return wanted != 0 && plant.GetPlantDamageType() == wanted;
    case 3: return wanted != 0 && plant.ActorConfigId() == wanted;
    default: return false;
  }
}

GridEffectDataMgr::GridEffectDataMgr(BattlePlayer& owner) : m_owner(owner) {
  ActorEntityMgr& actors = *owner.Context().actorMgr;
  actors.OnActorDestroy.Add<&GridEffectDataMgr::OnActorDestroy>(this);
  actors.OnActorKillAction.Add<&GridEffectDataMgr::OnActorKill>(this);
}

// Must run while the actor manager still exists and before this object goes, since the events hold
// a pointer to it.
void GridEffectDataMgr::Destroy() {
  ActorEntityMgr& actors = *m_owner.Context().actorMgr;
  actors.OnActorDestroy.Remove<&GridEffectDataMgr::OnActorDestroy>(this);
  actors.OnActorKillAction.Remove<&GridEffectDataMgr::OnActorKill>(this);
}

// Stores the effect only after its config rows are found, so a bad id is reported and leaves
// nothing behind. Plants of this kind already on the board give it at once; later ones do so
// through OnPutItem.
void GridEffectDataMgr::AddEffectFunc(int32_t plantId, int32_t graphAreaId, uint32_t effectId) {
  BattleContext& context = m_owner.Context();
  auto effect = std::make_unique<GridEffectFuncData>();
  effect->ownerPlantId = plantId;
  effect->EffectCfg = context.cfg->Plant.GetGridEffectCfg(effectId);
  if (!effect->EffectCfg) {
    return context.Report(ReportLevel::Error,
                          Format("添加格式效果配置有误. plantId:{0}. effectId:{1}", plantId, effectId));
  }
  if (graphAreaId != kWholeBoard) {
    effect->AreaCfg = context.cfg->Plant.GetGridAreaCfg(graphAreaId);
    if (!effect->AreaCfg) {
      return context.Report(ReportLevel::Error, Format("添加格式效果,范围配置表有误. plantId:{0}. graphAreaId:{1}",
                                                       plantId, graphAreaId));
    }
    effect->AreaGraphData = GridGraphData(effect->AreaCfg->GraphData, context.reporter);
    // Has to follow the assignment above, which replaces the whole object.
    effect->AreaGraphData.ExtraStartIndex = effect->AreaCfg->LinkGraphStartIdx;
  }
  // Links keep the address of the effect, which stays put on the heap while m_allEffects grows.
  const GridEffectFuncData& added = *m_allEffects.emplace_back(std::move(effect));
  for (PlantEntity* plant : m_owner.m_plantMgr->GetAllPlantEntityList()) {
    if (plant->PlantID() == plantId) ProcessOnePlantEffect(added, *plant, true);
  }
}

OrderedList<const GridEffectFuncData*> GridEffectDataMgr::GetGridEffectByCurPlantId(int32_t plantId) const {
  OrderedList<const GridEffectFuncData*> effects;
  for (const auto& effect : m_allEffects) {
    if (effect->ownerPlantId == plantId) effects.Add(effect.get());
  }
  return effects;
}

const OrderedList<GridEffectTargetItemLinkData>& GridEffectDataMgr::GetTargetItemLinkDataList(
    uint32_t actorId) const {
  static const OrderedList<GridEffectTargetItemLinkData> kNone;
  const auto* links = m_targetToLinkData.Find(actorId);
  return links ? *links : kNone;
}

OrderedList<int32_t> GridEffectDataMgr::AreaCells(const GridEffectFuncData& effect, int32_t gridIdx) const {
  OrderedList<int32_t> cells;
  if (effect.AreaCfg) {
    m_owner.m_mergeMgr->GetItemRoundGraphOccupyGrid(gridIdx, effect.AreaGraphData, cells);
  } else {
    const int32_t count = m_owner.Context().logic->GetMapInfo().GetAllBattleZoneGridCnt();
    for (int32_t cell = 0; cell < count; ++cell) cells.Add(cell);
  }
  return cells;
}

// Finds the targets of one effect of one plant and enters them in both directions, from the source
// and from the target. A null AreaCfg stands for the whole board.
void GridEffectDataMgr::ProcessOnePlantEffect(const GridEffectFuncData& effect, PlantEntity& source,
                                              bool recordGrid) {
  OrderedList<int32_t> cells;
  OrderedList<uint32_t> targets;
  for (int32_t cell : AreaCells(effect, source.GridIdx())) {
    const PlantEntity* plant = m_owner.m_plantMgr->GetPlantEntityByGridIdx(cell);
    if (plant == &source) continue;
    // Noted even when the cell is empty or its plant doesn't fit, because the next plant put there
    // may.
    cells.Add(cell);
    if (!plant || effect.EffectCfg->TargetType != kPlantsAround || !MeetsTrigger(*effect.EffectCfg, *plant))
      continue;
    // A plant that covers several cells of the area counts once.
    if (!targets.Contains(plant->ActorID)) targets.Add(plant->ActorID);
  }
  // The source is taken without MeetsTrigger: a whole-board effect for magic type 3 reaches its
  // giver even if that has another type.
  if (!effect.AreaCfg || effect.EffectCfg->TargetType == kThePlantItself) targets.Add(source.ActorID);

  SourceLink* link = FindSourceLink(source.ActorID, effect);
  if (!link) {
    recordGrid = true;
    auto& links = m_sourceToLinkData[source.ActorID];
    links.Add({&effect, {}, {}});
    link = &links[links.Count() - 1];
  }
  link->TargetItemActorIds = targets;
  if (recordGrid) {
    link->TargetGridIdxs = cells;
    for (int32_t cell : cells) m_targetGridToLinkData[cell].Add({source.ActorID, &effect});
  }
  // Comes last, because AddTarget makes each plant process its effects at once and the links
  // should be complete by then.
  for (uint32_t target : targets) AddTarget(effect, source.ActorID, target);
}

void GridEffectDataMgr::AddTarget(const GridEffectFuncData& effect, uint32_t sourceId, uint32_t targetId) {
  m_targetToLinkData[targetId].Add({sourceId, &effect});
  ReApply(targetId);
}

void GridEffectDataMgr::ReApply(uint32_t actorId) const {
  if (PlantEntity* plant = m_owner.m_plantMgr->GetPlantByActorID(actorId)) plant->ProcessGridEffect();
}

GridEffectDataMgr::SourceLink* GridEffectDataMgr::FindSourceLink(uint32_t sourceId,
                                                                 const GridEffectFuncData& effect) {
  OrderedList<SourceLink>* links = m_sourceToLinkData.Find(sourceId);
  if (!links) return nullptr;
  for (SourceLink& link : *links) {
    // Compared by address: the same config registered twice makes two effects with separate links.
    if (link.EffectData == &effect) return &link;
  }
  return nullptr;
}

// A new plant gives what plants of its kind give, and gets what reaches its cells.
void GridEffectDataMgr::OnPutItem(uint32_t actorId) {
  PlantEntity* plant = m_owner.m_plantMgr->GetPlantByActorID(actorId);
  if (!plant) return;
  for (const GridEffectFuncData* effect : GetGridEffectByCurPlantId(plant->PlantID())) {
    ProcessOnePlantEffect(*effect, *plant, true);
  }
  OrderedList<int32_t> cells;
  m_owner.m_mergeMgr->GetItemOccupyGrid(plant->GridIdx(), plant->GraphData(), cells);
  for (int32_t cell : cells) {
    // Several cells of the plant may lead to the same effect; ReCheckGridEffect skips a target
    // that is already listed.
    for (const GridLink& link : m_targetGridToLinkData.Get(cell)) ReCheckGridEffect(link, *plant);
  }
}

void GridEffectDataMgr::ReCheckGridEffect(const GridLink& link, PlantEntity& put) {
  const GridEffectFuncData& effect = *link.EffectData;
  SourceLink* source = FindSourceLink(link.SourceActorId, effect);
  if (!source) {
    PlantEntity* plant = m_owner.m_plantMgr->GetPlantByActorID(link.SourceActorId);
    if (plant) ProcessOnePlantEffect(effect, *plant, false);
    return;
  }
  // An effect on the giver itself gains no target from a new neighbour.
  if (effect.EffectCfg->TargetType != kPlantsAround || source->TargetItemActorIds.Contains(put.ActorID)) return;
  if (!MeetsTrigger(*effect.EffectCfg, put)) return;
  source->TargetItemActorIds.Add(put.ActorID);
  AddTarget(effect, link.SourceActorId, put.ActorID);
}

// A killed plant loses its links at once; if its destruction is reported later, that pass finds no
// links left.
void GridEffectDataMgr::OnActorKill(ActorRef, ActorEntity& victim) { OnActorDestroy(victim); }

void GridEffectDataMgr::OnActorDestroy(ActorEntity& actor) {
  const auto* plant = dynamic_cast<PlantEntity*>(&actor);
  // The events come for all actors, so plants of other players are passed over.
  if (!plant || plant->OwnPlayer != &m_owner) return;
  // Giving is undone first: this also clears an effect the plant has on itself, so RemoveTarget
  // meets only links from others.
  RemoveSource(plant->ActorID);
  RemoveTarget(plant->ActorID);
  RemoveFromFullEffects(*plant);
}

void GridEffectDataMgr::RemoveSource(uint32_t actorId) {
  const OrderedList<SourceLink> links = m_sourceToLinkData.Get(actorId);
  for (const SourceLink& link : links) {
    for (uint32_t target : link.TargetItemActorIds) {
      // Drops the links of all effects from this source before the target processes its effects
      // again, so that they no longer count.
      DropLinksOf(actorId, m_targetToLinkData[target]);
      ReApply(target);
    }
    for (int32_t cell : link.TargetGridIdxs) DropLinksOf(actorId, m_targetGridToLinkData[cell]);
  }
  m_sourceToLinkData.Remove(actorId);
}

void GridEffectDataMgr::RemoveTarget(uint32_t actorId) {
  for (const GridEffectTargetItemLinkData& link : m_targetToLinkData.Get(actorId)) {
    SourceLink* source = FindSourceLink(link.SourceActorId, *link.EffectData);
    if (source) source->TargetItemActorIds.Remove(actorId);
  }
  if (m_targetToLinkData.Remove(actorId)) ReApply(actorId);
}

// An effect id is taken once; a repeat changes nothing. A new effect starts with 0 active and
// touches no plant until one is processed or removed.
void GridEffectDataMgr::AddNewFullEffect(const GridFullEffectFuncData& effect) {
  for (const auto& each : m_allFullEffects) {
    if (each->onlyEffectID == effect.onlyEffectID) return;
  }
  m_allFullEffects.push_back(std::make_unique<FullEffect>(FullEffect{effect, 0, {}}));
}

void GridEffectDataMgr::ProcessFullPlantEffect(PlantEntity& plant) {
  for (const auto& effect : m_allFullEffects) {
    if (plant.PlantID() == effect->ownerPlantId) {
      // A giver may change the number for all plants, itself included; any other plant needs only
      // its own stacks.
      TargetEffect(*effect, nullptr);
    } else if (static_cast<int32_t>(plant.GetPlantMagicType()) == effect->MagicTargetType) {
      TargetEffect(*effect, &plant);
    }
  }
}

void GridEffectDataMgr::RemoveFromFullEffects(const PlantEntity& plant) {
  for (const auto& effect : m_allFullEffects) {
    effect->possessEffectDatas.Remove(plant.ActorID);
    if (plant.PlantID() == effect->ownerPlantId) TargetEffect(*effect, nullptr);
  }
}

// Updates an effect for the plant `only`, or for all plants when it is null.
void GridEffectDataMgr::TargetEffect(FullEffect& effect, PlantEntity* only) {
  const int32_t givers = m_owner.m_plantMgr->GetFightPlantCount(effect.ownerPlantId);
  // One stack per giver up to the cap: 5 givers with a maximum of 3 give 3. The old number is kept
  // to work out the difference.
  const int32_t before = std::exchange(effect.curActiveNum, std::min(effect.maxActiveNum, givers));
  if (before == 0 && effect.curActiveNum == 0) return;
  if (only) return UpdateStacks(effect, *only, before);
  for (PlantEntity* plant : m_owner.m_plantMgr->GetAllPlantEntityList()) UpdateStacks(effect, *plant, before);
}

void GridEffectDataMgr::UpdateStacks(FullEffect& effect, PlantEntity& plant, int32_t before) {
  if (static_cast<int32_t>(plant.GetPlantMagicType()) != effect.MagicTargetType) return;
  const int32_t* has = effect.possessEffectDatas.Find(plant.ActorID);
  // Known plants get the difference, new ones everything: going from 1 to 2 active adds 1 to a
  // plant that has an entry and 2 to one without.
  const int32_t change = effect.curActiveNum - (has ? before : 0);
  const bool isFull = has && *has == effect.curActiveNum && *has == effect.maxActiveNum;
  if (change == 0 || isFull) return;
  const int32_t stacks = (has ? *has : 0) + change;
  ChangeStacks(effect, plant, change);
  if (stacks < 1) {
    // Without the entry the plant counts as new next time and gets the full number again.
    effect.possessEffectDatas.Remove(plant.ActorID);
  } else {
    effect.possessEffectDatas[plant.ActorID] = stacks;
  }
}

void GridEffectDataMgr::ChangeStacks(const FullEffect& effect, PlantEntity& plant, int32_t change) const {
  const AttrLibrary& library = m_owner.Context().cfg->Attr.GetCommAttrLibCfg(effect.AttrLibraryID);
  // At most one of the two loops runs: a change of 2 adds the library twice, one of -2 removes it
  // twice.
  for (int32_t i = 0; i < change; ++i) AddLibrary(*plant.SkillAttr, library);
  for (int32_t i = 0; i > change; --i) RemoveLibrary(*plant.SkillAttr, library);
  // Views hear of gains only, and only if the library holds something.
  if (library.Empty() || change < 0) return;
  m_owner.Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_ITEM_FUNC_EFF_TRG, plant.ActorID);
}

}  // namespace BattleCore
