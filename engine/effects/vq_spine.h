// Plays figures for callers that know only the node that carries one. The figure's clips are its animations, the
// nodes below it are its bones, and a skin is the one of its children "skin_NAME" that is shown:
//
//   VqSpine::PlayAnimationUIGraphic(m_goModel, "idle", true, false);
//
// If the node carries no figure, nothing happens, and all answers are 0, false or null.
#pragma once

#include <string_view>

#include "engine/scene/node.h"

struct VqSpine {
  using Go = Handle<Node>;
  using Name = std::string_view;

  // When the figure doesn't have this skin, that is reported, and it keeps the present one.
  static void SetSkin(Go go, Name skin);
  static Vec3 GetBonePos(Go go, Name bone);  // in the world
  // The effect stays at the bone, wherever that moves.
  static void AddFollowEffect(Go go, Name bone, Go effect);
  static void RemoveFollowEffect(Go effect);

  // For figures in the world, which get their default skin. Without `forceReplay` an animation that plays already
  // goes on, and a new one loops if its clip says so.
  static void PlayAnimation(Go go, Name animation, bool loop, bool forceReplay);
  // For figures in windows; also plays while the game is paused. False when the figure has no such animation.
  static bool PlayAnimationUIGraphic(Go go, Name animation, bool loop, bool forceReplay);
  static float GetAnimDurTimeUIGraphic(Go go, Name animation);  // how long the animation is seen
  // Plays the first animation and at the same time, endlessly, the last one.
  static void PlayAllAnimLoopLast(Go go);
  // Starts the present animations of all figures below the node anew, so that they are in step with each other.
  static void ReplaySpineAnimation(Go go);
  static void SetAnimationTimeScale(Go go, float scale);
  static void SetSkeletonAnimationDeltaTime(Go go, float seconds);  // moves the animations on by hand
  static Go TryGetSkeletonAnimationGo(Go parent);                   // the first figure below `parent`
};
