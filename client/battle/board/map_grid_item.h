// A cell of a player's board as he sees it: its ground, and marks for what may be put there. The names of its
// parts come from the asset of the level's map.
#pragma once

#include <string>

#include "client/effect/effect_sys.h"

enum class GridPlacedState { Base, CanPlaced, UnPlacable };

class MapGridItem {
 public:
  // Without the asset `resPath` nothing is shown.
  MapGridItem(Node& parent, const std::string& resPath, int32_t idx, Vec3 position);
  ~MapGridItem() { EffectSys::DestroyEffect(m_mergeEffect); }

  void SetIcon(const std::string& picture);
  void UpdatGridPlacedState(GridPlacedState state);
  void RefreshGridLockState(bool isLock);
  void SetEditorGridMode(bool isOn);     // shows locked cells, for pieces that open them
  void SetMergeMark(bool isOn);          // the plant there would merge with the dragged one
  void UpdateEffectBgActive(bool isOn);  // the dragged plant would help the plant there
  // `state`: a row of MapGridStateConfig; 0: none. A new one flashes, and the player is told about it.
  void SetGridState(uint32_t state, bool isNew = false);
  // Call it when two plants have become one on this cell.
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
