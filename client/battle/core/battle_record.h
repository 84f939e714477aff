// Battles as files, for developers: what the server gets to play them again.
#pragma once

#include <string>
#include <string_view>

namespace net {
struct CSLevelFinStageClientData;
}

// Whether these bytes can be read as a record. It only logs when they can't.
void DebugDecode(std::string_view bytes);

// The file's path; empty when it couldn't be written. Nothing without Developer::IsOn.
std::string SaveRecordFile(const net::CSLevelFinStageClientData& data);
// The running battle, as it stands, in that folder. Nothing in a replay and in the skill editor.
std::string SaveCurBattleRecord(const std::string& folder);
