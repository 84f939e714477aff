// Recorded commands as files: packed, as the game sends them to the server, or as a text that people read and
// write, with the ending ".txt". Its lines name frame, player, command and values; the last one says when it
// ended:
//   60  1 FRAME_CMD_MOVE_ITEM_PLANT ItemUID=3 TargetGridIdx=12
//   813 end
#pragma once

#include <string>
#include <string_view>

#include "battle/command/input_recording.h"

namespace BattleCore {

// Faults are raised as a GameError with file and line.
InputCmdDataSet ReadCommands(const std::string& file, std::string_view text);
std::string CommandsText(const InputCmdDataSet& commands);

// Raises a GameError when there is more than a recording can hold, or when the bytes are damaged.
std::string PackCommands(const InputCmdDataSet& commands);
InputCmdDataSet UnpackCommands(const std::string& bytes);

InputCmdDataSet ReadCommandFile(const std::string& path);
void WriteCommandFile(const std::string& path, const InputCmdDataSet& commands);

}  // namespace BattleCore
