#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include "base/codec/pb_buf.h"
#include "battle/config/param.h"
#include "battle/files/config_folder.h"
#include "battle/lut/built_lut.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "battle/player/random_build_ctrl.h"
#include "battle/player/task_event_data_mgr.h"
#include "battle/relay/battle_client.h"
#include "battle/relay/battle_relay_input.h"
#include "battle/relay/battle_relay_step.h"
#include "battle/relay/relay_frame_data_set.h"
#include "battle/relay/udp_socket.h"
#include "battle/run/battle_runner.h"
#include "battle/run/robot_input.h"
#include "net/socket/test_hosts.h"
#include "tools/relay_room/test_relay.h"

namespace BattleCore {
namespace {

using Status = BattleClientStatus;

// The clock of client and battle, which tests set.
struct TestClock {
  double now = 100;
  BattleStep::Clock Get() {
    return BattleStep::Clock::Fn(this, [this] { return now; });
  }
};

// A server that sends back what it has heard.
struct UdpServer {
  explicit UdpServer(const char* host = "127.0.0.1", int32_t port = 0) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = inet_addr(host);
    address.sin_port = htons(static_cast<uint16_t>(port));
    bind(m_socket, reinterpret_cast<sockaddr*>(&address), m_size);
    getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &m_size);
    Port = ntohs(address.sin_port);
    const timeval patience{.tv_sec = 20, .tv_usec = 0};
    setsockopt(m_socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
  }
  ~UdpServer() { close(m_socket); }
  bool Hears(int flags = 0) {
    char bytes[100];
    const ssize_t size =
        recvfrom(m_socket, bytes, sizeof bytes, flags, reinterpret_cast<sockaddr*>(&Client), &m_size);
    Heard.assign(bytes, static_cast<size_t>(std::max(size, ssize_t{0})));
    return size > 0;
  }
  void Answer() { sendto(m_socket, Heard.data(), Heard.size(), 0, reinterpret_cast<sockaddr*>(&Client), m_size); }

  int32_t Port;
  sockaddr_in Client{};
  std::string Heard;

 private:
  const int m_socket = socket(AF_INET, SOCK_DGRAM, 0);
  socklen_t m_size = sizeof Client;
};

Ref<CSRelaySyncOneFrameData> ServerFrame(uint32_t id, int32_t commands = 1) {
  auto frame = MakeRef<CSRelaySyncOneFrameData>();
  frame->FrameID = id;
  frame->SpeedUp = 10;
  frame->PlayerCount = static_cast<uint8_t>(commands);
  return frame;
}

// The server expects packets of exactly these sizes.
TEST(RelayPackets, HaveTheirSize) {
  const int32_t sizes[][2] = {{1, 24}, {3, 27}, {5, 4}, {6, 17}, {10, 17}, {11, 8}, {13, 16}, {15, 4}};
  for (const auto& [cmd, size] : sizes) {
    auto pkg = MakeRef<CSRelayPkg>();
    pkg->Cmd = static_cast<uint8_t>(cmd);
    pkg->create();
    uint8_t bytes[100];
    ProtoBase::PbWriteBuf buf(bytes, sizeof bytes);
    EXPECT_EQ(pkg->pack(buf), 0) << cmd;
    EXPECT_EQ(buf.getUsedSize(), size) << cmd;
  }
}

TEST(RelayFrames, ComeInOrderHoweverTheyArrive) {
  RelayFrameDataSet frames;
  frames.Init(30, 15);
  EXPECT_EQ(frames.RecvedRunSvrFrameId(), 0u);
  for (uint32_t id : {2, 3, 1, 1, 0}) frames.ProcessFrameData(*ServerFrame(id));
  EXPECT_EQ(frames.FrameCountInQueue(), 2);
  EXPECT_EQ(frames.RecvedRunSvrFrameId(), 1u);
  std::string run;
  for (uint32_t id = 1; frames.CanRunNextFrame(id); ++id) {
    const CSRelaySyncOneFrameData& frame = frames.GetFrameData(id);
    run += std::to_string(frame.FrameID) + (frame.PlayerCount > 0 ? "+ " : " ");
    frames.EndFrame(id);
  }
  EXPECT_EQ(run, "1+ 2 3+ 4 5+ 6 ") << "only the first one of each pair has commands";
}

TEST(RelayFrames, AreRunAtAnEvenPace) {
  struct Case {
    int32_t queued;
    int32_t played;  // in one frame of the game
    int32_t window;
  };
  for (const Case& each : {Case{1, 1, 2}, {3, 1, 3}, {11, 1, 11}, {15, 5, 11}}) {
    SCOPED_TRACE(each.queued);
    RelayFrameDataSet frames;
    frames.Init(30, 15);
    RelaySmoothTimeFrame pace;
    pace.BindSource(30, frames);
    for (uint32_t id = 1; frames.FrameCountInQueue() < each.queued; ++id)
      frames.ProcessFrameData(*ServerFrame(id));
    while (frames.FrameCountInQueue() > each.queued) frames.EndFrame(0);
    uint32_t next = 2;
    int32_t played = 0;
    for (; pace.CanRunNextFrame(next, played == 0, 100); ++played) frames.EndFrame(next++);
    EXPECT_EQ(played, each.played);
    EXPECT_EQ(pace.SmoothWindowCount(), each.window);
    EXPECT_FALSE(pace.CanRunNextFrame(next, true, 100.01f)) << "too early";
  }
}

struct RelayClient : testing::Test {
  RelayClient() {
    client.RegEventHandle(BattleClient::EventHandler::Fn(this, [this](BattleClientEvent event, int32_t code) {
      events += std::to_string(static_cast<int32_t>(event)) + ":" + std::to_string(code) + " ";
    }));
  }
  void Seconds(float seconds) {
    for (const double end = clock.now + seconds; clock.now < end; clock.now += 1.0f / 60) client.Update();
  }
  bool Connect() { return client.Connect({.server = "relay", .roomId = 7, .roleId = 1001}, frames); }

