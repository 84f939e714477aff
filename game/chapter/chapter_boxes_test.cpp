#include "game/chapter/chapter_boxes.h"

#include <gtest/gtest.h>

#include "base/format.h"
#include "config/rows/build.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/tables/test_tables.h"
#include "game/chapter/select_chapter_data_mgr.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "proto/chapter_box.h"
#include "proto/level.h"

namespace {
constexpr int32_t kNormal = 1;

// Two groups of two chapters, each with boxes at its stages 5 and 10.
struct ChapterBoxesTest : testing::Test {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::ChapterConfig>(
        "ChapterID\tChapterGroupID\tChapterType\tDifficult\tStageCount\n"
        "1\t1\t1\t1\t10\n2\t1\t1\t1\t10\n3\t2\t1\t1\t10\n4\t2\t1\t1\t10\n");
    std::string boxes = "ChapterID\tChapterType\tChapterPro\n";
    for (int32_t chapter = 1; chapter <= 4; ++chapter) boxes += Format("{0}\t1\t5\n{0}\t1\t10\n", chapter);
    tables.Add<ResDef::ChapterBoxConfig>(boxes);
  }
  void SetUp() override {
    SelectChapterDataMgr::Instance().Init();
    SetCurPlayer(MakeRef<PlayerData>());
  }
  void Passed(int32_t chapter, int32_t stage) {
    auto data = ProtoUtil::New<net::CSBattleSimpleRecordData>();
    data->SimpleChapterDataCount = 1;
    net::CSSimpleChapterDataEntry& entry = *data->SimpleChapterDataList[0];
    entry.ChapterType = entry.Difficult = kNormal;
    entry.ChapterID = chapter;
    entry.MaxStage = stage;
    CurPlayer()->UpdateSimpleBattleRecord(*data);
  }
  void Taken(int32_t chapter, int32_t stage) {
    auto notify = ProtoUtil::New<net::CSNotifyChapterBoxData>();
    notify->ChapterBoxCount = 1;
    net::CSChapterBoxDataEntry& entry = *notify->ChapterBoxList[0];
    entry.ChapterType = entry.Difficult = kNormal;
    entry.BestChapterID = chapter;
    entry.MaxStage = stage;
    Server.Receive(notify);
  }
  static std::string CanClaim() {
    std::string all;
    for (int32_t chapter = 1; chapter <= 4; ++chapter) {
      for (int32_t stage : {5, 10}) {
        ResDef::ChapterBoxConfig box;
        box.ChapterID = chapter;
        box.ChapterType = kNormal;
        box.ChapterPro = stage;
        if (ChapterBoxes::CanClaim(box, kNormal)) all += Format("{0}.{1} ", chapter, stage);
      }
    }
    return all;
  }
  ScriptedConnection Server;
};

TEST_F(ChapterBoxesTest, ABoxWaitsFromItsStageOnUntilItIsTaken) {
  EXPECT_EQ(CanClaim(), "");  // nothing was won yet
  Passed(3, 7);
  EXPECT_EQ(CanClaim(), "1.5 1.10 2.5 2.10 3.5 ");
  Taken(2, 5);
  EXPECT_EQ(CanClaim(), "2.10 3.5 ");
  Taken(3, 5);
  EXPECT_EQ(CanClaim(), "");
}

TEST_F(ChapterBoxesTest, TheHintLeadsToTheLastChapterOfEarlierGroups) {
  Passed(3, 7);
  EXPECT_EQ(ChapterBoxes::FindClaimable(kNormal, kNormal, 1), 0);
  EXPECT_EQ(ChapterBoxes::FindClaimable(kNormal, kNormal, 2), 2);
  EXPECT_EQ(ChapterBoxes::FindClaimable(kNormal, kNormal, 3), 3);
  Taken(2, 10);
  EXPECT_EQ(ChapterBoxes::FindClaimable(kNormal, kNormal, 2), 0);
}
}  // namespace
