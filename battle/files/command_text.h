// Recorded commands as files: packed, as the game sends them to the server, or as text with the ending ".txt",
// which people can read and write. Each line has a frame, a player, a command and its values. The last line says
// in which frame the recording ends:
//   60  1 FRAME_CMD_MOVE_ITEM_PLANT ItemUID=3 TargetGridIdx=12
//   813 end
#pragma once

#include <string>
#include <string_view>

#include "battle/command/input_recording.h"

namespace BattleCore {

// Raises a GameError with the file and the line of a fault.
InputCmdDataSet ReadCommands(const std::string& file, std::string_view text);
std::string CommandsText(const InputCmdDataSet& commands);

// These raise a GameError when there are more commands than a recording can hold, or when the bytes are damaged or
// something else: the game's own records of battles hold the start and the end, too.
std::string PackCommands(const InputCmdDataSet& commands);
InputCmdDataSet UnpackCommands(const std::string& bytes);

InputCmdDataSet ReadCommandFile(const std::string& path);
void WriteCommandFile(const std::string& path, const InputCmdDataSet& commands);

}  // namespace BattleCore
