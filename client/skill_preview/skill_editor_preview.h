// The button that plays the skill which a developer looks at. The tools of the scene give the caster and the
// skill.
#pragma once

#include "battle/actor/actor_ref.h"
#include "engine/scene/component_type.h"
#include "engine/scene/node.h"

class SkillEditorPreview {
 public:
  BattleCore::ActorRef m_casterActor;  // who sets it takes it back before his battle ends
  int32_t m_skillDispId = 0;           // how the skill looks; 0: no button

  void OnGUI();
  void OnSkillBtnClick() const;

 private:
  Handle<Node> m_button;
  int32_t m_shownDispId = 0;
};

class SkillPreviewBehaviour : public Component {
 public:
  void Update() override { m_preview.OnGUI(); }
  SkillEditorPreview m_preview;
};
