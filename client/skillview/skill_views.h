// The views of skills, bullets, hits and buffs.
#pragma once

namespace BattleCore {
class EntityVisualFactory;
}

struct SkillViews {
  // Call it once: all actors that are made from then on get these views.
  static void Open();
  // Sets the views of bullets, for battles that begin after it.
  static void Register(BattleCore::EntityVisualFactory& factory);
};
