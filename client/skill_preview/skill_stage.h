// Where a developer tries a skill: a battle without waves, in which one actor plays it at a target, as often as
// the button is tapped.
#pragma once

#include <cstdint>

class SkillEditorPreview;

struct SkillStage {
  static inline uint32_t Caster = 0;      // a plant, a monster or a hero, by his number
  static inline int32_t SkillDispId = 0;  // how the skill looks

  // The log tells when there is no such caster.
  static void Begin(SkillEditorPreview& preview);
};
