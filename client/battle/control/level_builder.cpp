/*
 * Sets up and clears away the scene around a battle: camera, map, cells, and the leftovers of
 * actors and effects. Init hooks the views of actors and skills into the battle core, EnterBattle
 * prepares placement and camera, and CreateLevelObj brings the map and its cells. Between stages
 * the live display is replaced by pictures, which OnDestroy frees together with the rest.
 */
#include "client/battle/control/level_builder.h"

#include "battle/actor/actor_entity.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "client/actor/actor_manager.h"
#include "client/battle/board/map_grid_item_mgr.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/numbers/damage_tips_mgr.h"
#include "client/battle/place/battle_core_util.h"
#include "client/effect/effect_sys.h"
#include "client/skillview/skill_views.h"
#include "core/resources/vq_resources.h"
#include "core/time/game_runtime.h"
#include "engine/scene/scene.h"
#include "game/app/game_layer.h"
#include "game/app/root_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "ui/window/ui_sys.h"

void LevelBuilder::Init() {
  BattleCoreSys::OnRegisterViews.Add<&ActorManager::Register>(&ActorManager::Instance());
  BattleCoreSys::OnRegisterViews.Add(
      Delegate<void(BattleCore::EntityVisualFactory&)>::Plain<&SkillViews::Register>());
  SkillViews::Open();
  // Actors are created later, during the battle, so the camera learns of the hero by this
  // delegate.
  ActorManager::OnActorCreate.Add<&LevelBuilder::TrailHero>(this);
}

// Lets the camera follow the player's own hero in the one mode where heroes walk.
void LevelBuilder::TrailHero(GameActor& actor) {
  const bool isOwnHero = actor.IsSelf() && actor.ActorType() == BattleCore::ActorEntityType::eGamePlayer;
  const bool walks = actor.Entity().Context().logic->LogicType() == BattleCore::BattleLevelLogicType::CobrandDrift;
  if (isOwnHero && walks) m_camera.SetControllActor(actor.GetNode());
}

void LevelBuilder::EnterBattle(bool isFlipY, float middleDepth) {
  BattleCoreUtil::Init({.FlipY = isFlipY, .MiddleDepth = middleDepth});
  Node* cameraRoot = Scene::Find("CameraRoot");
  // The camera is kept from battle to battle and set up only while it has none.
  if (cameraRoot && !m_camera.GetCamera()) m_camera.Init(cameraRoot);
  m_camera.OnEnterBattle();
  ActorManager::Instance().SetMonstersFaded(false);  // the last battle may have ended while a plant was dragged
  // The merge board keeps to the lower edge; taller screens see more of the field above it.
  constexpr int32_t kDesignHeight = 1334;
  m_camera.SetBkgHeight(kDesignHeight);
  m_camera.UpdateCamera();  // at once: the battle's first frame asks already where things are on the screen
  // The skill editor's world camera is left as it is.
  if (!GameRuntime::IsSkillEditor()) UISys::Instance().WorldCamera = m_camera.GetCamera();
  DamageTipsMgr::Instance().OnEnterBattle();
}

void LevelBuilder::CreateLevelObj(uint32_t mapId) {
  const Handle<Node> root = RootMgr::Instance().CreateRoot("BattleRoot").RooTransform();
  root->Layer = GameLayer::EffectLayer;
  // A stage on the same map keeps the object. An empty handle calls for a new one even if the id
  // is unchanged.
  if (!m_mapObj || m_mapId != mapId) {
    VqResources::DestroyObject(m_mapObj);
    const auto map = LevelTables().GetMapCfg(mapId);
    if (map) m_mapObj = VqResources::AllocGameObject(map->MapResPath, root.Get());
    m_mapId = mapId;
  }
  // The cells are made on each call, also when the map itself was kept.
  BattleBoard().CreateLevelMapGrid();
}

void LevelBuilder::OnLeaveForNextStage() {
  ActorManager::Instance().MakeFakeDisplay();
  BattleBoard().MakeFakeDisplay();
  EffectSys::Instance().ClearDurEffect();
}

void LevelBuilder::OnDestroy() {
  VqResources::DestroyObject(m_mapObj);
  // Both kinds of display have to go: the live cells, and the pictures that OnLeaveForNextStage
  // may have left behind.
  BattleBoard().DestroyAll();
  BattleBoard().FreeAllFakeDisplay();
  ActorManager::Instance().FreeAllFakeDisplay();
  EffectSys::Instance().ClearDurEffect();
  DamageTipsMgr::Instance().OnLeaveBattle();
  m_camera.OnLeaveBattle();
}
