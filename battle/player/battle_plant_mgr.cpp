/*
 * Makes, moves, replaces and destroys the plants of one player and keeps the board's cells, the
 * plant list and the damage records in step with them. CreatePlant makes the actor, whose creation
 * event enters it in the list, and then links its cells. Death and destruction both end in
 * RemovePlant, which undoes the links and the entry. A change of level or kind makes a new actor
 * through Replace, so pointers to the old plant are of no use afterwards. Damage is recorded by
 * kind of plant and outlives the single plants.
 */
#include "battle/player/battle_plant_mgr.h"

#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/plant_entity.h"
#include "battle/actor/skill_attr_cmpt.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_star_mission_mgr.h"
#include "battle/player/game_play_skill_ctrl.h"
#include "battle/player/grid_effect_data_mgr.h"
#include "battle/player/player_manager.h"
#include "battle/record/run_data.h"

namespace BattleCore {

BattlePlantMgr::BattlePlantMgr(BattlePlayer& ownPlayer) : m_ownPlayer(ownPlayer) {
  ActorEntityMgr& actors = *ownPlayer.Context().actorMgr;
  actors.OnActorCreate.Add<&BattlePlantMgr::OnActorCreate>(this);
  actors.OnActorDieAction.Add<&BattlePlantMgr::OnActorDied>(this);
  actors.OnActorDestroy.Add<&BattlePlantMgr::OnActorDestroy>(this);
  // Saved records of the same kind end up in one entry, because RunDataOf finds the entry that an
  // earlier one made.
  for (const PlantRunData& saved : ownPlayer.CreateParam().PlantRunData) {
    AddDamages(RunDataOf(saved.PlantID).DamageDataList, saved.DamageDataList);
  }
  ownPlayer.Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_PLNAT_DMG_CHG, Queueing::Merge);
}

void BattlePlantMgr::Destroy() {
  // The handlers go first, so that destroying the plants below doesn't call back into this
  // manager. DestroyPlant does the removal itself.
  ActorEntityMgr& actors = *m_ownPlayer.Context().actorMgr;
  actors.OnActorCreate.Remove<&BattlePlantMgr::OnActorCreate>(this);
  actors.OnActorDieAction.Remove<&BattlePlantMgr::OnActorDied>(this);
  actors.OnActorDestroy.Remove<&BattlePlantMgr::OnActorDestroy>(this);
  // DestroyPlant takes the plant off this same list, so the walk starts at the end, where a
  // removal doesn't shift the plants still to come.
  m_plantEntityList.ForEachFromLast([&](PlantEntity* plant) { DestroyPlant(*plant); });
  m_plantEntityList.Clear();
}

void BattlePlantMgr::InitPlantOnMapGrid() {
  for (const BattleGridPlantData& saved : m_ownPlayer.CreateParam().GridPlantData) {
    const int32_t cell = saved.GridIdx;
    // The saved actor id is used again, so the plant keeps its identity. Hit points and swallow
    // count are passed on too, unlike in Replace.
    CreatePlant({saved.PlantId, saved.MergeLevel, cell, saved.ActorID, saved.ResidueHp, saved.SwallowNum});
    if (CheckHasFormula(saved.PlantId)) m_shownHybrids.Add(saved.PlantId);
  }
  m_ownPlayer.SendVisualEvent(EntityVisualEvent::LEVEL_INIT_PLANT_FIN);
}

void BattlePlantMgr::InitFightPlanPlantOnMapGrid() {
  const BattleLevelLogic& logic = *m_ownPlayer.Context().logic;
  // The plan is laid out just once, in the first stage; a player who was revived doesn't get it
  // again.
  if (!logic.HasFightPlan() || !logic.CurIsFirstStage() || m_ownPlayer.HasRelive()) return;
  const BattlePlantCfgMgr& cfg = m_ownPlayer.Context().cfg->Plant;
  for (const BattleFightPlanPosData& each : m_ownPlayer.CreateParam().FightPlanPosData) {
    const PlantConfig* plant = m_ownPlayer.PlannedHybrid(each);
    RowList<PlantHybridUpLevelConfig> levels;
    // A hybrid is placed only when there are level rows for the level its player has. The rows
    // themselves aren't needed here. It starts at merge level 1 with a new id and all hit points.
    if (plant &&
        cfg.GetAllHybridUpLevelConfigByPlantId(plant->PlantID, GetHybridPlantLevel(plant->PlantID), levels)) {
      CreatePlant({.plantID = each.ItemID, .mergeLv = 1, .gridIdx = each.GridIdx});
    }
  }
}

