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

  // Called in this order when the perk is picked. The player doesn't count it among his perks yet.
  virtual void OnInit() {}  // reads the parameters
  virtual void OnStart() {}
  // Only perks that take something back need it. What they wrote for others to read is gone at the battle's end.
  virtual void OnDestroy() {}

  // A merge stage begins.
  virtual void OnFightStageStart() {}
  // A plant, or the hero, was made: first its skill attributes, then itself.
  virtual void OnProcessAdjustAttr(SkillAttrCmpt&) {}
  virtual void OnProcessSkill(ActorEntity&) {}
  // Then the number of plants has changed. Null when one is gone.
  virtual void OnPlayerPlantEntityCntChg(PlantEntity*) {}
  virtual void OnOtherPlayerEntityCntChg(BattlePlayer&, PlantEntity*) {}
  // The player has got a build, through which he has a perk.
  virtual void OnProcessBuild(uint32_t /*buildId*/) {}

  // What goes on in the next stage, when it is above 0.
  virtual int32_t GetParam() const { return 0; }
  const GamePlaySkillCfg& CurCfg() const { return *m_cfg; }
  uint32_t FromBuildID = 0;  // the latest build of the player

 protected:
  BattlePlayer& Player() const { return *m_ownerPlayer; }
  BattleContext& Context() const;

  // The parameters of the perk's row. The last two differ in their last digits: each perk says which one it takes.
  FP Param(int32_t index) const { return m_cfg->FuncParam[index]; }
  int32_t IntParam(int32_t index) const { return Param(index).AsInt(); }
  FP TenThousandths(int32_t index) const { return Param(index) * FP::EN4; }
  FP DividedByTenThousand(int32_t index) const { return Param(index) / 10000; }

  // One of them by chance, which is never the last one unless it is alone: then nothing is drawn.
  template <class T>
  T PickAllButLast(const OrderedList<T>& list) const {
    return list[DrawBelow(list.Count() - 1)];
  }

  // Picked right now. Otherwise the perk comes back in a later stage: what it gives once, it has given.
  bool IsNewSelect() const { return m_isNewSelect; }
  int32_t CarriedParam() const { return m_param; }  // GetParam() of the stage before; 0 without

 private:
  int32_t DrawBelow(int32_t end) const;

  const GamePlaySkillCfg* m_cfg = nullptr;
  BattlePlayer* m_ownerPlayer = nullptr;
  bool m_isNewSelect = false;
  int32_t m_param = 0;
};

// One list for each file of perks. Each row makes one perk.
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
  // Null for a kind without perk.
  static std::unique_ptr<GamePlaySkillBase> CreateGPSkillByType(GamePlaySkillFuncType type);
};

}  // namespace BattleCore
