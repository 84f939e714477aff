// Commands as values: how one is made and when two count as equal. Their kinds and contents: frame_cmd.rec.
//   auto cmd = BuildFrameCmdData(FrameCmdType::FRAME_CMD_MOVE);
//   cmd->Data->Move->MoveDegree = 9000;
#pragma once

#include "battle/command/frame_cmd.h"
#include "battle/frame/reporter.h"

namespace BattleCore {

// With an empty content of the type.
Ref<BattleFrameCmd> BuildFrameCmdData(FrameCmdType type);

// Whether both would do the same. Unknown types equal nothing, which is reported.
bool CompareCmdData(const BattleFrameCmd& cmd1, const BattleFrameCmd& cmd2, Reporter* reporter = nullptr);

}  // namespace BattleCore
