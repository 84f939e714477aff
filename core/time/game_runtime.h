// Whether the game was started to edit skills, which only developers can do.
#pragma once

#include "core/service/vq_platform.h"

class GameRuntime {
 public:
  static bool IsSkillEditor() { return m_isSkillEditor; }
  static void SetIsSkillEditor(bool value) { m_isSkillEditor = value && VqPlatform::IsEditorPlatform(); }

 private:
  static inline bool m_isSkillEditor = false;
};
