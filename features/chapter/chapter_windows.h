// The windows of chapters, for each other and for the fight page.
#pragma once

#include <vector>

#include "base/object.h"

struct ChapterAttributeItem;
class Node;
class UIWindowBase;

// What waits in a chapter. `type`: the tab that is shown first.
void ShowChapterDetail(int32_t chapterId, int32_t type);
// The boxes of its group.
void ShowChapterRewards(int32_t chapterId);
// All groups, from which the player chooses one.
void ShowChapterList(int32_t group);

// How a chapter changes the elements, the strongest change first. False when it changes none.
bool ShowChapterAttributes(UIWindowBase& window, std::vector<Handle<ChapterAttributeItem>>& items,
                           int32_t chapterId, Handle<Node> place, Handle<Node> itemTemplate);

// Each file names its window when the game starts.
void RegisterChapterDetail();
void RegisterChapterList();
void RegisterChapterRewards();
void RegisterChapterStart();
