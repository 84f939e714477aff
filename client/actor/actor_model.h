// The look of an actor: its figure, what it holds and its shadow, by the table of models. Figures act by names,
// such as "idle" and "run" (ui/figure/figures.ui). The points of the body are below the parent of its node.
#pragma once

#include <string_view>
#include <vector>

#include "config/rows/model.h"
#include "engine/draw/look.h"
#include "engine/scene/node.h"

class Clips;
class EffectObject;
class Sprite;

enum class ModelType : int32_t { MainModelType = -1, WeaponModelType = 0, ActorShadowModelType = 1 };

class ActorModel : public Component {
 public:
  void OnDestroy() override { EndSparkles(); }

  bool IsDisplayFlipY = false;  // of a player who sees the board from the other side
  // 0: no weapon. An unknown model is logged and shows nothing.
  void RefreshModelInfo(uint32_t mainModelID, uint32_t weaponID = 0);
  const ResDef::ModelConfig* MainModelCfg() const { return m_config.Get(); }

  // Unless forced, what it is doing already goes on.
  void Play(std::string_view name, bool loop, bool forceReplay = false);
  void PlayOnce(std::string_view name);  // then it stands again
  void PlayDeath();                      // some look different as they die

  // The figure's own; what it holds keeps its colours. Buffs give it a colour, and drags a shade.
  void SetColor(Color color);
  void SetShade(Color shade);
  void EnableHighLight(Color color, float amount);
  void DisableHighLight() { EnableHighLight({}, 0); }
  void SetOutLine(int32_t width);  // 0: none

  void SetModelVisible(ModelType type, bool isVisible);
  void Mirror(bool isMirrored);
  void AimAt(Vec3 place);  // its weapon points there
  void LowerWeapon();
  // The figure gives way, in the world, and comes back at once: plants that shoot, and whoever is hit.
  void Push(Vec3 way);

 private:
  Node* Part(ModelType type) const;
  Sprite* Main() const;
  void Dress(const std::string& picture, const std::string& clips, float scale);
  void DressAsAlive();
  void PlaceShadow();
  void ShowWeapon(uint32_t weaponID);
  void ShowSparkles(uint32_t effectId, ModelType around);
  void EndSparkles();

  Ptr<const ResDef::ModelConfig> m_config;
  Handle<Node> m_figure;
  Handle<Clips> m_clips;
  std::vector<Handle<EffectObject>> m_sparkles;  // of its clothes and its weapon
  Vec3 m_home;
  Vec3 m_weaponTurn;
  Color m_color, m_shade;
  bool m_isMirrored = false;
  bool m_looksDead = false;
};
