/*
 * Lets a developer replay a skill in a running battle by tapping a button. OnGUI makes the button
 * when it is first needed and keeps the skill's number on it. A tap finds the skill for that
 * number, reads its text again, sees to it that a target stands ahead and has the caster's preview
 * component play it.
 */
#include "client/skill_preview/skill_editor_preview.h"

#include "battle/actor/actor_entity.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/hero_skill_preview_ctrl.h"
#include "battle/core/battle.h"
#include "battle/display/skill_disp.h"
#include "battle/files/config_folder.h"
#include "battle/frame/battle_context.h"
#include "battle/level/skill_editor_logic.h"
#include "client/skill_preview/actor_light_editor_mgr.h"
#include "client/skill_preview/editor_camera.h"
#include "client/skill_preview/skill_editor_touch_ctrl_ui.h"
#include "core/log/vq_logger.h"
#include "core/singleton/game_parts.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/tables/skill_config_mgr.h"
#include "ui/window/ui_assets.h"
#include "ui/window/window_classes.h"

void SkillEditorPreview::OnGUI() {
  // Both numbers start at 0, so nothing is made until a skill is set.
  if (m_skillDispId == m_shownDispId) return;
  // Noted before the button is made, so a failed load is tried again only when the number changes.
  m_shownDispId = m_skillDispId;
  if (!m_button) {
    Node* root = InstantiateUI("Debug/SkillPreviewGO", nullptr);
    if (!root) return;
    root->EnterScene(true);
    m_button = root->Find("m_btnSkill");
    m_button->Get<Button>()->OnClick.Add<&SkillEditorPreview::OnSkillBtnClick>(this);
  }
  m_button->SetActive(m_skillDispId > 0);
  m_button->Find("Text")->Get<Text>()->SetText(std::to_string(m_skillDispId));
}

// Reads the skill anew, so that a developer's changes to its text are played at once.
static void TakeChanges(BattleCore::Battle& battle, int32_t skillDispId) {
  BattleCore::SkillDispData data;
  // When reading throws, the update is skipped and the battle keeps the data it had. The tap still
  // plays the skill.
  try {
    ReadRecordFile(Format("content/battle/garden/tables/SkillDisp/{0}.txt", skillDispId), data);
    battle.UpdateSkillDispData(skillDispId, std::move(data));
  } catch (const GameError& error) {
    VqLogger::Error("{0}", error.what());
  }
}

void SkillEditorPreview::OnSkillBtnClick() {
  const uint32_t skill = SkillConfigMgr::Instance().GetSkillIdByDispIdForEditor(m_skillDispId);
  if (skill == 0) return VqLogger::Error("Cant find skillId by SkillDispId[{0}]", m_skillDispId);
  if (!m_casterActor) return VqLogger::Error("find caster gameobject failed, restart skill preview");
  TakeChanges(*m_casterActor->Context().battle, m_skillDispId);
  PlaceTarget();
  auto* preview = m_casterActor->GetCmpt<BattleCore::HeroSkillPreviewCtrl>();
  if (preview) preview->DoSkill(skill, m_skillDispId, {});
}

// The caster goes on by himself after his first skill, so no target lives for long.
void SkillEditorPreview::PlaceTarget() {
  constexpr int32_t kMonster = 1, kPlant = 1;
  const BattleCore::TSVector ahead(0, 0, 2);
  if (!m_casterActor || (m_target && !m_target->IsDied())) return;
  // The target has to be an enemy: a monster gets a plant, while a plant or a hero gets a monster.
  const int32_t target = BattleCore::ActorEntityHelper::IsMonsterActor(m_casterActor) ? kPlant : kMonster;
  // The cast holds only in a battle started with SkillEditorType, as SkillStage::Begin does.
  auto& level = static_cast<BattleCore::BattleSkillEditorLogic&>(*m_casterActor->Context().logic);
  m_target = level.CreateActorInSkillEditor(target, m_casterActor->Position() + ahead, 0, false);
}

void EditorTouchView::OnCreate() { m_go->Get<EventTrigger>()->Drag.Add<&EditorTouchView::OnDrag>(this); }

void InGame_skill_preview() {
  RegisterWindows<SkillEditorTouchCtrlUI>();
  AddSystem<SkillEditorCameraMgr>();
  RegisterComponent<SkillPreviewBehaviour>();
  RegisterComponent<MainLightData>();
}
