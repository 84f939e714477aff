/*
 * Keeps the builds a player has picked and carries their effects to the actors. AddAffix turns a
 * build into a record, sends its perks to the perk controller and its other parts to Apply, which
 * files a pointer by target type and then tells the actors already present. Actors that start
 * later read the same lists through the Get...Datas methods. RmvAffix walks the same record again
 * to undo it. Ids pass through GetReplaceBuild on the way in, so adding, removing and counting
 * agree when a weapon swaps a build.
 */
#include "battle/player/affix_data_mgr.h"

#include "base/format.h"
#include "battle/actor/pet_entity.h"
#include "battle/actor/plant_entity.h"
#include "battle/actor/player_entity.h"
#include "battle/buff/affix_skill_effect_ctrl.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/build_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/frame/battle_context.h"
#include "battle/player/battle_pet_entity_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/game_play_skill_ctrl.h"

namespace BattleCore {
namespace {

// For each kind of effect: how an actor gets it, how it loses it, and the warning when no actor can have it.
void Add(AffixSkillEffectCtrl& actor, const AffixSubSkillEffectData& effect) { actor.AddSubSkillEffect(effect); }
void Add(AffixSkillEffectCtrl& actor, const AffixBuffEffectData& effect) { actor.AddBuffEffect(effect); }
void Add(AffixSkillEffectCtrl& actor, const AffixAttrEffectData& effect) { actor.AddAffixAttr(effect); }
void Remove(AffixSkillEffectCtrl& actor, const AffixSubSkillEffectData& effect) {
  actor.RmvSubSkillEffect(effect);
}
void Remove(AffixSkillEffectCtrl& actor, const AffixBuffEffectData& effect) { actor.RmvBuffEffect(effect); }
void Remove(AffixSkillEffectCtrl& actor, const AffixAttrEffectData& effect) { actor.RmvAffixAttr(effect); }

// ForEachTarget puts the id of the skill effect in place of {0} when it reports this.
const char* Warning(const AffixSubSkillEffectData&, bool adds) {
  return adds ? "[{0}]附加词条子技能失败，关联植物id为0。" : "[{0}]移除词条子技能失败，关联植物id为0。";
}
const char* Warning(const AffixBuffEffectData&, bool adds) {
  return adds ? "[{0}]添加词条buff效果失败，关联武器id为0。" : "[{0}]移除词条buff效果失败，关联武器id为0。";
}
// Null will do, because the ForEachTarget for attributes ignores its warning.
const char* Warning(const AffixAttrEffectData&, bool) { return nullptr; }

// The effects for a type of actor. For plants, these include the ones meant for their whole element.
template <class Effect>
OrderedList<const Effect*> DatasOf(const OrderedList<const Effect*>* lists, ActorEntityType type) {
  // The lambda returns a copy of the list. Adding the element effects to it below therefore leaves
  // the manager's own lists as they are.
  const auto of = [&](AffixTargetType target) { return lists[static_cast<size_t>(target)]; };
  switch (type) {
    case ActorEntityType::eGamePlayer: return of(AffixTargetType::MainPlayer);
    case ActorEntityType::ePet: return of(AffixTargetType::Pet);
    case ActorEntityType::ePlant: {
      OrderedList<const Effect*> all = of(AffixTargetType::Plant);
      // Attributes for an element are left out here as in ForEachTarget, so late plants get the
      // same as those already on the board.
      if constexpr (!std::is_same_v<Effect, AffixAttrEffectData>) {
        for (const Effect* effect : of(AffixTargetType::MagicPlant)) all.Add(effect);
      }
      return all;
    }
    default: return {};
  }
}

}  // namespace

// The plant manager of the owner must exist by now, since InitReplaceBuildDict asks it about
// builds. The stars and levels are read just this once; later changes to them do not alter the
// replacements.
AffixDataMgr::AffixDataMgr(BattlePlayer& owner) : m_owner(owner) { InitReplaceBuildDict(); }

// The highest star that the weapon has reached decides which builds it replaces.
void AffixDataMgr::InitReplaceBuildDict() {
  const PlantExcConfigMgr& cfg = m_owner.Context().cfg->PlantExc;
  for (const BattleBasePlantData& plant : m_owner.CreateParam().BasePlantData) {
    // Stars run downwards, so the first row that passes wins and lower rows for the same build are
    // skipped. Say star 2 puts 12 and star 4 puts 13 in place of 11: a weapon with 4 stars gives
    // 13, one with 3 stars gives 12.
    for (int32_t star = cfg.GetMaxStar(plant.PlantId); star >= 0; --star) {
      const PlantExclusiveStarConfig* row = cfg.GetPlantExcStarCfgByPlantId(plant.PlantId, star);
      if (!row || row->replaceBuildId == 0 || row->UnLockBuildId == 0) continue;
      // Entered as false before the checks, so that CheckReplaceBuildUnLock knows the build as one
      // that weapons bring even if it is not in force.
      m_replaceBuildDict[row->UnLockBuildId] = false;
      const bool hasStar = plant.HasExcData && plant.ExcData.StarLv >= row->Star;
      // A true result blocks the replacement: the plant must have the old build before the weapon
      // can swap it.
      const bool isLocked = m_owner.m_plantMgr->CheckBuildUnlock(plant.PlantId, row->replaceBuildId);
      if (!hasStar || isLocked || m_replaceBuildIdDict.Contains(row->replaceBuildId)) continue;
      m_replaceBuildIdDict[row->replaceBuildId] = row->UnLockBuildId;
      m_replaceBuildDict[row->UnLockBuildId] = true;
    }
  }
}

// Looks up one step only; the build found is not looked up in turn.
uint32_t AffixDataMgr::GetReplaceBuild(uint32_t buildId) const {
  const uint32_t* better = m_replaceBuildIdDict.Find(buildId);
  return better ? *better : buildId;
}

// Three outcomes: true or false for a build that some weapon row brings, and the caller's own
// answer for one that is in no such row.
bool AffixDataMgr::CheckReplaceBuildUnLock(uint32_t buildId, bool otherwise) const {
  const bool* inForce = m_replaceBuildDict.Find(buildId);
  return inForce ? *inForce : otherwise;
}

// Takes nothing back from the actors. The target lists hold bare pointers into the records, so
// they have to be emptied together with the list that owns these.
void AffixDataMgr::OnDestory() {
  m_listAllAffixDatas.Clear();
  m_selectTimes.Clear();
  for (size_t i = 0; i < kTargets; ++i) {
    m_dicTargetSubSkillData[i].Clear();
    m_dicTargetBuffData[i].Clear();
    m_dicTargetAttrData[i].Clear();
  }
}

void AffixDataMgr::AddAffix(uint32_t affixId, uint32_t actorId, bool isNewSelect) {
  const ConfigSet& cfg = *m_owner.Context().cfg;
  const BuildConfig* build = cfg.Build.GetBuildConfig(GetReplaceBuild(affixId));
  if (!build) return;
  const auto affix = MakeRef<OneAffixData>(cfg, *build, actorId);  // its own effects may remove it
  // The record is listed and counted before its effects run, so an effect that removes this very
  // build can find it. The count uses the id after replacement, the same key as in RmvAffix.
  m_listAllAffixDatas.Add(affix);
  ++m_selectTimes[affix->AffixID];
  for (const AffixEffectGroup& group : affix->EffectList) {
    if (group.EffectType != AffixEffectType::AFFIX_EFFECT_TYPE_GPSKILL) {
      Apply(group, Change::Add);
      continue;
    }
    // Perks belong to the player, so actorId plays no part for them.
    m_owner.m_gpSkillCtrl->SelectSkill(group.GPSkillId, isNewSelect);
    m_owner.m_gpSkillCtrl->LearnNewBuildProcessSkill(affix->AffixID);
  }
}

void AffixDataMgr::RmvAffix(uint32_t affixId, uint32_t actorId) {
  const uint32_t build = GetReplaceBuild(affixId);
  int32_t found = -1;
  // For actor 0 the loop runs to the end and keeps the last match, whichever actor that pick was
  // for. With an actor given it stops at the first match. If 11 was picked for actor A and then
  // for all, actor 0 removes the second pick and A the first.
  for (int32_t i = 0; i < m_listAllAffixDatas.Count(); ++i) {
    const OneAffixData& each = *m_listAllAffixDatas[i];
    if (each.AffixID != build || (actorId != 0 && each.ThisActorIdOnly != actorId)) continue;
    found = i;
    if (actorId != 0) break;
  }
  // Leaving before the count is touched keeps it from dropping when there was no such pick.
  if (found < 0) return;
  // This reference must be taken before RemoveAt drops the one in the list, as the loop below
  // still reads the record.
  const Ref<OneAffixData> affix = m_listAllAffixDatas[found];
  m_listAllAffixDatas.RemoveAt(found);
  --m_selectTimes[build];
  m_owner.Context().graveyard.Bury(std::make_unique<Ref<OneAffixData>>(affix));  // actors may be reading it
  for (const AffixEffectGroup& group : affix->EffectList) {
    if (group.EffectType != AffixEffectType::AFFIX_EFFECT_TYPE_GPSKILL) {
      Apply(group, Change::Remove);
    } else {
      m_owner.m_gpSkillCtrl->RmvGPSkill(group.GPSkillId);
    }
  }
}

void AffixDataMgr::Apply(const AffixEffectGroup& group, Change change) {
  if (group.SubSkillEffectData) Apply(*group.SubSkillEffectData, m_dicTargetSubSkillData, change);
  if (group.BuffEffectData) Apply(*group.BuffEffectData, m_dicTargetBuffData, change);
  if (group.AttrEffectData) Apply(*group.AttrEffectData, m_dicTargetAttrData, change);
}

template <class Effect>
void AffixDataMgr::Apply(const Effect& effect, OrderedList<const Effect*> (&lists)[kTargets], Change change) {
  const auto target = static_cast<size_t>(effect.TargetType);
  // The type comes straight from the config. A value of 5 or more would index past the lists, so
  // it is ignored when adding and when removing.
  if (target >= kTargets) return;
  const bool adds = change == Change::Add;
  if (adds) {
    lists[target].Add(&effect);
  } else {
    // The entry is found by its address, so this must be the very object that was added. A copy
    // with equal fields would not match.
    lists[target].Remove(&effect);
  }
  ForEachTarget(effect, Warning(effect, adds), [&](const ActorEntity* actor) {
    // The main player is passed on without a check, so null is caught here, as are actors that
    // have no AffixCtrl.
    if (!actor || !actor->AffixCtrl) return;
    if (adds) {
      Add(*actor->AffixCtrl, effect);
    } else {
      Remove(*actor->AffixCtrl, effect);
    }
  });
}

// An element effect looks at the plant's element alone. Otherwise kind and actor id must both fit,
// or the plant must pass CheckIsOtherPlantFormula, which is how a hybrid gets the effects meant
// for its part.
bool AffixDataMgr::IsFor(const AffixEffectData& effect, const PlantEntity& plant) const {
  if (effect.TargetType == AffixTargetType::MagicPlant) return effect.CheckMagicType(plant.GetPlantMagicType());
  return (effect.CheckRelevanceId(plant.PlantID()) && effect.CheckActorID(plant.ActorID)) ||
         m_owner.Context().cfg->Plant.CheckIsOtherPlantFormula(effect.RelevanceId, plant.PlantID());
}

void AffixDataMgr::ForEachTarget(const AffixEffectData& effect, const char* warning, auto call) const {
  switch (effect.TargetType) {
    case AffixTargetType::Plant:
      // An effect for a plant must name its kind. With 0 it reaches nobody and is reported, though
      // Apply has filed it in the list already. Other values fall through to the loop below, where
      // IsFor tells both target types apart.
      if (effect.RelevanceId == 0) {
        return m_owner.Context().Report(ReportLevel::Warning, Format(warning, effect.BelongEffectId));
      }
      [[fallthrough]];
    case AffixTargetType::MagicPlant:
      for (const PlantEntity* plant : m_owner.m_plantMgr->GetAllPlantEntityList()) {
        if (IsFor(effect, *plant)) call(plant);
      }
      break;
    case AffixTargetType::MainPlayer: call(m_owner.MainPlayerEntity()); break;
    case AffixTargetType::Pet:
      for (const ActorEntity* pet : m_owner.m_petEntityMgr->GetAllActorEntityList()) {
        if (pet->ActorConfigId() == effect.RelevanceId) call(pet);
      }
      break;
    default: break;
  }
}

// Each actor decides by itself whether attributes are for it. Attributes for an element reach nobody.
void AffixDataMgr::ForEachTarget(const AffixAttrEffectData& effect, const char*, auto call) const {
  if (effect.TargetType == AffixTargetType::MainPlayer) call(m_owner.MainPlayerEntity());
  if (effect.TargetType == AffixTargetType::Plant) {
    for (const PlantEntity* plant : m_owner.m_plantMgr->GetAllPlantEntityList()) call(plant);
  }
  if (effect.TargetType == AffixTargetType::Pet) {
    for (const ActorEntity* pet : m_owner.m_petEntityMgr->GetAllActorEntityList()) call(pet);
  }
}

// These lists are chosen by actor type alone; kind, element and actor id are still to be checked
// by the actor. The pointers lead into records owned by this manager.
AffixDataMgr::SubSkillEffects AffixDataMgr::GetSubSkillDatas(ActorEntityType type) const {
  return DatasOf<AffixSubSkillEffectData>(m_dicTargetSubSkillData, type);
}
AffixDataMgr::BuffEffects AffixDataMgr::GetBuffDatas(ActorEntityType type) const {
  return DatasOf<AffixBuffEffectData>(m_dicTargetBuffData, type);
}
AffixDataMgr::AttrEffects AffixDataMgr::GetAttrDatas(ActorEntityType type) const {
  return DatasOf<AffixAttrEffectData>(m_dicTargetAttrData, type);
}

}  // namespace BattleCore
