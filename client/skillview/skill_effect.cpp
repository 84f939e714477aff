/*
 * Picks the effect for a skill element and works out its place, direction, size and duration.
 * Show, ShowAtTarget and ShowAtHit each draw a variant with SelectEffectInfo and read the position
 * mode of the element. They then hand over to ShowOn, for effects that follow an actor, or to
 * ShowAt, for effects that stay where they are. Both get their settings from ParamOf, which builds
 * on the free functions EffectOf and FindGroupPath. A null result means that nothing is shown, and
 * callers have to expect it.
 */
#include "client/skillview/skill_effect.h"

#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_entity.h"
#include "battle/attr/actor_attr_data.h"
#include "client/battle/place/battle_core_util.h"
#include "config/rows/skill.h"
#include "core/util/vq_zunda_util.h"
#include "game/tables/skill_config_mgr.h"

using BattleCore::ActorEntity;
using BattleCore::ActorModelForward;
using BattleCore::SkillBulletEffect;
using BattleCore::SkillEffectDir;
using BattleCore::SkillEffectInfo;
using BattleCore::SkillEffectPosition;
using BattleCore::SkillEffectPosMode;
using BattleCore::SkillEffectSortlayer;
using BattleCore::TSVector;

namespace {

// Without an actor the answer is false, so callers fall back to the front variant or the normal
// layer.
bool LooksAway(const ActorEntity* actor) {
  return actor &&
         (actor->ModelForward == ActorModelForward::RIGHT_UP || actor->ModelForward == ActorModelForward::LEFT_UP);
}

// `otherwise` is used for a ModelForward that is none of the four diagonals.
TSVector ByForward(const ActorEntity& actor, TSVector otherwise, TSVector rightUp, TSVector rightDown,
                   TSVector leftUp, TSVector leftDown) {
  switch (actor.ModelForward) {
    case ActorModelForward::RIGHT_UP: return rightUp;
    case ActorModelForward::RIGHT_DOWN: return rightDown;
    case ActorModelForward::LEFT_UP: return leftUp;
    case ActorModelForward::LEFT_DOWN: return leftDown;
    default: return otherwise;
  }
}

Quat LookAlong(TSVector direction) { return BattleCoreUtil::LookAlong(BattleCoreUtil::ToDirection(direction)); }

}  // namespace

template <class Info>
std::string FindGroupPath(const Info& info, uint32_t skillId, bool* keepsRotation) {
  constexpr uint32_t kBySkill = 1, kBySkin = 2;
  if (!info.m_useEffectGroupID) return info.m_prefabPath;
  // The effect's own path remains if no row of the group fits.
  std::string found = info.m_prefabPath;
  for (const auto& row :
       SkillConfigMgr::Instance().GetEffectGroupConfigs(static_cast<uint32_t>(info.m_effectGroupID))) {
    const bool isOfSkill = row->EffectGroupParamType == kBySkill && row->EffectGroupParam == skillId;
    // Rows for certain skins count for nobody, because no skin changes shots. Those for the skin 0 count for
    // everybody.
    const bool isForAll = row->EffectGroupParamType == kBySkin && row->EffectGroupParam == 0;
    if (!isOfSkill && !isForAll) continue;
    // A Count of 0 becomes 1, and a Count of 5 with 3 paths becomes 3. A row that fits needs at
    // least one path, because std::clamp requires an upper bound that isn't below the lower one.
    const int32_t count = std::clamp(static_cast<int32_t>(row->Count), 1, row->EffectPath.Count());
    found = row->EffectPath[VqZundaUtil::RandomRangeInt(0, count)];
    // A row for everybody is only provisional: the search goes on, and a later row that fits
    // replaces it. A row for the skill is final. With the rows skin 0, skill 7, skin 0, skill 7
    // gets the second and never reads the third.
    if (!isOfSkill) continue;
    if (keepsRotation) *keepsRotation = row->KeepEffectSelfFoward == 1;
    break;
  }
  return found;
}
// The body of the template is in this file, so other files can link only against the types listed
// here. A further type of info needs its own line, and the same holds for LayerOf below.
template std::string FindGroupPath(const SkillEffectInfo&, uint32_t, bool*);
template std::string FindGroupPath(const SkillBulletEffect&, uint32_t, bool*);

