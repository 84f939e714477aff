// One cell of a player's board as it is seen: its ground, and the marks that tell what may be put there. The asset
// of the level's map names its parts.
#pragma once

#include <string>

#include "client/effect/effect_sys.h"

enum class GridPlacedState { Base, CanPlaced, UnPlacable };

class MapGridItem {
 public:
  // Nothing is shown when there is no such asset.
  MapGridItem(Node& parent, const std::string& resPath, int32_t idx, Vec3 position);
  ~MapGridItem() { EffectSys::DestroyEffect(m_mergeEffect); }

  void SetIcon(const std::string& picture);
  void UpdatGridPlacedState(GridPlacedState state);
  void RefreshGridLockState(bool isLock);
  void SetEditorGridMode(bool isOn);     // locked cells are shown, for pieces that open them
  void SetMergeMark(bool isOn);          // the plant there would merge with what is dragged
  void UpdateEffectBgActive(bool isOn);  // what is dragged would help a plant there
  // Of the table MapGridStateConfig; 0: none. One that has just come flashes, and the player is told.
  void SetGridState(uint32_t state, bool isNew = false);
  // Two plants have become one here.
  void ShowMergeSuccEffect();

  int32_t Idx;
  Handle<Node> Go;
  bool LockState = false;

 private:
  Node* Part(std::string_view name) const { return Go ? Go->Find(name) : nullptr; }
  void Show(std::string_view name, bool isOn);
  Handle<EffectObject> ShowEffect(uint32_t effectId) const;

  bool m_isEditorGridMode = false;
  Handle<EffectObject> m_mergeEffect;
};
