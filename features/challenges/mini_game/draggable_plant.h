// A plant on the field of the small game. The player picks it up and drops it elsewhere; lines lead to those that
// it can be merged with.
#pragma once

#include "base/list.h"
#include "engine/scene/component_type.h"
#include "engine/scene/node.h"
#include "features/challenges/mini_game/plant_data.h"

namespace MiniGame_10 {

class DraggablePlant : public Component {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"art", &DraggablePlant::m_art}, Field{"level", &DraggablePlant::m_level},
          Field{"mixAble", &DraggablePlant::effectPrefab_mixAble},
          Field{"line", &DraggablePlant::effectPrefab_line});
  }

  static Handle<DraggablePlant> Create(const Ref<PlantData>& plant, Vec3 position, Node& parent);
  // What a card of the bar drags over the field: only its picture.
  static Handle<Node> CreatePreview(const PlantData& plant, Node& parent);

  // `point`: the place under the finger. The player picks up a plant on any of its beds, and beside them at its
  // middle if no other plant stands there.
  void StartDragging(Vec3 point);
  void Drag(Vec3 point);
  // `isRefused`: the plant goes back to where it stood.
  void EndDragging(bool isRefused);

  void ShowMixAble(bool isAble) { effectPrefab_mixAble->SetActive(isAble); }
  void ShowLine(Vec3 to);  // from this plant to another one
  void HideLine() { effectPrefab_line->SetActive(false); }

  Ref<PlantData> plantData;

 private:
  void Drop();

  Handle<Node> m_art, m_level;
  Handle<Node> effectPrefab_mixAble, effectPrefab_line;
  Vec3 originalPosition;
  Vec3 offset;  // from the finger
  bool isDragging = false;
  List<Handle<DraggablePlant>> others;
};

}  // namespace MiniGame_10
