// What skills, bullets, hits and buffs look like.
#pragma once

namespace BattleCore {
class EntityVisualFactory;
}

struct SkillViews {
  // Once: actors show from now on what happens to them.
  static void Open();
  // Bullets of the battles to come.
  static void Register(BattleCore::EntityVisualFactory& factory);
};
