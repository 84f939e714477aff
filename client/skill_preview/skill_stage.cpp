/*
 * Starts a battle for trying one skill, as the two static settings say. It works out the caster's
 * kind, starts the battle, builds its level and hands the caster and the skill to the preview,
 * which places the target.
 */
#include "client/skill_preview/skill_stage.h"

#include "battle/actor/actor_entity.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/level/skill_editor_logic.h"
#include "client/battle/control/level_builder.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/skill_preview/skill_editor_preview.h"
#include "core/log/vq_logger.h"

using BattleCore::ActorEntityType;

void SkillStage::Begin(SkillEditorPreview& preview) {
  constexpr int32_t kCell = 12;
  BattleCoreSys& core = ShownBattle();
  // One number serves all three kinds. A plant goes before a monster if both tables have it, and a
  // number in neither is taken for a hero's.
  const bool isPlant = core.Config().Plant.GetPlantCfg(static_cast<int32_t>(Caster));
  const bool isMonster = core.Config().Monster.GetMonsterCfg(Caster);
  BattleCore::StartLevelParam start;
  start.m_levelLogicType = static_cast<int32_t>(BattleCore::LevelLogicType::SkillEditorType);
  start.m_levelID = 1;
  start.m_mapID = 1;
  start.m_battlePlayerCreateParam.emplace_back().roleId = 1;
  start.SkillEditorParam.casterResID = Caster;
  start.SkillEditorParam.actorType = static_cast<int32_t>(isPlant     ? ActorEntityType::ePlant
                                                          : isMonster ? ActorEntityType::eMonster
                                                                      : ActorEntityType::eGamePlayer);
  start.SkillEditorParam.skillDispId = SkillDispId;
  start.SkillEditorParam.gridindex = kCell;
  // Made at the first call and kept, so later stages use the same builder.
  static LevelBuilder& level = *new LevelBuilder;
  level.EnterBattle(false, 0);
  if (!core.InitBattle(start, 1)) return;
  level.CreateLevelObj(start.m_mapID);
  // The caster comes first, because PlaceTarget does nothing without one.
  preview.m_casterActor = static_cast<BattleCore::BattleSkillEditorLogic&>(*core.Logic()).CasterActor();
  preview.m_skillDispId = SkillDispId;
  preview.PlaceTarget();
}