template <class Info>
SkillEffectSortlayer LayerOf(const Info& info, const ActorEntity* bearer) {
  // The layer for the back needs both: the switch in the data and a bearer that looks away.
  return info.m_sortlayerEffectByModelForward && LooksAway(bearer) ? info.m_sortlayerBack : info.m_sortlayer;
}
template SkillEffectSortlayer LayerOf(const SkillBulletEffect&, const ActorEntity*);
template SkillEffectSortlayer LayerOf(const SkillEffectInfo&, const ActorEntity*);

Vec3 OffsetFromPoint(const BattleCore::SkillDummyParam& place, const ActorEntity& bearer) {
  // The four offsets by direction count only when the switch is on; otherwise one offset serves
  // all directions.
  return BattleCoreUtil::ToVec(place.m_openModelForwardOffset
                                   ? ByForward(bearer, place.m_posOffset, place.m_posOffsetRightUp,
                                               place.m_posOffsetRightDown, place.m_posOffsetLeftUp,
                                               place.m_posOffsetLeftDown)
                                   : place.m_posOffset);
}

EffectParam EffectOf(const SkillEffectInfo& info, const ActorEntity* bearer) {
  // Both sizes are worked out, and m_scaleType picks one. With SCALE_WHOLE and 1.5 the effect gets
  // 1.5 on all axes, and the three single values are ignored. The path set below is the effect's
  // own; callers that want the one of a group replace it.
  const Vec3 whole = Vec3(1, 1, 1) * info.m_scale.AsFloat();
  const Vec3 single(info.m_scaleX.AsFloat(), info.m_scaleY.AsFloat(), info.m_scaleZ.AsFloat());
  return {.Path = info.m_prefabPath,
          .Scale = info.m_scaleType == BattleCore::ScaleType::SCALE_WHOLE ? whole : single,
          .Layer = LayerOf(info, bearer)};
}

// The element is kept by reference and must outlive this object. The caster is kept by handle and
// may vanish, so the public methods test it before they call the private ones, which use it
// untested.
SkillEffectHandleComm::SkillEffectHandleComm(const BattleCore::SkillElemEffect& element, GameActor& caster,
                                             uint32_t skillId, float lifetime)
    : m_elemData(element), m_caster(&caster), m_skillId(skillId), m_lifetime(lifetime) {}

// Chooses at random among the variants that show something.
const SkillEffectInfo* SkillEffectHandleComm::SelectEffectInfo() const {
  // Only the first variant has a form for the back. The other three stay in the draw whichever way
  // the caster looks.
  const bool isBack = m_elemData.m_openBackEffect && LooksAway(&m_caster->Entity());
  const SkillEffectInfo* variants[] = {isBack ? &m_elemData.m_effectInfoBack : &m_elemData.m_effectInfo,
                                       &m_elemData.m_effectInfo2, &m_elemData.m_effectInfo3,
                                       &m_elemData.m_effectInfo4};
  // Moves the variants that have an asset to the front and keeps their order. If only the first
  // and third have one, `end` lies 2 after the start and the draw is between these two. A group
  // whose id is 0 counts as no asset.
  const auto end = std::remove_if(std::begin(variants), std::end(variants), [](const SkillEffectInfo* info) {
    return info->m_prefabPath.empty() && !(info->m_useEffectGroupID && info->m_effectGroupID > 0);
  });
  const int32_t count = static_cast<int32_t>(end - variants);
  return count == 0 ? nullptr : variants[VqZundaUtil::RandomRangeInt(0, count)];
}

// How much longer the effect is shown, because the skill lasts longer.
float SkillEffectHandleComm::DurationRatio() const {
  // The attribute is a share on top of the whole: 0.2 gives a ratio of 1.2, so 5 seconds become 6.
  return 1 + BattleCore::ActorAttrHelper::GetShownAttr(m_caster->Entity(),
                                                       BattleCore::ActorAttrDataType::SkillDuration, m_skillId,
                                                       m_elemData.m_subSkillID)
                 .AsFloat();
}

