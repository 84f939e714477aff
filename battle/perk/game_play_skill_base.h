// A perk: a rule that changes for one player until the battle ends. Each pick of a build that names it makes one
// object. Most perks write a value where the rule reads it (battle/player/gp_skill_temp_data.h) and are done;
// others listen to what happens. ARCHITECTURE.md tells how to add one.
#pragma once

#include <memory>
#include <span>

#include "battle/config/build.h"
#include "battle/num/fp.h"
#include "battle/num/ordered_list.h"
#include "battle/perk/game_play_skill_type.h"

namespace BattleCore {

class ActorEntity;
class BattleContext;
class BattlePlayer;
class PlantEntity;
class SkillAttrCmpt;

class GamePlaySkillBase {
 public:
  virtual ~GamePlaySkillBase() = default;
  void Init(const GamePlaySkillCfg& cfg, BattlePlayer& player, bool isNewSelect);

  // Called in this order when the perk is picked. The player doesn't count the perk among the picked ones yet.
  virtual void OnInit() {}  // reads the parameters
  virtual void OnStart() {}
  // Only for perks that take something back. What a perk wrote for others to read is gone at the battle's end.
  virtual void OnDestroy() {}

  // Called when a merge stage begins.
  virtual void OnFightStageStart() {}
  // Called when a plant, or the hero, was made: first with its skill attributes, then with the actor itself.
  virtual void OnProcessAdjustAttr(SkillAttrCmpt&) {}
  virtual void OnProcessSkill(ActorEntity&) {}
  // Called after that, when the number of plants has changed: with the new plant, or null when one is gone.
  virtual void OnPlayerPlantEntityCntChg(PlantEntity*) {}
  virtual void OnOtherPlayerEntityCntChg(BattlePlayer&, PlantEntity*) {}
  // Called when the player has got a build that brings a perk.
  virtual void OnProcessBuild(uint32_t /*buildId*/) {}

  // A number to hand over to the same perk in the next stage, when it is above 0.
  virtual int32_t GetParam() const { return 0; }
  const GamePlaySkillCfg& CurCfg() const { return *m_cfg; }
  uint32_t FromBuildID = 0;  // the latest build that brought any perk

 protected:
  BattlePlayer& Player() const { return *m_ownerPlayer; }
  BattleContext& Context() const;

  // The parameters of the perk's row. The last two differ in their last digits: each perk says which one it takes.
  FP Param(int32_t index) const { return m_cfg->FuncParam[index]; }
  int32_t IntParam(int32_t index) const { return Param(index).AsInt(); }
  FP TenThousandths(int32_t index) const { return Param(index) * FP::EN4; }
  FP DividedByTenThousand(int32_t index) const { return Param(index) / 10000; }

  // One entry by chance. The last one never comes, unless it is the only one: then nothing is drawn.
  template <class T>
  T PickAllButLast(const OrderedList<T>& list) const {
    return list[DrawBelow(list.Count() - 1)];
  }

  // True when the perk was picked right now, false when it comes back in a later stage: gifts are given only once.
  bool IsNewSelect() const { return m_isNewSelect; }
  int32_t CarriedParam() const { return m_param; }  // GetParam() of the stage before; 0 without

 private:
  int32_t DrawBelow(int32_t end) const;

  const GamePlaySkillCfg* m_cfg = nullptr;
  BattlePlayer* m_ownerPlayer = nullptr;
  bool m_isNewSelect = false;
  int32_t m_param = 0;
};

// The perks, one list for each file of perks. Each row makes one perk.
struct GamePlaySkillRow {
  GamePlaySkillFuncType type;
  std::unique_ptr<GamePlaySkillBase> (*make)();
};
template <class T>
std::unique_ptr<GamePlaySkillBase> MakePerk() {
  return std::make_unique<T>();
}
std::span<const GamePlaySkillRow> GoldPerks();
std::span<const GamePlaySkillRow> ItemPerks();
std::span<const GamePlaySkillRow> MergePerks();
std::span<const GamePlaySkillRow> CellPerks();
std::span<const GamePlaySkillRow> AttributePerks();
std::span<const GamePlaySkillRow> GearPerks();

struct GamePlaySkillFactory {
  // Null for a kind that has no perk.
  static std::unique_ptr<GamePlaySkillBase> CreateGPSkillByType(GamePlaySkillFuncType type);
};

}  // namespace BattleCore