  TestRelay relay{{1001}};
  TestClock clock;
  RelayFrameDataSet frames;
  BattleClient client{clock.Get()};
  std::string events;
};

TEST_F(RelayClient, TriesToLogInFourTimes) {
  relay.IsSilent = true;
  EXPECT_TRUE(Connect());
  Seconds(9);
  EXPECT_EQ(events, "2:0 ");
  EXPECT_EQ(relay.Received, (std::vector<uint8_t>{1, 1, 1, 1}));
  EXPECT_EQ(client.GetStatus(), Status::StatusInit);
}

TEST_F(RelayClient, JoinsAsSoonAsThereIsANetwork) {
  relay.HasNetwork = false;
  EXPECT_TRUE(Connect());
  Seconds(1);
  relay.HasNetwork = true;
  Seconds(2);
  EXPECT_EQ(events, "0:0 ");
}

TEST_F(RelayClient, WaitsForASlowNameServer) {
  BattleSockectFactory::SetCreateFunc({});
  UdpServer server;
  EXPECT_TRUE(client.Connect({.server = "slow.example", .port = server.Port, .roomId = 7}, frames));
  Seconds(30);
  EXPECT_EQ(events, "") << "nothing is late before there is an address";
  SlowHost::Answer();
  bool isHeard = false;
  for (int32_t i = 0; i < 20000 && !isHeard; ++i) {
    client.Update();
    usleep(1000);
    isHeard = server.Hears(MSG_DONTWAIT);
  }
  EXPECT_TRUE(isHeard);
}

TEST_F(RelayClient, PlaysAtTheRateOfTheRoom) {
  for (bool isSlow : {true, false}) {
    relay.IsSlow = isSlow;
    Connect();
    Seconds(0.1f);
    EXPECT_EQ(client.IsSlowMode(), isSlow);
    EXPECT_EQ(frames.ClientFrameBuffCount(), isSlow ? 1 : 2) << "for each of the server's 15 frames in a second";
  }
}

TEST_F(RelayClient, KnowsWhoPlaysAndHowTheLineIs) {
  Connect();
  Seconds(0.1f);
  EXPECT_EQ(frames.GetRoleId(1), 1001u);
  EXPECT_EQ(frames.GetRoleId(2), 0u);
  EXPECT_EQ(client.SendStat().TotalSize(), 24) << "the login";
  EXPECT_GT(client.RecvStat().TotalSize(), 0);

  EXPECT_EQ(client.CurPing(), 20) << "until there is an answer";
  for (uint32_t request : {5, 6}) client.RecordReqTime(request);
  clock.now += 0.25;
  client.RecordReqTime(5);
  client.RefrshPing(5);
  EXPECT_EQ(client.CurPing(), 125);
  clock.now += 9;
  EXPECT_EQ(client.CurPing(), 999) << "the other answer is late";
  client.RefrshPing(6);
  client.RefrshPing(6);
  EXPECT_EQ(client.CurPing(), 4625);
}

TEST(NetStat, CountsBytesBySeconds) {
  BattleNetStat stat;
  for (auto [now, bytes] : {std::pair(7.5, 10), {7.9, 20}, {8.1, 5}}) stat.ReportSize(bytes, now);
  EXPECT_EQ(stat.Speed(), 30);
  EXPECT_EQ(stat.TotalSize(), 35);
}

TEST_F(RelayClient, SendsAllThatWasDoneAtOnce) {
  Connect();
  Seconds(0.1f);
  client.SendReadyBattleData(0);
  Seconds(0.1f);
  const Ref<BattleFrameCmd> take = BuildFrameCmdData(FrameCmdType::FRAME_CMD_LEARN_ALL_RANDOM_SKILL);
  const Ref<BattleFrameCmd> step = BuildFrameCmdData(FrameCmdType::FRAME_CMD_MOVE);
  for (uint32_t box : {1, 2}) {
    take->Data->LearnAllRandomSkill->EventGID = box;
    client.SendFrameCmdData(*take);
  }
  for (int32_t i = 0; i < 2; ++i) client.SendFrameCmdData(*step);
  Seconds(0.1f);
  relay.Tick();
  const Ref<CSRelayPkg> news = relay.NewsFor(1);
  const CSRelayOnePlayerFrameCmd& done = *news->Body->RelayBroadcastFrameData->FrameList[0]->PlayerFrameData[0];
  ASSERT_EQ(done.FrameCmdCount, 3) << "two boxes, and the last step";
  EXPECT_EQ(done.FrameCmdData[0]->Data->LearnAllRandomSkill->EventGID, 1u);
  EXPECT_EQ(done.FrameCmdData[1]->Data->LearnAllRandomSkill->EventGID, 2u);
}

TEST_F(RelayClient, ComesBackWhenTheServerFallsSilent) {
  EXPECT_FALSE(client.SendReadyBattleData(0));
  Connect();
  Seconds(0.1f);
  EXPECT_EQ(events, "0:0 ");
  EXPECT_TRUE(client.SendReadyBattleData(0));
  Seconds(0.1f);
  ASSERT_EQ(client.GetStatus(), Status::StatusBattle);
  const Ref<BattleFrameCmd> cmd = BuildFrameCmdData(FrameCmdType::FRAME_CMD_GEN_NEXT_ITEMS);
  EXPECT_TRUE(client.SendFrameCmdData(*cmd));
  relay.IsSilent = true;
  Seconds(2.5f);
  EXPECT_TRUE(client.IsOfflineAndAutoConnecting());
  EXPECT_FALSE(client.SendFrameCmdData(*cmd));
  Seconds(2);
  EXPECT_TRUE(client.IsOfflined());
  relay.IsSilent = false;
  for (int32_t i = 0; i < 60; ++i) relay.Tick();  // the other players have played on
  client.TryReReadyFromOffline();
  Seconds(0.1f);
  EXPECT_TRUE(client.IsTraceReady()) << "it is far behind";
  client.Close(CSRelayClientCloseReason::CS_RELAY_CLOSE_BATTLE_FIN);
  EXPECT_EQ(relay.Received.back(), 10);
}

TEST_F(RelayClient, CatchesUpAfterItsMachineHasSlept) {
  Connect();
  Seconds(0.1f);
  client.SendReadyBattleData(0);
  Seconds(0.1f);
  for (int32_t i = 0; i < 50; ++i) relay.Tick();
  Seconds(0.1f);
  EXPECT_EQ(client.GetStatus(), Status::StatusBattle);
  for (int32_t i = 0; i < 5; ++i) relay.Tick();  // the client has heard all of it, but its clock stood still
  client.Update();
  EXPECT_TRUE(client.IsTraceReady());
}

struct Machine {
  Machine(const ConfigSet& config, const StartLevelParam& start, int32_t index, TestClock& clock)
      : client(clock.Get()), step(clock.Get()), battle(config, 30, 1), index(index) {
    client.Connect({.server = "relay", .roomId = 7, .roleId = start.m_battlePlayerCreateParam[index].roleId},
                   frames);
    client.Update();
    input.BindSource(client, frames);
    step.BindSource(client, frames);
    step.SetLateStepAction(
        Delegate<void(uint32_t)>::Fn(this, [this](uint32_t) { hashes.push_back(battle.StateHash()); }));
    EXPECT_TRUE(battle.StartLevel(start, input, step));
    client.SendReadyBattleData(0);
  }
  BattlePlayer& Player() { return *battle.Context().playerMgr->GetPlayerByIdx(index); }
  void Frame() {
    client.Update();
    step.UpdateStep();
    input.LateUpdate();
    client.LateUpdate();
  }
  // A robot chooses what its own player does; the relay input only sends it.
  void Frame(TSRandom& random) {
    if (random.Next(0, 20) == 0) {
      if (random.Next(0, 2) == 0) input.SendGenNextItemsCmd(Player());
      input.SendMoveItemPlantCmd(Player(), static_cast<uint32_t>(random.Next(1, 40)), 0, random.Next(0, 25));
    }
    Frame();
  }

