// The look of an actor by the table of models: its figure, its weapon and its shadow. Figures act by names such as
// "idle" and "run" (ui/figure/figures.ui). The points of the body lie below the parent of this component's node.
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

  bool IsDisplayFlipY = false;  // of a player on the other side of the board
  // The weapon 0 is none. For an unknown model nothing is shown, and the log says so.
  void RefreshModelInfo(uint32_t mainModelID, uint32_t weaponID = 0);
  const ResDef::ModelConfig* MainModelCfg() const { return m_config.Get(); }

  // Without `forceReplay` a clip that plays already goes on.
  void Play(std::string_view name, bool loop, bool forceReplay = false);
  void PlayOnce(std::string_view name);  // then it stands again
  void PlayDeath();                      // some models look different as they die
  void HoldStill(bool isHeld);           // in the midst of what it does, until it is let go or dies

  // These change the figure, not its weapon. Buffs use SetColor, drags SetShade.
  void SetColor(Color color);
  void SetShade(Color shade);
  void EnableHighLight(Color color, float amount);
  void DisableHighLight() { EnableHighLight({}, 0); }
  void SetOutLine(int32_t width);  // 0: none

  void SetModelVisible(ModelType type, bool isVisible);
  void Mirror(bool isMirrored);
  void AimAt(Vec3 place);  // turns the weapon to this place
  void LowerWeapon();
  // Pushes the figure away, in the world; it comes back at once. For plants that shoot, and actors that are hit.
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
  std::vector<Handle<EffectObject>> m_sparkles;  // effects of its clothes and its weapon
  Vec3 m_home;
  Vec3 m_weaponTurn;
  Color m_color, m_shade;
  bool m_isMirrored = false;
  bool m_looksDead = false;
};
