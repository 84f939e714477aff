// The state of a board cell: ice that keeps it cold, or something good for the plant on it.
#pragma once

#include <memory>

#include "battle/config/board.h"
#include "battle/entity/entity.h"

namespace BattleCore {

class BattleMapGridMgr;
class BattlePlayer;
class PlantEntity;

// Also the id of its MapGridStateConfig. Others may have a row too: they only look different.
enum class MapGridState : int32_t {
  NoneState = 0,
  Frozen = 1,
  Atk = 2,
  AtkSpeed = 3,
  Critical = 4,
  AddSun = 5,
  LevelUp = 6,
};

class MapGridEntity : public Entity {
 public:
  struct Place {
    BattlePlayer& player;  // whose cell it is
    int32_t gridIdx;
    MapGridState state;
    int32_t param;
    bool newGrid;  // made in this battle, not restored
  };
  explicit MapGridEntity(const Place& place);
  // Of the class that the state asks for.
  static std::unique_ptr<MapGridEntity> Make(const Place& place);

  std::string name() const override { return "MapGridEntity"; }
  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityMapGridItem; }

  // Becomes visible and looks for its plant.
  void Init();
  void Destroy();

  const BattlePlayer& Player() const { return m_place.player; }
  MapGridState GridState() const { return m_place.state; }
  int32_t GridIdx() const { return m_place.gridIdx; }
  int32_t Param() const { return m_place.param; }  // frozen layers, a buff or levels
  bool NewGrid() const { return m_place.newGrid; }
  bool HasNegativeState() const { return m_curStateCfg && m_curStateCfg->IsNegative == 1; }
  bool ActivateGrid() const { return m_activateGrid; }
  // Who gets what the state gives; may be none.
  PlantEntity* ActivatePlant() const { return m_activatePlant; }

  // One step of removal. False while something of the state is left.
  virtual bool RmvtGridState();
  // A merge stage begins.
  virtual void MergeBeforeTriggerGridState() {}
  // Another plant stands on the cell, or none.
  virtual void PlantPlaceTriggerGridState();

 protected:
  PlantEntity* PlantHere() const;
  // The living plant here, when it may get this state from this cell too.
  PlantEntity* PlantToHelp() const;

  Place m_place;
  const MapGridStateConfig* m_curStateCfg;  // may be none
  PlantEntity* m_activatePlant = nullptr;

 private:
  bool CheckCanStack(const PlantEntity& plant) const;

  bool m_activateGrid = false;
  bool m_isDestroyed = false;
};

}  // namespace BattleCore
