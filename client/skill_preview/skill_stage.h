// The stage on which a developer tries a skill: a battle without waves, in which an actor uses it on a target, as
// often as the button is tapped.
#pragma once

#include <cstdint>

class SkillEditorPreview;

struct SkillStage {
  static inline uint32_t Caster = 0;      // the number of a plant, a monster or a hero
  static inline int32_t SkillDispId = 0;  // number of the skill's display data

  // When there is no such caster, only a line is written to the log.
  static void Begin(SkillEditorPreview& preview);
};