  RelayFrameDataSet frames;
  BattleClient client;
  BattleRelayInput input;
  BattleRelayStep step;
  Battle battle;
  int32_t index;
  std::vector<uint64_t> hashes;
};

// The long level for two players of one team.
struct RelayBattle : testing::Test {
  static StartLevelParam Read() {
    LoadBuiltLut();
    StartLevelParam start;
    ReadRecordFile("content/battle/garden/pair.txt", start);
    for (BattleFreqLimitCfg& limit : start.m_freqLimitCfgList) limit.totalCnt = 1000;
    return start;
  }
  const StartLevelParam start = Read();
  const ConfigFolder tables{"content/battle/garden/tables"};
  const ConfigSet config{tables};
  TestRelay relay{{start.m_battlePlayerCreateParam[0].roleId, start.m_battlePlayerCreateParam[1].roleId}};
  TestClock clock;
};

// One player's machine, whose relay loses and delays what he does.
struct BadLine : RelayBattle {
  BadLine() {
    relay.SetReady(2);
    Play(60);
  }
  void Play(int32_t frames) {
    for (; frames > 0; --frames, clock.now += 1.0f / 60) {
      if (frames % 4 == 0) relay.Tick();
      machine.Frame();
    }
  }
  void Lose() {
    relay.HasNetwork = false;
    Play(4);
    relay.HasNetwork = true;
  }
  int32_t Count(BattleParamFuncIdDef what) const {
    const BattleFreqLimitData* data = player.GetFreqLimitData(what);
    return data ? data->adCnt : 0;
  }

