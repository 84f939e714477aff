// How far a player has come in the chapters, and which of their boxes he has taken. For pages that let him fight.
// It is always about the player whose request is being answered.
#pragma once

#include "tools/stand_in_server/game_server.h"

namespace stand_in {

// player.Of<ChapterProgress>()
struct ChapterProgress {
  int32_t Chapter = 0;  // the furthest one in which he has passed a stage
  int32_t Stage = 0;
  int32_t BoxChapter = 0;  // the player has taken all boxes up to this chapter
  int32_t BoxStage = 0;
  bool HasEntered = false;  // until then he may have come further than it says
};

// Refuses a player who can't fight there.
void RefuseUnlessReady(GameServer& server, int32_t chapterId);
// The same; it also takes the stamina, and what the chapter's mode asks for.
void BeginChapter(GameServer& server, int32_t chapterId);
bool HasPassed(GameServer& server, int32_t chapterId);  // all stages of a normal chapter
// What he has won in a normal chapter. Fewer stages than he has passed already change nothing. Whether he has now
// passed all of them for the first time.
bool PassStages(GameServer& server, int32_t chapterId, int32_t stage);

}  // namespace stand_in
