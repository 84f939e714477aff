// A plant of the small game: a row of its table, and as a copy one plant in the bar or on the field.
#pragma once

#include <span>
#include <string>

#include "base/ref.h"

namespace MiniGame_10 {

// Of the field's grid; x to the right, y up.
struct Cell {
  int32_t x = 0, y = 0;
  friend Cell operator+(Cell a, Cell b) { return {a.x + b.x, a.y + b.y}; }
  friend bool operator==(Cell, Cell) = default;
  size_t Hash() const { return static_cast<size_t>(x) << 32 ^ static_cast<uint32_t>(y); }
};

struct PlantData : RefCounted {
  int32_t PlantID = 0;
  int32_t PlantLevel = 0;  // 1 to 4; 5 for what two plants are crossed to
  std::string PlantName;
  int32_t PlantType = 0;                   // 2: it looks the same at every level
  int32_t PlantCost1 = 0, PlantCost2 = 0;  // its parents, if it is a hybrid
  int32_t WeaponID = 0;
  int32_t ModelID = 0;
  int32_t BaseAttack = 0;  // of one hit
  std::string TileType;
  int32_t TileCount = 0, TileFactor = 0;

  std::span<const Cell> TileTypeValue;  // the cells that it covers, seen from its own one, which is the first
  Cell CellPos;                         // while it stands on the field
  bool IsPlaced = false;

  static void Columns(auto&& column) {
    column("PlantID", &PlantData::PlantID);
    column("PlantLevel", &PlantData::PlantLevel);
    column("PlantName", &PlantData::PlantName);
    column("PlantType", &PlantData::PlantType);
    column("PlantCost1", &PlantData::PlantCost1);
    column("PlantCost2", &PlantData::PlantCost2);
    column("WeaponID", &PlantData::WeaponID);
    column("ModelID", &PlantData::ModelID);
    column("BaseAttack", &PlantData::BaseAttack);
    column("TileType", &PlantData::TileType);
    column("TileCount", &PlantData::TileCount);
    column("TileFactor", &PlantData::TileFactor);
  }
  bool IsSameAs(const PlantData& other) const {
    return PlantID == other.PlantID && PlantLevel == other.PlantLevel;
  }
};

struct PlantKey {
  int32_t ID = 0;
  int32_t Level = 0;
  friend bool operator==(PlantKey, PlantKey) = default;
  size_t Hash() const { return static_cast<uint32_t>(ID ^ Level); }
};

}  // namespace MiniGame_10
