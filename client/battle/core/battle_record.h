// Battles as files, for developers. They hold what a server needs to play the battle again.
#pragma once

#include <string>
#include <string_view>

namespace net {
struct CSLevelFinStageClientData;
}

// Tries to read these bytes as a record, and only writes to the log when that fails.
void DebugDecode(std::string_view bytes);

// Returns the file's path; empty when it couldn't be written. Does nothing without Developer::IsOn.
std::string SaveRecordFile(const net::CSLevelFinStageClientData& data);
// Writes the running battle as it stands now. Does nothing in a replay and in the skill editor.
std::string SaveCurBattleRecord(const std::string& folder);
