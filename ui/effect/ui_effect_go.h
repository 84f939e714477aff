// Sparkles, glows and bursts in windows. An effect is there, playing, when the call that makes it returns; it is
// drawn in its window and cut by the masks above it. It goes with its window.
//
//   m_glow = CreateUIEffect(kGlow, m_tfGlow);   // of UIWindowBase; a number of the table CommonEffectConfig
//   m_glow->SetActive(false);
//   m_glow->m_GoObj()->SetPosition({0, 10, 0});
#pragma once

#include "engine/ui/ui_part.h"

// What is drawn below its node lies that many orders above the canvas, or at that order of the whole screen.
class UIEffectSortingLayer : public UiPart {
 public:
  static constexpr uint8_t kRole = kPart | kChanges;
  static void Fields(auto&& visit) {
    visit(Field{"order", &UIEffectSortingLayer::m_sortOrder},
          Field{"inCanvas", &UIEffectSortingLayer::m_calcCanvasLayer});
  }
  int32_t m_sortOrder = 0;
  bool m_calcCanvasLayer = true;

  void Change(Spot& spot) override;
};

// On the root of each effect. A handle reads as none once the effect is destroyed.
class UIEffectGo : public Component {
 public:
  Node* m_GoObj() const { return GetNode(); }
  bool IsActive() const { return GetNode()->ActiveSelf(); }
  void SetActive(bool on) { GetNode()->SetActive(on); }
  void ReplayEffect();
  void AddUIEffectSortingLayer(int32_t sortLayer, bool ignoreCanvasLayer = false);
  // Of all its nodes, but for those that are on `ignorLayer`.
  void SetLayer(int32_t layer, int32_t ignorLayer = 0);
  void SetSkeletonIsGray(bool isGray);
  void Destroy() { ::Destroy(GetNode()); }
};

// For effects that belong to no window; UIWindowBase has its own CreateUIEffect.
struct UIEffectHelper {
  // None for an unknown effect or without a parent.
  static Handle<UIEffectGo> CreateUIEffectGoById(uint32_t effectId, Handle<Node> parent);
  static Handle<UIEffectGo> CreateUIEffectGo(std::string_view path, Handle<Node> parent);
  static void DestroyGoEffect(Handle<UIEffectGo> go) {
    if (go) go->Destroy();
  }
};

// Registers these components, so that layouts can name them.
void RegisterUiEffectParts();
