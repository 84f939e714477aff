// A player without a game, for tests of what the pages answer to players who are too late, too quick, or who try
// it twice:
//
//   TEST_F(PagesTest, StaminaCanBeBoughtAgain) { Say("addmoney 3 1000"); Send(MakeRef<net::CSBuyStmaReq>()); ... }
#pragma once

#include <gtest/gtest.h>
#include <sys/socket.h>

#include "base/console.h"
#include "proto/battle_check.h"
#include "proto/battle_run.h"
#include "proto/battle_start.h"
#include "proto/chapter_run.h"
#include "proto/item.h"
#include "proto/level.h"
#include "proto/login.h"
#include "proto/mail.h"
#include "proto/rank.h"
#include "proto/result.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/game_server.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {

constexpr const char* kKey = "any";
constexpr uint32_t kUin = 7;
constexpr uint64_t kRole = 701;
constexpr const char* kWednesday = "settime 2026-12-16 12:00:00";  // at noon: no day or week begins by itself

// How much a list of rewards holds of each kind and number.
using Holding = std::map<std::pair<int32_t, int32_t>, int32_t>;
inline Holding Held(const net::CSBootyAwardList& rewards) {
  Holding all;
  for (size_t i = 0; i < static_cast<size_t>(rewards.AwardItemCnt); ++i) {
    const net::CSBootyAwardItem& reward = *rewards.AwardItem[i];
    all[{reward.AwardItemType, reward.AwardItemID}] += reward.AwardItemCnt;
  }
  return all;
}

