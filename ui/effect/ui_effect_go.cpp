/*
 * Effects are made here from a table row or a path: the row gives path and scale, the path gives a
 * template that is cloned below the parent, and a UIEffectGo is added to the clone's root. The
 * methods of UIEffectGo then work on that root or on what lies below it. Its sorting component
 * changes the drawing order later, when Change is called with a Spot.
 */
#include "ui/effect/ui_effect_go.h"

#include "core/resources/vq_resources.h"
#include "engine/content/content.h"
#include "engine/ui/graphic.h"
#include "engine/ui/spot.h"
#include "game/tables/common_effect_config_mgr.h"

void UIEffectSortingLayer::Change(Spot& spot) {
  // With an incoming order of 5 and m_sortOrder 3 the result is 8 in the canvas, or 3 without it.
  spot.Order = m_calcCanvasLayer ? spot.Order + m_sortOrder : m_sortOrder;
}

// Particles and clips begin with their node.
void UIEffectGo::ReplayEffect() {
  // A hidden effect stays hidden: the switch off and on would otherwise show it.
  if (!IsActive()) return;
  SetActive(false);
  SetActive(true);
}

void UIEffectGo::AddUIEffectSortingLayer(int32_t sortLayer, bool ignoreCanvasLayer) {
  // A second call finds the same component and overwrites its values, so orders don't add up.
  UIEffectSortingLayer& layer = GetNode()->GetOrAdd<UIEffectSortingLayer>();
  layer.m_sortOrder = sortLayer;
  layer.m_calcCanvasLayer = !ignoreCanvasLayer;
}

void UIEffectGo::SetLayer(int32_t layer, int32_t ignorLayer) {
  GetNode()->Visit([&](Node& node) {
    // 0 means no exception, so nodes on layer 0 can't be spared by this argument.
    if (ignorLayer == 0 || node.Layer != ignorLayer) node.Layer = layer;
    return true;
  });
}

void UIEffectGo::SetSkeletonIsGray(bool isGray) {
  // Ungraying sets the default colour, not the tint that a graphic had before.
  Color tint = isGray ? Color::Hex(0x989898) : Color();
  for (Graphic* graphic : GetNode()->GetAll<Graphic>()) graphic->Colors.Tint = tint;
}

Handle<UIEffectGo> UIEffectHelper::CreateUIEffectGoById(uint32_t effectId, Handle<Node> parent) {
  Ptr<const ResDef::CommonEffectConfig> config = CommonEffectConfigMgr::Instance().GetCommonEffectConfig(effectId);
  if (!config) return nullptr;
  Handle<UIEffectGo> effect = CreateUIEffectGo(config->EffectPath, parent);
  if (effect) effect->m_GoObj()->Scale = {config->Scale, config->Scale, config->Scale};
  return effect;
}

Handle<UIEffectGo> UIEffectHelper::CreateUIEffectGo(std::string_view path, Handle<Node> parent) {
  if (!parent) return nullptr;
  Ref<GameObjectAsset> asset = VqResources::LoadResourceAsset<GameObjectAsset>(std::string(path));
  const Node* found = asset ? asset->Template.Get() : nullptr;
  // This also reports an asset that was loaded but has no template.
  if (!found) Content::ReportMissing("effect", path);
  // An effect without a layout is an empty node, which plays unseen: code may wait for the effect and move it.
  Node* node = found ? found->Clone(parent.Get()) : new Node(path, parent.Get());
  return &node->Add<UIEffectGo>();
}

void RegisterUiEffectParts() { RegisterComponent<UIEffectSortingLayer>(); }
