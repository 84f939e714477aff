/*
 * Starts delayed fade and scale tweens and keeps their ids, so that DestoryAnimation can cancel
 * them. The overloads build on each other: the one for lists counts the index from the first
 * visible row, the one for table rows turns the index into a delay, and the last sets the starting
 * look and starts the tweens. Nodes without a CanvasGroup are left alone.
 */
#include "ui/look/animation_helper.h"

#include "config/rows/effect.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "game/tables/animation_helper_config_mgr.h"

using ResDef::AnimationHelperType;

namespace {
CanvasGroup* GroupOf(Handle<Node> obj) { return obj ? obj->Get<CanvasGroup>() : nullptr; }
}  // namespace

void AnimationHelper::FadeAnimation(Handle<Node> obj, float delayTime, float duration, float oriAlpha,
                                    float targetAlpha) {
  CanvasGroup* group = GroupOf(obj);
  if (!group) return;
  if (!m_objects.Contains(obj)) m_objects.push_back(obj);
  // Set at once and not by the tween, so that the node already has its starting look during the
  // delay.
  group->Alpha = std::max(oriAlpha, 0.0f);
  m_acts.push_back(Tween::Fade(group, targetAlpha, duration).Delay(delayTime).Start());
}

void AnimationHelper::FadeAndScaleAnimation(Handle<Node> obj, float delayTime, float duration, float oriScale,
                                            float targetScale) {
  if (!GroupOf(obj)) return;
  // Has to come before the new start values and tweens: those of an earlier call would work
  // against them, and a later cancel could end the new ones too.
  if (m_objects.Contains(obj)) Tween::Cancel(obj.Get());
  float from = std::max(oriScale, 0.0f);
  obj->Scale = {from, from, from};
  FadeAnimation(obj, delayTime, duration, 0, 1);
  Vec3 target = {targetScale, targetScale, targetScale};
  m_acts.push_back(Tween::Scale(obj.Get(), target, duration).Delay(delayTime).Start());
}

Ptr<const ResDef::AnimationHelperConfig> AnimationHelper::ConfigOf(AnimationHelperType type) {
  auto id = static_cast<uint32_t>(type);
  // The id is swapped in the same step as it is compared, so the table is asked only when the type
  // changes; a missing row is remembered as well.
  if (std::exchange(m_cfgID, id) != id) m_cfg = AnimationHelperConfigMgr::Instance().GetAnimationHelperConfig(id);
  return m_cfg;
}

void AnimationHelper::FadeAndScaleAnimation(AnimationHelperType type, Handle<Node> obj, int32_t index) {
  Ptr<const ResDef::AnimationHelperConfig> row = ConfigOf(type);
  if (!row) return;
  // With a first delay of 0.1 and an interval of 0.2, index 2 waits 0.5 seconds.
  float delay = row->FirstDelayTime + row->IntervalTime * static_cast<float>(index);
  FadeAndScaleAnimation(obj, delay, row->Duration, row->InitScale, row->TargetScale);
}

void AnimationHelper::FadeAndZhanLingScaleAnimation(AnimationHelperType type, Handle<Node> obj, int32_t index,
                                                    int32_t showIndex, int32_t maxIndex, int32_t showCnt) {
  // At the end of the list the last rows stay in sight, as it can't scroll any further.
  int32_t first = std::min(showIndex, maxIndex - showCnt);
  // With 10 rows, 5 of them seen, and showIndex 8, first is min(8, 5) = 5: row 4 stays as it is,
  // and row 7 takes turn 2.
  if (index >= first) FadeAndScaleAnimation(type, obj, index - first);
}

void AnimationHelper::DestoryAnimation() {
  for (int32_t act : m_acts) Tween::Cancel(act);
  m_acts.clear();
  m_objects.clear();
}
