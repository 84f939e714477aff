#include "client/battle/board/map_grid_item_visual.h"

#include "battle/board/map_grid_entity.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/map_info.h"
#include "battle/player/battle_player.h"
#include "client/audio/audio_sys.h"
#include "client/battle/board/map_grid_item_mgr.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "game/tables/level_cfg_mgr.h"

using BattleCore::EntityVisualEvent;

namespace {
EffectParam EffectOfCell(uint32_t effectId) {
  EffectParam effect = EffectSys::CommonEffect(effectId);
  effect.Force = true;
  return effect;
}
}  // namespace

MapGridItemVisual::MapGridItemVisual(const BattleCore::MapGridEntity& entity)
    : m_entity(entity),
      m_pos(BattleCoreUtil::ToPlace(
          entity.Context().logic->GetMapInfo().GridIdxToWorldPos(entity.GridIdx(), entity.Player().FlipY))),
      m_gridStateCfg(LevelTables().GetMapGridStateConfig(static_cast<uint32_t>(entity.GridState()))) {
  ShowOnCell(entity.NewGrid());
  CreateEffect();
}

MapGridItemVisual::~MapGridItemVisual() {
  if (MapGridItem* cell = BattleBoard().CellOf(m_entity)) cell->SetGridState(0);
  DestroyAllEffect();
}

void MapGridItemVisual::ShowOnCell(bool isNew) const {
  MapGridItem* cell = BattleBoard().CellOf(m_entity);
  if (cell) cell->SetGridState(static_cast<uint32_t>(m_entity.GridState()), isNew);
}

void MapGridItemVisual::CreateEffect() {
  const int32_t layer = m_entity.Param() - 1;
  if (m_entity.GridState() != BattleCore::MapGridState::Frozen || !m_gridStateCfg) return;
  if (layer >= 0 && layer < m_gridStateCfg->EffId.Count()) CreateEffect(m_gridStateCfg->EffId[layer]);
}

void MapGridItemVisual::CreateEffect(uint32_t effectId) {
  if (effectId == 0) return;
  const EffectParam effect = EffectOfCell(effectId);
  Handle<EffectObject> shown = BattleBoard().RecoverEffObj(m_entity, effect.Path);
  if (!shown) shown = EffectSys::Instance().CreateWorldPosEffect(effect, m_pos);
  m_effects.push_back({effect.Path, shown});
}

void MapGridItemVisual::OnEntityEvent(EntityVisualEvent event, const BattleCore::VisualParam& param) {
  if (event == EntityVisualEvent::LEVEL_MAP_ACTIVE_GRID_STATE_CHANGE) Activate(param.Number() != 0);
  if (event == EntityVisualEvent::LEVEL_MAP_FROZEN_STATE_CHANGE) BreakIce();
}

void MapGridItemVisual::Activate(bool isOn) {
  for (const Shown& each : m_effects) {
    if (each.effect) each.effect->GetNode()->SetActive(isOn);
  }
  if (!m_effects.empty() || !isOn || !m_gridStateCfg) return;
  for (uint32_t effect : m_gridStateCfg->EffId) CreateEffect(effect);
}

// Shows how the ice breaks, by one layer or wholly.
void MapGridItemVisual::BreakIce() {
  constexpr uint32_t kBreaks = 364;
  constexpr int32_t kSound = 289;
  AudioSys::GameMgr().PlayAudioEffect(kSound);
  EffectParam breaks = EffectOfCell(kBreaks);
  breaks.DelayDestroy = 1;
  EffectSys::Instance().CreateWorldPosEffect(breaks, m_pos);
  if (m_entity.Param() <= 0) return;
  DestroyAllEffect();
  CreateEffect();
}

void MapGridItemVisual::DestroyAllEffect() {
  for (const Shown& each : TakeEffects()) EffectSys::DestroyEffect(each.effect);
}
