/*
 * Gives board cells their effects on plants, with one subclass for each kind of effect. Make picks
 * the class, Init places and shows the cell, and later calls tell it that the plant on it changed,
 * that a merge stage begins or that a layer is to go. The helping classes share one pattern: they
 * forget the former plant, ask PlantToHelp for a living one that may take the state, apply the
 * effect and keep that plant in m_activatePlant. Other cells' effects count too, because
 * PlantToHelp asks the grid manager whether the plant already has this state.
 */
#include "battle/board/map_grid_entity.h"

#include "battle/actor/plant_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/battle_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"

namespace BattleCore {
namespace {

// Ice. Each merge beside it takes off a layer.
class FrozenMapGridEntity : public MapGridEntity {
  using MapGridEntity::MapGridEntity;
  std::string name() const override { return "FrozenMapGridEntity"; }

  // With param 3, the first two calls return false and the third destroys the ice. The event goes
  // out before Destroy, while the visual still exists.
  bool RmvtGridState() override {
    --m_place.param;
    SendVisualEvent(EntityVisualEvent::LEVEL_MAP_FROZEN_STATE_CHANGE, Queueing::Flush);
    if (m_place.param != 0) return false;
    Destroy();
    return true;
  }
  // Left empty so that neither Init nor a change of plant marks the ice as an active cell.
  void PlantPlaceTriggerGridState() override {}
};

class AddBuffMapGridEntity : public MapGridEntity {
  using MapGridEntity::MapGridEntity;
  std::string name() const override { return "AddBuffMapGridEntity"; }

  void PlantPlaceTriggerGridState() override {
    MapGridEntity::PlantPlaceTriggerGridState();
    // Cleared before the search, so that an early return leaves no plant from an earlier call.
    m_activatePlant = nullptr;
    PlantEntity* plant = m_curStateCfg ? PlantToHelp() : nullptr;
    if (!plant) return;
    // The plant is passed as the caster of its own buff, as a cell is no actor.
    plant->BuffMgr->AddBuff(Param(), plant, BuffSource::None);
    m_activatePlant = plant;
  }
};

class AddSunMapGridEntity : public MapGridEntity {
  using MapGridEntity::MapGridEntity;
  std::string name() const override { return "AddSunMapGridEntity"; }

  // Pays once for each call. With Param values 10 and 5, a plant that has a SunPlantCfg brings 15
  // gold and another one 10.
  void MergeBeforeTriggerGridState() override {
    m_activatePlant = nullptr;
    PlantEntity* plant = m_curStateCfg ? PlantToHelp() : nullptr;
    if (!plant) return;
    int32_t gold = m_curStateCfg->Param[0];
    if (plant->SunPlantCfg()) gold += m_curStateCfg->Param[1];
    m_place.player.AddGold(gold, false);
    Context().logic->SendVisualRecord<VectorAddGoldParam>(
        EntityVisualEvent::LEVEL_POS_ADD_GOLD, [&](auto& record) {
          record = {m_place.player.PlayerID, transform.Position(), gold, false};
        });
    m_activatePlant = plant;
  }
};

class LevelUpMapGridEntity : public MapGridEntity {
  using MapGridEntity::MapGridEntity;
  std::string name() const override { return "LevelUpMapGridEntity"; }

  void MergeBeforeTriggerGridState() override {
    m_activatePlant = nullptr;
    PlantEntity* plant = m_curStateCfg ? PlantToHelp() : nullptr;
    // Keeps what UpPlantLv returns, not the plant that was passed in. At the highest level nothing
    // is raised and m_activatePlant stays null.
    if (plant && !plant->IsMaxLv()) m_activatePlant = m_place.player.m_plantMgr->UpPlantLv(*plant, Param());
  }
};

}  // namespace

std::unique_ptr<MapGridEntity> MapGridEntity::Make(const Place& place) {
  switch (place.state) {
    case MapGridState::Frozen: return std::make_unique<FrozenMapGridEntity>(place);
    // These three share a class because they differ just in the buff id that Param holds.
    case MapGridState::Atk:
    case MapGridState::AtkSpeed:
    case MapGridState::Critical: return std::make_unique<AddBuffMapGridEntity>(place);
    case MapGridState::AddSun: return std::make_unique<AddSunMapGridEntity>(place);
    case MapGridState::LevelUp: return std::make_unique<LevelUpMapGridEntity>(place);
    default: return std::make_unique<MapGridEntity>(place);
  }
}

MapGridEntity::MapGridEntity(const Place& place)
    : Entity(place.player.Context()),
      m_place(place),
      m_curStateCfg(Context().cfg->Battle.GetMapGridStateConfig(static_cast<uint32_t>(place.state))) {}

// Must be called after construction, not from the constructor: the virtual call at the end would
// not reach the subclass there. The position is set before the visual is made.
void MapGridEntity::Init() {
  TSVector pos = Context().logic->GetMapInfo().GridIdxToWorldPos(GridIdx(), m_place.player.FlipY);
  pos.y = 0;
  transform.SetInitPos(pos, transform.Forward());
  CreateVisual();
  PlantPlaceTriggerGridState();
}

void MapGridEntity::Destroy() {
  // Makes a second call harmless, so the visual is destroyed once.
  if (std::exchange(m_isDestroyed, true)) return;
  DestoryVisual();
  m_activatePlant = nullptr;
}

bool MapGridEntity::RmvtGridState() {
  Destroy();
  return true;
}

void MapGridEntity::PlantPlaceTriggerGridState() {
  const PlantEntity* plant = PlantHere();
  // Tells whether a living plant stands here, even if that plant may not take the state.
  // ActivatePlant answers the narrower question.
  m_activateGrid = plant && !plant->IsDied();
  SendVisualEvent(EntityVisualEvent::LEVEL_MAP_ACTIVE_GRID_STATE_CHANGE, m_activateGrid, Queueing::Flush);
}

PlantEntity* MapGridEntity::PlantHere() const {
  return m_place.player.m_plantMgr->GetPlantEntityByGridIdx(GridIdx());
}

PlantEntity* MapGridEntity::PlantToHelp() const {
  PlantEntity* plant = PlantHere();
  // The null test has to come first, since CheckCanStack takes a reference.
  return plant && !plant->IsDied() && CheckCanStack(*plant) ? plant : nullptr;
}

// A plant that covers several cells with the same state gets it only once, unless the table allows more.
bool MapGridEntity::CheckCanStack(const PlantEntity& plant) const {
  // CanStack 1 skips the question to the manager. Without a row in the table, the manager's answer
  // decides.
  return (m_curStateCfg && m_curStateCfg->CanStack == 1) ||
         !m_place.player.m_mapGridMgr->CheckGridStateActivateByAtcor(GridState(), plant);
}

}  // namespace BattleCore
