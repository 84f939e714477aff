// Shows the state of a cell, such as ice: an icon on the own cell, and effects.
#pragma once

#include <vector>

#include "battle/entity/visual_factory.h"
#include "client/effect/effect_sys.h"
#include "config/rows/level.h"

namespace BattleCore {
class MapGridEntity;
}

class MapGridItemVisual : public BattleCore::IEntityVisual {
 public:
  explicit MapGridItemVisual(const BattleCore::MapGridEntity& entity);
  ~MapGridItemVisual() override;

  const BattleCore::MapGridEntity& BindEntity() const { return m_entity; }
  void OnEntityEvent(BattleCore::EntityVisualEvent event, const BattleCore::VisualParam& param) override;

  // Shows the state's icon on its cell, which may be made later than the state.
  void ShowOnCell(bool isNew) const;

  // An effect that may stay for the next stage.
  struct Shown {
    std::string path;
    Handle<EffectObject> effect;
  };
  std::vector<Shown> TakeEffects() { return std::exchange(m_effects, {}); }

 private:
  void CreateEffect();  // for ice as thick as it is now
  void CreateEffect(uint32_t effectId);
  void Activate(bool isOn);
  void BreakIce();
  void DestroyAllEffect();

  const BattleCore::MapGridEntity& m_entity;
  Vec3 m_pos;
  Ptr<const ResDef::MapGridStateConfig> m_gridStateCfg;
  std::vector<Shown> m_effects;
};
