#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "engine/ui/camera.h"
#include "features/challenges/mini_game/draggable_plant.h"
#include "features/challenges/mini_game/game.h"
#include "features/challenges/mini_game/game_logic.h"
#include "features/challenges/mini_game/main_ui.h"
#include "features/challenges/mini_game/sprites_animation.h"
#include "features/challenges/mini_game/tile_map_manager.h"
#include "game/app/game_layer.h"

namespace MiniGame_10 {

Vec3 FieldPoint(const PointerEvent& event) {
  const Vec3 point = Camera::Seeing(GameLayer::EffectLayer).ToWorld(event.Position);
  return {point.x, point.y, 0};
}

void PlantItem::Init(const Ref<PlantData>& plant, MainUI& screen) {
  plantData = plant;
  m_screen = &screen;
  m_imgPlant->GetNode()->Get<SpritesAnimation>()->ShowPlant(*plant);
  m_imgLevel->SetSprite("Lv" + std::to_string(plant->PlantLevel));
  m_textLevel->SetText(std::to_string(plant->PlantLevel));
  BindBeginDragEvent(Drag::Of<&PlantItem::OnBeginDrag>(this));
  BindDragEvent(Drag::Of<&PlantItem::OnDrag>(this));
  BindEndDragEvent(Drag::Of<&PlantItem::OnEndDrag>(this));
  CheckMixAble();
}

void PlantItem::CheckMixAble() {
  const List<Handle<DraggablePlant>> partners = Game::Get<TileMapManager>().CheckMixEffect(*plantData);
  for (const Handle<DraggablePlant>& partner : partners) partner->ShowMixAble(true);
  SetMixAble(!partners.empty());
}

void PlantItem::OnBeginDrag(Handle<PlantItem>, const PointerEvent& event) {
  if (dragPreview || !Game::Get<GameLogic>().CanDrag()) return;
  m_finger = event.Finger;
  dragPreview = DraggablePlant::CreatePreview(*plantData, *Scene::Find("MiniGame_10/Grid"));
  dragPreview->SetWorldPosition(FieldPoint(event));
  m_cvgpCard->Alpha = 0;
  mixAblePlants = Game::Get<TileMapManager>().CheckMixEffect(*plantData);
}

void PlantItem::OnDrag(Handle<PlantItem>, const PointerEvent& event) {
  if (event.Finger != m_finger || !Game::Get<GameLogic>().CanDrag() || !dragPreview) return;
  const Vec3 point = FieldPoint(event);
  dragPreview->SetWorldPosition(point);
  TileMapManager& field = Game::Get<TileMapManager>();
  field.ShowPlacementPreview(field.BedOf(*plantData, point), *plantData);
  for (const Handle<DraggablePlant>& plant : mixAblePlants) {
    if (plant) plant->ShowLine(point);
  }
}

void PlantItem::OnEndDrag(Handle<PlantItem>, const PointerEvent& event) {
  if (event.Finger != m_finger || !dragPreview) return;
  TileMapManager& field = Game::Get<TileMapManager>();
  const Vec3 point = FieldPoint(event);
  const bool isPlaced = Game::Get<GameLogic>().CanDrag() && field.HasTile(field.WorldToCell(point)) &&
                        field.PlacePlant(plantData, field.BedOf(*plantData, point));
  EndDrag();
  if (!isPlaced) return m_screen->OnRefused();
  m_screen->RemoveCard(*this);
  Game::SendEvent(PlantPlaceEvent{});
}

void PlantItem::EndDrag() {
  if (!dragPreview) return;
  ::Destroy(dragPreview.Get());
  m_cvgpCard->Alpha = 1;
  if (!Game::IsThere()) return;
  Game::Get<TileMapManager>().ClearHighlights();
  Game::Get<TileMapManager>().CleanMixLine();
}

void PlantItem::OnDestroy() { ::Destroy(dragPreview.Get()); }

}  // namespace MiniGame_10
