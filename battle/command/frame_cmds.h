// Makes and compares commands. Their types and contents are in frame_cmd.rec.
//   auto cmd = BuildFrameCmdData(FrameCmdType::FRAME_CMD_MOVE);
//   cmd->Data->Move->MoveDegree = 9000;
#pragma once

#include "battle/command/frame_cmd.h"
#include "battle/frame/reporter.h"

namespace BattleCore {

// Makes a command of this type, with empty content.
Ref<BattleFrameCmd> BuildFrameCmdData(FrameCmdType type);

// Whether both commands would do the same. An unknown type is equal to none, and is reported.
bool CompareCmdData(const BattleFrameCmd& cmd1, const BattleFrameCmd& cmd2, Reporter* reporter = nullptr);

}  // namespace BattleCore