// The bearer decides only the layer. The duration depends on the caster, even if the effect is
// shown on a target.
EffectParam SkillEffectHandleComm::ParamOf(const SkillEffectInfo& info, const GameActor& bearer) const {
  EffectParam param = EffectOf(info, &bearer.Entity());
  param.Path = FindGroupPath(info, m_skillId);
  // Only a lifetime from the effect's data grows with the skill: 2 seconds with a bonus of 0.5
  // become 3. The fallback m_lifetime is taken as it is, so its 0 stays 0.
  param.Duration =
      info.m_lifeTime > BattleCore::FP::Zero ? info.m_lifeTime.AsFloat() * DurationRatio() : m_lifetime;
  param.DelayDestroy = info.m_delayDestroyTime.AsFloat();
  param.DelayShow = info.m_delayShowTime.AsFloat();
  param.Limit = EffectNumLimitType::SkillEffect;
  return param;
}

// The offset from a place that doesn't turn with an actor. If the element says so, it is mirrored for a monster
// that walks left.
Vec3 SkillEffectHandleComm::OffsetOfPlace() const {
  Vec3 offset = Offset(*m_caster);
  if (m_elemData.m_position.m_dummyParam.m_bMonsterLeftFlip && m_caster->Entity().IsMoveToLeft)
    offset.x = -offset.x;
  return offset;
}

Vec3 SkillEffectHandleComm::Offset(const GameActor& actor) const {
  return OffsetFromPoint(m_elemData.m_position.m_dummyParam, actor.Entity());
}

// The offset from a point of the actor's body. If the element says so, it turns with the actor.
Vec3 SkillEffectHandleComm::OffsetOfPoint(const GameActor& actor) const {
  const Vec3 offset = Offset(actor);
  // The rotation follows the direction of the actor in the battle, not that of its displayed node.
  return m_elemData.m_position.m_isSelfAxis ? LookAlong(actor.Entity().Forward()) * offset : offset;
}

// Directions that need a target give a default Quat when there is none, as when Show calls this.
// The normal comes only from ShowAtHit; for other callers it is a zero vector.
Quat SkillEffectHandleComm::Rotation(const GameActor* target, TSVector normal) const {
  const ActorEntity& caster = m_caster->Entity();
  switch (m_elemData.m_position.m_dirType) {
    case SkillEffectDir::DIR_AS_TARGET: return target ? LookAlong(target->Entity().Forward()) : Quat();
    case SkillEffectDir::DIR_AS_CASTER: return LookAlong(caster.Forward());
    case SkillEffectDir::DIR_CASTER_TO_TARGET:
      // no comment
      return target ? LookAlong(target->Entity().Position() - caster.Position()) : Quat();
    case SkillEffectDir::DIR_HIT_NORMAL: return LookAlong(normal);
    case SkillEffectDir::DIR_DEFINE: {
      const BattleCore::SkillRotateParam& turn = m_elemData.m_position.m_rotateParam;
      const TSVector degrees = turn.m_openModelForwardRotate
                                   ? ByForward(caster, turn.m_rotate, turn.m_rotateRightUp, turn.m_rotateRightDown,
                                               turn.m_rotateLeftUp, turn.m_rotateLeftDown)
                                   : turn.m_rotate;
      return Quat::FromEuler(BattleCoreUtil::ToVec(degrees));
    }
    // This is the rotation of the displayed node, while DIR_AS_CASTER above uses the direction
    // from the battle.
    case SkillEffectDir::DIR_CASTER_ROTATE: return m_caster->GetNode()->WorldRotation();
    default: return {};
  }
}

Handle<EffectObject> SkillEffectHandleComm::ShowOn(GameActor& actor, const SkillEffectInfo& info,
                                                   Quat rotation) const {
  const SkillEffectPosition& position = m_elemData.m_position;
  EffectParam param = ParamOf(info, actor);
  // The player's own character gets its effects even when the limit for skill effects is reached.
  param.Force = actor.IsSelf() && actor.ActorType() == BattleCore::ActorEntityType::eGamePlayer;
  return EffectSys::Instance().CreateFollowingEffect(param,
                                                     {.Point = actor.Point(position.m_dummyParam.m_pos),
                                                      .Offset = OffsetOfPoint(actor),
                                                      .SyncRotation = position.m_syncRotateWithDummy != 0,
                                                      .SyncScaleXSign = position.m_syncScaleXSignWithDummy != 0},
                                                     rotation);
}

// Effects of bosses are shown even if there are too many.
Handle<EffectObject> SkillEffectHandleComm::ShowAt(Vec3 place, const SkillEffectInfo& info, Quat rotation) const {
  // The caster is given as the bearer even for a place at a target, so the layer depends on where
  // the caster looks.
  EffectParam param = ParamOf(info, *m_caster);
  param.Force = m_caster->Entity().IsBoss();
  return EffectSys::Instance().CreateWorldPosEffect(param, place, rotation);
}

