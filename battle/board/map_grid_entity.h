// The state of a cell: ice, or something that helps the plant on it.
#pragma once

#include <memory>

#include "battle/config/board.h"
#include "battle/entity/entity.h"

namespace BattleCore {

class BattlePlayer;
class PlantEntity;

// Also the id in MapGridStateConfig. Rows with other ids change only how a cell looks.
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
    BattlePlayer& player;  // the owner of the cell
    int32_t gridIdx;
    MapGridState state;
    int32_t param;
    bool newGrid;  // false: restored from the stage before
  };
  explicit MapGridEntity(const Place& place);
  // Makes an object of the class for this state.
  static std::unique_ptr<MapGridEntity> Make(const Place& place);

  std::string name() const override { return "MapGridEntity"; }
  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityMapGridItem; }

  // Makes the state visible, and looks for the plant that it helps.
  void Init();
  void Destroy();

  const BattlePlayer& Player() const { return m_place.player; }
  MapGridState GridState() const { return m_place.state; }
  int32_t GridIdx() const { return m_place.gridIdx; }
  int32_t Param() const { return m_place.param; }  // by state: layers of ice, a buff, or levels
  bool NewGrid() const { return m_place.newGrid; }
  bool HasNegativeState() const { return m_curStateCfg && m_curStateCfg->IsNegative == 1; }
  bool ActivateGrid() const { return m_activateGrid; }
  // The plant that the state helps; may be null.
  PlantEntity* ActivatePlant() const { return m_activatePlant; }

  // Takes off one layer. False while some of the state is left.
  virtual bool RmvtGridState();
  // Called when a merge stage begins.
  virtual void MergeBeforeTriggerGridState() {}
  // Called when another plant stands on the cell, or none any more.
  virtual void PlantPlaceTriggerGridState();

 protected:
  PlantEntity* PlantHere() const;
  // The living plant on the cell, if it may get this state from this cell, too.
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
