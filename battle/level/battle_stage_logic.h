// A level goes through stages: first the board is put back as it was, then players merge and fight.
#pragma once

#include <memory>

#include "battle/level/level_logic_type.h"
#include "battle/num/fp.h"

namespace BattleCore {

class BattleContext;
class BattleLevelLogic;
class BattleStageLogicCtrl;

class BattleStageLogicBase {
 public:
  explicit BattleStageLogicBase(BattleStageLogicCtrl& owner) : m_owner(owner) {}
  virtual ~BattleStageLogicBase() = default;

  virtual void OnEnter() {}
  virtual void OnStart() {}  // in the first update after the stage is entered
  virtual void OnUpdate() {}
  virtual void OnEnd() {}
  virtual bool IsWaitFightStage() const { return false; }
  virtual void OnContinueSpawnByGuide() {}

 protected:
  BattleLevelLogic& Logic() const;
  BattleContext& Context() const;

  BattleStageLogicCtrl& m_owner;
};

class BattleStageLogicCtrl {
 public:
  explicit BattleStageLogicCtrl(BattleLevelLogic& owner);
  ~BattleStageLogicCtrl();

  BattleLevelLogic& OwnerLogic() const { return m_owner; }
  BattleGamePlayStage CurStage() const { return m_curStage; }
  void ChangeStage(BattleGamePlayStage stage, bool isFirstEnter);
  void Update();
  bool IsWaitFightStage() const;
  // The tutorial has finished its explanation, and monsters may come again.
  void ContinueSpawnByGuide();

 private:
  BattleStageLogicBase* RunningStage() const { return m_stages[static_cast<size_t>(m_curStage)].get(); }

  BattleLevelLogic& m_owner;
  std::unique_ptr<BattleStageLogicBase> m_stages[3];  // by BattleGamePlayStage
  BattleGamePlayStage m_curStage = BattleGamePlayStage::None;
  bool m_callStart = false;
};

}  // namespace BattleCore
