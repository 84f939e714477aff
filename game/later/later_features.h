// Features that are still to come and are asked already: each is a class of its final name with a neutral answer.
// A feature that arrives takes its lines out of here; callers then include its own header.
#pragma once

#include "core/singleton/singleton.h"

// The room of a team.
struct TeamSys : Singleton<TeamSys> {
  bool IsCurRoomHasOtherPlayers() const { return false; }
  bool CheckCurPlayerIsCaptain() const { return false; }
};
struct TeamworkNetMgr : Singleton<TeamworkNetMgr> {
  void SendLeaveTeamRoomReq() {}
  void SendRecycleTeamCardReq(uint64_t /*roleId*/) {}
  void TeamChangeSelectChapterReq(int32_t /*chapterId*/, int32_t /*difficult*/) {}
};