  Machine machine{config, start, 0, clock};
  BattlePlayer& player = machine.Player();
};

TEST_F(BadLine, GivesOnceWhatWasPaidFor) {
  constexpr int32_t kAdverts = 100;
  TSRandom random(3);
  for (int32_t i = 0; i < kAdverts; ++i) {
    machine.input.SendADGetGoldCmd(player);
    relay.HasNetwork = random.Next(0, 3) > 0;
    relay.IsBusy = random.Next(0, 2) == 0;
    Play(random.Next(1, 30));
  }
  relay.HasNetwork = true;
  relay.IsBusy = false;
  Play(600);
  EXPECT_EQ(Count(BattleParamFuncIdDef::ADGetBattleCurrency), kAdverts);
}

TEST_F(BadLine, WaitsForWhatIsLateAlsoAfterTheGameHasStoodStill) {
  machine.input.SendADGetGoldCmd(player);
  clock.now += 2.5;
  relay.Tick();
  relay.HasNetwork = false;
  Play(1);  // the command leaves only now, and gets lost
  relay.HasNetwork = true;
  Play(60);
  EXPECT_EQ(Count(BattleParamFuncIdDef::ADGetBattleCurrency), 0) << "it may still come";
  Play(120);
  EXPECT_EQ(Count(BattleParamFuncIdDef::ADGetBattleCurrency), 1);
}

// Somebody else's program can send one in this player's name.
TEST_F(BadLine, GoesOnWhateverMarkComes) {
  const Ref<BattleFrameCmd> forged = BuildFrameCmdData(FrameCmdType::FRAME_CMD_GET_BATTLE_PROP);
  forged->Data->GetBattleProp->ItemId = UINT32_MAX;
  machine.input.SendADGetGoldCmd(player);
  relay.Do(1, forged);
  Play(60);
  EXPECT_EQ(Count(BattleParamFuncIdDef::ADGetBattleCurrency), 1);
}

TEST_F(BadLine, GetsNothingForWhatIsGone) {
  player.AddExp(6);
  ASSERT_FALSE(player.m_randomBuildCtrl->GetCacheSkillData().empty());
  const uint32_t offer = player.m_randomBuildCtrl->GetCacheSkillData()[0].GID;
  machine.input.SendReRandSkillCmd(player, static_cast<uint8_t>(ReRandSkillType::AD_TYPE), offer);
  Lose();
  machine.input.SendSelectRandomSkillCmd(player, offer, 0);
  Play(200);
  EXPECT_EQ(Count(BattleParamFuncIdDef::ADRandomSkillCnt), 0);
}

// Two players on two machines: each sees the same battle, though one of them is cut off for a while.
TEST_F(RelayBattle, IsTheSameForEverybody) {
  Machine one(config, start, 0, clock), other(config, start, 1, clock);
  TSRandom random(5);
  bool isFaster = false;
  for (int32_t frame = 0; frame < 90 * 60; ++frame, clock.now += 1.0f / 60) {
    if (frame % 4 == 0) relay.Tick();
    if (frame == 1200) relay.SpeedUp = 15;
    one.Frame(random);
    const bool isCutOff = frame >= 600 && frame < 900;
    if (!isCutOff) other.Frame(random);
    isFaster = isFaster || other.client.SpeedUp == FP(15) / 10;
  }
  const size_t frames = std::min(one.hashes.size(), other.hashes.size());
  EXPECT_GT(frames, 1000u);
  for (size_t i = 0; i < frames; ++i) ASSERT_EQ(one.hashes[i], other.hashes[i]) << "frame " << i + 1;
  EXPECT_LT(std::max(one.hashes.size(), other.hashes.size()) - frames, 30u) << "the other one has caught up";
  EXPECT_TRUE(isFaster);
  EXPECT_TRUE(one.battle.HasProcessBattleFin());
  EXPECT_EQ(other.client.GetStatus(), Status::StatusInit) << "a battle that is over needs no server";
  EXPECT_GT(other.battle.Context().playerMgr->GetPlayerByIdx(0)->m_taskEventDataMgr->RefreshPlantCnt(), 1u);
}

TEST(UdpSocket, CarriesDatagramsBothWays) {
  UdpServer server, stranger;
  UdpSocket socket;
  std::string received;
  socket.SetHandleRead(IBattleSocket::OnHandleRead::Fn(&socket, [&](std::span<const uint8_t> data) {
    received.append(data.begin(), data.end());
    received += "|";
  }));
  const std::vector<uint8_t> hello{'h', 'i'};
  const auto greet = IBattleSocket::BattleSocketOnConnect::Fn(&socket, [&] { return socket.SendTo(hello); });
  EXPECT_FALSE(socket.SendTo(hello)) << "not open yet";
  EXPECT_FALSE(socket.Create(".1", 1, greet));
  ASSERT_TRUE(socket.Create("127.0.0.1", server.Port, greet));
  ASSERT_TRUE(server.Hears());
  EXPECT_EQ(server.Heard, "hi");
  stranger.Client = server.Client;
  stranger.Heard = "no";
  for (UdpServer* sender : {&server, &stranger, &server}) sender->Answer();
  socket.Update();
  EXPECT_EQ(received, "hi|hi|") << "what strangers send is no word of the server";
  received.clear();
  server.Heard.assign(21427, 'x');  // ten frames full of the longest commands
  server.Answer();
  socket.Update();
  EXPECT_EQ(received.size(), 21428u);

  NetAddress known{.Length = sizeof server.Client}, unreachable{.Length = 1};
  std::memcpy(&known.Address, &server.Client, sizeof server.Client);
  unreachable.Address.ss_family = AF_INET6;
  EXPECT_TRUE(socket.OpenFirst({unreachable, known}, greet)) << "a device may reach only one of both kinds";
}

TEST(UdpSocket, LeavesASilentAddressForTheNextOne) {
  UdpServer silent, next("127.0.0.2", silent.Port);
  UdpSocket socket;
  bool isHeard = false;
  socket.SetHandleRead(IBattleSocket::OnHandleRead::Fn(&socket, [&](auto) { isHeard = true; }));
  const auto greet = IBattleSocket::BattleSocketOnConnect::Fn(&socket, [&] {
    return socket.SendTo(std::array<uint8_t, 2>{'h', 'i'});
  });
  const auto connect = [&] { return socket.Create("127.0.0.1..127.0.0.2", silent.Port, greet); };
  ASSERT_TRUE(connect());
  EXPECT_TRUE(silent.Hears());
  ASSERT_TRUE(connect());
  ASSERT_TRUE(next.Hears());
  next.Answer();
  for (int32_t i = 0; i < 20000 && !isHeard; ++i) {
    socket.Update();
    usleep(1000);
  }
  ASSERT_TRUE(connect());
  EXPECT_TRUE(next.Hears()) << "this one has answered";
}

}  // namespace
}  // namespace BattleCore
