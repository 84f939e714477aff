// A grid in the scene, with tiles on some of its cells.
#pragma once

#include "base/dict.h"
#include "engine/scene/component_type.h"
#include "engine/scene/node.h"
#include "features/challenges/mini_game/plant_data.h"

namespace MiniGame_10 {

// What scene objects are cloned from. Raises when there is none.
const Node& TemplateOf(const std::string& path);

class Tilemap : public Component {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"tile", &Tilemap::Tile}, Field{"columns", &Tilemap::Columns}, Field{"rows", &Tilemap::Rows});
  }
  static constexpr float kCellSize = 2;

  // Tiles that are there from the beginning, from the cell 1, 1 on.
  std::string Tile;
  int32_t Columns = 0, Rows = 0;

  void Awake() override;
  bool HasTile(Cell cell) const { return m_tiles.Contains(cell); }
  void SetTile(Cell cell, const Node& tile);
  void ClearAllTiles();

  Cell WorldToCell(Vec3 position) const;
  Vec3 GetCellCenterWorld(Cell cell) const;

 private:
  Dict<Cell, Handle<Node>> m_tiles;
};

}  // namespace MiniGame_10
