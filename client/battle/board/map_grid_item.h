// One cell of a player's board as it is seen: its ground, and the marks that tell what may be put there. The asset
// of the level's map names its parts.
#pragma once

#include <string>

#include "engine/scene/node.h"

enum class GridPlacedState { Base, CanPlaced, UnPlacable };

class MapGridItem {
 public:
  // Nothing is shown when there is no such asset.
  MapGridItem(Node& parent, const std::string& resPath, int32_t idx, Vec3 position);

  void SetIcon(const std::string& picture);
  void UpdatGridPlacedState(GridPlacedState state);
  void RefreshGridLockState(bool isLock);
  void SetEditorGridMode(bool isOn);  // locked cells are shown, for pieces that open them
  void SetMergeMark(bool isOn);       // the plant there would merge with what is dragged
  void SetGridState(uint32_t state);  // of the table MapGridStateConfig; 0: none
  void ShowMergeSuccEffect() {}       // the plant on it has just been merged

  int32_t Idx;
  Handle<Node> Go;
  bool LockState = false;

 private:
  Node* Part(std::string_view name) const { return Go ? Go->Find(name) : nullptr; }
  void Show(std::string_view name, bool isOn);

  bool m_isEditorGridMode = false;
};