Handle<EffectObject> SkillEffectHandleComm::Show() {
  // This test has to come first, because the offset and the point below are read from the caster.
  const SkillEffectInfo* info = m_caster ? SelectEffectInfo() : nullptr;
  if (!info) return nullptr;
  GameActor& caster = *m_caster;
  const Vec3 offset = OffsetOfPlace(), own = caster.GetNode()->WorldPosition();
  const Node* point = caster.Point(m_elemData.m_position.m_dummyParam.m_pos);
  // Modes that need a target or a hit end in the default and give null. So does a place at a body
  // point that the caster doesn't have.
  switch (m_elemData.m_position.m_posMode) {
    case SkillEffectPosMode::SKILL_EFFECT_CASTER_POS:
      return point ? ShowAt(point->World().Point(OffsetOfPoint(caster)), *info, Rotation(nullptr)) : nullptr;
    case SkillEffectPosMode::SKILL_EFFECT_FOLLOW_CASTER: return ShowOn(caster, *info, Rotation(nullptr));
    // Only x is moved to the middle, and the offset of the element isn't used: a caster at (3, 1,
    // 5) gives (0, 1, 5).
    case SkillEffectPosMode::SKILL_EFFECT_CASTER_CENTER_POS: return ShowAt({0, own.y, own.z}, *info, {});
    // Here x and z come from the offset alone, and the height is added to the caster's. An offset
    // of (2, 1, 0) and a caster at height 1 give (2, 2, 0).
    case SkillEffectPosMode::SKILL_EFFECT_MAP_CENTER_POS:
      return ShowAt({offset.x, own.y + offset.y, offset.z}, *info, {});
    // The offset is added in the coordinates of the battle, before the sum is converted into a
    // displayed place.
    case SkillEffectPosMode::SKILL_EFFECT_TRANSLATE_POS:
      return ShowAt(BattleCoreUtil::ToPlace(caster.Entity().TranslatePos +
                                            TSVector::FromFloat(offset.x, offset.y, offset.z)),
                    *info, {});
    default: return nullptr;
  }
}

Handle<EffectObject> SkillEffectHandleComm::ShowAtTarget(GameActor& target) {
  const SkillEffectInfo* info = m_caster ? SelectEffectInfo() : nullptr;
  if (!info) return nullptr;
  const SkillEffectPosition& position = m_elemData.m_position;
  // An effect at the caster needs nothing from the target. Show draws its own variant.
  if (position.m_posMode == SkillEffectPosMode::SKILL_EFFECT_CASTER_POS) return Show();
  if (position.m_posMode == SkillEffectPosMode::SKILL_EFFECT_FOLLOW_TARGET)
    return ShowOn(target, *info, Rotation(&target));
  const Node* point = target.Point(position.m_dummyParam.m_pos);
  // The point is tested here because the next lines read its transform. Following, above, passes
  // the point on without this test.
  if (position.m_posMode != SkillEffectPosMode::SKILL_EFFECT_TARGET_POS || !point) return nullptr;
  const Vec3 offset = Offset(target);
  Vec3 place = point->World().Point(offset);
  // With m_lockX the effect stands at a fixed x of the world, whatever the x of the target. If the
  // point gives (5, 0, 6) and the offset is (1, 0, 0), the effect appears at (1, 0, 6).
  if (position.m_lockX) place.x = offset.x;
  return ShowAt(place, *info, Rotation(&target));
}

Handle<EffectObject> SkillEffectHandleComm::ShowAtHit(TSVector place, TSVector normal) {
  // An element with another position mode shows nothing at a hit, and no variant is drawn for it.
  const bool isHere = m_elemData.m_position.m_posMode == SkillEffectPosMode::SKILL_EFFECT_HIT_POS;
  const SkillEffectInfo* info = isHere && m_caster ? SelectEffectInfo() : nullptr;
  // The offset is that of the caster, mirrored if need be, and is added after the hit has been
  // converted into a displayed place.
  return info ? ShowAt(BattleCoreUtil::ToPlace(place) + OffsetOfPlace(), *info, Rotation(nullptr, normal))
              : nullptr;
}
