#include "battle/input/battle_input.h"

#include "base/format.h"
#include "battle/command/input_recording.h"

namespace BattleCore {

void BattleInput::RunCmd() {
  m_isRunning = true;
  for (const auto& mgr : m_listCmdMgr.Items()) mgr->RunFrameCmd();
}

void BattleInput::EndFrame() {
  for (const auto& mgr : m_listCmdMgr.Items()) mgr->EndFrame();
  m_isRunning = false;
  OnEndFrame();
  for (const LateCmd& late : m_late) AddCmdData(*late.cmd, late.playerID);
  m_late.clear();
}

BattleCmdMgr* BattleInput::FindCmdMgr(uint32_t playerID) const {
  for (const auto& mgr : m_listCmdMgr.Items()) {
    if (mgr->PlayerID() == playerID) return mgr.get();
  }
  return nullptr;
}

void BattleInput::AddCmdData(const BattleFrameCmd& cmdData, uint32_t playerID) {
  BattleCmdMgr* mgr = FindCmdMgr(playerID);
  if (!mgr) {
    Context().Report(ReportLevel::Warning, Format("a command for player {0}, who isn't in the battle", playerID));
  } else if (m_isRunning) {
    LateCmd& late = m_late.emplace_back(LateCmd{nullptr, playerID});
    cmdData.CopyTo(late.cmd);
  } else {
    mgr->AddCmdData(cmdData);
  }
}

void BattleInput::CollectFrameInputSet(InputCmdDataSet& set, uint32_t frameId) const {
  for (const auto& mgr : m_listCmdMgr.Items()) {
    set.BeginFrameInput(frameId, mgr->PlayerID());
    for (const Ref<BattleFrameCmd>& cmd : mgr->Commands()) set.AddCmd(*cmd);
    set.EndFrameInput();
  }
  set.TotalRunFrameCount = frameId;
}

}  // namespace BattleCore
