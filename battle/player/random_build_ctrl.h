// The skills that a player is offered in a battle. One offer is open, others wait behind it. What they hold is
// drawn when they are made or when they are first shown, partly with the battle's random numbers and partly with
// the player's own: neither the time nor the order may change.
#pragma once

#include <optional>

#include "battle/config/build.h"
#include "battle/frame/timer.h"
#include "battle/num/ordered_list.h"
#include "battle/num/ts_random.h"
#include "battle/num/ts_vector.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class ActorEntity;
class BattlePlayer;
enum class ReRandSkillType : int32_t;

enum class SelectSkillType : int32_t {
  RandomSelect = 1,     // for a level: one may be taken
  DropBox = 2,          // from a box that a monster dropped
  RandomSelectAll = 3,  // for all skills in it
  RandomThreeStar = 4,
};

class RandomBuildCtrl {
 public:
  explicit RandomBuildCtrl(BattlePlayer& owner);
  void InitBattleCacheSkill();  // offers left over from the last battle
  void OnUpdate();              // an offer without answer is shown again from time to time
  void Destroy();

  void RequestRandomSkill(uint32_t boxLibId, SelectSkillType type, bool delayTrigger);
  // A box appears first; its offer is shown after a while.
  void LearnDropSkillBox(uint32_t boxLibId, const ActorEntity* dropper);
  // Takes at once all builds of a box that fit the plants of an engraving.
  void RequestEngraveRandomSkill(uint32_t boxLibId, const BattleEngraveData& engraving);
  // Draws an offer again, under a new id. False when this isn't allowed, or not any more.
  bool RequestReRandSkill(ReRandSkillType reRandType, uint32_t gid);

  // Offers by their id. Null when there is none.
  RandomBuildNormalData* GetSkillData(uint32_t gid);
  const RandomBuildNormalData* GetCurSkillData() const { return m_current ? &*m_current : nullptr; }
  // Call it when an offer was answered. The next offer opens, or the open one is shown again.
  void FinishOffer(uint32_t gid);
  void RemoveSkillData(uint32_t gid);
  void ReTriggerCacheSkill();
  int32_t GetCacheBuildCnt() const;                       // offers for levels
  List<RandomBuildNormalData> GetCacheSkillData() const;  // all, the open one first

  // The builds that the player took.
  void SelectBuild(uint32_t buildId, bool isNewSelect);
  List<uint32_t> GetSelectedBuildIdList() const;
  int32_t GetSelectedSkillCnt(uint32_t buildID) const;

  // Whether the player may get the build (random_build_draws.cpp). A box says which of its conditions count.
  struct Conditions {
    bool isCondition = false;
    bool isRemoveCondition = false;
  };
  bool CheckCondition(const BuildConfig& build, Conditions conditions) const;

 private:
  using Builds = OrderedList<const BuildConfig*>;

  RandomBuildNormalData CreateNormalData(uint32_t boxLibId, SelectSkillType type, bool drawNow);
  void SetTriggerTime(RandomBuildNormalData& offer) const;
  void DoTriggerEvent(RandomBuildNormalData* offer, bool delayTrigger);
  void ShowLater(const RandomBuildNormalData& offer, FP wait);
  void Show(const RandomBuildNormalData& offer) const;
  void ShowBox(const RandomBuildNormalData& offer, std::optional<TSVector> pos) const;
  FP DelayOf(SelectSkillType type) const;
  void FillBuilds(RandomBuildNormalData& offer);

  void RandomNormalBuildList(uint32_t boxLibId, List<uint32_t>& ids);
  void RandomThreeStarBuildList(uint32_t boxLibId, List<uint32_t>& ids);
  void TopUp(uint32_t boxLibId, List<uint32_t>& ids);
  struct Draw {
    Builds candidates;  // what a filter leaves over stays for the next one
    Builds picks;
  };
  const GamePlayBoxLibCfg* DrawBox(uint32_t boxLibId) const;
  bool GatherBuilds(const BuildLibFilterData& filter, Builds& candidates) const;
  void RandomBuild(const BuildLibFilterData& filter, Builds& candidates, Conditions conditions) const;
  void ExclusionGroupId(Builds& candidates);
  void DrawForPlants(uint32_t minimum, Draw& draw, List<uint32_t>& ids);
  void PickBuilds(int32_t count, bool putBack, Draw& draw);
  int32_t GetLearnAndTmeBuildCnt(uint32_t buildID, const Draw& draw) const;
  bool IsOffered(const BuildConfig& build) const;
  bool IsTooExpensive(const BuildConfig& build) const;
  static bool Applies(const BuildConditionData& condition, const BuildConfig& build, Conditions conditions);
  bool Holds(const BuildConditionData& condition, const BuildConfig& build) const;
  int32_t GetSelectedPlantBuildCnt() const;
  uint32_t GetBuildWeight(const BuildConfig& build) const;

  BattlePlayer& m_owner;
  TSRandom m_random;  // for draws that are the player's own
  std::optional<RandomBuildNormalData> m_current;
  OrderedList<RandomBuildNormalData> m_waiting;
  OrderedList<uint32_t> m_selectedBuildIdList;
  FP m_nextReminder;
  FTimer m_delayTriggerTimer;
};

}  // namespace BattleCore
