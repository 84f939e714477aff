#include "features/challenges/mini_game/draggable_plant.h"

#include <cmath>
#include <numbers>

#include "engine/ui/sprite.h"
#include "engine/ui/text.h"
#include "features/challenges/mini_game/game.h"
#include "features/challenges/mini_game/sprites_animation.h"
#include "features/challenges/mini_game/tile_map_manager.h"
#include "features/challenges/mini_game/tilemap.h"
#include "features/challenges/mini_game/weapon_manager.h"

namespace MiniGame_10 {

// The node that all plants are copied from.
static constexpr char kPlant[] = "MiniGame_10/Player/1011";

Handle<Node> DraggablePlant::CreatePreview(const PlantData& plant, Node& parent) {
  Node* node = TemplateOf(kPlant).Clone(&parent);
  node->Scale = {Tilemap::kCellSize, Tilemap::kCellSize, Tilemap::kCellSize};
  auto& shown = *node->Get<DraggablePlant>();
  shown.m_art->Get<SpritesAnimation>()->ShowPlant(plant);
  shown.m_level->Get<Sprite>()->SetSprite("Lv" + std::to_string(plant.PlantLevel));
  shown.m_level->FindBelow("Number")->Get<Text>()->SetText(std::to_string(plant.PlantLevel));
  return node;
}

Handle<DraggablePlant> DraggablePlant::Create(const Ref<PlantData>& plant, Vec3 position, Node& parent) {
  const Handle<Node> node = CreatePreview(*plant, parent);
  node->SetWorldPosition(position);
  auto& made = *node->Get<DraggablePlant>();
  made.plantData = plant;
  made.originalPosition = position;
  const auto& grid = *parent.Get<Tilemap>();
  for (Cell part : plant->TileTypeValue) {
    Node* bed = TemplateOf("MiniGame_10/Grid/Planted").Clone(node.Get());
    bed->SetWorldPosition(grid.GetCellCenterWorld(plant->CellPos + part));
  }
  node->Get<WeaponView>()->SetWeapon(plant->WeaponID);
  return &made;
}

void DraggablePlant::ShowLine(Vec3 to) {
  const Vec3 from = GetNode()->WorldPosition();
  const Vec2 way = from.XY() - to.XY();
  effectPrefab_line->SetActive(true);
  effectPrefab_line->SetWorldPosition((from + to) * 0.5f);
  effectPrefab_line->Rotation =
      Quat::FromEuler({0, 0, std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>});
  effectPrefab_line->Scale = {way.Length() / 2, 1, 1};
}

void DraggablePlant::StartDragging(Vec3 point) {
  constexpr float kReach = 1;
  const Vec3 at = GetNode()->WorldPosition();
  const TileMapManager& field = Game::Get<TileMapManager>();
  const Ref<PlantData> touched = field.PlantAt(field.WorldToCell(point));
  if (touched ? touched != plantData : (at.XY() - point.XY()).Length() >= kReach) return;
  offset = at - point;
  isDragging = true;
  others = field.CheckMixEffect(*plantData);
  GetNode()->Get<WeaponView>()->SetWeaponActive(false);
}

void DraggablePlant::Drag(Vec3 point) {
  if (!isDragging) return;
  const Vec3 at = point + offset;
  GetNode()->SetWorldPosition({at.x, at.y, 0});
  for (const Handle<DraggablePlant>& other : others) {
    if (other) other->ShowLine(at);
  }
  TileMapManager& field = Game::Get<TileMapManager>();
  field.ShowPlacementPreview(field.BedOf(*plantData, at), *plantData);
}

void DraggablePlant::EndDragging(bool isRefused) {
  if (!std::exchange(isDragging, false)) return;
  const Handle<DraggablePlant> self = this;
  GetNode()->Get<WeaponView>()->SetWeaponActive(true);
  if (!isRefused) Drop();
  if (self) GetNode()->SetWorldPosition(originalPosition);  // else another plant stands where this one was dropped
  if (!Game::IsThere()) return;
  Game::Get<TileMapManager>().ClearHighlights();
  Game::Get<TileMapManager>().CleanMixLine();
}

// A plant that only reaches over the edge of the field stays where it was; one whose middle is outside goes into
// the bar.
void DraggablePlant::Drop() {
  TileMapManager& field = Game::Get<TileMapManager>();
  const Vec3 at = GetNode()->WorldPosition();
  const Cell cell = field.BedOf(*plantData, at);
  if (cell == plantData->CellPos) return;
  if (!field.HasTile(field.WorldToCell(at))) return field.BackPlant(plantData);
  field.PlacePlant(plantData, cell);
}

}  // namespace MiniGame_10
