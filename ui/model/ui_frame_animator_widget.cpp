/*
 * Puts a model's picture into one image and plays its clips by state. InitWidget has to come
 * first: it turns the image's Clips into a figure of the given type, in which SwitchUIAnim then
 * finds a clip by name.
 */
#include "ui/model/ui_frame_animator_widget.h"

#include "engine/effects/clips.h"
#include "ui/look/ui_sprite_helper.h"

void UIFrameAnimatorWidget::InitWidget(Ptr<const ResDef::FrameModelConfig> modelConfig, FrameSpriteType type,
                                       bool needNativeSize, FrameAnimState initState) {
  if (!modelConfig) return;
  m_go->SetPosition({modelConfig->OffsetX, modelConfig->OffsetY, 0});
  UISpriteHelper::SetSprite(m_imgDisplay, modelConfig->ModelFileUI, needNativeSize);
  ActAsFigure(*m_imgDisplay->GetNode()->Get<Clips>(), modelConfig->ModelFileUI, type);
  if (initState != FrameAnimState::Max) SwitchUIAnim(initState);
}

void UIFrameAnimatorWidget::SwitchUIAnim(FrameAnimState id) {
  // The names stand in the order of FrameAnimState, so the state is the index: Skill_1 is 3 and
  // gives "skill1". A new state needs its name at the same place. Max is 20, the size of the list,
  // and ends at the check below.
  constexpr std::string_view kNames[] = {"idle",    "run",   "death", "skill1",  "skill2",  "hurt1",   "hurt2",
                                         "appear",  "loop",  "over",  "appear1", "appear2", "appear3", "appear4",
                                         "appear5", "idle1", "idle2", "idle3",   "idle4",   "idle5"};
  const auto state = static_cast<size_t>(id);
  Clips& clips = *m_imgDisplay->GetNode()->Get<Clips>();
  if (state >= std::size(kNames)) return;
  const std::string_view clip = FigureClip(clips, kNames[state]);
  // A clip that runs already isn't started over, and a missing one, without length, leaves the
  // present one running.
  if (clips.Playing() != clip && clips.Length(clip) > 0) clips.Play(clip);
}

void UIFrameAnimatorWidget::SwitchUIAnimDelay(FrameAnimState id, float delay) {
  if (delay <= 0) return;
  // A newer request takes the place of the one still waiting.
  EndTimer(m_gameTimer);
  m_gameTimer = After("UIFrameAnimWidgetTimer", delay, [this, id] { SwitchUIAnim(id); });
}
