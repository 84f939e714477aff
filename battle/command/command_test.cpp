/*
 * Pins the packed bytes of commands and recordings, and checks that recordings can be read back,
 * compared and replayed. The helpers build move commands, record them for a player and frame, and
 * show packed records as hex, so a change in a record's layout shows up as a changed text.
 */
#include <gtest/gtest.h>

#include "base/codec/test_hex.h"
#include "battle/command/frame_cmds.h"
#include "battle/command/input_recording.h"

namespace BattleCore {
namespace {

using ProtoBase::PbReadBuf;
using ProtoBase::PbWriteBuf;

template <class T>
std::string Packed(const T& record) {
  PbWriteBuf buf(1 << 20);
  EXPECT_EQ(record.pack(buf), 0);
  return Hex(buf);
}

Ref<BattleFrameCmd> Move(uint32_t degree) {
  auto cmd = BuildFrameCmdData(FrameCmdType::FRAME_CMD_MOVE);
  cmd->Data->Move->MoveDegree = degree;
  return cmd;
}

// A player is recorded even with no degrees. Each call sets the run length to its own frame, so a
// test that wants another length sets it afterwards.
void Record(InputCmdDataSet& set, uint32_t frame, uint32_t player, std::initializer_list<uint32_t> degrees) {
  set.BeginFrameInput(frame, player);
  for (uint32_t degree : degrees) set.AddCmd(*Move(degree));
  set.EndFrameInput();
  set.TotalRunFrameCount = frame;
}

TEST(FrameCmds, TravelAsTheirTypeAndContent) {
  // 0x19 is the type in one byte, and 0x2328 is 9000 in four, highest byte first. The empty text
  // of the GM command is a length of 1 in four bytes and a closing zero.
  EXPECT_EQ(Packed(*Move(9000)), "1900002328");
  EXPECT_EQ(Packed(*BuildFrameCmdData(FrameCmdType::FRAME_CMD_START_SPAWN)), "1300");
  EXPECT_EQ(Packed(*BuildFrameCmdData(FrameCmdType::FRAME_CMD_GM)), "000000000100");
}

TEST(FrameCmds, EachTypeComparesWhatItDoes) {
  using Change = void (*)(BattleFrameData&);
  struct Case {
    FrameCmdType type;
    Change change;
    bool equal;
  };
  const Case cases[] = {
      {FrameCmdType::FRAME_CMD_GM, [](BattleFrameData& data) { data.Gm->GmString = "win"; }, false},
      {FrameCmdType::FRAME_CMD_RERAND_SKILL, [](BattleFrameData& data) { data.ReRandSkill->EventGID = 1; }, true},
      {FrameCmdType::FRAME_CMD_RERAND_SKILL, [](BattleFrameData& data) { data.ReRandSkill->ReRandomType = 1; },
       false},
      {FrameCmdType::FRAME_CMD_ADD_BATTLE_PROP, [](BattleFrameData& data) { data.AddBattleProp->IsFromAd = 1; },
       true},
      {FrameCmdType::FRAME_CMD_ADD_BATTLE_PROP, [](BattleFrameData& data) { data.AddBattleProp->ItemCnt = 1; },
       false},
      {FrameCmdType::FRAME_CMD_UNLOCK_CLIP_GRID,
       [](BattleFrameData& data) { data.UnlockClipGrid->UnlockIndexList[5] = -1; }, false},
  };
  for (const Case& test : cases) {
    auto cmd = BuildFrameCmdData(test.type);
    test.change(*cmd->Data);
    EXPECT_EQ(CompareCmdData(*cmd, *BuildFrameCmdData(test.type)), test.equal) << EnumName(test.type);
    EXPECT_TRUE(CompareCmdData(*cmd, *cmd));
  }
  auto unknown = BuildFrameCmdData(static_cast<FrameCmdType>(26));
  EXPECT_FALSE(CompareCmdData(*unknown, *unknown));
}

TEST(InputRecording, IsSavedByPlayerAndFrame) {
  InputCmdDataSet set;
  Record(set, 12, 1, {9000});
  set.TotalRunFrameCount = 300;
  PbWriteBuf buf(1000);
  ASSERT_TRUE(set.ToSerilizeData(buf));
  // Version 1, 300 (0x12c) frames run, one player in a single byte, then player 1 with one entry:
  // frame 12 (0x0c) and the command.
  EXPECT_EQ(Hex(buf), "000000010000012c0100000001000000010000000c1900002328");
}

TEST(InputRecording, ComesBackAndReplaysFrameByFrame) {
  InputCmdDataSet set;
  Record(set, 3, 1, {100, 200});
  Record(set, 3, 2, {});
  Record(set, 5, 1, {300});
  PbWriteBuf buf(1000);
  ASSERT_TRUE(set.ToSerilizeData(buf));
  InputCmdDataSet read;
  PbReadBuf saved(buf);
  ASSERT_TRUE(read.FromSerilizeData(saved));
  EXPECT_TRUE(read.Compare(set));
  EXPECT_EQ(read.TotalRunFrameCount, 5u);
  // Commands are counted, not frames: 2 + 1 for the first player, and 0 for the second, who is
  // kept all the same.
  EXPECT_EQ(read.GetFrameDataCnt(), (List<int32_t>{3, 0}));

  InputCmdDataPlayerSet& player = read.Players()[0];
  InputCmdFrameData frame;
  // The oldest frame is 3, so asking for 2 gives nothing, and asking for 9 gives frame 3 alone and
  // leaves 5 for the next call.
  EXPECT_FALSE(player.PopFrameData(2, frame));
  ASSERT_TRUE(player.PopFrameData(9, frame));
  EXPECT_EQ(frame.m_frameId, 3u);
  EXPECT_EQ(frame.m_listCmd[1]->Data->Move->MoveDegree, 200u);
  EXPECT_FALSE(read.Compare(set));
}

TEST(InputRecording, FramesOutOfOrderAreSortedIn) {
  auto saved = MakeRef<InputFrameSaveData>();
  saved->PlayerCount = 1;
  // Reading has to put 4 in front and join both commands of 7 in one frame, which leaves two
  // frames.
  const uint32_t frames[] = {7, 4, 7};
  for (uint32_t frame : frames) {
    const auto player = saved->PlayerData[0];
    player->FrameData[player->FrameCount]->FrameID = frame;
    player->FrameData[player->FrameCount++]->CmdData = Move(frame * 100);
  }
  PbWriteBuf buf(1000);
  saved->pack(buf);
  PbReadBuf bytes(buf);
  InputCmdDataSet set;
  ASSERT_TRUE(set.FromSerilizeData(bytes));
  const auto& read = set.Players()[0].Frames();
  ASSERT_EQ(read.size(), 2u);
  EXPECT_EQ(read[0].m_frameId, 4u);
  EXPECT_EQ(read[1].m_listCmd.Count(), 2);
}

TEST(InputRecording, MoreThanFitsIsRefused) {
  InputCmdDataSet set;
  PbWriteBuf buf(1 << 20);
  // With one command a frame, the number of frames is also the number of saved entries, so the
  // next command is one too many.
  for (int32_t frame = 1; frame <= InputCmdDataSet::GetMaxFrameCmdCnt(); ++frame) Record(set, frame, 1, {1});
  EXPECT_TRUE(set.ToSerilizeData(buf));
  Record(set, 5001, 1, {1});
  EXPECT_FALSE(set.ToSerilizeData(buf));
}

TEST(InputRecording, TheSecondBattleGetsTheLastFrame) {
  InputCmdDataSet set;
  Record(set, 8, 1, {1, 2});
  Record(set, 8, 2, {});
  PbWriteBuf buf(1000);
  set.GetCurrStepSerilizeData(8, buf);
  // Frame 8 and two players: player 1 has two commands with degrees 1 and 2, player 2 a count of 0
  // and nothing after it.
  EXPECT_EQ(Hex(buf),
            "000000080200000001000000021900000001190000000200000002"
            "00000000");
}

}  // namespace
}  // namespace BattleCore
