// Shows pictures one after another, on a sprite of the scene or a picture of a window. Which ones say their names:
// "101_2-idle_1" is the first one of plant 101 at level 2, "1011-run_1" that of the monster 1011.
#pragma once

#include <string>
#include <vector>

#include "base/delegate.h"
#include "engine/scene/component_type.h"
#include "features/challenges/mini_game/plant_data.h"

namespace MiniGame_10 {

enum class AnimationType { Idle, Run, Die };

class SpritesAnimation : public Component {
 public:
  static void Fields(auto&& visit) { visit(Field{"frames", &SpritesAnimation::Effect}); }
  std::string Effect;  // shows all pictures whose names begin so, from the first one on whenever it is enabled

  void ShowPlant(const PlantData& plant);
  void ShowMonster(int32_t monsterID);  // shows the monster as it runs
  void ShowIdle(int32_t monsterID);     // shows the monster as large as its picture
  // Once, or again and again. `onComplete` comes at the end of what is played once; without pictures, now.
  void PlayAnimation(AnimationType type, bool isLoop, Delegate<void()> onComplete = {});

  void OnEnable() override;
  void Update() override;

 private:
  void Load(const std::string& atlas, const std::string& part);
  void Show();

  int32_t m_monster = 0;
  std::vector<std::string> m_frames;
  size_t m_currentFrame = 0;
  float m_timer = 0;
  bool m_isLoop = true;
  Delegate<void()> m_onComplete;
};

}  // namespace MiniGame_10
