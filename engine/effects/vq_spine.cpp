/*
 * Turns calls about skins, bones and animations into calls on a node's Clips and on the nodes
 * below it. Animations go through FigureOf, whose null ends the call early; skins and bones are
 * found by the names of nodes. Nothing is stored here: the present skin is whichever child is
 * active, and an effect remembers its bone in a BoneFollower of its own.
 */
#include "engine/effects/vq_spine.h"

#include "engine/content/content.h"
#include "engine/effects/clips.h"

namespace {
constexpr std::string_view kSkin = "skin_";

Clips* FigureOf(const Handle<Node>& go) { return go ? go->Get<Clips>() : nullptr; }

// Follows in LateUpdate, and at once when enabled. Only the position is copied, so the effect
// keeps its own rotation and scale; without a bone it stays where it is.
struct BoneFollower : Component {
  Handle<Node> Bone;
  void OnEnable() override { LateUpdate(); }
  void LateUpdate() override {
    if (Bone) GetNode()->SetWorldPosition(Bone->WorldPosition());
  }
};
}  // namespace

void VqSpine::SetSkin(Go go, Name skin) {
  if (!go) return;
  const std::string wanted = std::string(kSkin) + std::string(skin);
  std::vector<Node*> skins = go->Children();
  std::erase_if(skins, [](Node* child) { return !child->Name.starts_with(kSkin); });
  // PlayAnimation asks for "default" each time, so a figure without any skins must not be
  // reported.
  if (skins.empty() && skin == "default") return;
  // Has to come before the loop below, which would hide every skin if none had the wanted name.
  if (std::none_of(skins.begin(), skins.end(), [&](Node* child) { return child->Name == wanted; })) {
    return Content::ReportMissing("skin", go->Path().append(" ").append(skin));
  }
  for (Node* child : skins) child->SetActive(child->Name == wanted);
}

Vec3 VqSpine::GetBonePos(Go go, Name bone) {
  const Node* node = go ? go->FindBelow(bone) : nullptr;
  return node ? node->WorldPosition() : Vec3();
}
void VqSpine::AddFollowEffect(Go go, Name bone, Go effect) {
  Node* node = FigureOf(go) && effect ? go->FindBelow(bone) : nullptr;
  if (!node) return;
  BoneFollower& follower = effect->GetOrAdd<BoneFollower>();
  follower.Bone = node;
  // An effect that already has a follower just gets a new bone, without OnEnable, so it is placed
  // here rather than at the next LateUpdate.
  follower.LateUpdate();
}
void VqSpine::RemoveFollowEffect(Go effect) {
  if (effect) Destroy(effect->Get<BoneFollower>());
}

void VqSpine::PlayAnimation(Go go, Name animation, bool loop, bool forceReplay) {
  Clips* figure = FigureOf(go);
  if (!figure) return;
  SetSkin(go, "default");
  if (!forceReplay) {
    if (figure->Playing() != animation) figure->Play(animation);
    return;
  }
  // With `forceReplay`, an empty name just stops the figure.
  figure->StopAll();
  if (!animation.empty()) figure->Play(animation, loop);
}

bool VqSpine::PlayAnimationUIGraphic(Go go, Name animation, bool loop, bool forceReplay) {
  Clips* figure = FigureOf(go);
  if (!figure) return false;
  figure->Unscaled = true;
  if (forceReplay) figure->StopAll();
  return !animation.empty() && figure->Play(animation, loop);
}
float VqSpine::GetAnimDurTimeUIGraphic(Go go, Name animation) {
  const Clips* figure = FigureOf(go);
  // A clip of 2 s at speed 0.5 is seen for 4 s. A speed of 0 or less gives 0, which also avoids
  // dividing by zero.
  return figure && figure->Speed > 0 ? figure->Length(animation) / figure->Speed : 0;
}

void VqSpine::PlayAllAnimLoopLast(Go go) {
  Clips* figure = FigureOf(go);
  // An empty list has to end here, since back and front below need at least one clip.
  if (!figure || figure->All().empty()) return;
  figure->StopAll();
  figure->Play(figure->All().back().Name, true, 1);
  figure->Play(figure->All().front().Name, false);
}
void VqSpine::ReplaySpineAnimation(Go go) {
  if (!go) return;
  for (Clips* figure : go->GetAll<Clips>(false)) figure->Replay();
}

void VqSpine::SetAnimationTimeScale(Go go, float scale) {
  if (Clips* figure = FigureOf(go)) figure->Speed = scale;
}
void VqSpine::SetSkeletonAnimationDeltaTime(Go go, float seconds) {
  if (Clips* figure = FigureOf(go)) figure->Step(seconds);
}
// Gives the node and not its Clips, so that the result can be passed as `go` to the other methods.
VqSpine::Go VqSpine::TryGetSkeletonAnimationGo(Go parent) {
  const std::vector<Clips*> figures = parent ? parent->GetAll<Clips>() : std::vector<Clips*>();
  return figures.empty() ? nullptr : figures.front()->GetNode();
}
