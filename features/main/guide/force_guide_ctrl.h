// Runs the tutorial: begins a guide when its moment has come, walks through its steps, and notices when the player
// has done what a step asks. A forced guide allows nothing else and holds the waves back; a weak one only points.
#pragma once

#include <array>
#include <memory>
#include <set>

#include "client/guide/guide_trigger.h"
#include "config/rows/guide.h"
#include "core/singleton/logic_sys.h"
#include "features/battle/hud/battle_hud.h"
#include "features/main/guide/belt_guide.h"
#include "features/main/guide/special_guides.h"

class GameTimer;
namespace BattleCore {
struct PlayerDropChipBoxParam;
}

// A parameter of a step; 0 when it is no number.
int32_t GuideNumber(const ResDef::ForceGuideSequenceCfg& step, size_t index);

class ForceGuideCtrl : public BaseLogicSys<ForceGuideCtrl>, public BattleGuide {
 public:
  bool OnInit() override;
  void OnFixedUpdate() override;
  void OnRoleLogout() override;

  // Nothing happens while another guide runs.
  void StartForceGuide(int32_t guideID);
  void StartWeakGuide(int32_t guideID) override;
  void DoNextSequence(int32_t nextSeqId);  // -1: the step that follows; 0: the guide is done
  void FinishCurGuide();
  void SkipGuide(int32_t guideID);  // marks the guide's whole group as done; another guide that runs goes on
  void PutOffCurGuide();            // ends the guide for now: it begins anew another time

  // What the merge board asks.
  bool IsInForceGuide() override { return m_isInForceGuide; }
  bool IsSubCtrl() override { return static_cast<bool>(m_subCtrl); }
  bool CheckGuideMoveItem(const BattleCore::BattleItemData& item) override;
  bool CheckMoveItemGridVaild(int32_t itemID, int32_t gridIdx) override;
  void OnBagItemDrag(bool isBack) override;

  int32_t MoveItemID() const { return m_moveItemID; }    // -1: any
  int32_t MoveGridIdx() const { return m_moveGridIdx; }  // -1: any
  const ResDef::ForceGuideSequenceCfg* CurStep() const { return m_curStep.Get(); }

  // Whether something lies above the battle, such as the loading window or the help.
  static bool IsBattleCovered();

  // Only one special guide at a time has the window of the tutorial, until a real guide begins.
  bool TryGetUICtrl(SpecGuideID id);
  bool HasUICtrl(SpecGuideID id) const { return m_curCtrlUIGuideId == id; }
  void FreeUICtrl(SpecGuideID id);

 private:
  void SetInForceGuide(bool isOn);
  void OnForceGuideDataChange();
  void OnLevelStageChg(bool isFirst);
  void OnChip() { StartWhenSeen(ResDef::ForceGuideOpenType::FORCE_GUIDE_OPEN_LEVEL_GET_WISHCHIP); }
  void OnChipBox(const BattleCore::PlayerDropChipBoxParam*) { OnChip(); }
  void OnAwaitingItemChg(bool isFromClick);
  void OnClickSpeed();
  void OnClickSpawnMonster();
  void OnCustomFinish();
  void OnGuideIsOver(int32_t guideID);
  void OnLeaveBattle();
  void OnBattleWindowsClose(bool isLeaving);
  void OnStopBattle();

  void StartWhenSeen(ResDef::ForceGuideOpenType type);
  void StartEnterGuide(ResDef::ForceGuideOpenType type);
  void EnterStep(int32_t seqID);
  void DoSequenceAction();
  void Begin(int32_t guideID);
  void ShowStep();
  void EndSubCtrl();
  void Leave();
  void StartWaitingWeakGuide();
  void ShowHandAgain();
  bool IsStepDone() const;

  bool m_isInForceGuide = false;
  bool m_mayStartWeakGuides = false;  // true since the first guide of this player has been told
  int32_t m_curGuideID = 0, m_waitWeakGuideID = 0;
  Ptr<const ResDef::ForceGuideSequenceCfg> m_curStep;
  std::set<ResDef::ForceGuideOpenType> m_waitingStarts;  // until their turn comes; the level's is first
  Handle<GameTimer> m_updateTimer;                       // brings the hand back after a drag
  std::unique_ptr<ForceGuideSubCtrl> m_subCtrl;
  bool m_isHideWaveBornRoot = false;
  int32_t m_moveItemID = 0, m_moveGridIdx = 0, m_mergeLv = 0;
  ForceGuideTrigger m_sequenceFinishTrigger;
  bool m_initSpecCtrlList = false;
  std::vector<std::unique_ptr<SpecialGuide>> m_specCtrlList;
  SpecGuideID m_curCtrlUIGuideId = SpecGuideID::None;
};
inline ForceGuideCtrl& ForceGuide() { return ForceGuideCtrl::Instance(); }
