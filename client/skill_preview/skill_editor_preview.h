// The button that plays the skill on which a developer works. The tools of the scene set the caster and the
// skill.
#pragma once

#include "battle/actor/actor_ref.h"
#include "engine/scene/component_type.h"
#include "engine/scene/node.h"

class SkillEditorPreview {
 public:
  BattleCore::ActorRef m_casterActor;  // whoever sets it clears it before the battle ends
  int32_t m_skillDispId = 0;           // number of the skill's display data; 0: no button

  void OnGUI();
  void OnSkillBtnClick();
  void PlaceTarget();  // in front of the caster, unless the last one lives

 private:
  BattleCore::ActorRef m_target;
  Handle<Node> m_button;
  int32_t m_shownDispId = 0;
};

class SkillPreviewBehaviour : public Component {
 public:
  void Update() override { m_preview.OnGUI(); }
  SkillEditorPreview m_preview;
};
