// The windows of chapters, for each other and for the fight page.
#pragma once

#include <cstdint>

// Opens the window that tells what waits in a chapter. `type`: the tab that is shown first.
void ShowChapterDetail(int32_t chapterId, int32_t type);
// Opens the boxes of the chapter's group.
void ShowChapterRewards(int32_t chapterId);
// Opens the list of all groups, from which the player chooses one.
void ShowChapterList(int32_t group);

// Each file names its window when the game starts.
void RegisterChapterDetail();
void RegisterChapterList();
void RegisterChapterRewards();
void RegisterChapterStart();
