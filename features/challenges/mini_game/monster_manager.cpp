#include "features/challenges/mini_game/monster_manager.h"

#include "engine/scene/scene.h"
#include "engine/ui/sprite.h"
#include "features/challenges/mini_game/config_table.h"
#include "features/challenges/mini_game/draggable_plant.h"
#include "features/challenges/mini_game/game.h"
#include "features/challenges/mini_game/game_logic.h"
#include "features/challenges/mini_game/sprites_animation.h"
#include "features/challenges/mini_game/tile_map_manager.h"
#include "features/challenges/mini_game/tilemap.h"
#include "features/challenges/mini_game/weapon_manager.h"

namespace MiniGame_10 {

void MonsterManager::Init() {
  for (const Ref<MonsterData>& monster : ReadTable<MonsterData>("MonsterConfig")) {
    if (!monsters.Add(monster->MonsterID, monster))
      throw GameError(Format("two monsters {0}", monster->MonsterID));
  }
  for (const Ref<ModelConfig>& model : ReadTable<ModelConfig>("ModelConfig")) modelConfigs[model->ModelId] = model;
}

void MonsterManager::CreatMonster(int32_t monsterID, float hpFac) {
  constexpr int32_t kBoss = 3;
  constexpr float kUsualScale = 0.8f;
  const Ref<MonsterData> data = monsters.Get(monsterID);
  const Ref<ModelConfig> model = modelConfigs.Get(monsterID);
  Node* node = TemplateOf("MiniGame_10/Monster/Monster").Clone(Scene::Find("MonsterRoot"));
  const float scale = model ? model->NormalScale : kUsualScale;
  node->Scale = {scale, scale, scale};
  auto& monster = *node->Get<MonsterMovement>();
  monster.Begin(monsterID, data->MoveSpeed, static_cast<int32_t>(static_cast<float>(data->MaxHP) * hpFac));
  std::erase_if(m_all, [](const auto& each) { return !each; });
  m_all.push_back(&monster);
  if (data->MonsterType != kBoss) return;
  monster.ShowHealthBar();
  Game::Get<GameLogic>().BossMode();
}

void MonsterManager::CleanMonster() {
  for (const Handle<MonsterMovement>& monster : m_all) {
    if (monster) Destroy(monster->GetNode());
  }
  m_all.clear();
}

void MonsterManager::TakeHits() {
  constexpr float kHalf = 0.6f;  // of a monster's box, before it is scaled
  m_contacts.Boxes.clear();
  m_contacts.Shapes.clear();
  m_attacks.clear();
  std::erase_if(m_all, [](const auto& each) { return !each; });
  for (const Handle<MonsterMovement>& monster : m_all) {
    const float half = monster->IsAlive() ? kHalf * monster->GetNode()->Scale.y : -1000;  // the dead touch nothing
    m_contacts.Boxes.push_back({monster->InstanceId(), monster->GetNode()->WorldPosition().XY(), {half, half}});
  }
  for (const Handle<DraggablePlant>& plant : Game::Get<TileMapManager>().Plants()) {
    for (const Node* shape : plant->GetNode()->Get<WeaponView>()->Shapes()) {
      const Placement world = shape->World();
      const Vec2 size = shape->Get<Sprite>()->Extent;
      const float radius = (size.x + size.y) / 4 * world.x.Length();  // some pictures are longer than wide
      m_contacts.Shapes.push_back({shape->InstanceId(), world.origin.XY(), radius});
      m_attacks.push_back(plant->plantData->BaseAttack);
    }
  }
  for (const Contacts::Touch& touch : m_contacts.Begun()) {
    if (touch.Box >= m_all.size()) return;  // killing the last monster has ended the level
    const Handle<MonsterMovement> monster = m_all[touch.Box];
    if (monster && monster->IsAlive()) monster->TakeDamage(m_attacks[touch.Shape]);
  }
}

}  // namespace MiniGame_10
