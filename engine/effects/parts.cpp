/*
 * Registers the effect components by type, one call for each, in alphabetical order. A new
 * component that layout texts should name needs its own call here and the include of its header.
 * BoneFollower has no call: it is local to vq_spine.cpp, which adds it to nodes in code.
 */
#include "engine/effects/parts.h"

#include "engine/effects/clips.h"
#include "engine/effects/effect_lines.h"
#include "engine/effects/effect_timing.h"
#include "engine/effects/endless_ground.h"
#include "engine/effects/main_button.h"
#include "engine/effects/map_sprite_mask.h"
#include "engine/effects/particle_target_move.h"
#include "engine/effects/particles.h"
#include "engine/effects/range_mesh.h"
#include "engine/effects/texture_sheet.h"

void RegisterEffectParts() {
  RegisterComponent<AnimatedTextureUV>();
  RegisterComponent<ButtonLight>();
  RegisterComponent<CFanMesh>();
  RegisterComponent<Clips>();
  RegisterComponent<ComplexLineRenderController>();
  RegisterComponent<Delay>();
  RegisterComponent<EffectDestroyCtr>();
  RegisterComponent<EffectTimeDelay>();
  RegisterComponent<EndlessGround>();
  RegisterComponent<FollowLineRenderer>();
  RegisterComponent<LocalTrailRender>();
  RegisterComponent<MainButton>();
  RegisterComponent<MapSpriteMask>();
  RegisterComponent<ParticleTargetMove>();
  RegisterComponent<Particles>();
  RegisterComponent<TrailRenderClear>();
}
