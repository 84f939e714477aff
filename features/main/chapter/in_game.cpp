#include "features/main/chapter/chapter_windows.h"

void InGame_chapter() {
  RegisterChapterDetail();
  RegisterChapterList();
  RegisterChapterRewards();
  RegisterChapterStart();
}
