#include "ui/window/ui_assets.h"

#include "core/resources/vq_resources.h"

Node* InstantiateUI(std::string_view resPath, Node* parent) {
  Ref<GameObjectAsset> asset = VqResources::LoadResourceAsset<GameObjectAsset>(std::string(resPath));
  return asset && asset->Template ? asset->Template->Clone(parent) : nullptr;
}
