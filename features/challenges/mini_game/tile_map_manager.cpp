#include "features/challenges/mini_game/tile_map_manager.h"

#include <algorithm>

#include "client/mini_games/mini_game_play.h"
#include "engine/frame/frame.h"
#include "engine/scene/scene.h"
#include "engine/ui/camera.h"
#include "features/challenges/mini_game/draggable_plant.h"
#include "features/challenges/mini_game/game.h"
#include "features/challenges/mini_game/main_ui.h"
#include "features/challenges/mini_game/plant_manager.h"
#include "features/challenges/mini_game/tilemap.h"
#include "features/challenges/mini_game/ui_manager.h"
#include "game/app/game_layer.h"

namespace MiniGame_10 {

void TileMapManager::Init() {
  tilemap = Scene::Find("MiniGame_10/Grid/Tilemap")->Get<Tilemap>();
  highlightMap = Scene::Find("MiniGame_10/HighLightMap/Layer1")->Get<Tilemap>();
  highlightMap->ClearAllTiles();
}

// How far the middle of the plant is from the middle of its own cell.
static Vec3 ShiftOf(const PlantData& plant) {
  const int32_t half = static_cast<int32_t>(plant.TileTypeValue.size()) / 2;
  if (half == 0) return {};
  Cell sum;
  for (Cell part : plant.TileTypeValue) sum = sum + part;
  return {static_cast<float>(sum.x / half), static_cast<float>(sum.y / half)};
}

// --- questions

bool TileMapManager::HasTile(Cell cell) const { return tilemap->HasTile(cell); }
Cell TileMapManager::WorldToCell(Vec3 position) const { return tilemap->WorldToCell(position); }

Cell TileMapManager::BedOf(const PlantData& plant, Vec3 middle) const {
  const Cell bed = WorldToCell(middle - ShiftOf(plant));
  if (plant.IsPlaced && bed == plant.CellPos) return bed;  // it hasn't moved
  const Cell below = WorldToCell(middle);
  const Ref<PlantData> there = PlantAt(below);
  return there && CanMerge(plant, *there) ? below : bed;
}

bool TileMapManager::IsSelfCell(Cell cell, const PlantData& plant) const {
  return plant.IsPlaced && PlantAt(cell).Get() == &plant;
}
bool TileMapManager::IsCellAvailable(Cell cell, const PlantData& plant) const {
  return HasTile(cell) && (!PlantAt(cell) || IsSelfCell(cell, plant));
}
bool TileMapManager::CanPlacePlant(Cell cell, const PlantData& plant) const {
  return std::ranges::all_of(plant.TileTypeValue, [&](Cell part) { return IsCellAvailable(cell + part, plant); });
}

bool TileMapManager::CanMerge(const PlantData& plant, const PlantData& other) const {
  if (&plant == &other || plant.PlantLevel != other.PlantLevel) return false;
  if (plant.PlantLevel < kHighestLevel) return plant.PlantID == other.PlantID;
  return plant.PlantLevel == kHighestLevel &&
         Game::Get<PlantManager>().TryCraft(plant.PlantID, other.PlantID) != 0;
}

List<Handle<DraggablePlant>> TileMapManager::CheckMixEffect(const PlantData& plant) const {
  List<Handle<DraggablePlant>> partners = Plants();
  std::erase_if(partners, [&](const auto& other) { return !CanMerge(plant, *other->plantData); });
  return partners;
}

// --- a plant is dropped

bool TileMapManager::PlacePlant(const Ref<PlantData>& plant, Cell cell) {
  if (CanPlacePlant(cell, *plant)) {
    Stand(plant, cell);
    return true;
  }
  const Ref<PlantData> there = PlantAt(cell);
  if (there && there != plant && there->IsSameAs(*plant)) return Upgrade(plant, cell);
  return there && CanMerge(*plant, *there) ? Cross(plant, cell) : Displace(plant, cell);
}

void TileMapManager::Stand(const Ref<PlantData>& plant, Cell cell) {
  if (plant->IsPlaced) RemovePlant(*plant);
  const Vec3 position = tilemap->GetCellCenterWorld(cell) + ShiftOf(*plant);
  plant->CellPos = cell;
  plant->IsPlaced = true;
  const Handle<DraggablePlant> shown = DraggablePlant::Create(plant, position, *tilemap->GetNode());
  for (Cell part : plant->TileTypeValue) plantDataMap[cell + part] = plant;
  m_plants.push_back(shown);
  CheckMix(*shown);
  CreateEffectAtWorldPosition(position);
}

// The plant is merged into the equal one on that cell, which grows by a level.
bool TileMapManager::Upgrade(const Ref<PlantData>& plant, Cell cell) {
  const Ref<PlantData> there = PlantAt(cell);
  const Ref<PlantData> next = Game::Get<PlantManager>().GetNextPlant(*there);
  if (!next) return false;
  if (plant->IsPlaced) RemovePlant(*plant);
  RemovePlant(*there);
  PlaceOrBack(next, there->CellPos);
  VqMiniGamePlay::Host().PlayAudioEffect("MiniGame_10/AudioClip/plantMix");
  CleanMixEffect();
  CreateEffectAtWorldPosition(tilemap->GetCellCenterWorld(cell));
  return true;
}

bool TileMapManager::Cross(const Ref<PlantData>& plant, Cell cell) {
  constexpr int32_t kHybrid = 5;
  const Ref<PlantData> there = PlantAt(cell);
  const PlantManager& plants = Game::Get<PlantManager>();
  const Ref<PlantData> hybrid = plants.GetPlantData(plants.TryCraft(plant->PlantID, there->PlantID), kHybrid);
  if (!hybrid) return false;
  hybrid->BaseAttack = plant->BaseAttack + there->BaseAttack;
  if (plant->IsPlaced) RemovePlant(*plant);
  RemovePlant(*there);
  PlaceOrBack(hybrid, there->CellPos);
  CleanMixEffect();
  return true;
}

// The plants that stand there make room, and go back into the bar.
bool TileMapManager::Displace(const Ref<PlantData>& plant, Cell cell) {
  for (Cell part : plant->TileTypeValue) {
    if (!HasTile(cell + part)) return false;
    const Ref<PlantData> other = PlantAt(cell + part);
    if (other && other != plant) BackPlant(other);
  }
  Stand(plant, cell);
  return true;
}

// A plant that has grown may no longer fit where it stood: then it goes into the bar.
void TileMapManager::PlaceOrBack(const Ref<PlantData>& plant, Cell cell) {
  if (!PlacePlant(plant, cell)) BackPlant(plant);
}

void TileMapManager::BackPlant(const Ref<PlantData>& plant) {
  if (plant->IsPlaced) RemovePlant(*plant);
  plant->CellPos = {};
  plant->IsPlaced = false;
  Game::SendEvent(PlantReMoveEvent{plant});
}

void TileMapManager::RemovePlant(const PlantData& plant) {
  const auto shown =
      std::ranges::find_if(m_plants, [&](const auto& each) { return each->plantData.Get() == &plant; });
  if (shown != m_plants.end()) {
    Destroy((*shown)->GetNode());
    m_plants.erase(shown);
  }
  for (Cell part : plant.TileTypeValue) plantDataMap.Remove(plant.CellPos + part);
  CleanMixLine();
}

void TileMapManager::RestMap() {
  for (const Handle<DraggablePlant>& plant : m_plants) Destroy(plant->GetNode());
  m_plants.clear();
  plantDataMap.Clear();
  ClearHighlights();
}

// --- what can be merged

void TileMapManager::CheckMix(DraggablePlant& plant) {
  List<Handle<DraggablePlant>> partners = CheckMixEffect(*plant.plantData);
  plant.ShowMixAble(!partners.empty());
  for (const Handle<DraggablePlant>& partner : partners) partner->ShowMixAble(true);
  CheckMixOfBar();
}

void TileMapManager::CheckMixOfBar() {
  if (const Handle<MainUI> screen = Game::Get<UIManager>().GetUI<MainUI>()) screen->RefreshPlantItemMixAble();
}

void TileMapManager::CleanMixEffect() {
  for (const Handle<DraggablePlant>& plant : Plants()) {
    plant->ShowMixAble(!CheckMixEffect(*plant->plantData).empty());
  }
  CheckMixOfBar();
}

void TileMapManager::CleanMixLine() {
  for (const Handle<DraggablePlant>& plant : Plants()) plant->HideLine();
}

void TileMapManager::CreateEffectAtWorldPosition(Vec3 position) {
  constexpr float kSeconds = 2;
  const Handle<UIWindow> root = VqMiniGamePlay::Host().GetUIRoot();
  if (!root) return;
  const Vec2 screen = Camera::Seeing(GameLayer::EffectLayer).ToScreen(position);
  Node* effect = TemplateOf("MiniGame_10/Effect/eff_ui_zhiwuhecheng_1").Clone(root->m_go.Get());
  effect->SetPosition(ScreenToLocal(*root->m_go, screen));
  DestroyLater(effect, kSeconds);
}

// --- while a plant is dragged

void TileMapManager::ShowPlacementPreview(Cell cell, const PlantData& plant) {
  if (m_previewed && m_previewed->IsSameAs(plant) && m_previewed->CellPos == cell) return;
  ClearHighlights();
  m_previewed = MakeRef<PlantData>(plant);
  m_previewed->CellPos = cell;
  for (Cell part : plant.TileTypeValue) {
    const bool isFree = IsCellAvailable(cell + part, plant);
    highlightMap->SetTile(cell + part, TemplateOf(isFree ? "MiniGame_10/Grid/Green" : "MiniGame_10/Grid/Red"));
  }
}

void TileMapManager::ClearHighlights() {
  highlightMap->ClearAllTiles();
  m_previewed = nullptr;
}

}  // namespace MiniGame_10
