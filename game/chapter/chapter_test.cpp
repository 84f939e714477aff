#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/chapter.h"
#include "config/rows/elite_challenge.h"
#include "config/tables/test_tables.h"
#include "game/chapter/select_chapter_data_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/chapter_box.h"
#include "proto/level.h"

namespace {
struct ChosenChapter : testing::Test {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::ChapterConfig>(
        "ChapterID\tChapterType\tDifficult\tChapterGroupID\tChapterNum\n"
        "1\t1\t1\t1\t1\n2\t1\t1\t1\t2\n3\t1\t1\t2\t3\n9\t5\t1\t1\t1\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    SetCurPlayer(MakeRef<PlayerData>());
    Chosen.Init();
  }
  void Lock(int32_t chapter, bool isLocked = true) {
    auto chapters = MakeRef<net::CSNotifyChapterCfg>();
    chapters->CfgCnt = 1;
    chapters->CfgList[0]->ChapterID = chapter;
    chapters->CfgList[0]->IsLocked = isLocked;
    Server.Receive(chapters);
  }

  ScriptedConnection Server;
  SelectChapterDataMgr& Chosen = SelectChapterDataMgr::Instance();
};

TEST_F(ChosenChapter, ANewChapterIsChosenByItself) {
  auto unlock = [&](int32_t chapter) {
    CurPlayer()->LevelData->GetChapterGroupInfo(ResDef::ChapterType::CHAPTER_TYPE_NORMAL)->UnlockChapterID =
        chapter;
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerLevelDataChange();
    return Chosen.CurSelectChapterId;
  };
  EXPECT_EQ(unlock(2), 2);
  Chosen.ChangeSelectChpater(1, true);
  EXPECT_EQ(unlock(2), 1);  // the player's own choice stays
  EXPECT_EQ(unlock(3), 3);
  EXPECT_EQ(Chosen.CurSelectChapterGroupId, 2);
}

TEST_F(ChosenChapter, OnlyNormalOnesCanBeChosen) {
  Chosen.ChangeSelectChpater(3, true);
  EXPECT_EQ(Chosen.CurSelectChapterGroupId, 2);
  Chosen.ChangeSelectChpater(9, true);
  Chosen.ChangeSelectChpater(77, true);
  EXPECT_EQ(Chosen.CurSelectChapterId, 3);
}

TEST_F(ChosenChapter, AGroupIsLockedWhenAllOfItIs) {
  LevelCfgMgr& chapters = LevelTables();
  Lock(1);
  EXPECT_FALSE(chapters.CheckChapterCfgIsLock(1, 1, 1));
  EXPECT_EQ(chapters.GetChapterCfgByUnLockGroupNumType(1, 1, 1)->ChapterID, 2);
  Lock(2);
  EXPECT_TRUE(chapters.CheckChapterCfgIsLock(1, 1, 1));
  Lock(2, false);  // stays so until the logout
  EXPECT_TRUE(chapters.CheckChapterCfgIsLock(1, 1, 1));
  Chosen.OnRoleLogout();
  EXPECT_FALSE(chapters.CheckChapterCfgIsLock(1, 1, 1));
}
}  // namespace
