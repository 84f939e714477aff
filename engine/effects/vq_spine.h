// Figures that act, for those who know only the node that carries one. Its clips are its animations, the nodes
// below it its bones, and a skin is the one that is shown of its children "skin_NAME":
//
//   VqSpine::PlayAnimationUIGraphic(m_goModel, "idle", true, false);
//
// Without a figure nothing happens, and every answer is neutral.
#pragma once

#include <string_view>

#include "engine/scene/node.h"

struct VqSpine {
  using Go = Handle<Node>;
  using Name = std::string_view;

  // A skin that the figure hasn't got is reported, and it keeps its own.
  static void SetSkin(Go go, Name skin);
  static Vec3 GetBonePos(Go go, Name bone);  // in the world
  // The effect stays at a bone, wherever that goes.
  static void AddFollowEffect(Go go, Name bone, Go effect);
  static void RemoveFollowEffect(Go effect);

  // In the world, in its default skin. Unless forced, what it is doing already goes on, and each animation knows
  // itself whether it loops.
  static void PlayAnimation(Go go, Name animation, bool loop, bool forceReplay);
  // In windows, also while the game is paused. False when it has no such animation.
  static bool PlayAnimationUIGraphic(Go go, Name animation, bool loop, bool forceReplay);
  static float GetAnimDurTimeUIGraphic(Go go, Name animation);  // as long as it is seen
  // Everything that it can do at once: the first animation, and the last one for ever.
  static void PlayAllAnimLoopLast(Go go);
  // All figures below the node begin anew what they are doing, in step with each other.
  static void ReplaySpineAnimation(Go go);
  static void SetAnimationTimeScale(Go go, float scale);
  static void SetSkeletonAnimationDeltaTime(Go go, float seconds);  // goes on by hand
  static Go TryGetSkeletonAnimationGo(Go parent);                   // the first figure below it
};
