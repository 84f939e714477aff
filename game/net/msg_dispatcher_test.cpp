#include "game/net/msg_dispatcher.h"

#include <gtest/gtest.h>

#include "base/console.h"
#include "base/error.h"
#include "core/log/test_log.h"
#include "core/time/game_time.h"
#include "game/net/late_prizes.h"
#include "game/net/proto_util.h"
#include "proto/command.h"
#include "proto/item_use.h"

namespace {
struct MsgDispatcherTest : testing::Test {
  void SetUp() override { console::SetPrinting(false); }
  void OnFirst(CSMsgResult, Ref<net::CSPkg>) {
    Heard += "1";
    Dispatcher.RmvCmdHandle(5, CSMsgDelegate::Of<&MsgDispatcherTest::OnFirst>(this));
    Dispatcher.RmvCmdHandle(5, CSMsgDelegate::Of<&MsgDispatcherTest::OnSecond>(this));
    Dispatcher.RegCmdHandle(5, CSMsgDelegate::Of<&MsgDispatcherTest::OnThird>(this));
    // Ends before the outer dispatch does.
    Dispatcher.NotifyCmdHandle(6, CSMsgResult::InternalError, nullptr);
  }
  void OnSecond(CSMsgResult, Ref<net::CSPkg>) { Heard += "2"; }
  void OnThird(CSMsgResult, Ref<net::CSPkg>) { Heard += "3"; }
  CSMsgDelegate Say(std::string text) {
    return CSMsgDelegate::Fn(this, [this, text](CSMsgResult result, Ref<net::CSPkg>) {
      Heard += text + (result == CSMsgResult::MsgTimeOut ? "!" : "");
    });
  }
  Ref<net::CSPkg> Packet(uint16_t cmd, uint32_t echo) {
    auto packet = MakeRef<net::CSPkg>();
    packet->Head->Cmd = cmd;
    packet->Head->Echo = echo;
    return packet;
  }

  MsgDispatcher Dispatcher;
  std::string Heard;
};
}  // namespace

TEST_F(MsgDispatcherTest, HandlersMayChangeTheirOwnListWhileItRuns) {
  Dispatcher.RegCmdHandle(6, Say("6"));
  Dispatcher.RegCmdHandle(5, CSMsgDelegate::Of<&MsgDispatcherTest::OnFirst>(this));
  Dispatcher.RegCmdHandle(5, CSMsgDelegate::Of<&MsgDispatcherTest::OnSecond>(this));
  TestLog log;
  Dispatcher.NotifyMsg(Packet(5, 0));
  EXPECT_EQ(Heard, "16");
  const std::string warning = "ERROR:-------------remove cmd handle on loop:5-----------\n";
  EXPECT_EQ(log.Take(), warning + warning);
  Dispatcher.NotifyMsg(Packet(5, 0));
  EXPECT_EQ(Heard, "163");
  EXPECT_FALSE(Dispatcher.NotifyCmdHandle(7, CSMsgResult::NoError, nullptr));
}

TEST_F(MsgDispatcherTest, AThrowingReplyHandlerIsCalledOnceAndLeavesNoTrace) {
  auto fails = CSMsgDelegate::Fn(this, [this](CSMsgResult, Ref<net::CSPkg>) {
    Heard += "x";
    throw GameError("handler");
  });
  Dispatcher.RegSeqHandle(9, 5, fails);
  EXPECT_THROW(Dispatcher.NotifyMsg(Packet(5, 9)), GameError);
  GameTime::unscaledTime = 100;
  for (int32_t i = 0; i < 30; ++i) Dispatcher.Update();
  EXPECT_EQ(Heard, "x");
}

TEST_F(MsgDispatcherTest, WhoSendsARequestAgainHearsOnce) {
  for (const char* name : {"a", "b"}) Dispatcher.RegSeqHandle(5, 10, Say(name));
  for (int32_t copies = 0; copies < 2; ++copies) Dispatcher.NotifyMsg(Packet(10, 5));
  EXPECT_EQ(Heard, "b");
}

TEST_F(MsgDispatcherTest, OnlyTheExpectedReplyAnswersARequest) {
  Dispatcher.RegSeqHandle(5, 10, Say("a"));
  Dispatcher.NotifyMsg(Packet(11, 5));
  Dispatcher.NotifyMsg(Packet(10, 261));
  EXPECT_EQ(Heard, "");
  Dispatcher.RegSeqHandle(261, 10, Say("b"));
  EXPECT_EQ(Heard, "a!") << "the older of two that share a place is given up";
  Dispatcher.NotifyMsg(Packet(10, 261));
  EXPECT_EQ(Heard, "a!b");
}

TEST_F(MsgDispatcherTest, PrizesAreToldWhenNobodyWaitsForThemAnyMore) {
  constexpr uint16_t kAnswer = net::CSItemUseRes::kCommand;
  const auto link = decltype(OnLatePrizes)::Listener::Fn(this, [this](const auto&) { Heard += "prizes"; });
  OnLatePrizes.Add(link);
  const auto ask = [&](uint32_t echo, bool isLate) {
    Dispatcher.RegSeqHandle(echo, kAnswer, Say("a"));
    if (isLate) GameTime::unscaledTime += 100;
    for (int32_t i = 0; i < 30; ++i) Dispatcher.Update();
  };
  const auto hear = [&](uint32_t echo) {
    const Ref<net::CSPkg> answer = ProtoUtil::BuildCSMsg(kAnswer);
    answer->Head->Echo = echo;
    for (int32_t copies = 0; copies < 2; ++copies) Dispatcher.NotifyMsg(answer);
    return std::exchange(Heard, "");
  };
  ask(5, false);
  EXPECT_EQ(hear(5), "a");
  ask(6, true);
  EXPECT_EQ(hear(6), "a!prizes");
  ask(7, true);
  Dispatcher.GiveUpAll();
  EXPECT_EQ(hear(7), "a!") << "the player has left";
  OnLatePrizes.Remove(link);
}
