// The perks of a player (battle/perk), in the order in which they came. Tells them what happens; perks that are
// added meanwhile hear of it too.
#pragma once

#include <memory>
#include <vector>

#include "battle/num/ordered_list.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class ActorEntity;
class BattlePlayer;
class GamePlaySkillBase;
class PlantEntity;
class SkillAttrCmpt;

class GamePlaySkillCtrl {
 public:
  explicit GamePlaySkillCtrl(BattlePlayer& ownPlayer);
  ~GamePlaySkillCtrl();
  void Destroy();

  // Only AffixDataMgr calls these two. False when there is no such perk, or when the player has enough of it.
  bool SelectSkill(uint32_t gpSkillId, bool isNewSelect);
  // Removes the latest perk with this id.
  void RmvGPSkill(uint32_t gpSkillId);
  int32_t GetGPSkillCnt(uint32_t gpSkillId) const;
  const OrderedList<GamePlaySkillBase*>& GetAllGpskill() const { return m_allSkillLogic; }

  void FightStageStart();
  bool HasFightStageStart() const { return m_hasFightStageStart; }  // true from the first merge stage on
  void GamePlaySkillProcessAdjustAttr(SkillAttrCmpt& attr);
  void GamePlaySkillProcessSkill(ActorEntity& actor);
  void PlayerPlantEntityCntChg(PlantEntity* plant);
  void OnOtherPlayerPlantEntityCntChg(BattlePlayer& other, PlantEntity* plant);
  void LearnNewBuildProcessSkill(uint32_t buildId);

  // By how many levels a merge raises the plant. Draws only when a perk is for this plant.
  int32_t OnSkillActiveOnMergeCreate(int32_t plantId, int32_t addLv, int32_t curLv, int32_t maxLv);

  // What the perks hand over to the next stage.
  List<GPSkillData> GetCacheGPSkillData() const;
  List<GPSkillFreqData> GetGPSkillFreqData() const;

 private:
  BattlePlayer& m_ownPlayer;
  std::vector<std::unique_ptr<GamePlaySkillBase>> m_memory;  // also removed perks: one may still be running
  OrderedList<GamePlaySkillBase*> m_allSkillLogic;
  bool m_hasFightStageStart = false;
};

}  // namespace BattleCore
