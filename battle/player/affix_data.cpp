/*
 * Turns the config rows of one build into a list of effect groups, ready to be given to actors and
 * taken back later. The constructor walks the rows of the build's effect group: a perk row keeps
 * just its link id, while a skill row goes through MakeGroup, which fills up to three optional
 * parts on top of the fields set by Begin. AffixDataMgr keeps pointers to these parts, so
 * EffectList must not grow or be moved once the effects are applied.
 */
#include "battle/player/affix_data.h"

#include "battle/config/build_config_mgr.h"
#include "battle/config/config_set.h"

namespace BattleCore {
namespace {

// Zeros mark unused slots of a config array: 0, 5, 0, 7 becomes 5, 7. T has to be named by the
// caller, since it cannot be deduced from the ids.
template <class T>
OrderedList<T> WithoutZeros(const auto& ids) {
  OrderedList<T> list;
  for (const auto& id : ids) {
    if (id != 0) list.Add(id);
  }
  return list;
}

// Sets the fields that the three kinds of parts share. The target type is cast without a range
// check here; AffixDataMgr::Apply drops values that have no list.
template <class Effect>
Effect Begin(const AffixSkillEffectCfg& row, uint32_t targetType, uint32_t magicType, uint32_t relevanceId,
             uint32_t thisActorIdOnly) {
  Effect effect;
  effect.BelongEffectId = row.SkillEffectId;
  effect.TargetType = static_cast<AffixTargetType>(targetType);
  effect.RelevanceId = relevanceId;
  effect.ThisActorIdOnly = thisActorIdOnly;
  effect.BelongMagicType = magicType;
  return effect;
}

// A part that changes nothing is left out.
AffixEffectGroup MakeGroup(const AffixSkillEffectCfg& row, uint32_t relevanceId, uint32_t actorId) {
  // EffectType keeps its default NONE. That is enough for AffixDataMgr, which only asks whether a
  // group is a perk.
  AffixEffectGroup group;
  auto subSkills =
      Begin<AffixSubSkillEffectData>(row, row.SubSkillTargetType, row.SubSkillTargetParam, relevanceId, actorId);
  subSkills.TargetSkillId = row.SkillID;
  subSkills.AddSubSkillIds = WithoutZeros<uint32_t>(row.AddSubSkillID);
  subSkills.RmvSubSkillIds = WithoutZeros<uint32_t>(row.RmvSubSkillID);
  const bool changesSkills = !subSkills.AddSubSkillIds.Empty() || !subSkills.RmvSubSkillIds.Empty();
  // A part needs both a target type and something to change. The lists are tested before the move,
  // which may leave them empty.
  if (row.SubSkillTargetType != 0 && changesSkills) group.SubSkillEffectData = std::move(subSkills);

  auto buffs = Begin<AffixBuffEffectData>(row, row.BuffTargetType, row.BuffTargetParam, relevanceId, actorId);
  // These ids are signed, so the test drops negative ones along with 0.
  for (int32_t buff : {row.BuffID1, row.BuffID2}) {
    if (buff > 0) buffs.AddBuffIds.Add(buff);
  }
  for (int32_t buff : {row.RmvBuffID1, row.RmvBuffID2}) {
    if (buff > 0) buffs.RmvBuffIds.Add(buff);
  }
  const bool changesBuffs = !buffs.AddBuffIds.Empty() || !buffs.RmvBuffIds.Empty();
  if (row.BuffTargetType != 0 && changesBuffs) group.BuffEffectData = std::move(buffs);

  // Attributes have no element of their own: that of the skills counts.
  auto attributes =
      Begin<AffixAttrEffectData>(row, row.AttrTargetType, row.SubSkillTargetParam, relevanceId, actorId);
  attributes.TargetParam = WithoutZeros<uint32_t>(row.AttrTargetParam);
  attributes.AttrLibId = row.AttrLibraryID;
  if (row.AttrTargetType != 0 && row.AttrLibraryID != 0) group.AttrEffectData = std::move(attributes);
  return group;
}

}  // namespace

OneAffixData::OneAffixData(const ConfigSet& cfg, const BuildConfig& build, uint32_t thisActorIdOnly)
    : AffixID(build.BuildID), ThisActorIdOnly(thisActorIdOnly) {
  // A skill row whose effect is not in the config adds no group, and rows of other types are
  // passed over.
  for (const AffixEffectGroupCfg* row : cfg.Build.GetAffixSkillEffectGourpCfgs(build.AffixEffectGroupID)) {
    if (row->AffixEffectType == AffixEffectType::AFFIX_EFFECT_TYPE_GPSKILL) {
      EffectList.push_back({row->AffixEffectType, row->AffixEffectLinkID, {}, {}, {}});
    } else if (row->AffixEffectType == AffixEffectType::AFFIX_EFFECT_TYPE_SKILL) {
      const AffixSkillEffectCfg* effect = cfg.Build.GetAffixSkillEffectCfg(row->AffixEffectLinkID);
      if (effect) EffectList.push_back(MakeGroup(*effect, build.RelevanceID, thisActorIdOnly));
    }
  }
}

}  // namespace BattleCore
