#include "features/challenges/mini_game/tilemap.h"

#include <cmath>

#include "core/resources/vq_resources.h"

namespace MiniGame_10 {

const Node& TemplateOf(const std::string& path) {
  const auto asset = VqResources::LoadResourceAsset<GameObjectAsset>(path);
  if (!asset) throw GameError("there is no " + path);
  return *asset->Template;
}

void Tilemap::Awake() {
  if (Tile.empty()) return;
  for (int32_t y = 1; y <= Rows; ++y) {
    for (int32_t x = 1; x <= Columns; ++x) SetTile({x, y}, TemplateOf(Tile));
  }
}

void Tilemap::SetTile(Cell cell, const Node& tile) {
  Handle<Node>& shown = m_tiles[cell];
  Destroy(shown.Get());
  shown = tile.Clone(GetNode());
  shown->SetWorldPosition(GetCellCenterWorld(cell));
}

void Tilemap::ClearAllTiles() {
  for (const auto& tile : m_tiles) Destroy(tile.Value.Get());
  m_tiles.Clear();
}

Cell Tilemap::WorldToCell(Vec3 position) const {
  const Vec3 inside = (position - GetNode()->WorldPosition()) * (1 / kCellSize);
  return {static_cast<int32_t>(std::floor(inside.x)), static_cast<int32_t>(std::floor(inside.y))};
}

Vec3 Tilemap::GetCellCenterWorld(Cell cell) const {
  const Vec3 middle{static_cast<float>(cell.x) + 0.5f, static_cast<float>(cell.y) + 0.5f};
  return GetNode()->WorldPosition() + middle * kCellSize;
}

}  // namespace MiniGame_10
