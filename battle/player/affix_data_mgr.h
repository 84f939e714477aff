// The builds that a player has picked, and what they do. Actors who are there get it at once, those who come later
// when they start (battle/buff/affix_skill_effect_ctrl.h). ARCHITECTURE.md tells how to add a build.
#pragma once

#include "battle/num/flat_map.h"
#include "battle/player/affix_data.h"

namespace BattleCore {

class BattlePlayer;
class PlantEntity;
enum class ActorEntityType : int32_t;

class AffixDataMgr {
 public:
  explicit AffixDataMgr(BattlePlayer& owner);
  void OnDestory();

  // Adds a pick of a build, for one actor or with 0 for all. Perks that pay once do so only for a new pick.
  void AddAffix(uint32_t affixId, uint32_t actorId, bool isNewSelect);
  // Removes the latest pick, or the first one for that actor. Does nothing when there is none.
  void RmvAffix(uint32_t affixId, uint32_t actorId);
  int32_t GetAffixSelectTimes(uint32_t affixId) const { return m_selectTimes.Get(GetReplaceBuild(affixId)); }
  const OrderedList<Ref<OneAffixData>>& GetAllEffectDataList() const { return m_listAllAffixDatas; }

  // The better build that a plant's weapon puts in place of this one, or the build itself.
  uint32_t GetReplaceBuild(uint32_t buildId) const;
  // Whether a build that weapons bring is in force; `otherwise` for all others.
  bool CheckReplaceBuildUnLock(uint32_t buildId, bool otherwise) const;

  // The effects that an actor of this type has to look through when it starts.
  using SubSkillEffects = OrderedList<const AffixSubSkillEffectData*>;
  using BuffEffects = OrderedList<const AffixBuffEffectData*>;
  using AttrEffects = OrderedList<const AffixAttrEffectData*>;
  SubSkillEffects GetSubSkillDatas(ActorEntityType type) const;
  BuffEffects GetBuffDatas(ActorEntityType type) const;
  AttrEffects GetAttrDatas(ActorEntityType type) const;

 private:
  static constexpr size_t kTargets = 5;
  enum class Change { Add, Remove };

  void InitReplaceBuildDict();
  void Apply(const AffixEffectGroup& group, Change change);
  template <class Effect>
  void Apply(const Effect& effect, OrderedList<const Effect*> (&lists)[kTargets], Change change);
  void ForEachTarget(const AffixEffectData& effect, const char* warning, auto call) const;
  void ForEachTarget(const AffixAttrEffectData& effect, const char* warning, auto call) const;
  bool IsFor(const AffixEffectData& effect, const PlantEntity& plant) const;

  BattlePlayer& m_owner;
  OrderedList<Ref<OneAffixData>> m_listAllAffixDatas;  // in the order of the picks
  FlatMap<uint32_t, int32_t> m_selectTimes;
  SubSkillEffects m_dicTargetSubSkillData[kTargets];  // by AffixTargetType
  BuffEffects m_dicTargetBuffData[kTargets];
  AttrEffects m_dicTargetAttrData[kTargets];
  FlatMap<uint32_t, uint32_t> m_replaceBuildIdDict;  // a build, and the one that replaces it
  FlatMap<uint32_t, bool> m_replaceBuildDict;        // whether a replacing build is in force
};

}  // namespace BattleCore
