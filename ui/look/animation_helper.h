// Items and panels of a window that appear one after another: each is clear and small, waits for its turn, then
// fades in and grows. How long that takes says the table AnimationHelperConfig, by window, or the caller.
//
//   AnimationHelper m_rows;                                  // of the window; ends with it
//   m_rows.FadeAndScaleAnimation(AnimationHelperType::MissionDailyPage, row->m_go, index);
//
// Only what has a CanvasGroup moves.
#pragma once

#include "base/list.h"
#include "base/ref.h"
#include "engine/scene/node.h"

namespace ResDef {
struct AnimationHelperConfig;
enum class AnimationHelperType : int32_t;
}  // namespace ResDef

class AnimationHelper {
 public:
  AnimationHelper() = default;
  AnimationHelper(const AnimationHelper&) = delete;
  ~AnimationHelper() { DestoryAnimation(); }

  void FadeAnimation(Handle<Node> obj, float delayTime, float duration, float oriAlpha, float targetAlpha);
  void FadeAndScaleAnimation(Handle<Node> obj, float delayTime, float duration, float oriScale, float targetScale);
  // As the table says; nothing without a row.
  void FadeAndScaleAnimation(ResDef::AnimationHelperType type, Handle<Node> obj, int32_t index);
  // In a list of `maxIndex` rows, of which `showCnt` are seen from `showIndex` on: only those move.
  void FadeAndZhanLingScaleAnimation(ResDef::AnimationHelperType type, Handle<Node> obj, int32_t index,
                                     int32_t showIndex, int32_t maxIndex, int32_t showCnt);
  // Ends all of them where they are.
  void DestoryAnimation();

 private:
  Ptr<const ResDef::AnimationHelperConfig> ConfigOf(ResDef::AnimationHelperType type);

  List<Handle<Node>> m_objects;  // that have been animated
  List<int32_t> m_acts;          // their tweens
  Ptr<const ResDef::AnimationHelperConfig> m_cfg;
  uint32_t m_cfgID = 0;
};
