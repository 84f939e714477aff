#include "ui/model/ui_frame_animator_widget.h"

#include "core/time/game_timer.h"
#include "engine/effects/clips.h"
#include "ui/look/ui_sprite_helper.h"

void UIFrameAnimatorWidget::OnDestroy() { GameTimerMgr::Instance().DestroyTimer(m_gameTimer); }

void UIFrameAnimatorWidget::InitWidget(Ptr<const ResDef::FrameModelConfig> modelConfig, bool needNativeSize,
                                       FrameAnimState initState) {
  if (!modelConfig) return;
  m_go->SetPosition({modelConfig->OffsetX, modelConfig->OffsetY, 0});
  UISpriteHelper::SetSprite(m_imgDisplay, modelConfig->ModelFileUI, needNativeSize);
  if (initState != FrameAnimState::Max) SwitchUIAnim(initState);
}

// The layout has a clip for each state that can be seen.
void UIFrameAnimatorWidget::SwitchUIAnim(FrameAnimState id) {
  constexpr std::string_view kNames[] = {"Idle",    "Move",    "Die",     "Skill_1",   "Skill_2",
                                         "Hurt1",   "Hurt2",   "Appear",  "SkillLoop", "SkillLoopOver",
                                         "Appear1", "Appear2", "Appear3", "Appear4",   "Appear5",
                                         "Idle1",   "Idle2",   "Idle3",   "Idle4",     "Idle5"};
  auto state = static_cast<size_t>(id);
  Clips* clips = m_imgDisplay->GetNode()->Get<Clips>();
  if (state < std::size(kNames) && clips->Length(kNames[state]) > 0) clips->Play(kNames[state]);
}

void UIFrameAnimatorWidget::SwitchUIAnimDelay(FrameAnimState id, float delay) {
  if (delay <= 0) return;
  GameTimerMgr::Instance().DestroyTimer(m_gameTimer);
  m_gameTimer = GameTimerMgr::Instance().CreateOnceTimer(
      "UIFrameAnimWidgetTimer", delay, GameTimerAction::Fn(this, [this, id] { SwitchUIAnim(id); }));
}
