// Battles as files, for developers: what the server gets to play them again.
#pragma once

#include <string>

namespace net {
struct CSLevelFinStageClientData;
}

// The file's path; empty when it couldn't be written. Nothing without Developer::IsOn.
std::string SaveRecordFile(const net::CSLevelFinStageClientData& data);
// The running battle, as it stands, in that folder. Nothing in a replay and in the skill editor.
std::string SaveCurBattleRecord(const std::string& folder);
