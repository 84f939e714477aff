// The field of the small game: which cells there are and who stands on them. It decides what becomes of a plant
// that is dropped: it is placed, merged with an equal one, crossed with another, or takes the place of others,
// which go back into the bar.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/object.h"
#include "engine/scene/vectors.h"
#include "features/challenges/mini_game/plant_data.h"

namespace MiniGame_10 {

class DraggablePlant;
class Tilemap;

class TileMapManager {
 public:
  void Init();

  // False when the plant finds no place there: nothing has changed then, but for plants that had to make room.
  bool PlacePlant(const Ref<PlantData>& plant, Cell cell);
  void BackPlant(const Ref<PlantData>& plant);  // into the bar
  void RestMap();                               // takes all plants away

  bool HasTile(Cell cell) const;
  Ref<PlantData> PlantAt(Cell cell) const { return plantDataMap.Get(cell); }
  Cell WorldToCell(Vec3 position) const;
  // The cell to which a plant goes that is dropped with its middle there: that of one with which it can be merged
  // or crossed, else the one from which on it covers its beds.
  Cell BedOf(const PlantData& plant, Vec3 middle) const;
  const List<Handle<DraggablePlant>>& Plants() const { return m_plants; }
  // The plants on the field with which this one could be merged or crossed.
  List<Handle<DraggablePlant>> CheckMixEffect(const PlantData& plant) const;
  void CleanMixEffect();  // marks all that can be merged or crossed
  void CleanMixLine();

  void ShowPlacementPreview(Cell cell, const PlantData& plant);
  void ClearHighlights();

 private:
  bool IsSelfCell(Cell cell, const PlantData& plant) const;
  bool IsCellAvailable(Cell cell, const PlantData& plant) const;
  bool CanPlacePlant(Cell cell, const PlantData& plant) const;
  bool CanMerge(const PlantData& plant, const PlantData& other) const;

  void Stand(const Ref<PlantData>& plant, Cell cell);
  bool Upgrade(const Ref<PlantData>& plant, Cell cell);
  bool Cross(const Ref<PlantData>& plant, Cell cell);
  bool Displace(const Ref<PlantData>& plant, Cell cell);
  void PlaceOrBack(const Ref<PlantData>& plant, Cell cell);
  void RemovePlant(const PlantData& plant);
  void CheckMix(DraggablePlant& plant);
  static void CheckMixOfBar();
  static void CreateEffectAtWorldPosition(Vec3 position);

  Handle<Tilemap> tilemap;
  Handle<Tilemap> highlightMap;
  Ref<PlantData> m_previewed;               // a copy of what the preview shows
  Dict<Cell, Ref<PlantData>> plantDataMap;  // a plant stands on each of its cells
  List<Handle<DraggablePlant>> m_plants;
};

}  // namespace MiniGame_10