// A player without a game: sends what a test wants to send, and keeps what the server told it last.
struct PagesTest : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    Server.Command(kWednesday);
    Enter();
  }
  void Enter() {
    Connect(false);
    Send(2005, Out().U64(uint64_t{Own.Account} * 100 + 1).Done());
  }
  // Connects over a new line. `returns`: the player comes back after a lost one.
  void Connect(bool returns) {
    int ends[2];  // what goes in at one is at the other at once; over a port it may be late on a busy machine
    ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM, 0, ends), 0);
    Own.Wire = Line(ends[0]);
    Server.LetIn(Line(ends[1]));
    Own.Sending = Frames(kKey);
    Own.SimpleKey = 0;
    Own.Arrived.clear();
    LogIn(returns);
  }
  void LogOut() { Send(2007, {}); }
  void CreateRole() { Send(2003, Out().U32(1).U8(1).U8(1).Text("Fern").Done()); }
  void LogIn(bool returns) {
    Send(2001, Out().U32(Own.Account).U32(0).U32(0).Text("").Text("").U8(returns).Done());
  }
  bool IsThere() const { return Server.Players() == 1; }
  void Wait(double seconds) {
    for (; seconds > 0; seconds -= 0.5) {
      m_seconds += 0.5;
      Serve();
    }
  }
  void PassSecond() { Wait(1); }
  // Sends a line that a tester writes.
  void Say(const std::string& line) { Send(2012, Out().Text(line).Done()); }

  template <class Request>
  void Send(const Ref<Request>& request) {
    Send(Request::kCommand, Packed(*request));
  }
  template <class Reply, class Request>
  int32_t Ask(const Ref<Request>& request) {
    Send(request);
    const auto reply = Last<Reply>();
    return reply ? reply->Result->Ret : -1;
  }
  template <class T>
  Ref<T> Last() const {
    const auto found = std::ranges::find(Told.rbegin(), Told.rend(), uint16_t{T::kCommand}, &Packet::Cmd);
    return found == Told.rend() ? nullptr : Unpacked<T>(*found);
  }
  template <class T>
  int64_t Count() const {
    return std::ranges::count(Told, uint16_t{T::kCommand}, &Packet::Cmd);
  }

  int32_t Start(int32_t chapter, uint64_t opponent = 0, bool isBegin = true) {
    const auto request = MakeRef<net::CSStartChapterReq>();
    request->Chapter->ChapterID = chapter;
    request->IsBegin = isBegin;
    request->TargetRoleID = opponent;
    return Ask<net::CSStartChapterRes>(request);
  }
  // Ends the stage that the player was sent last.
  int32_t End(bool isWin, bool isFin = true, int64_t damage = 0, Ref<net::CSBattlePlayerRunData> own = {}) {
    const auto stage = Last<net::CSLevelNotifyEnterStage>();
    const auto request = MakeRef<net::CSLevelFinStageReq>();
    request->IsFin = isFin;
    net::CSLevelFinStageClientData& data = *request->ClientData;
    data.BattleVersion = kBattleVersion;
    data.StartParam->LevelID = stage->LevelID;
    data.StartParam->RandomSeed = stage->RandSeed;
    data.StartParam->Fps = 30;
    data.InputData->DataSize = 1;
    data.PlayerRunCheckData->IsWin = isWin;
    data.PlayerRunCheckData->PlayerCount = 1;
    data.PlayerRunCheckData->IsFinishHideWave = IsHiddenLevelBeaten;
    if (own) data.PlayerRunCheckData->PlayerRunData.Set(0, own);
    data.PlayerRunCheckData->PlayerRunData[0]->RoleID = kRole;
    data.PlayerRunCheckData->PlayerRunData[0]->TotalDamage = damage;
    data.PlayerRunCheckData->PlayerRunData[0]->VisualWave = Waves;
    data.PlayerRunCheckData->PlayerRunData[0]->PlantRunDataCnt = Strikers;
    data.LastTime = Seconds;
    return Ask<net::CSLevelFinStageRes>(request);
  }
  // Until a stage ends: the waves that he has passed, kinds of plants that have struck somebody, its length, and
  // whether he has beaten its hidden level.
  int32_t Waves = 0, Strikers = 1;
  uint32_t Seconds = 90;
  bool IsHiddenLevelBeaten = false;
  Ref<net::CSGetRankRes> Rank(int32_t ranking) {
    const auto request = MakeRef<net::CSGetRankReq>();
    request->RankID = ranking;
    request->TopCnt = 100;
    Send(request);
    return Last<net::CSGetRankRes>();
  }
  const GameServer::Role& Player() const { return *Server.PlayerWith(kRole); }
  uint32_t Owned(uint32_t item) const { return Player().Of<std::shared_ptr<Bag>>()->Count(item); }
  // What each of his letters with this title brings.
  std::vector<Holding> Letters(const std::string& title) {
    Send(MakeRef<net::CSMailQueryListReq>());
    const auto mails = Last<net::CSMailQueryListRes>();
    std::vector<Holding> letters;
    for (size_t i = 0; i < static_cast<size_t>(mails->MailCount); ++i) {
      if (mails->MailListData[i]->Title != title) continue;
      const auto letter = MakeRef<net::CSMailQueryDetailReq>();
      letter->MailID = mails->MailListData[i]->MailID;
      Send(letter);
      letters.push_back(Held(*Last<net::CSMailQueryDetailRes>()->MailData->AttachData));
    }
    return letters;
  }

  // Tests with a second one change them.
  struct Device {
    Line Wire{-1};
    Frames Sending{kKey};
    std::string Arrived{};
    uint32_t SimpleKey = 0;
    uint32_t Account = kUin;
  };
  Device Own;

  double m_seconds = 0;
  GameServer Server{{.PacketKey = kKey, .Seconds = [this] { return m_seconds; }}};
  std::vector<Packet> Told;

 private:
  void Send(uint16_t cmd, std::string body) {
    std::string frame = Own.Sending.Wrap({cmd, ++m_echo, std::move(body)});
    Own.Wire.Write(frame);
    Serve();
  }
  void Serve() {
    size_t before;
    do {  // a full socket takes only a part
      before = Own.Arrived.size();
      Server.Update();
      Own.Wire.Read(Own.Arrived);
    } while (Own.Arrived.size() != before);
    constexpr size_t kHead = 6;
    while (Own.Arrived.size() > kHead && Own.Arrived.size() >= In(std::string_view(Own.Arrived).substr(2)).U32()) {
      Told.push_back(TakeFrame());
    }
  }
  // Reads a frame as the game does: the first answer brings the key of all others.
  Packet TakeFrame() {
    if (Own.SimpleKey == 0) {
      Packet login = *Frames(kKey).TakeFrom(Own.Arrived);
      constexpr size_t kBeforeKey = 31;
      if (login.Cmd != net::CSActLoginRes::kCommand) return login;  // he isn't let in
      Own.SimpleKey = In(std::string_view(login.Body).substr(kBeforeKey)).U32();
      return login;
    }
    In head(Own.Arrived);
    head.U16();
    const size_t size = head.U32();
    std::string bytes = Own.Arrived.substr(6, size - 6);
    Own.Arrived.erase(0, size);
    for (size_t i = 0; i < bytes.size(); ++i) bytes[i] ^= static_cast<char>(Own.SimpleKey >> (24 - i % 4 * 8));
    In in(bytes);
    in.U32();
    in.U16();
    const bool isShort = in.U16() == 0x3244;
    Packet packet;
    packet.Cmd = in.U16();
    const size_t length = in.U32() - (isShort ? 10 : 18);
    in.U16();
    if (!isShort) in.U64();
    packet.Body = in.Rest().substr(0, length);
    return packet;
  }

  uint32_t m_echo = 0;
};

// Who has just named his first role.
struct NewcomerTest : PagesTest {
  void SetUp() override {
    console::SetPrinting(false);
    Server.Command(kWednesday);
    Server.BeginRoles({.Level = 1, .IsNewcomer = true});
    Connect(false);
    CreateRole();
    Enter();
  }
};

}  // namespace stand_in