// The place of a plant: the middle of the cells that it covers, as its player sees them.
TSVector BattlePlantMgr::PlantPos(int32_t plantID, int32_t gridIdx) const {
  BattleContext& context = m_ownPlayer.Context();
  const MapInfo& map = context.logic->GetMapInfo();
  const GridGraphData shape(context.cfg->Plant.GetItemGraphData(plantID), context.reporter);
  const TSVector2 cell = map.GetGridSize();
  TSVector pos = map.GridIdxToWorldPos(gridIdx, false);
  // The position starts at the middle of the first cell and moves to the middle of the whole
  // shape. With cells of size 1, a shape 2 wide moves by 2 * 0.5 - 0.5 = 0.5, and one that is 1
  // wide stays.
  pos.x += shape.W * cell.x * FP::Half - cell.x * FP::Half;
  pos.z += shape.H * cell.y * FP::Half - cell.y * FP::Half;
  const PlantConfig* plant = context.cfg->Plant.GetPlantCfg(plantID);
  const ModelConfig* model = plant ? context.cfg->Model.GetModelConfig(plant->ModelID) : nullptr;
  if (model) pos.z -= model->CapsuleHeight * FP::Half;
  // The flip comes last so that the shifts above are mirrored with the position. Flipped earlier,
  // a wide plant would be shifted away from its cells.
  return map.PosToFlip(pos, m_ownPlayer.FlipX, m_ownPlayer.FlipY);
}

void BattlePlantMgr::LinkCells(PlantEntity& plant) {
  OrderedList<int32_t> cells;
  // Reads the cell from the plant itself, so the plant's grid index must be set before this is
  // called. Cells without grid data are skipped.
  m_ownPlayer.m_mergeMgr->GetItemOccupyGrid(plant.GridIdx(), plant.GraphData(), cells);
  for (int32_t cell : cells) {
    if (BattleMapGridData* data = m_ownPlayer.m_mapGridMgr->GetGridDataByGridIdx(cell)) data->SetLinkPlant(&plant);
  }
}

PlantEntity* BattlePlantMgr::CreatePlant(const NewPlant& wanted) {
  BattleContext& context = m_ownPlayer.Context();
  const PlantConfig* row = context.cfg->Plant.GetPlantCfg(wanted.plantID);
  if (!row) return nullptr;
  PlantCreateParam param;
  param.m_plantID = wanted.plantID;
  param.m_mergeLv = wanted.mergeLv;
  param.m_gridIdx = wanted.gridIdx;
  param.m_residueHp = wanted.residueHp;
  param.m_swallowNum = wanted.swallowNum;
  const auto* swallow =
      context.cfg->Plant.GetSpPlantCfg(wanted.plantID, wanted.mergeLv, SpPlantFuncType::SP_PLANT_SWALLOW);
  // A count of 0 means that none was given, so a special plant with a swallow row gets the number
  // of that row. Any other count, such as a saved one, is kept.
  if (param.m_swallowNum == 0 && row->IsSpecialPlant == 1 && swallow) param.m_swallowNum = swallow->FuncParam;

  auto data = ActorEntityCreateData::CreatePlantCreateData(std::move(param), m_ownPlayer.Side(), m_ownPlayer);
  data.SetBornPos(PlantPos(wanted.plantID, wanted.gridIdx), TSVector::forward);
  // OnActorCreate adds the plant to the list, but the cells are linked further down, so handlers
  // of that event can't yet find the plant by its cells.
  auto* plant = dynamic_cast<PlantEntity*>(context.actorMgr->CreateActorEntity(std::move(data), wanted.actorID));
  if (plant) {
    plant->SetPlantConfig();
    plant->FlushVisualEvent();
    plant->SendStateEvent(ActorStateEvent::Actor_EnterAppear);
    LinkCells(*plant);
  }
  m_ownPlayer.SendVisualEvent(EntityVisualEvent::LEVEL_MAP_GRID_CHG);
  return plant;
}

bool BattlePlantMgr::DestroyPlant(PlantEntity& plant) {
  if (plant.IsDestroyed()) return false;
  // The plant leaves list and cells before the actor is destroyed, so whoever hears of its
  // destruction finds the board without it.
  RemovePlant(plant);
  m_ownPlayer.Context().actorMgr->DestroyActor(plant);
  return true;
}

