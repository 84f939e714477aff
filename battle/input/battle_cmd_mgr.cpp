#include "battle/input/battle_cmd_mgr.h"

#include "base/format.h"
#include "battle/command/input_recording.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"

namespace BattleCore {

void BattleCmdMgr::AddCmdData(const BattleFrameCmd& cmdData) {
  const FrameCmdType type = cmdData.Type;
  if (!FindCmdRunner(type)) {
    m_context.Report(ReportLevel::Warning, Format("create battle cmd failed: {0}", static_cast<int32_t>(type)));
    return;
  }
  if (m_count == InputCmdDataSet::GetMaxFrameCmdCnt()) return;
  ++m_count;
  Ref<BattleFrameCmd> copy = m_free.RemoveLast();
  cmdData.CopyTo(copy);
  m_listCmd.Add(std::move(copy));
}

BattlePlayer* BattleCmdMgr::Player() const { return m_context.playerMgr->GetPlayerByIdx(m_playerID - 1); }

void BattleCmdMgr::RunFrameCmd() {
  BattlePlayer* player = Player();
  for (const Ref<BattleFrameCmd>& cmd : m_listCmd) {
    if (!player || FindCmdRunner(cmd->Type)->run(*player, *cmd->Data)) continue;
    const int32_t type = static_cast<int32_t>(FrameCmdType(cmd->Type));
    m_context.Report(ReportLevel::Warning,
                     Format("command {0} of player {1} was refused", type, player->PlayerID));
  }
}

void BattleCmdMgr::EndFrame() {
  BattlePlayer* player = m_listCmd.Empty() ? nullptr : Player();
  for (const Ref<BattleFrameCmd>& cmd : m_listCmd) {
    const auto clear = FindCmdRunner(cmd->Type)->clear;
    if (clear && player) clear(*player);
    m_free.Add(cmd);
  }
  m_listCmd.Clear();
}

}  // namespace BattleCore