void BattlePlantMgr::RemovePlant(PlantEntity& plant) {
  // This can run more than once for a plant: when it dies and again when its actor is destroyed.
  // Links are cleared by actor id, so cells that a newer plant has taken over stay linked to that
  // one.
  m_ownPlayer.m_mapGridMgr->ClearLinkPlantEntity(plant.ActorID);
  m_plantEntityList.Remove(&plant);
  // Told after the list has shrunk, so that those who count the plants get the new number.
  m_ownPlayer.m_gpSkillCtrl->PlayerPlantEntityCntChg(nullptr);
  m_ownPlayer.Context().playerMgr->OnPlayerPlantEntityCntChg(m_ownPlayer, nullptr);
  m_ownPlayer.Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_PLANT_ENTITY_CNT_CHG, ActorRef(plant),
                                               Queueing::Merge);
}

void BattlePlantMgr::PlantMoveToTargetIdx(PlantEntity& plant, int32_t gridIdx) {
  plant.transform.SetPosition(PlantPos(plant.PlantID(), gridIdx));
  // LinkCells below reads this index; set later, it would link the old cells again. The old links
  // are cleared in between, since the new cells may not cover all of them.
  plant.PlantCreateData().m_gridIdx = gridIdx;
  m_ownPlayer.m_mapGridMgr->ClearLinkPlantEntity(plant.ActorID);
  LinkCells(plant);
  m_ownPlayer.SendVisualEvent(EntityVisualEvent::LEVEL_MAP_GRID_CHG);
}

// The new plant helps its neighbours and is helped by them, as one that was placed by hand.
PlantEntity* BattlePlantMgr::Replace(PlantEntity& plant, int32_t plantID, int32_t mergeLv) {
  // The new plant is made first, while the old one can still tell its cell, and takes over the
  // links. DestroyPlant then clears only those that still carry the old id. Hit points and swallow
  // count aren't passed on, so both start afresh. The old plant goes even when the new one
  // couldn't be made.
  PlantEntity* made = CreatePlant({.plantID = plantID, .mergeLv = mergeLv, .gridIdx = plant.GridIdx()});
  DestroyPlant(plant);
  if (made) m_ownPlayer.m_gridEffectDataMgr->OnPutItem(made->ActorID);
  return made;
}

PlantEntity* BattlePlantMgr::UpPlantLv(PlantEntity& plant, int32_t upLevel,
                                       OrderedList<RandomPlantUpLvData>* raised) {
  // Id and old level are noted before Replace, which destroys `plant`. A plant at level 2 raised
  // by 1 is noted as 2 and 1, and the mission hears of level 3.
  if (raised) raised->Add({plant.PlantID(), plant.MergeLv(), upLevel});
  const int32_t level = plant.MergeLv() + upLevel;
  PlantEntity* made = Replace(plant, plant.PlantID(), level);
  m_ownPlayer.m_starMissionDataMgr->UpdateMission(StarMissionType::MergePlant, level);
  m_ownPlayer.m_mergeMgr->SendMergeSucc(0, made);
  return made;
}

PlantEntity* BattlePlantMgr::DownPlantLv(PlantEntity& plant, int32_t newLv) {
  return Replace(plant, plant.PlantID(), newLv);
}

PlantEntity* BattlePlantMgr::ChangePlantToNewPlant(PlantEntity& plant, int32_t newPlantID) {
  const PlantConfig* row = m_ownPlayer.Context().cfg->Plant.GetPlantCfg(newPlantID);
  // On this way out the old plant stays on the board untouched.
  if (!row || row->GridCnt != 1) return nullptr;
  // A universal plant starts at merge level 1; other kinds keep the level, so a plant at level 3
  // becomes another one at level 3.
  return Replace(plant, newPlantID, row->PlantType == BattlePlantType::UNIVERSAL_PLANT_TYPE ? 1 : plant.MergeLv());
}

void BattlePlantMgr::RandomUpPlant(int32_t count, int32_t upLevel, int32_t plantID,
                                   OrderedList<RandomPlantUpLvData>* raised) {
  // Raising replaces plants and so changes the plant list; the walk over it must be finished
  // before the first one rises. New plants don't get in here, so none rises twice.
  OrderedList<PlantEntity*> candidates;
  for (PlantEntity* plant : m_plantEntityList) {
    if (!plant->IsMaxLv() && (plantID < 1 || plant->PlantID() == plantID)) candidates.Add(plant);
  }
  // With three candidates and a count of 3 or more all rise in board order and nothing is drawn;
  // with a count of 2 there are two draws.
  if (count >= candidates.Count()) {
    for (PlantEntity* plant : candidates) UpPlantLv(*plant, upLevel, raised);
    return;
  }
  for (int32_t i = 0; i < count; ++i) {
    const int32_t picked = m_ownPlayer.Context().Next(0, candidates.Count());
    UpPlantLv(*candidates[picked], upLevel, raised);
    // The picked plant is destroyed by now, so its pointer must go before the next draw.
    candidates.RemoveAt(picked);
  }
}

void BattlePlantMgr::TriggerStartFunc() {
  for (PlantEntity* plant : m_plantEntityList) TriggerPlantFunc(*plant);
}

void BattlePlantMgr::TriggerPlantFunc(PlantEntity& plant) {
  const BattleSpPlantMergeCfg* sun = plant.IsDied() ? nullptr : plant.SunPlantCfg();
  if (!sun) return;
  int32_t gold = sun->FuncParam;
  // Without a main player entity the plant pays its plain amount and the addition isn't asked for.
  if (m_ownPlayer.MainPlayerEntity()) {
    FP addition;
    plant.ImpactSkillAttr(ActorAttrDataType::SunAddition, addition, 0, 0);
    // The fraction is dropped: 25 gold with an addition of 0.5 gives 37.5 and pays 37.
    gold = (gold * (1 + addition)).AsInt();
  }
  m_ownPlayer.AddGold(gold, false);
  m_ownPlayer.Context().logic->SendVisualRecord<PlayerPlantAddGoldParam>(
      EntityVisualEvent::LEVEL_PLAYER_PLANT_ADD_GOLD, [&](auto& record) {
        record = {m_ownPlayer.PlayerID, plant.ActorID, gold};
      });
}

PlantEntity* BattlePlantMgr::OwnPlant(ActorEntity& actor) const {
  // Gives null for plants of other players and for actors that aren't plants, so the handlers can
  // pass in whatever the actor manager reports.
  return actor.OwnPlayer == &m_ownPlayer ? dynamic_cast<PlantEntity*>(&actor) : nullptr;
}

void BattlePlantMgr::OnActorCreate(ActorEntity& actor) {
  PlantEntity* plant = OwnPlant(actor);
  if (!plant) return;
  m_plantEntityList.Add(plant);
  m_ownPlayer.m_starMissionDataMgr->UpdateMission(StarMissionType::UsePlant, 0);
  // RemovePlant leaves this set alone, so a hybrid stays among the shown ones after it has left
  // the board.
  if (CheckHasFormula(plant->PlantID())) m_shownHybrids.Add(plant->PlantID());
  BattleLevelLogic& logic = *m_ownPlayer.Context().logic;
  logic.SendVisualEvent(EntityVisualEvent::LEVEL_PLANT_ENTITY_CNT_CHG, ActorRef(plant), Queueing::Merge);
  logic.SendVisualEvent(EntityVisualEvent::DEBUG_BATTLE_PLANT_ENTITY_CNT_CHG, m_ownPlayer.PlayerID,
                        Queueing::Merge);
}

void BattlePlantMgr::OnActorDied(ActorEntity& actor) {
  // A dead plant leaves list and cells at once, though its actor may exist until it is destroyed.
  if (PlantEntity* plant = OwnPlant(actor)) RemovePlant(*plant);
}

void BattlePlantMgr::OnActorDestroy(ActorEntity& actor) {
  PlantEntity* plant = OwnPlant(actor);
  if (!plant) return;
  RemovePlant(*plant);
  m_ownPlayer.Context().logic->SendVisualEvent(EntityVisualEvent::DEBUG_BATTLE_PLANT_ENTITY_CNT_CHG,
                                               m_ownPlayer.PlayerID, Queueing::Merge);
}

PlantRunData& BattlePlantMgr::RunDataOf(int32_t plantID) {
  for (PlantRunData& each : m_listPlantRunData) {
    if (each.PlantID == plantID) return each;
  }
  // A new kind goes to the end, which keeps the list in order of first use. The reference holds
  // until the next kind is added.
  PlantRunData& made = m_listPlantRunData.emplace_back();
  made.PlantID = plantID;
  return made;
}

void BattlePlantMgr::RecordPlantDamage(int32_t plantID, const DamageInfo& damage, int32_t monsterType) {
  SetDamageData(RunDataOf(plantID).DamageDataList, damage.WithShields(), monsterType);
  m_ownPlayer.Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_PLNAT_DMG_CHG, Queueing::Merge);
}

}  // namespace BattleCore
